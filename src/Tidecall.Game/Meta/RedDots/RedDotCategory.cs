/*
 * Keys by which RedDotService matches senders with receivers; a receiver for Unknown is not
 * registered.
 */
namespace Tidecall.Game.Meta;

public enum RedDotCategory
{
    Unknown = 0,
    Goals_Daily = 4,
    Goal_Weekly,
    Goal_Monthly,
    EquipGear_Weapon = 8,
    EquipGear_Armor,
    EquipGear_Accessory,
    EquipGear_Ride,
    Enhance_Weapon,
    Enhance_Armor,
    Enhance_Accessory,
    Enhance_Ride,
    Login_Reward,
}
