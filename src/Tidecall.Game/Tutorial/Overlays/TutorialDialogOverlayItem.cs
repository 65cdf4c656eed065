/*
 * Fills one layout of the dialog with its pose, texts and continuation icon, and runs the typing
 * and the icon's countdown. Initialize must come first, since it stores the texts and picks the
 * icon that the other methods use. CancelTypewriterAnimation is the one way in which typing ends,
 * whether by itself, by a tap or by switching off, and it leaves the full texts in place.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.Tutorial;

/// <summary>One arrangement of the speech panel, the guide and the continuation icon.</summary>
public sealed class TutorialDialogOverlayItem : Component
{
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;

    /// <summary>
    /// Active from the start of the typing, its opening delay included, until
    /// CancelTypewriterAnimation; HandleClick relies on this.
    /// </summary>
    private readonly LatestRun typing = new();
    private string titleText = "", messageText = "";
    private Slider? icon;
    private Tween? countdown;

    public TutorialDialogOverlay.LayoutType LayoutType { get; init; }
    public Typewriter TitleTypewriter { get; init; } = null!;
    public Typewriter MessageTypewriter { get; init; } = null!;
    public TypewriterConfig TypewriterConfig { get; init; } = null!;
    public Dictionary<TutorialDialogOverlay.CharacterType, SceneObject> ViewByCharacterType { get; init; } = [];
    public Dictionary<TutorialDialogOverlay.ContinuationIconType, Slider> ContinuationIcons { get; init; } = [];
    public float TypeWriterDelay { get; init; } = 0.5f;

    /// <summary>The icon empties over so many times the dialog's life.</summary>
    public float CountdownDurationCoeff { get; init; } = 1.1f;

    public void Initialize(TutorialDialogOverlay.Argument dialog)
    {
        foreach (var (pose, view) in ViewByCharacterType)
            view.Active = pose == dialog.CharacterType;

        // The old countdown must stop before the sliders are refilled, or it would go on emptying
        // one of them.
        CancelContinuationIconAnimation();
        // Null for a type without a slider; then no icon is shown and the countdown does nothing.
        icon = ContinuationIcons.GetValueOrDefault(dialog.ContinuationIconType);
        foreach (var slider in ContinuationIcons.Values)
            (slider.Object.Active, slider.Value) = (slider == icon, 1);

        (titleText, messageText) = (dialog.Title, dialog.Message);
        // The new texts must be stored before this, since it writes them to the labels. Without a
        // typewriter, this alone shows them.
        CancelTypewriterAnimation();
        if (dialog.TypewriterType == TutorialDialogOverlay.TypewriterType.Typewriter)
            PlayTypeWriterAnimation().Forget();
        else if (dialog.TypewriterType != TutorialDialogOverlay.TypewriterType.None)
            logger.LogRelease(LogLevel.Assert, $"typewriterType '{dialog.TypewriterType}' is not implemented");
    }

    /// <summary>True when the tap was used up to complete the text.</summary>
    public bool HandleClick()
    {
        if (!typing.IsActive)
            return false;

        CancelTypewriterAnimation();
        return true;
    }

    public void PlayContinuationIconAnimation(TimeSpan duration)
    {
        CancelContinuationIconAnimation();
        icon?.Value = 1;
        // For a delay of 10 seconds the icon takes 11 to empty, so about a eleventh of it is left
        // when the dialog closes.
        countdown = icon?.TweenValue(0, CountdownDurationCoeff * (float)duration.TotalSeconds).SetEase(Ease.Linear);
    }

    protected override void OnDisabled()
    {
        // Leaves the full texts in the labels, so a layout that is switched on again doesn't show
        // them half typed.
        CancelTypewriterAnimation();
        CancelContinuationIconAnimation();
    }

    private async Task PlayTypeWriterAnimation()
    {
        var token = typing.Start(getToken()).Token;
        // Runs before the first wait, so the full texts that Initialize has just written are
        // cleared within the same call.
        TitleTypewriter.Label.Text = MessageTypewriter.Label.Text = "";
        await Wait.Seconds(TypeWriterDelay, token);
        // The title's typewriter may still be inactive after the delay, and typing waits for it.
        await Wait.Until(() => TitleTypewriter.IsActiveAndEnabled, token);
        await Type(TitleTypewriter, titleText, token);
        await Type(MessageTypewriter, messageText, token);
        // Ends the run, so that the next tap is no longer used up by the text and can close the
        // dialog.
        CancelTypewriterAnimation();
    }

    private Task Type(Typewriter typewriter, string text, CancellationToken token)
    {
        typewriter.Type(text, TypewriterConfig);
        return Wait.While(() => typewriter.IsTyping, token);
    }

    private void CancelTypewriterAnimation()
    {
        // Must come first. Skipping the title ends its typing, and a flow still running would then
        // go on to type the message.
        typing.Cancel();
        Complete(TitleTypewriter, titleText);
        Complete(MessageTypewriter, messageText);

        static void Complete(Typewriter typewriter, string text)
        {
            // A typewriter may already be destroyed when the layout is switched off.
            if (!typewriter.Exists())
                return;
            typewriter.Skip();
            typewriter.Label.Text = text;
        }
    }

    private void CancelContinuationIconAnimation()
    {
        countdown?.Kill();
        countdown = null;
    }
}
