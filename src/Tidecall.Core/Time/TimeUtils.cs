namespace Tidecall.Core;

public static class TimeUtils
{
    // A century from either end of the calendar, so that what is reckoned from such a time exists too.
    private static readonly long Earliest = FromUtcTimeMs(DateTime.MinValue.AddYears(100));
    private static readonly long Latest = FromUtcTimeMs(DateTime.MaxValue.AddYears(-100));

    public static DateTime UnixEpochTime => DateTime.UnixEpoch;

    /// <summary>A time beyond the calendar is held to its ends.</summary>
    public static DateTime UtcTimeMs(long unixTsMs) =>
        UnixEpochTime + TimeSpan.FromMilliseconds(Math.Clamp(unixTsMs, Earliest, Latest));

    public static DateTime UtcTime(long unixTs) => UnixEpochTime + TimeSpan.FromSeconds(unixTs);

    public static long FromUtcTimeMs(DateTime time) => (time - UnixEpochTime).Ticks / TimeSpan.TicksPerMillisecond;

    public static long FromUtcTime(DateTime time) => (time - UnixEpochTime).Ticks / TimeSpan.TicksPerSecond;

    /// <summary>Unlike <see cref="TimeSpan.Multiply"/>, rounds to whole milliseconds.</summary>
    public static TimeSpan Multiply(TimeSpan span, double factor) => FromSeconds(span.TotalSeconds * factor);

    /// <summary>Unlike <see cref="TimeSpan.Divide(double)"/>, rounds to whole milliseconds.</summary>
    public static TimeSpan Divide(TimeSpan span, double divisor) => FromSeconds(span.TotalSeconds / divisor);

    /// <summary>Rounded to whole milliseconds, halves away from zero.</summary>
    public static TimeSpan FromSeconds(double seconds) =>
        TimeSpan.FromMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero));
}
