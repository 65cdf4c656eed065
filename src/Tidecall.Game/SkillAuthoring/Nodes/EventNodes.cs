/*
 * Describes simulation events as nodes that compile to a SendEvent action with the event under
 * "eventInstance", through the wrapping in RPGEngineBaseContainerNode. The nodes that start a BAS
 * action derive from the plain action base instead, so they are written unwrapped. Their input
 * ports are not all fixed: DescribeInputs builds some from the parameters of the chosen graph.
 */
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public abstract class RPGEngineEventBaseNode : RPGEngineBaseContainerNode
{
    /// <summary>
    /// Cuts the last five characters, so the action name must end in "Event": "FrenzyStartedEvent"
    /// is shown as "FrenzyStarted", split into words.
    /// </summary>
    public override string Name => AssociatedRPGEngineAction[..^"Event".Length].SplitCamelCase();

    protected override string ContainerType => nameof(SendEvent);
    protected override string ContainedObjectName => "eventInstance";
}

public sealed class FrenzyStartedEventNode : RPGEngineEventBaseNode
{
    [Input] public Entity? Attacker { get; set; }
}

public sealed class FrenzyNotificationEventNode : RPGEngineEventBaseNode
{
    [Input] public Entity? Attacker { get; set; }
    [Input("Frenzy Timer"), Authored] public double Timer { get; set; }
}

/// <summary>The simulation has no such event: it reads the compiled one as nothing.</summary>
public sealed class FrenzyEndedEventNode : RPGEngineEventBaseNode
{
    [Input] public Entity? Attacker { get; set; }
}

public sealed class StopBASEventNode : RPGEngineEventBaseNode
{
    [Input] public Entity? Target { get; set; }

    public override string Name => "Stop BAS Event";
}

public abstract class StartBASActionEventBaseNode : RPGEngineActionBaseNode, IAssetBundleReferencer
{
    [Input] public Entity? Attacker { get; set; }
    [Input("Is Exclusive"), Authored] public bool IsExclusive { get; set; }
    [Input, IgnorePort] public object? Inputs { get; set; }

    public GraphContainerAsset? BASAction { get; init; }

    public override string Name => "Start BAS Action";

    [CustomPortBehavior(nameof(Inputs))]
    private IEnumerable<PortData> DescribeInputs(List<SerializableEdge> edges)
    {
        // A missing asset, a missing or invalid graph, or one of another kind yields no ports.
        if (BASAction?.GetGraph() is not ParameterizedGraphBase { IsValid: true } graph)
            yield break;

        foreach (var parameter in graph.GetAllInputParameters())
        {
            // Conversion comes before the test below, so a SceneObject parameter passes as an
            // Entity; a string or an unresolved type gets no port.
            var type = parameter.Type.Type is { } stored ? SkillGraphHelper.ConvertToRPGEngineType(stored) : null;
            if (type is { IsValueType: true } || type == typeof(Entity))
                yield return parameter.ToPort() with { Identifier = parameter.GUID, DisplayType = type };
        }
    }
}

public sealed class StartBASActionEventNode : StartBASActionEventBaseNode
{
    [Input] public Entity? Defender { get; set; }

    /// <summary>
    /// The class name alone would give "StartBASActionEvent", so the action is named here.
    /// </summary>
    public override string AssociatedRPGEngineAction => nameof(StartBASAction);
}

public sealed class StartBASActionMultiEventNode : StartBASActionEventBaseNode
{
    [Input] public IEnumerable<Entity>? Targets { get; set; }

    public override string AssociatedRPGEngineAction => nameof(StartBASMultiAction);
}
