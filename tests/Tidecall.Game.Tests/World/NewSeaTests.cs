/*
 * Plays one game up to the last boss fight of a sea, quits it, and restarts twice on the same
 * folder to see what the player is told. The saved folder and the clock carried over in time link
 * the three sessions.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.World;

public sealed class NewSeaTests
{
    /// <param name="left">Seconds after the beginning of the fight.</param>
    /// <param name="away">Seconds.</param>
    [Theory]
    [InlineData(-1, 3)]
    [InlineData(2, 60)]
    [InlineData(2, 40_000)]
    public void WhoQuitsWhileTheLastBossOfASeaIsFoughtHearsOfTheNextSeaOnce(double left, double away)
    {
        var folder = Directory.CreateTempSubdirectory();
        DateTime time;
        using (var game = new TestGame(folder.FullName).Start())
        {
            game.ToSea().ClosePopups();
            var boss = new BattleScript(game).Plan(new PlannedBattle(BattleType.Boss) { Stage = 10, CrewAttack = 400 });
            // With -1 the game is quit a second before the fight starts, with 2 two seconds into
            // it.
            game.RunUntil(() => Clock.UtcNow >= TimeUtils.UtcTimeMs(boss.StartTime).AddSeconds(left), seconds: 60);
            time = Clock.UtcNow.AddSeconds(away);
        }

        // The first restart must show the popup once and the second not at all, while both stand
        // at stage 11.
        foreach (var cards in new[] { 1, 0 })
        {
            using var game = new TestGame(folder.FullName, time).Start();
            game.ToTitle();
            var (shown, listener) = (0, new MessageReceiver<Message.ScreenManager.PopupShown>());
            listener.OnMessage += popup => shown += popup.Element.Name == SMItem.SMPopup.RegionUnlockedPopup ? 1 : 0;
            // Subscribing before ToSea also counts a popup that appears on arrival.
            game.Service<IMessageHub>().Subscribe(listener);
            game.ToSea();
            for (var end = Clock.Time + 60; Clock.Time < end; game.Run(1, step: 1 / 30f))
                game.PressBack();
            Assert.Equal((cards, 11), (shown, game.Service<MainStageService>().CurrentStage.StageNumber));
            time = Clock.UtcNow.AddSeconds(5);
        }

        folder.Delete(recursive: true);
    }
}
