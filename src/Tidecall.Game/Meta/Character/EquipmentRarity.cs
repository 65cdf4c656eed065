/*
 * Orders rarities by value, from None at -1 to Legendary at 4.
 */
namespace Tidecall.Game.Meta;

public enum EquipmentRarity { None = -1, Common, Uncommon, Rare, Epic, Legendary }
