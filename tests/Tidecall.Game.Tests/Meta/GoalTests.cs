/*
 * Checks when the daily goals are fetched, updated and claimed, playing against the scripted
 * server under a clock that the tests move. Each test scripts its answers first, enters the game
 * through PlayAtStageFive, then skips time and counts the GetGoalsRequest messages received or
 * reads the goals themselves. Scripted answers stay in force until replaced, so a reply whose
 * expiry has passed keeps the service asking.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class GoalTests : ScriptedRig
{
    /// <summary>
    /// The team is handed out by reference through a callback, so setting its stage here reaches
    /// every later GetTeamRequest.
    /// </summary>
    public GoalTests() => Team.StageId = StageId(5);

    private DailyGoalsService Goals => Get<DailyGoalsService>();

    [Fact]
    public void PushedProgressComesAtItsTimeAndAClaimPaysAfterItsAnimation()
    {
        // Goal "odd" has a type the client does not know. It costs one logged problem, and its
        // neighbours "a" and "b" must still load.
        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = In(100), Goals = { Goal("a"), Goal("odd", "Juggle"), Goal("b") } });
        var reward = ToJson(Reward("r", RewardSource.DailyGoals, Stack(Coins, 7)));
        var claimed = new ClaimGoalsReply.Types.ClaimedGoal { GoalId = "a", Reward = reward };
        PlayAtStageFive();
        ExpectProblems("Juggle");
        var (banners, goal) = (Listen<Message.State.NotificationScheduled>(), Goals.CurrentGoals[0]);

        // The updates are listed out of time order on purpose: "a" falls due after two seconds and
        // "b" after three. The unknown id is reported on arrival, before its own time has come.
        Push(new GoalsUpdatedNotification { Updates = { Update("b", 10, In(3)), Update("a", 12, In(2)), Update("gone", 1, In(1)) } });
        ExpectProblems("goal with id gone not found!");
        Assert.Equal(0, goal.Progress);
        Skip(3);
        // The pushed 12 is capped at the goal's 10 steps, and the red dot counts both finished
        // goals.
        Assert.Equal((10, 2), (goal.Progress, Get<RedDotService>().GetCount(RedDotCategory.Goals_Daily)));
        // Only one banner is out although two goals are finished; acknowledging it lets the second
        // through.
        Publish(new Message.State.NotificationAcknowledged(Assert.Single(banners).NotificationData));
        Host.Frames(2);
        Assert.Equal(["a", "b"], banners.Select(banner => $"{banner.NotificationData}"));

        Goals.StartAnimationLock();
        // No claim answer is scripted yet, so the claim fails. The goal must stay claimable and
        // the animation lock must be released by the service itself.
        Await(Goals.ClaimGoal(goal));
        Assert.True(goal.Claimable && !Goals.IsAnimationLocked, "refused");

        Server.Answer<ClaimGoalsRequest>(new ClaimGoalsReply { ClaimedGoals = { claimed } });
        Goals.StartAnimationLock();
        var claim = Goals.ClaimGoal(goal);
        Settle();
        // The answer has arrived by now, but the reward is held back until the blocker is lifted.
        Assert.Empty(Rewards.Rewards);
        Get<TappableBlockerService>().ToggleBlock(false);
        Await(claim);
        Assert.True(goal.Claimed && Rewards.HasReward("r"));

        static GetGoalsReply.Types.Goal Goal(string id, string type = "Login") => new() { Id = id, Type = type, Steps = 10 };

        static GoalsUpdatedNotification.Types.GoalUpdate Update(string id, int progress, long time) =>
            new() { GoalId = id, Progress = progress, Time = time };
    }

    [Fact]
    public void ExpiredGoalsAreAskedForEveryFewSeconds()
    {
        PlayAtStageFive();
        // The scripted expiry was fixed when the rig was built, so after this day every new answer
        // is already expired too.
        Skip(86_400);
        var asked = Server.Received<GetGoalsRequest>().Count;
        Skip(4);
        Assert.Equal(asked, Server.Received<GetGoalsRequest>().Count);
        // Four seconds bring no request and 5.5 bring exactly one, which puts the retry interval
        // between them.
        Skip(1.5);
        Assert.Equal(asked + 1, Server.Received<GetGoalsRequest>().Count);
    }

    [Fact]
    public void RefusedGoalsAreAskedForEverMoreSeldomAndThePlayerHearsOfItOnce()
    {
        PlayAtStageFive();
        var told = Listen<Message.Network.ServiceFailing>();
        Refuse<GetGoalsRequest>();
        Skip(86_400);
        var asked = Server.Received<GetGoalsRequest>().Count;
        for (var second = 0; second < 120; second++)
            Skip(1);
        // A steady retry of about five seconds would give some 24 requests in these two minutes; 5
        // to 8 proves that the pauses grow.
        Assert.InRange(Server.Received<GetGoalsRequest>().Count - asked, 5, 8);
        Assert.Single(told);

        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = In(86_400) });
        // The longest pause has to end within these 38 seconds for the new answer to be fetched.
        Skip(38);
        Assert.True(Goals.TimeUntilGoalsRefresh > TimeSpan.Zero);
    }

    [Fact]
    public void GoalsThatNeverExpireAreAskedForTheNextDay()
    {
        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = long.MaxValue });
        PlayAtStageFive();
        // An expiry of long.MaxValue is cut down to a day at most, so the refresh still comes.
        Assert.InRange(Goals.TimeUntilGoalsRefresh.TotalHours, 23, 24);
        var asked = Server.Received<GetGoalsRequest>().Count;
        Skip(86_500);
        Assert.Equal(asked + 1, Server.Received<GetGoalsRequest>().Count);
    }

    [Fact]
    public void GoalsThatCameUnderAClockThatWasAheadExpireInTime()
    {
        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = In(-7200) });
        PlayAtStageFive();
        // The expiry lay 7,200 seconds back; moving the clock back 10,800 puts it 3,600 ahead, and
        // the 3,700 skipped below pass it.
        Skip(-10_800);
        var asked = Server.Received<GetGoalsRequest>().Count;
        Skip(3700);
        Assert.True(Server.Received<GetGoalsRequest>().Count > asked);
    }

    private void PlayAtStageFive()
    {
        // The fight starts in five days, so none begins while a test skips a day. Its stage must
        // match the team's, and the answer must be scripted before Play asks for it.
        var battle = Battle("first", startsIn: 86_400 * 5);
        battle.StageId = Team.StageId;
        Server.Answer<GetCurrentBattleRequest>(battle);
        Play();
    }
}
