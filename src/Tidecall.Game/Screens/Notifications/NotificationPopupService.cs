using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>
/// The one arbiter of the popups that tell of rewards and events. It merges the requested popups with the pending rewards,
/// consumes those that need no popup, and shows the rest one at a time.
/// </summary>
public sealed partial class NotificationPopupService(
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
    : ITickable
{
    /// <summary>The priority of a request that is held back.</summary>
    public const int PriorityThresholdToShow = -10000;

    private static readonly TimeSpan FirstMoment = TimeSpan.FromSeconds(0.7);

    private readonly List<ShowPopupRequest> explicitRequests = [];
    private readonly HashSet<RewardSource> forcedShowReward = [];
    private ShowPopupRequest? processingRequest;
    private bool gameLoaded, isConsuming, haveSuppressedEvaluations, mayTell;

    public bool IsProcessingRequest => processingRequest is not null;

    private bool IsBoatingInFront => screenManager.IsVisible(
        SMItem.SMScreen.BoatingScreen, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false);

    /// <summary>Rewards of a forced source go first, and are shown even while notifications are off.</summary>
    public void ToggleForcedShowReward(RewardSource rewardSource, bool enable)
    {
        if (enable)
            forcedShowReward.Add(rewardSource);
        else
            forcedShowReward.Remove(rewardSource);
        ShowPopupIfNeeded();
    }

    public void Tick()
    {
        var hasTurnCome = turns.MayTellNews && !mayTell;
        mayTell = turns.MayTellNews;
        if ((hasTurnCome && explicitRequests.Count > 0) || (!IsProcessingRequest && HasDueCandidate()) || HasOutdatedRequest())
            ShowPopupIfNeeded();
    }

    private static bool IsBossReward(RewardData reward) => reward.RewardContext?.Source == RewardSource.BossBattle;

    private int GetRewardPriority(ShowPopupRequest request) =>
        rules.IsHeld(request) ? PriorityThresholdToShow : PopupRules.GetPriority(request);

    private bool ShouldAutoConsume(ShowPopupRequest request) => gameLoaded && !IsBeingProcessed(request) && rules.NeedsNoPopup(request);

    private bool IsBeingProcessed(ShowPopupRequest request) =>
        request == processingRequest
        || (request.Reward is { } reward && reward == processingRequest?.Reward)
        || (request.Argument is { } argument && argument == processingRequest?.Argument);

    private bool IsForced(ShowPopupRequest request) => request.Source is { } source && forcedShowReward.Contains(source);

    private bool IsDue(RewardData reward) => TimeUtils.FromUtcTimeMs(timeProvider.GetTime()) >= reward.AvailableAt;

    // A boss's reward comes with the request for the fight's result instead.
    private bool IsCandidate(RewardData reward) => reward.ForceRedeem || (IsDue(reward) && !IsBossReward(reward));

    private bool HasDueCandidate()
    {
        var rewards = rewardsService.Rewards;
        for (var i = 0; i < rewards.Count; i++)
        {
            if (IsDue(rewards[i]) && IsCandidate(rewards[i]))
                return true;
        }

        return false;
    }

    private bool HasOutdatedRequest()
    {
        foreach (var request in explicitRequests)
        {
            if (request != processingRequest && rules.IsOutdated(request))
                return true;
        }

        return false;
    }

    private void ShowPopupIfNeeded(bool fromAnotherRequest = false)
    {
        if (getToken().IsCancellationRequested)
            return;
        gameLoaded = gameLoaded || (mechanics.Game.Value && IsBoatingInFront);
        if (isConsuming || !gameLoaded)
        {
            haveSuppressedEvaluations = true;
            return;
        }

        var candidates = ConsumeSilentCandidates();
        if (haveSuppressedEvaluations)
        {
            haveSuppressedEvaluations = false;
            ShowPopupIfNeeded(fromAnotherRequest);
            return;
        }

        var first = candidates.OrderByDescending(IsForced).ThenByDescending(GetRewardPriority).FirstOrDefault();
        if (IsProcessingRequest || !(mechanics.Notifications.Value || (first is not null && IsForced(first))))
        {
            if (fromAnotherRequest)
                AnnounceChange();
        }
        else if (first is not null && GetRewardPriority(first) > PriorityThresholdToShow)
        {
            LogChoice(first, candidates);
            Show(first);
        }
    }

    /// <summary>Returns the candidates that are left.</summary>
    private List<ShowPopupRequest> ConsumeSilentCandidates()
    {
        List<ShowPopupRequest> candidates =
            [.. explicitRequests, .. rewardsService.Rewards.Where(IsCandidate).Select(reward => new ShowPopupRequest(reward))];
        isConsuming = true;
        try
        {
            candidates.RemoveAll(TryAutoConsume);
            return candidates;
        }
        finally
        {
            isConsuming = false;
        }
    }

    private bool TryAutoConsume(ShowPopupRequest request)
    {
        if (!ShouldAutoConsume(request))
            return false;
        explicitRequests.Remove(request);
        if (request.Reward is { } reward && rewardsService.HasReward(reward.Id))
        {
            logger.LogRelease(LogLevel.Log, $"Auto consumed reward '{request.Source}' \"{reward.Id}\"");
            rewardsService.ConsumeReward(reward);
        }

        return true;
    }

    private void Show(ShowPopupRequest request)
    {
        try
        {
            if (request.RewardFromBuffer is { } reward && IsBossReward(reward))
            {
                // Its fight was cut short by a team change, and has no result to show.
                logger.LogRelease(LogLevel.Warning, "Boss fight reward is not expected here");
                rewardsService.ConsumeReward(reward, silent: true);
                return;
            }

            processingRequest = request;
            if (PopupRules.TakesTurn(request))
                turns.Tell();
            var popup = PopupFor(request);
            screenManager.EnqueueShowPopup(popup.SmItemName!, popup.Argument, TransitionType.Default, doNotUnwindStack: true);
        }
        finally
        {
            AnnounceChange();
        }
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

    private void LogChoice(ShowPopupRequest chosen, List<ShowPopupRequest> candidates)
    {
        var rewards = string.Join(", ", rewardsService.Rewards.Select(reward => reward.RewardContext?.Source));
        var requests = string.Join(", ", candidates.Select(Describe));
        logger.LogRelease(
            LogLevel.Log, $"Showing popup '{Describe(chosen)}'. Rewards queue: '{rewards}. All rewards requests: {requests}'");

        string Describe(ShowPopupRequest request) => request.ShortToString(GetRewardPriority(request));
    }

    private void AnnounceChange() => messageHub.PublishMessage(new Message.Ui.NotificationPopupChange());
}
