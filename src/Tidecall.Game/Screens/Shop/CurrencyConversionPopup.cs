/*
 * Fills the shortage popup with one suggested purchase, its cost on one view and its reward on
 * another. The base class keeps the argument and calls Fill each time the popup gets one or comes
 * back to the one it kept. It calls Confirm only while the needed item is still lacking, and that
 * starts the purchase and then tells whoever opened the popup.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>Offers the purchase that trades another currency for the one that is lacking.</summary>
public sealed class CurrencyConversionPopup : ShortagePopup<CurrencyConversionPopup.Argument>
{
    [Inject] private ShopService shopService = null!;

    public ItemView CostItem { get; init; } = null!;

    public SimpleInventoryView InventoryView { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        CostItem.Initialize(ItemContext.ConversionPopup);
        InventoryView.Initialize(ItemContext.ConversionPopup);
    }

    protected override void Fill(Argument argument)
    {
        ShowTexts(argument.TitleTag, argument.MessageTag, argument.ButtonTag);
        // Only the first cost item is shown, so the suggested purchase must cost at least one
        // item; an empty list throws here.
        CostItem.Setup(argument.SuggestedPurchase.PurchaseCost.Items[0]);
        InventoryView.Setup(argument.SuggestedPurchase.PurchaseReward.Items);
    }

    protected override void Confirm(Argument argument)
    {
        // Nobody waits for the task, so the callback below can't know whether the purchase
        // succeeds.
        shopService.Purchase(argument.SuggestedPurchase, argument.Metadata).Forget();
        argument.OnClaimClicked?.Invoke();
    }

    public sealed class Argument : IShortage
    {
        public required StackableInventoryItem NeededItem { get; init; }

        public required Purchase SuggestedPurchase { get; init; }

        public required string TitleTag { get; init; }

        public required string MessageTag { get; init; }

        /// <summary>Without one there is no button.</summary>
        public string? ButtonTag { get; init; }

        /// <summary>Runs as soon as the purchase has begun.</summary>
        public Action? OnClaimClicked { get; init; }

        public object? Metadata { get; init; }
    }
}
