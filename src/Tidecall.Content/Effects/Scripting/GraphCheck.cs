/*
 * Throws for a battle action graph that has a fault, before anything plays it. Verified needs the
 * graph alone and hands it back, so it can wrap an expression, while VerifyNames holds the names
 * in a graph against the fighters and sounds that its caller passes in. Both give Refuse a
 * function that returns a message for a faulty node and null for any other.
 */
using System.Reflection;
using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>Refuses a graph that would fail in a fight.</summary>
public static class GraphCheck
{
    /// <summary>What can be told from the graph alone: every input has a value, and every template what its step needs.</summary>
    public static BattleActionGraph Verified(BattleActionGraph graph)
    {
        // The ports come first, so a node with a dangling input is reported for that and its
        // template isn't looked at.
        Refuse(graph, node => node.InputPorts.Find(IsDangling) is { } port ? $"nothing feeds {port}" : node switch
        {
            SpawnFXNode { FXToSpawn.Object: { } root } when root.Get<ParticleSystem>() is null => $"{root} has no particles",
            SpawnTimelineDirectorNode { DirectorToSpawn.Object: { } root } when root.Get<TimelinePlayer>() is null =>
                $"{root} has no timeline",
            MarkHitNode when graph is not BattleActionAttackGraph => "only an attack may mark a hit",
            _ => null,
        });
        return graph;
    }

    /// <summary>Every move must be one that some fighter has, every part one that all have, and every sound in the bank.</summary>
    public static void VerifyNames(BattleActionGraph graph, IReadOnlyList<SceneObject> fighters, Predicate<string> isTrack) =>
        Refuse(graph, node => node switch
        {
            TriggerAnimationNode { Value: var move } when !fighters.Any(fighter => HasMove(fighter, move)) => $"nobody has the move {move}",
            SubObjectGetterNode { ObjectName: var part } when fighters.FirstOrDefault(each => each.Find(part) is null) is { } fighter =>
                $"{fighter} has no {part}",
            PlaySingleSoundNode { AudioTrack: null, TrackName: var track } when !isTrack(track) => $"there is no sound '{track}'",
            _ => null,
        });

    private static bool HasMove(SceneObject fighter, string move) => fighter.Require<Animator>().Parameters.Any(each => each.Name == move);

    private static bool IsDangling(NodePort input)
    {
        // A flow input may stay unconnected; the rules below are for inputs that carry data.
        if (input.Edges.Count > 0 || input.FieldInfo.Type == typeof(FlowLink))
            return false;

        // True means dangling. The first arm lists inputs that may stay empty. By default a field
        // without AuthoredAttribute needs an edge, while an authored one passes unless its value
        // is null, so a number left at 0 passes.
        return (input.Owner, input.FieldName) switch
        {
            (SpawnProjectileNode, nameof(SpawnProjectileNode.TargetCarrier)) or
                (InitVFX, nameof(InitVFX.AdditionalParameters)) or (SetAnimationSpeedNode, nameof(SetAnimationSpeedNode.Value)) => false,
            (InitVFX aim, nameof(InitVFX.SourceObject) or nameof(InitVFX.TargetObject)) => aim.UseTransformsInstead,
            _ => !input.FieldInfo.Info.IsDefined(typeof(AuthoredAttribute)) || input.FieldInfo.GetValue(input.Owner) is null,
        };
    }

    private static void Refuse(BattleActionGraph graph, Func<BaseNode, string?> faultOf)
    {
        // OfType drops the nulls, and the lazy query stops at the first faulty node, so a graph
        // with several faults reveals them one at a time.
        if (graph.Nodes.Select(faultOf).OfType<string>().FirstOrDefault() is { } fault)
            throw new InvalidOperationException($"In graph '{graph.Name}', {fault}.");
    }
}
