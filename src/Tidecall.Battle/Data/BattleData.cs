namespace Tidecall.Battle;

/// <summary>Everything that decides a battle: the same data always gives the same result.</summary>
public sealed class BattleData
{
    public TeamData PlayerTeamData { get; set; } = null!;
    public TeamData EnemyTeamData { get; set; } = null!;
    public int RngSeed { get; set; }
    public Dictionary<string, SkillContainer> SkillsData { get; set; } = [];
    public Dictionary<string, ActionSequenceData> SharedActionsData { get; set; } = [];
}

public sealed class TeamData
{
    /// <summary>Sorted in place when the battle starts; that order is the order of acting.</summary>
    public List<EntityData> Entities { get; set; } = null!;

    public string TeamLayouterJSON { get; set; } = null!;
}
