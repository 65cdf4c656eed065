using Tidecall.Content.Combat;
using Tidecall.Game.Meta;

namespace Tidecall.Content.Tables;

/// <summary>Something for sale: for dollars in the store, or else for pearls.</summary>
public sealed record Offer(string Title, params StackableInventoryItem[] Gives)
{
    public const string BestValueLabel = "best_value";

    /// <summary>The tiles of the shop, in their order.</summary>
    public static IReadOnlyList<Offer> InShop { get; } =
    [
        new("Captain's Hoard", Goods.Pearls.Times(2600)) { Dollars = 19.99m, IsBestValue = true },
        new("Pearl Shell", Goods.Pearls.Times(500)) { Dollars = 4.99m },
        new("Handful of Pearls", Goods.Pearls.Times(80)) { Dollars = 0.99m },
        new("Chest of Coins", Goods.Coins.Times(25_000)) { Pearls = 240 },
        new("Sack of Coins", Goods.Coins.Times(5000), Goods.TideDust.Times(25)) { Pearls = 60 },
        new("Pocket Money", Goods.Coins.Times(1000)) { Pearls = 15 },
        new("Barrel of Coins", Goods.Coins.Times(150_000)) { Pearls = 1200 },
        new("Jar of Tide Dust", Goods.TideDust.Times(100)) { Pearls = 40 },
    ];

    public string Key { get; init; } = Keys.Of(Title).Replace("'", "");
    public decimal Dollars { get; init; }
    public int Pearls { get; init; }
    public bool IsBestValue { get; init; }

    /// <summary>Also the bundle and name of its tile.</summary>
    public string Id => $"offer_{Key}";
}
