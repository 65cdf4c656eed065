/*
 * Plays one fight from the first blow to the return to sailing. RunFight is launched on entering
 * State.Battle and goes through the fight, the telemetry check, the ending and, for a boss, the
 * result, before it enters PostBattle. Two signals end the fight itself: the simulation stops, and
 * showing.IsOver is set by the other half of the class when the server's end time comes or the
 * battle is forced to stop. Whoever waits for the scene waits for State.Battle to be left, so
 * RunFight has to reach its last line even after a failure.
 */
using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Battles;

// The fight itself. Its ending follows the simulation's outcome; the reward and the next stage are the server's, whatever that was.
public sealed partial class NormalBattleController
{
    /// <summary>
    /// In seconds: the cap on each wait for animations, the lateness tolerated before a report, and
    /// the pause between the simulation's end and the cheering.
    /// </summary>
    private const double LongestWrapperAnimation = 5, BattleEndTimeEpsilon = 0.2, LastBlowTime = 0.7;

    [Inject] private readonly RewardsService rewardsService = null!;
    [Inject] private readonly DamageFeedbackSettings feedbackSettings = null!;

    private SceneObject OwnBoat => Player.BoatPlayer.Object;

    /// <summary>
    /// Empty for an expired or undecided battle, so nobody celebrates then.
    /// </summary>
    private List<EntityWrapper> Survivors => BattleManager.Outcome switch
    {
        BattleOutcome.PlayerWin => PlayerWrappers,
        BattleOutcome.PlayerLoss => EnemyWrappers,
        _ => [],
    };

    public void LeaveFight()
    {
        if (CurrentState != State.Battle)
            return;

        // Once the result is due it has been told already, and telling it here would open the
        // popup twice.
        if (IsCurrentBattleWithBoss && !showing.IsResultDue)
            TellResult(CurrentBattle!);
        // Announces the end without changing the state: RunFight goes on and still closes the
        // fight itself.
        MessageHub.PublishMessage(new Message.Battle.BattleEnded(CurrentBattle!));
    }

    private async Task RunFight(StartBattleInfo battle)
    {
        var token = Token;
        try
        {
            await Fight(battle, token);
            // Checked before the ending, whose animations can take several seconds and would make
            // the battle look late.
            CheckTelemetry(battle.MetaData);
            await PlayEnding(token);
            if (battle.IsBossBattle)
                await ShowBossResult(battle, token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested && !IsDestroyed)
        {
            // No later battle is shown until this one has ended.
            PlatformLog.Exception(failure, this);
        }

        MessageHub.PublishMessage(new Message.Battle.BattleEnded(battle));
        // The server's verdict decides on the coins, while the ending above went by the
        // simulation's outcome.
        if (battle.MetaData.IsWon)
        {
            MessageHub.PublishMessage(new Message.Battle.ShowCoinsAnimation());
            var magnet = feedbackSettings.CoinMagnetEffect;
            BattleActionManager.StartGraph(magnet, new SceneActionContext { Target = OwnBoat }, cancellationToken: token).Forget();
        }

        EnterPostBattle();
    }

    /// <summary>A fight that is decided early leaves the stage to its survivors until the server's end time.</summary>
    private async Task Fight(StartBattleInfo battle, CancellationToken token)
    {
        MessageHub.PublishMessage(new Message.Battle.BattleStarted(battle));
        // Done while the simulation is still paused, so that the first events of the fight are not
        // missed.
        SubscribeEntityListeners();
        try
        {
            EnableHealthBars(ForceShowPlayerHealthBars, ForceShowEnemyHealthBars);
            BattleManager.UnpauseBattle();
            await Wait.While(() => BattleManager.IsBattleStarted, token);
            // Leaves the final hit 0.7 seconds to be seen. If the simulation is decided at second
            // 20 and the server ends the battle at 30, the survivors cheer from 20.7 and the fight
            // is left at 30.
            var lastBlowLanded = Clock.Seconds(TimeBase.Scaled) + LastBlowTime;
            await Wait.Until(() => showing.IsOver || Clock.Seconds(TimeBase.Scaled) >= lastBlowLanded, token);
            if (!showing.IsOver)
                Survivors.ForEach(survivor => survivor.Celebrate());
            await Wait.Until(() => showing.IsOver, token);
            DisableHealthBars();
        }
        finally
        {
            // Also needed when the wait is cancelled, or the listeners would outlive the fight.
            UnsubscribeEntityListeners();
        }
    }

    private async Task PlayEnding(CancellationToken token)
    {
        var outcome = BattleManager.Outcome;
        // Lets the losing side finish going down before anyone is taken away. Without a decision
        // the player's boats are waited for, and the enemies are not unspawned.
        await WaitForWrapperAnimation(outcome == BattleOutcome.PlayerWin ? EnemyWrappers : PlayerWrappers, token);
        if (outcome == BattleOutcome.PlayerWin)
            EnemyWrappers.ForEach(enemy => enemy.UnspawnOnPlayerWin(OwnBoat));
        else if (outcome == BattleOutcome.PlayerLoss)
            EnemyWrappers.ForEach(enemy => enemy.UnspawnOnPlayerLose(OwnBoat));

        // Who comes up while the victors are still laughing seems to have won.
        await WaitForWrapperAnimation(EnemyWrappers, token);
        // A fight without a winner brings the boats back silently.
        PlayerWrappers.ForEach(boat => boat.Revive(silent: outcome is null or BattleOutcome.Expired));
        await WaitForWrapperAnimation(PlayerWrappers, token);
    }

    private async Task WaitForWrapperAnimation(List<EntityWrapper> wrappers, CancellationToken token)
    {
        // Each call has its own limit of five scaled seconds, and an empty list passes at once. An
        // animation that hangs costs a warning and not the rest of the ending.
        var due = Clock.Seconds(TimeBase.Scaled) + LongestWrapperAnimation;
        bool IsPlaying() => wrappers.Exists(static wrapper => wrapper.IsPlayingLifecycleAnim);

        await Wait.While(() => IsPlaying() && Clock.Seconds(TimeBase.Scaled) < due, token);
        if (IsPlaying())
            logger.LogRelease(LogLevel.Warning, "Too long wait for entity wrappers animations");
    }

    /// <summary>Ends when the player has taken the reward.</summary>
    private Task ShowBossResult(StartBattleInfo battle, CancellationToken token)
    {
        TellResult(battle);
        // From here on FightWithoutResult returns this battle, and LeaveFight no longer tells the
        // result itself.
        showing.IsResultDue = true;
        // A fight cut short before the server's end time does not wait. Otherwise the wait lasts
        // as long as the reward is still held, and a battle without a reward passes straight
        // through.
        return TimeProvider.GetTime() < battle.MetaData.EndDateTime
            ? Task.CompletedTask
            : Wait.While(() => battle.StateUpdateAfterBattle.Reward is { } reward && rewardsService.HasReward(reward.Id), token);
    }

    // If a change of crew has cut the fight short and the server goes on with it, the result at its end takes the place of this one.
    private void TellResult(StartBattleInfo battle) => MessageHub.PublishMessage(new Message.Ui.RequestShowPopup(
        ShowPopupRequest.For(SMItem.SMPopup.BossFightResultPopup, new BossFightResultPopup.Argument(battle))));

    private void CheckTelemetry(BattleMetaData server)
    {
        // A battle stopped without an outcome has nothing to compare.
        if (BattleManager.Outcome is null || BuildConfigurations.ConnectionBuildConfig.GetConfig() is { UseMockServer: true })
            return;

        var now = TimeProvider.GetTime();
        // Only lateness is reported, such as half a second; an early end passes. A battle run out
        // after a pause is exempt, since it is bound to end late here.
        if ((now - server.EndDateTime).TotalSeconds > BattleEndTimeEpsilon && !showing.WasSkipped)
            Report("warning", $"Battle did not end when server expected! \n Server: {server.EndDateTime:O} \n Client: {now:O}");

        if (BattleManager.GetTelemetryHash() == server.TelemetryHash)
            return;

        // The text logs merely help to find the place; the hash alone decides whether there is a
        // mismatch.
        var mismatch = DescribeMismatch(server.FullTelemetry ?? [], BattleManager.GetFullTelemetry());
        logger.LogRelease(LogLevel.Error, mismatch);
        Report("error", mismatch);
    }

    private static string DescribeMismatch(IReadOnlyList<string> server, IReadOnlyList<string> client)
    {
        if (server.Count == 0)
            return "Telemetry hash mismatch.";

        // The count of equal leading entries is also the index of the first difference. With a, b,
        // c on the server and a, b here it is 2, below the longer count of 3, so entry 2 is
        // reported with c against nothing.
        var agreeing = server.Zip(client).TakeWhile(pair => pair.First == pair.Second).Count();
        return agreeing == Math.Max(server.Count, client.Count)
            ? "Telemetry hash mismatch although the client and the server have the same text logs."
            : $"Telemetry first mismatch at {agreeing} entry in the telemetry.\n Server telemetry: {server.ElementAtOrDefault(agreeing)}"
                + $"\n Client telemetry: {client.ElementAtOrDefault(agreeing)}";
    }

    private static void Report(string level, string text) =>
        CrashReporter.Current.Capture(text, new Dictionary<string, string> { ["level"] = level });
}
