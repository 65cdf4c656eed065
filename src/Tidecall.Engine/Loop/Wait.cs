namespace Tidecall.Engine;

/// <summary>Waits on the main loop. Cancelling a token resumes the waiter inside the cancelling call.</summary>
public static class Wait
{
    public static Task NextFrame(CancellationToken token = default) => Frames(1, token);

    public static Task Frames(int count, CancellationToken token = default) =>
        Begin(new Waiter.ForTime(Clock.Frame + count, double.NegativeInfinity, TimeBase.Scaled), token);

    /// <summary>The coming pass of a phase, which may be in this frame.</summary>
    public static Task For(Phase phase, CancellationToken token = default) => Until(() => true, token, phase);

    /// <summary>Tests the condition once a frame, first at the coming pass of the phase.</summary>
    public static Task Until(Func<bool> condition, CancellationToken token = default, Phase phase = Phase.UpdateWaits) =>
        Begin(new Waiter.ForCondition(condition, wanted: true), token, phase);

    public static Task While(Func<bool> condition, CancellationToken token = default, Phase phase = Phase.UpdateWaits) =>
        Begin(new Waiter.ForCondition(condition, wanted: false), token, phase);

    /// <summary>Never ends in the frame in which it began, not even after 0 seconds.</summary>
    public static Task Seconds(double seconds, CancellationToken token = default, TimeBase timeBase = TimeBase.Scaled)
    {
        // Frame times are singles: thirty frames of 1/30f must count as a second.
        const double Slack = 1e-6;
        return Begin(new Waiter.ForTime(Clock.Frame + 1, Clock.Seconds(timeBase) + seconds - Slack, timeBase), token);
    }

    public static Task Delay(TimeSpan span, CancellationToken token = default, TimeBase timeBase = TimeBase.Scaled) =>
        Seconds(span.TotalSeconds, token, timeBase);

    /// <summary>Calls back at every pass of a phase, without allocating, until the returned source or the token is cancelled.</summary>
    public static CancellationTokenSource EveryFrame(Action callback, CancellationToken token = default, Phase phase = Phase.UpdateWaits)
    {
        var source = CancellationTokenSource.CreateLinkedTokenSource(token);
        While(() => { Host.Guard(callback); return true; }, source.Token, phase).Forget();
        return source;
    }

    /// <summary>
    /// One waiter's own view of a shared task: the token ends this wait only, and every such waiter resumes inside the
    /// completing call (of several plain awaits only the first does).
    /// </summary>
    public static Task Shared(this Task task, CancellationToken token = default) =>
        task.WaitAsync(Cancellable(token));

    /// <inheritdoc cref="Shared(Task, CancellationToken)"/>
    public static Task<T> Shared<T>(this Task<T> task, CancellationToken token = default) =>
        task.WaitAsync(Cancellable(token));

    /// <summary>
    /// Ends with the task, or without it after a time. A late answer is still an answer: what is to become of it stands in the task itself,
    /// or follows from what that announces, and never behind this wait.
    /// </summary>
    public static async Task Briefly(this Task task, TimeSpan patience, CancellationToken token = default)
    {
        await Task.WhenAny(task, Delay(patience, token, TimeBase.Real));
        task.Forget();
        token.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// A source that is cancelled with the token, or on the main loop after a time that tests control. Who is done in time disposes it,
    /// and that ends the wait.
    /// </summary>
    public static CancellationTokenSource Limit(TimeSpan span, CancellationToken token = default, TimeBase timeBase = TimeBase.Real) =>
        new TimeLimit(span, token, timeBase);

    /// <summary>Without such a token there would be no view of one's own. One for all would hold every wait that never ends.</summary>
    private static CancellationToken Cancellable(CancellationToken token) =>
        token.CanBeCanceled ? token : new CancellationTokenSource().Token;

    private static Task Begin(Waiter waiter, CancellationToken token, Phase phase = Phase.UpdateWaits) =>
        Host.Current.Waits.Add(phase, waiter, token);

    private sealed class TimeLimit : CancellationTokenSource
    {
        private readonly CancellationTokenSource waiting;
        private bool isDisposed;

        public TimeLimit(TimeSpan span, CancellationToken token, TimeBase timeBase)
        {
            waiting = CreateLinkedTokenSource(token);
            CancelAfter(Delay(span, waiting.Token, timeBase)).Forget();
        }

        protected override void Dispose(bool disposing)
        {
            if (!isDisposed)
            {
                isDisposed = true;
                waiting.Cancel();
                waiting.Dispose();
            }

            base.Dispose(disposing);
        }

        private async Task CancelAfter(Task delay)
        {
            await delay.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            if (!isDisposed)
                Cancel();
        }
    }
}
