namespace Tidecall.Game.Session;

/// <summary>Covers the screen for good once the server has refused this version; its button leads to the store.</summary>
public sealed class ForcedUpgradePanel : NoticePanel
{
    /// <summary>A web address, since a desktop has no store of its own to open.</summary>
    public string StoreLink { get; init; } = "https://tidecall.example.com/download";

    [Inject]
    private ForcedUpgradeHandler Handler { get; set; } = null!;

    protected override void OnStarted()
    {
        Handler.OnForceUpgradeNeeded += ShowDemand;
        if (Handler.ForceUpdateNeeded)
            ShowDemand();
    }

    protected override void OnDestroyed() => Handler.OnForceUpgradeNeeded -= ShowDemand;

    protected override void OnButtonClick() => Device.Current.OpenLink(StoreLink);

    private void ShowDemand() => Show(
        OfflineTexts.GetTranslation("forced_upgrade_title"),
        OfflineTexts.GetTranslation("forced_upgrade_content"),
        "forced_upgrade_button");
}
