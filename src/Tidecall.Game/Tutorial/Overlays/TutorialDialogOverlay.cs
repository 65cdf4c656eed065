/*
 * Shows the guide's speech in one of several layouts and decides when a tap or a timer closes it.
 * OnArgument picks and fills the layout; OnFirstForeground then starts the auto-close timer and
 * listens for taps, and OnWaiting undoes both. A tap goes first to the active layout, which may
 * use it to complete its text, and only otherwise can it close the dialog.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tutorial;

/// <summary>The guide's speech. It hears every tap, also one that the input blocker swallows.</summary>
public sealed class TutorialDialogOverlay : SMUIOverlay, IMessageReceiver<Message.UserInput.Click>
{
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;

    private readonly LatestCall autoClose = new();
    private Argument? argument;
    private TutorialDialogOverlayItem? activeLayout;
    /// <summary>
    /// Real seconds at which the dialog came to the foreground; CanCloseThreshold counts from here.
    /// </summary>
    private double showTime;

    public enum LayoutType { BottomLeft, Top, AlmostTop }

    public enum CharacterType { OriskaIdle, OriskaHappy, OriskaSurprised, OriskaPleased, OriskaSad, OriskaThinking }

    public enum ContinuationIconType { None, Square, Triangle, Circle }

    public enum TypewriterType { None, Typewriter }

    /// <summary>The layer behind the panel, which takes the taps that it covers.</summary>
    public SceneObject Overlay { get; init; } = null!;
    public UiRect Content { get; init; } = null!;

    /// <summary>The first also stands in for a type that has none.</summary>
    public List<TutorialDialogOverlayItem> Layouts { get; init; } = [];

    public override void OnArgument(object? argument)
    {
        var dialog = this.argument = argument as Argument;
        // Needs at least one layout, as the fallback reads the first.
        activeLayout = dialog is null ? null : Layouts.Find(layout => layout.LayoutType == dialog.LayoutType) ?? Layouts[0];
        foreach (var layout in Layouts)
            layout.Object.Active = layout == activeLayout;
        // Comes after the switching, because a layout that is switched off completes its text and
        // stops its countdown.
        activeLayout?.Initialize(dialog!);
        Overlay.Active = dialog is { ShowOverlay: true };
        Content.AnchoredPosition = dialog?.PositionOffset ?? Vector2.Zero;
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        // Coming back to the dialog neither restarts the timer nor subscribes again.
        if (!goingForward || argument is null)
            return;

        if (argument.AutoCloseDelay > TimeSpan.Zero)
        {
            activeLayout?.PlayContinuationIconAnimation(argument.AutoCloseDelay);
            autoClose.Start(argument.AutoCloseDelay, Close, getToken(), TimeBase.Real);
        }

        showTime = Clock.Seconds(TimeBase.Real);
        MessageHub.Subscribe(this);
    }

    public override void OnWaiting()
    {
        MessageHub.Unsubscribe(this);
        autoClose.Cancel();
    }

    /// <summary>
    /// Covers an overlay that is destroyed while it still listens or its timer still runs.
    /// </summary>
    public override void OnDestruction() => OnWaiting();

    public MessageAction OnMessageReceived(Message.UserInput.Click message, bool consumed)
    {
        // A tap that completes the text never closes the dialog as well, so closing during the
        // typing takes two taps.
        if (activeLayout?.HandleClick() == true)
        {
            Input.TakeTap();
        }
        else if (argument is { ClickClosesPopup: true }
            && screenManager.IsVisible(Name, considerAnimatingEnterAsVisibility: false, considerAnimatingExitAsVisibility: false)
            && Clock.Seconds(TimeBase.Real) - showTime >= argument.CanCloseThreshold.TotalSeconds)
        {
            Input.TakeTap();
            Close();
        }

        // The click counts as consumed even when it neither completed the text nor closed
        // anything.
        return MessageAction.Consumed;
    }

    /// <summary>
    /// Called by a tap and by the auto-close timer alike.
    /// </summary>
    public void Close() => screenManager.HideUIOverlay(Name, TransitionType.Animator);

    /// <param name="CanCloseThreshold">The real time before a tap may close it.</param>
    /// <param name="AutoCloseDelay">The real time after which it closes by itself; zero for never.</param>
    public sealed record Argument(
        string Title,
        string Message,
        LayoutType LayoutType,
        bool ShowOverlay,
        bool ClickClosesPopup,
        TimeSpan CanCloseThreshold,
        TimeSpan AutoCloseDelay,
        Vector2 PositionOffset,
        CharacterType CharacterType,
        ContinuationIconType ContinuationIconType,
        TypewriterType TypewriterType);
}
