/*
 * Names the assets of each hero class and writes the tables of classes, growth, slot costs and
 * skills. Write first fills what all classes share, then hands each hero to WriteClass,
 * WriteGrowth and WriteSkills. Growth and skill progression go to tables whose names end in the
 * hero's Type, and TableSet.Add throws for a table that the game's model doesn't register. Write
 * can run only once on a TableSet, because Set and Text both refuse a key that is already there.
 */
using Tidecall.Content.Combat;
using Tidecall.Game.Screens;
using Tidecall.Proto;

namespace Tidecall.Content.Tables;

/// <summary>The names of a class's assets; each lies in a bundle of the same name.</summary>
public static class HeroAssets
{
    public static string FigureId(this HeroClass hero, Gender gender) => $"hero_{hero.Key}_{Keys.Of(gender.ToString())}";

    public static string RideId(this HeroClass hero) => $"ride_{Keys.Of(hero.Ride)}";

    public static string CardId(this HeroClass hero) => $"card_{hero.Key}";
}

internal static class HeroTables
{
    /// <summary>
    /// Indexed by rank minus one. Eleven entries cover ranks 1 to 11, so a higher MaxLevel or fewer
    /// levels per rank may need more of them.
    /// </summary>
    private static readonly int[] RankCosts = [4, 10, 25, 50, 100, 160, 260, 480, 850, 1900, 3000];

    private static IEnumerable<int> Levels => Enumerable.Range(1, HeroClass.MaxLevel);

    public static void Write(TableSet tables)
    {
        tables.Set("statPowers", new
        {
            health = 0.2, attack = 2, armor = 1.5, attackSpeed = 0,
            hit = 0.5, evasion = 0.7, critical = 0.7, tenacity = 0.5, block = 0.7, impale = 0.5,
        });

        // Carried from row to row, so expToNextLevel is a running total and not the cost of one
        // level: the steps 40, 46 and 53 are written as 40, 86 and 139.
        var totalExperience = 0L;
        foreach (var level in Levels)
            tables.Add("characterLevels", new { level, expToNextLevel = totalExperience += TableSet.Grown(40, 1.15, level) });

        foreach (var level in Levels)
        {
            // A new slot has rank 0 and may not leave level 1.
            var (rank, levelCost) = (level / EquipSlotVisual.Info.LevelsPerRank + 1, TableSet.Grown(22, 1.14, level));
            tables.Add("slotUpgradeCosts", new { id = $"slot_cost_{level}", level, levelCost, rank, rankCost = RankCosts[rank - 1] });
        }

        foreach (var hero in HeroClasses.All)
        {
            WriteClass(tables, hero);
            WriteGrowth(tables, hero);
            WriteSkills(tables, hero);
        }
    }

    private static void WriteClass(TableSet tables, HeroClass hero)
    {
        tables.Add("characterClassCards", new { id = hero.CardId() }, new OwnBundle(hero.CardId()));
        tables.Add("characterClasses", new
        {
            id = $"class_{hero.Key}",
            hero.Type,
            hero.Archetype,
            hero.DefaultGender,
            rpgEngineEntityDataId = CombatTables.WriteBody(tables, hero.Key, hero.Body),
            classCardId = hero.CardId(),
        });

        // The type's name is split before its last character, so a type called Abc1 would get the
        // key Class_ABC_1.
        var type = hero.Type.ToString().ToUpperInvariant();
        var name = tables.Text($"Class_{type[..^1]}_{type[^1]}", hero.Name);
        // Both texts are noted before the loop over genders, since Text throws on a key it has
        // already seen. The rows of all genders share the two keys.
        var description = tables.Text($"{name}_Info", hero.Text);
        var ride = new { rideAssetBundle = hero.RideId(), rideAssetName = hero.RideId() };
        foreach (var gender in Enum.GetValues<Gender>())
        {
            var figure = new OwnBundle(hero.FigureId(gender));
            tables.Add("characterClassAssets", new { classType = hero.Type, gender, name, description }, figure, ride);
        }
    }

    private static void WriteGrowth(TableSet tables, HeroClass hero)
    {
        foreach (var level in Levels)
            tables.Add($"statsChar{hero.Type}", new { level }, hero.StatsAt(level));

        foreach (var level in Levels)
        {
            // Starts at zero, so a slot at level 1 adds nothing. At level 11 growth is about
            // 0.629, which gives a weapon bonus of 12 and an accessory bonus of 107.
            var growth = Math.Pow(1.05, level - 1) - 1;
            tables.Add($"slotStats{hero.Type}", new
            {
                id = $"slot_{hero.Key}_{level}",
                level,
                weaponBonus = TableSet.Round(19 * growth),
                armorBonus = TableSet.Round(12 * growth),
                accessoryBonus = TableSet.Round(170 * growth),
                rideBonus = TableSet.Round(12 * growth),
            });
        }
    }

    private static void WriteSkills(TableSet tables, HeroClass hero)
    {
        foreach (var skill in hero.Skills)
        {
            // Links the two tables: the item's id here is the skillId of each progression row
            // below, while definitionId keeps the bare skill id.
            var id = $"item_{skill.Id}";
            tables.Add("skillItems", new { id, itemType = "skill", definitionId = skill.Id }, CombatTables.Looks(tables, skill));
            for (var level = 1; level <= SkillSpec.MaxLevel; level++)
            {
                var overwrittenParams = skill.ParametersAt(level);
                tables.Add($"skillsProgression{hero.Type}", new { skillId = id, level, levelUpWeight = 1, overwrittenParams });
            }
        }
    }
}
