namespace Tidecall.Game.BattleActions;

/// <summary>Returns its instance to the pool after a time, whatever becomes of the run that spawned it.</summary>
public sealed class BattleActionDespawner : Component
{
    private CancellationTokenSource? pending;

    public void Init(float delay)
    {
        pending?.Cancel();
        if (delay > 0)
            DespawnWithDelay(delay, Object.Require<BattleActionAsset>().PresentUse).Forget();
    }

    public void Despawn() => Object.Require<BattleActionAsset>().ReleaseAsset();

    private async Task DespawnWithDelay(float delay, BattleActionAsset.Use use)
    {
        using var timer = pending = CancellationTokenSource.CreateLinkedTokenSource(use.Token);
        try
        {
            await Wait.Seconds(delay, timer.Token);
        }
        finally
        {
            if (pending == timer)
                pending = null;
        }

        Despawn();
    }
}
