using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>How much of one currency the player has. What comes in is counted up.</summary>
public sealed class CurrencyWidget : Component
{
    [Inject] private readonly InventoryService inventory = null!;
    [Inject] private readonly ItemsBundleService bundles = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    private BundleLoader<ItemBundleData>? iconLoader;
    private SimpleItemEntry? itemEntry;
    private long lastCurrencyValue;

    public CurrencyWidgetType Type { get; init; }

    public LerpTextValueAnimator Amount { get; init; } = null!;

    public Image Icon { get; init; } = null!;

    public TimelinePlayer GrowthTimeline { get; init; } = null!;

    public async Task Initialize(SimpleItemEntry item, CancellationToken token)
    {
        itemEntry = item;
        Amount.Format = amount => localization.Format("$", (long)amount);
        iconLoader ??= new BundleLoader<ItemBundleData>(bundles).SetPostloadCallback(data => Icon.Sprite = data.Sprite);
        await iconLoader.LoadBundle(item, token);
        RefreshCurrency(playAnimation: false);
    }

    public void RefreshCurrency(bool playAnimation)
    {
        if (itemEntry is not null)
            UpdateCurrency(inventory.GetQuantity(itemEntry.Id), playAnimation);
    }

    public void UpdateCurrency(long value, bool playAnimation)
    {
        if (value == lastCurrencyValue)
            return;

        if (playAnimation && value > lastCurrencyValue && Object.ActiveInHierarchy)
            GrowthTimeline.Play();
        else
            Amount.Init();
        lastCurrencyValue = value;
        Amount.SetValue(value, value);
    }

    public void ReleaseIcon() => iconLoader?.Dispose();
}
