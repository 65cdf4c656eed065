namespace Tidecall.Engine;

/// <summary>The state behind <see cref="Clock"/>. Sums are doubles: a single has steps of 15 ms after a day and a half.</summary>
internal sealed class FrameTime(HostOptions options)
{
    public float Scale { get; set; } = 1;

    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    public double Game { get; private set; }

    public double Unscaled { get; private set; }

    public double Real { get; private set; }

    public int Frame { get; private set; }

    public DateTime Utc { get; private set; } = options.DeviceClock?.GetUtcNow().UtcDateTime ?? options.StartTime;

    public void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        Delta = seconds * Scale;
        Game += Delta;
        Unscaled += seconds;
        Skip(seconds);
    }

    public void Skip(double seconds)
    {
        Real += seconds;
        Utc = options.DeviceClock?.GetUtcNow().UtcDateTime ?? options.StartTime.AddSeconds(Real);
    }
}
