using Tidecall.Game.World;

namespace Tidecall.Game.BattleActions;

public static class BattleActionSystemHelper
{
    /// <summary>Shows or hides an entity. Of a boat only the character is switched.</summary>
    public static void SetRenderersState(SceneObject target, bool state)
    {
        var shown = target.Get<Boat>() is { } boat ? boat.CharacterRoot : target;
        shown?.ForEachBelow(state, static (Renderer renderer, bool state) => renderer.Enabled = state);
    }

    /// <summary>Says who an entity is, for log lines.</summary>
    public static string? GetSceneObjectInfo(SceneObject? entity)
    {
        if (entity?.Get<Boat>() is { } boat)
            return $"{boat.CharacterRoot?.Name ?? "null"} {boat.TeamMemberSummary?.ClassTypeId} {boat.TeamMemberSummary?.Gender}";
        return entity?.Get<IEnemyFigure>() is { } enemy ? enemy.Enemy?.Name ?? "null" : entity?.Name;
    }

    /// <summary>The value nodes upstream, the farthest first. When strict, null if a step is among them.</summary>
    public static string[]? GatherNodeDependencies(BaseNode node, bool strict) =>
        Gather(node, each => each.GetInputNodes(), strict)?.Reverse().ToArray();

    /// <summary>The value nodes downstream, the nearest first. When strict, null if a step is among them.</summary>
    public static string[]? GatherNodeDependents(BaseNode node, bool strict) =>
        Gather(node, each => each.GetOutputNodes(), strict)?.ToArray();

    internal static void ProcessAll(this BaseNode node, string[] guids, IGraphExecutionContext? context)
    {
        foreach (var guid in guids)
        {
            if (node.Owner.NodesPerGUID.TryGetValue(guid, out var other))
                other.Process(context);
            else
                node.AddMessage($"Missing node with GUID {guid}", NodeMessageType.Error);
        }
    }

    /// <summary>The type of the first port that is connected to an input.</summary>
    internal static Type? TypeFedTo(this BaseNode node, string fieldName) =>
        node.InputPorts.Find(port => port.FieldName == fieldName)?.Edges.FirstOrDefault()?.OutputPort.PortData.DisplayType;

    private static IEnumerable<string>? Gather(BaseNode start, Func<BaseNode, IEnumerable<BaseNode>> neighbours, bool strict)
    {
        var found = new List<string>();
        var open = new Queue<BaseNode>(neighbours(start));
        while (open.TryDequeue(out var node))
        {
            if (node is BaseFlowNode)
            {
                if (strict)
                    return null;
                continue;
            }

            if (node.ComputeOrder == BaseGraph.LoopComputeOrder && FeedsItself(node, neighbours))
                throw new InvalidOperationException($"In graph '{node.Owner.Name}', {node} depends on its own value.");

            found.Add(node.GUID);
            foreach (var next in neighbours(node))
                open.Enqueue(next);
        }

        return found;
    }

    private static bool FeedsItself(BaseNode start, Func<BaseNode, IEnumerable<BaseNode>> neighbours)
    {
        var seen = new HashSet<BaseNode>();
        var open = new Stack<BaseNode>(neighbours(start));
        while (open.TryPop(out var node))
        {
            if (node is not BaseFlowNode && seen.Add(node))
                neighbours(node).ToList().ForEach(open.Push);
        }

        return seen.Contains(start);
    }
}
