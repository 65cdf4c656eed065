using static Tidecall.Battle.Tests.Arena;

namespace Tidecall.Battle.Tests;

public sealed class ActionTests
{
    private const string Attack = "{'type':'GetStat','entity':'Self','stat':'Attack','multiplier':1,'outParam':'x'}";
    private const string Block = "'type':'ApplyBlock','blockValue':0.3,'defender':'Focus','armorMultiplier':0.5,"
        + "'outBlockedParam':'a','outDamageBlockedParam':'b','outDamageParam':'x'";

    private const string Score = "'type':'CalculateOpposedStatsScore','attacker':'Focus','defender':'Self','defenderStat':'Attack',"
        + "'mp':0.5,'pwr':2,'a':100,'b':10,'c':20,'d':1,'baseValue':5,'outParam':'x'";

    /// <summary>Each leaves a number in x, which begins as the attacker's 7 points of attack.</summary>
    [Theory]
    [InlineData("{'type':'GetStat','entity':'Self','stat':1,'multiplier':1.5,'outParam':'x'}", 10)]
    [InlineData("{'type':'Engine::Calculate','operation':'Divide','inputA':'x','inputB':2,'outParam':'x'}", 4)]
    [InlineData("{'type':'Calculate','operation':'Subtract','inputA':'x','inputB':4.5,'outParam':'x'}", 2)]
    [InlineData("{'type':'Calculate','operation':'Multiply','inputA':'0.07','inputB':100,'outParam':'x'}", 7)]
    [InlineData("{'type':'SetParameter','input':12.0,'output':'x'}", 12)]
    [InlineData("{" + Block + ",'blockChance':0,'inDamageParam':100}", 90)]
    [InlineData("{" + Block + ",'blockChance':1,'inDamageParam':100}", 60)]
    [InlineData("{" + Block + ",'blockChance':1,'inDamageParam':5}", 0)]
    [InlineData("{" + Score + ",'attackerStat':'Armor'}", 34)]
    [InlineData("{" + Score + ",'attackerStat':'Attack'}", 5)]
    public void ValuesFlowThroughParameters(string action, int damage)
    {
        var arena = Duel(Attack, action, Hit("x")).Run(2);

        Assert.Equal([damage], arena.Damage);
        Assert.Equal(damage > 0, arena.All<DamageDealtEvent>().Single().IsHit);
        Assert.Empty(arena.Lines);
    }

    [Theory]
    [InlineData("0", 1)]
    [InlineData("0.1", 3)]
    [InlineData("0.2", 7)]
    [InlineData("0.5", 16)]
    [InlineData("1", 31)]
    [InlineData("2", 60)]
    [InlineData("5", 151)]
    public void DelaysCountRoundedTicks(string seconds, int ticks)
    {
        var delayed = $"{{'type':'DelayedAction','delay':{seconds},'actionName':{EngineJsonWriter.Serialize(Json(Hit(1)))}}}";

        // The tick in which a skill starts is also its first.
        Assert.Equal([(1 + ticks, 1)], Duel(Wait(seconds), Hit(1)).Run(200).Blows);
        Assert.Equal([(1 + ticks, 1)], Duel(delayed).Run(200).Blows);
    }

    [Fact]
    public void ALoopOverAnInstantBodyRunsOnceFirstAndInFullLater()
    {
        var arena = Duel($"{{'type':'For','loops':3,'loopAction':{Container(Hit(1))}}}");
        arena.Data.SkillsData["once"].ExposedParameters["AttackSpeed"] = "1";

        Assert.Equal([1, 3, 3], arena.Run(120).Blows.CountBy(blow => blow.Tick).Select(use => use.Value).Take(3));
    }

    [Fact]
    public void ALoopLeavesATickBetweenPassesAndSkipsTheRestOfOne()
    {
        var skip = "{'type':'SkipIterationIf','condition':true}";
        var arena = Duel($"{{'type':'For','loops':3,'loopAction':{Container(Wait("0.1"), Hit(1), skip, Hit(9))}}}", Hit(2));

        Assert.Equal([(4, 1), (8, 1), (12, 1), (13, 2)], arena.Run(30).Blows);
    }

    [Fact]
    public void ASandboxSeesOnlyWhatItIsGiven()
    {
        var arena = Duel(Attack,
            "{'type':'ActionContainer','sandboxed':true,'actionObjects':['Shared'],"
            + "'sandboxedInputs':{'x':'a','3':'b'},'sandboxedOutputs':{'sum':'y'}}",
            Hit("y"), Hit("sum"));
        var sum = "{'type':'Calculate','inputA':'a','inputB':'b','outParam':'sum'}";
        arena.Data.SharedActionsData["Shared"] = Skill("0", sum, Hit("x"), Hit("Own"));
        arena.Data.SharedActionsData["Shared"].DefaultValues["Own"] = "5";

        Assert.Equal([0, 5, 10, 0], arena.Run(2).Damage);
    }

    [Theory]
    [InlineData("'sortList':[{'type':'HPSorter'}]", "E3 E2 E1")]
    [InlineData("'sortList':[{'type':'HPSorter','OperationMode':'Ratio'}],'count':1", "E1")]
    [InlineData("'sortList':[{'type':'DistanceSorter'}],'sortDescending':true", "E1 E2 E3")]
    [InlineData("'sortList':[{'type':'SlotSorter','Slot':'Ranged'},{'type':'HPSorter'}]", "E2 E3 E1")]
    [InlineData("'filterList':[{'type':'EntitySlotFilter','SlotType':'Ranged'}]", "E2")]
    [InlineData("'filterList':[{'type':'EntitySlotFilter','SlotType':'Boss'}]", "")]
    [InlineData("'filterList':[{'type':'EntitySlotFilter','SlotType':'Boss'}],'forceObjects':true", "E1 E2 E3")]
    public void SelectorsFilterAndSort(string members, string expected)
    {
        var hitEach = $"{{'type':'ForEach','data':'list','item':'each','loopAction':{Container(Hit(1, "each"))}}}";
        var arena = Crowd(Hit(20), Select(members), hitEach);

        Assert.Equal(expected, string.Join(' ', arena.All<DamageDealtEvent>().Skip(1).Select(blow => blow.DefenderID)));
    }

    [Fact]
    public void ARandomSorterDrawsOnceForEveryCandidate()
    {
        // Five entities draw their timers, three candidates their keys; the next draw then decides both rolls' bounds.
        var random = new FastRandom(1);
        var draws = Enumerable.Range(0, 10).Select(_ => random.NextDouble()).ToArray();
        var arena = Crowd(Select("'sortList':[{'type':'RandomEntitySorter'}],'count':1"),
            "{'type':'StartBASMultiAction','targets':'list'}", Roll(draws[8]), Hit("roll"), Roll(Math.BitDecrement(draws[9])), Hit("roll"));

        var lowest = Array.IndexOf(draws, draws[5..8].Min()) - 4;
        Assert.Equal([$"E{lowest}"], arena.All<IBASEvent>().Single().TargetIDs);
        Assert.Equal([1, 0], arena.Damage);

        static string Roll(double chance) =>
            FormattableString.Invariant($"{{'type':'GetRandomBool','trueProb':{chance},'outParam':'roll'}}");
    }

    [Fact]
    public void VisualActionsGetValuesOfListedTypesOnly()
    {
        var arena = Duel(Attack, """
            {'type':'StartBASAction','attacker':'Self','visualActionID':'a/b','parameters':[
              {'paramType':'System.Double, mscorlib','value':'\'x\'','paramName':'Power'},
              {'paramType':'string','value':'\'x\'','paramName':'Text'},
              {'paramType':'Vector2','value':'{\'X\':1,\'Y\':2}','paramName':'Way'},
              {'paramType':'int','value':'\'nowhere\'','paramName':'Lost'},
              {'paramType':'System.IO.FileInfo','value':'\'x\'','paramName':'File'}]}
            """).Run(2);

        var visual = arena.All<IBASEvent>().Single();
        Assert.Equal([(7.0, "Power"), ("x", "Text"), (new Vector2(1, 2), "Way")],
            visual.Parameters.Select(parameter => (parameter.Value, parameter.ParamName)));
        Assert.Equal([null], visual.TargetIDs);
        Assert.Equal(2, arena.Lines.Count);
    }

    [Fact]
    public void SpecialSkillsTakeTurnsAndObserversFollow()
    {
        var arena = Duel();
        arena.Data.SkillsData["once"].ExposedParameters["AttackSpeed"] = "0.5";
        foreach (var (id, energy) in new[] { ("A", "2"), ("B", "3") })
        {
            arena.Data.SkillsData[id] = Skill("0.5", Hit("Power"));
            arena.Data.SkillsData[id].DefaultValues = new() { ["RequiredEnergyPoints"] = energy, ["Power"] = "1" };
            arena.Data.SkillsData[id].OverwrittenParameters["Power"] = id == "A" ? "4" : "";
        }

        arena.Data.PlayerTeamData.Entities[0].SkillsIds = ["A", "unknown", "B"];
        var gauge = new Gauge();
        arena.Run(0).Engine.SubscribeEntityObserver(gauge);
        arena.Run(200);

        var uses = arena.All<SkillUsedEvent>().Take(10).Select(use => use.IsRegularAttack ? "R" : use.Skill.ID);
        Assert.Equal("RRARRRBRRA", string.Concat(uses));
        Assert.Equal([4, 1, 4], arena.Damage.Take(3));
        Assert.StartsWith("max100 hp100 #0 /2 0 1 2 #1 /3 0 1 2 3 #0 /2 0", string.Join(' ', gauge.Calls));
    }

    [Fact]
    public void WhatIsWrittenReadsBackTheSame()
    {
        var text = Json("""{'type':'SelectSingleEntity','sortList':[{'type':'HPSorter','OperationMode':0}],'ID':'pick','value':'x'}""");
        Assert.Equal(text, EngineJsonWriter.Serialize(new EngineJson(null).Deserialize<ActionBase>(text)));
    }

    [Theory]
    [InlineData("1,000", 1000)]
    [InlineData("1.5", -7)]
    [InlineData(-2.9, -2)]
    [InlineData(1e20, int.MaxValue)]
    [InlineData(double.PositiveInfinity, int.MinValue)]
    [InlineData(double.NaN, 0)]
    public void ParametersAreTruncatedToWholeNumbers(object value, int expected) =>
        Assert.Equal(expected, new ParameterSet(new() { ["x"] = value }).GetAsInt("x", -7));

    private static string Select(string members) =>
        $"{{'type':'SelectMultipleEntities','objectList':[{{'type':'EnemiesObjectProvider'}}],{members},'value':'list'}}";

    private static Arena Crowd(params string[] actions)
    {
        var arena = Duel(actions);
        arena.Add("E2", 70).SlotType = SlotType.Ranged;
        arena.Add("E3", 60);
        arena.Add("E4", 0);
        return arena.Run(3);
    }

    private sealed class Gauge : IEntityHealthObserver, IEntityEnergyObserver
    {
        public string EntityID => "P1";
        public List<string> Calls { get; } = [];

        public void OnMaxHPModified(int maxHP) => Calls.Add($"max{maxHP}");

        public void OnHPModified(int hp) => Calls.Add($"hp{hp}");

        public void OnMaxEnergyModified(int maxEnergy) => Calls.Add($"/{maxEnergy}");

        public void OnEnergyModified(int energy) => Calls.Add($"{energy}");

        public void OnSkillIndexChanged(int skillIndex) => Calls.Add($"#{skillIndex}");
    }
}
