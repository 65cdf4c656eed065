/*
 * None is -1, so Common is 0 and the default value.
 */
namespace Tidecall.Game.Config;

public enum EquipmentRarity { None = -1, Common, Uncommon, Rare, Epic, Legendary }
