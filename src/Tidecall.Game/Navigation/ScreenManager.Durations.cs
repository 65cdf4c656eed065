/*
 * Stores the transition times that callers set and hands them to requests. States and overlays
 * have a pair each, one value for custom and one for built-in transitions. The setters all end in
 * ForStates or ForOverlays, which replace a whole pair and return the manager for chaining. A
 * request collects its times through TakeDurations or TakeOverlayDuration, where a one-shot value
 * wins over the stored pair and is used up.
 */
namespace Tidecall.Game.Navigation;

// "Default" durations are those of the built-in transitions. Where none is set, a transition runs for its own time.
// A request takes its durations along when it is made, not when it runs.
public sealed partial class ScreenManager
{
    /// <summary>
    /// Shared by states and overlays: whichever request comes first takes it. Null means that none
    /// is waiting.
    /// </summary>
    private float? oneShotDuration;
    private Durations stateDurations;
    private Durations overlayDurations;

    /// <summary>For the next request only.</summary>
    public ScreenManager SetNextAnimationDuration(float duration)
    {
        // A second call before any request replaces the first value.
        oneShotDuration = duration;
        return this;
    }

    public ScreenManager SetAnimationsDurations(
        float? customAnimationsDuration,
        float? defaultAnimationsDuration,
        float? customAnimationsDurationForOverlays,
        float? defaultAnimationsDurationForOverlays) =>
        ForStates(customAnimationsDuration, defaultAnimationsDuration)
            .ForOverlays(customAnimationsDurationForOverlays, defaultAnimationsDurationForOverlays);

    public ScreenManager SetAnimationsDurations(float duration) => SetAnimationsDurations(duration, duration, duration, duration);

    /// <summary>
    /// Clears the stored pairs only. A one-shot value that is still waiting stays for the next
    /// request.
    /// </summary>
    public ScreenManager ResetAnimationsDurations() => SetAnimationsDurations(null, null, null, null);

    public ScreenManager SetStateAnimationsDurations(float duration) => ForStates(duration, duration);

    /// <summary>
    /// The other half is passed back in because the pair is replaced whole: with (0.3, 0.5) stored,
    /// a duration of 1 gives (1, 0.5).
    /// </summary>
    public ScreenManager SetStateCustomAnimationsDuration(float duration) => ForStates(duration, stateDurations.BuiltIn);

    public ScreenManager SetStateDefaultAnimationsDuration(float duration) => ForStates(stateDurations.Custom, duration);

    public ScreenManager ResetStateAnimationsDurations() => ForStates(null, null);

    public ScreenManager ResetStateCustomAnimationsDuration() => ForStates(null, stateDurations.BuiltIn);

    public ScreenManager ResetStateDefaultAnimationsDuration() => ForStates(stateDurations.Custom, null);

    public ScreenManager SetOverlaysAnimationsDurations(float duration) => ForOverlays(duration, duration);

    public ScreenManager SetOverlaysCustomAnimationsDuration(float duration) => ForOverlays(duration, overlayDurations.BuiltIn);

    public ScreenManager SetOverlaysDefaultAnimationsDuration(float duration) => ForOverlays(overlayDurations.Custom, duration);

    public ScreenManager ResetOverlaysAnimationsDurations() => ForOverlays(null, null);

    public ScreenManager ResetOverlaysCustomAnimationsDuration() => ForOverlays(null, overlayDurations.BuiltIn);

    public ScreenManager ResetOverlaysDefaultAnimationsDuration() => ForOverlays(overlayDurations.Custom, null);

    private ScreenManager ForStates(float? custom, float? builtIn)
    {
        stateDurations = new Durations(custom, builtIn);
        return this;
    }

    private ScreenManager ForOverlays(float? custom, float? builtIn)
    {
        overlayDurations = new Durations(custom, builtIn);
        return this;
    }

    /// <summary>
    /// Hands over both halves, since only BeginTransition decides whether a custom or a built-in
    /// transition runs.
    /// </summary>
    private Durations TakeDurations() => TakeOneShotOr(stateDurations);

    private float? TakeOverlayDuration() => TakeOneShotOr(overlayDurations).BuiltIn;

    private Durations TakeOneShotOr(Durations usual)
    {
        // Tests for null and not for zero, so a one-shot of 0 counts: it gives (0, 0) even when
        // (0.3, 0.5) is stored.
        var durations = oneShotDuration is { } once ? new Durations(once, once) : usual;
        oneShotDuration = null;
        return durations;
    }
}
