/*
 * Emphasizes an element by showing it through Echo, which bounces while the element's own animator
 * is stopped. ShowHighlight begins the spotlight of the base class, starts the bounce and fades
 * the dark layer; HideHighlight reverses this and ends the spotlight. The base class also calls
 * TurnTo when another element takes over the id, so the animator and the echo change over there.
 * The requests counter lets a hide find out that a newer call has overtaken it.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

/// <summary>Draws one element above a dark layer and makes it bounce. The element itself stays where it is, and takes its taps.</summary>
public sealed class EmphasizeElementCanvas : SpotlightCanvas,
    IMessageReceiver<Message.Ui.EmphasizeElement>, IMessageReceiver<Message.Ui.CancelEmphasizeElement>
{
    /// <summary>
    /// The animator that TurnTo switched off and Restore must switch on again; null if the element
    /// had none that was enabled.
    /// </summary>
    private Animator? stoppedAnimator;
    private float defaultBlackAlpha;
    private int requests;

    /// <summary>Its authored alpha is how dark it gets.</summary>
    public Image Black { get; init; } = null!;
    public UiEcho Echo { get; init; } = null!;

    /// <summary>The seconds of one way.</summary>
    public float BounceAnimationPeriod { get; init; } = 0.4f;

    public MessageAction OnMessageReceived(Message.Ui.EmphasizeElement message, bool consumed) =>
        ShowHighlight(
            message.ElementId, message.Element, message.FadingTime, message.BounceScale, message.NeedOverlay, message.CancellationToken)
            .ThenAnswer(message.OnFinished);

    public MessageAction OnMessageReceived(Message.Ui.CancelEmphasizeElement message, bool consumed) =>
        HideHighlight(message.FadingTime, message.CancellationToken).ThenAnswer(message.OnFinished);

    public async Task ShowHighlight(
        string id, UberUiComponent target, float fadingTime, Vector2 bounceScale, bool needOverlay, CancellationToken token)
    {
        // Held until the fade ends. Meanwhile the base class counts the element as within reach,
        // so its grace time starts only afterwards.
        using var hold = ScreenClickBlocker.DoLock(new object());
        requests++;
        Begin(id, target, holeOffset: default);

        // Not awaited, since an endless tween doesn't finish by itself. It must follow Begin,
        // whose TurnTo resets the scale to one. With a period of 0.4, a bounce there and back
        // takes 0.8 seconds.
        ScaleTo(bounceScale, BounceAnimationPeriod).SetLoops(Tween.Endless, backAndForth: true).ToTaskSafe(token).Forget();
        await FadeTo(needOverlay ? defaultBlackAlpha : 0, fadingTime, token);
    }

    public async Task HideHighlight(float fadingTime, CancellationToken token)
    {
        using var hold = ScreenClickBlocker.DoLock(new object());
        var request = ++requests;
        ScaleTo(Vector2.One, fadingTime).ToTaskSafe(token).Forget();
        await FadeTo(0, fadingTime, token);
        // If a show arrives during the fade, the count goes from, say, 2 to 3, and this hide must
        // not end the spotlight that the show has just begun.
        if (request != requests)
            return;

        Restore();
        End();
    }

    protected override void TurnTo(UberUiComponent element)
    {
        base.TurnTo(element);
        // Must come before the animator is looked up. If the same element is shown again, its
        // animator is still off from last time, and would otherwise be passed over and left off.
        Restore();
        stoppedAnimator = element.Object.Get<Animator>() is { Enabled: true } animator ? animator : null;
        stoppedAnimator?.Enabled = false;
        Echo.Source = element.UiRect;
    }

    /// <summary>
    /// The right side is read first, so the authored alpha is kept before the layer turns clear.
    /// </summary>
    protected override void OnCreated() => (defaultBlackAlpha, Black.Alpha) = (Black.Alpha, 0);

    private Tween ScaleTo(Vector2 scale, float time)
    {
        // An endless bounce would otherwise go on writing the scale while the echo shrinks back.
        Tween.KillAllOf(Echo);
        return Tween.To(Echo, () => Echo.Scale, value => Echo.Scale = value, scale, time);
    }

    private async Task FadeTo(float alpha, float time, CancellationToken token)
    {
        Tween.KillAllOf(Black);
        await Black.TweenAlpha(alpha, time).ToTaskSafe(token);
        // Turns a cancel into an exception, so that the caller stops here and its sender isn't
        // called back.
        token.ThrowIfCancellationRequested();
    }

    private void Restore()
    {
        (Echo.Source, Echo.Scale) = (null, Vector2.One);
        // The element may have been destroyed while it was shown.
        if (stoppedAnimator.Exists())
            stoppedAnimator.Enabled = true;
        stoppedAnimator = null;
    }
}
