using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>The device's clock, which the player can set.</summary>
public sealed class SystemTimeProvider : ITimeProvider
{
    public DateTime GetTime() => Clock.UtcNow;
}

/// <summary>Starts at the device's time and then counts real seconds, whatever is done to the device's clock.</summary>
public sealed class RealtimeTimeProvider : ITimeProvider
{
    private readonly DateTime appStartTime = Clock.UtcNow - SinceStart;

    private static TimeSpan SinceStart => TimeUtils.FromSeconds(Clock.Seconds(TimeBase.Real));

    public DateTime GetTime() => appStartTime + SinceStart;
}
