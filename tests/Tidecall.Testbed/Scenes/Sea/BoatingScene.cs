/*
 * Plays a voyage from the boating page, with planned boss battles so that the outcomes are known
 * beforehand. The BattleScript is given a plan before each fight, and the scene then runs until
 * the result popup is in front. The popups after that are opened through the screen manager's
 * queue by the local Open, or by taps on what is already shown. RichReward supplies the loot for
 * the won fight.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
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

        Step("beat a boss with skills");
        var script = new BattleScript(game);
        // Health of 5000 carries the crew through the fight, and Tamper swaps the reply's reward
        // for the rich one.
        script.Plan(new PlannedBattle(BattleType.Boss) { Stage = 8, CrewHealth = 5000, Tamper = reply => reply.Reward = RichReward(game) });
        var firstSkill = Scenes.Find<PlayerSkillsViewPanel>()!.SkillsViews[0];
        // Waits for both the fight and a first skill charged past 0.6, so the picture shows the
        // skill panel in use.
        game.RunUntil(() => game.Hud.BossButton.StateFighting.Active && firstSkill.Charge > 0.6f, seconds: 90);
        Picture("boss");
        game.AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        game.Run(0.8f);
        Picture("victory");

        Step("lose to the next");
        script.Plan(new PlannedBattle(BattleType.Boss) { CrewHealth = 20 });
        // The victory popup has the same name as the one awaited, so it must be closed first or
        // the wait would be met by the old result. Health of 20 is there to lose the fight.
        game.ClosePopups().AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        game.Run(0.8f);
        Picture("defeat");

        Step("look at a stage and its enemies");
        game.ClosePopups();
        // Starts at the region's last stage, so there is an earlier one for the previous button to
        // go to.
        Open(SMItem.SMPopup.StageInfoPopup, new StageInfoPopup.Argument(stages.GetRegionStages(stages.CurrentRegion)[^1]));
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

        Step("rush");
        game.ClosePopups().Tap(game.Hud.QuickBattleButton.Button);
        game.AwaitFront(SMItem.SMPopup.QuickBattleInitialization);
        Picture("quick");
        game.Tap("Free");
        game.RunUntil(() => game.Hud.QuickBattleButton.Text.Text == "Fighting", seconds: 60);
        game.Run(9);
        Picture("rush");

        // The shared type parameter makes the compiler match the argument to the popup. The popup
        // is queued and not shown directly, hence the wait for it to come to the front.
        void Open<T>(SMPopupItemName<T> popup, T argument)
        {
            screens.EnqueueShowPopup(popup, argument, TransitionType.Default);
            game.AwaitFront(popup);
        }
    }

    /// <summary>
    /// Returns a serialized reward of six items: 1250 coins, three gear drops and two skills. It is
    /// built with the mock server's own factory, handler and serializer, so it has the form the
    /// server's replies use.
    /// </summary>
    private static string RichReward(TestGame game)
    {
        var (model, mock) = (game.Service<Model>(), Env.MockServerDi!);
        var gear = Enumerable.Range(0, 3).Select(_ => mock.Resolve<MockEquipItemFactory>().CreateDrop());
        // The last value comes from 1 + 3 * i, so the two skills get 1 and 4.
        var skills = model.GetAll<SkillItemEntry>().Take(2).Select((skill, i) => new SkillInventoryItem(skill.Id, $"skill-{i}", 1 + 3 * i));
        BaseInventoryItem[] items = [new StackableInventoryItem(model.Settings.SoftCurrencyItem.Id, 1250), .. gear, .. skills];
        return mock.Resolve<JsonParserService>().SerializeObject(
            mock.Resolve<MockInventoryHandler>().GenerateReward(RewardSource.BossBattle, [.. items]));
    }
}
