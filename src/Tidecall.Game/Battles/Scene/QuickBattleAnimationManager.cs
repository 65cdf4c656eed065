/*
 * Runs the show of a quick battle on one path: the ShowQuickBattleAnimation message starts Play,
 * which waits until no other fight is shown, and Rush then speeds the world up and asks
 * BattleService for waves at even intervals until the battle ends. When a wave reaches the fleet,
 * the ReachedFishingSpot message has its enemies flung away and a reward graph started from each.
 * The waits of a run share its token, so cancelling it unwinds Rush and Play through their finally
 * blocks, which restore the speed and release the locks.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>Plays a quick battle: the world rushes by, and wave after wave of enemies is flung away at the fleet.</summary>
public sealed class QuickBattleAnimationManager : ComponentSubscriber, IPriorityProvider,
    IMessageReceiver<Message.Battle.ShowQuickBattleAnimation>,
    IMessageReceiver<Message.Battle.ReachedFishingSpot>,
    IMessageReceiver<Message.Ui.MainGameVisibilityChange>
{
    /// <summary>
    /// QuickBattleController waits just as long before it resets the spot, so the flight and the
    /// clearing stay in step.
    /// </summary>
    public const float FlyAwayDuration = 1.5f;

    private static readonly Vector3 FlyAway = new(0, 60, -20);

    [Inject] private readonly MechanicsAvailabilityService mechanicsAvailabilityService = null!;
    [Inject] private readonly Model model = null!;
    [Inject] private readonly ITimeProvider timeProvider = null!;
    [Inject] private readonly GetBoatingScopeCancellationToken cancellationToken = null!;
    [Inject] private readonly BattleService battleService = null!;
    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly MainBattleManager mainBattleManager = null!;
    [Inject] private readonly QuickBattleService quickBattleService = null!;
    [Inject] private readonly BattleActionManager battleActionManager = null!;
    [Inject] private readonly Player player = null!;

    private readonly LatestRun currentAnimation = new();
    /// <summary>
    /// The wave last flung away. Both its arrival and the stop of a run can ask for the same wave,
    /// and the second request is skipped.
    /// </summary>
    private StartBattleInfo? flungWave;
    /// <summary>
    /// Rushing is remembered apart from what is visible, so effects hidden in the middle of a rush
    /// return once the sea is in sight again.
    /// </summary>
    private bool isRushing, isSeaInSight = true;

    /// <summary>Switched on while the world rushes in plain sight.</summary>
    public SceneObject EffectsContainer { get; init; } = null!;

    /// <summary>Played from each enemy that flies away to the player's boat.</summary>
    public BattleActionGraph? RewardGraph { get; init; }

    public float StartSpeedChangeDuration { get; init; } = 0.5f;
    public float EndSpeedChangeDuration { get; init; } = 1.5f;

    public int Priority => 20;

    private DateTime Now => timeProvider.GetTime();

    // The ending of a fight would set the world back to its normal speed.
    private bool IsOtherBattleShown => mainBattleManager.IsFightShown
        || (battleService.CurrentBattle is { IsQuickBattle: false } other && Now < other.MetaData.EndDateTime);

    /// <summary>Holds the boss and quick battle locks while it runs, and never outlives the quick battle.</summary>
    public async Task Play(StartBattleInfo battle)
    {
        // Comes before the check of the time left, so even a battle that is already over ends the
        // run before it.
        StopCurrentAnimation();
        var timeLeft = battle.MetaData.EndDateTime - Now;
        if (timeLeft <= TimeSpan.Zero)
            return;

        // The limit also covers the wait for another fight: with 20 seconds left, a fight shown
        // for 15 of them leaves 5 for the rush.
        using var run = currentAnimation.Start(Wait.Limit(timeLeft, cancellationToken()));
        try
        {
            using var bossLock = mechanicsAvailabilityService.ChallengeBoss.ScopedSetValue(false, this);
            using var quickBattleLock = mechanicsAvailabilityService.QuickBattle.ScopedSetValue(false, this);
            // Disposal goes in reverse order, so this callback runs first, then the two locks are
            // released, and only then does the finally block below run.
            using var serviceLocks = new DisposeCallback(() => quickBattleService.ToggleLocks(false));

            await Wait.While(() => IsOtherBattleShown || Now < battle.MetaData.StartDateTime, run.Token);
            await Rush(battle.MetaData, run.Token);
            await Wait.Seconds(StartSpeedChangeDuration, run.Token);
        }
        finally
        {
            // A run that a newer one has replaced gets here late and must not stop its successor.
            if (run.IsLatest)
                StopCurrentAnimation();
        }
    }

    public void StopCurrentAnimation()
    {
        if (!currentAnimation.IsActive)
            return;

        currentAnimation.Cancel();
        // A wave still at the current spot is flung away along with the run, unless the boating
        // scope, whose token the reward graphs run under, has ended.
        if (!cancellationToken().IsCancellationRequested)
            AnimateEnemiesIfNeeded();
    }

    public MessageAction OnMessageReceived(Message.Battle.ShowQuickBattleAnimation message, bool consumed)
    {
        Play(message.BattleInfo).Forget();
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.Battle.ReachedFishingSpot message, bool consumed)
    {
        AnimateEnemiesIfNeeded();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Ui.MainGameVisibilityChange message, bool consumed)
    {
        isSeaInSight = message.Visible;
        ShowEffects(isRushing);
        return MessageAction.Ignored;
    }

    protected override void OnCreated() => ShowEffects(rushing: false);

    private void ShowEffects(bool rushing) => (isRushing, EffectsContainer.Active) = (rushing, rushing && isSeaInSight);

    private async Task Rush(BattleMetaData battle, CancellationToken token)
    {
        worldManager.ChangeSpeedInTime(worldManager.QuickBattleSpeed, StartSpeedChangeDuration);
        ShowEffects(rushing: true);
        MessageHub.PublishMessage(new Message.Battle.StartedQuickBattleAnimation());
        try
        {
            var waves = model.Settings.QuickBattleWavesCount;
            // A battle of 60 seconds with 4 waves gives an interval of 15, so the waves are due at
            // 0, 15, 30 and 45 seconds and none at the very end.
            var interval = TimeUtils.Divide(battle.BattleDuration, waves);
            for (var wave = 0; wave < waves; wave++)
            {
                // Counted from the battle's start and not from the previous wave, so delays don't
                // add up. A rush that begins 20 seconds late finds the waves of 0 and 15 seconds
                // already due.
                var waveTime = battle.StartDateTime + TimeUtils.Multiply(interval, wave);
                await Wait.Until(() => Now > waveTime, token);
                battleService.RequestSpawnQuickBattleWave(waveTime);
            }

            await Wait.Until(() => Now >= battle.EndDateTime, token);
        }
        finally
        {
            // Reached on cancellation too, so the world does not stay fast and listeners to the
            // started message also hear of the finish.
            worldManager.ChangeSpeedInTime(worldManager.NormalSpeed, EndSpeedChangeDuration);
            ShowEffects(rushing: false);
            MessageHub.PublishMessage(new Message.Battle.FinishedQuickBattleAnimation());
        }
    }

    private void AnimateEnemiesIfNeeded()
    {
        // A missing spot fails the pattern as well, so nothing happens between waves or at the
        // spot of a normal battle.
        if (mainBattleManager.CurrentFishingSpot is not { BattleInfo.IsQuickBattle: true, Object.Active: true } spot
            || spot.BattleInfo == flungWave)
            return;

        flungWave = spot.BattleInfo;
        foreach (var enemy in spot.Enemies.Values.Where(enemy => enemy.Exists()))
            ShowEnemyAnimation(enemy.Object);
    }

    private void ShowEnemyAnimation(SceneObject enemy)
    {
        var context = new SceneActionContext { Source = enemy, Target = player.BoatPlayer.Object };
        // Runs under the token of the boating scope, not that of the run, because a run that was
        // just cancelled also comes through here and its rewards must still play.
        battleActionManager.StartGraph(RewardGraph, context, cancellationToken: cancellationToken()).Forget();

        // The arcsine spreads the directions evenly over a sphere, where a plain random pitch
        // would crowd them at the poles. A draw of 0.5 gives 30 degrees, and 1 gives 90.
        var spin = Rotations.Euler(MathF.Asin(Rng.Range(-1f, 1f)) * Rotations.Degrees, Rng.Range(0f, 360f), Rng.Range(0f, 360f));
        enemy.TweenPosition(enemy.Position + FlyAway, FlyAwayDuration).SetEase(Ease.Linear);
        // Both tweens last equally long, so hiding the enemy when the spin completes does not cut
        // its flight short.
        enemy.TweenRotation(spin, FlyAwayDuration).OnComplete(() => enemy.Active = false);
    }
}
