using Tidecall.Game.Common;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>An overlay that receives hub messages and can hide itself after a time. The back key passes it by.</summary>
public class StandardFlowOverlay : SMUIOverlay
{
    private readonly LatestCall autoClose = new();

    [Inject]
    protected ScreenManager ScreenManager { get; private set; } = null!;

    [Inject]
    protected GetMainScopeCancellationToken GetMainScopeCancellationToken { get; private set; } = null!;

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenActive;

    public override void OnWaiting()
    {
        base.OnWaiting();
        CancelAutoClose();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        CancelAutoClose();
    }

    protected virtual void HandleBackPressed()
    {
        CancelAutoClose();
        ScreenManager.EnqueueHideUIOverlay(Name, TransitionType.Default);
    }

    /// <summary>Hides it after so much game time. A second call replaces the first.</summary>
    protected void ScheduleAutoClose(TimeSpan delay) => autoClose.Start(delay, HandleBackPressed, GetMainScopeCancellationToken());

    protected void CancelAutoClose() => autoClose.Cancel();
}
