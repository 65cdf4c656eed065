using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>
/// The arbiter of the popups that tell of rewards and events; only the news of a crew opens by itself. Each frame it pays what needs no
/// popup, and while none of its own is open it opens the first that may.
/// </summary>
public sealed class NotificationPopupService(
    IMessageHub messageHub,
    ScreenManager screenManager,
    RewardsService rewardsService,
    CharacterService characterService,
    MechanicsAvailabilityService mechanics,
    SeaTurns turns,
    PopupRules rules,
    ITimeProvider timeProvider,
    Logger logger,
    GetMainScopeCancellationToken getToken,
    CompositeBlocker blocker)
    : IInitializable, ITickable, IDisposable,
        IMessageReceiver<Message.Ui.RequestShowPopup>,
        IMessageReceiver<Message.State.RewardsChanged>,
        IMessageReceiver<Message.ScreenManager.PopupShown>,
        IMessageReceiver<Message.ScreenManager.PopupHidden>
{
    private static readonly TimeSpan InputHold = TimeSpan.FromSeconds(0.7);

    private readonly List<ShowPopupRequest> explicitRequests = [], candidates = [];
    private ShowPopupRequest? processingRequest;
    private bool gameLoaded;

    public bool IsProcessingRequest => processingRequest is not null;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public void ToggleForcedShowReward(RewardSource rewardSource, bool enable)
    {
        if (enable)
            rules.ForcedSources.Add(rewardSource);
        else
            rules.ForcedSources.Remove(rewardSource);
    }

    public void Tick()
    {
        gameLoaded |= mechanics.Game.Value && screenManager.IsInFront(SMItem.SMScreen.BoatingScreen);
        if (!gameLoaded || getToken().IsCancellationRequested)
            return;

        if (processingRequest is { RewardFromBuffer: { } reward } && !rewardsService.HasReward(reward.Id))
            MoveOn();
        var waiting = PayWithoutPopup();
        if (processingRequest is null && FindFirst(waiting) is { } first)
            Show(first, waiting);
    }

    public MessageAction OnMessageReceived(Message.Ui.RequestShowPopup message, bool consumed)
    {
        explicitRequests.Add(TakePlaceOfEarlier(message.Request));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.RewardsChanged message, bool consumed)
    {
        PayWithoutPopup();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupShown message, bool consumed)
    {
        var name = message.Element.Name;
        if (name == SMItem.SMPopup.TeamChangePopup || (processingRequest is { } request && PopupFor(request).SmItemName == name))
            HoldInput().Forget();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupHidden message, bool consumed)
    {
        if (processingRequest?.SmItemName == message.Element.Name)
            MoveOn();
        return MessageAction.Ignored;
    }

    /// <summary>Of each matter only the latest word is waiting. Levels are told from the first to the last.</summary>
    private ShowPopupRequest TakePlaceOfEarlier(ShowPopupRequest request)
    {
        var earlier = explicitRequests.FindIndex(other => other != processingRequest && IsSameMatter(other, request));
        if (earlier < 0)
            return request;

        var former = explicitRequests[earlier].Argument;
        explicitRequests.RemoveAt(earlier);
        return (former, request.Argument) is (Message.State.CharacterLevelChanged first, Message.State.CharacterLevelChanged latest)
            ? ShowPopupRequest.For(SMItem.SMPopup.LevelUpPopup, latest with
            {
                PreviousLevel = first.PreviousLevel, PreviousStats = first.PreviousStats, PreviousPower = first.PreviousPower,
            })
            : request;
    }

    private static bool IsSameMatter(ShowPopupRequest one, ShowPopupRequest other) => (one.Argument, other.Argument) switch
    {
        (Message.State.CharacterLevelChanged, Message.State.CharacterLevelChanged) => true,
        (RegionUnlockedPopup.Argument, RegionUnlockedPopup.Argument) => true,

        // The server may go on with a fight that a change of crew has cut short.
        (IBattleResult cut, IBattleResult whole) => whole.Battle.IsSameFightAs(cut.Battle),
        _ => false,
    };

    // A boss's reward comes with the request for the fight's result instead, unless nobody has made one.
    private List<ShowPopupRequest> Gather()
    {
        candidates.Clear();
        candidates.AddRange(explicitRequests);
        var rewards = rewardsService.Rewards;
        for (var i = 0; i < rewards.Count; i++)
        {
            if ((rewards[i].ForceRedeem || IsDue(rewards[i])) && !IsAskedFor(rewards[i]))
                candidates.Add(new ShowPopupRequest(rewards[i]));
        }

        return candidates;
    }

    private bool IsDue(RewardData reward) => TimeUtils.FromUtcTimeMs(timeProvider.GetTime()) >= reward.AvailableAt;

    private bool IsAskedFor(RewardData reward)
    {
        foreach (var request in explicitRequests)
        {
            if (request.Reward?.Id == reward.Id)
                return true;
        }

        return reward.Id == processingRequest?.Reward?.Id;
    }

    /// <summary>Returns those that wait for one.</summary>
    private List<ShowPopupRequest> PayWithoutPopup()
    {
        var waiting = Gather();
        for (var i = 0; gameLoaded && i < waiting.Count; i++)
        {
            if (waiting[i] == processingRequest || !rules.NeedsNoPopup(waiting[i]))
                continue;

            // Paying announces itself, and then this runs within itself.
            Pay(waiting[i]);
            (waiting, i) = (Gather(), -1);
        }

        return waiting;
    }

    private void Pay(ShowPopupRequest request)
    {
        explicitRequests.Remove(request);
        if (request.Reward is not { } reward || !rewardsService.HasReward(reward.Id))
            return;

        if (request.RewardFromBuffer is { ForceRedeem: true } && request.Source == RewardSource.BossBattle)
            logger.LogRelease(LogLevel.Warning, "Boss fight reward is not expected here");
        logger.LogRelease(LogLevel.Log, $"Auto consumed reward '{request.Source}' \"{reward.Id}\"");
        rewardsService.ConsumeReward(reward);
    }

    private ShowPopupRequest? FindFirst(List<ShowPopupRequest> waiting)
    {
        var (first, highest) = ((ShowPopupRequest?)null, PopupRules.PriorityThresholdToShow);
        foreach (var request in waiting)
        {
            if (rules.GetPriority(request) is var priority && priority > highest)
                (first, highest) = (request, priority);
        }

        return first;
    }

    private void Show(ShowPopupRequest request, List<ShowPopupRequest> waiting)
    {
        LogChoice(request, waiting);
        processingRequest = request;
        if (PopupRules.IsNews(request))
            turns.Tell();

        // After a fight that was cut short.
        if (request.Reward is { } reward && !IsDue(reward))
            rewardsService.ResetRewardAvailabilityTime(reward);
        var popup = PopupFor(request);
        screenManager.EnqueueShowPopup(popup.SmItemName!, popup.Argument, TransitionType.Default, doNotUnwindStack: true);
        AnnounceChange();
    }

    /// <summary>The request itself, or one that names the popup which fits its reward.</summary>
    private ShowPopupRequest PopupFor(ShowPopupRequest request) => request switch
    {
        { SmItemName: not null } => request,
        { Source: RewardSource.Afk } => ShowPopupRequest.For(SMItem.SMPopup.AfkRewardsPopup, AfkArgument(request.Reward)),
        { Source: RewardSource.AccountLinking } =>
            ShowPopupRequest.For(SMItem.SMPopup.AuthRewardPopup, new AuthRewardPopup.Argument(request.Reward)),
        _ => ShowPopupRequest.For(SMItem.SMPopup.ObtainItemsPopup, new ObtainItemsPopup.Argument(request.Reward)),
    };

    private AfkRewardsPopup.Argument AfkArgument(RewardData? reward)
    {
        var character = characterService.ActiveCharacter;
        // A clock that was set back doesn't turn the time round.
        var teamTime = timeProvider.GetTime() - DateTime.UnixEpoch.AddMilliseconds(character.TeamJoinTime);
        return new(teamTime > TimeSpan.Zero ? teamTime : TimeSpan.Zero, TimeSpan.FromMilliseconds(character.LastAfkDuration), reward);
    }

    /// <summary>Nobody asked for the popup, so the tap or key that is on its way was meant for something else.</summary>
    private async Task HoldInput()
    {
        using var hold = blocker.DoLock(new object());
        await Wait.Delay(InputHold, getToken(), TimeBase.Real);
    }

    private void MoveOn()
    {
        var request = processingRequest!.Value;
        explicitRequests.Remove(request);
        processingRequest = null;

        // A page that came over the popup has ended it. Going back must not show it again, least of all in place of the next of its kind.
        var popup = PopupFor(request).SmItemName!;
        screenManager.EnqueueAction(() =>
        {
            if (!screenManager.IsVisible(popup))
                screenManager.HidePopup(popup);
        });
        if (!mechanics.Notifications.Value)
            AnnounceChange();
    }

    private void LogChoice(ShowPopupRequest chosen, List<ShowPopupRequest> waiting)
    {
        var rewards = string.Join(", ", rewardsService.Rewards.Select(reward => reward.RewardContext?.Source));
        var requests = string.Join(", ", waiting.Select(Describe));
        logger.LogRelease(
            LogLevel.Log, $"Showing popup '{Describe(chosen)}'. Rewards queue: '{rewards}. All rewards requests: {requests}'");

        string Describe(ShowPopupRequest request) => request.ShortToString(rules.GetPriority(request));
    }

    private void AnnounceChange() => messageHub.PublishMessage(new Message.Ui.NotificationPopupChange());
}
