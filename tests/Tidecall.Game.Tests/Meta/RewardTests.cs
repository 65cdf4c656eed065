/*
 * Checks that rewards are paid exactly once, are redeemed at the server until it has settled them,
 * and are shown as popups in the right order and place. Most tests start with Play, add rewards
 * directly or by a server push, and compare the hero's purse with the 100 coins and 50 pearls he
 * starts with. Popups open only after GoToSea, and closing one through the rig consumes its
 * reward, so the coins owned also tell which rewards have been taken. The amounts differ within a
 * test where the sum has to show who paid.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class RewardTests : ScriptedRig
{
    [Fact]
    public void ARewardDeliveredOftenCostsAndPaysOnce()
    {
        var reward = Reward("r1", RewardSource.InGamePurchase, Stack(Coins, 5), costs: Stack(Pearls, 10));
        var push = new BufferedRewardReply { JsonReward = ToJson(reward), UsingBuffer = true };
        // Holding this answer keeps the selection unfinished, so the reward arrives in the middle
        // of it.
        Server.Hold<GetTeamUpdateRequest>();
        var selection = BeginSelection();
        Until(() => Server.Received<GetTeamUpdateRequest>().Count == 1);
        Push(push);
        Server.Reply<GetTeamUpdateRequest>(new GetTeamUpdateReply());
        Await(selection);
        // The cost is taken on delivery, 50 - 10 = 40 pearls, while the coins wait until the
        // reward is consumed.
        Assert.Equal((100, 40), (Owned(Coins), Owned(Pearls)));

        // The same reward is delivered before, between and after two consumptions; its id must
        // keep it from charging, paying or being redeemed again.
        Push(push);
        Rewards.ConsumeReward(reward);
        Rewards.ConsumeReward(reward);
        Push(push);

        Assert.Equal((105, 40), (Owned(Coins), Owned(Pearls)));
        Assert.Empty(Rewards.Rewards);
        Assert.Equal("r1", Assert.Single(Server.Received<RedeemRewardRequest>()).RewardId);
    }

    [Fact]
    public void WhatTheServerHasPaidBeforeItSendsTheHeroIsInHisBagAlready()
    {
        Server.Hold<SetActiveCharacterRequest>();
        var selection = BeginSelection();
        // The push has to come while the hero is still being chosen. His stored state then counts
        // as including the gift, so consuming adds nothing to the 100 coins.
        Until(() => Server.Received<SetActiveCharacterRequest>().Count == 1);
        Push(new BufferedRewardReply { JsonReward = ToJson(Reward("gift", RewardSource.QorvGift, Stack(Coins, 5))) });
        Server.Reply<SetActiveCharacterRequest>(new SetActiveCharacterReply());
        Await(selection);
        Rewards.ConsumeAllRewards();
        Assert.Equal(100, Owned(Coins));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARewardIsPaidAtOnceAndRedeemedUntilTheServerHasPaidIt(bool isSilent)
    {
        Play();
        Rewards.AddReward(Reward("r1", RewardSource.Afk, Stack(Coins, 5), costs: Stack(Pearls, 10)), usingRewardBuffer: true);
        // Both ways of not being paid are covered: a request that gets no answer and one that gets
        // an error.
        if (isSilent)
            Server.Hold<RedeemRewardRequest>();
        else
            Refuse<RedeemRewardRequest>();
        Rewards.ConsumeAllRewards();
        // Payment does not wait for the server: the hero has his coins although nothing has been
        // redeemed, and later refusals take nothing back.
        Assert.Equal((105, 40), (Owned(Coins), Owned(Pearls)));

        // Time passes in small frames here because several retries have to run; one long frame
        // would not let them follow each other.
        PassTime(seconds: 150);
        Assert.InRange(Server.Received<RedeemRewardRequest>().Count, 2, 10);
        // RewardNotFound means to the client that the server has settled the reward, so it ends
        // the retries, unlike the internal error above. The 100 seconds leave room for the retry
        // that hears it.
        Server.Refuse<RedeemRewardRequest>(ServerError.Types.Code.RewardNotFound);
        PassTime(seconds: 100);
        var asked = Server.Received<RedeemRewardRequest>().Count;
        PassTime(seconds: 40);

        Assert.Equal(asked, Server.Received<RedeemRewardRequest>().Count);
        Assert.Equal((105, 40), (Owned(Coins), Owned(Pearls)));
        Assert.Empty(Rewards.Rewards);
    }

    [Fact]
    public void ManyUnpaidRewardsAskNoOftenerThanOneAndNoneWaitsForAnotherThatIsNeverPaid()
    {
        Play();
        Refuse<RedeemRewardRequest>();
        for (var i = 0; i < 30; i++)
            Rewards.ConsumeReward(new RewardData { Id = $"r{i}", NotifyServer = true });
        PassTime(seconds: 60);
        var asked = Server.Received<RedeemRewardRequest>().Count;
        PassTime(seconds: 120);
        // All 30 rewards share one retry rhythm: 3 to 6 requests in two minutes, or one every 20
        // to 40 seconds, not that many for each reward.
        Assert.InRange(Server.Received<RedeemRewardRequest>().Count - asked, 3, 6);

        var paid = new HashSet<string>();
        // "r3" is refused forever and each of the others is accepted once, which leaves 29
        // payable.
        Server.Answer<RedeemRewardRequest>(
            request => request.RewardId != "r3" && paid.Add(request.RewardId) ? new RedeemRewardReply() : new ServerError { ErrorCode = ServerError.Types.Code.Internal });
        // At the slow rhythm 29 payments would take far longer than 100 seconds, so a success must
        // let the next request follow quickly, and "r3" must not hold up the line.
        PassTime(seconds: 100);
        Assert.Equal(29, paid.Count);
    }

    [Fact]
    public void UniqueItemsCollapseByModelAndStacksOfOneGoodAreJoined()
    {
        // These calls only read the reward, so a session without a hero is enough.
        StartSession();
        BaseInventoryItem[] items =
            [new SkillInventoryItem("a", "1", 1), Stack(Coins, 10), new SkillInventoryItem("a", "2", 1), Stack(Coins, 10)];
        var reward = new RewardData { RewardActions = [new AddItemsAction([.. items])] };
        // Collapsing turns the two skills of model "a" into a count of two and keeps the order of
        // first appearance. Sorting joins the coins but leaves each skill its own instance, with
        // the coins in front.
        Assert.Equal([Stack("a", 2), Stack(Coins, 20)], Rewards.GetCollapsedRewardItems(reward));
        Assert.Equal([Stack(Coins, 20), items[0], items[2]], Rewards.GetRewardItemsSorted(reward));
        Assert.Equal(20, Rewards.GetRewardItemCount(reward, Model.Settings.SoftCurrencyItem));
    }

    [Fact]
    public void PopupsWaitForTheGameAndComeOneAtATimeByPriority()
    {
        Server.Answer<GetTeamUpdateRequest>(new GetTeamUpdateReply { JoinedAnotherTeam = true });
        Play();
        Add(RewardSource.DailyGoals, RewardSource.MobsBattle, RewardSource.Afk);
        Publish(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(nameof(SMItem.SMPopup.LevelUpPopup), new object())));
        // A second of frames is long enough for a popup to open if the queue did not wait for the
        // game.
        Host.Run(1);
        Assert.Equal((null, 100), (OpenPopup, Owned(Coins)));

        GoToSea();
        // Only the battle reward is paid without a popup, which gives 101. The idle and the goal
        // reward follow as their popups close, which gives 103.
        Assert.Equal(101, Owned(Coins));
        Assert.Equal(["TeamChangePopup", "AfkRewardsPopup", "LevelUpPopup", "ObtainItemsPopup"], CloseAllPopups());
        Assert.Equal(103, Owned(Coins));
    }

    [Fact]
    public void AwayFromTheSeaTheWelcomeNeedsNoPopupAndATreasureIsShownAtOnce()
    {
        Play();
        GoToSea();
        // The game must have been ready once before leaving the sea; after that this page stays in
        // front for the rest of the test.
        Screens.GoToState(SMItem.SMScreen.InventoryPage, TransitionType.None);
        Host.Run(0.5f);
        var late = Reward("late", RewardSource.QuickBattle, Stack(Coins, 10));
        late.AvailableAt = In(5);
        Rewards.AddReward(late, usingRewardBuffer: true);
        Add(RewardSource.Afk);
        // The idle reward is paid silently on this page, while the treasure is not yet available
        // for five seconds.
        Assert.Equal(101, Owned(Coins));
        Host.Run(5.1f);
        Settle();
        Assert.Equal(["ObtainItemsPopup"], CloseAllPopups());
        Assert.Equal(111, Owned(Coins));
    }

    [Fact]
    public void WithNotificationsOffOnlyAForcedSourceIsShown()
    {
        Play();
        GoToSea();
        Mechanics.Notifications.SetValue(false, 1);
        Add(RewardSource.Smelt, RewardSource.Afk);
        // Neither source opens a popup now; forcing one below must not bring the other along.
        Assert.Empty(CloseAllPopups());
        Get<NotificationPopupService>().ToggleForcedShowReward(RewardSource.Afk, true);
        Assert.Equal(["AfkRewardsPopup"], CloseAllPopups());
    }

    [Fact]
    public void TheRewardOfABossFightCutShortIsPaidAndBlocksNothing()
    {
        Play();
        GoToSea();
        var boss = Reward("boss", RewardSource.BossBattle, Stack(Coins, 10));
        // The reset has to come before the reward is added. It makes the reward payable at once,
        // and the redeem request then tells the server to ignore the availability time.
        Rewards.ResetRewardAvailabilityTime(boss);
        Rewards.AddReward(boss, usingRewardBuffer: true);
        Add(RewardSource.DailyGoals);

        // This popup belongs to the goal reward; the boss reward is paid without one, so 100 + 10
        // + 1 = 111.
        Assert.Equal(["ObtainItemsPopup"], CloseAllPopups());
        Settle();
        Assert.Equal(111, Owned(Coins));
        Assert.True(Assert.Single(Server.Received<RedeemRewardRequest>()).IgnoreAvailableAt);
        // The early payment leaves one line in the log. It is not a problem line, or Dispose would
        // fail the test.
        Assert.Single(Host.Log, line => line.Text.Contains("not expected here"));
    }

    [Fact]
    public void ATreasureWhoseQuickBattleIsOfferedAgainWhileItsCardIsOpenIsPaidAndTheNextCardOpens()
    {
        var treasure = Reward("q", RewardSource.QuickBattle, Stack(Coins, 10));
        // Eleven seconds is the end of the fight: it starts in one and lasts ten.
        treasure.AvailableAt = In(11);
        var battle = Battle("q1", reward: treasure);
        battle.Type = BattleType.Quick;
        Server.Answer<GetCurrentBattleRequest>(battle);
        Play();
        GoToSea();
        // Finishing the fight early opens the treasure's card well before the reward's own time.
        Get<BattleService>().FinishCurrentFightInstantly();
        Get<BattleService>().Reset();
        Host.Run(0.5f);
        Assert.Equal("ObtainItemsPopup", OpenPopup);

        // The next battle carries the same treasure under a new battle id, so the reward is
        // offered a second time while its card is open.
        battle.Id = "q2";
        Await(Get<BattleService>().EnsureReady());
        ClosePopup();
        // This passes the treasure's time, after which nothing may be left to block the queue. 100
        // + 10 + 1 = 111 shows it was paid once.
        Skip(12);
        Add(RewardSource.DailyGoals);
        Assert.Equal(["ObtainItemsPopup"], CloseAllPopups());
        Assert.Equal(111, Owned(Coins));
    }

    [Fact]
    public void ABossThatFellWhileThereWasNoSeaIsPaidWhenTheSeaComesUnlessItsResultIsWaiting()
    {
        Play();
        var shown = Reward("shown", RewardSource.BossBattle, Stack(Coins, 10));
        Rewards.AddRewards([shown, Reward("unseen", RewardSource.BossBattle, Stack(Coins, 1))], usingRewardBuffer: true);
        // Only "shown" has a result popup waiting, and that popup carries the reward itself as its
        // argument.
        Publish(new Message.Ui.RequestShowPopup(
            ShowPopupRequest.For(nameof(SMItem.SMPopup.BossFightResultPopup), new ObtainItemsPopup.Argument(shown))));

        GoToSea();
        Settle();

        // Just the unseen boss's one coin has been paid. The ten stay with the reward in the open
        // popup until it closes.
        Assert.Equal(("BossFightResultPopup", 101), (OpenPopup, Owned(Coins)));
        Assert.Same(shown, Assert.Single(Rewards.Rewards));
    }

    [Fact]
    public void APageTriggerFiresWithItsPageAndAFrameLater()
    {
        Play();
        var (trigger, fires) = (new EnterPageTrigger("InventoryPage").Inject(Get<IResolver>()), 0);
        // The handler is attached before enabling so that no firing is missed. The sea page
        // visited first must not fire it, so both counts belong to the inventory page.
        trigger.ConditionTriggeredEvent += () => fires++;
        trigger.Enable();
        GoToSea();
        Screens.GoToState(SMItem.SMScreen.InventoryPage, TransitionType.None);
        Host.Run(0.5f);
        Assert.Equal(2, fires);
    }

    /// <summary>
    /// The source's name serves as the reward id, so naming a source twice in a test would repeat
    /// an id. Without the buffer these rewards send no redeem request, which keeps the request
    /// counts clean.
    /// </summary>
    private void Add(params RewardSource[] sources) =>
        Rewards.AddRewards(sources.Select(source => Reward($"{source}", source, Stack(Coins, 1))), usingRewardBuffer: false);
}
