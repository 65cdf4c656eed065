/*
 * Shows a price in one of two modes: an item's amount with its icon, or a custom text without an
 * icon. The amount and the free mark are set at once, while the icon's sprite arrives later
 * through a bundle loader. That loader is made with the first item and kept for later ones, so a
 * panel that only shows texts has none.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>An amount of one item with its icon, or a text in place of both.</summary>
public sealed class PricePanel : Component
{
    [Inject] private GetMainScopeCancellationToken getToken = null!;
    [Inject] private ItemsBundleService bundleService = null!;
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private Model model = null!;
    private BundleLoader<ItemBundleData, Image>? bundleLoader;

    public Image Icon { get; init; } = null!;

    public Label Count { get; init; } = null!;

    public SceneObject IsFreeState { get; init; } = null!;

    public void Initialize(BaseItemEntry item, long count, bool isFree)
    {
        Count.Text = localizationService.Format(TcNumberFormatter.FormatCurrency, count);
        IsFreeState.Active = isFree;
        Icon.Object.Active = true;
        // The callback is attached once, when the loader is made. Later items go through the same
        // loader and the same Icon.
        bundleLoader ??= new BundleLoader<ItemBundleData, Image>(bundleService, Icon)
            .SetPostloadCallback((data, icon) => icon.Sprite = data.Sprite);
        bundleLoader.LoadBundle(item, getToken()).Forget();
    }

    /// <summary>
    /// The item's record must be found in the model, as the other overload loads its icon by that
    /// record.
    /// </summary>
    public void Initialize(StackableInventoryItem itemCount, bool isFree) =>
        Initialize(itemCount.Model(model)!, itemCount.Quantity, isFree);

    public void Initialize(string customText, bool isFree)
    {
        // Null until an item has been shown, hence the conditional call.
        bundleLoader?.Dispose();
        Count.Text = customText;
        IsFreeState.Active = isFree;
        (Icon.Enabled, Icon.Object.Active) = (false, false);
    }

    protected override void OnDestroyed() => bundleLoader?.Dispose();
}
