namespace Tidecall.Game.Attic;

/// <summary>Keeps a panel inside the device's safe area, or lets it grow by one of that area's insets.</summary>
public sealed class SafeAreaFitter : Component
{
    private (Rect Area, Vector2 Screen)? fitted;
    private Vector2? ownSizeDelta;

    public enum FitType { Position, Size }

    /// <summary>Names the side of the panel that grows: "Top" takes the inset at the screen's bottom, "Bot" that at its top.</summary>
    public enum SafeAnchor { Top, Bot, Left, Right }

    public FitType ChangeType { get; init; }

    public SafeAnchor Anchor { get; init; }

    public UiRect Panel { get; init; } = null!;

    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    private void Fit()
    {
        var (area, screen) = (Device.Current.SafeArea, Device.Current.ScreenSize);
        if (fitted == (area, screen))
            return;

        fitted = (area, screen);
        var (min, max) = (area.Min / screen, area.Max / screen);
        if (ChangeType == FitType.Position)
        {
            (Panel.AnchorMin, Panel.AnchorMax) = (min, max);
            return;
        }

        var inset = Anchor switch
        {
            SafeAnchor.Top => new Vector2(0, min.Y),
            SafeAnchor.Bot => new Vector2(0, 1 - max.Y),
            SafeAnchor.Left => new Vector2(min.X, 0),
            _ => new Vector2(1 - max.X, 0),
        };
        ownSizeDelta ??= Panel.SizeDelta;
        Panel.SizeDelta = ownSizeDelta.Value + inset * (Canvas.Outermost(Object)?.ReferenceSize ?? Canvas.DesignSize);
    }
}
