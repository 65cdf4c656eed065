/*
 * Runs an action after a delay, where Start takes a run from the one LatestRun and Run waits on
 * its token.
 */
namespace Tidecall.Game;

/// <summary>At most one pending call: a new start puts it off.</summary>
internal sealed class DelayedCall
{
    private readonly LatestRun pending = new();

    public void Start(TimeSpan delay, Action call, CancellationToken token, TimeBase timeBase = TimeBase.Scaled) =>
        Run(delay, call, pending.Start(token), timeBase).Forget();

    public void Cancel() => pending.Cancel();

    private static async Task Run(TimeSpan delay, Action call, LatestRun.Run run, TimeBase timeBase)
    {
        // The run is disposed before the call is made.
        using (run)
            await Wait.Delay(delay, run.Token, timeBase);
        call();
    }
}
