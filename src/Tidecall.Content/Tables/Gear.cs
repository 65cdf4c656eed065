/*
 * Expands short rows of names into one Gear record for each hero, slot and sea. Of splits a row
 * and pairs its names with the seas by position, so the order of names decides where a piece comes
 * from. ItemTables writes each piece at all its Levels, and VoyageTables asks LevelFor which of
 * those levels a stage drops. A hero level below 1 finds no gear level, and Max then throws.
 */
using Tidecall.Content.Combat;
using Tidecall.Game.Config;

namespace Tidecall.Content.Tables;

/// <summary>A piece of equipment, and the sea it comes from.</summary>
public sealed record Gear(string Name, HeroClass Hero, EquipmentSlotType Slot, Sea Origin)
{
    private const int LevelStep = 3;

    public static IReadOnlyList<Gear> All { get; } =
    [
        .. Of(HeroClasses.Harpooner, "Toothpick, Sunpiercer, Icicle", "Red Jersey, Corsair Coat, Polar Parka",
            "Wayfinder, Old Spyglass, North Needle", "Reef Skiff, Tusk Skiff, Ice Runner"),
        .. Of(HeroClasses.Shellguard, "Door Knocker, Reef Hammer, Iceberg Tapper", "Pot-Lid Plate, Turtle Mail, Walrus Plate",
            "Soup Lid, Coral Buckler, Frost Door", "Moss Saddle, Coral Saddle, Snow Saddle"),
        .. Of(HeroClasses.Stormcaller, "Forked Twig, Squall Staff, Aurora Fork", "Drizzle Cape, Squall Coat, Blizzard Cloak",
            "Bottled Breeze, Bottled Storm, Bottled Night", "Kite Ray, Storm Ray, Moon Ray"),
        .. Of(HeroClasses.Tidesinger, "Tin Whistle, Coral Horn, Crystal Conch", "Foam Frock, Lagoon Gown, Frost Gown",
            "Shell Comb, Pearl Tiara, Snow Tiara", "Bath Shell, Rose Scallop, Opal Scallop"),
        .. Of(HeroClasses.Lanternkeeper, "Candle Jar, Harbour Lantern, North Light", "Yellow Mac, Storm Mac, Woolly Mac",
            "Matchbox, Firefly Jar, Star Jar", "Wick's Bib, Wick's Bow Tie, Wick's Scarf"),
    ];

    public string Key => Keys.Of(Name).Replace('-', '_').Replace("'", "");

    /// <summary>Also the bundle and name of its icon.</summary>
    public string Id => $"item_{Key}";

    /// <summary>
    /// The step lands on the last level too: 1 to 13 gives 1, 4, 7, 10 and 13. The next sea starts
    /// at 16, so the steps run on without a gap.
    /// </summary>
    public IEnumerable<int> Levels => Enumerable.Sequence(Origin.GearLevels.First, Origin.GearLevels.Last, LevelStep);

    /// <summary>The highest item level at or below a hero's.</summary>
    public static int LevelFor(int heroLevel) => All.SelectMany(gear => gear.Levels).Where(level => level <= heroLevel).Max();

    /// <summary>
    /// Zip stops at the shorter side, so a hero needs one row for each slot, in the order of
    /// SlotHelper.Types.
    /// </summary>
    private static IEnumerable<Gear> Of(HeroClass hero, params string[] namesBySlot) => SlotHelper.Types.Zip(namesBySlot, (slot, row) =>
    {
        var names = row.Split(", ");
        return names.Length == Sea.All.Count
            ? names.Zip(Sea.All, (name, sea) => new Gear(name, hero, slot, sea))
            : throw new InvalidDataException($"The gear '{row}' should have a name for each of the {Sea.All.Count} seas.");
    }).SelectMany(gear => gear);
}
