using Tidecall.Game.Shell;

namespace Tidecall.Game.Attic;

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
