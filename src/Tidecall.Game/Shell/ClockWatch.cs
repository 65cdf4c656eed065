namespace Tidecall.Game.Shell;

/// <summary>Notices that a clock was set back: whatever was reckoned from it before then lies too far ahead.</summary>
public sealed class ClockWatch
{
    private DateTime latest;

    /// <summary>Given the time in every frame, yields how far the clock has been set back since the last one, which is mostly zero.</summary>
    public TimeSpan GetSetback(DateTime now)
    {
        var setback = latest - now;
        latest = now;
        return setback > ITimeProvider.Jump ? setback : TimeSpan.Zero;
    }
}
