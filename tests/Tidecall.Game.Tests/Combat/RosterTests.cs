using Tidecall.Battle;
using Tidecall.Content.Combat;

namespace Tidecall.Game.Tests;

public sealed class RosterTests
{
    private const int MockSeed = 42;
    private const double ShortestMockBattle = 12;

    private static readonly StatBlock MockStats = new(340, 38, 0, 1200, 21, 10, 33, 5, 16, 2);

    [Theory]
    [InlineData(340, BattleOutcome.PlayerWin)]
    [InlineData(34, BattleOutcome.PlayerLoss)]
    public void EveryFightOfTheMockCrewEndsInTime(int health, BattleOutcome outcome)
    {
        // The player's id may sort before, between or after those of the teammates.
        var fights = (
            from hero in HeroClasses.All
            from id in (string[])["0", "2", "4", "6"]
            from stage in Stages.All
            from team in (EnemyTeam[])[stage.Team, stage.BossTeam]
            let fight = new Fight(Skills.Battle(MockCrew(hero, id, MockStats with { Health = health }), team, MockSeed))
            let name = $"{hero.Name} {id} at {stage.Number} {team.Boss?.Name}"
            select (Name: name, fight.Engine.Outcome, fight.Engine.Duration, fight.Lines)).ToList();

        var failures = fights.Where(fight => fight.Outcome != outcome || fight.Duration >= ShortestMockBattle || fight.Lines.Count > 0);
        Assert.Empty(failures);
    }

    [Fact]
    public void EverySkillAndStatusIsSeenAtWorkAndLeavesNothingBehind()
    {
        var fights = (
            from stage in Stages.All
            from team in (EnemyTeam[])[stage.Team, stage.BossTeam]
            select new Fight(LongBattle(team, stage.Number))).ToList();
        var events = fights.SelectMany(fight => fight.Events).ToList();

        Assert.Empty(fights.SelectMany(fight => fight.Lines));
        Assert.All(fights, fight => Assert.NotEqual(BattleOutcome.Expired, fight.Engine.Outcome));
        Assert.Equal(Statuses.All.Select(status => status.Id).Order(),
            events.OfType<StatusStartedEvent>().Select(e => e.StatusID).Distinct().Order());
        Assert.Equal(
            Skills.All.SelectMany(skill => skill.Compile().Resources).Where(entry => entry.StartsWith("battleActions/")).Distinct().Order(),
            events.OfType<IBASEvent>().Select(visual => $"battleActions/{visual.VisualActionID}").Distinct().Order());
        Assert.Contains(events, message => message is FrenzyStartedEvent { AttackerID: "Boss1" });
        Assert.Contains(events, message => message is HealEvent { HealAmount: > 0 });
        Assert.Contains(events, message => message is DamageDealtEvent { DamageType: DamageType.Poison, Damage: > 0 });

        var unaffected = events.OfType<SkillUsedEvent>().Select(use => use.Entity).Distinct()
            .Where(entity => entity is { Statuses.Count: 0, SlotType: not SlotType.Boss });
        Assert.All(unaffected, entity =>
            Assert.DoesNotContain(Enum.GetValues<StatType>(), stat => entity.StatManager.GetModifiersForStat(stat) != 0));
    }

    [Fact]
    public void TheTicksOfABattleAllocateNothingOnAnEngineThatHasFoughtItBefore()
    {
        var engine = new BattleManagerCore(new EngineLogger(), TelemetryType.Hash);
        var battles =
            from stage in Stages.All
            from team in (EnemyTeam[])[stage.Team, stage.BossTeam]
            select LongBattle(team, stage.Number);

        Assert.All(battles, data =>
        {
            Run(data);
            Assert.Equal((0, new Fight(data).Engine.GetTelemetryHash()), Run(data));
        });

        (long Bytes, int Hash) Run(BattleData data)
        {
            engine.StartBattle(data, unpause: true);
            var before = GC.GetAllocatedBytesForCurrentThread();
            engine.FastForwardBattle(0, autoUnpause: true);
            return (GC.GetAllocatedBytesForCurrentThread() - before, engine.GetTelemetryHash());
        }
    }

    [Fact]
    public void SkillLevelsGrowTheMultiplier()
    {
        Assert.Equal(["2.664", "1.5"], HeroSkills.Shellguard[0].ParametersAt(5).Values);
        Assert.Equal(["0.66", "0"], HeroSkills.Shellguard[1].ParametersAt(5).Values);
    }

    private static IEnumerable<EntityData> MockCrew(HeroClass player, string playerId, StatBlock stats) =>
        new[] { (playerId, player), ("1", HeroClasses.Shellguard), ("3", HeroClasses.Harpooner), ("5", HeroClasses.Tidesinger) }
            .Select(member => member.Item2.Body.ToEntity(member.Item1, member.Item2.Archetype, stats, []));

    private static BattleData LongBattle(EnemyTeam team, int seed)
    {
        var crew = HeroClasses.All.Where((_, index) => index != seed % HeroClasses.All.Count)
            .Select(hero => hero.Body.ToEntity(hero.Name, hero.Archetype, hero.BaseStats with { Health = 3000 }, hero.Skills));
        var data = Skills.Battle(crew, team, seed);
        data.EnemyTeamData.Entities.ForEach(enemy => enemy.StatData.Stats.Add(new StatPair(StatType.Health, 2500)));
        return data;
    }
}
