/*
 * Drives the daily goals through the real services and screens, from completion to claim. It
 * raises the feature's availability, fills two goals and queues their notifications by hand, then
 * works the page by taps. The goals are read after the feature is switched on and a second has
 * run.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The two goal banners, the goals' page and a claim.</summary>
public sealed class GoalsScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToSea().ClosePopups();
        game.Service<MechanicsAvailabilityService>().DailyGoals.SetValue(true, priority: 100);
        game.Run(1);
        var goals = game.Service<DailyGoalsService>().CurrentGoals;
        // The second goal goes first, and IsMain picks the picture's name, so the two need
        // different values to get separate pictures.
        foreach (var goal in new[] { goals[1], goals[0] })
        {
            Step("complete a goal");
            // Passing the goal's own step count reports it as fully done at once.
            goal.Update(goal.Steps);
            game.Service<NotificationSchedulerService>().EnqueueNotification(new GoalCompleteNotificationData(goal.ID));
            game.Run(1);
            Picture(goal.IsMain ? "all-done" : "banner");
            game.Run(3);
        }

        Step("open the goals");
        game.ClosePopups().TapElement(UiElementId.GoalsButton);
        game.AwaitFront(SMItem.SMScreen.DailyGoalsPage);
        game.Run(0.5f);
        Picture("page");

        Step("claim one");
        var first = Scenes.Find<DailyGoalsPage>()!.Goals.Items[0];
        game.Tap(first.Button);
        game.Run(0.25f);
        Picture("claiming");
        game.AwaitFront(SMItem.SMPopup.ObtainItemsPopup);
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.DailyGoalsPage);
        game.TurnWheel(first, -30);
        game.Run(1);
        Picture("claimed");
    }
}
