namespace Tidecall.Core;

/// <summary>Lets only the latest run of a flow go on: starting one cancels the one before.</summary>
public sealed class LatestRun
{
    private CancellationTokenSource? source;

    public bool IsActive => source is not null;

    /// <summary>The active run's; cancelled while there is none.</summary>
    public CancellationToken Token => source?.Token ?? new CancellationToken(canceled: true);

    /// <param name="owner">Cancels the run, too.</param>
    public Run Start(CancellationToken owner = default) => Start(CancellationTokenSource.CreateLinkedTokenSource(owner));

    /// <param name="source">Belongs to the run from now on.</param>
    public Run Start(CancellationTokenSource source)
    {
        // Cancelling resumes the waiters of the run before at once: they must find the new one in its place.
        var (before, run) = (this.source, new Run(this, source));
        this.source = source;
        End(before);
        return run;
    }

    public void Cancel()
    {
        var cancelled = source;
        source = null;
        End(cancelled);
    }

    private static void End(CancellationTokenSource? run)
    {
        using (run)
            run?.Cancel();
    }

    /// <summary>Disposed by a flow that ends by itself. One that must last until it is cancelled needs no disposal.</summary>
    public readonly struct Run(LatestRun runs, CancellationTokenSource source) : IDisposable
    {
        public CancellationToken Token { get; } = source.Token;

        public bool IsLatest => runs.source == source;

        /// <summary>Cancels nothing, and leaves a newer run alone.</summary>
        public void Dispose()
        {
            if (IsLatest)
                runs.source = null;
            source.Dispose();
        }
    }
}
