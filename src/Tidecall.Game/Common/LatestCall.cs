namespace Tidecall.Game;

/// <summary>A <see cref="LatestRun"/> of one call after a delay: a new start takes the place of the one before.</summary>
internal sealed class LatestCall
{
    private readonly LatestRun pending = new();

    public void Start(TimeSpan delay, Action call, CancellationToken token, TimeBase timeBase = TimeBase.Scaled) =>
        Run(delay, call, pending.Start(token), timeBase).Forget();

    public void Cancel() => pending.Cancel();

    private static async Task Run(TimeSpan delay, Action call, LatestRun.Run run, TimeBase timeBase)
    {
        using (run)
            await Wait.Delay(delay, run.Token, timeBase);
        call();
    }
}
