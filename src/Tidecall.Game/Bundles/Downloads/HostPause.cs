namespace Tidecall.Game.Bundles;

/// <summary>
/// Spares a content host that is in trouble. Once several downloads in a row have failed, the others fail unasked, and after ever
/// longer pauses one asks for all. The host's first answer ends the pause for everybody.
/// </summary>
public sealed class HostPause
{
    private const int Patience = 3;
    private const float FirstSeconds = 1, LongestSeconds = 16;

    private int failures;
    private float seconds;
    private double endsAt;
    private bool isAsking;

    public bool IsOn => failures >= Patience;

    public bool MayAsk => !IsOn || (!isAsking && Clock.RealTime >= endsAt);

    /// <summary>Begins a download that may ask. What it returns is called with the download's result.</summary>
    public Action<ErrorReason?> Ask()
    {
        var asksForAll = isAsking = IsOn;
        return reason => OnEnded(reason, asksForAll);
    }

    private void OnEnded(ErrorReason? reason, bool asksForAll)
    {
        isAsking &= !asksForAll;
        if (reason is null or ErrorReason.InternalError)
            (failures, seconds) = (0, 0);

        // Those that were under way when the pause began say nothing new.
        var isTrouble = reason is ErrorReason.NetworkError or ErrorReason.Timeout or ErrorReason.ArgumentError;
        if (!isTrouble || (IsOn && !asksForAll) || ++failures < Patience)
            return;

        seconds = Math.Clamp(seconds * 2, FirstSeconds, LongestSeconds);
        endsAt = Clock.RealTime + seconds;
    }
}
