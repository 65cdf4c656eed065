using Tidecall.Content.Combat;
using Tidecall.Game.Config;

namespace Tidecall.Content.Tables;

/// <summary>A piece of equipment, and the sea it comes from.</summary>
public sealed record Gear(string Name, HeroClass Hero, EquipmentSlotType Slot, Sea Origin)
{
    private const int LevelStep = 3;

    private static readonly (int First, int Last)[] LevelsBySea = [(1, 13), (16, 28), (31, 49)];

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

    public IEnumerable<int> Levels =>
        Enumerable.Sequence(LevelsBySea[Origin.Number - 1].First, LevelsBySea[Origin.Number - 1].Last, LevelStep);

    /// <summary>The highest item level at or below a hero's.</summary>
    public static int LevelFor(int heroLevel) => 1 + (heroLevel - 1) / LevelStep * LevelStep;

    private static IEnumerable<Gear> Of(HeroClass hero, params string[] namesBySlot) => SlotHelper.Types.Zip(namesBySlot)
        .SelectMany(slot => slot.Second.Split(", ").Zip(Sea.All, (name, sea) => new Gear(name, hero, slot.First, sea)));
}
