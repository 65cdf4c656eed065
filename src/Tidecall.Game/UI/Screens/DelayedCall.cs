/*
 * Runs an action once after a delay unless Cancel, a new Start or the caller's token comes first.
 */
namespace Tidecall.Game.UI;

/// <summary>At most one pending call, after a span of game time.</summary>
internal sealed class DelayedCall
{
    private CancellationTokenSource? pending;

    public void Start(TimeSpan delay, Action call, CancellationToken token)
    {
        Cancel();
        // Linked, so that either the caller's token or Cancel ends the wait before the call.
        pending = CancellationTokenSource.CreateLinkedTokenSource(token);
        Run(delay, call, pending.Token).Forget();
    }

    public void Cancel()
    {
        pending?.Cancel();
        pending?.Dispose();
        pending = null;
    }

    private static async Task Run(TimeSpan delay, Action call, CancellationToken token)
    {
        await Wait.Delay(delay, token);
        call();
    }
}
