/*
 * Shows one enemy model in the world and swaps it whenever DisplayEnemy is called. Each call
 * resets the stage and starts a new Load, which copies the model, places it, scales it to Room and
 * gives it to the rotation controller. Initialize has to run first for the model to stand on a
 * tile and be draggable. Waiting and destruction remove both tile and model, so after either of
 * them the tile returns only with another Initialize.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Screens;

/// <summary>A quiet corner of the current sea, with a camera of its own, where one enemy poses.</summary>
public sealed class EnemyDisplayWorldElement : SMWorldElement, IBundleRequestor
{
    [Inject] private readonly EntityBundleService bundles = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;
    [Inject] private readonly Logger logger = null!;
    private readonly LatestRun loading = new();
    private DraggableRotationController? rotation;
    private EnemyDisplayTile? loadedTile;

    public SceneObject TileContainer { get; init; } = null!;

    public SceneObject SpawnedEnemyContainer { get; init; } = null!;

    /// <summary>The width and height that the camera has room for. Each model is scaled to its size's share of that.</summary>
    public Vector2 Room { get; init; }

    /// <summary>Carries the camera.</summary>
    public SceneObject Tripod { get; init; } = null!;

    /// <summary>The metres by which the camera sinks to lift the enemy over the page's stats.</summary>
    public float Duck { get; init; }

    public SceneObject? Enemy { get; private set; }

    public void Initialize(DraggableRotationController controller)
    {
        rotation = controller;
        loadedTile?.Object.Destroy();
        loadedTile = Env.Di.Resolve<WorldManager>().GetEnemyDisplayTileTemplate()?.Copy(TileContainer);
    }

    public void DisplayEnemy(MobEntry mob)
    {
        Reset();
        Load(mob, loading.Start(getToken()).Token).Forget();
    }

    public void PerformEnemyAttackAnimation() => Enemy?.Get<Animator>()?.SetTrigger("Attack");

    /// <summary>
    /// Sets the height outright instead of adding to it, so repeated calls don't pile up. With Duck
    /// 0.5, a share of 0.4 puts the tripod 0.2 below its parent's origin, and a share of 0 puts it
    /// back.
    /// </summary>
    public void MakeRoomBelow(float share) => Tripod.LocalPosition = -Vector3.UnitY * (Duck * share);

    public void Reset()
    {
        loading.Cancel();
        rotation?.Reset();
        Enemy?.Destroy();
        Enemy = null;
        bundles.FreeAllLoadedAssets(this);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        Clear();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        Clear();
    }

    private static float ShareOfRoom(MobSize size) => size switch { MobSize.Small => 0.62f, MobSize.Medium => 0.76f, _ => 1 };

    private void Clear()
    {
        loadedTile?.Object.Destroy();
        loadedTile = null;
        Reset();
    }

    private async Task Load(MobEntry mob, CancellationToken token)
    {
        var data = await bundles.WaitForLoadedAsset(this, mob, token);
        // A missing asset leads to the fallback only while the token is live. A cancelled load
        // also gives null, but then another enemy or none is wanted.
        if (data is null && !token.IsCancellationRequested)
        {
            logger.LogRelease(LogLevel.Warning, EntityBundleData.FallbackFor(mob));
            data = await bundles.WaitForLoadedAsset(this, EntityBundleData.Fallback, token);
        }

        // Reset may have run during the wait. Going on would put an outdated model on the stage.
        if (data is null || token.IsCancellationRequested)
            return;

        var stand = loadedTile?.EnemyDisplayTransform ?? SpawnedEnemyContainer;
        Enemy = data.EntityTemplate.Copy(SpawnedEnemyContainer, Env.Di);
        (Enemy.Position, Enemy.Rotation) = (stand.Position, stand.Rotation);
        // The fit is measured on the copy at the scale it already has, so it multiplies that scale
        // and doesn't replace it.
        Enemy.LocalScale *= ShareOfRoom(mob.Size) * ScaleThatFits(Enemy);
        rotation?.Setup(Enemy);
    }

    /// <summary>
    /// Height counts from the model's position up to the top of its bounds, so whatever hangs below
    /// that point is ignored. With a Room of 2 by 3 and a body 4 wide and 2 high, the result is
    /// min(0.5, 1.5) = 0.5, which a medium enemy's share turns into 0.38.
    /// </summary>
    private float ScaleThatFits(SceneObject model)
    {
        if (model.GetAllBelow<FigureRenderer>(includeInactive: true).FirstOrDefault()?.Bounds is not { } body)
            return 1;

        return Math.Min(Room.X / body.Size.X, Room.Y / (body.Max.Y - model.Position.Y));
    }
}
