using System.Globalization;

namespace Tidecall.Game.Session;

/// <summary>Covers the screen for good once the server has refused this version; its button leads to the store.</summary>
public sealed class ForcedUpgradePanel : NoticePanel
{
    [Inject] private readonly ForcedUpgradeHandler handler = null!;

    /// <summary>A web address, since a desktop has no store of its own to open.</summary>
    public string StoreLink { get; init; } = "https://tidecall.example.com/download";

    protected override TroubleSign Sign => TroubleSign.ForcedUpgrade;

    protected override void OnStarted()
    {
        handler.OnForceUpgradeNeeded += ShowDemand;
        if (handler.ForceUpdateNeeded)
            ShowDemand();
    }

    protected override void OnDestroyed() => handler.OnForceUpgradeNeeded -= ShowDemand;

    protected override void OnButtonClick()
    {
        if (!Device.Current.OpenLink(StoreLink))
            Text.Text = string.Format(CultureInfo.InvariantCulture, OfflineTexts.GetTranslation("forced_upgrade_no_browser") ?? "{0}", StoreLink);
    }

    private void ShowDemand() => Show(
        OfflineTexts.GetTranslation("forced_upgrade_title"),
        OfflineTexts.GetTranslation("forced_upgrade_content"),
        "forced_upgrade_button");
}
