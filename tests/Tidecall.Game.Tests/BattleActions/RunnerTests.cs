/*
 * Tests how a run moves through a graph: branching, joining, looping, failing, being stopped, and
 * passing values through parameters and sub-graphs. Graphs are put together with Builder and Chain
 * or as scripts, started with Play and driven by the host clock. Mark steps append to Seen, whose
 * order tells which path was taken and when. Runs end as successful tasks here even when a node
 * fails or the manager stops them, so failures are looked for in the host's problem log.
 */
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Tests.BattleActions;

public sealed class RunnerTests : ActionFixture
{
    [Fact]
    public void Branches_run_side_by_side_and_a_join_waits_for_both()
    {
        var (graph, start, join) = (Builder(), new NOPNode(), new WaitOnAllInputsNode());
        // Both chains name the same start and join objects, which makes them two branches of one
        // graph. The marks come at 0.5 s and 1 s, and "joined" appears once, after the slower one.
        graph.Chain(start, new DelayNode { Delay = 1 }, Mark("slow"), join, Mark("joined"));
        graph.Chain(start, new DelayNode { Delay = 0.5f }, Mark("quick"), join);

        var run = Play(graph);
        Host.Run(0.9f);
        Assert.Equal(["quick"], Seen);
        Host.Run(0.15f);
        Assert.Equal(["quick", "slow", "joined"], Seen);
        Assert.True(run.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_step_that_is_over_at_once_does_not_end_the_run_before_its_neighbour_has_gone_on()
    {
        var (graph, start) = (Builder(), new NOPNode());
        // This branch finishes at once. If the run closed as soon as no step was pending, the
        // second branch would be lost before its delay had begun.
        graph.Chain(start, Mark("at once"));
        graph.Chain(start, new NOPNode(), new DelayNode { Delay = 1 }, Mark("late"));

        var run = Play(graph);
        Assert.False(run.IsCompleted);
        Actions.Manager.StopAllGraphs();
        Assert.True(run.IsCompletedSuccessfully);
        Host.Run(2);
        Assert.Equal(["at once"], Seen);
        // A run without any waiting step is already complete when Play returns.
        Assert.True(Play(script => script.Then(new NOPNode())).IsCompletedSuccessfully);
    }

    [Fact]
    public void A_failing_node_ends_its_run_and_its_other_branches_with_one_log_line()
    {
        var (graph, start) = (Builder(), new NOPNode());
        // SetScaleNode has no object to scale, so it throws at 0.1 s, while the other branch still
        // waits on its spawned instance.
        graph.Chain(start, new DelayNode { Delay = 0.1f }, new SetScaleNode(), Mark("after"));
        graph.Chain(start, new SpawnAssetNode { AssetToSpawn = Template() }, Mark("beside"));

        var run = Play(graph);
        Host.Run(0.2f);
        Assert.True(run.IsCompletedSuccessfully);
        // Ending the run also takes back what its other branch had spawned.
        Assert.Empty(Actions.Spawned);
        Host.Run(2);
        Assert.Empty(Seen);
        Assert.Contains("Missing sceneObject!", Assert.Single(Host.Problems).Text);
    }

    [Fact]
    public void A_run_whose_fighter_is_taken_away_ends_quietly()
    {
        var run = Play(script => script.Wait(0.1f).Note(Who.Target.Water, out _).Then(Mark("after")));
        // Destroyed during the 0.1 s wait, so the next step looks for a part of a fighter that is
        // gone. That ends the run without a log line, unlike the missing input above.
        Target.Destroy();
        Host.Finish(run);
        Assert.Empty(Seen);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(5, "five")]
    [InlineData(7, "three")]
    public void A_conditional_takes_the_branch_of_its_value_or_else_the_first(int value, string taken)
    {
        var (graph, fork) = (Builder(), new NumberConditionalNode { Values = [3, 5], ConditionalValue = value });
        // Output ports are named by the index of a value, not by the value: 5 is at index 1 and
        // leads to "five", and 7 is not listed and falls back to index 0, "three".
        foreach (var (index, label) in new[] { "three", "five" }.Index())
            graph.Connect(graph.Port(fork, "Out", NumberConditionalNode.PortOf(index)), graph.Port(Mark(label), "In"));

        Play(graph);
        Assert.Equal([taken], Seen);
    }

    [Fact]
    public void A_loop_takes_one_target_after_the_other_and_runs_of_one_graph_keep_their_own_values()
    {
        var graph = ActionScript.Write("loop", script => script
            .Each(each => script.Wait(0.5f).Then(Mark(0), ("Input", Value.Of(() => new GetNameNode(), ("SceneObject", each.Entity)))))
            .Then(Mark("done")));

        Actions.Play(graph, Caster, Target, Caster);
        Host.Run(0.2f);
        Actions.Play(graph, Caster, Host.Add(new SceneObject("Other")));
        Host.Run(1.2f);
        // The first run marks Target at 0.5 s and Caster at 1 s. The second starts at 0.2 s and
        // marks Other at 0.7 s, in the middle of the first one's loop. Loop state kept in the
        // shared graph would mix up these names.
        Assert.Equal(["Target", "Other", "done", "Caster", "done"], Seen);
    }

    [Fact]
    public void A_sub_graph_gets_its_inputs_and_defaults_and_hands_back_its_outputs()
    {
        BattleActionParameter Number(string name, string? byDefault = null) =>
            new(name, typeof(float)) { IsExposed = true, DefaultValue = byDefault };
        var (a, b, c, sum) = (Number("a", "100"), Number("b"), Number("c", "0.5"), Number("sum"));
        var (inner, first, second) = (Builder(a, b, c, sum), new AddFloats(), new AddFloats());
        inner.Read<ReadParameterNode>(a, inner.Port(first, "A"));
        inner.Read<ReadParameterNode>(b, inner.Port(first, "B"));
        inner.Connect(first, "Value", second, "A");
        inner.Read<ReadParameterNode>(c, inner.Port(second, "B"));
        inner.Write<WriteParameterNode>(inner.Port(second, "Value"), sum);
        // Makes the sub-graph take time, so the outer graph has to wait for it before the probe
        // reads the output.
        inner.Add(new DelayNode { Delay = 0.1f });

        var (outer, call, probe) = (Builder(), new SubGraphNode { Graph = inner.Build() }, Mark());
        outer.Chain(call, probe);
        outer.Connect(outer.Port(new FloatValueNode { Source = 2 }, "Value"), outer.Port(call, "Inputs", "a"));
        outer.Connect(outer.Port(new FloatValueNode { Source = 30 }, "Value"), outer.Port(call, "Inputs", "b"));
        outer.Connect(call, "Outputs", probe, "Input");

        Host.Finish(Play(outer));
        // a is handed in as 2 and beats its default of 100, b is 30, and c falls back to 0.5: 2 +
        // 30 + 0.5 = 32.5.
        Assert.Equal([32.5f], Seen);
    }

    [Fact]
    public void A_parameter_of_the_entity_outlives_the_run_and_is_not_reset_to_its_default()
    {
        // The default is text and is parsed into the parameter's type; it counts only while the
        // entity has no stored value.
        var count = new BattleActionParameter("count", typeof(int)) { Storage = StorageType.OwningEntity, DefaultValue = "10" };
        var (builder, next, probe) = (Builder(count), new AddIntegers { B = 1 }, Mark());
        builder.Read<ReadParameterNode>(count, builder.Port(next, "A"));
        builder.Write<WriteParameterNode>(builder.Port(next, "Value"), count);
        builder.Read<ReadParameterNode>(count, builder.Port(probe, "Input"));
        var (graph, storage) = (builder.Build(), new SceneObjectStorage());

        foreach (var source in new[] { Caster, Caster, Target })
            Actions.Manager.StartGraph(graph, new SceneActionContext { Source = source, Storage = storage });
        // The three runs share one storage, which keeps values apart by source. Caster goes from
        // 10 to 11 and then to 12, while Target starts from the default again and gets 11.
        Assert.Equal([11, 12, 11], Seen);
    }
}
