namespace Tidecall.Engine;

/// <summary>A component that sets sizes or places, and is run again when what it went by has changed.</summary>
public abstract class LayoutController : Component
{
    private int arrangedFor;

    internal bool IsStale { get; set; } = true;

    internal bool NeedsRebuild => IsStale || Fingerprint() != arrangedFor;

    internal void Remember() => (IsStale, arrangedFor) = (false, Fingerprint());

    /// <summary>A hash of everything that the result depends on and that can change unannounced.</summary>
    protected virtual int Fingerprint() => UiRect.Size.GetHashCode();
}
