/*
 * Plays a whole voyage up to stage 30 by tapping the boss button whenever a challenge is possible,
 * then checks the endings that the rig collected.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tests.Battles;

public sealed class LongVoyageTests
{
    [Fact]
    public void APlayerWhoTapsTheBossButtonSailsThroughBothPortalsToTheLastStage()
    {
        using var sea = new SeaRig { Step = 0.1f };
        var (game, battles) = (sea.Game, sea.Game.Service<BattleService>());
        var environments = new HashSet<Atmosphere>();

        while (sea.Stage < 30)
        {
            sea.Until(() => sea.Stage == 30 || CanChallenge(), seconds: 600);
            environments.Add(RenderWorld.Current.Atmosphere!);
            game.Tap(Scenes.Find<BossButton>()!.Button);
            // Game time is bounded at three hours, so a voyage that stops advancing fails with its
            // stage.
            Assert.True(Clock.Time < 3 * 3600, $"The voyage is stuck at stage {sea.Stage}.");
        }

        Assert.Empty(sea.Trouble);
        Assert.Equal(3, environments.Count);
        Assert.All(sea.Ended, ending => Assert.True(ending.Agrees, $"{ending}"));
        // Stages 1 to 30 take 29 boss victories; the range lets one be missing from the list.
        Assert.InRange(sea.Ended.Count(ending => ending.Battle is { IsWithBoss: true, IsWon: true }), 28, 29);

        bool CanChallenge() => !battles.ScheduledBossFight && battles.CurrentBattle is not { IsBossBattle: true }
            && game.Service<MechanicsAvailabilityService>().ChallengeBoss.Value && game.IsInFront(SMItem.SMScreen.BoatingScreen);
    }
}
