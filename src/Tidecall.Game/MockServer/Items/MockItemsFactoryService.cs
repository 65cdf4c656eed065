/*
 * Turns a model id and a quantity into inventory items, by the kind of entry the configuration has
 * for the id. A simple item becomes one stack that carries the quantity unchanged, while gear is
 * rolled piece by piece, so 3 gives three items with stats of their own. For gear, a negative
 * quantity gives no items, and one too large for an int throws.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

public sealed class MockItemsFactoryService(MockModelFactory modelFactory, MockEquipItemFactory equipment)
{
    /// <summary>One stack of goods, or so many pieces of gear.</summary>
    public List<BaseInventoryItem> Create(string modelId, long quantity) => modelFactory.GetModel().Get<BaseItemEntry>(modelId) switch
    {
        SimpleItemEntry => [new StackableInventoryItem(modelId, quantity)],
        EquipmentItemEntry entry => [.. Enumerable.Repeat(entry, checked((int)Math.Max(0, quantity))).Select(equipment.CreateSingle)],
        var entry => throw new NotSupportedException($"The mock server cannot make {entry}"),
    };
}
