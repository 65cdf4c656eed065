/*
 * Carries what the conversion popup needs: the item that is short, the purchase suggested for it,
 * text tags and a claim callback. Only the item and purchase are required.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

public sealed partial class CurrencyConversionPopup
{
    public sealed record Argument
    {
        public required StackableInventoryItem NeededItem { get; init; }

        public required Purchase SuggestedPurchase { get; init; }

        public Action? OnClaimClicked { get; init; }

        public string TitleTag { get; init; } = "";

        public string MessageTag { get; init; } = "";

        public string ButtonTag { get; init; } = "";

        public object? Metadata { get; init; }
    }
}
