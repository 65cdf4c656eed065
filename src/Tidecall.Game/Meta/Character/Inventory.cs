using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

/// <summary>A character's backpack.</summary>
public sealed class Inventory()
{
    public Inventory(Inventory other) : this() => (Items, Rewards) = ([.. other.Items], [.. other.Rewards]);

    /// <summary>Everything the character has, equipped items included.</summary>
    public List<BaseInventoryItem> Items { get; set; } = [];

    /// <summary>The rewards that the server keeps pending.</summary>
    [JsonPropertyName("bufferedRewards")]
    public List<RewardData> Rewards { get; set; } = [];
}
