using Tidecall.Proto;

namespace Tidecall.Game.Config;

public enum ItemType { StackableItem, EquipmentItem }

/// <summary>A reward that the game shows before the server grants it.</summary>
public sealed class RewardEntry : BaseModelItem
{
    public ItemType Type { get; init; }
    public int Quantity { get; init; }
    public string ItemId { get; init; } = "";
    public ItemRarity Rarity { get; init; }
    public ItemSlot ItemSlot { get; init; }
    public int ItemLevel { get; init; }
    public bool RandomBackground { get; init; }
    public bool RandomIcon { get; init; }
}
