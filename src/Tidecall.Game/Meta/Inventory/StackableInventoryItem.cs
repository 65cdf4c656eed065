namespace Tidecall.Game.Meta;

/// <summary>A counted good.</summary>
public sealed class StackableInventoryItem(string modelId, long quantity) : BaseInventoryItem(modelId)
{
    private StackableInventoryItem() : this("", 0)
    {
    }

    public long Quantity { get; private set; } = quantity;

    /// <summary>Takes away what is negative. Beyond the largest number there is, the stack stays there.</summary>
    public void AddQuantity(long quantity) => Quantity = (long)Int128.Clamp((Int128)Quantity + quantity, long.MinValue, long.MaxValue);

    public void SetQuantity(long quantity) => Quantity = quantity;

    public override bool Equals(object? other) =>
        other is StackableInventoryItem item && item.ModelId == ModelId && item.Quantity == Quantity;

    public override int GetHashCode() => (ModelId?.GetHashCode() ?? 0) * 397 ^ Quantity.GetHashCode();

    public override string ToString() => $"({ModelId}, {Quantity})";
}
