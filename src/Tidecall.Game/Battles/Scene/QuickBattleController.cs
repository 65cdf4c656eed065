/*
 * Takes a wave through its states: SetupBattleSpot places it ahead and leaves it in BattleSetup,
 * OnUpdate notices that it is close and starts RunQuickFight, which announces the arrival, waits
 * for the enemies to fly away and resets the spot. CurrentBattle is null between waves and also
 * tells a setup whether it has been overtaken.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Battles;

/// <summary>Shows one wave of a quick battle: it comes up ahead, reaches the fleet and is cleared away unfought.</summary>
public sealed class QuickBattleController : BattleControllerBase, IPriorityProvider
{
    [Inject] private readonly MechanicsAvailabilityService mechanicsAvailabilityService = null!;

    private readonly LatestRun runningWave = new();

    public enum State { BattleSetup, QuickBattle, PostQuickBattle }

    public int Priority => 10;

    public State CurrentState { get; private set; } = State.PostQuickBattle;

    public override FishingSpotBase CurrentFishingSpot => FishingSpot;

    public override async Task SetupBattleSpot(StartBattleInfo battle)
    {
        CurrentBattle = battle;
        if (!battle.IsBossBattle)
            mechanicsAvailabilityService.DamageFeedback.SetValue(false, this);

        await FishingSpot.Setup(battle);
        // A reset or another setup may have come during the wait, and going on would put an
        // outdated wave on show.
        if (CurrentBattle != battle)
            return;

        PlaceSpot(WorldManager.QuickBattleSpawnDistance);
        FishingSpot.Object.Active = true;

        // The simulation is only asked where everybody stands.
        BattleManager.StartBattle(battle.Data, unpause: false);
        CreateEnemyWrappers(skipIntros: false, bossIntro: false);
        PositionForCombat(EnemyWrappers);
        BattleManager.StopBattle();
        CurrentState = State.BattleSetup;
    }

    /// <summary>Also ends a running wave, which would else clear its successor away.</summary>
    public override void ResetBattleSpot()
    {
        runningWave.Cancel();
        ClearWrappers();
        (CurrentBattle, CurrentState) = (null, State.PostQuickBattle);
        FishingSpot.Object.Active = false;
        mechanicsAvailabilityService.DamageFeedback.SetValue(true, this);
    }

    public override Task ForceStopBattle()
    {
        if (CurrentState == State.BattleSetup)
        {
            BattleActionManager.FreeAllBattleAssets();
            FishingSpot.ResetEnemies();
        }

        // Asks for the battle and not the state, since a setup that still awaits its spot has a
        // battle while the state is PostQuickBattle.
        if (CurrentBattle is not null)
            ResetBattleSpot();
        return Task.CompletedTask;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (CurrentState == State.BattleSetup && IsCloseToFishingSpot(0))
            RunQuickFight().Forget();
    }

    // The mechanics outlive the scene.
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        mechanicsAvailabilityService.DamageFeedback.RemoveValue(this);
    }

    private async Task RunQuickFight()
    {
        // Set before the first wait, so that the next update does not start the same wave again.
        CurrentState = State.QuickBattle;
        using (var wave = runningWave.Start(Token))
        {
            MessageHub.PublishMessage(new Message.Battle.ReachedFishingSpot());
            await Wait.Seconds(QuickBattleAnimationManager.FlyAwayDuration, wave.Token);
        }

        // Stands outside the using block, so the run is disposed before the reset cancels whatever
        // runningWave holds.
        ResetBattleSpot();
    }
}
