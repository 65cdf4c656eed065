/*
 * Drives one overlay through its phases, much as ActiveItem does for states and popups, but with a
 * single element and a handler given at construction. Instantiate adopts the copy and hides it,
 * and the Call methods then set the phase and pass the step on to LiveItem. PutInWaiting also
 * restores the pose and hides the container.
 */
namespace Tidecall.Game.Navigation;

/// <summary>A live overlay. It has no background phase: it stays ongoing until its exit begins.</summary>
public sealed class ActiveOverlay(UIOverlayDescription description, SMUIOverlayHandler handler) : LiveItem<SMUIOverlay>(description)
{
    /// <summary>
    /// The order matters: Always accepts the phases after ContentLoading.
    /// </summary>
    public enum OverlayPhase { Creation, Loading, ContentLoading, EnterAnimation, Ongoing, ExitAnimation, Waiting, Destruction }

    public UIOverlayDescription OverlayDescription { get; } = description;

    public SMUIOverlay? OverlayInstance { get; private set; }

    public OverlayPhase Phase { get; private set; }

    public override bool IsWaiting => Phase == OverlayPhase.Waiting;

    /// <summary>
    /// ForegroundAndBackground goes by IsLoaded, which is not reset once loading has succeeded.
    /// Such an overlay takes messages during content loading and while waiting too.
    /// </summary>
    public override bool AcceptsMessages => OverlayDescription.ReceiverOption switch
    {
        MessageReceiverOption.Always => Phase > OverlayPhase.ContentLoading,
        MessageReceiverOption.ForegroundAndBackground => IsLoaded,
        MessageReceiverOption.ForegroundOnly => Phase == OverlayPhase.Ongoing,
        _ => false,
    };

    internal SMUIOverlayHandler Handler { get; } = handler;

    /// <summary>The latest loading or content loading, which goes on when the routine that began it is stopped.</summary>
    internal Task CurrentLoad { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// AddOverlay leaves the container shown, hence the second step. If the copy fails, nothing is
    /// adopted.
    /// </summary>
    internal void Instantiate()
    {
        OverlayInstance = Adopt(Handler, Handler.AddOverlay(OverlayDescription));
        Handler.PutInWaiting(Name);
    }

    internal void CallOnCreation() => In(OverlayPhase.Creation).Create();

    internal Task CallLoadingTask() => CurrentLoad = In(OverlayPhase.Loading).Load();

    internal Task CallContentLoadingTask() => CurrentLoad = In(OverlayPhase.ContentLoading).LoadContent();

    internal void CallOnArgument(object? argument) => OverlayInstance?.OnArgument(argument);

    internal void CallOnEnterAnimation(float time) => In(OverlayPhase.EnterAnimation).Enter(time);

    internal void CallOnForeground() => In(OverlayPhase.Ongoing).ComeToFront(goingForward: true);

    /// <summary>
    /// The phase stays Ongoing, so ForegroundOnly messages are still taken until the exit begins.
    /// </summary>
    internal void CallOnBackground() => LeaveFront(fromForeground: true);

    internal void CallOnExitAnimation(float time) => In(OverlayPhase.ExitAnimation).Exit(time);

    /// <summary>
    /// The pose is reset and the container hidden even if the element's OnWaiting throws; the
    /// exception then goes on to the caller.
    /// </summary>
    internal void PutInWaiting()
    {
        try
        {
            In(OverlayPhase.Waiting).StartWaiting();
        }
        finally
        {
            ResetPose();
            Handler.PutInWaiting(Name);
        }
    }

    internal void Free() => In(OverlayPhase.Destruction).Free("overlay");

    private ActiveOverlay In(OverlayPhase phase)
    {
        Phase = phase;
        return this;
    }
}
