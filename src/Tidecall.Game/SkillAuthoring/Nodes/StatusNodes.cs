/*
 * Compiles status nodes into an AddStatus action that holds the status under "status" and the
 * target beside it. The links of a generic status are output ports, so each connected chain of
 * actions is nested in the status's JSON.
 */
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public abstract class RPGEngineStatusBaseNode : RPGEngineBaseContainerNode, IAssetBundleReferencer
{
    [Input, IgnorePort] public Entity? Target { get; set; }

    public string ID { get; init; } = "";
    public Asset? StatusIcon { get; init; }

    /// <summary>
    /// "TimedGenericStatus" loses its last word and is shown as "Add" plus the rest.
    /// </summary>
    public override string Name => $"Add {AssociatedRPGEngineAction[..^nameof(Status).Length].SplitCamelCase()}";

    protected override string ContainerType => nameof(AddStatus);
    protected override string ContainedObjectName => "status";

    public override ActionMap Parse(SkillGraphAnonymousParameterContainer container)
    {
        var map = base.Parse(container);
        // The inner object may already hold an "ID" from a custom node name; the indexer below
        // replaces it with the status's own, where Add would throw.
        map.Add("target", ParsePort(GetPort(nameof(Target))!, container));
        ((ActionMap)map[ContainedObjectName]!)["ID"] = ID;
        return map;
    }
}

public class GenericStatusNode : RPGEngineStatusBaseNode
{
    [Input("Buff Type"), Authored] public StatusType StatusType { get; set; }
    [Output("Start")] public SkillLink OnStart { get; set; }
    [Output("Execute")] public SkillLink OnExecute { get; set; }
    [Output("End")] public SkillLink OnEnd { get; set; }

    [ExposedField] public IMergeStrategy? MergeStrategy { get; init; }
}

public sealed class TimedGenericStatusNode : GenericStatusNode
{
    [Input, Authored] public double Duration { get; set; }
}

/// <summary>The simulation has no such status: it reads the compiled one as nothing.</summary>
public sealed class FrenzyStatusNode : RPGEngineStatusBaseNode
{
    [Input("Attack Multiplier"), Authored] public double AttackMultiplier { get; set; }
}
