/*
 * Merges stacks by model id, so that adding 3 and then 4 of one good leaves a single record of 7.
 * Additions and removals end in Change, which keeps the lower bound, while CreateItem writes a
 * record directly.
 */
using System.Diagnostics.CodeAnalysis;

namespace Tidecall.Game.Meta;

/// <summary>Keeps one record of its own for each good. No quantity falls below 0, and a record that reaches 0 stays.</summary>
public sealed class StackableInventoryItemsModule : IInventoryModule
{
    private readonly OrderedDictionary<string, StackableInventoryItem> items = [];

    public IReadOnlyDictionary<string, StackableInventoryItem> AllItems => items;

    public bool Handles(Type kind) => kind.IsAssignableTo(typeof(StackableInventoryItem));

    public void HandleAdd(BaseInventoryItem item)
    {
        if (item is StackableInventoryItem goods)
            AddItem(goods);
    }

    public void HandleRemove(BaseInventoryItem item)
    {
        if (item is StackableInventoryItem goods)
            RemoveItem(goods);
    }

    public void AddItem(StackableInventoryItem item) => AddItem(item.ModelId, item.Quantity);

    /// <summary>
    /// A new good starts at 0 and goes through Change as well, so a negative first quantity ends at
    /// 0.
    /// </summary>
    public void AddItem(string modelId, long quantity) =>
        Change(TryGetItem(modelId, out var held) ? held : CreateItem(modelId, 0), quantity);

    public void RemoveItem(StackableInventoryItem item) => RemoveItem(item.ModelId, item.Quantity);

    public void RemoveItem(string modelId, long quantity)
    {
        // Removing a good that was never held does nothing and creates no record.
        if (TryGetItem(modelId, out var held))
            Change(held, -quantity);
    }

    public bool TryGetItem(string modelId, [NotNullWhen(true)] out StackableInventoryItem? item) => items.TryGetValue(modelId, out item);

    /// <summary>
    /// Replaces a record already held under this id and doesn't clamp the quantity, which is why
    /// AddItem calls it only after a failed lookup.
    /// </summary>
    public StackableInventoryItem CreateItem(string modelId, long quantity) =>
        items[modelId] = new StackableInventoryItem(modelId, quantity);

    public long GetQuantity(string modelId) => TryGetItem(modelId, out var held) ? held.Quantity : 0;

    /// <summary>
    /// These are the held records themselves, so changing a returned stack changes the inventory.
    /// </summary>
    public IEnumerable<BaseInventoryItem> GetAll() => items.Values;

    private static void Change(StackableInventoryItem held, long by)
    {
        held.AddQuantity(by);
        // Taking 5 from 3 gives -2 for a moment, and this line makes it 0.
        held.SetQuantity(Math.Max(0, held.Quantity));
    }
}
