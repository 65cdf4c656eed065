using Tidecall.Battle;
using Tidecall.Game.MockServer;

namespace Tidecall.Content.Combat;

/// <summary>
/// Plays a team's fights against the mock server's crew, won and lost, with a hero of every class. That server's battles have a fixed
/// length, so the best take is one whose fights all nearly fill the shortest: then nobody stands about for long.
/// </summary>
public sealed class Rehearsal
{
    public const double Shortest = 10.5, Longest = 11.8;

    private const int BiteTakes = 400, HealthTakes = 60;

    private readonly BattleManagerCore engine = new(new EngineLogger(), TelemetryType.Hash);
    private readonly EnemyTeam team;
    private readonly BattleData[] won, lost;

    public Rehearsal(EnemyTeam team)
    {
        this.team = team;
        (won, lost) = (Battles(isDoomed: false), Battles(isDoomed: true));

        // To the simulation, heroes of one archetype and slot are the same.
        BattleData[] Battles(bool isDoomed) =>
            [.. HeroClasses.All.DistinctBy(hero => (hero.Archetype, hero.Slot)).Select(hero => Battle(team, hero, isDoomed))];
    }

    public static BattleData Battle(EnemyTeam team, HeroClass hero, bool isDoomed)
    {
        var stats = StatBlock.From(MockCrew.Stats(isDoomed));
        var crew = MockCrew.Teammates.Select(mate => (mate.Id, Class: HeroClasses.All.Single(other => other.Type == mate.Class)))
            .Prepend((Id: MockCrew.HeroIdPrefix, Class: hero))
            .Select(member => member.Class.Body.ToEntity(member.Id, member.Class.Archetype, stats, []));
        return Skills.Battle(crew, team, MockCrew.Seed);
    }

    public bool IsGood(Take take) => Fits(lost, take, BattleOutcome.PlayerLoss) && Fits(won, take, BattleOutcome.PlayerWin);

    /// <summary>Takes seconds, or a minute for an awkward team. Null for one that is too strong or too weak for the crew.</summary>
    public Take? FindTake()
    {
        for (var bite = 0; bite < BiteTakes; bite++)
        {
            // A doomed crew hits so softly that the health hardly matters.
            if (!Fits(lost, new Take(bite, 0), BattleOutcome.PlayerLoss))
                continue;

            for (var health = 0; health < HealthTakes; health++)
            {
                var take = new Take(bite, health);
                if (Fits(won, take, BattleOutcome.PlayerWin) && Fits(lost, take, BattleOutcome.PlayerLoss))
                    return take;
            }
        }

        return null;
    }

    private bool Fits(BattleData[] battles, Take take, BattleOutcome outcome)
    {
        var foes = (team with { Take = take }).ToTeamData();
        return Array.TrueForAll(battles, battle =>
        {
            battle.EnemyTeamData = foes;
            engine.StartBattle(battle, unpause: true);
            engine.FastForwardBattle(0, autoUnpause: true);
            return engine.Outcome == outcome && engine.Duration is >= Shortest and <= Longest;
        });
    }
}
