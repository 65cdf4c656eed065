/*
 * Gives tests of battle actions a running host, launched actions, a caster and a target. A derived
 * test plays a graph, put together from nodes or written as a script, and places probes in it. All
 * probes add to the same list, so Seen shows what was reached and in which order.
 */
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;

namespace Tidecall.Game.Tests.BattleActions;

public abstract class ActionFixture : IDisposable
{
    protected ActionFixture()
    {
        // The initializer of Host has run by now, as property initializers come before the body of
        // the constructor.
        Actions = PracticeActions.Current.Launch(Host);
        (Caster, Target) = (Host.Add(new SceneObject("Caster")), Host.Add(new SceneObject("Target")));
    }

    protected TestHost Host { get; } = new();
    protected PracticeActions Actions { get; }
    protected SceneObject Caster { get; }
    protected SceneObject Target { get; }

    /// <summary>What the probes saw, in order.</summary>
    protected List<object?> Seen { get; } = [];

    protected string Problems => string.Join('\n', Host.Problems);

    public void Dispose() => Host.Dispose();

    protected static GraphBuilder<BattleActionGraph> Builder(params BattleActionParameter[] parameters) =>
        new(new BattleActionGraph { Name = "graph", GraphParameters = [.. parameters] });

    protected static BattleActionAsset Template(params Component[] parts)
    {
        var root = new SceneObject("Thing");
        Array.ForEach(parts, part => root.Add(part));
        // The asset is added after the parts, and it is the asset, not the root, that is returned.
        return root.Add(new BattleActionAsset());
    }

    protected Probe Mark(object? label = null) => new(Seen) { Input = label };

    protected Task Play(GraphBuilder<BattleActionGraph> builder) => Actions.Play(builder.Build(), Caster, Target);

    protected Task Play(Action<ActionScript> write) => Actions.Play(ActionScript.Write("graph", write), Caster, Target);

    protected sealed class Probe(List<object?> seen) : FlowNode
    {
        [Input, Authored] public object? Input { get; set; }

        /// <summary>
        /// Input is read when the action runs, not when the executor is made, so a connected value
        /// is seen as it is at that moment.
        /// </summary>
        public override IActionExecutor GetExecutor() => AtOnce(() => seen.Add(Input));
    }
}
