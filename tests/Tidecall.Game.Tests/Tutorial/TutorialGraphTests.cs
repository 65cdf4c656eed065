/*
 * Runs tutorial graphs built in code and checks their effects on the game. Graph chains steps with
 * the actions that follow them, while triggers and prerequisites are wired separately to ports by
 * name. A graph then takes one of two ways: added to OwnTutorials before Start, it is handled by
 * TutorialService, which keeps its checkpoints; given to Run, it is parsed and enabled at once,
 * which needs a started game because its parts are injected from Env.Di. Results are read from the
 * game's log, problems and services.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Conditions;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Proto;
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
        // The delay trigger reaches the first step directly and the second through the relay, so
        // the parser meets it twice. The relay also brings the instant trigger to the second step.
        graph.Connect(trigger, "Out", intro, nameof(intro.ListTriggerNodes));
        graph.Connect(trigger, "Out", relay, nameof(relay.Input));
        graph.Connect(new InstantTriggerNode(), "Out", relay, nameof(relay.Input));
        graph.Connect(relay, nameof(relay.Output), second, nameof(second.ListTriggerNodes));
        var made = new List<object>();

        var chain = Parser().Parse(graph.Build(), made.Add);

        // A step without an id is named after its place, counted from 1 and including named steps:
        // the second becomes "step #2" although it is the first unnamed one.
        Assert.Equal(["intro", "step #2", "step #3"], chain.Steps.Cast<GenericConditionalEvent>().Select(step => step.Id));
        // One DelayTrigger in the list proves that both steps share it. The relay leaves no
        // trigger of its own, and neither does the third step, which has none connected.
        Assert.Equal([typeof(DelayTrigger), typeof(InstantTrigger)], made.OfType<IConditionalTrigger>().Select(each => each.GetType()));
    }

    [Fact]
    public void A_broken_tutorial_is_left_out_and_a_failing_condition_is_not_valid()
    {
        var (back, end) = (Step(), Log("looped"));
        var circle = Graph("circle", Step(), back, end);
        // This leads the last node back into the second one. Keeping the existing inputs matters:
        // the link from the first step must survive, or the loop could not be reached from the
        // start.
        circle.Graph.Connect(circle.Port(back, "In"), circle.Port(end, "Out"), autoDisconnectInputs: false);
        using var game = new TestGame();
        game.OwnTutorials.Items.AddRange(
            circle.Build(),
            Graph("wordless", Step(), new ShowTutorialDialogActionNode()).Build(),
            Quotient(-7, 2, equals: -3),
            Quotient(1, 0, equals: 0),
            Quotient(long.MinValue, -1, equals: long.MinValue));

        var service = game.Start().ToSea().ClosePopups().Service<TutorialService>();

        // The circle and the wordless dialog fail while being parsed and get no chain at all. The
        // two impossible divisions parse well and fail only when evaluated, so their chains are
        // listed but never completed.
        Assert.Equal(["-7/2", "1/0", $"{long.MinValue}/-1"], service.Tutorials.Select(chain => chain.Id));
        // Integer division drops the fraction, so -7 / 2 gives -3 and the condition holds. The
        // other graphs expect 0 and long.MinValue, which would match if a failed division counted
        // as zero or wrapped around, so a swallowed error would show up here as a completed
        // checkpoint.
        Assert.Equal(["-7/2"], service.CompletedCheckpoints);
        foreach (var words in new[] { "'circle' is left out", "Can not parse 'ShowTutorialDialogActionNode'", "DivideByZero", "Overflow" })
            Assert.Contains(game.Problems, line => line.Text.Contains(words));
    }

    [Fact]
    public void A_tutorial_resumes_after_its_last_completed_checkpoint()
    {
        using var game = new TestGame();
        var (b, c) = (Step("b"), Step("c"));
        // Step a has no trigger and runs at once, b waits for the settings page to open and c for
        // it to close. Each log line belongs to the step before it and shows whether that step's
        // actions ran.
        var graph = Graph("resumed", Step("a"), Log("did a"), b, Log("did b"), c, Log("did c"), Step(), Log("did the rest"));
        graph.Connect(new EnterPageTriggerNode { PageName = Settings }, "Out", b, nameof(b.ListTriggerNodes));
        graph.Connect(new ClosePageTriggerNode { PageName = Settings }, "Out", c, nameof(c.ListTriggerNodes));
        game.OwnTutorials.Items.Add(graph.Build());
        var service = game.Start().ToSea().ClosePopups().Service<TutorialService>();
        Assert.Equal(["did a"], Done());

        // Marks b as done without running it, so "did b" must stay out of the log for good.
        service.SaveFinishedTutorialCheckpointIfNeeded("b");
        service = Restart();
        // Opening the page would run b if the tutorial had resumed there; closing it runs c, and
        // the unnamed last step follows by itself.
        game.TapElement(UiElementId.SettingsButton);
        game.AwaitFront(Settings.Name);
        game.PressBack();
        game.Run(1);
        Assert.Equal(["did a", "did c", "did the rest"], Done());
        // The fourth step has run too but has no id, so it leaves no checkpoint.
        Assert.Equal(["a", "b", "c"], service.CompletedCheckpoints.Order());

        // After another restart the tutorial is known as finished and stays disabled, so the log
        // gains no fourth line.
        Assert.False(Assert.Single(Restart().FinishedTutorials).Enabled);
        Assert.Equal(3, Done().Count());

        // Cuts off whatever the logger puts before "did ". The log outlives a restart, so lines
        // from earlier sessions are counted too.
        IEnumerable<string> Done() =>
            game.Log.Where(line => line.Text.Contains("did ")).Select(line => line.Text[line.Text.IndexOf("did ")..]);

        // Returns the service of the new session. Callers must use it instead of the one they held
        // before, which belongs to the session that was torn down.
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

        Run(graph);

        // The next action hides the page again, so its showing has to be caught here, before the
        // wait for the shop. The lock is checked at the same moment, while the tour is still under
        // way.
        game.RunUntil(() => game.Service<ScreenManager>().IsVisible(Settings.Name));
        Assert.True(game.Service<BackButtonBlocker>().Locked);
        game.AwaitFront(SMItem.SMScreen.ShopPage, seconds: 3);
        Assert.True(game.Service<MechanicsAvailabilityService>().ShopPage.Value);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_hold_ends_with_its_step_and_a_tutorial_that_fails_gives_back_the_rest_until_the_next_session()
    {
        using var game = new TestGame();
        var blocking = nameof(MechanicsAvailabilityService.BlockingTutorial);
        var settings = new UiElementReference { Id = nameof(UiElementId.SettingsButton) };
        // Nothing in this graph releases the lock; it has to go when the step that took it gives
        // way to "over". The check for free input further down covers this tutorial as well as the
        // broken one.
        game.OwnTutorials.Items.Add(
            Graph("forgetful", Step(), new ToggleBlockerActionNode { NewBlockState = true }, Step("over")).Build());
        // Takes a lock, an availability and a highlight before the unknown field makes the last
        // action fail, so there are three things to give back. "reached" proves that the run got
        // past all of them.
        game.OwnTutorials.Items.Add(Graph(
            "broken", Step(),
            new ToggleBlockerActionNode { NewBlockState = true },
            new ChangeMechanicsAvailabilityActionNode { Field = new() { Field = blocking }, Availability = true },
            new ShowHighlightActionNode { Element = settings },
            new LogActionNode { Message = "reached" },
            new ChangeMechanicsAvailabilityActionNode { Field = new() { Field = "Nonsense" } }).Build());
        game.Start().ToSea();
        game.RunUntil(() => game.Problems.Any());
        game.ClosePopups().Run(2);

        // One line and one problem after two more seconds mean that the failed tutorial was not
        // tried again in this session.
        Assert.Single(game.Log, line => line.Text.Contains("reached"));
        Assert.Contains("Nonsense", Assert.Single(game.Problems).Text);
        Assert.False(game.Service<ScreenClickBlocker>().Locked || game.Service<BackButtonBlocker>().Locked);
        Assert.False(game.Service<MechanicsAvailabilityService>()[blocking].Value);
        Assert.Null(Scenes.Find<HighlightCanvas>()!.Target);
        // A real tap is the final proof that neither the lock nor the highlight still covers the
        // other buttons.
        game.TapElement(UiElementId.InventoryButton);
    }

    [Fact]
    public void Each_trigger_starts_its_step_at_its_own_event_and_not_before()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (settings, mechanics) = (game.Service<Model>().Settings, game.Service<MechanicsAvailabilityService>());
        var hub = game.Service<IMessageHub>();
        var script = new BattleScript(game);
        game.RunUntil(() => game.Service<BattleService>().LastBattle is not null);
        // The crew must be strong enough to win, because the second case waits for a boss battle
        // that ends in victory. That case has an empty cause: the battle planned for the first one
        // is still running and ends by itself, so these two must stay together and in this order.
        Action beatBoss = () => script.Plan(new PlannedBattle(BattleType.Boss) { CrewHealth = 9000, CrewAttack = 200 });

        (TriggerNode Trigger, Action Cause)[] cases =
        [
            (new BattleStartTriggerNode { Type = [BattleType.Boss] }, beatBoss),
            (new BattleEndTriggerNode { Type = [BattleType.Boss], IsWin = BooleanValue.True }, () => { }),
            (new CharacterStatsChangeTriggerNode(), () => game.Run(120, step: 0.1f)),
            (new CharacterLevelChangeTriggerNode(), () => game.ClosePopups().InHarbour().Give(settings.ExperienceItem, 100_000)),
            (new CharacterStateStatsChangeTriggerNode(), () => game.ClosePopups().GiveGear(30)),
            (new MechanicsAvailabilityChangeTriggerNode(), () => mechanics.Settings.SetValue(false, priority: 50)),
            (new NotificationPopupChangeTriggerNode(), () => hub.PublishMessage(new Message.Ui.RequestShowPopup(
                ShowPopupRequest.For(SMItem.SMPopup.ConfirmationPopup, new ConfirmationPopup.Argument("Queued", "", "Aye", null))))),
            (new GearEquippedTriggerNode(), () =>
            {
                game.ClosePopups().Open(SMItem.SMScreen.CharacterDetailsPage);
                game.Tap("Equip best");
            }),
        ];
        // All cases share one game and nothing is undone between them, so a later case starts from
        // the state its predecessors left.
        foreach (var (trigger, cause) in cases)
        {
            var chain = Waiting(trigger);
            game.Frames(2);
            // Two frames without the event catch a trigger that fires on being enabled or reacts
            // to what an earlier case did.
            Assert.False(chain.IsFinished, $"{trigger.GetType().Name} fired too early.");
            cause();
            game.RunUntil(() => chain.IsFinished, seconds: 120, step: 0.05f);
        }

        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Conditions_read_the_game_and_a_finished_tutorial_has_all_its_checkpoints()
    {
        using var game = new TestGame();
        var never = Graph("skipped", Step("a"), Log("unheard"), Step(), Step("b"));
        // The first node is step a. The settings page is never opened in this test, so the
        // tutorial cannot get going by itself and can only be finished from outside.
        never.Connect(new EnterPageTriggerNode { PageName = Settings }, "Out", never.Graph.Nodes[0], "ListTriggerNodes");
        game.OwnTutorials.Items.Add(never.Build());
        var service = game.Start().ToSea().ClosePopups().InHarbour().Service<TutorialService>();
        // With no rewards pending and b not yet finished, both inputs of the first check are
        // false, as the false result of Or requires.
        game.Service<RewardsService>().ConsumeAllRewards();
        game.Service<CharacterStatsService>().Stats.BossDefeatsCount = 7;

        Assert.False(Holds(new OrPrerequisiteNode(), Finished("b"), new HasPendingRewardsPrerequisiteNode()));
        Assert.True(Holds(new OrPrerequisiteNode(), Finished("b"), new TruePrerequisiteNode()));
        Assert.Equal(7, Parser().ParseValue(new CharacterStatsValueNode { Field = new() { Field = "BossDefeatsCount" } })!
            .Inject(Env.Di!).Evaluate());

        // Finishing from outside completes the named steps a and b without running their actions:
        // two checkpoints for three steps, and "unheard" never logged.
        service.FinishTutorial(service.Tutorials[0]);

        Assert.True(Holds(new AndPrerequisiteNode(), Finished("a"), Finished("b")));
        Assert.Equal(2, service.CompletedCheckpoints.Count);
        Assert.True(Assert.Single(service.FinishedTutorials) is { IsFinished: true, Enabled: false });
        Assert.DoesNotContain(game.Log, line => line.IsProblem || line.Text.Contains("unheard"));

        static HasFinishedTutorialPrerequisiteNode Finished(string checkpoint) => new() { CheckpointId = checkpoint };

        // Puts the condition on a step that has neither trigger nor actions and enables it. Such a
        // step finishes within Enable, so IsFinished can be read without running a frame and
        // equals the value of the condition.
        static bool Holds(CompositePrerequisiteNode composite, params PrerequesiteNode[] inputs)
        {
            var step = Step();
            var graph = Graph("conditional", step);
            Array.ForEach(inputs, input => graph.Connect(input, "Out", composite, nameof(composite.ListPrerequisiteNodes)));
            graph.Connect(composite, "Out", step, nameof(step.PrerequisiteNode));
            return Run(graph).IsFinished;
        }
    }

    [Fact]
    public void A_tutorial_can_follow_another_wait_for_an_element_and_force_a_reward_through()
    {
        using var game = new TestGame();
        var (leader, follower) = (Step("leader"), Step("follower"));
        // The leader starts on the tap but is not finished until the awaited element is there.
        // Only then does the second tutorial, which listens for that step's id, begin.
        var first = Graph("first", leader, new WaitForUiElementActionNode { Element = new() { Id = "SettingsPlayerId" } });
        first.Connect(new ElementClickTriggerNode { Element = new() { Id = "SettingsButton" } }, "Out", leader, "ListTriggerNodes");
        var second = Graph("second", follower, new ToggleForcedShowRewardActionNode { RewardSource = RewardSource.Cheat, Enable = true });
        second.Connect(new TutorialStepFinishedTriggerNode { StepId = "leader" }, "Out", follower, "ListTriggerNodes");
        game.OwnTutorials.Items.AddRange(first.Build(), second.Build());
        var service = game.Start().ToSea().ClosePopups().InHarbour().Service<TutorialService>();
        // With notifications off, the reward requested below stays waiting, and the check that no
        // popup is visible confirms it. The popup that appears later is then owed to the second
        // tutorial's forced showing.
        game.Service<MechanicsAvailabilityService>().Notifications.SetValue(false, priority: 50);
        var coins = game.Service<Model>().Settings.SoftCurrencyItem;
        game.Finish(game.Service<IConnectionManager>().SendRequestAsync(new AddTestItemRequest { FakeModelId = coins.Id, Quantity = 5 }));
        game.Run(1);
        Assert.False(game.Service<ScreenManager>().IsAnyPopupVisible());

        game.TapElement(UiElementId.SettingsButton);
        // No frame has run since the tap, so the leader is still waiting for its element.
        Assert.Empty(service.FinishedTutorials);
        game.AwaitFront(SMItem.SMPopup.ObtainItemsPopup, seconds: 3);

        // Sorted, so the test does not depend on which of the two finished first.
        Assert.Equal(["first", "second"], service.FinishedTutorials.Select(chain => chain.Id).Order());
        Assert.Empty(game.Problems);
    }

    private static TutorialGraphParser Parser() => new(new EngineLogger());

    /// <summary>
    /// Bypasses TutorialService: the parser hands each object it makes to the injection, and the
    /// chain is enabled before it is returned, so it may already be finished when the caller gets
    /// it.
    /// </summary>
    private static ConditionalEventChain Run(GraphBuilder<TutorialGraph> graph)
    {
        var chain = Parser().Parse(graph.Build(), Env.Di!.Inject);
        chain.Enable();
        return chain;
    }

    /// <summary>
    /// The step has no condition and no actions, so the chain finishes as soon as the trigger
    /// fires.
    /// </summary>
    private static ConditionalEventChain Waiting(TriggerNode trigger)
    {
        var step = Step();
        var graph = Graph("waiting", step);
        graph.Connect(trigger, "Out", step, nameof(step.ListTriggerNodes));
        return Run(graph);
    }

    private static TutorialStepNode Step(string id = "") => new() { StepId = id };

    private static LogActionNode Log(string message) => new() { Message = message };

    /// <summary>
    /// The order of the nodes is the order of play: actions belong to the step before them, up to
    /// the next step.
    /// </summary>
    private static GraphBuilder<TutorialGraph> Graph(string name, params BaseNode[] line)
    {
        var graph = new GraphBuilder<TutorialGraph>(new TutorialGraph { Name = name });
        graph.Chain(line);
        return graph;
    }

    /// <summary>
    /// Builds a graph with one step that runs only if left / right compares with the expected
    /// value. The quotient serves as both graph name and step id, so "-7/2" appears in the list of
    /// tutorials and, once completed, among the checkpoints.
    /// </summary>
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
