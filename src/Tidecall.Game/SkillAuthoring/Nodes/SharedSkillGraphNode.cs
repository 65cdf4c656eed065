/*
 * Embeds another skill graph by name as a sandboxed container action and maps its parameters to
 * those of the surrounding graph. The port methods take their ports from the chosen graph, and
 * Parse replaces the inherited member-by-member output with two dictionaries built by Links.
 */
using System.Text.Json.Serialization;
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

/// <summary>Runs a shared graph in a sandbox, with a port for each parameter that it reads or writes.</summary>
public sealed class SharedSkillGraphNode : RPGEngineActionBaseNode
{
    public SharedSkillGraph? Graph { get; init; }

    [Input] public object? Inputs { get; set; }
    [Output, JsonPropertyName(nameof(Outputs))] public object? Outputs { get; set; }

    public override string AssociatedRPGEngineAction => ActionContainerType;
    public override string Name => Graph?.Name.SplitCamelCase() ?? "Shared Skill Graph";

    public override ActionMap? Parse(SkillGraphAnonymousParameterContainer container)
    {
        // Returning null makes ParseChain leave this node out, while the actions after it are
        // still compiled.
        if (Graph is not { IsValid: true })
        {
            AddMessage(Graph is null ? "SubGraph is null!" : "SubGraph is not valid!", NodeMessageType.Error);
            return null;
        }

        return new ActionMap
        {
            ["type"] = ActionContainerType,
            ["sandboxed"] = true,
            ["actionObjects"] = new[] { Graph.Name },
            ["sandboxedInputs"] = Links(nameof(Inputs), container).ToDictionary(link => link.Outer, link => link.Inner),
            ["sandboxedOutputs"] = Links(nameof(Outputs), container).ToDictionary(link => link.Inner, link => link.Outer),
        };
    }

    /// <summary>
    /// If a parameter "power" feeds the inner "Damage", the pair is ("Damage", "power"); the inputs
    /// become {"power": "Damage"}, and outputs are keyed the other way round. A constant 5 becomes
    /// the text "5".
    /// </summary>
    private IEnumerable<(string Inner, string Outer)> Links(string fieldName, SkillGraphAnonymousParameterContainer container) =>
        from port in GetAllPorts()
        where port.FieldName == fieldName
        let value = ParsePort(port, container)
        where value is not null
        select (port.PortData.Identifier!, value as string ?? EngineJsonWriter.Serialize(value));

    [CustomPortBehavior(nameof(Inputs))]
    private IEnumerable<PortData> DescribeInputs(List<SerializableEdge> edges) => Graph?.GetInputPorts() ?? [];

    [CustomPortBehavior(nameof(Outputs))]
    private IEnumerable<PortData> DescribeOutputs(List<SerializableEdge> edges) => Graph?.GetOutputPorts() ?? [];
}
