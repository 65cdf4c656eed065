namespace Tidecall.Game.BattleActions;

/// <summary>Marks the root of a template that graphs spawn.</summary>
public sealed class BattleActionAsset : Component
{
    [Inject] private readonly BattleActionAssetManager battleActionAssetManager = null!;
    [Inject] private readonly Logger logger = null!;

    private CancellationTokenSource? use;

    /// <summary>The pool that handed it out; empty while it is not in use.</summary>
    public string PoolID { get; internal set; } = "";

    /// <summary>Cancelled when the present use ends, so that nothing left over from it reaches the next.</summary>
    public CancellationToken UseToken => PoolID.Length == 0 ? new CancellationToken(true) : (use ??= new()).Token;

    public void ReleaseAsset() => battleActionAssetManager.Release(this);

    internal void EndUse()
    {
        var ended = use;
        (PoolID, use) = ("", null);
        ended?.Cancel();
    }

    protected override void OnDestroyed()
    {
        // When the scene ends, pool and instances go together.
        if (PoolID.Length > 0 && battleActionAssetManager.Exists())
        {
            var message = "BattleActionAsset is being destroyed while still linked to a pool!\n"
                + $"Asset: {Object.Name}, Parent: {Object.Parent?.Name}";
            logger.Log(LogLevel.Assert, message, BattleActionAssetManager.LogTag);
        }

        EndUse();
    }
}
