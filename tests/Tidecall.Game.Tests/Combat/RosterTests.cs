/*
 * Simulates battles of the stages' teams against hero crews and checks outcomes, lengths, events,
 * leftovers and allocations. Fight runs a battle to its end and collects its events and log lines,
 * while the allocation test keeps one engine and runs it again. LongBattle supplies the sturdier
 * battles in which skills and statuses have time to appear.
 */
using Tidecall.Battle;
using Tidecall.Content.Combat;

namespace Tidecall.Game.Tests;

public sealed class RosterTests
{
    [Fact]
    public void EveryFightOfTheMockCrewNearlyFillsItsShortestBattle()
    {
        // Gathers the keys of teams that fail instead of stopping at the first, so the message of
        // a failed assert names them. DistinctBy tests a team once even if several stages share
        // it.
        Assert.Empty(
            from team in Stages.All.SelectMany(stage => new[] { stage.Team, stage.BossTeam }).DistinctBy(team => team.Key)
            where !HeroClasses.All.All(hero => Lasts(team, hero, isDoomed: false) && Lasts(team, hero, isDoomed: true))
            select team.Key);

        static bool Lasts(EnemyTeam team, HeroClass hero, bool isDoomed)
        {
            var fight = new Fight(Rehearsal.Battle(team, hero, isDoomed));
            Assert.Empty(fight.Lines);
            // A doomed battle has to be lost and any other won, both within the same limits of
            // duration, ends included.
            return fight.Engine.Outcome == (isDoomed ? BattleOutcome.PlayerLoss : BattleOutcome.PlayerWin)
                && fight.Engine.Duration is >= Rehearsal.Shortest and <= Rehearsal.Longest;
        }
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
        // The comparison works both ways: it fails for a status that never starts and for one that
        // starts but is not in the list.
        Assert.Equal(Statuses.All.Select(status => status.Id).Order(),
            events.OfType<StatusStartedEvent>().Select(e => e.StatusID).Distinct().Order());
        Assert.Equal(
            Skills.All.SelectMany(skill => skill.Compile().Resources).Where(entry => entry.StartsWith("battleActions/")).Distinct().Order(),
            events.OfType<IBASEvent>().Select(visual => $"battleActions/{visual.VisualActionID}").Distinct().Order());
        Assert.Contains(events, message => message is FrenzyStartedEvent { AttackerID: "Boss1" });
        Assert.Contains(events, message => message is HealEvent { HealAmount: > 0 });
        Assert.Contains(events, message => message is DamageDealtEvent { DamageType: DamageType.Poison, Damage: > 0 });

        // Only entities without a remaining status are expected to have no modifiers. Bosses are
        // left out of this check.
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

        // On a busy machine the runtime itself now and then allocates in the midst of one.
        Assert.All(battles, data =>
        {
            // The first run lets the engine grow what it keeps for this battle; its result is not
            // looked at.
            Run(data);
            // Evaluated lazily: Contains stops at the first repeat that allocates 0 bytes and has
            // the hash of a fresh engine, so one good run of three is enough.
            var repeats = Enumerable.Range(0, 3).Select(_ => Run(data));
            Assert.Contains((0, new Fight(data).Engine.GetTelemetryHash()), repeats);
        });

        (long Bytes, int Hash) Run(BattleData data)
        {
            engine.StartBattle(data, unpause: true);
            // Taken after StartBattle, so only the ticks are measured and not the setting up. The
            // counter covers this thread alone.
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

    /// <summary>
    /// Leaves out one hero class, chosen by the seed: with four classes, seed 6 would leave out
    /// index 2. Higher health on both sides draws the battle out.
    /// </summary>
    private static BattleData LongBattle(EnemyTeam team, int seed)
    {
        var crew = HeroClasses.All.Where((_, index) => index != seed % HeroClasses.All.Count)
            .Select(hero => hero.Body.ToEntity(hero.Name, hero.Archetype, hero.BaseStats with { Health = 3000 }, hero.Skills));
        var data = Skills.Battle(crew, team, seed);
        data.EnemyTeamData.Entities.ForEach(enemy => enemy.StatData.Stats.Add(new StatPair(StatType.Health, 2500)));
        return data;
    }
}
