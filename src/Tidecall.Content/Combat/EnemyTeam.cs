using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>Which variation of a team's shares is played. The first, 0, deals them out as the monsters' own figures say.</summary>
public readonly record struct Take(int Bite, int Health);

/// <summary>Every team shares out about the same health and bite, so a new team needs no tuning of its own.</summary>
public sealed record EnemyTeam(IReadOnlyList<Monster> Monsters, Boss? Boss = null)
{
    private const double OrdinaryHealth = 1200, BossFightHealth = 1150, OrdinaryBite = 60, BossFightBite = 42;
    private const double BossHealthShare = 0.7, BossBiteShare = 0.65;

    // The figures that vary: the shared ones, and one for each kind of monster.
    private const int Total = 0, BossPart = 1, Critical = 2, Speed = 3, Kinds = 4;

    /// <summary>From take to take every figure moves on by a stride of its own, so that together they try out everything.</summary>
    private static readonly double[] Strides =
    [
        .. new[] { 2, 3, 41, 43, 5, 7, 11, 13, 17, 19, 23, 29, 31, 37 }.Concat(Enumerable.Range(44, 200).Where(IsPrime))
            .Select(prime => Math.Sqrt(prime)),
    ];

    public Take Take { get; init; }

    /// <summary>The boss, or else the letters of its monsters.</summary>
    public string Key => Boss?.Key ?? string.Concat(Monsters.Select(monster => monster.Letter));

    public string LayoutJson => Boss is null ? Formations.Of(Monsters.Count) : Formations.WithBoss;

    private double Health => (Boss is null ? OrdinaryHealth : BossFightHealth) * Vary(Take.Health, Total, 0.3);
    private double Bite => (Boss is null ? OrdinaryBite : BossFightBite) * Vary(Take.Bite, Total, 0.4);
    private double BossHealth => BossHealthShare * Vary(Take.Health, BossPart, 0.1);
    private double BossBite => BossBiteShare * Vary(Take.Bite, BossPart, 0.3);

    /// <summary>The stats of a monster in this team; it needn't be a member.</summary>
    public StatBlock StatsOf(Monster monster)
    {
        var health = Boss is null ? Health : Health * (1 - BossHealth);
        var bite = Boss is null ? Bite : Bite * (1 - BossBite);
        var healthShares = Monsters.Sum(HealthShare);
        var biteShares = Monsters.Sum(member => BiteShare(member) * member.BlowsPerStrike * 1000 / SpeedOf(member.AttackSpeed));
        return new StatBlock(
            StatBlock.Round(health * HealthShare(monster) / healthShares), StatBlock.Round(bite * BiteShare(monster) / biteShares),
            monster.Armor, SpeedOf(monster.AttackSpeed), Hit: 20, monster.Evasion, CriticalOf(16), Tenacity: 10, Block: 8, Impale: 7);
    }

    public StatBlock StatsOf(Boss boss) => new(
        StatBlock.Round(Health * BossHealth), StatBlock.Round(Bite * BossBite * SpeedOf(boss.AttackSpeed) / 1000),
        Armor: 14, SpeedOf(boss.AttackSpeed), Hit: 22, Evasion: 6, CriticalOf(18),
        Tenacity: 14, Block: 10, Impale: 9);

    public TeamData ToTeamData()
    {
        var entities = Monsters.Select((monster, i) => monster.Body.ToEntity($"Enemy{i + 1}", ClassArchetype.Enemy, StatsOf(monster), []));
        if (Boss is not null)
            entities = entities.Prepend(Boss.Body.ToEntity("Boss1", ClassArchetype.Enemy, StatsOf(Boss), Boss.Skills));
        return new TeamData { Entities = [.. entities], TeamLayouterJSON = LayoutJson };
    }

    private static bool IsPrime(int number) => Enumerable.Range(2, (int)Math.Sqrt(number) - 1).All(divisor => number % divisor != 0);

    private static double Vary(int take, int figure, double spread) => 1 + spread * (2 * ((0.5 + take * Strides[figure]) % 1) - 1);

    private static int FigureOf(Monster monster) => Kinds + Combat.Monsters.All.Index().First(row => row.Item.Letter == monster.Letter).Index;

    private int SpeedOf(int attackSpeed) => StatBlock.Round(attackSpeed * Vary(Take.Bite, Speed, 0.08));

    private int CriticalOf(int critical) => StatBlock.Round(critical * Vary(Take.Bite, Critical, 0.3));

    private double HealthShare(Monster monster) => monster.HealthShare * Vary(Take.Health, FigureOf(monster), 0.15);

    private double BiteShare(Monster monster) => monster.BiteShare * Vary(Take.Bite, FigureOf(monster), 0.3);
}
