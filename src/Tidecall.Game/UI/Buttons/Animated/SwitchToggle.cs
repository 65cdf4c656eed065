/*
 * Takes the handle's position and the background's colour at creation as the off pose, and mirrors
 * the position for on: a handle at (20, 0) goes to (-20, 0). A turn animates towards the new pose,
 * while enabling jumps to it.
 */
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

    private (Vector2 Position, Color Color) Pose =>
        Toggle.IsOn ? (-handlePosition, BackgroundActiveColor) : (handlePosition, backgroundDefaultColor);

    protected override void OnCreated()
    {
        (handlePosition, backgroundDefaultColor) = (Handle.AnchoredPosition, BackgroundImage.Color);
        Toggle.Turned += Slide;
    }

    protected override void OnEnabled()
    {
        // Tweens left from before would go on writing over the pose set below. The jump also
        // catches up with turns that Slide ignored while disabled.
        Tween.KillAllOf(Handle);
        Tween.KillAllOf(BackgroundImage);
        (Handle.AnchoredPosition, BackgroundImage.Color) = Pose;
    }

    protected override void OnDestroyed() => Toggle.Turned -= Slide;

    private void Slide()
    {
        if (!IsActiveAndEnabled)
            return;

        var (position, color) = Pose;
        Handle.TweenAnchoredPosition(position, SwitchAnimationDuration).SetEase(Ease.InOutBack);
        BackgroundImage.TweenColor(color, SwitchAnimationDuration);
    }
}
