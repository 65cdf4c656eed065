namespace Tidecall.Game.BattleActions;

/// <summary>Marks the root of a template that graphs spawn.</summary>
public sealed class BattleActionAsset : Component
{
    [Inject] private readonly BattleActionAssetManager battleActionAssetManager = null!;
    [Inject] private readonly Logger logger = null!;

    private CancellationTokenSource? use;
    private int usesEnded;

    /// <summary>The pool that handed it out; empty while it is not in use.</summary>
    public string PoolID { get; internal set; } = "";

    public Use PresentUse => new(this, usesEnded);

    public void ReleaseAsset() => battleActionAssetManager.Release(this);

    internal void EndUse()
    {
        var ended = use;
        (PoolID, use, usesEnded) = ("", null, usesEnded + 1);
        ended?.Cancel();
    }

    protected override void OnDestroyed()
    {
        // When the scene ends, pool and instances go together.
        if (PoolID.Length > 0 && battleActionAssetManager.Exists())
        {
            var message = "BattleActionAsset is being destroyed while still linked to a pool!\n"
                + $"Asset: {Object.Name}, Parent: {Object.Parent?.Name}";
            logger.LogRelease(LogLevel.Assert, message, BattleActionAssetManager.LogTag);
        }

        EndUse();
    }

    /// <summary>One time out of the pool. What is left over from it holds this, and so cannot reach the next.</summary>
    public readonly struct Use(BattleActionAsset? asset, int number)
    {
        /// <summary>Cancelled when this use ends.</summary>
        public CancellationToken Token => IsOver ? new CancellationToken(true) : (asset!.use ??= new()).Token;

        private bool IsOver => asset is null || asset.usesEnded != number || asset.PoolID.Length == 0;

        public void Release()
        {
            if (!IsOver)
                asset!.ReleaseAsset();
        }
    }
}
