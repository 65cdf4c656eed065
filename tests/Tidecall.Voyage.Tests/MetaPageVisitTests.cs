using Tidecall.Content.Tables;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

public sealed class MetaPageVisitTests
{
    [Fact]
    public void AHundredVisitsLeaveNoObjectsBehindAlsoThoseThatEndAtOnce()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (screens, mechanics) = (game.Service<ScreenManager>(), game.Service<MechanicsAvailabilityService>());
        mechanics.DailyGoals.SetValue(true, priority: 100);
        mechanics.Notifications.SetValue(false, priority: 100);
        game.Run(1);

        foreach (var page in new[] { SMItem.SMScreen.ShopPage, SMItem.SMScreen.DailyGoalsPage, SMItem.SMScreen.SettingsPage })
        {
            var first = ObjectsOfAVisit(page);
            for (var visit = 0; visit < 100; visit++)
            {
                var isOver = false;
                screens.EnqueueGoToState(page, TransitionType.None).EnqueueGoBack(TransitionType.None).EnqueueAction(() => isOver = true);
                game.RunUntil(() => isOver);
            }

            Assert.Equal(first, ObjectsOfAVisit(page));
        }

        Assert.Empty(game.Problems);

        int ObjectsOfAVisit(SMScreenItemName page)
        {
            screens.EnqueueGoToState(page);
            game.RunWithServerUntil(() => game.IsInFront(page)
                && (Scenes.Find<ShopPage>() is null || Scenes.FindAll<ShopPurchaseView>().Count() == Offer.InShop.Count));
            game.Run(0.5f);
            var objects = Scenes.FindAll<StandardFlowPage>().Single(shown => shown.IsInForeground).Object.Tree().Count();
            game.PressBack();
            game.AwaitFront(SMItem.SMScreen.BoatingScreen);
            return objects;
        }
    }
}
