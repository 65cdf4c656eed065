namespace Tidecall.Game.Meta;

/// <summary>A counted good.</summary>
public sealed class StackableInventoryItem(string modelId, long quantity) : BaseInventoryItem(modelId)
{
    private StackableInventoryItem() : this("", 0)
    {
    }

    public long Quantity { get; private set; } = quantity;

    public void AddQuantity(long quantity) => Quantity += quantity;

    public void SetQuantity(long quantity) => Quantity = quantity;

    public override bool Equals(object? other) =>
        other is StackableInventoryItem item && item.ModelId == ModelId && item.Quantity == Quantity;

    public override int GetHashCode() => (ModelId?.GetHashCode() ?? 0) * 397 ^ Quantity.GetHashCode();

    public override string ToString() => $"({ModelId}, {Quantity})";
}
