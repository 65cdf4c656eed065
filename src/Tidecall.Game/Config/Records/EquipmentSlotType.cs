namespace Tidecall.Game.Config;

public enum EquipmentSlotType { None = -1, Accessory, Weapon, Armor, Ride }

public static class SlotHelper
{
    /// <summary>The slots in the order in which they are shown and walked.</summary>
    public static IReadOnlyList<EquipmentSlotType> Types { get; } =
        [EquipmentSlotType.Weapon, EquipmentSlotType.Armor, EquipmentSlotType.Accessory, EquipmentSlotType.Ride];
}
