/*
 * Shows one purchase and hands a tap on its button to the callback of the latest Setup. Initialize
 * must run once beforehand, since it prepares the inventory view and the button.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One offer of a promotion: its goods and its store price.</summary>
public sealed class PromoPanel : Component
{
    private Action? buy;

    public SimpleInventoryView InventoryView { get; init; } = null!;

    public UberUiComponent Button { get; init; } = null!;

    public Label DescriptionText { get; init; } = null!;

    public Label PriceText { get; init; } = null!;

    public SceneObject Separator { get; init; } = null!;

    public void Initialize()
    {
        InventoryView.Initialize(ItemContext.PromoPopup);
        // Reads the field at each click, so a repeated Setup replaces the action instead of adding
        // a second one.
        Button.OnClick += () => buy?.Invoke();
    }

    public void Setup(Purchase purchase, Action<PromoPanel, Purchase> callback)
    {
        buy = () => callback(this, purchase);
        PriceText.Text = purchase.StorePrice;
        // Goods meant for display win only if there are any; otherwise the whole reward is listed.
        var items = purchase.PurchaseReward.Shown is { Items.Count: > 0 } shown ? shown.Items : purchase.PurchaseReward.Items;
        Separator.Active = items.Count > 1;
        InventoryView.Setup(items);
    }

    public void Customize(string text) => DescriptionText.Text = text;
}
