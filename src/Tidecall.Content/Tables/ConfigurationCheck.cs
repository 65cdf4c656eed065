/*
 * Turns the JSON of the configuration into a Model, or throws one exception that lists what is
 * wrong with it. Errors of the parser come first; only a document without any goes on to the
 * checks of stages, heroes and items. Each check returns sentences for whoever edits the tables,
 * and no sentences at all means that the model is handed out.
 */
using Tidecall.Content.Combat;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Content.Tables;

/// <summary>Finds what the parser lets pass but the game would trip over later.</summary>
public static class ConfigurationCheck
{
    /// <exception cref="InvalidDataException">The document has parse errors or gaps; the message lists them.</exception>
    public static Model Parse(string json)
    {
        var model = new Model();
        var result = new ModelParser().Parse(json, Model.GetSettings(), model, new ModelParserLoggingSettings { WrapClassName = TablesOf });
        // The checks follow references from record to record, so they run only after a parse
        // without errors. Spreading them into one list runs each to its end, so a single attempt
        // shows all their findings.
        var problems = result.Errors.Count > 0
            ? result.ErrorsSummary
            : string.Join('\n', [.. StageProblems(model), .. HeroProblems(model), .. ItemProblems(model)]);
        return problems.Length == 0 ? model : throw new InvalidDataException($"The configuration document is unsound: {problems}");
    }

    /// <summary>Whoever writes tables knows them by their names, not by those of their records.</summary>
    private static string TablesOf(string recordType)
    {
        var settings = Model.GetSettings();
        // One record type may serve several tables of the three sorts. All their names are then
        // joined with a slash, and a type without a table keeps its own name.
        var tables = new[] { settings.TypeByTable, settings.TypeByParamTable, settings.TypeByJoinTable }.SelectMany(kind => kind.Values)
            .Where(table => table.Type.Name == recordType).Select(table => table.NodeName).ToList();
        return tables.Count > 0 ? string.Join('/', tables) : recordType;
    }

    private static IEnumerable<string> StageProblems(Model model)
    {
        foreach (var (index, stage) in model.StagesSorted.Index())
        {
            // Stages must count up from 1 without gaps or repeats. With the numbers 1, 2 and 4,
            // the third stage has index 2 and is told to be 3.
            if (stage.StageNumber != index + 1)
                yield return $"{stage} should have the number {index + 1}";
            // The pattern also fails on a null anywhere along the way, so a missing template is
            // reported like an empty one instead of throwing.
            if (stage is not { MobsTemplate.Mobs.Count: > 0, BossTemplate.Boss: not null })
                yield return $"{stage} needs monsters and a boss";

            // A stage without any rows gets an empty list, so each kind of enemy is reported as
            // missing.
            var rows = model.MobsStatsByStageNumber.GetValueOrDefault(stage.StageNumber, []);
            foreach (var kind in Enum.GetValues<EnemyStatsType>().Except(rows.Select(row => row.EnemyStatsType)))
                yield return $"{stage} has no stats for {kind}";
        }

        // The cache holds boss skills in two levels of keys. A row that didn't find its place
        // there is invisible to lookups, and comparing with the full list of rows brings it to
        // light.
        foreach (var row in model.GetAll<BossSkillEntry>().Except(model.Cache.BossSkillEntries.Values.SelectMany(skills => skills.Values)))
            yield return $"The boss skill {row.Id} lacks its stage, or comes twice";
        // Except gives each id once, however many rows use the skill.
        foreach (var skill in model.GetAll<BossSkillEntry>().Select(row => row.SkillDefinition.Id).Except(model.BossSkillVisuals.Keys))
            yield return $"The boss skill {skill} has no visual";
    }

    private static IEnumerable<string> HeroProblems(Model model)
    {
        // The highest level in the table sets the range that the other tables must cover: if it is
        // 3, they need 1, 2 and 3.
        var levels = Enumerable.Range(1, model.CharacterLevelsSorted.Max(row => row.Level)).ToArray();
        // Compares both ways. With hero levels 1 to 5 and rows for 1, 2, 4 and 6, it reports 3 and
        // 5 as missing and 6 as out of reach.
        IEnumerable<string> Gaps(string what, IEnumerable<int> present) =>
        [
            .. levels.Except(present).Select(level => $"No {what} at level {level}"),
            .. present.Except(levels).Select(level => $"There are {what} at level {level}, which no hero reaches"),
        ];

        // The range comes from these same rows, so only a hole below the highest level, or a level
        // under 1, can turn up here.
        var problems = Gaps("experience", model.CharacterLevelsSorted.Select(row => row.Level)).ToList();
        problems.AddRange(Gaps("slot costs", model.SlotUpgradeCosts.Select(row => row.Level)));
        foreach (var type in Enum.GetValues<ClassType>())
        {
            var dressed = model.GetAll<CharacterClassAssetsEntry>().Where(row => row.ClassType == type).Select(row => row.Gender);
            // A single gender without assets is enough to report the class.
            if (model.Cache.CharacterClass[type] is null || Enum.GetValues<Gender>().Except(dressed).Any())
                problems.Add($"The class {type} needs a record, and assets for each gender");

            var stats = model.GetAll<CharacterLevelStatsEntry>().Where(row => row.ClassType == type);
            var bonuses = model.GetAll<SlotStatsClassEntry>().Where(row => row.ClassType == type);
            problems.AddRange(Gaps($"stats of {type}", stats.Select(row => row.Level)));
            problems.AddRange(Gaps($"slot bonuses of {type}", bonuses.Select(row => row.Level)));
        }

        foreach (var skill in model.SkillItemEntriesByDefinitionId.Values)
        {
            var present = model.GetAll<SkillProgressionEntry>().Where(row => row.SkillItem == skill).Select(row => row.Level);
            // Skills have their own range, up to SkillSpec.MaxLevel, whatever level heroes reach.
            // Only missing levels are reported, not those above the maximum.
            problems.AddRange(Enumerable.Range(1, SkillSpec.MaxLevel).Except(present).Select(level => $"{skill} has no level {level}"));
        }

        return problems;
    }

    private static IEnumerable<string> ItemProblems(Model model)
    {
        var templates = model.GetAll<EquipmentStatEntry>();
        foreach (var item in model.GetAll<EquipmentItemEntry>().Except(templates.Select(template => template.EquipmentItem)))
            yield return $"{item} has no template";
        foreach (var item in templates.GroupBy(row => row.EquipmentItem, row => row.Level))
        {
            // The lowest level decides: if heroes stop at 10, an item with templates for 8 and 20
            // passes, and one for 12 and 20 is reported.
            if (item.Min() > model.CharacterLevelsSorted.Max(row => row.Level))
                yield return $"{item.Key} is made for a level that no hero reaches";
        }

        // The three stats must all differ; when the first and third are the same, only two
        // distinct ones remain.
        foreach (var template in templates.Where(row => new[] { row.Primary, row.Secondary, row.Tertiary }.Distinct().Count() < 3))
            yield return $"{template} names a stat twice";

        // These ids stand in plain texts, where the parser doesn't follow them.
        var itemIds = model.GetAll<PurchaseEntry>()
            .Select(entry => new Purchase(entry, model, new JsonParserService()))
            .SelectMany(purchase => purchase.PurchaseCost.Items.Concat(purchase.PurchaseReward.Items))
            .Select(item => item.ModelId)
            .Concat(model.Rewards.Values.Select(reward => reward.ItemId));
        // Only ids of SimpleItemEntry rows pass, for items in costs and purchase rewards and for
        // the model's rewards alike. An id found among AllItems exists but is of another sort,
        // hence the two messages.
        foreach (var id in itemIds.Except(model.GetAll<SimpleItemEntry>().Select(item => item.Id)))
            yield return model.AllItems.ContainsKey(id) ? $"{id} can't be counted, so it can't be sold" : $"There is no item {id}";
        // The settings name this reward by its id, so it is looked up here by hand.
        if (!model.Rewards.ContainsKey(model.Settings.AccountLinkingRewardId))
            yield return $"There is no reward {model.Settings.AccountLinkingRewardId}";
    }
}
