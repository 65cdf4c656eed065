/*
 * Carries out the tutorial actions that change the game itself: what is on screen, which mechanics
 * are available, forced reward popups and saved checkpoints. Settings come in through the
 * constructor and services through injected fields, which stay null until injection has run, so
 * Execute must come after it. Toggling a screen item returns a task that lasts until the screen
 * manager reports the wanted visibility. The others derive from InstantActionExecutor, whose
 * Execute calls Apply and hands back a completed task.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;

namespace Tidecall.Game.Tutorial;

public enum SmItemType { State, Popup, Overlay }

/// <summary>Ends when the item stands in front, or has wholly gone.</summary>
public sealed class ToggleScreenManagerItemActionExecutor(string name, SmItemType type, bool toShow) : IActionExecutor
{
    [Inject] private readonly ScreenManager screens = null!;

    public Task Execute(CancellationToken token)
    {
        // The request must go out before the wait, which only watches visibility and changes
        // nothing itself.
        Request();
        return toShow
            ? Wait.Until(() => screens.IsVisible(name, false, false, false), token)
            : Wait.While(() => screens.IsVisible(name), token);
    }

    private void Request()
    {
        const TransitionType Transition = TransitionType.Default;
        switch (type, toShow)
        {
            case (SmItemType.State, true): screens.EnqueueGoToState(name, Transition); break;
            case (SmItemType.State, false): screens.EnqueueRemoveStateFromStack(name, Transition); break;
            case (SmItemType.Popup, true): screens.EnqueueShowPopup(name, Transition); break;
            case (SmItemType.Popup, false): screens.EnqueueHidePopup(name, Transition); break;
            case (SmItemType.Overlay, true): screens.ShowUIOverlay(name, transition: Transition); break;
            case (SmItemType.Overlay, false): screens.HideUIOverlay(name, Transition); break;
            // Reached only by a value outside the enum, since each of its three types has a case
            // for showing and one for hiding.
            default: Assert.Fail($"Unexpected {nameof(SmItemType)} '{type}'"); break;
        }
    }
}

/// <summary>An action that is over as soon as it is done.</summary>
public abstract class InstantActionExecutor : IActionExecutor
{
    public Task Execute(CancellationToken token)
    {
        // This method is not async, so an exception from Apply reaches the caller directly and not
        // through the task.
        Apply();
        return Task.CompletedTask;
    }

    protected abstract void Apply();
}

public sealed class SwitchScreenActionExecutor(MainMenuOverlay.EScreen screen) : InstantActionExecutor
{
    [Inject] private readonly ScreenManager screens = null!;

    /// <summary>
    /// The message is chained after the state request, so the overlay is told which screen to open
    /// only once BoatingScreen has been asked for.
    /// </summary>
    protected override void Apply() =>
        screens.EnqueueGoToState(SMItem.SMScreen.BoatingScreen).EnqueueSendMessageToItem(SMItem.SMOverlay.MainMenuOverlay, screen);
}

public sealed class ChangeMechanicsAvailabilityActionExecutor(string field, bool availability, int priority) : InstantActionExecutor
{
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;

    protected override void Apply() => mechanics[field].SetValue(availability, priority);
}

public sealed class ToggleForcedShowRewardActionExecutor(RewardSource rewardSource, bool enable) : InstantActionExecutor
{
    [Inject] private readonly NotificationPopupService popups = null!;

    protected override void Apply() => popups.ToggleForcedShowReward(rewardSource, enable);
}

public sealed class SaveTutorialCheckpointActionExecutor(string checkpointId) : InstantActionExecutor
{
    [Inject] private readonly TutorialService tutorials = null!;

    protected override void Apply() => tutorials.SaveFinishedTutorialCheckpointIfNeeded(checkpointId);
}
