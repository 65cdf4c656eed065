/*
 * Keeps the list of daily goals in step with the server. Tick calls RequestGoals when
 * nextRequestTime has come, and the reply replaces the list and sets the next time. Pushes between
 * requests become scheduled events that end in UpdateGoal. A claim is sent at once but takes
 * effect only when ClaimAnimationLock opens. Changes to the goals end in Announce, which tells the
 * screens and the red dots.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The day's goals: fetched when they expire, moved on by the server's pushes at the times it names, and claimed.</summary>
public sealed class DailyGoalsService(
    IConnectionManager connection,
    MechanicsAvailabilityService mechanics,
    IMessageHub messageHub,
    Logger logger,
    RewardsService rewardsService,
    NotificationSchedulerService notifications,
    EventSchedulerService eventScheduler,
    ITimeProvider timeProvider,
    RedDotService redDotService,
    ITappableBlocker tappableBlocker,
    GetMainScopeCancellationToken getToken)
    : IInitializable, ITickable, IDisposable, IRedDotSender,
        IMessageReceiver<Message.State.CharacterInitialized>, IMessageReceiver<Message.State.MechanicsAvailabilityChange>
{
    /// <summary>
    /// Five seconds and 24 hours.
    /// </summary>
    private const long RetryDelayMs = 5000, DayMs = 86_400_000;

    private readonly RetryPause pause = new(messageHub);
    private readonly ClockWatch clock = new();
    private readonly List<Goal> currentGoals = [];
    private bool isUnlocked;
    /// <summary>
    /// The expiry stays negative until a first reply has arrived, which ScheduleUpdates relies on.
    /// Both are in milliseconds on the scale of Now.
    /// </summary>
    private long expireTime = -1, nextRequestTime;

    public event Action? OnRedDotNotificationUpdateOccurred;

    public Lock RequestNewGoalsLock { get; } = new();

    public Lock ClaimAnimationLock { get; } = new();

    public IReadOnlyList<Goal> CurrentGoals => currentGoals;

    /// <summary>
    /// Zero once the goals have expired, and before any have been fetched.
    /// </summary>
    public TimeSpan TimeUntilGoalsRefresh => TimeSpan.FromMilliseconds(Math.Max(0, expireTime - Now));

    public bool IsAnimationLocked => ClaimAnimationLock.Locked;

    private long Now => TimeUtils.FromUtcTimeMs(timeProvider.GetTime());

    public void Initialize()
    {
        messageHub.Subscribe(this);
        connection.RegisterMsgHandler<GoalsUpdatedNotification>(ScheduleUpdates, this);
        redDotService.RegisterSender(this, RedDotCategory.Goals_Daily);
        tappableBlocker.OnLockStateChanged += HandleBlockerChanged;
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        connection.UnregisterAllHandlers(this);
        redDotService.UnregisterSender(this);
        tappableBlocker.OnLockStateChanged -= HandleBlockerChanged;
        // Lets go of the shared blocker and of a claim still waiting. The handler is taken off
        // first, so this release doesn't come back through it.
        EndAnimationLock();
    }

    public void Tick()
    {
        if (!isUnlocked || RequestNewGoalsLock.Locked)
            return;
        // After the clock goes back, the planned time would lie too far ahead: planned for 12:00
        // and set back from 11:00 to 9:00, the wait would be three hours instead of one. Asking
        // now plans it anew.
        if (clock.GetSetback(timeProvider.GetTime()) > TimeSpan.Zero)
            nextRequestTime = Now;
        if (Now >= nextRequestTime)
            RequestGoals().Forget();
    }

    /// <summary>The reward arrives, and the goal shows as claimed, only once the claim's animation is over.</summary>
    public async Task ClaimGoal(Goal goal)
    {
        var request = new ClaimGoalsRequest { GoalIds = { goal.ID }, Type = GoalsType.Daily };
        if (await connection.SendRequestAsync<ClaimGoalsReply>(request, getToken()) is not { } reply)
        {
            // No reward will follow, so input is freed and the goal stays as it was.
            EndAnimationLock();
            return;
        }

        // Goes straight on if no animation holds the lock. Otherwise EndAnimationLock has to be
        // called, or the reward never arrives.
        await Wait.While(() => IsAnimationLocked, getToken());
        rewardsService.AddRewards(reply.ClaimedGoals.Select(claimed => claimed.Reward), usingRewardBuffer: false);
        // Looks the goals up by id in the present list, which a request may have replaced during
        // the wait.
        currentGoals.Where(current => reply.ClaimedGoals.Any(claimed => claimed.GoalId == current.ID)).ForEach(current => current.Claim());
        Announce();
    }

    public void StartAnimationLock() => ToggleAnimationLock(true);

    public void EndAnimationLock() => ToggleAnimationLock(false);

    public int GetNumberOfRedDotNotifications(RedDotCategory category) => currentGoals.Count(goal => goal.Claimable);

    public MessageAction OnMessageReceived(Message.State.CharacterInitialized message, bool consumed)
    {
        isUnlocked = mechanics.DailyGoals.Value;
        RequestGoals().Forget();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.MechanicsAvailabilityChange message, bool consumed)
    {
        // Only the step from locked to unlocked asks for goals; further changes of availability
        // don't repeat the request.
        if (!isUnlocked && mechanics.DailyGoals.Value)
        {
            isUnlocked = true;
            RequestGoals().Forget();
        }

        return MessageAction.Ignored;
    }

    private void ToggleAnimationLock(bool locked)
    {
        ClaimAnimationLock.ToggleLock(this, locked);
        tappableBlocker.ToggleBlock(locked);
    }

    /// <summary>
    /// When the blocker is released elsewhere, the claim's lock opens with it, so ClaimGoal isn't
    /// left waiting.
    /// </summary>
    private void HandleBlockerChanged(bool locked)
    {
        if (!locked)
            EndAnimationLock();
    }

    private async Task RequestGoals()
    {
        // Tick and both message handlers can lead here, and one request at a time is enough.
        if (RequestNewGoalsLock.Locked)
            return;
        using (RequestNewGoalsLock.DoLock(this))
        {
            // Counts if the request throws: the lock opens again, and Tick then waits out the five
            // seconds from here instead of asking on the next tick.
            nextRequestTime = Now + RetryDelayMs;
            var request = new GetGoalsRequest { Type = GoalsType.Daily };
            var reply = await connection.SendInBackgroundAsync<GetGoalsReply>(request, getToken());
            currentGoals.Clear();
            reply?.Goals.ForEach(Add);
            // Without a reply the former expiry stands. One that is 30 hours away is cut to 24.
            expireTime = Math.Min(reply?.ExpireTime ?? expireTime, Now + DayMs);
            // An expiry in three hours means asking in three hours; one in two seconds, or already
            // past, means asking in five, so a stale answer can't cause a request on every tick.
            // Without a reply the retry pause decides.
            nextRequestTime = Now + (reply is null ? (long)pause.Next().TotalMilliseconds : Math.Max(expireTime - Now, RetryDelayMs));
            if (reply is not null)
                pause.Reset();
        }

        Announce();
    }

    private void Add(GetGoalsReply.Types.Goal goal)
    {
        // TryParse also accepts numbers, so a text such as "9999" would pass as a type that
        // doesn't exist; IsDefined stops it.
        if (Enum.TryParse<GoalType>(goal.Type, out var type) && Enum.IsDefined(type))
            currentGoals.Add(new Goal(goal, type));
        else
            logger.LogRelease(LogLevel.Error, $"goal with id {goal.Id} has the unknown type '{goal.Type}'");
    }

    /// <summary>
    /// Pushes are dropped while the first list is still on its way, as there are no goals to match
    /// them with. Later ones are kept only for known goals, and each is applied at the time it
    /// names.
    /// </summary>
    private void ScheduleUpdates(GoalsUpdatedNotification notification)
    {
        if (!isUnlocked || (RequestNewGoalsLock.Locked && expireTime < 0))
            return;
        eventScheduler.EnqueueNotifications(notification.Updates
            .Where(update => Find(update.GoalId) is not null)
            .Select(update => new CommandEventData(update.Time, _ => UpdateGoal(update.GoalId, update.Progress))));
    }

    private void UpdateGoal(string id, int progress)
    {
        // Looked up again, because the list may have been replaced between scheduling and now.
        if (Find(id) is not { } goal)
            return;
        goal.Update(progress);
        Announce();
        if (goal.Completed)
            notifications.EnqueueNotification(new GoalCompleteNotificationData(id));
    }

    /// <summary>
    /// A miss is logged as an error, so this is not for ids that may well be absent.
    /// </summary>
    private Goal? Find(string id)
    {
        var found = currentGoals.Find(goal => goal.ID == id);
        if (found is null)
            logger.LogRelease(LogLevel.Error, $"goal with id {id} not found!");
        return found;
    }

    private void Announce()
    {
        messageHub.PublishMessage(new Message.State.DailyGoalsChanged());
        OnRedDotNotificationUpdateOccurred?.Invoke();
    }
}
