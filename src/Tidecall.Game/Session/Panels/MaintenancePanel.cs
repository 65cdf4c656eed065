using Tidecall.Game.App;

namespace Tidecall.Game.Session;

/// <summary>Covers the screen during maintenance; its button starts a new session.</summary>
public sealed class MaintenancePanel : NoticePanel
{
    [Inject]
    private MaintenanceHandler Handler { get; set; } = null!;

    [Inject]
    private IMessageHub MessageHub { get; set; } = null!;

    [Inject]
    private IApplicationConnectedLifecycleManager LifecycleManager { get; set; } = null!;

    protected override void OnStarted()
    {
        Handler.OnMaintenance += ShowStatus;
        if (Handler.StatusText is { } status)
            ShowStatus(status);
    }

    protected override void OnDestroyed() => Handler.OnMaintenance -= ShowStatus;

    protected override void OnButtonClick()
    {
        MessageHub.PublishMessage(new Message.Network.Reconnection("Maintenance restart attempt"));
        LifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    private void ShowStatus(string status) => Show(
        OfflineTexts.GetTranslation("maintenance_title"),
        OfflineTexts.GetTranslationFromRawFile(status) ?? OfflineTexts.GetTranslation("maintenance_content"),
        "maintenance_button");
}
