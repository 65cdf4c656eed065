namespace Tidecall.Game.Tutorial;

/// <summary>Runs the actions that follow it when one of its triggers fires while its prerequisite is valid.</summary>
public sealed class TutorialStepNode : SequentialNode
{
    /// <summary>The step's checkpoint. A step without one is not remembered.</summary>
    public string StepId { get; init; } = "";

    [Input("Prerequesite")] public PrerequesiteNode? PrerequisiteNode { get; set; }

    /// <summary>Without any, the step fires as soon as it is reached.</summary>
    [Input("Triggers ", allowMultiple: true)] public List<TriggerNode?> ListTriggerNodes { get; set; } = [];

    [CustomPortInput(nameof(ListTriggerNodes), typeof(TriggerNode))]
    private void PullTriggers(List<SerializableEdge> edges) => ListTriggerNodes =
    [
        .. edges.SelectMany(edge => edge.PassThroughBuffer is PackedRelayData packed ? packed.Values ?? [] : [edge.PassThroughBuffer])
            .Cast<TriggerNode?>(),
    ];
}
