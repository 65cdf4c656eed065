using Tidecall.Content.Texts;
using Tidecall.Game.Bundles;
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using static Tidecall.Game.Tutorial.HighlightCanvas;
using static Tidecall.Game.Tutorial.TutorialDialogOverlay;

namespace Tidecall.Content.Tutorial;

/// <summary>
/// Writes a tutorial's graph as the sequence that it is. It begins on the boating screen when its conditions hold and nothing else
/// is going on, holds back popups and other tutorials while it runs, and saves its name as a checkpoint. One that a restart cuts
/// short begins anew.
/// </summary>
public sealed class Lesson(string name, string title)
{
    private static readonly UiElementId[] Portholes =
        [UiElementId.ChallengeBossButton, UiElementId.QuickBattleButton, UiElementId.MapButton, UiElementId.InventoryButton];

    private readonly GraphBuilder<TutorialGraph> graph = new(new TutorialGraph { Name = name });
    private readonly List<PrerequesiteNode> conditions = [], goals = [];
    private readonly List<SequentialNode> actions = [];
    private TutorialStepNode? prelude;
    private int linesSaid;

    public string Name => name;

    /// <summary>Not before one of the hero's numbers has reached a value.</summary>
    public Lesson From(string number, long value)
    {
        conditions.Add(AtLeast(number, value));
        return this;
    }

    /// <summary>Only while something is true of the hero.</summary>
    public Lesson If(string fact) => From(fact, 1);

    /// <summary>
    /// It counts as learned when this is no longer true of the hero. The player is free to see to that in his own time, so nothing that the
    /// lesson says waits for it.
    /// </summary>
    public Lesson UntilNot(string fact)
    {
        goals.Add(Not(AtLeast(fact, 1)));
        return this;
    }

    /// <summary>When its conditions come true during play, it first lets the popup that announces this come and go.</summary>
    public Lesson After(string popup, params TriggerNode[] orElse)
    {
        var closed = new ClosePageTriggerNode { PageName = new() { Name = popup } };
        prelude = StepOn(conditions, [new InstantTriggerNode(), closed, .. orElse]);
        return this;
    }

    /// <summary>
    /// The next stage is reached before the victory is shown, which a lesson would hold back or lead away from. A victory behind
    /// another page is never shown, so coming back to the sea counts too.
    /// </summary>
    public Lesson AfterBoss(int stage) => From(nameof(CharacterStateStatsTracker.MainPlotStage), stage + 1).After(
        SMItem.SMPopup.BossFightResultPopup, new EnterPageTriggerNode { PageName = new() { Name = SMItem.SMScreen.BoatingScreen } });

    /// <summary>A dialog that a tap closes. The blocker covers the frames before and after it.</summary>
    public Lesson Say(CharacterType pose, string text) => Then(
        new ToggleBlockerActionNode { NewBlockState = true },
        Speaking(text, new()
        {
            CharacterType = pose,
            ShowOverlay = true,
            ClickClosesPopup = true,
            ContinuationIconType = ContinuationIconType.Triangle,
            TypewriterType = TypewriterType.Typewriter,
        }),
        new ToggleBlockerActionNode { NewBlockState = false });

    /// <summary>Highlights an element until it is tapped.</summary>
    /// <param name="isTheDeed">The tap spends or changes something, so after it a restart passes the tutorial.</param>
    public Lesson Show(UiElementId element, bool isTheDeed = false)
    {
        Then(Highlight(element), TapOn(element));
        if (isTheDeed)
            Then(new SaveTutorialCheckpointActionNode { CheckpointId = name });
        return Then(new CancelHighlightActionNode());
    }

    /// <summary>The words stay at the top of the screen until the element is tapped.</summary>
    public Lesson SayAndShow(CharacterType pose, string text, UiElementId element) => Then(
        Speaking(text, new() { CharacterType = pose, LayoutType = LayoutType.Top, TypewriterType = TypewriterType.Typewriter }),
        Highlight(element),
        TapOn(element),
        new CancelHighlightActionNode(),
        new HideScreenManagerItemActionNode
        {
            SmItemReference = new() { Name = SMItem.SMOverlay.TutorialDialogOverlay },
            SmItemType = SmItemType.Overlay,
        });

    /// <summary>Lets the player watch what a tap has done.</summary>
    public Lesson Pause(float seconds) => Then(new DelayActionNode { Duration = seconds });

    public TutorialGraph Build()
    {
        // Often enough to begin before other news.
        var often = new PeriodicTriggerNode { Interval = 0.2f };
        var start = StepOn([.. NothingElseIsGoingOn(), new MayTellPrerequisiteNode(), .. conditions], [often]);
        if (prelude is not null)
            graph.Chain(prelude, start);
        var end = StepOn(goals, [new InstantTriggerNode(), new CharacterStateStatsChangeTriggerNode()], name);
        graph.Chain([start, Blocking(true), .. actions, Blocking(false), end]);
        return graph.Build();
    }

    private CompareIntPrerequisiteNode AtLeast(string number, long value)
    {
        var compare = new CompareIntPrerequisiteNode { Type = CompareType.MoreOrEqual };
        Feed(compare, nameof(compare.Left), new CharacterStateStatsValueNode { Property = new() { Property = number } });
        return Feed(compare, nameof(compare.Right), new IntValueNode { Value = value });
    }

    private static MechanicsAvailabilityPrerequisiteNode Mechanic(string mechanic, bool available) =>
        new() { Field = new() { Field = mechanic }, Available = available };

    private static ChangeMechanicsAvailabilityActionNode Blocking(bool isBlocking) =>
        new() { Field = new() { Field = nameof(MechanicsAvailabilityService.BlockingTutorial) }, Availability = isBlocking };

    private static ShowHighlightActionNode Highlight(UiElementId element) => new()
    {
        Element = new() { Id = element.ToString() },
        CenterType = Portholes.Contains(element) ? HighlightingCenterType.Circle : HighlightingCenterType.RoundedSquare,
        FadingTime = 0.3f,
    };

    private PrerequesiteNode[] NothingElseIsGoingOn() =>
    [
        Mechanic(nameof(MechanicsAvailabilityService.Game), true),
        Mechanic(nameof(MechanicsAvailabilityService.Notifications), true),
        Mechanic(nameof(MechanicsAvailabilityService.BlockingTutorial), false),
        Mechanic(nameof(MechanicsAvailabilityService.TeamChangesInProgress), false),
        Not(new HasActiveNotificationPopupPrerequisiteNode()),
        new ScreenManagerItemVisibilityPrerequisiteNode
        {
            SmItem = new() { Name = SMItem.SMScreen.BoatingScreen },
            ConsiderBackgroundAsVisibility = false,
            ConsiderAnimatingEnterAsVisibility = false,
            ConsiderAnimatingExitAsVisibility = false,
        },
    ];

    private NotPrerequisiteNode Not(PrerequesiteNode fact) =>
        Feed(new NotPrerequisiteNode(), nameof(NotPrerequisiteNode.PrerequisiteNode), fact);

    private TutorialStepNode StepOn(IEnumerable<PrerequesiteNode> prerequisites, TriggerNode[] triggers, string id = "")
    {
        var (step, all) = (new TutorialStepNode { StepId = id }, new AndPrerequisiteNode());
        foreach (var prerequisite in prerequisites)
            Feed(all, nameof(all.ListPrerequisiteNodes), prerequisite);
        foreach (var trigger in triggers)
            Feed(step, nameof(step.ListTriggerNodes), trigger);
        return Feed(step, nameof(step.PrerequisiteNode), all);
    }

    private WaitForTriggerActionNode TapOn(UiElementId element) => Feed(
        new WaitForTriggerActionNode(), nameof(WaitForTriggerActionNode.Trigger),
        new ElementClickTriggerNode { Element = new() { Id = element.ToString() } });

    private ShowTutorialDialogActionNode Speaking(string text, ShowTutorialDialogActionNode dialog)
    {
        Feed(dialog, nameof(dialog.Title), Words("Title", title));
        return Feed(dialog, nameof(dialog.Message), Words($"{++linesSaid}", text));
    }

    private TextValueNode Words(string part, string english) =>
        new() { Text = new() { KeyName = English.Add($"Tut_{name}_{part}", english) } };

    private T Feed<T>(T node, string input, BaseNode source) where T : BaseNode
    {
        graph.Connect(source, "Out", node, input);
        return node;
    }

    private Lesson Then(params SequentialNode[] next)
    {
        actions.AddRange(next);
        return this;
    }
}
