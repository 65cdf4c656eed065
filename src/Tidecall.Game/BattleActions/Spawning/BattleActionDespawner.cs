namespace Tidecall.Game.BattleActions;

/// <summary>Returns its instance to the pool after a time, whatever becomes of the run that spawned it.</summary>
public sealed class BattleActionDespawner : Component
{
    private readonly LatestCall pending = new();

    public void Init(float delay)
    {
        pending.Cancel();
        if (delay > 0)
            pending.Start(TimeSpan.FromSeconds(delay), Despawn, Object.Require<BattleActionAsset>().PresentUse.Token);
    }

    public void Despawn() => Object.Require<BattleActionAsset>().ReleaseAsset();
}
