/*
 * Turns configuration rows into the data a battle runs on. CreateEnemyData reads a formation
 * template, enters the boss's skills for the stage, then builds one entity for each enemy with
 * stats looked up by stage. CreateEntity adds regular attacks to the same skills dictionary, which
 * therefore grows as entities are made. The skill methods lay overrides, found by level or carried
 * by a boss row, over a skill's definition, either as a container or as parameters for a
 * description. The class keeps no state between calls.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>One skill of a battle. Regular attacks have no name.</summary>
public readonly record struct SkillData(SkillContainer Container, string? Name);

/// <summary>The configuration's side of a battle: enemy teams, their stats by stage, and skills by level.</summary>
public static class DataConstructorHelper
{
    public static (TeamData Team, Dictionary<string, MobEntry> MobsModels, Dictionary<string, SkillData> Skills) CreateEnemyData(
        Model model, string templateId, int stageNumber)
    {
        var template = model.MobsFormationsByTemplateId[templateId];
        var team = new TeamData { Entities = [], TeamLayouterJSON = template.LayoutJson };
        var mobsModels = new Dictionary<string, MobEntry>();
        // Must be filled before the boss is added: the boss's skill ids are copied from the keys
        // at that moment, so the regular attacks entered later are not among them.
        var skills = template.Boss is null ? [] : GetSkillContainersForBoss(model, stageNumber);
        if (template.Boss is { } boss)
            Add("Boss1", boss, [.. skills.Keys]);
        // Ids count from 1 in the template's order, so the third mob is Enemy3. A template without
        // mobs adds none.
        foreach (var (index, mob) in (template.Mobs ?? []).Index())
            Add($"Enemy{index + 1}", mob, []);
        return (team, mobsModels, skills);

        void Add(string id, MobEntry mob, List<string> skillIds)
        {
            var stats = GetMobStatData(model, mob, template.Boss is not null, stageNumber);
            team.Entities.Add(CreateEntity(id, ClassArchetype.Enemy, mob.RpgEngineData, stats, skillIds, skills));
            mobsModels[id] = mob;
        }
    }

    /// <summary>Also enters the fighter's regular attack among the battle's skills.</summary>
    public static EntityData CreateEntity(
        string id, ClassArchetype archetype, RpgEngineEntityDataEntry body, StatData stats, List<string> skillIds,
        Dictionary<string, SkillData> skills)
    {
        var attack = body.RegularAttackSkillDefinition;
        // Assigned by index because several mobs may share one attack; Add would throw on the
        // second.
        skills[attack.Id] = new SkillData(new SkillContainer(attack.Definition), null);
        return new EntityData
        {
            ID = id,
            SlotType = body.SlotType,
            Archetype = archetype,
            Size = body.ColliderRadiusSize,
            MoveBehaviourJSON = body.MoveBehaviour.BehaviourJson,
            ListFocusBehaviours = body.ListOfFocusBehaviours.ConvertAll(behaviour => behaviour.BehaviourJson),
            StatData = stats,
            SkillsIds = skillIds,
            RegularAttackSkillId = attack.Id,
        };
    }

    /// <summary>
    /// Keys carry the stage, so skill "x" at stage 12 becomes "x__S12". A stage without boss skills
    /// gives an empty dictionary, and a skill without visuals has a null name.
    /// </summary>
    public static Dictionary<string, SkillData> GetSkillContainersForBoss(Model model, int stageNumber) =>
        model.Cache.BossSkillEntries.GetValueOrDefault(model.GetStage(stageNumber), []).Values.ToDictionary(
            row => $"{row.SkillDefinition.Id}__S{stageNumber}",
            row => new SkillData(
                new SkillContainer(row.SkillDefinition.Definition) { OverwrittenParameters = row.OverwrittenParamsDictionary },
                model.BossSkillVisuals.GetValueOrDefault(row.SkillDefinition.Id)?.Name));

    public static StatData GetMobStatData(Model model, MobEntry mob, bool withBoss, int stageNumber)
    {
        // False sorts before true, so lower stages are tried first: for stage 9 and rows at 3, 7
        // and 10, the order is 7, 3, 10. A stage with no row for this mob is passed over.
        var row = GetEnemyStatsEntry(model, mob, withBoss, stageNumber);
        return new StatData { Stats = [.. Enum.GetValues<StatType>().Select(stat => new StatPair(stat, row.GetStatValue(stat)))] };
    }

    /// <summary>The mob's row at the stage; else at the nearest stage below, else at the nearest above, else anybody's.</summary>
    public static EnemyStatsEntry GetEnemyStatsEntry(Model model, MobEntry mob, bool withBoss, int stageNumber) =>
        model.MobsStatsByStageNumber.Keys.OrderBy(stage => stage > stageNumber).ThenBy(stage => Math.Abs(stage - stageNumber))
            .Select(stage => FindRow(model.MobsStatsByStageNumber[stage], mob, withBoss))
            .OfType<EnemyStatsEntry>()
            .FirstOrDefault() ?? model.GetAll<EnemyStatsEntry>().Nearest(stageNumber, row => row.StageNumber)!;

    public static SkillContainer GetSkillContainerForPlayer(Model model, SkillItemEntry skill, int level) =>
        new(skill.SkillDefinition.Definition) { OverwrittenParameters = GetPlayerSkillOverrideParameters(model, skill, level) };

    /// <summary>Without any level in the configuration, the skill keeps the values of its definition.</summary>
    public static Dictionary<string, string> GetPlayerSkillOverrideParameters(Model model, SkillItemEntry skill, int level)
    {
        var row = model.GetAll<SkillProgressionEntry>().Where(row => row.SkillItem.Id == skill.Id).Nearest(level, row => row.Level);
        // Without any row the level is null, which differs from every number, so that case is
        // logged too, as level 0.
        if (row?.Level != level)
            PlatformLog.Warning($"The configuration has no level {level} of '{skill.Id}'. In its place stands level {row?.Level ?? 0}.");
        return row?.OverwrittenParamsDictionary ?? [];
    }

    public static Dictionary<string, string> GetPlayerSkillDescriptionParams(Model model, SkillInventoryItem item)
    {
        // Uses the same lookup as GetSkillContainerForPlayer, so the text shows the values the
        // skill fights with, even when they come from a neighbouring level.
        var skill = item.GetModelEntry(model);
        return GetSkillDescriptionParams(skill.SkillDefinition.Definition, GetPlayerSkillOverrideParameters(model, skill, item.Level));
    }

    public static Dictionary<string, string> GetBossSkillDescriptionParams(BossSkillEntry skill) =>
        GetSkillDescriptionParams(skill.SkillDefinition.Definition, skill.OverwrittenParamsDictionary);

    public static Dictionary<string, string> GetSkillDescriptionParams(ActionSequenceData sequence, Dictionary<string, string> overridden)
    {
        var parameters = new Dictionary<string, string>();
        // Later layers win: a default of 5, exposed as 7 and overridden with 9, ends as 9. A
        // missing layer counts as empty.
        var layers = new[] { sequence.DefaultValues, sequence.ExposedParameters, overridden };
        foreach (var (name, value) in layers.SelectMany(layer => layer ?? []))
            parameters[name] = value;
        return parameters;
    }

    private static EnemyStatsEntry? FindRow(List<EnemyStatsEntry> rows, MobEntry mob, bool withBoss)
    {
        var slot = mob.RpgEngineData.SlotType;
        // A boss is matched by stats type alone; its id and withBoss play no part.
        if (slot == SlotType.Boss)
            return rows.Find(row => row.EnemyStatsType == EnemyStatsType.Boss);
        var wanted = withBoss ? EnemyStatsType.BossMobs : EnemyStatsType.Mobs;
        // From the narrowest match to the widest: the mob's own id, its slot type, then the row
        // for all. Null sends GetEnemyStatsEntry on to its next stage.
        return Typed(mob.Id) ?? Typed(slot.ToString()) ?? Typed("All");

        EnemyStatsEntry? Typed(string type) => rows.Find(row => row.EnemyStatsType == wanted && row.Type == type);
    }
}
