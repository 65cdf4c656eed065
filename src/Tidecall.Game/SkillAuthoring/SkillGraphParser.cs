/*
 * Compiles a graph in one depth-first walk. Parse starts at the first action without incoming
 * ones, and ParseChain follows the Out links, letting each node build its own members; a node with
 * a nested branch calls GetActions again. One container per compilation carries the generated
 * names and the path of nodes, so it must be handed on to the nested calls. Parameters and the
 * graph's own figures are added as text afterwards.
 */
using System.Globalization;
using System.Text.Json;
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

/// <summary>Compiles a skill graph into the simulation's action texts. A fault in the graph fails the whole compilation.</summary>
public static class SkillGraphParser
{
    public const uint ParserVersion = 3;

    public static ActionSequenceData Parse(SkillGraph graph)
    {
        var data = new ActionSequenceData();
        if (!graph.IsValid)
            return data;

        data.Actions = GetActions(graph.GetStartNode(), new SkillGraphAnonymousParameterContainer());
        foreach (var parameter in graph.GraphParameters)
        {
            // A hidden parameter without a default is dropped, whereas an exposed one is listed
            // with an empty text.
            if (!parameter.IsExposed && string.IsNullOrEmpty(parameter.DefaultValue))
                continue;

            var values = parameter.IsExposed ? data.ExposedParameters : data.DefaultValues;
            values.Add(parameter.Name, parameter.HasDefaultValue ? parameter.DefaultValue ?? "" : "");
        }

        // The invariant culture keeps the point: 1.5 gives "1.50" even where decimals are written
        // with a comma. Zero or less is left out.
        if (graph.AttackSpeed > 0)
            data.ExposedParameters.Add(nameof(graph.AttackSpeed), graph.AttackSpeed.ToString("0.00", CultureInfo.InvariantCulture));
        if (graph.RequiredEnergyPoints > 0)
            data.ExposedParameters.Add(nameof(graph.RequiredEnergyPoints), $"{graph.RequiredEnergyPoints}");
        return data;
    }

    public static List<string> GetActions(RPGEngineActionBaseNode? startingNode, SkillGraphAnonymousParameterContainer container) =>
        [.. ParseChain(startingNode, container).Select(map => EngineJsonWriter.Serialize(map, indented: true))];

    public static string SerializeJSON(SkillGraph graph) => EngineJsonWriter.Serialize(Parse(graph), indented: true);

    public static string DebugParseActions(SkillGraph graph) =>
        EngineJsonWriter.Serialize(ParseChain(graph.GetStartNode(), new SkillGraphAnonymousParameterContainer()), indented: true);

    /// <summary>Whether every text reads back as an action.</summary>
    public static bool DebugDeserializeActions(ActionSequenceData definition)
    {
        try
        {
            // Checking stops at the first text that reads as null; a JsonException is logged and
            // reported as false.
            var reader = SkillGraphHelper.RPGEngineSerializerSettings;
            return definition.Actions.TrueForAll(text => reader.Deserialize<ActionBase>(text) is not null);
        }
        catch (JsonException failure)
        {
            PlatformLog.Exception(failure);
            return false;
        }
    }

    private static List<ActionMap> ParseChain(RPGEngineActionBaseNode? first, SkillGraphAnonymousParameterContainer container)
    {
        var maps = new List<ActionMap>();
        var path = container.Path;
        var depth = path.Count;
        for (var node = first; node is not null; node = node.GetNextNode())
        {
            if (path.Contains(node))
                throw new InvalidOperationException($"The chain of actions leads back to {node}.");

            // Added before Parse, so a nested branch that leads back to this node is caught.
            path.Add(node);
            if (node.Parse(container) is { } map)
                maps.Add(map);
        }

        // Drops this chain's nodes again, so that a sibling branch may reach the same action
        // without being taken for a loop.
        path.RemoveRange(depth, path.Count - depth);
        return maps;
    }
}

/// <summary>The members of one JSON object, in the order of writing.</summary>
public sealed class ActionMap : OrderedDictionary<string, object?>;
