/*
 * Carries requests to start or stop a visual action from the simulation to its receivers. The
 * start events share a base with the attacker, the action ID and the parameters, and differ in how
 * they derive their target IDs. The stop event names just a target.
 */
namespace Tidecall.Battle;

public readonly struct ExposedParameter(ParameterValue value, string paramName)
{
    public object Value => value.ToObject()!;
    public string ParamName => paramName;
}

/// <summary>Asks the scene to play a visual action. The simulation doesn't wait for it.</summary>
public interface IBASEvent
{
    string? AttackerID { get; }
    List<string?> TargetIDs { get; }
    string? VisualActionID { get; }
    bool IsExclusive { get; }
    IReadOnlyList<ExposedParameter> Parameters { get; }
}

public abstract class VisualActionEvent : EventBase, IBASEvent
{
    public Entity? Attacker { get; internal set; }
    public bool IsExclusive { get; internal set; }
    public string? VisualActionID { get; internal set; }
    /// <summary>
    /// Hides the inherited member of the same name, so a reference typed as the base class reads
    /// that one instead.
    /// </summary>
    public new IReadOnlyList<ExposedParameter> Parameters { get; internal set; } = [];

    public string? AttackerID => Attacker?.ID;
    public abstract List<string?> TargetIDs { get; }
}

public sealed class StartBASActionEvent : VisualActionEvent
{
    public Entity? Defender { get; internal set; }

    /// <summary>
    /// Without a defender this is a list of one null, not an empty list.
    /// </summary>
    public override List<string?> TargetIDs => [Defender?.ID];
}

public sealed class StartBASActionMultiEvent : VisualActionEvent
{
    public IEnumerable<Entity> Targets { get; internal set; } = [];

    /// <summary>
    /// Built anew on each read, in the order of Targets.
    /// </summary>
    public override List<string?> TargetIDs => [.. Targets.Select(target => target.ID)];
}

/// <summary>Cancels the target's exclusive visual action.</summary>
public sealed class StopBASEvent : EventBase
{
    [InputValue] public Entity? Target { get; set; }

    public string? TargetID => Target?.ID;
}
