/*
 * Describes tutorial actions as graph nodes: logging, delays, blocking, screens, mechanics,
 * rewards, checkpoints and waiting. The nodes hold authored settings, and GetExecutor turns them
 * into a new executor on each call. Building one has no effect on the game; that comes when the
 * executor runs. Small actions are written as lambdas in a GenericActionExecutor, the others have
 * executor classes of their own. Only the trigger wait needs the parser, to turn its connected
 * node into a trigger.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tutorial;

public sealed class LogActionNode : ActionNode
{
    public string Message { get; init; } = "";
    public LogLevel LogLevel { get; init; } = LogLevel.Log;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new GenericActionExecutor((game, _) =>
    {
        game.Logger.LogRelease(LogLevel, Message);
        return Task.CompletedTask;
    });
}

public sealed class DelayActionNode : ActionNode
{
    public float Duration { get; init; } = 0.5f;
    public TimeBase Type { get; init; }
    public bool Block { get; init; } = true;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new DelayActionExecutor(Duration, Type, Block);
}

/// <summary>
/// All nodes of this kind share one hold, so one can let go of what another has taken. It ends with its step, however that ends.
/// </summary>
public sealed class ToggleBlockerActionNode : ActionNode
{
    /// <summary>
    /// Static because the lock is kept per requestor: the node that unlocks is usually another
    /// instance than the one that locked, and must present the same object.
    /// </summary>
    private static readonly object Requestor = new();

    public bool NewBlockState { get; init; }

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new GenericActionExecutor((game, token) =>
    {
        var blocker = game.Blocker;
        blocker.ToggleLock(Requestor, NewBlockState);
        // Only a taken lock needs releasing on cancellation. If the token is cancelled already,
        // Register runs the callback at once and the new lock is let go again.
        if (NewBlockState)
            token.Register(() => blocker.Unlock(Requestor));
        return Task.CompletedTask;
    });
}

public sealed class SaveTutorialCheckpointActionNode : ActionNode
{
    public string CheckpointId { get; init; } = "";

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new SaveTutorialCheckpointActionExecutor(CheckpointId);
}

public sealed class ChangeMechanicsAvailabilityActionNode : ActionNode
{
    public GameMechanicsReference Field { get; init; } = new();
    public bool Availability { get; init; }
    public int Priority { get; init; } = 10;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new ChangeMechanicsAvailabilityActionExecutor(Field.Field, Availability, Priority);
}

/// <summary>
/// Whatever screen is chosen, the executor first asks for BoatingScreen and then sends the choice
/// to the main menu overlay.
/// </summary>
public sealed class SwitchScreenActionNode : ActionNode
{
    public MainMenuOverlay.EScreen Screen { get; init; }

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new SwitchScreenActionExecutor(Screen);
}

/// <summary>
/// The direction is fixed by the derived type and is not authored, so showing and hiding share the
/// same settings.
/// </summary>
public abstract class ScreenManagerItemActionNode(bool toShow) : ActionNode
{
    public SmItemReference SmItemReference { get; init; } = new();
    /// <summary>
    /// Left unset it is State, the enum's zero value, so a popup or overlay must be given its type.
    /// </summary>
    public SmItemType SmItemType { get; init; }

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new ToggleScreenManagerItemActionExecutor(SmItemReference.Name, SmItemType, toShow);
}

public sealed class ShowScreenManagerItemActionNode() : ScreenManagerItemActionNode(toShow: true);

public sealed class HideScreenManagerItemActionNode() : ScreenManagerItemActionNode(toShow: false);

public sealed class ToggleForcedShowRewardActionNode : ActionNode
{
    public RewardSource RewardSource { get; init; }
    public bool Enable { get; init; }

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new ToggleForcedShowRewardActionExecutor(RewardSource, Enable);
}

public sealed class WaitForUiElementActionNode : ActionNode
{
    public UiElementReference Element { get; init; } = new();

    /// <summary>
    /// No time limit is passed on, so an element that never registers holds the line until the
    /// token is cancelled.
    /// </summary>
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new WaitForUiElementActionExecutor(Element.Id);
}

public sealed class WaitForTriggerActionNode : ActionNode
{
    [Input] public TriggerNode? Trigger { get; set; }
    public bool Block { get; init; }

    /// <summary>
    /// The trigger is parsed while the executor is built, but enabled only when that runs. If
    /// parsing gives null, the executor ends at once.
    /// </summary>
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new WaitForTriggerActionExecutor(parser.ParseTrigger(Trigger), Block);
}
