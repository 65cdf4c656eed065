/*
 * Opens each meta page and leaves it again before its content can load, a hundred times over, and
 * then checks that a full visit builds as many objects as before. LeaveAtOnce makes the hasty
 * visits, and ObjectsOfAVisit makes a patient one and counts.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

public sealed class MetaPageVisitTests
{
    public static TheoryData<string> Pages => [.. TestGame.MetaPages.Select(page => (string)page)];

    [Theory]
    [MemberData(nameof(Pages))]
    public void VisitsThatEndBeforeTheirContentHasLoadedLeaveThePageWholeAndNothingBehind(string name)
    {
        using var game = new TestGame().Start().ToSea().InHarbour();
        var page = TestGame.MetaPages.Single(page => page == name);
        var (screens, mechanics) = (game.Service<ScreenManager>(), game.Service<MechanicsAvailabilityService>());
        game.GiveGear(20);
        game.GiveSkills(3);
        mechanics.DailyGoals.SetValue(true, priority: 100);
        mechanics.Notifications.SetValue(false, priority: 100);
        game.Run(1);

        // One hasty visit comes before the first count, so whatever is built only once is in both
        // counts. If each later visit left one object behind, a first count of 240 would become
        // 340.
        LeaveAtOnce();
        var first = ObjectsOfAVisit();
        for (var visit = 0; visit < 100; visit++)
            LeaveAtOnce();

        Assert.Equal(first, ObjectsOfAVisit());
        Assert.Empty(game.Problems);

        void LeaveAtOnce()
        {
            var isOver = false;
            // All three steps are queued together, so the way back doesn't wait for content, and
            // the last one tells that the queue is through.
            screens.EnqueueGoToState(page.Name, game.ArgumentFor(page), TransitionType.None)
                .EnqueueGoBack(TransitionType.None).EnqueueAction(() => isOver = true);
            game.RunUntil(() => isOver);
        }

        int ObjectsOfAVisit()
        {
            game.Visit(page);
            // Counting before icons, offers and characters are in place would make the number
            // depend on loading time.
            game.RunWithServerUntil(() => Scenes.FindAll<ItemView>().All(view => view.CurrentArgument is null || view.Icon.Object.Active)
                && (page != SMItem.SMScreen.ShopPage || Scenes.FindAll<ShopPurchaseView>().Count() == Offer.InShop.Count)
                && Scenes.FindAll<Character3DUIScreenElement>().All(stage => stage.LoadedCharacters.Count == 1));
            var objects = Scenes.FindAll<StandardFlowPage>().Single(shown => shown.IsInForeground).Object.Tree().Count();
            game.PressBack();
            game.AwaitFront(SMItem.SMScreen.BoatingScreen);
            return objects;
        }
    }
}
