/*
 * Defines the hero classes and the stats they start from. Each class takes its skills from
 * HeroSkills and builds a body with a plain regular attack from its name and slot. Rehearsal looks
 * teammates up by class type and expects exactly one match, so no two entries may share a type.
 */
using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Content.Combat;

public sealed record HeroClass(
    ClassType Type, string Name, ClassArchetype Archetype, SlotType Slot, Gender DefaultGender, string Ride, StatBlock BaseStats,
    IReadOnlyList<SkillSpec> Skills, string Text)
{
    public const int MaxLevel = 50;

    public string Key => Keys.Of(Name);
    /// <summary>
    /// Built once at construction, so a copy made with another name or slot would keep the old
    /// body.
    /// </summary>
    public Body Body { get; } = Body.Plain(Keys.Of(Name), Slot, radius: 1.2);

    /// <summary>
    /// Grows by 5% a level, compounded: level 1 gives a factor of 1, level 2 gives 1.05 and level
    /// 50 about 10.9.
    /// </summary>
    public StatBlock StatsAt(int level) => BaseStats.Scaled(Math.Pow(1.05, level - 1));
}

public static class HeroClasses
{
    /// <summary>
    /// The stats begin with health, attack, armour and milliseconds between strikes: here 560, 32,
    /// 34 and 1400.
    /// </summary>
    public static readonly HeroClass Shellguard = new(ClassType.Tank1, "Shellguard", ClassArchetype.Tank, SlotType.Melee,
        Gender.Male, "Mossback", new(560, 32, 34, 1400, 20, 8, 20, 14, 30, 6), HeroSkills.Shellguard,
        "Stands in front and likes it there. Best when everybody else would like to live.");

    public static readonly HeroClass Harpooner = new(ClassType.Dps1, "Harpooner", ClassArchetype.Dps, SlotType.Ranged,
        Gender.Female, "Tusker", new(310, 46, 12, 1400, 24, 14, 34, 10, 10, 10), HeroSkills.Harpooner,
        "Strikes hard from a distance and never lets go. Best against a single strong foe.");

    public static readonly HeroClass Stormcaller = new(ClassType.Dps2, "Stormcaller", ClassArchetype.Dps, SlotType.Ranged,
        Gender.Female, "Kite", new(290, 44, 8, 1400, 22, 10, 30, 8, 8, 8), HeroSkills.Stormcaller,
        "Keeps the weather on a short leash. Best against a whole crowd.");

    public static readonly HeroClass Tidesinger = new(ClassType.Support1, "Tidesinger", ClassArchetype.Support, SlotType.Ranged,
        Gender.Female, "Bonbon", new(300, 38, 10, 1300, 21, 12, 26, 10, 10, 6), HeroSkills.Tidesinger,
        "Sings wounds shut and enemies dizzy. Best when a fight takes longer than planned.");

    public static readonly HeroClass Lanternkeeper = new(ClassType.Support2, "Lanternkeeper", ClassArchetype.Support, SlotType.Melee,
        Gender.Male, "Wick", new(400, 38, 20, 1300, 22, 12, 28, 12, 18, 6), HeroSkills.Lanternkeeper,
        "Lends everyone a little light and hits back with the rest. Best in the thick of it.");

    /// <summary>
    /// Static fields are set in the order of the text, so this list has to stay below the classes
    /// it names.
    /// </summary>
    public static IReadOnlyList<HeroClass> All { get; } = [Shellguard, Harpooner, Stormcaller, Tidesinger, Lanternkeeper];
}
