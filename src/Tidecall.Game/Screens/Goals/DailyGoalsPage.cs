/*
 * Lists the daily goals with a countdown, and plays an effect when one is claimed. Two locks in
 * the goals service steer it: one holds back requests for new goals while the page is in use, the
 * other marks a running claim effect. Setup rebuilds and sorts the list, while Refresh updates the
 * views in place and turns to Setup only if the goals themselves differ. Ongoing drives the timer,
 * lets go of the request lock at expiry, and ends the animation lock once the effect has switched
 * itself off.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The day's goals. While they are in view, new ones are fetched only when they expire.</summary>
public sealed class DailyGoalsPage : StandardFlowPage, IMessageReceiver<Message.State.DailyGoalsChanged>
{
    [Inject] private DailyGoalsService goalsService = null!;
    [Inject] private UiElementsRegistry registry = null!;
    [Inject] private ILocalizationService localization = null!;
    [Inject] private ScreenManagerLinkingService links = null!;
    [Inject] private Logger logger = null!;
    /// <summary>
    /// The goals as of the last Setup. Refresh compares them with the service's current ones to
    /// tell a new set from a mere change of progress.
    /// </summary>
    private Goal[] listedGoals = [];
    /// <summary>
    /// Starts at -1 so that the first timer text is written even when no time is left.
    /// </summary>
    private long shownSeconds = -1;
    /// <summary>
    /// Set when an animation lock ends, so that the next return to the foreground sorts the list
    /// again.
    /// </summary>
    private bool isDirty;

    public PoolBasedItemsContainer<GoalView> Goals { get; init; } = null!;

    public GoalView MainGoalView { get; init; } = null!;

    public Label TimerText { get; init; } = null!;

    /// <summary>Switches itself off at its end. Its control track plays the claimed view's own effect.</summary>
    public TimelinePlayer ClaimEffect { get; init; } = null!;

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenVisible;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        goalsService.ClaimAnimationLock.OnStateChanged += HandleAnimationLock;
    }

    public override void OnShow()
    {
        base.OnShow();
        // Holding the lock also marks the page as already set up. OnWaiting gives it back, so the
        // next showing builds the list afresh.
        if (goalsService.RequestNewGoalsLock.HasLock(this))
            return;

        goalsService.RequestNewGoalsLock.ToggleLock(this, true);
        Setup();
        ShowTimer();
    }

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        if (isDirty)
            Setup();
        else
            Refresh();
    }

    public override void Ongoing()
    {
        ShowTimer();
        // Held while time remains and released at zero, which allows a request for new goals. Once
        // these bring a later expiry, the lock is taken again.
        goalsService.RequestNewGoalsLock.ToggleLock(this, goalsService.TimeUntilGoalsRefresh > TimeSpan.Zero);
        // A lock without an active effect means that the effect has finished.
        if (!goalsService.IsAnimationLocked || ClaimEffect.Object.Active)
            return;

        goalsService.EndAnimationLock();
        // Makes up for messages passed over during the effect. If the goals are the same, they
        // keep their places, so a claimed one doesn't jump away under the player's eyes.
        Refresh();
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        // The page must not keep its locks while out of use, or it would go on blocking requests
        // and updates.
        goalsService.RequestNewGoalsLock.Unlock(this);
        goalsService.EndAnimationLock();
        registry.Unregister(UiElementId.ClaimQuestButton);
        Goals.SetData<Goal>([], null);
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        goalsService.ClaimAnimationLock.OnStateChanged -= HandleAnimationLock;
        goalsService.RequestNewGoalsLock.Unlock(this);
    }

    public MessageAction OnMessageReceived(Message.State.DailyGoalsChanged message, bool consumed)
    {
        // Updates during the effect would switch it off, since Refresh deactivates it. Ongoing
        // refreshes when it ends.
        if (!goalsService.IsAnimationLocked)
            Refresh();

        return MessageAction.Ignored;
    }

    private void Setup()
    {
        isDirty = false;
        ClaimEffect.Object.Active = false;
        listedGoals = [.. goalsService.CurrentGoals];
        // False sorts before true, so claimed goals go last, and among the rest the claimable ones
        // lead. A claimed, an open and a claimable goal thus appear as claimable, open, claimed.
        Goals.SetData(
            listedGoals.Where(goal => !goal.IsMain).OrderBy(goal => goal.Claimed).ThenByDescending(goal => goal.Claimable),
            (view, goal) => view.Setup(goal, HandleGoalClaiming, links.GetLinkFromGoalType(goal.Type)));
        Goals.UiRect.AnchoredPosition = Vector2.Zero;
        RegisterClaimButton();

        var main = Array.Find(listedGoals, goal => goal.IsMain);
        MainGoalView.Object.Active = main is not null;
        if (main is null)
            logger.LogRelease(LogLevel.Error, "Cannot find Main Goal in Goals!");
        else
            MainGoalView.Setup(main, HandleGoalClaiming, link: null);
    }

    private void Refresh()
    {
        // The answer to a request that was under way when the page opened replaces all goals.
        if (!listedGoals.SequenceEqual(goalsService.CurrentGoals))
        {
            Setup();
            return;
        }

        ClaimEffect.Object.Active = false;
        Goals.Items.ForEach(view => view.Refresh());
        if (MainGoalView.Object.Active)
            MainGoalView.Refresh();

        RegisterClaimButton();
    }

    private void RegisterClaimButton()
    {
        // The old entry goes first, since its view may no longer be claimable. With nothing to
        // claim in the list, the id stays unregistered. The main goal isn't considered.
        registry.Unregister(UiElementId.ClaimQuestButton);
        if (Goals.Items.FirstOrDefault(view => view.CurrentStatus == GoalView.Status.CanClaim) is { } first)
            registry.Register(UiElementId.ClaimQuestButton, first.Button);
    }

    private void ShowTimer()
    {
        var left = goalsService.TimeUntilGoalsRefresh;
        // The text is rebuilt only when the whole second changes: 59.9 and 59.2 both count as 59.
        if ((long)left.TotalSeconds == shownSeconds)
            return;

        shownSeconds = (long)left.TotalSeconds;
        TimerText.Text = localization.GetTranslation("DailyGoals_Timer", "count", left);
    }

    /// <summary>
    /// Only a release sets the flag, and taking the lock leaves it as it was. Setup alone clears
    /// it.
    /// </summary>
    private void HandleAnimationLock(bool locked) => isDirty |= !locked;

    private void HandleGoalClaiming(GoalView view)
    {
        // Locking and starting the effect happen within one call, so Ongoing can't find the lock
        // taken with the effect still off and end it early.
        goalsService.StartAnimationLock();
        // Switched off while it is moved and bound to the claimed view, then on again, so a second
        // claim restarts an effect still playing for the first.
        ClaimEffect.Object.Active = false;
        ClaimEffect.Object.Position = view.ClaimingVfxPosition;
        ClaimEffect.Bind(ControlSpan.DefaultTrack, view.ClaimingEffect.Object);
        ClaimEffect.Object.Active = true;
    }
}
