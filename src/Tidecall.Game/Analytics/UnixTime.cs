namespace Tidecall.Game.Analytics;

internal static class UnixTime
{
    /// <summary>Whole seconds on the device's clock.</summary>
    public static long Now => (long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;
}
