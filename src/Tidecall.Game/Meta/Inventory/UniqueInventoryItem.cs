using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

/// <summary>An item with an id of its own, by which it is compared.</summary>
public abstract class UniqueInventoryItem(string modelId, string uniqueId) : BaseInventoryItem(modelId)
{
    [JsonPropertyName("id")]
    public string UniqueId { get; init; } = uniqueId;

    public override bool Equals(object? other) =>
        other is UniqueInventoryItem item && item.GetType() == GetType() && item.UniqueId == UniqueId;

    public override int GetHashCode() => UniqueId?.GetHashCode() ?? 0;
}
