using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>Every team shares out the same health and the same bite, so a new team needs no tuning of its own.</summary>
public sealed record EnemyTeam(IReadOnlyList<Monster> Monsters, Boss? Boss = null)
{
    private const double OrdinaryHealth = 950, BossFightHealth = 855, BitePerSecond = 50;
    private const double BossHealthShare = 0.7, BossBiteShare = 0.65;

    public string LayoutJson => Boss is null ? Formations.Of(Monsters.Count) : Formations.WithBoss;

    /// <summary>The stats of a monster in this team; it needn't be a member.</summary>
    public StatBlock StatsOf(Monster monster)
    {
        var health = Boss is null ? OrdinaryHealth : BossFightHealth * (1 - BossHealthShare);
        var bite = Boss is null ? BitePerSecond : BitePerSecond * (1 - BossBiteShare);
        var healthShares = Monsters.Sum(member => member.HealthShare);
        var biteShares = Monsters.Sum(member => member.BiteShare * member.BlowsPerStrike * 1000 / member.AttackSpeed);
        return new StatBlock(
            StatBlock.Round(health * monster.HealthShare / healthShares), StatBlock.Round(bite * monster.BiteShare / biteShares),
            monster.Armor, monster.AttackSpeed, Hit: 20, monster.Evasion, Critical: 16, Tenacity: 10, Block: 8, Impale: 7);
    }

    public static StatBlock StatsOf(Boss boss) => new(
        StatBlock.Round(BossFightHealth * BossHealthShare), StatBlock.Round(BitePerSecond * BossBiteShare * boss.AttackSpeed / 1000),
        Armor: 14, boss.AttackSpeed, Hit: 22, Evasion: 6, Critical: 18, Tenacity: 14, Block: 10, Impale: 9);

    public TeamData ToTeamData()
    {
        var entities = Monsters.Select((monster, i) => monster.Body.ToEntity($"Enemy{i + 1}", ClassArchetype.Enemy, StatsOf(monster), []));
        if (Boss is not null)
            entities = entities.Prepend(Boss.Body.ToEntity("Boss1", ClassArchetype.Enemy, StatsOf(Boss), Boss.Skills));
        return new TeamData { Entities = [.. entities], TeamLayouterJSON = LayoutJson };
    }
}
