namespace Tidecall.Engine;

/// <summary>Which time a delay counts. The numbers stand in graph data.</summary>
public enum TimeBase { Scaled, Unscaled, Real }

/// <summary>The clocks. Every value holds for a whole frame.</summary>
public static class Clock
{
    public static float DeltaTime => Now.Delta;

    public static float UnscaledDeltaTime => Now.UnscaledDelta;

    /// <summary>Scaled seconds since the start.</summary>
    public static float Time => (float)Now.Game;

    /// <summary>Seconds since the start, never scaled, gaps between frames included.</summary>
    public static float RealTime => (float)Now.Real;

    public static int Frame => Now.Frame;

    /// <summary>The device's date and time.</summary>
    public static DateTime UtcNow => Now.Utc;

    public static float TimeScale
    {
        get => Now.Scale;
        set => Now.Scale = Math.Max(0, value);
    }

    private static FrameTime Now => Host.Current.Time;

    /// <summary>Seconds since the start at full precision.</summary>
    public static double Seconds(TimeBase timeBase) => timeBase switch
    {
        TimeBase.Scaled => Now.Game,
        TimeBase.Unscaled => Now.Unscaled,
        _ => Now.Real,
    };
}
