using System.Text.Json.Serialization;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>One of a character's four slots. Level and rank belong to the slot, whatever is in it.</summary>
public sealed class EquipmentSlot()
{
    public EquipmentSlot(EquipmentSlot other) : this() => (Level, Rank, ItemId, Item) = (other.Level, other.Rank, other.ItemId, other.Item);

    public int Level { get; set; } = 1;
    public int Rank { get; set; }
    public string? ItemId { get; private set; }

    [JsonIgnore]
    public EquipmentInventoryItem? Item { get; set; }

    [JsonIgnore]
    public bool IsEmpty => string.IsNullOrEmpty(ItemId);

    public void Equip(EquipmentInventoryItem? item) => (Item, ItemId) = (item, item?.UniqueId);
}

/// <summary>A slot and what is in it, as views and team summaries need them.</summary>
public sealed record EquipmentInventorySlot(EquipmentInventoryItem? InventoryItem, EquipmentSlotType EquipmentSlot);
