namespace Tidecall.Game.Navigation;

/// <summary>The durations that a request takes along: for custom transitions, and for the built-in ones.</summary>
internal readonly record struct Durations(float? Custom, float? BuiltIn)
{
    public static Durations Both(float seconds) => new(seconds, seconds);
}

/// <summary>
/// How long transitions run by the caller's wish. Where none is set, each runs for its own time. A request takes its durations
/// along when it is made, not when it runs.
/// </summary>
internal sealed class TransitionTimes
{
    /// <summary>For the next request only, of whatever kind.</summary>
    public float? Once { private get; set; }

    public Durations OfStates { get; set; }

    public Durations OfOverlays { get; set; }

    public Durations TakeForState() => Take(OfStates);

    /// <summary>Overlays know only built-in transitions.</summary>
    public float? TakeForOverlay() => Take(OfOverlays).BuiltIn;

    private Durations Take(Durations usual)
    {
        var taken = Once is { } once ? Durations.Both(once) : usual;
        Once = null;
        return taken;
    }
}
