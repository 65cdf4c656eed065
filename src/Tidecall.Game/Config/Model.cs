/*
 * Holds the parsed configuration and gives typed access to its tables. Rows come from GetAll of
 * the base class; properties that sort, filter or index them go through View, which builds the
 * result at the first request and keeps it under the property's name. PostInitialize checks that
 * the needed tables are there, then drops old views and builds a new ModelCache, so Cache is null
 * before it has run. The kept lists and dictionaries are shared by all callers, who must not
 * change them.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;
using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>The game's configuration: every record, and the views of them that are asked for again and again.</summary>
public sealed class Model : ModelRoot
{
    private static readonly Color ColorClassName = Color.Hex(0xF8B46E), ColorEntityId = Color.Hex(0x42A1CB);
    private static readonly Color ColorMemberName = Color.Hex(0x80A44D), ColorTableName = Color.Hex(0x6E79FF);
    private static readonly Color ColorValueName = Color.Hex(0xFF4026);

    /// <summary>
    /// Code here and in ModelCache counts on these tables having rows: Settings takes row [0],
    /// GetNearestStage falls back on the first stage, and FindLooks must find some row. Before
    /// taking a type off the list, give its users an answer for an empty table.
    /// </summary>
    private static readonly Type[] Indispensable =
    [
        typeof(Settings), typeof(StatPowersEntry), typeof(RpgEnginePlayerLayouters), typeof(StageEntry),
        typeof(EnvironmentEntry), typeof(EnemyStatsEntry), typeof(CharacterClassEntry), typeof(CharacterClassAssetsEntry),
    ];

    /// <summary>
    /// The key is the name of the property that asked. This is a plain dictionary without a lock,
    /// so reading a property for the first time is a write and must not overlap with other reads.
    /// </summary>
    private readonly Dictionary<string, object> views = [];

    /// <summary>
    /// Replaced at each parse, so a reference kept from before a new login shows the old tables.
    /// </summary>
    public ModelCache Cache { get; private set; } = null!;
    public int ModelVersion { get; private set; }

    public Settings Settings => GetAll<Settings>()[0];
    public StatPowersEntry StatPowers => GetAll<StatPowersEntry>()[0];
    public RpgEnginePlayerLayouters RpgEnginePlayerLayouters => GetAll<RpgEnginePlayerLayouters>()[0];
    public IReadOnlyList<CharacterClassEntry> CharacterClasses => GetAll<CharacterClassEntry>();

    /// <summary>
    /// Rows with equal numbers keep their order in the table, because OrderBy is stable.
    /// </summary>
    public IReadOnlyList<StageEntry> StagesSorted => View(model => model.Sorted<StageEntry>(stage => stage.StageNumber));
    public IReadOnlyList<CharacterLevelEntry> CharacterLevelsSorted => View(model => model.Sorted<CharacterLevelEntry>(row => row.Level));
    public IReadOnlyList<SlotUpgradeCostEntry> SlotUpgradeCosts => View(model => model.Sorted<SlotUpgradeCostEntry>(row => row.Level));
    public IReadOnlyList<SlotStatsClassEntry> SlotStatsTank1 => View(model => model.SlotStats(ClassType.Tank1));
    public IReadOnlyList<SlotStatsClassEntry> SlotStatsDps1 => View(model => model.SlotStats(ClassType.Dps1));
    public IReadOnlyList<SlotStatsClassEntry> SlotStatsSupport1 => View(model => model.SlotStats(ClassType.Support1));

    /// <summary>
    /// ToDictionary throws an ArgumentException on a repeated id, and does so at the first read of
    /// the property, not while parsing. The views built with FirstById accept repeats.
    /// </summary>
    public Dictionary<string, StageEntry> StagesById => View(model => model.StagesSorted.ToDictionary(stage => stage.Id));
    public Dictionary<string, RewardEntry> Rewards => View(model => model.GetAll<RewardEntry>().ToDictionary(reward => reward.Id));

    /// <summary>
    /// The containers are made once and kept with the view, so everyone who asks for a skill gets
    /// the same SkillContainer.
    /// </summary>
    public Dictionary<string, SkillContainer> BaseSkillData =>
        View(model => model.GetAll<SkillDefinitionEntry>().ToDictionary(skill => skill.Id, skill => new SkillContainer(skill.Definition)));

    /// <summary>
    /// Skill definitions are left out because BaseSkillData serves them; an id found there is not
    /// found here.
    /// </summary>
    public Dictionary<string, ActionSequenceData> SharedSkillData => View(model => model.GetAll<ActionSequenceEntry>()
        .Where(sequence => sequence is not SkillDefinitionEntry)
        .ToDictionary(sequence => sequence.Id, sequence => sequence.Definition));

    public Dictionary<string, EnemyTeamTemplateEntry> MobsFormationsByTemplateId =>
        View(model => model.GetAll<EnemyTeamTemplateEntry>().ToDictionary(team => team.Id));

    /// <summary>The rows of all three enemy tables together.</summary>
    public Dictionary<int, List<EnemyStatsEntry>> MobsStatsByStageNumber => View(model =>
        model.GetAll<EnemyStatsEntry>().GroupBy(row => row.StageNumber).ToDictionary(stage => stage.Key, stage => stage.ToList()));

    /// <summary>By the id of the skill's definition.</summary>
    public Dictionary<string, BossSkillVisualEntry> BossSkillVisuals =>
        View(model => FirstById(model.GetAll<BossSkillVisualEntry>(), visual => visual.SkillDefinition.Id));

    /// <summary>
    /// The key is the id of the skill's definition, not of the item. If several items share a
    /// definition, the first in the table is the one found.
    /// </summary>
    public Dictionary<string, SkillItemEntry> SkillItemEntriesByDefinitionId =>
        View(model => FirstById(model.GetAll<SkillItemEntry>(), item => item.SkillDefinition.Id));

    public static ModelParserSettings GetSettings() =>
        new(ModelTables.Plain, ModelTables.Parameter, ModelTables.Join, parseListSeparators: null, "id", caseInsensitiveColumnsIds: true);

    /// <summary>For the parse thread, which must keep away from the main thread's cache of colour tags.</summary>
    public static ModelParserLoggingSettings GetModelLoaderLoggingSettings() => new()
    {
        ShortException = false,
        WrapClassName = text => ColorClassName.WrapText(text, useCache: false),
        WrapEntityId = text => ColorEntityId.WrapText(text, useCache: false),
        WrapMemberName = text => ColorMemberName.WrapText(text, useCache: false),
        WrapTableName = text => ColorTableName.WrapText(text, useCache: false),
        WrapValue = text => ColorValueName.WrapText(text, useCache: false),
    };

    public static ModelParserLoggingSettings GetMockLoggingSettings() => new();

    /// <summary>Stages are counted from 1.</summary>
    public StageEntry GetStage(int stageNumber) => StagesSorted.First(stage => stage.StageNumber == stageNumber);

    /// <summary>In place of a stage that the table no longer has, the nearest below it by the number at the end of its id.</summary>
    public StageEntry GetNearestStage(string id)
    {
        // The exact id wins, whatever number it ends in; the search by number is for ids that are
        // gone.
        if (StagesById.TryGetValue(id, out var stage))
            return stage;

        // Trimming the digits gives the place where the number starts: "stage_12" shrinks to six
        // characters, and what follows is 12. Without digits at the end, or with too many for an
        // int, TryParse leaves 0.
        _ = int.TryParse(id.AsSpan(id.TrimEnd([.. "0123456789"]).Length), out var number);
        // With stages 10, 11 and 14 in the table, the number 12 gives stage 11. A number below the
        // first stage, such as 0 from a failed parse, gives the first one.
        var nearest = StagesSorted.LastOrDefault(other => other.StageNumber <= number) ?? StagesSorted[0];
        PlatformLog.Warning($"There is no stage '{id}'. The team goes to '{nearest.Id}'.");
        return nearest;
    }

    /// <exception cref="InvalidDataException">The document lacks what no game can do without.</exception>
    public override void PostInitialize(JsonElement json)
    {
        // This comes before anything is replaced, so a document that lacks a table leaves the
        // former views and Cache as they were.
        if (Indispensable.FirstOrDefault(type => !AllItemsByType.ContainsKey(type)) is { } missing)
            throw new InvalidDataException($"The document has no usable {missing.Name}");

        // A login that is tried again parses into the same model.
        views.Clear();
        // Must follow the clearing of the views, because the constructor reads StagesSorted at
        // once and would otherwise work with the stages of the former document.
        Cache = new ModelCache(this);
        // A version that is absent or no whole number gives 0 and doesn't fail the load: "42"
        // gives 42, "1.5" gives 0.
        ModelVersion = json.TryGetProperty("modelVersion", out var version) && int.TryParse(new Cell(version).Text, out var number)
            ? number
            : 0;
    }

    /// <summary>
    /// DistinctBy keeps the first row of each id, so the ids a, b, a give two entries and
    /// ToDictionary can't meet a repeat.
    /// </summary>
    private static Dictionary<string, T> FirstById<T>(IEnumerable<T> rows, Func<T, string> id) => rows.DistinctBy(id).ToDictionary(id);

    /// <summary>
    /// The compiler fills in the calling member's name. A property may therefore hold one View call
    /// at most: a second would get the first one's result, or fail in the cast. If build throws,
    /// nothing is kept and the next read tries again.
    /// </summary>
    private T View<T>(Func<Model, T> build, [CallerMemberName] string name = "") where T : class =>
        (T)(views.TryGetValue(name, out var view) ? view : views[name] = build(this));

    private List<T> Sorted<T>(Func<T, int> key) => [.. GetAll<T>().OrderBy(key)];

    /// <summary>
    /// FindAll keeps the order, so the rows of the class stay sorted by level.
    /// </summary>
    private List<SlotStatsClassEntry> SlotStats(ClassType type) =>
        Sorted<SlotStatsClassEntry>(row => row.Level).FindAll(row => row.ClassType == type);
}
