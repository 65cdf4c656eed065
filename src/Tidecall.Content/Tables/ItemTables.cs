/*
 * Writes the goods and the gear as items, and the range of stats that each piece of gear can have.
 * Write adds one item row per piece, then WriteTemplates adds a row for each of its levels and
 * rarities, which points back to the item by equipmentId. A piece with five levels thus gets 25
 * rows. Goods and gear share the text keys that Looks makes, so no two of them may have the same
 * Key, or Text throws.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Content.Tables;

internal static class ItemTables
{
    /// <summary>
    /// The range around the middle value of a stat. A common weapon at level 1 has attack 7, so its
    /// bounds are 6.44 and 7.56, written as 6 and 8.
    /// </summary>
    private const double LowestRoll = 0.92, HighestRoll = 1.08;

    private static readonly (EquipmentRarity Rarity, double Strength, int Dust)[] Rarities =
    [
        (EquipmentRarity.Common, 1, 2),
        (EquipmentRarity.Uncommon, 1.15, 4),
        (EquipmentRarity.Rare, 1.35, 9),
        (EquipmentRarity.Epic, 1.6, 20),
        (EquipmentRarity.Legendary, 2, 45),
    ];

    /// <summary>The primary, secondary and tertiary stat of common gear at level 1.</summary>
    private static readonly Dictionary<EquipmentSlotType, (StatType Stat, int Value)[]> BaseStats = new()
    {
        [EquipmentSlotType.Weapon] = [(StatType.Attack, 7), (StatType.Critical, 5), (StatType.Hit, 3)],
        [EquipmentSlotType.Armor] = [(StatType.Armor, 8), (StatType.Health, 30), (StatType.Tenacity, 4)],
        [EquipmentSlotType.Accessory] = [(StatType.Health, 50), (StatType.Critical, 4), (StatType.Block, 4)],
        [EquipmentSlotType.Ride] = [(StatType.Attack, 3), (StatType.Health, 30), (StatType.Evasion, 3)],
    };

    /// <summary>
    /// Paired by position with the three stats of a slot in BaseStats. Each name is also the stem
    /// of two more columns, such as primaryMin and primaryMax.
    /// </summary>
    private static readonly string[] StatColumns = ["primary", "secondary", "tertiary"];

    public static void Write(TableSet tables)
    {
        foreach (var goods in Goods.All)
            tables.Add("simpleItems", new { id = goods.Id, itemType = "goods" }, Looks(tables, goods.Key, goods.Name, goods.Text));

        foreach (var gear in Gear.All)
        {
            tables.Add(
                "equipmentItems",
                new { id = gear.Id, itemType = "gear", gear.Hero.Archetype, slotType = gear.Slot, classType = gear.Hero.Type },
                Looks(tables, gear.Key, gear.Name, $"Washed up in {gear.Origin.Name}. Fits a {gear.Hero.Name}."));
            foreach (var level in gear.Levels)
                WriteTemplates(tables, gear, level);
        }
    }

    private static object Looks(TableSet tables, string key, string name, string text) => new
    {
        name = tables.Text($"Item_{key}", name),
        description = tables.Text($"Item_{key}_Info", text),
        assetBundle = $"item_{key}",
        assetName = $"item_{key}",
    };

    private static void WriteTemplates(TableSet tables, Gear gear, int level)
    {
        foreach (var (rarity, strength, dust) in Rarities)
        {
            // A dictionary serves as a part of a row because it serializes to an object, its keys
            // becoming the columns.
            var stats = new Dictionary<string, object>();
            foreach (var (column, (stat, value)) in StatColumns.Zip(BaseStats[gear.Slot]))
            {
                stats[column] = stat;
                stats[$"{column}Min"] = TableSet.Grown(value * strength * LowestRoll, 1.05, level);
                stats[$"{column}Max"] = TableSet.Grown(value * strength * HighestRoll, 1.05, level);
            }

            var id = $"gear_{gear.Key}_{level}_{rarity}".ToLowerInvariant();
            // Dust grows in a straight line with the level, unlike the stats, which compound by
            // 5%: legendary gear at level 49 gives 45 * 6.88, rounded to 310.
            var row = new { id, equipmentId = gear.Id, rarity, level, dust = TableSet.Round(dust * (1 + 0.12 * level)) };
            tables.Add("equipmentStats", row, stats);
        }
    }
}
