using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>What each equipment slot of a class adds at one slot level.</summary>
public sealed class SlotStatsClassEntry : BaseModelItem
{
    public ClassType ClassType { get; internal set; }
    public int Level { get; init; }
    public int AccessoryBonus { get; init; }
    public int WeaponBonus { get; init; }
    public int ArmorBonus { get; init; }
    public int RideBonus { get; init; }

    public int GetBonus(EquipmentSlotType slotType) => slotType switch
    {
        EquipmentSlotType.Accessory => AccessoryBonus,
        EquipmentSlotType.Weapon => WeaponBonus,
        EquipmentSlotType.Armor => ArmorBonus,
        EquipmentSlotType.Ride => RideBonus,
        _ => 0,
    };
}

public sealed class SlotUpgradeCostEntry : BaseModelItem
{
    /// <summary>The rank a slot needs before it can leave this level.</summary>
    public int Rank { get; init; }

    /// <summary>In dust.</summary>
    public int RankCost { get; init; }

    public int Level { get; init; }

    /// <summary>In soft currency.</summary>
    public int LevelCost { get; init; }
}
