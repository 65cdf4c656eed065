namespace Tidecall.Game.Config;

public enum MobSize { Small, Medium, Huge }

/// <summary>Monsters in ordinary battles, monsters beside a boss, bosses.</summary>
public enum EnemyStatsType { Mobs, BossMobs, Boss }

public sealed class EnemyTeamTemplateEntry : BaseModelItem
{
    public IReadOnlyList<MobEntry> Mobs { get; init; } = [];
    public MobEntry? Boss { get; init; }

    [ModelProperty("rpgEngineLayoutJson")]
    public string LayoutJson { get; init; } = "";
}

public sealed class MobEntry : BaseModelItem, IBundleEntry
{
    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";

    /// <summary>Shown as it is, not translated.</summary>
    public string Name { get; init; } = "";

    [ModelProperty("rpgEngineEntityDataId")]
    public RpgEngineEntityDataEntry RpgEngineData { get; init; } = null!;

    public List<SkillDefinitionEntry> Skills { get; init; } = [];
    public MobSize Size { get; init; }
}

public sealed class EnemyStatsEntry : BaseStatsEntry
{
    public int StageNumber { get; init; }
    public int Level { get; init; }

    /// <summary>Whom the row is for: the id of a mob, "Melee", "Ranged" or "All".</summary>
    public string Type { get; init; } = "";

    public EnemyStatsType EnemyStatsType { get; internal set; }
}
