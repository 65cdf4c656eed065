/*
 * Builds skill graphs from nodes, compiles them with SkillGraphParser and checks the action
 * sequences that come out. The largest test fights with a compiled graph and with the same skill
 * written as a script, and compares the telemetry hashes of the two fights. Volley and Power build
 * that graph and the shared graph it calls, and FightWith puts both into a battle with a fixed
 * seed. The other tests look at generated names, at the JSON keys of the nodes, at graphs that
 * must be refused and at the parsing of resource entries.
 */
using System.Text.Json.Nodes;
using Tidecall.Battle;
using Tidecall.Content.Combat;
using Tidecall.Game.Bundles;
using Tidecall.Game.SkillAuthoring;

namespace Tidecall.Game.Tests;

public sealed class SkillGraphTests
{
    private static readonly GraphParameter Self = new("Self", typeof(Entity)), Owner = new("Owner", typeof(Entity));
    private static readonly GraphParameter Multiplier = new("Multiplier", typeof(double)) { IsExposed = true, DefaultValue = "1.2" };

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each test starts with an empty
    /// graph. RequiredEnergyPoints and the exposed Multiplier both turn up in the compiled
    /// ExposedParameters.
    /// </summary>
    private readonly GraphBuilder<SkillGraph> skill = new(new SkillGraph { RequiredEnergyPoints = 1, GraphParameters = [Multiplier] });

    [Fact]
    public void ACompiledGraphFightsLikeTheSameSkillWrittenByHand()
    {
        // Has to match Volley step by step. The GetStat stands directly in the loop here, where
        // the graph calls the shared Power graph.
        var byHand = new Script()
            .Run(Targets.RandomFoes(2).Selector("foes"))
            .Delay(0.5)
            .ForEach("foes", "foe", each => each
                .GetStat("Self", StatType.Attack, "Multiplier", "power")
                .Do("ApplyCriticalHit", new
                {
                    critChance = 0.5, critDmgBonus = 0.6, inDamageParam = "power",
                    outCriticalHitParam = "isCrit", outCriticalDamageParam = "extra", outDamageParam = "total",
                })
                .Do("DealDamage", new { attacker = "Self", defender = "foe", damage = "total", isHit = true, isCriticalHit = "isCrit" })
                .Do("AddStatus", new
                {
                    target = "foe",
                    status = Script.Object("GenericStatus", new
                    {
                        ID = "bare",
                        mergeStrategy = Script.Object("NoMerge"),
                        onStart = each.Container(start => start.Do("AddEntityHandler", new
                        {
                            target = "Owner", handler = Script.Object("DamageHandler", new { multiplier = 1.5 }), handlerToken = "token",
                        })),
                        onExecute = each.Container(execute => execute.Delay(2)),
                        onEnd = each.Container(end => end.Do("RemoveModifier", new { modifierToken = "token" })),
                    }),
                }))
            .Compile();
        byHand.ExposedParameters = new() { ["Multiplier"] = "1.2", ["RequiredEnergyPoints"] = "1" };

        var shared = Power();
        // The graph is written and read back before it is compiled, so whatever the content format
        // lost would show up in the fight.
        var compiled = SkillGraphParser.Parse(Reloaded(Volley(shared)));
        var fight = FightWith(compiled, SkillGraphParser.Parse(shared));

        Assert.Empty(fight.Lines);
        Assert.Equal(byHand.ExposedParameters, compiled.ExposedParameters);
        // The script gets an empty shared sequence, since it never calls one. Equal hashes mean
        // that both fights ran alike.
        Assert.Equal(FightWith(byHand, new()).Engine.GetTelemetryHash(), fight.Engine.GetTelemetryHash());
        // The counter-check: with an empty Power the same compiled skill must fight differently.
        // This shows that the shared graph has an effect and that the hash notices it.
        Assert.NotEqual(FightWith(compiled, new()).Engine.GetTelemetryHash(), fight.Engine.GetTelemetryHash());
    }

    [Fact]
    public void OutputsGetGeneratedNamesAndOnlyTheFirstChainCounts()
    {
        var (stat, blow) = (new GetStatNode { Stat = StatType.Attack, CustomName = "might" }, new DealDamageNode());
        var builder = new GraphBuilder<SkillGraph>(new SkillGraph { AttackSpeed = 1.5f });
        // Both chains leave the same node. Only the first is followed, so the delay is left out,
        // as is the HealNode, which nothing leads to.
        builder.Chain(stat, blow);
        builder.Chain(stat, new DelayNode());
        builder.Add(new HealNode());
        Read(builder, Owner, stat, nameof(stat.Entity));
        builder.Connect(stat, nameof(stat.OutParam), blow, nameof(blow.Damage));

        var data = SkillGraphParser.Parse(builder.Build());

        // The custom name becomes the ID, and a connected parameter is written by its name. The
        // output gets a generated name made of its type, its port and a number.
        Assert.Equal(
            """{"type":"GetStat","ID":"might","entity":"Owner","stat":1,"bonusValue":0,"multiplier":1,"applyModifiers":true,"""
            + "\"outParam\":\"Int32outParam0\"}",
            JsonNode.Parse(data.Actions[0])!.ToJsonString());
        // The damage input carries the very name that GetStat writes to; this is how a value
        // passes from one action to the next.
        Assert.Equal((2, "Int32outParam0"), (data.Actions.Count, (string?)JsonNode.Parse(data.Actions[1])!["damage"]));
        Assert.Equal("1.50", data.ExposedParameters["AttackSpeed"]);
    }

    [Fact]
    public void EveryNodeCompilesToKeysThatTheSimulationBinds()
    {
        var kinds = typeof(SkillGraph).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(RPGEngineActionBaseNode)))
            .Except([typeof(SharedSkillGraphNode), typeof(FrenzyStatusNode), typeof(FrenzyEndedEventNode)]).ToList();

        // Keeps the check below from passing on too few types. A new action node must be counted
        // here or added to the exceptions above.
        Assert.Equal(32, kinds.Count);
        Assert.All(kinds, kind =>
        {
            var builder = new GraphBuilder<SkillGraph>(new SkillGraph { GraphParameters = [new GraphParameter("0", typeof(object))] });
            var node = builder.Add((BaseNode)Activator.CreateInstance(kind)!);
            // Wires up the inputs of reference type, so that they are written out as well. The
            // ports are copied to a list first, before any of them is connected.
            foreach (var port in node.InputPorts.Where(port => !port.FieldInfo.Type.IsValueType).ToList())
                builder.Read<ParameterOutputNode>(builder.Graph.GraphParameters[0], port);

            var text = SkillGraphParser.Parse(builder.Build()).Actions.Single();
            // Reads the text as the simulation does and writes it again: a key that was not bound
            // is missing from the second text.
            var understood = EngineJsonWriter.Serialize(new EngineJson(null).Deserialize<ActionBase>(text));

            // Compared in one direction only: the simulation may write further keys of its own.
            Assert.Empty(Keys(JsonNode.Parse(text)).Except(Keys(JsonNode.Parse(understood))));
        });

        // Collects the keys of nested objects in one flat list and leaves out members that are
        // arrays, with their names. {"a":{"b":1},"c":[2]} gives b and a.
        static IEnumerable<string> Keys(JsonNode? json) => json is JsonObject members
            ? members.Where(member => member.Value is not JsonArray).SelectMany(member => Keys(member.Value).Append(member.Key))
            : [];
    }

    [Fact]
    public void FaultyGraphsDoNotCompile()
    {
        var stat = new GetStatNode();
        var missing = new SharedSkillGraphNode();
        skill.Chain(new DelayNode(), missing, stat);
        // Nothing compiles until Build has been called on the builder; after it the same nodes
        // give two actions.
        Assert.Empty(SkillGraphParser.Parse(skill.Graph).Actions);

        Assert.Equal(2, SkillGraphParser.Parse(skill.Build()).Actions.Count);
        // The shared node without a graph is reported and skipped, while the delay before it and
        // the GetStat behind it remain.
        Assert.Equal(["SubGraph is null!"], missing.Messages);

        // Leads from the end of the chain back to its middle node. The delay's connection to that
        // input has to stay, or the chain would no longer reach the loop from its start.
        var loop = skill.Graph.Connect(skill.Port(missing, "In"), skill.Port(stat, "Out"), autoDisconnectInputs: false);
        Assert.Contains("leads back", Assert.Throws<InvalidOperationException>(() => SkillGraphParser.Parse(skill.Graph)).Message);

        // The loop has to go first, or the next call to Parse would fail on it again and not on
        // the relay.
        skill.Graph.Disconnect(loop);
        // The relay has no input of its own, so there is no value that the Entity port could stand
        // for.
        skill.Connect(new RelayNode(), "Output", stat, nameof(stat.Entity));
        Assert.StartsWith("Unexpected node input",
            Assert.Throws<InvalidOperationException>(() => SkillGraphParser.Parse(skill.Graph)).Message);
    }

    /// <summary>
    /// The first part is dropped from the address, so three filled parts give "bundle/asset". An
    /// empty middle part keeps its place but is not valid; with two or four parts both halves stay
    /// empty and only the slash is left.
    /// </summary>
    [Theory]
    [InlineData("battleActions/bundle/asset", "bundle/asset", true)]
    [InlineData("icons//asset", "/asset", false)]
    [InlineData("bundle/asset", "/", false)]
    [InlineData("a/b/c/d", "/", false)]
    public void ResourceEntriesHaveThreeParts(string text, string address, bool isValid) =>
        Assert.Equal((address, isValid), (new SkillBundleEntry(text).GetBundleString(), new SkillBundleEntry(text).IsValid));

    private static void Read<T>(GraphBuilder<T> builder, GraphParameter parameter, BaseNode node, string field) where T : BaseGraph =>
        builder.Read<ParameterOutputNode>(parameter, builder.Port(node, field));

    /// <summary>
    /// Reads the attack of Self, multiplied by the exposed Share, and gives it out as Power. It
    /// does what the script's GetStat does, except that the stat comes in through a value node and
    /// not from the field.
    /// </summary>
    private static SharedSkillGraph Power()
    {
        GraphParameter share = new("Share", typeof(double)) { IsExposed = true }, power = new("Power", typeof(int)) { IsExposed = true };
        var builder = new GraphBuilder<SharedSkillGraph>(new SharedSkillGraph { Name = "Power", GraphParameters = [share, power] });
        var stat = new GetStatNode();
        builder.Connect(new StatTypeValueNode { Value = StatType.Attack }, "Output", stat, nameof(stat.Stat));
        Read(builder, Self, stat, nameof(stat.Entity));
        Read(builder, share, stat, nameof(stat.Multiplier));
        builder.Write<ParameterInputNode>(builder.Port(stat, nameof(stat.OutParam)), power);
        return builder.Build();
    }

    private static SkillGraph Reloaded(SkillGraph graph) => (SkillGraph)ContentFile.Read(ContentFile.Write(graph));

    /// <summary>
    /// The seed and the line-up are the same in each call, so two fights can differ only through
    /// the sequences passed in.
    /// </summary>
    private static Fight FightWith(ActionSequenceData special, ActionSequenceData power)
    {
        var hero = HeroClasses.Harpooner;
        var entity = hero.Body.ToEntity("Hero", hero.Archetype, hero.BaseStats with { Health = 5000 }, [hero.Skills[0]]);
        var data = Skills.Battle([entity], Stages.All[0].Team, seed: 7);
        // Replaces the hero's one skill under its own id, after the battle data has been built
        // with the usual one.
        data.SkillsData[hero.Skills[0].Id] = new SkillContainer(special);
        // The key has to equal the name that Power gives its graph.
        data.SharedActionsData["Power"] = power;
        return new Fight(data);
    }

    /// <summary>
    /// Connects two kinds of ports: the Chain calls and the "In" ports set the order of execution,
    /// the rest carry values. The loop body hangs on LoopAction and not on the main chain, so it
    /// runs once for each chosen foe.
    /// </summary>
    private SkillGraph Volley(SharedSkillGraph shared)
    {
        var foes = new SelectMultipleEntitiesNode
        {
            Count = 2, ObjectList = [new EnemiesObjectProvider()], SortList = [new RandomEntitySorter()],
        };
        var each = new ForEachNode();
        var power = new SharedSkillGraphNode { Graph = shared };
        var critical = new ApplyCriticalHitNode { CritChance = 0.5, CritDmgBonus = 0.6 };
        var blow = new DealDamageNode { IsHit = true };
        var status = new GenericStatusNode { ID = "bare", MergeStrategy = new NoMerge() };
        var handler = new DamageHandlerNode { Multiplier = 1.5 };
        var removal = new RemoveModifierNode();

        skill.Chain(foes, new DelayNode { Seconds = 0.5 }, each);
        skill.Connect(foes, nameof(foes.Value), each, nameof(each.Data));
        skill.Connect(each, nameof(each.LoopAction), power, "In");
        skill.Chain(power, critical, blow, status);
        // The outer Multiplier goes in as the shared graph's Share, and its Power comes out as the
        // damage that the critical hit starts from.
        Read(skill, Multiplier, power, nameof(power.Inputs));
        skill.Connect(power, nameof(power.Outputs), critical, nameof(critical.InDamageParam));
        Read(skill, Self, blow, nameof(blow.Attacker));
        skill.Connect(each, nameof(each.Item), blow, nameof(blow.Defender));
        skill.Connect(critical, nameof(critical.OutDamageParam), blow, nameof(blow.Damage));
        skill.Connect(critical, nameof(critical.OutCriticalHitParam), blow, nameof(blow.IsCriticalHit));
        skill.Connect(each, nameof(each.Item), status, nameof(status.Target));
        // The status has three branches: the handler is added at the start, the delay of two
        // seconds gives its length, and the removal comes at the end.
        skill.Connect(status, nameof(status.OnStart), handler, "In");
        skill.Connect(status, nameof(status.OnExecute), new DelayNode { Seconds = 2 }, "In");
        skill.Connect(status, nameof(status.OnEnd), removal, "In");
        Read(skill, Owner, handler, nameof(handler.Target));
        // The token crosses from the start branch to the end branch, so what is removed is exactly
        // the handler that this status added.
        skill.Connect(handler, nameof(handler.HandlerToken), removal, nameof(removal.ModifierToken));
        return skill.Build();
    }
}
