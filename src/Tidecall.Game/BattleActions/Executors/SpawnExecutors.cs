using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <param name="Rotation">Euler angles in the world.</param>
/// <param name="ReturnFunction">Is handed the instance.</param>
public readonly record struct SpawnOrder(
    BattleActionAsset Asset, Action<SceneObject>? ReturnFunction, Vector3 Position, Vector3 Rotation, Vector3 Scale);

/// <summary>Takes an instance from its pool and places it. With a delay of 0 or less it stays until something else releases it.</summary>
public class SpawnBattleActionAssetExecutor(SpawnOrder order, float despawnDelay, bool waitForDespawn) : IActionExecutor
{
    [Inject] private readonly BattleActionAssetManager assetManager = null!;

    protected SceneObject Instance { get; private set; } = null!;

    /// <summary>Over once the instance has gone back to its pool, from where another run may take it.</summary>
    protected BattleActionAsset.Use Use { get; private set; }

    public async Task Execute(CancellationToken token)
    {
        if (!assetManager.Exists())
            return;

        Instance = assetManager.Instantiate(order.Asset, order.Position, order.Rotation, order.Scale);
        Use = Instance.Require<BattleActionAsset>().PresentUse;
        order.ReturnFunction?.Invoke(Instance);
        try
        {
            await Live(token);
        }
        catch
        {
            Despawn();
            throw;
        }
    }

    public void Despawn() => Use.Release();

    /// <summary>What becomes of the placed instance. It is released if this fails or is cancelled.</summary>
    protected virtual Task Live(CancellationToken token) => despawnDelay > 0 ? DespawnAfter(despawnDelay, token) : Task.CompletedTask;

    protected async Task DespawnAfter(float seconds, CancellationToken token)
    {
        if (!waitForDespawn && seconds > 0)
        {
            Instance.GetOrAdd<BattleActionDespawner>().Init(seconds);
            return;
        }

        await Wait.Seconds(seconds, token);
        Despawn();
    }
}

/// <summary>Plays the instance's particles and releases it when they are gone, even if the run was cancelled meanwhile.</summary>
public sealed class SpawnFXExecutor(SpawnOrder order, bool waitForFinish) : SpawnBattleActionAssetExecutor(order, -1, false)
{
    protected override Task Live(CancellationToken token)
    {
        if (Instance.Get<ParticleSystem>() is not { } particles)
        {
            Despawn();
            return Task.CompletedTask;
        }

        particles.Play();
        Instance.GetOrAdd<ParticleSystemTutor>().ReleaseAtEnd();
        if (!waitForFinish)
            return Task.CompletedTask;

        var released = new TaskCompletionSource();
        Use.Token.Register(released.SetResult);
        return released.Task;
    }
}

public sealed class SpawnTimelineDirectorExecutor(SpawnOrder order, bool waitForFinish)
    : SpawnBattleActionAssetExecutor(order, -1, waitForFinish)
{
    protected override Task Live(CancellationToken token)
    {
        if (Instance.Get<TimelinePlayer>() is not { } director)
        {
            Despawn();
            return Task.CompletedTask;
        }

        director.Rebuild();
        director.Play();
        return DespawnAfter(director.Duration, token);
    }
}

public sealed class SpawnProjectileExecutor(SpawnOrder order, ProjectileParams parameters, bool waitForFinish)
    : SpawnBattleActionAssetExecutor(order, -1, false)
{
    protected override Task Live(CancellationToken token)
    {
        Instance.GetOrAdd<BattleActionProjectile>().StartProjectile(parameters);
        return waitForFinish ? Wait.Seconds(parameters.TravelTime, token) : Task.CompletedTask;
    }
}
