/*
 * Plays a copy of a named template at a UI element, dimming the screen meanwhile if asked. A show
 * message runs ShowHighlight, which places the copy, leaves the fade-in and the timeline to Play,
 * then fades out, destroys the copy and lets the sender be answered. Shows can overlap: the latest
 * field tells each one whether it still owns the dark layer and the container, and playing holds
 * the run that a cancel message ends.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

public sealed class AnimateOnElementSettings : Asset
{
    public List<AnimatedView> Templates { get; init; } = [];

    /// <summary>
    /// Compares the key with the name of the template's object; the first match wins, and null
    /// means there is none.
    /// </summary>
    public AnimatedView? GetTemplate(string key) => Templates.Find(template => template.Object.Name == key);
}

/// <summary>Dims the screen, plays one short animation at an element, and brightens again.</summary>
public sealed class AnimateOnElementCanvas : ComponentSubscriber,
    IMessageReceiver<Message.Ui.AnimateOnElement>, IMessageReceiver<Message.Ui.CancelAnimateOnElement>
{
    [Inject] private readonly CompositeBlocker blocker = null!;
    [Inject] private readonly AnimateOnElementSettings settings = null!;

    private readonly LatestRun playing = new();
    private float defaultBlackAlpha;
    private AnimatedView? latest;

    /// <summary>Its authored alpha is how dark it gets.</summary>
    public Image Black { get; init; } = null!;
    public UiRect Container { get; init; } = null!;

    public MessageAction OnMessageReceived(Message.Ui.AnimateOnElement message, bool consumed) =>
        ShowHighlight(message.Element, message.TemplateName, message.FadingTime, message.CancellationToken).ThenAnswer(message.OnFinished);

    public MessageAction OnMessageReceived(Message.Ui.CancelAnimateOnElement message, bool consumed)
    {
        // Ends only the animation. The cancelled show still fades out and answers its own sender,
        // and this answer doesn't wait for that.
        playing.Cancel();
        message.OnFinished?.Invoke();
        return MessageAction.Consumed;
    }

    /// <param name="fadingTime">Below zero, nothing is dimmed.</param>
    public async Task ShowHighlight(UberUiComponent target, string templateName, float fadingTime, CancellationToken token)
    {
        // An unknown name shows nothing, yet the task completes normally, so the sender is still
        // answered.
        if (settings.GetTemplate(templateName) is not { } template)
            return;

        var view = latest = template.Copy(Container);
        view.Object.Position = target.Object.Position;
        view.ResetPlayable();
        using (blocker.DoLock(view))
            await Play(view, fadingTime, token);

        // A newer show has taken over the dark layer.
        if (latest == view)
            await FadeTo(0, fadingTime);
        // Asked again because a newer show may have begun during the fade. Emptying the container
        // then would destroy that show's copy too, so an outdated show removes only its own.
        if (latest == view)
            Container.DestroyChildren();
        else
            view.Object.Destroy();
    }

    protected override void OnCreated() => (defaultBlackAlpha, Black.Alpha) = (Black.Alpha, 0);

    private async Task Play(AnimatedView view, float fadingTime, CancellationToken token)
    {
        using var run = playing.Start(token);
        try
        {
            if (fadingTime >= 0)
                await FadeTo(defaultBlackAlpha, fadingTime);
            // The fade takes no token, so a cancel during it is noticed only here, before the
            // timeline starts.
            run.Token.ThrowIfCancellationRequested();
            await view.ExecuteAnimation(run.Token);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            // Reached when the run was cancelled but the caller's token was not. Swallowing the
            // exception lets ShowHighlight go on to its fade-out and clean-up.
            view.TimelineDirector.Stop();
        }
    }

    private Task FadeTo(float alpha, float time)
    {
        // A fade still running would go on writing the alpha against the new one.
        Tween.KillAllOf(Black);
        if (time > 0 && Black.Alpha != alpha)
            return Black.TweenAlpha(alpha, time).SetEase(Ease.Linear).ToTaskSafe();

        Black.Alpha = alpha;
        return Task.CompletedTask;
    }
}
