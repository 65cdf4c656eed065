/*
 * Writes the shopkeeper, the tiles of the shop and the bundles that are offered at certain stages.
 * Shop tiles and promotions both go through WritePurchase, which stores price and reward in a
 * purchases row and returns its id for the row that sells it. Price and reward are serialized on
 * their own by Payloads and not as nested columns of the table.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Content.Tables;

internal static class ShopTables
{
    /// <summary>
    /// SettingsTable writes the same constant as purchaseConversionTag, which keeps the setting
    /// equal to the tag on the purchases.
    /// </summary>
    public const string ConversionTag = "conversion";

    private static readonly JsonParserService Payloads = new();

    /// <summary>The stages at which Bill drops by, and how much bigger his bundles have grown.</summary>
    private static readonly (int Stage, int Factor)[] Promotions = [(5, 1), (11, 3), (21, 10)];

    public static void Write(TableSet tables)
    {
        string[] lines = ["Shop_Line_1", "Shop_Line_2", "Shop_Line_3"];
        tables.Add("shopkeepers", new { section = ShopOfferEntry.Section.Main, assetName = "captain_ottavio", tags = lines });

        // Made once, outside the loop, because Text throws when a key is noted twice. Offers
        // without it pass null, and the column is then left out of their row.
        var bestValue = new { tags = new[] { new { label = Offer.BestValueLabel, tag = tables.Text("Offer_BestValue", "Best value") } } };
        foreach (var (index, offer) in Offer.InShop.Index())
        {
            tables.Add("shopOffers", new
            {
                id = offer.Id,
                purchase = WritePurchase(tables, offer),
                tag = tables.Text($"Offer_{offer.Key}", offer.Title),
                section = ShopOfferEntry.Section.Main,
                order = index + 1,
                extraData = offer.IsBestValue ? bestValue : null,
            }, new OwnBundle(offer.Id));
        }

        foreach (var (stage, factor) in Promotions)
        {
            // The stage in the title keeps the keys, and so the purchase ids, apart. The factor
            // raises coins and dust but not pearls or price: at stage 21 the first kit holds
            // 80,000 coins and 1,200 dust, still with 300 pearls for 4.99.
            Offer[] bundles =
            [
                new($"Deckhand kit {stage}", Bundle(300, 8000 * factor, 120 * factor)) { Dollars = 4.99m },
                new($"Storm hoard {stage}", Bundle(900, 30_000 * factor, 400 * factor)) { Dollars = 12.99m },
            ];
            var purchases = Array.ConvertAll(bundles, offer => WritePurchase(tables, offer));
            tables.Add("promoTriggers", new { id = $"promo_stage_{stage}", purchases, stages = new[] { stage } });
        }
    }

    private static StackableInventoryItem[] Bundle(int pearls, int coins, int dust) =>
        [Goods.Pearls.Times(pearls), Goods.Coins.Times(coins), Goods.TideDust.Times(dust)];

    private static string WritePurchase(TableSet tables, Offer offer)
    {
        var id = $"purchase_{offer.Key}";
        // The first item given decides the sound and the tag, so the order within an offer
        // matters. Sack of Coins starts with coins and gets the conversion tag; the bundles start
        // with pearls and don't. An offer has to give at least one item.
        var mainGoods = offer.Gives[0].ModelId;
        // Dollars win over pearls: an offer that sets both is sold in the store only.
        var cost = offer.Dollars > 0
            ? new Purchase.Cost { StoreId = $"tidecall.{offer.Key}", Price = offer.Dollars }
            : new Purchase.Cost { Items = [Goods.Pearls.Times(offer.Pearls)] };
        var reward = new Purchase.Reward
        {
            Items = [.. offer.Gives],
            Sound = mainGoods == Goods.Pearls.Id ? "pearls-pour" : "coins-pour",
            Shown = new() { Items = [.. offer.Gives] },
        };
        tables.Add("purchases", new
        {
            id,
            rawPrice = Payloads.SerializeObject(cost),
            rawReward = Payloads.SerializeObject(reward),
            tag = mainGoods == Goods.Coins.Id ? ConversionTag : null,
        });
        return id;
    }
}
