namespace Tidecall.Engine;

/// <summary>
/// Draws another part of the interface at this object's place in the drawing order, where it stands on the screen,
/// free of the masks and fades above it. The source takes its taps as before.
/// </summary>
public sealed class UiEcho : Component
{
    public UiRect? Source { get; set; }

    /// <summary>About the source's centre.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Whether the source is left out at its own place meanwhile.</summary>
    [Authored]
    public bool HidesSource { get; set; } = true;

    internal Matrix3x2 Shift => Matrix3x2.CreateScale(Scale, Source!.WorldRect.Center);

    protected override void OnEnabled() => UiSystem.Current.Echoes.Add(this);

    protected override void OnDisabled() => UiSystem.Current.Echoes.Remove(this);
}
