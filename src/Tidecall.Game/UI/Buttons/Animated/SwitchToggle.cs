namespace Tidecall.Game.UI;

/// <summary>Shows a toggle as a handle that slides to the other side of its anchor.</summary>
public sealed class SwitchToggle : Component
{
    private Vector2 handlePosition;
    private Color backgroundDefaultColor;

    public Toggle Toggle { get; init; } = null!;

    public UiRect Handle { get; init; } = null!;

    public Image BackgroundImage { get; init; } = null!;

    public Color BackgroundActiveColor { get; init; }

    public float SwitchAnimationDuration { get; init; }

    protected override void OnCreated()
    {
        (handlePosition, backgroundDefaultColor) = (Handle.AnchoredPosition, BackgroundImage.Color);
        Toggle.Changed += Slide;
        if (Toggle.IsOn)
            (Handle.AnchoredPosition, BackgroundImage.Color) = (-handlePosition, BackgroundActiveColor);
    }

    protected override void OnDestroyed() => Toggle.Changed -= Slide;

    private void Slide(bool isOn)
    {
        Handle.TweenAnchoredPosition(isOn ? -handlePosition : handlePosition, SwitchAnimationDuration).SetEase(Ease.InOutBack);
        BackgroundImage.TweenColor(isOn ? BackgroundActiveColor : backgroundDefaultColor, SwitchAnimationDuration);
    }
}
