/*
 * Leads a battle through its states by the seconds left until the server's start time.
 * SetupBattleSpot loads the enemies and starts the simulation paused; OnUpdate then moves from
 * BattleDataAvailable through BattleSetup and BoatsPositioning to Battle, where RunFight takes
 * over until PostBattle. A battle that loses its simulation before the fight is called off and
 * goes to PostBattle directly. Progress flags live in showing, which is replaced with each new
 * battle, so code that waits must check that CurrentBattle is still the one it began with. After a
 * pause, CatchUp brings simulation and world back to the clock.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>Makes the scene meet a mob or boss battle's start and end on the server's clock.</summary>
public sealed partial class NormalBattleController : BattleControllerBase, IMessageReceiver<Message.Battle.BattleEndTime>
{
    // Seconds before the start.
    private const double SpawnMobsLead = 5, SpawnBossLead = 3.2, BossIntroLead = 8, BoatsPositioningLead = 3;
    /// <summary>
    /// Both are longer than the matching set-up leads of 3.2 and 8 seconds, because the
    /// notification is sent only before set-up begins.
    /// </summary>
    private const double BossNotificationLead = 5, BossNotificationWithIntroLead = 9.5;

    /// <summary>
    /// StoppingDistance is a length in the world; the others are seconds.
    /// </summary>
    private const float BossNotificationDisplayTime = 1, StoppingDistance = 5, MaxBattleOvertime = 1, ResumeSailingTime = 1;

    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly Logger logger = null!;

    private Showing showing = new();
    private bool cheatBattleBoatsPresent;
    /// <summary>
    /// Server time at the last pause, from which CatchUp works out how much was missed.
    /// </summary>
    private DateTime pauseTime;

    /// <summary>
    /// The order matters: whatever comes before Battle counts as before the fight.
    /// </summary>
    public enum State { BattleDataAvailable, BattleSetup, BoatsPositioning, Battle, PostBattle }

    public BossFishingSpot BossFishingSpot { get; init; } = null!;
    public bool ForceShowPlayerHealthBars { get; init; }
    public bool ForceShowEnemyHealthBars { get; init; }

    /// <summary>
    /// Starting in PostBattle keeps OnUpdate idle until a battle has been set up.
    /// </summary>
    public State CurrentState { get; private set; } = State.PostBattle;

    public bool IsCurrentBattleWithBoss => CurrentBattle is { IsBossBattle: true };

    public override FishingSpotBase CurrentFishingSpot => IsCurrentBattleWithBoss ? BossFishingSpot : FishingSpot;

    /// <summary>The fight is over, and only goes when its result has been told.</summary>
    public StartBattleInfo? FightWithoutResult => CurrentState == State.Battle && showing.IsResultDue ? CurrentBattle : null;

    private bool IsBeforeFight => CurrentState < State.Battle;

    /// <summary>
    /// Negative once the start has passed. Needs a current battle, as does the check of the end
    /// time.
    /// </summary>
    private double SecondsToStart => (CurrentBattle!.MetaData.StartDateTime - TimeProvider.GetTime()).TotalSeconds;

    private bool IsPastEndTime => TimeProvider.GetTime() >= CurrentBattle!.MetaData.EndDateTime;

    /// <summary>Never interrupts a running fight: it waits for that to end.</summary>
    public override async Task SetupBattleSpot(StartBattleInfo battle)
    {
        // Replacing the battle and its flags earlier would pull them from under the running fight.
        if (CurrentState == State.Battle)
            await WaitForPostBattle();

        (CurrentBattle, showing) = (battle, new());
        // A battle that arrives after its end is not shown, and the state is left as it was.
        if (IsPastEndTime)
        {
            logger.LogRelease(LogLevel.Debug, "fight already finished");
            ResetBattleSpot();
            return;
        }

        MessageHub.PublishMessage(new Message.Battle.BattleAboutToSetup(battle));
        await CurrentFishingSpot.Setup(battle);
        // Loading takes time, in which the battle may have been stopped or have run out. The
        // simulation must not be started for it then.
        if (showing.IsOver || IsPastEndTime)
            return;

        // Read after loading, so the intro is granted on the time really left: with 8 seconds or
        // more it plays, with 7.9 it does not.
        var timeLeft = SecondsToStart;
        showing.HasBossIntro = battle.MetaData.HasBossIntro && timeLeft >= BossIntroLead;
        logger.LogRelease(LogLevel.Debug, timeLeft < 0 ? "Ongoing fight" : "Fight ahead");

        // Stays paused until the fight begins. A player who joins three seconds late gets it
        // fast-forwarded by three seconds, still paused.
        BattleManager.StartBattle(battle.Data, unpause: false);
        if (timeLeft < 0)
            BattleManager.FastForwardBattle(-timeLeft, autoUnpause: false);
        // Set last, because OnUpdate calls off a battle in this state whose simulation is not
        // running.
        CurrentState = State.BattleDataAvailable;
    }

    /// <summary>
    /// Switches off both spots, since CurrentFishingSpot may already point to the one of a newer
    /// battle.
    /// </summary>
    public override void ResetBattleSpot() => FishingSpot.Object.Active = BossFishingSpot.Object.Active = false;

    public override async Task ForceStopBattle()
    {
        // Kept from before the wait, as the spot is derived from the current battle and changes
        // along with it.
        var (battle, spot) = (CurrentBattle, CurrentFishingSpot);
        // Releases the waits in Fight, which would otherwise hold on until the server's end time.
        showing.IsOver = true;
        BattleManager.StopBattle();
        if (CurrentState == State.Battle)
        {
            await WaitForPostBattle();

            // Another waiter may have gone on to the next battle already.
            if (CurrentBattle != battle)
                return;
        }

        BattleActionManager.FreeAllBattleAssets();
        spot.ResetEnemies();
        // A battle that was being fought has entered PostBattle through RunFight by now; one still
        // approaching has nobody else to end it.
        if (IsBeforeFight)
            CallOff();
    }

    /// <summary>The fleet shows these members until the next battle is over.</summary>
    public Task SetupCheatBattleBoats(IReadOnlyList<TeamMemberSummary> team)
    {
        // Tells EnterPostBattle to bring the regular boats back. Members and boats are paired in
        // order, and whatever is left over on either side is ignored.
        cheatBattleBoatsPresent = true;
        return Task.WhenAll(Player.ListAllBoats.Zip(team, (boat, member) => boat.Setup(member)));
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEndTime message, bool consumed)
    {
        var battle = message.BattleInfo;
        // Determined before the stop below, which can change the state at once.
        var isShown = CurrentState == State.Battle && battle.IsSameFightAs(CurrentBattle);
        (CurrentState == State.Battle ? GuardOvertime() : ForceStopBattle()).Forget();

        // A boss's reward is only handed over with its result, so that is shown even if the player missed the fight. A defeat before the
        // fight's beginning is nobody's.
        var hasBegun = TimeProvider.GetTime() >= battle.MetaData.StartDateTime;
        // A fight on show tells its own result. One that was missed is told here if it had begun
        // or carries a reward.
        if (!isShown && battle.IsBossBattle && (hasBegun || battle.StateUpdateAfterBattle.Reward is not null))
            TellResult(battle);
        return MessageAction.Ignored;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        MessageHub.Subscribe(this);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsBeforeFight)
            return;

        // The simulation was stopped from elsewhere, so there is nothing left to approach.
        if (!BattleManager.IsBattleStarted)
        {
            CallOff();
            return;
        }

        var timeLeft = SecondsToStart;
        // Comes before the check of the start, so a late joiner goes through set-up, positioning
        // and battle in one update and skips none of their work.
        Approach(timeLeft);
        if (timeLeft <= 0)
            EnterBattle();
        else if (CurrentState == State.BattleDataAvailable)
            AnnounceBoss(timeLeft);
    }

    // Neither the simulation nor the world has moved in the meantime.
    protected override void OnPauseChanged(bool paused)
    {
        if (paused)
            pauseTime = TimeProvider.GetTime();
        else if (CurrentState != State.PostBattle && BattleManager.IsBattleStarted)
            CatchUp();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MessageHub.Unsubscribe(this);
    }

    private void Approach(double timeLeft)
    {
        var lead = showing.HasBossIntro ? BossIntroLead : IsCurrentBattleWithBoss ? SpawnBossLead : SpawnMobsLead;
        // Two separate checks, not alternatives: with two seconds left both steps are taken in the
        // same call.
        if (CurrentState == State.BattleDataAvailable && timeLeft <= lead)
            EnterBattleSetup();
        if (CurrentState == State.BattleSetup && timeLeft <= BoatsPositioningLead)
            EnterBoatsPositioning();
    }

    private void AnnounceBoss(double timeLeft)
    {
        var lead = showing.HasBossIntro ? BossNotificationWithIntroLead : BossNotificationLead;
        if (!IsCurrentBattleWithBoss || showing.IsAnnounced || timeLeft > lead)
            return;

        // Remembered per battle, as this is reached on each update until set-up begins.
        showing.IsAnnounced = true;
        screenManager.SendMessageToItem(SMItem.SMScreen.BoatingScreen, new ShowBossEncounterNotification(BossNotificationDisplayTime));
    }

    private void EnterBattleSetup()
    {
        CurrentState = State.BattleSetup;
        // Placed before it is switched on, so that it does not show up where the last battle left
        // it.
        PlaceSpotForTimeLeft();
        CurrentFishingSpot.Object.Active = true;
        if (!TryCreatePlayerWrappers())
            return;

        // Whoever joins after the start sees the enemies in place without their entrances.
        CreateEnemyWrappers(skipIntros: SecondsToStart < 0, bossIntro: showing.HasBossIntro);
        PositionForCombat(EnemyWrappers);
    }

    private void EnterBoatsPositioning()
    {
        CurrentState = State.BoatsPositioning;
        MessageHub.PublishMessage(new Message.Battle.BattlePositioningStarted(CurrentBattle!));
        PositionForCombat(PlayerWrappers);
        // Enemies that have not appeared by now are brought in, so that they are there when the
        // fight begins.
        foreach (var enemy in EnemyWrappers.Where(enemy => enemy is EnemyWrapper { Spawned: false }))
            enemy.Revive(silent: false);
    }

    private void EnterBattle()
    {
        // Changed first, so that OnUpdate no longer treats the battle as approaching.
        CurrentState = State.Battle;
        MessageHub.PublishMessage(new Message.Battle.ReachedFishingSpot());
        StopAtSpot();
        StartCombat();
        RunFight(CurrentBattle!).Forget();
    }

    /// <summary>
    /// The common way out, for a battle that was fought and for one called off.
    /// </summary>
    private void EnterPostBattle()
    {
        CurrentState = State.PostBattle;
        WorldManager.ChangeSpeedInTime(WorldManager.NormalSpeed, ResumeSailingTime);
        EndCombat();
        if (cheatBattleBoatsPresent)
            Player.RestoreRegularBoats().Forget();
        cheatBattleBoatsPresent = false;
        ResetBattleSpot();
        ClearWrappers();
    }

    /// <summary>The fight will not take place, so no end of it will send the fleet and the camera on.</summary>
    private void CallOff()
    {
        // Read before EnterPostBattle overwrites the state. In BattleDataAvailable the fleet has
        // not been readied for combat yet, so it needs no sending on.
        var wasApproaching = CurrentState != State.BattleDataAvailable;
        EnterPostBattle();
        if (wasApproaching)
            Player.SetCurrentState(Player.State.Sailing);
    }

    private bool TryCreatePlayerWrappers()
    {
        foreach (var entity in CurrentBattle!.Data.PlayerTeamData.Entities)
        {
            if (Player.ListAllBoats.Find(boat => boat.TeamMemberSummary?.Id == entity.ID) is not { } boat)
            {
                logger.LogRelease(
                    LogLevel.Assert,
                    $"There is no active player boat with ID: '{entity.ID}', cannot create players wrappers to setup battle");
                // Wrappers made so far stay in the list until ClearWrappers empties it after the
                // battle.
                return false;
            }

            PlayerWrappers.Add(new BoatWrapper(boat, entity.ID).Inject(ObjectResolver));
        }

        return true;
    }

    private void PlaceSpotForTimeLeft()
    {
        var timeLeft = (float)SecondsToStart;
        if (timeLeft < 0)
        {
            // The start has passed, so the spot belongs right at the fleet.
            PlaceSpot(0);
            return;
        }

        // The world may still pick up speed after the last fight, or slow down after a quick one.
        var (speed, rampTime) = (WorldManager.NormalSpeed, Math.Min(ResumeSailingTime, timeLeft));
        // The way at normal speed, corrected for an even change of speed during the ramp. From a
        // standstill, with normal speed 10 and 8 seconds left, the spot goes to 5 + 80 - 5 = 80;
        // the fleet covers 5 in the first second and 70 in the other seven, which leaves the
        // stopping distance of 5.
        PlaceSpot(StoppingDistance + speed * timeLeft + (WorldManager.CurrentSpeed - speed) * rampTime / 2);
        // Must use the same speed and ramp time as the sum above, or the spot arrives early or
        // late.
        WorldManager.ChangeSpeedInTime(speed, rampTime);
    }

    private void StopAtSpot()
    {
        // After a jump of the clock, or a stall, the spot is not where the schedule has it, and the fleet would fight the empty sea.
        if (DistanceToFishingSpot > 2 * StoppingDistance)
            PlaceSpot(StoppingDistance);

        // The usual case: the remaining few units are used for braking. A distance of 7 is kept as
        // it is, while 12 has just been cut to 5.
        if (DistanceToFishingSpot > 0 && WorldManager.CurrentSpeed > 0)
        {
            WorldManager.StopAtDistance(DistanceToFishingSpot);
            return;
        }

        // No way left to brake on, or no speed to cover it with, so fleet and spot are put
        // together at once.
        WorldManager.ChangeSpeedInstantly(0);
        PlaceSpot(0);
    }

    private void CatchUp()
    {
        if (IsPastEndTime)
        {
            // Keeps CheckTelemetry from reporting the late end. The simulation is run out, so the
            // fight can go on to its ending.
            showing.WasSkipped = true;
            BattleManager.FastForwardBattle(-1, autoUnpause: true);
            return;
        }

        // The smaller of the time since the start and the time since the pause. After a ten-second
        // pause with the start four seconds ago only four are missed; deep into a fight it is the
        // full ten. Before the start the value is negative and nothing is forwarded.
        var missed = Math.Min(-SecondsToStart, (TimeProvider.GetTime() - pauseTime).TotalSeconds);
        if (missed > 0)
            BattleManager.FastForwardBattle(missed, autoUnpause: true);
        if (IsBeforeFight)
            PlaceSpotForTimeLeft();
        // The spot has just been moved, so boats already taking their places need new ones.
        if (CurrentState == State.BoatsPositioning)
            PositionForCombat(PlayerWrappers);
    }

    private async Task GuardOvertime()
    {
        // The server's end has come, so Fight may finish as soon as the simulation does. That gets
        // one more scaled second before it is stopped by force.
        showing.IsOver = true;
        var (battle, due) = (CurrentBattle, Clock.Seconds(TimeBase.Scaled) + MaxBattleOvertime);
        // Once another battle is current, this guard must not stop it.
        bool IsOverdue() => CurrentBattle == battle && BattleManager.IsBattleStarted;

        await Wait.While(() => IsOverdue() && Clock.Seconds(TimeBase.Scaled) < due, Token);
        if (IsOverdue())
            await ForceStopBattle();
    }

    /// <summary>
    /// Relies on RunFight to leave the state, and ends at once when no fight is on.
    /// </summary>
    private Task WaitForPostBattle() => Wait.While(() => CurrentState == State.Battle, Token);

    public sealed record ShowBossEncounterNotification(float DisplayTime) : IPassingMessage;

    /// <summary>How far a battle has been shown.</summary>
    private sealed class Showing
    {
        /// <summary>
        /// IsOver means the fight may be left, through the server's end or a forced stop;
        /// IsResultDue means a boss's result has been told and the scene may still be held for it.
        /// </summary>
        public bool IsAnnounced, HasBossIntro, WasSkipped, IsOver, IsResultDue;
    }
}
