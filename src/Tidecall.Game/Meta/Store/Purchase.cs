using System.Text.Json.Serialization;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>Something the shop can sell, with the price and the goods of its configuration record read.</summary>
public sealed class Purchase(PurchaseEntry entry, Model model, JsonParserService json)
{
    public PurchaseEntry PurchaseEntry { get; } = entry;
    public ShopOfferEntry? ShopOfferEntry { get; } = model.GetAll<ShopOfferEntry>().FirstOrDefault(offer => offer.Purchase == entry);
    public Cost PurchaseCost { get; } = json.DeserializeObject<Cost>(entry.RawPrice);
    public Reward PurchaseReward { get; } = json.DeserializeObject<Reward>(entry.RawReward);

    /// <summary>The price as the store words it, once it has reported its prices.</summary>
    public string StorePrice { get; set; } = "---";

    public bool IsInApp => !string.IsNullOrEmpty(PurchaseCost.StoreId);

    /// <summary>Whether this version can show all that it costs and gives.</summary>
    public bool IsKnown(Model model) =>
        PurchaseCost.Items.Concat(PurchaseReward.Items).Concat(PurchaseReward.Shown?.Items ?? []).All(item => item.IsKnown(model));

    public sealed class Cost
    {
        /// <summary>The store's product, for what is paid with money.</summary>
        public string? StoreId { get; init; }

        public decimal Price { get; init; }
        public List<BaseInventoryItem> Items { get; init; } = [];
    }

    public sealed class Reward
    {
        public List<BaseInventoryItem> Items { get; init; } = [];

        /// <summary>The track that is played after the purchase.</summary>
        public string? Sound { get; init; }

        /// <summary>What screens show for this reward.</summary>
        [JsonPropertyName("display")]
        public Display? Shown { get; init; }

        public sealed class Display
        {
            public List<BaseInventoryItem> Items { get; init; } = [];
        }
    }
}
