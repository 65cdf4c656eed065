/*
 * Describes one stage: what ordinary and boss wins pay, which teams are fought, where it is set,
 * and its gear drops and battle timing. It can also gather the bundles that its two enemy teams
 * need.
 */
namespace Tidecall.Game.Config;

public sealed class StageEntry : BaseModelItem
{
    [ModelProperty("stage")]
    public int StageNumber { get; init; }

    public long ExpWin { get; init; }
    public long ExpBossWin { get; init; }
    public long SoftCurrencyWin { get; init; }
    public long SoftCurrencyBossWin { get; init; }
    public long HardCurrencyWin { get; init; }
    public float HardCurrencyWinChance { get; init; }
    public long HardCurrencyBossWin { get; init; }
    public EnemyTeamTemplateEntry MobsTemplate { get; init; } = null!;
    public EnemyTeamTemplateEntry BossTemplate { get; init; } = null!;
    public RegionEntry Region { get; init; } = null!;
    public int GearLevel { get; init; }

    /// <summary>Marked on the progress display of its region.</summary>
    [ModelProperty("dot")]
    public bool NeedDot { get; init; }

    public float GearDropChance { get; init; }
    public float GearDropChanceBoss { get; init; }
    public bool SkillUpgradeStage { get; init; }
    public int MinBattleGap { get; init; }
    public int BattleCycleDuration { get; init; }

    /// <summary>
    /// Adds to the caller's set without clearing it, so the names of several stages can be
    /// collected and a shared bundle is listed once. The region's bundles are left out; RegionEntry
    /// has its own method for them.
    /// </summary>
    public void RetrieveBundleNames(ISet<string> names)
    {
        AddEnemyTeamBundles(MobsTemplate, names);
        AddEnemyTeamBundles(BossTemplate, names);
    }

    private static void AddEnemyTeamBundles(EnemyTeamTemplateEntry? team, ISet<string> names)
    {
        // The templates are declared non-null, but null! doesn't keep null out at run time; such a
        // team adds nothing.
        if (team is null)
            return;

        names.UnionWith(team.Mobs.Select(mob => mob.AssetBundle));
        if (team.Boss is not null)
            names.Add(team.Boss.AssetBundle);
    }
}
