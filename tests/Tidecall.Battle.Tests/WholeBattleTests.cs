using static Tidecall.Battle.Tests.Arena;

namespace Tidecall.Battle.Tests;

public sealed class WholeBattleTests
{
    private const int HashOfTwoOnTwo = 177226400;

    [Fact]
    public void ADuelGivesTheKnownHash()
    {
        var arena = new Arena(12345);
        arena.Data.SkillsData["p"] = Skill("1.00", Hit(10));
        arena.Data.SkillsData["e"] = Skill("1.50", Hit(8));
        arena.Add("P1", 100, "p");
        arena.Add("E1", 60, "e");

        arena.Run(200);

        Assert.Equal([27, 36, 55, 76, 83, 108, 118, 138, 160, 166], arena.Blows.Select(blow => blow.Tick));
        Assert.Equal((BattleOutcome.PlayerWin, 5.5333333333333234), (arena.Engine.Outcome, arena.Engine.Duration));
        Assert.Equal(2131871825, arena.Engine.GetTelemetryHash());
        Assert.Equal(["P1 dealt 10 total damage to E1. Defender was killed.", "Player won the battle after 5.53s."],
            arena.Engine.GetFullTelemetry().TakeLast(2));
    }

    [Fact]
    public void TwoOnTwoWithRollsAndSpecialsGivesTheKnownHash()
    {
        var arena = TwoOnTwo().Run(200);

        Assert.Equal(HashOfTwoOnTwo, arena.Engine.GetTelemetryHash());
        Assert.Equal((5.466666666666657, 22, (2, 13)), (arena.Engine.Duration, arena.Blows.Count(), arena.Blows.First()));
        Assert.Equal("Enemy1 dealt 13 total damage to Player1. 25 is base damage. Defender blocked 12 damage. Defender has 207 HP now.",
            arena.Engine.GetFullTelemetry()[1]);
        Assert.Empty(arena.Lines);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(0.1)]
    [InlineData(3.7)]
    public void JoiningLateAndPausingChangeNothing(double missed)
    {
        var arena = TwoOnTwo();
        var engine = arena.Engine;
        arena.Data.PlayerTeamData.Entities.Reverse();
        engine.StartBattle(arena.Data, unpause: false);
        Assert.Empty(arena.Events);

        engine.FastForwardBattle(missed, autoUnpause: true);
        for (var frame = 0; engine.IsBattleStarted; frame++)
        {
            engine.OnTick(0.007 * (frame % 13));
            engine.PauseBattle();
            engine.OnTick(5);
            engine.UnpauseBattle();
        }

        Assert.Equal(HashOfTwoOnTwo, engine.GetTelemetryHash());
        Assert.Single(arena.All<StartBattleEvent>());

        engine.StartBattle(arena.Data, unpause: true);
        engine.FastForwardBattle(0, autoUnpause: false);
        Assert.Equal(HashOfTwoOnTwo, engine.GetTelemetryHash());
    }

    [Theory]
    [InlineData(false, 0.1, 3)]
    [InlineData(true, 0.1, 3)]
    [InlineData(true, (double)0.1f, 4)]
    public void TimeBecomesWholeTicks(bool fastForward, double seconds, int ticks)
    {
        var engine = Duel().Run(0).Engine;

        if (fastForward)
            engine.FastForwardBattle(seconds, autoUnpause: true);
        else
            engine.OnTick(seconds);

        Assert.Equal(ticks, engine.Duration * 30, 1e-9);
    }

    [Fact]
    public void ABattleThatNobodyWinsExpires()
    {
        var arena = Duel(Hit(10));
        arena.Data.PlayerTeamData.Entities[0].ID = "A";
        arena.Data.EnemyTeamData.Entities[0].ID = "B";

        Assert.Equal(-1417255048, arena.Run(8999).Engine.GetTelemetryHash());
        Assert.True(arena.Engine.IsBattleStarted);
        arena.Run(1);

        Assert.Equal((BattleOutcome.Expired, 300.000000000023), (arena.Engine.Outcome, arena.Engine.Duration));
        Assert.Equal(1602485931, arena.Engine.GetTelemetryHash());
        Assert.Equal(default, arena.Engine.GetEntityPosition("A"));
    }

    [Fact]
    public void WhenBothSidesFallThePlayerHasLost() =>
        Assert.Equal(BattleOutcome.PlayerLoss, Duel(Hit(100), Hit(100, "Self")).Run(2).Engine.Outcome);

    [Theory]
    [InlineData(0, new[] { 0.1272778082638979, 0.23868940630927682, 0.4355649743229151, 0.896547231823206 })]
    [InlineData(-1, new[] { 0.12727789394557476 })]
    [InlineData(123456789, new[] { 0.5752246174961329, 0.5578330233693123, 0.8606798220425844, 0.3371660732664168 })]
    public void TheGeneratorGivesTheKnownDraws(int seed, double[] draws)
    {
        var random = new FastRandom(seed);
        Assert.Equal(draws, draws.Select(_ => random.NextDouble()).ToArray());
    }

    [Fact]
    public void ThePowerAgreesWithTheLibraryToTheLastDigitOrSo()
    {
        double[] exponents = [0, 1, 2, 3, 0.5, 0.8, 1.37, -1, -0.3, 12.25, 400, -400, double.PositiveInfinity, double.NaN];
        foreach (var number in (int[])[-3, -1, 0, 1, 2, 7, 10, 144, 99991])
        {
            foreach (var exponent in exponents)
            {
                var (ours, theirs) = (ExactMath.Pow(number, exponent), Math.Pow(number, exponent));
                Assert.True(ours.Equals(theirs) || Math.Abs(ours / theirs - 1) < 3e-16, $"{number}^{exponent}: {ours}, not {theirs}");
            }
        }

        Assert.Equal(12, ExactMath.Pow(144, 0.5));
    }

    [Fact]
    public void TicksBetweenBlowsAllocateNothing()
    {
        var status = $"{{'type':'GenericStatus','onExecute':{Container(Wait("99"))}}}";
        var arena = Duel($"{{'type':'AddStatus','target':'Focus','status':{status}}}");
        arena.Data.EnemyTeamData.Entities[0].MoveBehaviourJSON = Json("{'type':'BoidsMove'}");
        arena.Run(10);

        var before = GC.GetAllocatedBytesForCurrentThread();
        arena.Run(300);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void OnANewEngineASkillUseAllocatesOnlyWhatListenersMayKeep()
    {
        const int Uses = 20, SkillAndEvents = 320;
        var select = "{'type':'SelectSingleEntity','objectList':[{'type':'EnemiesObjectProvider'}],"
            + "'sortList':[{'type':'HPSorter'}],'value':'weakest'}";
        var arena = new Arena();
        arena.Data.SkillsData["strike"] = Skill("1", [select, Wait("0.1"), .. Strike(1)]);
        arena.Add("P1", 100, "strike", attack: 30);
        arena.Add("E1", 100_000);
        var engine = new BattleManagerCore(arena, TelemetryType.Hash);
        engine.StartBattle(arena.Data, unpause: true);
        engine.FastForwardBattle(5, autoUnpause: true);
        var (hash, before) = (engine.GetTelemetryHash(), GC.GetAllocatedBytesForCurrentThread());

        engine.FastForwardBattle(Uses * 0.9, autoUnpause: true);

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, Uses * SkillAndEvents);
        Assert.NotEqual(hash, engine.GetTelemetryHash());
    }

    [Fact]
    public void AReusedActionForgetsItsLastRun()
    {
        // A loop that has never run makes one pass, a used one all three; the prototype, behind the long wait, never runs.
        var loop = $"{{'type':'For','loops':'3','loopAction':{Container(Hit(1))}}}";
        var arena = new Arena();
        arena.Data.SkillsData["hold"] = Skill("0", Wait("99"), loop);
        arena.Data.SkillsData["loop"] = Skill("1", Wait("0.1"), loop);
        arena.Add("P1", 100, "hold").StatData.Stats.Add(new StatPair(StatType.AttackSpeed, 1_000_000));
        arena.Add("E1", 100, "loop");

        var uses = arena.Run(150).All<SkillUsedEvent>().Count(use => use.Skill is { ID: "loop", Finished: true });

        Assert.InRange(uses, 4, 6);
        Assert.Equal(uses, arena.Damage.Count());
    }

    [Fact]
    public void AReceiverMayStartTheNextBattleWithoutSpoilingTheEventForOthers()
    {
        var fromABlow = Duel(Hit(7), Hit(8)).Run(0);
        var fromTheEnd = Duel(Hit(100)).Run(0);
        fromABlow.Engine.SubscribeMessageListener(new Restarter<DamageDealtEvent>(fromABlow));
        fromTheEnd.Engine.SubscribeMessageListener(new Restarter<EndBattleEvent>(fromTheEnd));

        Assert.Equal([7, 8], fromABlow.Run(2).Damage);
        Assert.Equal(BattleOutcome.PlayerWin, fromTheEnd.Run(2).All<EndBattleEvent>().Single().Outcome);
        Assert.Empty(fromABlow.Lines);
        Assert.True(fromTheEnd.Engine.IsBattleStarted);
    }

    private static Arena TwoOnTwo()
    {
        var arena = new Arena(987654321);
        arena.Data.PlayerTeamData = Line(4, -4);
        arena.Data.EnemyTeamData = Line(4, 4);
        arena.Data.SkillsData["strike"] = Skill("1.00", Strike(1));
        arena.Data.SkillsData["special"] = Skill("1.50", Strike(2));
        arena.Data.SkillsData["special"].ExposedParameters["RequiredEnergyPoints"] = "2";
        arena.Add("Player1", 220, "strike", 30, 50).SkillsIds = ["special"];
        arena.Add("Player2", 160, "strike", 40, 20).SkillsIds = ["special"];
        arena.Add("Enemy1", 200, "strike", 25, 30);
        arena.Add("Enemy2", 200, "strike", 25, 30);
        return arena;
    }

    private static string[] Strike(int multiplier) =>
    [
        $"{{'type':'GetStat','entity':'Self','stat':'Attack','multiplier':'{multiplier}','outParam':'dmg0'}}",
        """
        {'type':'ApplyCriticalHit','critChance':'0.25','critDmgBonus':'0.5','inDamageParam':'dmg0',
         'outCriticalHitParam':'wasCrit','outCriticalDamageParam':'critDmg','outDamageParam':'dmg1'}
        """,
        """
        {'type':'ApplyBlock','blockChance':'0.2','blockValue':'0.3','defender':'Focus','inDamageParam':'dmg1','armorMultiplier':'0.1',
         'outBlockedParam':'wasBlk','outDamageBlockedParam':'blk','outDamageParam':'dmg2'}
        """,
        Hit("dmg2", more: ",'isCriticalHit':'wasCrit','isBlocked':'wasBlk','criticalHitDamage':'critDmg','blockedDamage':'blk'"),
    ];

    private sealed class Restarter<T>(Arena arena) : IMessageReceiver<T>
    {
        public MessageAction OnMessageReceived(T message, bool consumed)
        {
            arena.Engine.StartBattle(arena.Data, unpause: true);
            return MessageAction.Ignored;
        }
    }
}
