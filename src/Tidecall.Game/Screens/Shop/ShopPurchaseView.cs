/*
 * Displays one offer and passes taps on its button to the shop. Setup fills in title, price,
 * reward amounts and signs, and has to run before a price message arrives, because that message
 * reads ShopPurchase. The first cost item decides between the two price displays: an item view for
 * goods, a text for the store's price. Later price messages refresh the text and decide whether an
 * in-app offer can be tapped.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One offer of the shop, priced in items or by the store.</summary>
public sealed class ShopPurchaseView : ComponentSubscriber, IMessageReceiver<Message.State.StorePricesChanged>
{
    [Inject] private ILocalizationService localization = null!;
    [Inject] private InappPurchaseService storeService = null!;
    /// <summary>
    /// Null until Setup, and a click before then does nothing.
    /// </summary>
    private Action<ShopPurchaseView, Purchase>? shopCallback;

    public PressReleaseButton Button { get; init; } = null!;

    public Label TitleText { get; init; } = null!;

    public Label PriceText { get; init; } = null!;

    public Label RewardText { get; init; } = null!;

    /// <summary>For what comes with an offer that gives several things.</summary>
    public List<Label> FurtherRewardTexts { get; init; } = [];

    public ItemView PriceItemView { get; init; } = null!;

    public SceneObject InappRoot { get; init; } = null!;

    public SceneObject IngameRoot { get; init; } = null!;

    public List<LabelData> Labels { get; init; } = [];

    public Purchase ShopPurchase { get; private set; } = null!;

    public void Setup(Purchase purchase, Action<ShopPurchaseView, Purchase> callback)
    {
        (ShopPurchase, shopCallback) = (purchase, callback);
        TitleText.Text = localization.GetTranslation(purchase.ShopOfferEntry!.Tag);
        ShowPrice();
        // RewardText takes place 0 and the further texts follow. With two further texts and a
        // reward of two stackable items, the first two labels get quantities and the third is
        // blanked. A reward that isn't stackable leaves its label blank, and rewards beyond the
        // last label aren't shown.
        foreach (var (place, text) in FurtherRewardTexts.Prepend(RewardText).Index())
        {
            if (purchase.PurchaseReward.Items.ElementAtOrDefault(place) is StackableInventoryItem goods)
                text.SetNumber(goods.Quantity);
            else
                text.Text = "";
        }

        Labels.ForEach(ShowLabel);
    }

    public void SetPriceTag(Purchase purchase, bool active) => (PriceText.Text, Button.Interactable) = (purchase.StorePrice, active);

    public MessageAction OnMessageReceived(Message.State.StorePricesChanged message, bool consumed)
    {
        // Only in-app offers depend on the store: a failed price update disables their button,
        // while an offer paid in items stays available.
        SetPriceTag(ShopPurchase, !ShopPurchase.IsInApp || message.Success);
        return MessageAction.Ignored;
    }

    protected override void OnCreated() => Button.OnClick += () => shopCallback?.Invoke(this, ShopPurchase);

    private void ShowPrice()
    {
        // No cost item, or a first one that isn't stackable, selects the store display. Further
        // cost items aren't shown.
        var price = ShopPurchase.PurchaseCost.Items.FirstOrDefault() as StackableInventoryItem;
        (IngameRoot.Active, InappRoot.Active) = (price is not null, price is null);
        if (price is null)
        {
            // The store may not be ready yet; an in-app offer then starts disabled, and a
            // successful price message enables it later.
            SetPriceTag(ShopPurchase, !ShopPurchase.IsInApp || storeService.IsReady);
            return;
        }

        PriceItemView.Initialize(ItemContext.None);
        PriceItemView.Setup(price);
    }

    private void ShowLabel(LabelData label)
    {
        // Null if the offer has no extra configuration or no tag with this label, and both cases
        // hide the sign.
        var tag = ShopPurchase.ShopOfferEntry!.Extra?.Tags.Find(tag => tag.Label == label.Label);
        // Switched in both directions, so a sign left visible in the copied template disappears
        // when this offer has no text for it.
        label.Objects.ForEach(item => item.Active = tag is not null);
        if (tag is not null)
            label.TextField.Text = localization.GetTranslation(tag.Text);
    }

    /// <summary>A sign that shows only on offers whose configuration has a text for it.</summary>
    public sealed class LabelData : IData
    {
        public string Label { get; init; } = "";

        public List<SceneObject> Objects { get; init; } = [];

        public Label TextField { get; init; } = null!;
    }
}
