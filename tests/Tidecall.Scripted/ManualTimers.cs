namespace Tidecall.Testing;

/// <summary>Timers for the framed connection that go off only when the test says so.</summary>
public sealed class ManualTimers : TimeProvider
{
    private readonly Dictionary<Timer, TimeSpan> armed = [];

    /// <summary>The spans of the timers that are running now.</summary>
    public TimeSpan[] Armed
    {
        get
        {
            lock (armed)
                return [.. armed.Values];
        }
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(armed, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>Waits until a timer of just that length is running, and lets it go off.</summary>
    public void Elapse(double seconds)
    {
        Timer? due = null;
        Eventually.True(() => (due = Take(TimeSpan.FromSeconds(seconds))) is not null, $"a timer of {seconds} s runs");
        ThreadPool.QueueUserWorkItem(_ => due!.Fire());
    }

    private Timer? Take(TimeSpan span)
    {
        lock (armed)
        {
            var timer = armed.FirstOrDefault(pair => pair.Value == span).Key;
            timer?.Dispose();
            return timer;
        }
    }

    private sealed class Timer(Dictionary<Timer, TimeSpan> armed, Action fire) : ITimer
    {
        public void Fire() => fire();

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (armed)
            {
                if (dueTime == Timeout.InfiniteTimeSpan)
                    armed.Remove(this);
                else
                    armed[this] = dueTime;
            }

            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
