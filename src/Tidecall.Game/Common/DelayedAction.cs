namespace Tidecall.Game;

/// <summary>Gathers many requests into one run, a delay after the first of them.</summary>
public sealed class DelayedAction(Action? action, TimeSpan delay, TimeBase delayType, CancellationToken parentToken)
{
    private CancellationTokenSource? pending;

    public void Schedule()
    {
        if (pending is null)
            RunLater().Forget();
    }

    /// <summary>Runs now, in place of a pending run.</summary>
    public void RunInstantly()
    {
        var source = pending;
        pending = null;
        source?.Cancel();
        action?.Invoke();
    }

    private async Task RunLater()
    {
        using var source = pending = CancellationTokenSource.CreateLinkedTokenSource(parentToken);
        try
        {
            await Wait.Delay(delay, source.Token, delayType);
            source.Token.ThrowIfCancellationRequested();
        }
        finally
        {
            // A newer run may be pending by now.
            if (pending == source)
                pending = null;
        }

        action?.Invoke();
    }
}
