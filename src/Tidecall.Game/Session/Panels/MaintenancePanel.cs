/*
 * Shows the notice when the maintenance handler reports a status, and on a click announces a
 * reconnection and restarts the loader's life cycle.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>Covers the screen during maintenance; its button starts a new session.</summary>
public sealed class MaintenancePanel : NoticePanel
{
    [Inject] private readonly MaintenanceHandler handler = null!;
    [Inject] private readonly IMessageHub messageHub = null!;
    [Inject] private readonly IApplicationConnectedLifecycleManager lifecycleManager = null!;

    protected override TroubleSign Sign => TroubleSign.Maintenance;

    protected override void OnStarted()
    {
        handler.OnMaintenance += ShowStatus;
        // Maintenance may have been reported before this panel subscribed; the stored status makes
        // up for the missed event.
        if (handler.StatusText is { } status)
            ShowStatus(status);
    }

    protected override void OnDestroyed() => handler.OnMaintenance -= ShowStatus;

    protected override void OnButtonClick()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection("Maintenance restart attempt"));
        lifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    /// <summary>
    /// The status is first tried as a source of translated text; the general text stands in when
    /// that gives null.
    /// </summary>
    private void ShowStatus(string status) => Show(
        OfflineTexts.GetTranslation("maintenance_title"),
        OfflineTexts.GetTranslationFromRawFile(status) ?? OfflineTexts.GetTranslation("maintenance_content"),
        "maintenance_button");
}
