using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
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
    BattleService battleService,
    MechanicsAvailabilityService mechanics,
    ITimeProvider timeProvider,
    Logger logger,
    GetMainScopeCancellationToken getToken,
    CompositeBlocker blocker)
    : ITickable
{
    /// <summary>The priority of a request that is held back.</summary>
    public const int PriorityThresholdToShow = -10000;

    // Below those of the quick battles.
    private const int BossCallPriority = 15;

    private static readonly TimeSpan FirstMoment = TimeSpan.FromSeconds(0.7);

    private readonly List<ShowPopupRequest> explicitRequests = [];
    private readonly HashSet<RewardSource> forcedShowReward = [];
    private ShowPopupRequest? processingRequest;
    private bool gameLoaded, isConsuming, haveSuppressedEvaluations, isWaitingForCalm;

    private enum Category { MobsReward, BoatingOnly, AtSea, LevelUp, Promotion, Other }

    public bool IsProcessingRequest => processingRequest is not null;

    /// <summary>
    /// What opens over the sea now covers a boss or the way to a new sea. That begins with the call: a boss takes up to a whole fight to
    /// come. Stages and levels are reached at his end time, before his result and the portal have been shown.
    /// </summary>
    public bool IsSeaCelebrating =>
        battleService.IsBossExpected
        || Env.Di.TryResolve<WorldManager>() is { IsInRegionTransition: true }
        || Env.Di.TryResolve<IFleetBattles>() is { IsBossFightShown: true };

    private bool IsBoatingInFront => IsInFront(SMItem.SMScreen.BoatingScreen);

    // The shopkeeper isn't interrupted either.
    private bool IsCalm => !IsSeaCelebrating && !IsInFront(SMItem.SMScreen.ShopPage);

    // It comes by itself at any moment, so what is to be seen at sea waits behind it.
    private bool IsTeamNewsShown => screenManager.IsVisible(SMItem.SMPopup.TeamChangePopup);

    /// <summary>Rewards of a forced source go first, and are shown even while notifications are off.</summary>
    public void ToggleForcedShowReward(RewardSource rewardSource, bool enable)
    {
        if (enable)
            forcedShowReward.Add(rewardSource);
        else
            forcedShowReward.Remove(rewardSource);
        ShowPopupIfNeeded();
    }

    /// <summary>
    /// Whoever has something to show over the sea asks this last. Until he can show it no further boss is called, or somebody who wakes
    /// one after the other would never see it.
    /// </summary>
    public bool AskForCalmSea()
    {
        if (IsSeaCelebrating && !mechanics.ChallengeBoss.Values.ContainsKey(BossCallPriority))
            PutOffBossCalls().Forget();
        return !IsSeaCelebrating;
    }

    public void Tick()
    {
        if (IsProcessingRequest)
            return;
        if (isWaitingForCalm && IsCalm)
        {
            isWaitingForCalm = false;
            ShowPopupIfNeeded();
        }
        else if (HasDueCandidate())
        {
            ShowPopupIfNeeded();
        }
    }

    private static Category CategoryOf(ShowPopupRequest request) => request.SmItemName switch
    {
        nameof(SMItem.SMPopup.BossFightResultPopup) => Category.BoatingOnly,
        nameof(SMItem.SMPopup.RegionUnlockedPopup) => Category.AtSea,
        nameof(SMItem.SMPopup.LevelUpPopup) => Category.LevelUp,
        nameof(SMItem.SMPopup.PromoTriggerPopup) => Category.Promotion,
        null when request.Source is RewardSource.MobsBattle => Category.MobsReward,
        null when request.Source is RewardSource.Afk or RewardSource.BossBattle or RewardSource.QuickBattle => Category.BoatingOnly,
        _ => Category.Other,
    };

    private static bool IsBossReward(RewardData reward) => reward.RewardContext?.Source == RewardSource.BossBattle;

    private bool IsInFront(string page) =>
        screenManager.IsVisible(page, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false);

    private int GetRewardPriority(ShowPopupRequest request) =>
        IsHeld(request) ? PriorityThresholdToShow : (request.SmItemName, request.Source) switch
        {
            (nameof(SMItem.SMPopup.TeamChangePopup), _) => 10000,
            (nameof(SMItem.SMPopup.BossFightResultPopup) or nameof(SMItem.SMPopup.LevelUpPopup), _) => 10,
            (not null, _) => 0,
            (_, RewardSource.Smelt or RewardSource.AccountLinking) => 1000,
            (_, RewardSource.Afk) => 100,
            (_, RewardSource.QuickBattle) => 10,
            (_, not null) => -1,
            _ => -100,
        };

    private bool IsHeld(ShowPopupRequest request) => CategoryOf(request) switch
    {
        Category.MobsReward => true,
        Category.AtSea => !IsBoatingInFront,
        Category.BoatingOnly => IsTeamNewsShown,
        Category.LevelUp => !IsCalm || screenManager.IsAnyPopupVisible(),
        Category.Promotion => IsSeaCelebrating || !IsBoatingInFront,
        _ => false,
    };

    private bool ShouldAutoConsume(ShowPopupRequest request) => gameLoaded && !IsBeingProcessed(request) && CategoryOf(request) switch
    {
        Category.MobsReward => true,
        Category.BoatingOnly => !IsBoatingInFront && !IsTeamNewsShown,
        _ => false,
    };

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

        isWaitingForCalm = candidates.Exists(request => CategoryOf(request) is Category.LevelUp or Category.Promotion)
            && !(AskForCalmSea() && IsCalm);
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

    private async Task PutOffBossCalls()
    {
        using var hold = mechanics.ChallengeBoss.ScopedSetValue(false, BossCallPriority);
        do
        {
            await Wait.Until(() => IsBoatingInFront && !IsSeaCelebrating, getToken());
            await Wait.Delay(FirstMoment, getToken());
        }
        while (!IsBoatingInFront);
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
