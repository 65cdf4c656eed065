/*
 * Checks the life of a status through its start, execute and end phases, and the handlers,
 * modifiers and locks that change what reaches an entity. The phases deal 1, 2 and 3 to their
 * carrier, so a list of ticks and blows shows which phase ran and when. P1's skill runs in tick 2,
 * which is also when a status that it adds first can start. Add and Handler write those actions
 * with P1's focus, E1, as the target.
 */
using static Tidecall.Battle.Tests.Arena;

namespace Tidecall.Battle.Tests;

public sealed class StatusTests
{
    private static readonly string Phases =
        $"'onStart':{Container(Hit(1, "Owner"))},'onExecute':{Container(Hit(2, "Owner"))},'onEnd':{Container(Hit(3, "Owner"))}";

    /// <summary>
    /// The 9 seconds are 270 ticks, more than the tests that use this run for, so a blow of 3 means
    /// that something ended the status early.
    /// </summary>
    private static readonly string LongWait = $"'onExecute':{Container(Wait("9"))},'onEnd':{Container(Hit(3, "Owner"))}";

    [Fact]
    public void EachPhaseTakesATick()
    {
        var arena = Duel(Add(Phases)).Run(9);

        Assert.Equal([(2, 1), (3, 2), (4, 3)], arena.Blows);
        var (tick, ended) = arena.Timed<StatusEndedEvent>().Single();
        Assert.Equal((4, "E1", arena.All<StatusStartedEvent>().Single().Hash), (tick, ended.TargetEntityID, ended.Hash));
    }

    /// <summary>
    /// The 0.09 s are 2.7 ticks. The execute phase hits twice in tick 3 and once in tick 4, and the
    /// end phase follows in tick 6.
    /// </summary>
    [Fact]
    public void ATimedStatusRepeatsItsExecutePhase() => Assert.Equal(
        [(2, 1), (3, 2), (3, 2), (4, 2), (6, 3)],
        Duel(Add($"{Phases},'duration':0.09", "TimedGenericStatus")).Run(9).Blows);

    /// <summary>
    /// Both statuses have the ID hex. NoMerge leaves one of them and no strategy lets both run, but
    /// either way a single start is published.
    /// </summary>
    [Theory]
    [InlineData(",'mergeStrategy':{'type':'NoMerge'}", 1)]
    [InlineData("", 2)]
    public void ASecondStatusOfOneIdIsNotAnnounced(string merge, int running)
    {
        var arena = Duel(Add(LongWait + merge), Add(LongWait + merge)).Run(5);

        Assert.Equal(running, arena.Find("E1").Statuses.Count);
        Assert.Single(arena.All<StatusStartedEvent>());
    }

    [Fact]
    public void RemovalAndDeathSkipToTheEndPhase()
    {
        var removed = Duel(Add(LongWait), Wait("0.1"),
            """
            {'type':'SelectSingleStatus','objectList':[{'type':'EnemiesStatusesProvider'}],'value':'found',
             'filterList':[{'type':'StatusIDFilter','ID':'hex'},{'type':'StatusBuffFilter','DebuffType':'Debuff'}]}
            """,
            "{'type':'RemoveStatus','status':'found'}", Hit(50));
        var killed = Duel(Add(LongWait), Wait("0.1"), Hit(500));
        // E1 has 100 health and dies of the 500, so E2 leaves one enemy alive.
        killed.Add("E2", 1);

        // The wait of 0.1 s ends in tick 4, and the end phase follows the removal or the death
        // within that same tick.
        Assert.Equal([(4, 3)], removed.Run(9).Blows);
        Assert.Equal([(4, 500), (4, 3)], killed.Run(9).Blows);
        Assert.Empty(killed.Find("E1").Statuses);
    }

    [Fact]
    public void AStatusMayAddAnotherToItsOwnCarrier()
    {
        var inner = $"{{'type':'AddStatus','target':'Owner','status':{{'type':'GenericStatus',{Phases}}}}}";
        var arena = Duel(Add($"'onStart':{Container(inner)}")).Run(9);

        // The inner status starts one tick after the outer one, so its phases fall in ticks 3 to 5
        // instead of 2 to 4.
        Assert.Equal([(3, 1), (4, 2), (5, 3)], arena.Blows);
        Assert.Empty(arena.Lines);
    }

    [Fact]
    public void HandlersChangeWhatArrivesUntilTheirTokenIsUsed()
    {
        var arena = Duel(
            Handler("'type':'DamageHandler','baseValue':1,'multiplier':0.5", "half"),
            Handler("'type':'DamageHandler','multiplier':3,'damageFilter':'Poison','Priority':1"),
            Handler("'type':'HealthHandler','multiplier':2"),
            Handler("'type':'BlockStatusHandler','Type':'Debuff'"),
            Hit(7), Hit(7, more: ",'DamageType':'Poison'"), "{'type':'RemoveModifier','modifierToken':'half'}", Hit(7),
            "{'type':'Heal','target':'Focus','healAmount':20}", Add(Phases)).Run(9);

        // The first handler brings 7 to 4. For poison the tripling comes first: 7 becomes 21 and
        // then 11, where the other order would give at least 12. Once the token is used, 7 arrives
        // whole.
        Assert.Equal([4, 11, 7], arena.Damage);
        // E1 is down to 100 - 22 = 78, and the heal, doubled to 40, stops at its maximum of 100.
        Assert.Equal((40, 100), (arena.All<HealEvent>().Single().HealAmount, arena.Find("E1").HP));
        Assert.Empty(arena.All<StatusStartedEvent>());
    }

    [Fact]
    public void AModifierIsRemovedOnlyOnce()
    {
        var stats = new StatManager(new StatData { Stats = [new(StatType.Attack, 3), new(StatType.Attack, 10)] }, new BattlePool());
        var token = stats.AddModifier(StatType.Attack, 5);
        stats.AddModifier(StatType.Attack, -2);

        token.RemoveModifier();
        token.RemoveModifier();

        // Of the two entries for attack the base is 10, not their sum. With +5 and -2 it is 13,
        // and 8 once the token is used; a second removal that counted would leave 3. A stat
        // without an entry reads 1.
        Assert.Equal((8, 10, 1),
            (stats.GetStatValue(StatType.Attack), stats.GetBaseStatValue(StatType.Attack), stats.GetStatValue(StatType.Hit)));
    }

    [Fact]
    public void ALockInterruptsTheRunningSkillAndHoldsBackTheNext()
    {
        var arena = Duel(Wait("0.1"), Timer("LockTimer"), Wait("2"), Timer("UnlockTimer"));
        arena.Data.SkillsData["slow"] = Skill("0", Wait("0.2"), Hit(1));
        var enemy = arena.Data.EnemyTeamData.Entities[0];
        enemy.RegularAttackSkillId = "slow";
        enemy.StatData.Stats.Add(new StatPair(StatType.AttackSpeed, 500));

        arena.Run(100);

        Assert.Equal(2, arena.Timed<SkillUsedEvent>().First(use => use.Message.Entity.ID == "E1").Tick);
        // E1 starts its skill in tick 2 and would strike in tick 8, but the lock comes in tick 4.
        // The unlock follows 2 seconds later, and only then can a new use run its 0.2 s and
        // strike. P1 deals no damage here, so the first blow is E1's.
        Assert.InRange(arena.Blows.First().Tick, 70, 90);

        static string Timer(string operation) => $"{{'type':'AttackTimerOperation','target':'Focus','operation':'{operation}'}}";
    }

    /// <summary>
    /// The shared ID and the type Debuff are what the status filters and the BlockStatusHandler
    /// look for. The members follow a comma, so they must not be empty or begin with one.
    /// </summary>
    private static string Add(string members, string type = "GenericStatus") =>
        $"{{'type':'AddStatus','target':'Focus','status':{{'type':'{type}','ID':'hex','statusType':'Debuff',{members}}}}}";

    /// <summary>
    /// The token names the parameter through which RemoveModifier can later find this handler, as
    /// the one called half shows.
    /// </summary>
    private static string Handler(string members, string token = "token") =>
        $"{{'type':'AddEntityHandler','target':'Focus','handler':{{{members}}},'handlerToken':'{token}'}}";
}
