using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;

namespace Tidecall.Game.Battles;

public sealed class EnemyPoolSettings : Asset
{
    public EnemyController Template { get; init; } = null!;

    /// <summary>How many each spot makes in advance.</summary>
    public int PoolSize { get; init; }
}

/// <summary>The pooled object of one enemy, which holds the model of whoever it stands for in this battle.</summary>
public sealed class EnemyController : Component, IBundleRequestor, IEnemyFigure
{
    [Inject] private readonly IBundleService<EntityBundleData> entityBundleService = null!;
    [Inject] private readonly GetBoatingScopeCancellationToken cancellationToken = null!;
    [Inject] private readonly IResolver resolver = null!;
    [Inject] private readonly Logger logger = null!;

    private CancellationTokenRegistration? release;
    private int resets;

    public bool IsBoss { get; private set; }

    public SceneObject? Enemy { get; private set; }

    public string? MobName { get; private set; }

    public Sprite? Avatar { get; private set; }

    /// <summary>Places the model with its renderers off. A reset during the load leaves the object empty.</summary>
    public async Task Setup(MobEntry mob)
    {
        // It is set up while it is still switched off, and what was never switched on is not told of its end.
        release ??= DestroyToken.Register(() => entityBundleService.FreeAllLoadedAssets(this));
        var (token, resetsBefore) = (cancellationToken(), resets);
        IsBoss = mob.RpgEngineData.SlotType == SlotType.Boss;

        var data = await entityBundleService.WaitForLoadedAsset(this, mob, token);
        if (data is null && resets == resetsBefore && !token.IsCancellationRequested)
        {
            logger.LogRelease(LogLevel.Error, EntityBundleData.FallbackFor(mob));
            data = await entityBundleService.WaitForLoadedAsset(this, EntityBundleData.Fallback, token);
        }

        token.ThrowIfCancellationRequested();
        if (resets != resetsBefore)
            return;

        var template = data?.EntityTemplate ?? throw new InvalidOperationException($"There is no model to show {mob.Name} with.");
        (MobName, Avatar) = (mob.Name, data.Avatar);
        Enemy = resolver.InstantiateTemplate(template, Object);
        Enemy.GetAllBelow<Renderer>(includeInactive: true).ForEach(renderer => renderer.Enabled = false);
    }

    public void ResetEnemy()
    {
        resets++;
        Tween.KillAllOf(Object);
        Enemy?.Active = false;
        Enemy?.Destroy();
        (Enemy, MobName, Avatar) = (null, null, null);
        entityBundleService.FreeAllLoadedAssets(this);
    }
}
