using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>
/// Writes a visual action as the sequence it is. Each call adds a step after the last one; only those that say so take time.
/// <code>
/// script.Play(Caster, Move.Attack).Until(0.4f).Show(Hits.Red, Target.Front).Sound("hit-wood")
/// </code>
/// </summary>
public sealed class ActionScript : GraphBuilder<BattleActionGraph>
{
    private const string Subject = nameof(BaseSceneObjectNode.SceneObject);

    private NodePort end;

    private ActionScript(BattleActionGraph graph) : base(graph) => end = Port(new NOPNode(), nameof(FlowNode.Out));

    /// <summary>Seconds from the start of the action to the end of what is written so far.</summary>
    public float Time { get; private set; }

    public static BattleActionGraph Write(string name, Action<ActionScript> write) => Write(new BattleActionGraph { Name = name }, write);

    public static BattleActionGraph Write(BattleActionGraph graph, Action<ActionScript> write)
    {
        var script = new ActionScript(graph);
        write(script);
        return GraphCheck.Verified(script.Build());
    }

    /// <summary>Adds a node with these inputs connected.</summary>
    public T Fed<T>(T node, params (string Port, Value? Value)[] inputs) where T : BaseNode
    {
        Add(node);
        foreach (var (port, value) in inputs)
        {
            if (value is not null)
                Connect(value.Output(this), Port(node, port));
        }

        return node;
    }

    public ActionScript Then(FlowNode step, params (string Port, Value? Value)[] inputs)
    {
        Connect(end, Port(Fed(step, inputs), nameof(step.In)));
        end = Port(step, nameof(step.Out));
        return this;
    }

    public ActionScript Wait(float seconds) => Then(new DelayNode { Delay = seconds }).Passed(seconds);

    public ActionScript Wait(Value seconds) => Then(new DelayNode(), (nameof(DelayNode.Delay), seconds));

    /// <summary>Waits until so many seconds after the start, unless they are past.</summary>
    public ActionScript Until(float time) => time - Time > 0.001f ? Wait(time - Time) : this;

    /// <summary>Goes on only if the condition is false.</summary>
    public ActionScript Unless(Value condition)
    {
        var fork = Fork(new BooleanConditionalNode(), condition);
        Branch(fork, 0, _ => { });
        end = Port(fork, nameof(fork.Out), BooleanConditionalNode.PortOf(1));
        return this;
    }

    /// <summary>Ends the script in one of two ways, the first about once in so many runs.</summary>
    public void OnceIn(int runs, Action<ActionScript> rare, Action<ActionScript> usual)
    {
        var draw = Value.Of(() => new RandomIntNode { MinInclusive = 0, MaxExclusive = runs });
        var fork = Fork(new NumberConditionalNode { Values = [1, 0] }, draw);
        Branch(fork, 0, usual);
        Branch(fork, 1, rare);
    }

    /// <summary>Takes one of two ways, which then meet again.</summary>
    public ActionScript Either(Value condition, Action<ActionScript> ifTrue, Action<ActionScript> otherwise)
    {
        var (fork, joint) = (Fork(new BooleanConditionalNode(), condition), new NOPNode());
        foreach (var (index, way) in new[] { ifTrue, otherwise }.Index())
        {
            Branch(fork, index, way);
            Connect(end, Port(joint, nameof(joint.In)));
        }

        end = Port(joint, nameof(joint.Out));
        return this;
    }

    /// <summary>For one target after the other. What takes time in there does not count for <see cref="Time"/>.</summary>
    public ActionScript Each(Action<Who> write)
    {
        var loop = new ForEachNode();
        Then(loop, (nameof(loop.Data), Who.Targets));
        var (after, time, each) = (end, Time, new Who(Kept(Port(loop, nameof(loop.Value)), typeof(SceneObject))));
        end = Port(loop, nameof(loop.Loop));
        Unless(each.IsGone);
        write(each);
        (end, Time) = (after, time);
        return this;
    }

    /// <summary>A value that whoever starts the graph hands in.</summary>
    public Value Given(string name, float byDefault) => Reading(Declare(new BattleActionParameter(name, typeof(float))
    {
        IsExposed = true,
        DefaultValue = FormattableString.Invariant($"{byDefault}"),
    }));

    /// <summary>Keeps a place as it is now.</summary>
    public ActionScript Note(Value place, out Value noted)
    {
        var step = new SetParameterNode();
        Then(step, (nameof(step.Input), place));
        noted = Kept(Port(step, nameof(step.Output)), typeof(Vector3));
        return this;
    }

    public ActionScript Play(Who who, string move) =>
        Then(new TriggerAnimationNode { Value = move }, (nameof(TriggerAnimationNode.Character), who.Figure));

    public ActionScript Sound(string track) => Then(new PlaySingleSoundNode { TrackName = track });

    public ActionScript Shake(float strength, float seconds = 0.3f) =>
        Then(new CameraShakeNode { ImpulseDefinition = new ImpulseDefinition { Strength = strength, DecayTime = seconds } });

    public ActionScript Visible(Who who, bool isVisible) => Then(new SetRenderersActive { ActiveState = isVisible }, (Subject, who.Entity));

    /// <summary>Spawns particles or a timeline, which go when they have played.</summary>
    public ActionScript Show(BattleActionAsset effect, Value at, Value? scale = null) => Spawn(Spawner(effect), at, scale);

    /// <inheritdoc cref="Show(BattleActionAsset, Value, Value?)"/>
    public ActionScript Show(BattleActionAsset effect, Value at, out Value instance, Value? scale = null) =>
        Spawn(Spawner(effect), at, scale, out instance);

    /// <summary>Shows an effect on the water that stays with somebody who is on the move.</summary>
    public ActionScript ShowAround(BattleActionAsset effect, Who who, Value? scale = null) =>
        Show(effect, who.Water, out var instance, scale).Attach(instance, who.Entity, who.Water);

    /// <summary>Holds an effect on somebody's body for a time, which the script waits out. It goes under with its carrier.</summary>
    public ActionScript Hold(BattleActionAsset effect, Who who, Value at, Value seconds) =>
        Spawn(new SpawnAssetNode { AssetToSpawn = effect, DespawnDelay = 0 }, at, who.Bulk, out var instance)
            .Attach(instance, who.Spine, at)
            .Wait(seconds)
            .Then(new UnspawnAssetNode(), (nameof(UnspawnAssetNode.AssetToUnspawn), instance));

    /// <summary>The script goes on when it has arrived, unless told not to wait.</summary>
    /// <param name="at">Whoever it must hit even if they leap meanwhile.</param>
    public ActionScript Throw(BattleActionAsset missile, Value from, Value to, float seconds, bool wait = true, Who? at = null) => Then(
            new SpawnProjectileNode { ProjectileToSpawn = missile, TravelTime = seconds, PositionCurve = null, WaitForHit = wait },
            (nameof(SpawnProjectileNode.SpawnPosition), from),
            (nameof(SpawnProjectileNode.TargetPosition), to),
            (nameof(SpawnProjectileNode.TargetCarrier), at?.Spine))
        .Passed(wait ? seconds : 0);

    /// <summary>Tells a spawned skill effect its caster and its target, as points or as objects to follow.</summary>
    public ActionScript Aim(Value instance, Value from, Value to, bool follows = false, Value? extra = null) => Then(
        new InitVFX { UseTransformsInstead = follows },
        (Subject, instance),
        (follows ? nameof(InitVFX.SourceObject) : nameof(InitVFX.Source), from),
        (follows ? nameof(InitVFX.TargetObject) : nameof(InitVFX.Target), to),
        (nameof(InitVFX.AdditionalParameters), extra));

    public ActionScript AimAtAll(Value instance) => Then(
        new InitVFXList(),
        (Subject, instance),
        (nameof(InitVFXList.Target), Value.Of(
            () => new SceneObjectListPositionGetterNode(), (nameof(SceneObjectListPositionGetterNode.SceneObjects), Who.Targets))));

    private static BaseSpawnNode Spawner(BattleActionAsset effect) => effect.Object.Get<TimelinePlayer>() is null
        ? new SpawnFXNode { FXToSpawn = effect, WaitForFinish = false }
        : new SpawnTimelineDirectorNode { DirectorToSpawn = effect, WaitForFinish = false };

    private ActionScript Passed(float seconds)
    {
        Time += seconds;
        return this;
    }

    private ActionScript Spawn(BaseSpawnNode step, Value at, Value? scale) =>
        Then(step, (nameof(step.SpawnPosition), at), (nameof(step.Scale), scale));

    private ActionScript Spawn(BaseSpawnNode step, Value at, Value? scale, out Value instance)
    {
        Spawn(step, at, scale);
        instance = Kept(Port(step, nameof(step.Result)), typeof(SceneObject));
        return this;
    }

    // Placing it after it is attached gives the right offsets also on a parent that is turned.
    private ActionScript Attach(Value instance, Value parent, Value at) =>
        Then(new SetParent(), (Subject, instance), (nameof(SetParent.Parent), parent))
            .Then(new SetPositionNode(), (Subject, instance), (nameof(SetPositionNode.PositionToSet), at));

    private BaseConditionalNode<T> Fork<T>(BaseConditionalNode<T> fork, Value condition)
    {
        Connect(end, Port(Fed(fork, (nameof(fork.ConditionalValue), condition)), nameof(fork.In)));
        return fork;
    }

    private void Branch<T>(BaseConditionalNode<T> fork, int index, Action<ActionScript> write)
    {
        var time = Time;
        end = Port(fork, nameof(fork.Out), BaseConditionalNode<T>.PortOf(index));
        write(Then(new NOPNode()));
        Time = time;
    }

    // All runs share a node's outputs, so what a later step needs travels in a parameter of the run.
    private Value Kept(NodePort output, Type type)
    {
        var parameter = Declare(new BattleActionParameter($"Kept {Graph.GraphParameters.Count}", type));
        Write<WriteParameterNode>(output, parameter);
        return Reading(parameter);
    }

    private BattleActionParameter Declare(BattleActionParameter parameter)
    {
        Graph.GraphParameters.Add(parameter);
        return parameter;
    }

    private static Value Reading(BattleActionParameter parameter) => new(script =>
    {
        var reader = new ReadParameterNode();
        reader.Bind(parameter);
        return script.Port(reader, nameof(reader.Output));
    });
}
