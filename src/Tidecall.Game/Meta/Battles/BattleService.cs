using System.Globalization;
using Google.Protobuf;
using Tidecall.Game.Common;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>
/// The client's copy of the server's battle schedule: asks for each battle when it is due, hands it to the listeners,
/// and ends it, paying its reward, at the server's end time.
/// </summary>
public sealed partial class BattleService(
    StateServiceContext context,
    TeamService teamService,
    RewardsService rewardsService,
    MechanicsAvailabilityService mechanics,
    SeaTurns turns,
    GetNewMainScopeCancellationTokenSource newCancellationSource)
    : BaseStateService(context), IInitializable, ITickable, IDisposable,
        IMessageReceiver<Message.World.RegionChangeStarted>,
        IMessageReceiver<Message.World.RegionChangeFinished>,
        IMessageReceiver<Message.World.EnvironmentInitialized>
{
    /// <summary>A boss or quick battle that was ordered this long ago and hasn't come was fought while the game slept.</summary>
    public static readonly TimeSpan LongestWaitForOrderedBattle = TimeSpan.FromMinutes(3);

    private static readonly TimeSpan PauseAfterCheatBattle = TimeSpan.FromSeconds(5), LongestRest = TimeSpan.FromDays(1);

    private readonly LatestRun requests = new();
    private readonly RetryPause pause = new(context.MessageHub);
    private readonly ClockWatch clock = new();
    private LruCache<string, StartBattleInfo> battleInfoById = new(capacity: 1);
    private Action<StartBattleInfo>? listeners;
    private GetCurrentBattleReply? lastQuickBattleReply;
    private DateTime nextBattleRequestTime = DateTime.MaxValue, bossChallengeTime;
    private StartBattleInfo? lastEnded;
    private bool isAnswerDue, isEndingBattle;

    public event Action? OnBossChallengeRefused;

    /// <summary>The battle that is scheduled or being fought.</summary>
    public StartBattleInfo? CurrentBattle { get; private set; }

    /// <summary>The server's answer is on its way, and may bring a battle at any moment.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>The server's last answer was a clear no.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>There is a current battle, or there may be one: only the server's next answer will tell.</summary>
    public bool IsBattleAtSea => CurrentBattle is not null || IsAsking || (isAnswerDue && AreBattlesRequestable);

    /// <summary>The battle of the latest reply, also after its end.</summary>
    public StartBattleInfo? LastBattle { get; private set; }

    /// <summary>The quick battle whose waves are the current battles.</summary>
    public StartBattleInfo? LastQuickBattleInfo { get; private set; }

    /// <summary>A boss was challenged and has not arrived yet.</summary>
    public bool ScheduledBossFight { get; private set; }

    public bool AreBattlesRequestable { get; private set; }

    private bool IsPaused => !HasCharacter || mechanics.TeamChangesInProgress.Value;

    public void Initialize()
    {
        Reset();
        MessageHub.Subscribe(this);
    }

    public void Dispose()
    {
        MessageHub.Unsubscribe(this);
        requests.Cancel();
    }

    public override void OnReady()
    {
        base.OnReady();
        battleInfoById = new LruCache<string, StartBattleInfo>(Model.Settings.PriorBattleInfoListSize);
        nextBattleRequestTime = DateTime.UnixEpoch;
        MessageHub.PublishMessage(new Message.State.AutoBossChallengeCountChanged());
    }

    public void Tick()
    {
        if (IsPaused)
            return;
        var now = ServerTime;
        if (clock.GetSetback(now) > TimeSpan.Zero)
        {
            // What has ended by the wrong clock may have yet to be fought, and what waits for its time would wait for too long.
            if (CurrentBattle is null)
                battleInfoById.Clear();
            requests.Start(newCancellationSource());
            (nextBattleRequestTime, isAnswerDue) = (now, true);
        }

        if (now >= CurrentBattle?.MetaData.EndDateTime)
            EndCurrentBattle();
        if (now < nextBattleRequestTime || IsAsking || !AreBattlesRequestable || (!IsBattleAtSea && !turns.MayFight(ScheduledBossFight)))
            return;
        if (CurrentBattle is not null)
            Logger.LogRelease(LogLevel.Warning, "A new battle is requested while the previous one is still in process.");
        RequestNextBattle().Forget();
    }

    /// <summary>
    /// Ends when it is known whether the crew is in a battle. If it can't be in one, the next has its turn after the welcome, or the news of
    /// the crew.
    /// </summary>
    public Task EnsureReady()
    {
        // Whoever was away for long has left none.
        isAnswerDue |= LastBattle is null && !rewardsService.Rewards.Any(reward => reward.RewardContext?.Source == RewardSource.Afk);
        return isAnswerDue ? RequestNextBattle() : Task.CompletedTask;
    }

    /// <summary>The listener hears of the current battle at once, then of every new battle and quick-battle wave.</summary>
    public void RegisterOnNextMainBattleResponseReceivedListener(Action<StartBattleInfo>? listener)
    {
        listeners += listener;
        if (CurrentBattle is not null)
            listener?.Invoke(CurrentBattle);
    }

    public void UnregisterOnNextMainBattleResponseReceivedListener(Action<StartBattleInfo>? listener) => listeners -= listener;

    public void RequestFightBoss()
    {
        if (!ScheduledBossFight)
            ChallengeBoss().Forget();
    }

    public void RequestSpawnQuickBattleWave(DateTime startTime)
    {
        if (lastQuickBattleReply?.Clone() is not { } wave)
            return;
        wave.StartTime = TimeUtils.FromUtcTimeMs(startTime);
        CurrentBattle = CreateBattleData(wave, Model);
        listeners?.Invoke(CurrentBattle);
    }

    public void FinishCurrentFightInstantly()
    {
        ScheduledBossFight = false;

        // A boss's reward comes with his result, and the server may go on with the fight until then.
        if (CurrentBattle is { IsBossBattle: false, StateUpdateAfterBattle.Reward: { } reward })
            rewardsService.ResetRewardAvailabilityTime(reward);
        isAnswerDue |= CurrentBattle is not null;
        EndCurrentBattle();
        nextBattleRequestTime = ServerTime + Model.Settings.ChangeTeamRequestBattleDelay;
    }

    /// <summary>Drops the requests that are under way: the next battle is another crew's, to whom even the one under way is new.</summary>
    public void Reset()
    {
        battleInfoById.Clear();
        requests.Start(newCancellationSource());
    }

    public void SetAutoBossChallenge(int count)
    {
        Character.AutoBossChallengesCount = count;
        MessageHub.PublishMessage(new Message.State.AutoBossChallengeCountChanged());
    }

    public void OnCheatBattleStart(StartBattleInfo battle)
    {
        FinishCurrentFightInstantly();
        CurrentBattle = battle;
        nextBattleRequestTime = battle.MetaData.EndDateTime + PauseAfterCheatBattle;
    }

    public MessageAction OnMessageReceived(Message.World.RegionChangeStarted message, bool consumed) => SetRequestable(false);

    public MessageAction OnMessageReceived(Message.World.RegionChangeFinished message, bool consumed) => SetRequestable(true);

    public MessageAction OnMessageReceived(Message.World.EnvironmentInitialized message, bool consumed) => SetRequestable(true);

    private MessageAction SetRequestable(bool requestable)
    {
        AreBattlesRequestable = requestable;
        return MessageAction.Ignored;
    }

    private async Task ChallengeBoss()
    {
        (ScheduledBossFight, bossChallengeTime) = (true, ServerTime);
        if (await Connection.SendRequestAsync<ChallengeBossReply>(new ChallengeBossRequest(), requests.Token) is not null)
            return;
        ScheduledBossFight = false;
        OnBossChallengeRefused?.Invoke();
    }

    private async Task RequestNextBattle()
    {
        IsAsking = true;
        try
        {
            while (ServerTime < nextBattleRequestTime)
                await Wait.NextFrame(requests.Token);
            isAnswerDue = true;

            // Settled first, so that neither what ends early nor a battle that cannot be built is asked for again at once.
            ScheduleNextRequest(0);
            var answer = await Connection.SendInBackgroundAsync<IMessage>(new GetCurrentBattleRequest(), requests.Token);
            if (!HasCharacter)
                return;
            if (answer is not GetCurrentBattleReply reply || !reply.TeamEntities.Any(fighter => fighter.Id == Character.Id))
            {
                (nextBattleRequestTime, IsRefused) = (ServerTime + pause.Next(), answer is not null);
                return;
            }

            pause.Reset();
            IsRefused = false;
            await MeetCrew(reply);

            // Some servers are early.
            while (CurrentBattle?.MetaData.EndDateTime <= TimeUtils.UtcTimeMs(reply.StartTime))
                await Wait.NextFrame(requests.Token);
            isAnswerDue = false;
            Receive(reply);
        }
        catch (OperationCanceledException)
        {
            // The team has changed, or the session is over.
        }
        catch (Exception failure)
        {
            Logger.LogRelease(LogLevel.Error, $"RequestNextBattle: {failure}");
        }
        finally
        {
            IsAsking = false;
            if (isAnswerDue)
                rewardsService.Recall().Forget();
        }
    }

    // A mate who has just come aboard is in the battle before the client has heard of him. Whoever is still unknown then has left. The mate
    // who came for him fights in his place, if there is one.
    private async Task MeetCrew(GetCurrentBattleReply reply)
    {
        var crew = teamService.MemberById;
        if (reply.TeamEntities.All(fighter => crew.ContainsKey(fighter.Id)))
            return;

        Logger.LogRelease(LogLevel.Warning, $"Battle {reply.Id} has members whom the team doesn't have yet.");
        await teamService.RequestUpdateTeam(overrideCurrentStage: false).Briefly(BriefWait, requests.Token);
        crew = teamService.MemberById;
        var newcomers = new Queue<string>(crew.Keys.Except(reply.TeamEntities.Select(fighter => fighter.Id)));
        foreach (var stranger in reply.TeamEntities.Where(fighter => !crew.ContainsKey(fighter.Id)).ToList())
        {
            if (newcomers.TryDequeue(out var newcomer))
                stranger.Id = newcomer;
            else
                reply.TeamEntities.Remove(stranger);
        }
    }

    private void ScheduleNextRequest(long serverWishMs)
    {
        var earliest = TimeUtils.FromUtcTimeMs(ServerTime) + (long)Model.Settings.RequestNextBattleCooldown.TotalMilliseconds;
        nextBattleRequestTime = TimeUtils.UtcTimeMs(Math.Max(earliest, serverWishMs));
    }

    private void Receive(GetCurrentBattleReply reply)
    {
        if (TimeUtils.UtcTimeMs(reply.NextBattleRequestTime) - LongestRest > ServerTime)
        {
            Logger.LogRelease(LogLevel.Warning, $"The next battle request time {reply.NextBattleRequestTime} is unusable.");
            reply.NextBattleRequestTime = reply.EndTime;
        }

        ScheduleNextRequest(reply.NextBattleRequestTime);
        if (reply.WithBoss || (ServerTime - bossChallengeTime).Duration() > LongestWaitForOrderedBattle)
            ScheduledBossFight = false;
        var battle = CreateBattleData(reply, Model);
        if (!battle.IsSameFightAs(CurrentBattle))
            EndCurrentBattle();
        CurrentBattle = LastBattle = battle;
        if (battleInfoById.ContainsKey(reply.Id))
        {
            Logger.LogRelease(LogLevel.Warning, "RequestNextBattle: received the same battle");
            return;
        }

        battleInfoById.Add(reply.Id, battle);

        // The clock was set back, and the fight is fought once more.
        if (ServerTime < battle.MetaData.EndDateTime)
            lastEnded = null;
        var after = battle.StateUpdateAfterBattle;
        if (after.Reward is not null && rewardsService.RewardConsumed(after.Reward.Id))
            after.ResetReward();
        SetAutoBossChallenge(reply.AutoChallenges);
        if (battle.IsQuickBattle)
            (lastQuickBattleReply, LastQuickBattleInfo) = (reply, battle);
        // After a restart the server's buffer holds the reward already; it is due only at the battle's end. What was handed over when a
        // change of crew cut the battle short stays: its card may be open.
        if (after.Reward is { ForceRedeem: false } reward)
            rewardsService.RemoveReward(reward.Id);
        Announce(battle);
    }

    private void Announce(StartBattleInfo battle)
    {
        var (now, facts) = (ServerTime, battle.MetaData);
        Logger.LogRelease(LogLevel.Log, string.Create(
            CultureInfo.InvariantCulture,
            $"currentTime: {now} | battleStartTime: {facts.StartDateTime} | duration: {facts.BattleDuration.TotalSeconds}"
            + $" | nextBattleRequestTime: {nextBattleRequestTime} | type: {facts.BattleType} | is won: {facts.IsWon}"));
        MessageHub.PublishMessage(new Message.Battle.BattleInfoReceived(battle));
        if (!battle.IsQuickBattle)
        {
            listeners?.Invoke(battle);
            return;
        }

        if (now < facts.StartDateTime + Model.Settings.QuickBattleStartThreshold)
            MessageHub.PublishMessage(new Message.Battle.ShowQuickBattleAnimation(battle));
        if (battle.StateUpdateAfterBattle.Reward is { } reward)
            rewardsService.ConsumeRewardCost(reward);
    }

    // The battle stays current while its end is told, and ends once whatever the receivers do, or if the server sends it again.
    private void EndCurrentBattle()
    {
        if (CurrentBattle is not { } battle || isEndingBattle)
            return;
        isEndingBattle = true;
        if (!battle.IsSameFightAs(lastEnded))
            TellEnd(battle);
        if (ServerTime >= battle.MetaData.EndDateTime)
            lastEnded = battle;
        (lastQuickBattleReply, CurrentBattle, LastQuickBattleInfo, isEndingBattle) = (null, null, null, false);
    }

    private void TellEnd(StartBattleInfo battle)
    {
        if (!battle.MetaData.IsWon)
            Host.Guard(() => SetAutoBossChallenge(0));
        if (battle.StateUpdateAfterBattle.Reward is { } reward)
            Host.Guard(() => rewardsService.AddReward(reward, usingRewardBuffer: true));
        Host.Guard(() => MessageHub.PublishMessage(new Message.Battle.BattleEndTime(battle)));
    }
}
