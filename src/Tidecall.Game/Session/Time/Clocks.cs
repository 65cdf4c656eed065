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

/// <summary>Another clock, shifted, sped up or made to jitter.</summary>
public sealed class AdjustableTimeProvider(ITimeProvider baseTimeProvider) : ITimeProvider
{
    private readonly DateTime start = baseTimeProvider.GetTime();
    private double speedModifier = 1;
    private (DateTime Base, DateTime Modified)? anchor;

    public TimeSpan Offset { get; set; }

    /// <summary>Each reading is off by up to this many seconds, either way.</summary>
    public float RandomDeviation { get; set; }

    /// <summary>The clock goes on from the time it shows when the speed is changed.</summary>
    public double SpeedModifier
    {
        get => speedModifier;
        set
        {
            anchor = (baseTimeProvider.GetTime(), GetTime() - Offset);
            speedModifier = value;
        }
    }

    public DateTime GetTime()
    {
        var (baseTime, modifiedTime) = anchor ?? (start, start);
        var deviation = RandomDeviation == 0 ? 0 : Rng.Range(-RandomDeviation, RandomDeviation);
        var seconds = (baseTimeProvider.GetTime() - baseTime).TotalSeconds * speedModifier + deviation;
        return modifiedTime + TimeUtils.FromSeconds(seconds) + Offset;
    }
}
