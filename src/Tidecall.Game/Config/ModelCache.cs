/*
 * Answers questions that join several tables of the model. The constructor works out the region
 * order and the boss skills at once, while the lookups by class, looks and region are functions
 * handed to a LazyCache, which read the model when they run. Model.PostInitialize creates a new
 * instance after each parse, once the old views are cleared.
 */
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Lookups across the tables of a <see cref="Model"/>.</summary>
public sealed class ModelCache
{
    internal ModelCache(Model model)
    {
        // Null for a class without a row, so callers must check.
        CharacterClass = new(type => model.CharacterClasses.FirstOrDefault(entry => entry.Type == type));
        CharacterClassAsset = new(key => FindLooks(model, key));
        StagesByRegion = new(region => [.. model.StagesSorted.Where(stage => stage.Region == region)]);

        var regions = new List<RegionEntry>();
        foreach (var stage in model.StagesSorted)
        {
            // Each stage is compared with the last region added, which relies on the stages being
            // sorted: regions A, A, B, A give A, B, A.
            if (regions.Count == 0 || regions[^1] != stage.Region)
                regions.Add(stage.Region);
        }

        RegionsSorted = regions;
        foreach (var row in model.GetAll<BossSkillEntry>())
        {
            // A row whose stage number matches no stage is skipped with a warning, and the rest
            // still load.
            if (!TryAdd(row, model.StagesSorted.FirstOrDefault(stage => stage.StageNumber == row.StageNumber)))
                PlatformLog.Warning($"The boss skill '{row.Id}' is left out: it lacks its stage.");
        }
    }

    public LazyCache<ClassType, CharacterClassEntry?> CharacterClass { get; }

    /// <summary>Who has no looks borrows those of the class's other gender, or else the first there are.</summary>
    public LazyCache<(ClassType Class, Gender Gender), CharacterClassAssetsEntry> CharacterClassAsset { get; }

    public LazyCache<RegionEntry, List<StageEntry>> StagesByRegion { get; }

    /// <summary>In the order in which the stages visit them; a region that comes back is listed again.</summary>
    public IReadOnlyList<RegionEntry> RegionsSorted { get; }

    public Dictionary<StageEntry, Dictionary<SkillDefinitionEntry, BossSkillEntry>> BossSkillEntries { get; } = [];

    private static CharacterClassAssetsEntry FindLooks(Model model, (ClassType Class, Gender Gender) hero)
    {
        var all = model.GetAll<CharacterClassAssetsEntry>();
        if (all.FirstOrDefault(row => (row.ClassType, row.Gender) == hero) is { } own)
            return own;

        PlatformLog.Warning($"The configuration has no looks for a {hero.Gender} {hero.Class}.");
        // True ranks above false and MaxBy returns the first of equals, so this is the first row
        // of the same class, or the first row of all if the class has none.
        return all.MaxBy(row => row.ClassType == hero.Class)!;
    }

    private bool TryAdd(BossSkillEntry row, StageEntry? stage)
    {
        if (stage is null)
            return false;

        BossSkillEntries.TryAdd(stage, []);
        // The later row wins: if rows x and y name the same skill for one stage, x is reported and
        // y is kept.
        if (BossSkillEntries[stage].TryGetValue(row.SkillDefinition, out var former))
            PlatformLog.Warning($"The boss skill '{former.Id}' is left out: it comes again as '{row.Id}'.");
        BossSkillEntries[stage][row.SkillDefinition] = row;
        return true;
    }
}
