/*
 * Gives a battle graph its steps for spawning templates and for sending instances back, with two
 * value nodes that supply a template. Each spawn node passes its template through Order, which
 * joins it with the placement and a callback, and hands the result to an executor with its own
 * timing settings. The callback writes the instance to Result, where later nodes such as the
 * unspawn step can pick it up.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>Puts an instance of a template into the world.</summary>
public abstract class BaseSpawnNode : FlowNode
{
    /// <summary>
    /// Made on first use and then kept, so repeated orders share one delegate. It captures this
    /// node, so the instance lands in this node's Result.
    /// </summary>
    private Action<SceneObject>? keepResult;

    [Input, Authored] public Vector3 SpawnPosition { get; set; }
    [Input, Authored] public Vector3 Rotation { get; set; }
    [Input, Authored] public Vector3 Scale { get; set; } = Vector3.One;
    [Output(allowMultiple: true)] public SceneObject? Result { get; set; }

    protected SpawnOrder Order(BattleActionAsset? template, string missing) =>
        new(Need(template, missing), keepResult ??= instance => Result = instance, SpawnPosition, Rotation, Scale);
}

public sealed class SpawnAssetNode : BaseSpawnNode
{
    [Input, Authored] public BattleActionAsset? AssetToSpawn { get; set; }
    public float DespawnDelay { get; init; } = 1;
    public bool WaitForFinish { get; init; } = true;

    public override IActionExecutor GetExecutor() =>
        new SpawnBattleActionAssetExecutor(Order(AssetToSpawn, "AssetToSpawn was null"), DespawnDelay, WaitForFinish);
}

public sealed class SpawnFXNode : BaseSpawnNode
{
    [Input, Authored] public BattleActionAsset? FXToSpawn { get; set; }
    public bool WaitForFinish { get; init; } = true;

    public override IActionExecutor GetExecutor() => new SpawnFXExecutor(Order(FXToSpawn, "FXToSpawn was null"), WaitForFinish);
}

public sealed class SpawnTimelineDirectorNode : BaseSpawnNode
{
    [Input, Authored] public BattleActionAsset? DirectorToSpawn { get; set; }
    public bool WaitForFinish { get; init; } = true;

    public override IActionExecutor GetExecutor() =>
        new SpawnTimelineDirectorExecutor(Order(DirectorToSpawn, "DirectorToSpawn was null"), WaitForFinish);
}

/// <summary>The projectile turns to its target, whatever its rotation.</summary>
public sealed class SpawnProjectileNode : BaseSpawnNode
{
    [Input, Authored] public BattleActionAsset? ProjectileToSpawn { get; set; }
    /// <summary>
    /// With a carrier, its movement since the start of the flight is added: if it moves by (0, 0,
    /// 2), a target of (10, 0, 0) becomes (10, 0, 2).
    /// </summary>
    [Input, Authored] public Vector3 TargetPosition { get; set; }

    /// <summary>Without it the target is a fixed point.</summary>
    [Input] public SceneObject? TargetCarrier { get; set; }
    [Input, Authored] public bool WaitForFX { get; set; }
    /// <summary>
    /// Zero or less arrives at the first update, because the flight compares the times before it
    /// divides.
    /// </summary>
    public float TravelTime { get; init; } = 1.5f;
    /// <summary>
    /// Its values are clamped to 0 to 1 in flight, so a curve cannot carry the projectile past its
    /// target.
    /// </summary>
    public Curve? PositionCurve { get; init; } = Curve.EaseInOut();
    public bool WaitForHit { get; init; } = true;

    public override IActionExecutor GetExecutor() => new SpawnProjectileExecutor(
        Order(ProjectileToSpawn, "ProjectileToSpawn was null"),
        new ProjectileParams(TravelTime, PositionCurve, TargetPosition, WaitForFX, TargetCarrier), WaitForHit);
}

public sealed class UnspawnAssetNode : FlowNode
{
    [Input] public SceneObject? AssetToUnspawn { get; set; }

    /// <summary>
    /// The asset is looked up while the executor is made; the release itself is left to the step.
    /// An asset already back in its pool has an empty PoolID, so releasing it again does nothing.
    /// </summary>
    public override IActionExecutor GetExecutor()
    {
        var asset = Need(AssetToUnspawn, "AssetToUnspawn was null").Get<BattleActionAsset>();
        return AtOnce(Need(asset, "AssetToUnspawn was not spawned trough the BAS."), static asset => asset.ReleaseAsset());
    }
}

public sealed class TemplateProviderNode : ValueNode<BattleActionAsset?>
{
    public BattleActionAsset? Asset { get; init; }

    public override string Name => Asset?.Object.Name ?? "No template";

    protected override BattleActionAsset? Compute(SceneActionContext context) => Asset;
}

/// <summary>Draws one of its templates, anew for every step.</summary>
public sealed class SelectorNode : ValueNode<BattleActionAsset>
{
    /// <summary>
    /// A template may be listed more than once: with A, A and B, two of the three indexes give A.
    /// </summary>
    public List<BattleActionAsset> Values { get; init; } = [];

    protected override BattleActionAsset Compute(SceneActionContext context) =>
        Values.Count > 0 ? Values[Rng.Range(0, Values.Count)] : throw Error("List is empty");
}
