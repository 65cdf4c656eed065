using Tidecall.Game.App;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests;

/// <summary>Graphs of the tests' own, run by the whole game.</summary>
public sealed class TutorialGraphTests
{
    private static readonly SmItemReference Settings = new() { Name = SMItem.SMScreen.SettingsPage };

    [Fact]
    public void Steps_are_numbered_and_a_shared_node_is_made_once()
    {
        using var host = new TestHost();
        var (intro, second, trigger, relay) = (Step("intro"), Step(), new DelayedTriggerNode(), new RelayNode());
        var graph = Graph("numbered", intro, Log("a"), Log("b"), second, Step());
        graph.Connect(trigger, "Out", intro, nameof(intro.ListTriggerNodes));
        graph.Connect(trigger, "Out", relay, nameof(relay.Input));
        graph.Connect(new InstantTriggerNode(), "Out", relay, nameof(relay.Input));
        graph.Connect(relay, nameof(relay.Output), second, nameof(second.ListTriggerNodes));
        var made = new List<object>();

        var chain = new TutorialGraphParser(new EngineLogger()).Parse(graph.Build(), made.Add);

        Assert.Equal(["intro", "step #2", "step #3"], chain.Steps.Cast<GenericConditionalEvent>().Select(step => step.Id));
        Assert.Equal([typeof(DelayTrigger), typeof(InstantTrigger)], made.OfType<IConditionalTrigger>().Select(each => each.GetType()));
    }

    [Fact]
    public void A_broken_tutorial_is_left_out_and_a_failing_condition_is_not_valid()
    {
        var (back, end) = (Step(), Log("looped"));
        var circle = Graph("circle", Step(), back, end);
        circle.Graph.Connect(circle.Port(back, "In"), circle.Port(end, "Out"), autoDisconnectInputs: false);
        using var game = new TestGame();
        game.OwnTutorials.Items.AddRange(
            circle.Build(),
            Graph("wordless", Step(), new ShowTutorialDialogActionNode()).Build(),
            Quotient(-7, 2, equals: -3),
            Quotient(1, 0, equals: 0),
            Quotient(long.MinValue, -1, equals: long.MinValue));

        var service = game.Start().ToSea().ClosePopups().Service<TutorialService>();

        Assert.Equal(["-7/2", "1/0", $"{long.MinValue}/-1"], service.Tutorials.Select(chain => chain.Id));
        Assert.Equal(["-7/2"], service.CompletedCheckpoints);
        foreach (var words in new[] { "'circle' is left out", "Can not parse 'ShowTutorialDialogActionNode'", "DivideByZero", "Overflow" })
            Assert.Contains(game.Problems, line => line.Text.Contains(words));
    }

    [Fact]
    public void A_tutorial_resumes_after_its_last_completed_checkpoint()
    {
        using var game = new TestGame();
        var (b, c) = (Step("b"), Step("c"));
        var graph = Graph("resumed", Step("a"), Log("did a"), b, Log("did b"), c, Log("did c"), Step(), Log("did the rest"));
        graph.Connect(new EnterPageTriggerNode { PageName = Settings }, "Out", b, nameof(b.ListTriggerNodes));
        graph.Connect(new ClosePageTriggerNode { PageName = Settings }, "Out", c, nameof(c.ListTriggerNodes));
        game.OwnTutorials.Items.Add(graph.Build());
        var service = game.Start().ToSea().ClosePopups().Service<TutorialService>();
        Assert.Equal(["did a"], Done());

        service.SaveFinishedTutorialCheckpointIfNeeded("b");
        service = Restart();
        game.TapElement(UiElementId.SettingsButton);
        game.AwaitFront(Settings.Name);
        game.PressBack();
        game.Run(1);
        Assert.Equal(["did a", "did c", "did the rest"], Done());
        Assert.Equal(["a", "b", "c"], service.CompletedCheckpoints.Order());

        Assert.False(Assert.Single(Restart().FinishedTutorials).Enabled);
        Assert.Equal(3, Done().Count());

        IEnumerable<string> Done() =>
            game.Log.Where(line => line.Text.Contains("did ")).Select(line => line.Text[line.Text.IndexOf("did ")..]);

        TutorialService Restart()
        {
            game.Run(1);
            game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
            game.Frames(3);
            return game.ToSea().ClosePopups().Service<TutorialService>();
        }
    }

    [Fact]
    public void Actions_lead_through_the_screens_and_leave_the_input_free()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var graph = Graph(
            "tour", Step(),
            new ToggleBlockerActionNode { NewBlockState = true },
            new ToggleBlockerActionNode { NewBlockState = true },
            new ShowScreenManagerItemActionNode { SmItemReference = Settings },
            new HideScreenManagerItemActionNode { SmItemReference = Settings },
            new ChangeMechanicsAvailabilityActionNode { Field = new() { Field = "ShopPage" }, Availability = true },
            new SwitchScreenActionNode { Screen = MainMenuOverlay.EScreen.SHOP },
            new ToggleBlockerActionNode());

        new TutorialGraphParser(new EngineLogger()).Parse(graph.Build(), Env.Di!.Inject).Enable();

        game.RunUntil(() => game.Service<ScreenManager>().IsVisible(Settings.Name));
        Assert.True(game.Service<BackButtonBlocker>().Locked);
        game.AwaitFront(SMItem.SMScreen.ShopPage, seconds: 3);
        Assert.True(game.Service<MechanicsAvailabilityService>().ShopPage.Value);
        Assert.Empty(game.Problems);
    }

    private static TutorialStepNode Step(string id = "") => new() { StepId = id };

    private static LogActionNode Log(string message) => new() { Message = message };

    private static GraphBuilder<TutorialGraph> Graph(string name, params BaseNode[] line)
    {
        var graph = new GraphBuilder<TutorialGraph>(new TutorialGraph { Name = name });
        graph.Chain(line);
        return graph;
    }

    private static TutorialGraph Quotient(long left, long right, long equals)
    {
        var (step, compare) = (Step($"{left}/{right}"), new CompareIntPrerequisiteNode());
        var divide = new IntOperationValueNode { Type = IntOperation.Divide };
        var graph = Graph(step.StepId, step);
        graph.Connect(new IntValueNode { Value = left }, "Out", divide, "Left");
        graph.Connect(new IntValueNode { Value = right }, "Out", divide, "Right");
        graph.Connect(divide, "Out", compare, "Left");
        graph.Connect(new IntValueNode { Value = equals }, "Out", compare, "Right");
        graph.Connect(compare, "Out", step, nameof(step.PrerequisiteNode));
        return graph.Build();
    }
}
