/*
 * A request, by message or by direct call, switches the image on, tweens it from its present look
 * and, at the end, switches it off if nothing of it can be seen. OnEnded then reports back, which
 * is what ends the wait in ScreenService.TintScreen.
 */
namespace Tidecall.Game.World;

/// <summary>Tweens a full-screen image for each tint request. A second request runs beside the first.</summary>
public sealed class TintScreenHandler : Component, IMessageReceiver<Message.Ui.TintScreen>
{
    public Image TargetImage { get; init; } = null!;

    public Settings DefaultSettings { get; init; } = new();

    public MessageAction OnMessageReceived(Message.Ui.TintScreen message, bool consumed)
    {
        TintScreen(message.Parameters);
        return MessageAction.Consumed;
    }

    public void TintScreen(Argument argument)
    {
        SetState(true);
        TargetImage.TakesTaps = argument.BlockRaycast ?? DefaultSettings.BlockRaycast;
        var (color, duration) = (argument.TargetColor ?? DefaultSettings.TargetColor, argument.Duration ?? DefaultSettings.Duration);
        // With AlphaOnly just the A of the target counts: white fades the present colour to full
        // opacity, Color.Clear fades it out.
        Tween tween = argument.AlphaOnly ?? DefaultSettings.AlphaOnly
            ? TargetImage.TweenAlpha(color.A, duration)
            : TargetImage.TweenColor(color, duration);
        tween.SetEase(argument.Easing ?? DefaultSettings.Easing).OnComplete(() =>
        {
            // A tint that ends at alpha 0.5 leaves the image active, and it goes on taking taps if
            // it was told to.
            if (TargetImage.Alpha <= 0)
                SetState(false);
            // Comes last, because a listener may start the next tint here, and switching the image
            // off afterwards would hide that one.
            argument.OnEnded?.Invoke();
        });
    }

    public void SetState(bool enable) => TargetImage.Object.Active = enable;

    protected override void OnEnabled() => SetState(false);

    protected override void OnDestroyed() => Tween.KillAllOf(TargetImage);

    /// <summary>One request. What it leaves unset comes from the handler's defaults.</summary>
    public sealed class Argument
    {
        /// <summary>
        /// Already filled in, like Duration and Easing, so the handler's default is used only where
        /// a request sets null.
        /// </summary>
        public Color? TargetColor { get; init; } = Color.Black;

        public float? Duration { get; init; } = 1;

        public Ease? Easing { get; init; } = Ease.Linear;

        /// <summary>Whether nothing under the tint can be pressed.</summary>
        public bool? BlockRaycast { get; init; }

        public bool? AlphaOnly { get; init; }

        public Action? OnEnded { get; set; }
    }

    public sealed class Settings : IData
    {
        public Color TargetColor { get; init; } = Color.Black;

        public float Duration { get; init; } = 1;

        public Ease Easing { get; init; } = Ease.Linear;

        public bool BlockRaycast { get; init; }

        public bool AlphaOnly { get; init; }
    }
}
