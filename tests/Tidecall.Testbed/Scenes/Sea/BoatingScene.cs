using Tidecall.Battle;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The boating page and its popups, over the first stages of a real voyage.</summary>
public sealed class BoatingScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToSea().ClosePopups();
        var (screens, stages) = (game.Service<ScreenManager>(), game.Service<MainStageService>());
        Picture("locked");

        Step("beat the first boss");
        game.CallBoss().AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        game.Run(0.8f);
        Picture("result");

        Step("sail on until quick battles open");
        for (var tries = 0; tries < 12 && !game.Hud.QuickBattleButton.IsAvailable; tries++)
            game.CallBoss().AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        game.CallBoss().RunUntil(() => game.Service<IBattleManager>().IsBattleStarted && game.Hud.BossButton.StateFighting.Active, 120);
        game.Run(3);
        Picture("boss");
        game.AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        game.Run(0.8f);
        Picture("later-result");

        Step("rush");
        game.ClosePopups().Tap(game.Hud.QuickBattleButton.Button);
        game.AwaitFront(SMItem.SMPopup.QuickBattleInitialization);
        Picture("quick");
        game.Tap("Free");
        game.RunUntil(() => game.Shows("Fighting"), seconds: 60);
        game.Run(4);
        Picture("rush");

        Step("look at a stage and its enemies");
        Open(SMItem.SMPopup.StageInfoPopup, new StageInfoPopup.Argument(stages.CurrentStage));
        Picture("ahead");
        game.Tap(Scenes.Find<StageInfoPopup>()!.PreviousButton);
        game.Run(0.5f);
        Picture("stage");
        game.Tap(Scenes.Find<StageInfoPopup>()!.Enemies.Items[0].Button);
        game.AwaitFront(SMItem.SMScreen.EnemyDisplayPage);
        game.Run(0.5f);
        Picture("codex");
        game.Tap(Scenes.Find<EnemyDisplayPage>()!.Enemies.Items[1].Button);
        game.Tap("Stats");
        game.Run(0.5f);
        Picture("stats");
        game.PressBack();
        game.ClosePopups();

        Step("a new sea");
        Open(SMItem.SMPopup.RegionUnlockedPopup, new RegionUnlockedPopup.Argument(game.Service<Model>().StagesSorted[10].Region));
        Picture("region");

        void Open(SMPopupItemName popup, object argument)
        {
            screens.EnqueueShowPopup(popup, argument, TransitionType.Default);
            game.AwaitFront(popup);
        }
    }
}
