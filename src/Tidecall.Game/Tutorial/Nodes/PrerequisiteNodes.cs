/*
 * Describes the conditions of tutorial steps as graph nodes. A run of the graph first fills the
 * inputs with the connected nodes; GetPrerequisite then builds the matching condition. Nodes with
 * inputs call back into the parser for each of them, so the conditions form a tree shaped like the
 * graph. Nodes without inputs only pass on their settings, if they have any.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

public sealed class TruePrerequisiteNode : PrerequesiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new EmptyPrerequisite();
}

/// <summary>A prerequisite that is made of any number of others.</summary>
public abstract class CompositePrerequisiteNode : PrerequesiteNode
{
    [Input("Prerequesites ", allowMultiple: true)] public IEnumerable<PrerequesiteNode?> ListPrerequisiteNodes { get; set; } = [];

    /// <summary>
    /// The list is filled at once, which also runs the casts put off by PullPrerequisites, so a
    /// node of a wrong type throws here. Inputs keep the order of their edges, and one that parses
    /// to null stays in the list as null. Without any edge the list is empty.
    /// </summary>
    protected List<IPrerequisite?> ParseInputs(TutorialGraphParser parser) => [.. ListPrerequisiteNodes.Select(parser.ParsePrerequisite)];

    // The cast is put off until the node is parsed, so that a wrong input fails this node and not the graph's run.
    [CustomPortInput(nameof(ListPrerequisiteNodes), typeof(PrerequesiteNode))]
    private void PullPrerequisites(List<SerializableEdge> edges) =>
        ListPrerequisiteNodes = edges.Select(edge => (PrerequesiteNode?)edge.PassThroughBuffer);
}

public sealed class AndPrerequisiteNode : CompositePrerequisiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new WhenAllPrerequisites(ParseInputs(parser));
}

public sealed class OrPrerequisiteNode : CompositePrerequisiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new WhenAnyPrerequisite(ParseInputs(parser));
}

public sealed class NotPrerequisiteNode : PrerequesiteNode
{
    [Input("Prerequesite")] public PrerequesiteNode? PrerequisiteNode { get; set; }

    /// <summary>
    /// A negation needs exactly one condition, so null is refused here, whereas the composite nodes
    /// pass nulls on.
    /// </summary>
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) =>
        new NegatePrerequisite(parser.ParsePrerequisite(PrerequisiteNode) ?? throw new InvalidDataException("There is nothing to negate"));
}

public sealed class CompareIntPrerequisiteNode : PrerequesiteNode
{
    public CompareType Type { get; init; }
    [Input] public ValueNode<long>? Left { get; set; }
    [Input] public ValueNode<long>? Right { get; set; }

    /// <summary>
    /// Hands over evaluators and not numbers, so no value is read while parsing. Left may be a
    /// character counter and Right an IntValueNode of 5, and the counter is looked up only when the
    /// condition is checked. Despite the name, both sides are long.
    /// </summary>
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) =>
        new CompareIntPrerequisite(Type, parser.ParseValue(Left)!, parser.ParseValue(Right)!);
}

public sealed class HasActiveNotificationPopupPrerequisiteNode : PrerequesiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new HasNotificationPopupsPrerequisite();
}

public sealed class MayTellPrerequisiteNode : PrerequesiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new MayTellPrerequisite();
}

/// <summary>
/// The id names a checkpoint, as the StepId of a step or the CheckpointId of a save action does.
/// </summary>
public sealed class HasFinishedTutorialPrerequisiteNode : PrerequesiteNode
{
    public string CheckpointId { get; init; } = "";

    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new HasFinishedTutorialPrerequisite(CheckpointId);
}

public sealed class HasPendingRewardsPrerequisiteNode : PrerequesiteNode
{
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new HasPendingRewardsPrerequisite();
}

public sealed class MechanicsAvailabilityPrerequisiteNode : PrerequesiteNode
{
    public GameMechanicsReference Field { get; init; } = new();
    /// <summary>
    /// Set to false to ask for a mechanic that is not available.
    /// </summary>
    public bool Available { get; init; } = true;

    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) =>
        new MechanicsAvailabilityPrerequisite(Field.Field, Available);
}

public sealed class ScreenManagerItemVisibilityPrerequisiteNode : PrerequesiteNode
{
    public SmItemReference SmItem { get; init; } = new();
    /// <summary>
    /// The wanted answer; the three settings below decide what counts as visible. By default an
    /// item in the background or in the middle of an animation counts too, which is wider than what
    /// the show action waits for.
    /// </summary>
    public bool Visibility { get; init; } = true;
    public bool ConsiderBackgroundAsVisibility { get; init; } = true;
    public bool ConsiderAnimatingEnterAsVisibility { get; init; } = true;
    public bool ConsiderAnimatingExitAsVisibility { get; init; } = true;

    /// <summary>
    /// Four booleans are passed by position, so their order must match the constructor; a swap
    /// would compile unnoticed.
    /// </summary>
    public override IPrerequisite GetPrerequisite(TutorialGraphParser parser) => new ScreenManagerItemVisibilityPrerequisite(
        SmItem.Name, Visibility, ConsiderBackgroundAsVisibility, ConsiderAnimatingEnterAsVisibility, ConsiderAnimatingExitAsVisibility);
}
