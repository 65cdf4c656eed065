namespace Tidecall.Game;

/// <summary>Gathers many requests into one run, a delay after the first of them. A <see cref="LatestCall"/> counts from the last.</summary>
public sealed class DelayedAction(Action? action, TimeSpan delay, TimeBase delayType, CancellationToken parentToken)
{
    private readonly LatestRun pending = new();

    public void Schedule()
    {
        if (!pending.IsActive)
            RunLater().Forget();
    }

    /// <summary>Runs now, in place of a pending run.</summary>
    public void RunInstantly()
    {
        pending.Cancel();
        action?.Invoke();
    }

    private async Task RunLater()
    {
        using (var run = pending.Start(parentToken))
            await Wait.Delay(delay, run.Token, delayType);

        action?.Invoke();
    }
}
