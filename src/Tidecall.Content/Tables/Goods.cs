/*
 * Defines the goods that stack and ties them to inventory stacks: Times makes a stack that carries
 * the Id, and Of finds the goods again by it.
 */
using Tidecall.Content.Combat;
using Tidecall.Game.Meta;

namespace Tidecall.Content.Tables;

/// <summary>Something that is counted.</summary>
public sealed record Goods(string Name, string Icon, string Text)
{
    public static readonly Goods Coins = new("Coins", "icon-coin", "Everyday money. Raises the level of your slots.");
    public static readonly Goods Pearls = new("Pearls", "icon-pearl", "Rare money. Captain Ottavio is fond of them.");
    public static readonly Goods TideDust =
        new("Tide dust", "icon-dust", "What is left of smelted gear. Needed for every fifth level of a slot.");
    public static readonly Goods Experience = new("Experience", "icon-exp", "Comes with every win and makes your hero grow.");

    /// <summary>
    /// Has to stay below the four fields: static initializers run from top to bottom, and a list
    /// above them would hold nulls.
    /// </summary>
    public static IReadOnlyList<Goods> All { get; } = [Coins, Pearls, TideDust, Experience];

    public string Key => Keys.Of(Name);

    /// <summary>Also the bundle and name of its icon.</summary>
    public string Id => $"item_{Key}";

    /// <summary>
    /// Single throws when no goods has the stack's id.
    /// </summary>
    public static Goods Of(StackableInventoryItem stack) => All.Single(goods => goods.Id == stack.ModelId);

    public StackableInventoryItem Times(long quantity) => new(Id, quantity);
}
