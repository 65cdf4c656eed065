/*
 * Takes battles from the battle service, or from a cheat, and shows the newest one through either
 * the normal or the quick controller. A battle passes through GenerateNextBattleSpot into
 * waitingBattle, and SetUpWaitingBattle takes it out once the scene is clear. The isSettingUp flag
 * keeps two set-ups from overlapping, and a battle that comes in meanwhile is picked up when the
 * running one ends. Setup must be called first: it supplies the boats and subscribes to the
 * service and to the world's speed. The properties tell other code whether the sea is free,
 * combining the scene's state with the service's.
 */
using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>Hands each battle of the server to the controller that shows it, one set-up at a time.</summary>
public sealed class MainBattleManager : Component, IBattleEntities, IFleetBattles, ISeaSights
{
    /// <summary>
    /// Seconds from now to a cheat battle's start, and from that start to the time at which the
    /// next battle may be requested.
    /// </summary>
    private const double CheatBattleLead = 10, CheatBattleInterval = 40;

    private static readonly TimeSpan TimeForCard = TimeSpan.FromSeconds(30);

    [Inject] private readonly ITimeProvider timeProvider = null!;
    [Inject] private readonly BattleService battleService = null!;
    [Inject] private readonly IBattleManager battleManager = null!;
    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly MainStageService mainStageService = null!;
    [Inject] private readonly StageProgressionTextController stageText = null!;
    [Inject] private readonly CoinPoolManager coins = null!;
    [Inject] private readonly GetBoatingScopeCancellationToken cancellationToken = null!;

    private List<Boat>? allBoats;
    private BattleControllerBase? activeBattleController;
    /// <summary>
    /// The first is the battle last handed to a controller, and stays set after its end. The second
    /// is the newest one not yet taken, or null.
    /// </summary>
    private StartBattleInfo? currentBattleStartInfo, waitingBattle;
    private bool isSettingUp;

    public NormalBattleController NormalBattleController { get; init; } = null!;
    public QuickBattleController QuickBattleController { get; init; } = null!;

    public FishingSpotBase? CurrentFishingSpot => activeBattleController?.CurrentFishingSpot;

    public SceneObject? Boss => CurrentFishingSpot?.Boss?.Object;

    /// <summary>A fight, its ending or a boss's result still holds the scene.</summary>
    public bool IsFightShown => NormalBattleController.CurrentState == NormalBattleController.State.Battle;

    /// <summary>
    /// Wider than the scene alone: it also counts a battle that the service holds at sea while
    /// nothing of it is shown yet.
    /// </summary>
    public bool IsSeaTaken => IsSomethingShown || battleService.IsBattleAtSea;

    /// <summary>
    /// A normal battle makes the sea busy from its start time on, a quick one as soon as it is the
    /// current battle. A request still under way counts too.
    /// </summary>
    public bool IsSeaBusy => IsSomethingShown || battleService.IsAsking
        || (battleService.CurrentBattle is { } battle && (battle.IsQuickBattle || timeProvider.GetTime() >= battle.MetaData.StartDateTime));

    /// <summary>
    /// With a battle at hand there is time if the next request comes before its end, or if its
    /// start is more than 30 seconds away: at 40 seconds there is time, at exactly 30 there is not.
    /// Without a battle the answer is yes only when the service has been refused.
    /// </summary>
    public bool HasTimeForCard => battleService.CurrentBattle is { MetaData: var facts } battle
        ? battle.NextBattleRequestTime < facts.EndDateTime || timeProvider.GetTime() + TimeForCard < facts.StartDateTime
        : battleService.IsRefused;

    public StartBattleInfo? FightWithoutResult => NormalBattleController.FightWithoutResult;

    private bool IsSomethingShown => IsFightShown || coins.AreCoinsFlying || stageText.IsPlaying || worldManager.IsInRegionTransition;

    /// <summary>From the first call on, every battle of the service is shown.</summary>
    public void Setup(List<Boat> boats)
    {
        // The boats double as the mark that set-up has been done, so a second call neither
        // subscribes twice nor swaps the list.
        if (allBoats is not null)
            return;

        (allBoats, activeBattleController) = (boats, NormalBattleController);
        worldManager.OnSpeedChanged += OnSpeedChanged;
        battleService.RegisterOnNextMainBattleResponseReceivedListener(GenerateNextBattleSpot);
    }

    /// <summary>Of several battles that wait for the scene only the newest is shown.</summary>
    public void GenerateNextBattleSpot(StartBattleInfo? battleStartInfo)
    {
        // A null battle ends up here as well as one without data.
        if (battleStartInfo?.Data is null)
        {
            logger.LogRelease(LogLevel.Error, "'battleStartInfo' has no data! Battle will be skipped!");
            return;
        }

        // During a running cheat battle, newcomers are dropped rather than kept waiting, so they
        // cannot cut it short.
        if (battleManager.IsBattleStarted && currentBattleStartInfo is { MetaData.IsCheatBattle: true })
            return;

        // Overwrites a battle that still waits. If A is being loaded while B and then C arrive, C
        // follows A and B is not shown.
        waitingBattle = battleStartInfo;
        if (!isSettingUp)
            SetUpWaitingBattle().Forget();
    }

    public void LeaveFight() => NormalBattleController.LeaveFight();

    /// <summary>Ends the service's battle, reward and all, and clears the scene of it.</summary>
    public Task ForceStopBattle()
    {
        // Cleared first, so that a set-up still waiting for the scene finds nothing to show and
        // returns.
        waitingBattle = null;
        battleService.FinishCurrentFightInstantly();
        return activeBattleController?.ForceStopBattle() ?? Task.CompletedTask;
    }

    /// <summary>Shows a battle that no server knows of: in ten seconds, or so many seconds into its fight.</summary>
    public void StartCheatBattle(
        BattleData data, IReadOnlyList<TeamMemberSummary> team, IReadOnlyDictionary<string, MobEntry> mobModels, float fastForwardTime)
    {
        // The cheat uses the same simulation as real battles, so it is turned down while that is
        // in use or while the service cannot take battles.
        if (battleManager.IsBattleStarted)
            logger.LogRelease(LogLevel.Warning, "There is an ongoing battle! Wait until it's over!");
        else if (!battleService.AreBattlesRequestable)
            logger.LogRelease(LogLevel.Warning, "The battle cannot be started now! Wait until the battles can be run again!");
        else
            RunCheatBattle(data, team, mobModels, fastForwardTime).Forget();
    }

    public SceneObject? GetEntityForID(string? entityID) => activeBattleController?.GetEntityForID(entityID);

    public string? GetEntityIDForEntity(SceneObject entity) => activeBattleController?.GetEntityIDForEntity(entity);

    /// <summary>
    /// Looks in the battle last set up, so the name can still be found after its fight. Null before
    /// the first battle or for an unknown skill.
    /// </summary>
    public string? GetSkillNameKey(string skillID) => currentBattleStartInfo?.MetaData.SkillNames.GetValueOrDefault(skillID);

    protected override void OnDestroyed()
    {
        (allBoats, waitingBattle) = (null, null);
        // The handler reads the boat list without a null check, so it must not be called once the
        // list is gone.
        worldManager.OnSpeedChanged -= OnSpeedChanged;
        battleService.UnregisterOnNextMainBattleResponseReceivedListener(GenerateNextBattleSpot);
    }

    private void OnSpeedChanged(float speed)
    {
        // The trail follows the share of normal speed: 1 at full sail, 0.5 at half speed, 0 at a
        // standstill.
        foreach (var boat in allBoats!)
            boat.ChangeFoamTrailSize(speed / worldManager.NormalSpeed);
    }

    private async Task SetUpWaitingBattle()
    {
        // Fetched once, so that the check at the end is made against the same scope the set-up
        // began in.
        var token = cancellationToken();
        isSettingUp = true;
        try
        {
            await ClearTheScene(token);
            // Read after the wait, not before it: a newer battle may have replaced the one that
            // started this set-up, or a forced stop may have removed it.
            if (waitingBattle is not { } battle)
                return;

            (currentBattleStartInfo, waitingBattle) = (battle, null);
            // Goes to the controller of the previous battle, so it has to come before the switch
            // below.
            activeBattleController?.ResetBattleSpot();
            (NormalBattleController.Enabled, QuickBattleController.Enabled) = (!battle.IsQuickBattle, battle.IsQuickBattle);
            activeBattleController = battle.IsQuickBattle ? QuickBattleController : NormalBattleController;
            // For a normal battle this covers loading the models and starting the paused
            // simulation, not the fight, so the next battle can be accepted early.
            await activeBattleController.SetupBattleSpot(battle);
        }
        finally
        {
            // Runs after a failure or an early return too; otherwise the flag would stay set and
            // no later battle would be set up. A battle that came in meanwhile gets its own pass
            // unless the scope has ended.
            isSettingUp = false;
            if (waitingBattle is not null && !token.IsCancellationRequested)
                SetUpWaitingBattle().Forget();
        }
    }

    // The service has gone on to the new battle already, so the old one is stopped in the scene alone.
    private async Task ClearTheScene(CancellationToken token)
    {
        if (battleManager.IsBattleStarted)
        {
            logger.LogRelease(
                LogLevel.Warning,
                "Attempt to start a MainBattleManager battle when there is already one in progress! Current one will be terminated!");
            // Returns after the old fight's ending has played and its state has been left, not
            // just when the simulation stops.
            await NormalBattleController.ForceStopBattle();
        }

        // The simulation may be long finished while the ending or a boss's result is still on
        // show.
        if (IsFightShown)
            await Wait.While(() => IsFightShown, token);
    }

    private async Task RunCheatBattle(
        BattleData data, IReadOnlyList<TeamMemberSummary> team, IReadOnlyDictionary<string, MobEntry> mobModels, float fastForwardTime)
    {
        // A trial run straight to the end. It yields the outcome, duration and telemetry that a
        // server would otherwise send; the same data is then fought again on screen.
        battleManager.StartBattle(data, unpause: true);
        battleManager.FastForwardBattle(-1, autoUnpause: true);
        var duration = battleManager.Duration;
        var hasBoss = data.EnemyTeamData.Entities.Exists(entity => entity.SlotType == SlotType.Boss);
        var result = new BattleMetaData
        {
            BattleId = "MockBattle",
            MobsTemplateId = "NoTemplate",
            IsWon = battleManager.Outcome == BattleOutcome.PlayerWin,
            IsWithBoss = hasBoss,
            HasBossIntro = true,
            BattleType = hasBoss ? Proto.BattleType.Boss : Proto.BattleType.Mobs,
            MobsModels = mobModels,
            StageId = mainStageService.CurrentStage.Id,
            FullTelemetry = [.. battleManager.GetFullTelemetry()],
            TelemetryHash = battleManager.GetTelemetryHash(),
            IsCheatBattle = true,
        };

        // Takes the trial run out of the simulation, without which the battle would be treated as
        // one already in progress. It also precedes the boats, because calling off an approaching
        // battle brings the regular fleet back.
        await NormalBattleController.ForceStopBattle();
        await NormalBattleController.SetupCheatBattleBoats(team);

        // Taken after the boats have loaded, so loading does not eat into the lead. A value of 12
        // puts the start 12 seconds in the past, and the controller then fast-forwards that far;
        // zero or less gives a start in ten seconds.
        var start = timeProvider.GetTime().AddSeconds(fastForwardTime > 0 ? -fastForwardTime : CheatBattleLead);
        var battle = new StartBattleInfo
        {
            MetaData = result with { StartDateTime = start, EndDateTime = start.AddSeconds(duration) },
            Data = data,
            StateUpdateAfterBattle = new(null, result.StageId),
            NextBattleRequestTime = start.AddSeconds(CheatBattleInterval),
        };
        // The service learns of the battle before the scene does, as it would with one from the
        // server.
        battleService.OnCheatBattleStart(battle);
        GenerateNextBattleSpot(battle);
    }
}
