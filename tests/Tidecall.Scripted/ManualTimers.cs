namespace Tidecall.Testing;

/// <summary>Timers for the framed connection that go off only when the test says so.</summary>
public sealed class ManualTimers : TimeProvider
{
    private readonly Dictionary<Timer, (TimeSpan Span, TimeSpan Due)> armed = [];
    private TimeSpan now;

    /// <summary>The spans of the timers that are running now.</summary>
    public TimeSpan[] Armed
    {
        get
        {
            lock (armed)
                return [.. armed.Values.Select(timer => timer.Span)];
        }
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp()
    {
        lock (armed)
            return now.Ticks;
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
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

    /// <summary>Lets time pass, and every timer go off that is due by then.</summary>
    public void Advance(double seconds)
    {
        Timer[] due;
        lock (armed)
        {
            now += TimeSpan.FromSeconds(seconds);
            due = [.. armed.Where(pair => pair.Value.Due <= now).OrderBy(pair => pair.Value.Due).Select(pair => pair.Key)];
            foreach (var timer in due)
                timer.Dispose();
        }

        foreach (var timer in due)
            ThreadPool.QueueUserWorkItem(_ => timer.Fire());
    }

    private Timer? Take(TimeSpan span)
    {
        lock (armed)
        {
            var timer = armed.FirstOrDefault(pair => pair.Value.Span == span).Key;
            timer?.Dispose();
            return timer;
        }
    }

    private sealed class Timer(ManualTimers owner, Action fire) : ITimer
    {
        public void Fire() => fire();

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (owner.armed)
            {
                if (dueTime == Timeout.InfiniteTimeSpan)
                    owner.armed.Remove(this);
                else
                    owner.armed[this] = (dueTime, owner.now + dueTime);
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
