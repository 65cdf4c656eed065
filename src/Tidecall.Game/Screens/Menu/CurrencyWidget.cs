/*
 * Shows how much of one currency item the player has, beside the item's icon. Initialize must come
 * first: it remembers the item, waits for the icon's bundle and asks for a first refresh.
 * RefreshCurrency then reads the quantity from the inventory, and UpdateCurrency compares it with
 * the last value before it touches the text.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>How much of one currency the player has.</summary>
public sealed class CurrencyWidget : Component
{
    [Inject] private readonly InventoryService inventory = null!;
    [Inject] private readonly ItemsBundleService bundles = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    private BundleLoader<ItemBundleData>? iconLoader;
    private SimpleItemEntry? itemEntry;
    private long lastCurrencyValue;

    public CurrencyWidgetType Type { get; init; }

    public Label Text { get; init; } = null!;

    public Image Icon { get; init; } = null!;

    public TimelinePlayer GrowthTimeline { get; init; } = null!;

    public async Task Initialize(SimpleItemEntry item, CancellationToken token)
    {
        itemEntry = item;
        iconLoader ??= new BundleLoader<ItemBundleData>(bundles).SetPostloadCallback(data => Icon.Sprite = data.Sprite);
        await iconLoader.LoadBundle(item, token);
        RefreshCurrency(playAnimation: false);
    }

    public void RefreshCurrency(bool playAnimation)
    {
        // Before Initialize has set the item there is nothing to look up, so an early refresh does
        // nothing.
        if (itemEntry is not null)
            UpdateCurrency(inventory.GetQuantity(itemEntry.Id), playAnimation);
    }

    public void UpdateCurrency(long value, bool playAnimation)
    {
        if (value == lastCurrencyValue)
            return;

        // Only a rise on a visible widget is celebrated: 100 to 150 plays the timeline, 150 to 100
        // changes just the text.
        if (playAnimation && value > lastCurrencyValue && Object.ActiveInHierarchy)
            GrowthTimeline.Play();
        lastCurrencyValue = value;
        Text.Text = localization.Format("$", value);
    }

    public void ReleaseIcon() => iconLoader?.Dispose();
}
