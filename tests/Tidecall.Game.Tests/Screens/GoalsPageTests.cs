/*
 * Tests the daily goals page, its banners and the claiming of rewards against a scripted server.
 * Sail starts the game with the goals that a test passes in; later changes arrive as pushed
 * notifications or as replies that the test holds back and releases itself. Rows gives the goals
 * as they stand on screen, and it is compared before and after an action to prove both order and
 * status. The goal called "chest" is the main goal and never appears among the rows.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;
using static Tidecall.Game.Screens.GoalView.Status;

namespace Tidecall.Game.Tests.Screens;

public sealed class GoalsPageTests : MetaScreenRig
{
    private static readonly BaseItemEntry Pearls = Model.Settings.HardCurrencyItem;

    private static DailyGoalsPage Page => Scenes.Find<DailyGoalsPage>()!;

    /// <summary>
    /// Sorting by sibling index gives the order the player sees, which may differ from the order of
    /// the items in the list.
    /// </summary>
    private static IEnumerable<(string, GoalView.Status)> Rows => Page.Goals.Items
        .OrderBy(view => view.Object.SiblingIndex).Select(view => (view.CurrentGoal.ID, view.CurrentStatus));

    [Fact]
    public void AGoalIsClaimedOnceHoweverLateTheAnswerAndAnOpenOneLeadsToItsPlace()
    {
        Sail(
            stage: 6,
            Goal("chest", GoalType.CollectGoals, 1, 6),
            Goal("paid", GoalType.Login, 1, 1, claimed: true),
            Goal("hello", GoalType.Login, 0, 1),
            Goal("bosses", GoalType.DefeatBoss, 3, 3),
            Goal("stages", GoalType.AdvanceStages, 1, 2),
            Goal("free", GoalType.AdvanceLevels, 0, 0));
        // With the answer held back, the second tap on a claim button falls while the first claim
        // is still open. The request checked further down must be the only one and name just
        // "bosses".
        Server.Hold<ClaimGoalsRequest>();
        Game.TapElement(UiElementId.GoalsButton);
        AwaitFront(SMItem.SMScreen.DailyGoalsPage);
        // Claimable goals come first, then open ones, then claimed ones, although they were sent
        // in mixed order. "free" needs 0 steps and so counts as complete, with a full bar rather
        // than a division by zero.
        Assert.Equal([("bosses", CanClaim), ("free", CanClaim), ("hello", Normal), ("stages", Normal), ("paid", Claimed)], Rows);
        Assert.Equal([1, 1, 0, 0.5f, 1], Page.Goals.Items.Select(view => view.ProgressBars[0].FillAmount));
        // Two goals are still open, yet just one of them offers a way to its place.
        Assert.Single(Game.ShownLabels(), label => label.Text == "Go");

        Game.TapElement(UiElementId.ClaimQuestButton);
        Game.Run(1.5f);
        Game.TapElement(UiElementId.ClaimQuestButton);
        Game.RunInRealTimeUntil(() => Server.Received<ClaimGoalsRequest>().Count > 0);
        var claimed = new ClaimGoalsReply.Types.ClaimedGoal { GoalId = "bosses", Reward = Reward(RewardSource.DailyGoals, Pearls, 5) };
        Server.Reply<ClaimGoalsRequest>(new ClaimGoalsReply { ClaimedGoals = { claimed } });
        AwaitFront(SMItem.SMPopup.ObtainItemsPopup);
        Back(to: SMItem.SMScreen.DailyGoalsPage);
        Assert.Equal(["bosses"], Assert.Single(Server.Received<ClaimGoalsRequest>()).GoalIds);
        // The starting 50 plus the 5 from the reply.
        Assert.Equal(55, Owned(Pearls));
        Assert.Equal([("free", CanClaim), ("hello", Normal), ("stages", Normal), ("paid", Claimed), ("bosses", Claimed)], Rows);
        // The registry needs a few frames to follow: the claimed goal has moved to the end, so the
        // claim button it hands out must now be that of "free", the new first row.
        Game.Frames(3);
        Assert.Same(Page.Goals.Items[0].Button, Game.Service<UiElementsRegistry>().GetComponent(UiElementId.ClaimQuestButton));

        Game.Tap("Go");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        // Leaving the page must release the lock, or new goals could no longer be requested.
        Assert.False(Game.Service<DailyGoalsService>().RequestNewGoalsLock.Locked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClaimThatPaysNothingLeavesTheGoalClaimableAndThePageAlive(bool isRefused)
    {
        Sail(stage: 6, Goal("chest", GoalType.CollectGoals, 1, 6), Goal("bosses", GoalType.DefeatBoss, 3, 3));
        if (isRefused)
            Server.Refuse<ClaimGoalsRequest>(ServerError.Types.Code.TeamNoLongerAvailable); // A code that opens no error panel.
        else
            Server.Answer<ClaimGoalsRequest>(new ClaimGoalsReply());
        Open(SMItem.SMScreen.DailyGoalsPage);
        // The second round proves that the goal can be claimed again after a failure: the count of
        // requests has to grow with each tap.
        for (var claims = 1; claims <= 2; claims++)
        {
            Game.TapElement(UiElementId.ClaimQuestButton);
            Settle();
            Game.Run(1.5f);
            Assert.Equal(claims, Server.Received<ClaimGoalsRequest>().Count);
        }

        Assert.Equal([("bosses", CanClaim)], Rows);
        Back(to: SMItem.SMScreen.BoatingScreen);
    }

    [Fact]
    public void ARewardShowsItsRolledItemsOrElseWhatWasPromised()
    {
        // All four start with the same promise of 5 pearls, then differ. A readable reward wins
        // and shows 77, the broken text "{" falls back to the promised 5, gear shows no quantity,
        // and the random icon keeps its 5.
        var goals = new[] { "rolled", "unreadable", "gear", "surprise" }.Select(id => Goal(id, GoalType.Login, 0, 1)).ToArray();
        goals[0].Reward = Reward(RewardSource.DailyGoals, Model.Settings.DustItem, 77);
        goals[1].Reward = "{";
        goals[2].RewardModel = new()
        {
            ItemId = Model.GetAll<EquipmentStatEntry>().First().EquipmentItem.Id,
            Type = GetGoalsReply.Types.GoalRewardModel.Types.Type.EquipmentItem,
        };
        (goals[3].RewardModel.RandomIcon, goals[3].RewardModel.RandomBackground) = (true, true);
        Sail(stage: 6, [Goal("chest", GoalType.CollectGoals, 1, 6), .. goals]);

        Open(SMItem.SMScreen.DailyGoalsPage);

        var views = Page.Goals.Items.Select(view => view.RewardItem!).ToList();
        Assert.Equal(["77", "5", null, "5"], views.Select(view => view.QuantityText.Object.Active ? view.QuantityText.Text : null));
        // Icons arrive some time after the page, so they are awaited before being compared; all
        // four must differ.
        Game.RunWithServerUntil(() => views.TrueForAll(view => view.Icon.Sprite is not null));
        Assert.Equal(4, views.DistinctBy(view => view.Icon.Sprite).Count());
    }

    [Fact]
    public void BannersComeOneAfterAnotherAndAGoalThatIsGoneHoldsNoneUp()
    {
        Sail(stage: 6, Goal("chest", GoalType.CollectGoals, 5, 6), Goal("bosses", GoalType.DefeatBoss, 2, 3));
        // No goal has this id, so its banner cannot be shown. It is queued first, where it would
        // block the two real ones if it were not skipped.
        Game.Service<NotificationSchedulerService>().EnqueueNotification(new GoalCompleteNotificationData("yesterday's"));
        Push(new GoalsUpdatedNotification { Updates = { Progress("bosses", 3, In(1)), Progress("chest", 6, In(2)) } });

        Assert.InRange(SecondsShown("Goal complete!", "Defeat 3 bosses"), 3.8, 4.6);
        Assert.InRange(SecondsShown("All goals done!", "Complete 6 goals today"), 4.8, 5.6);

        // Time is taken from the game's clock, from the first moment heading and description are
        // both shown until the heading is gone. Calling it twice in a row also proves the order of
        // the banners.
        double SecondsShown(string heading, string description)
        {
            Game.RunUntil(() => Game.Shows(heading) && Game.Shows(description));
            var start = Clock.UtcNow;
            Game.RunUntil(() => !Game.Shows(heading));
            return (Clock.UtcNow - start).TotalSeconds;
        }

        static GoalsUpdatedNotification.Types.GoalUpdate Progress(string id, int progress, long time) =>
            new() { GoalId = id, Progress = progress, Time = time };
    }

    [Fact]
    public void ThePageSurvivesHavingNoGoalsAndShowsThoseThatArriveLate()
    {
        GoalsLifetimeSeconds = 20;
        Sail(stage: 6);
        Server.Hold<GetGoalsRequest>();
        // The count is taken before the 20 seconds run out, so that the wait below recognises the
        // request for new goals and not an earlier one.
        var asked = Server.Received<GetGoalsRequest>().Count;
        Game.Run(20);
        Game.RunInRealTimeUntil(() => Server.Received<GetGoalsRequest>().Count > asked);
        Open(SMItem.SMScreen.DailyGoalsPage);
        // Opening the page without goals records this problem, which is expected here; the page
        // must stay open for the late reply all the same.
        ExpectProblem("Cannot find Main Goal");
        Assert.False(Game.Shows("Claim"));

        Server.Reply<GetGoalsRequest>(new GetGoalsReply
        {
            ExpireTime = In(9030), Goals = { Goal("chest", GoalType.CollectGoals, 0, 6), Goal("new", GoalType.Login, 1, 1) },
        });
        // 9030 seconds are 2 h 30 min and 30 s. The spare half minute keeps the label at "2h 30m"
        // while the game runs on.
        Game.RunWithServerUntil(() => Game.Shows("0/6"));
        Game.Frames();
        Assert.Contains("New goals in 2h 30m", Game.ShownLabels().Select(label => label.Text));
        Assert.Equal([("new", CanClaim)], Rows);
    }

    /// <summary>
    /// The description comes from the first configured goal of the same type, so First throws for a
    /// type the configuration lacks. Each goal promises 5 pearls unless a test changes its reward
    /// afterwards.
    /// </summary>
    private static GetGoalsReply.Types.Goal Goal(string id, GoalType type, int progress, int steps, bool claimed = false) => new()
    {
        Id = id,
        Type = $"{type}",
        Progress = progress,
        Steps = steps,
        Claimed = claimed,
        DescriptionTag = Model.GetAll<DailyGoalEntry>().First(entry => entry.Type == type).DescriptionTag,
        RewardModel = new() { ItemId = Pearls.Id, Quantity = 5, Type = GetGoalsReply.Types.GoalRewardModel.Types.Type.StackableItem },
    };
}
