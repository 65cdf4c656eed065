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
        Server.Hold<GetTeamUpdateRequest>();
        var selection = BeginSelection();
        Until(() => Server.Received<GetTeamUpdateRequest>().Count == 1);
        Push(push);
        Server.Reply<GetTeamUpdateRequest>(new GetTeamUpdateReply());
        Await(selection);
        Assert.Equal((100, 40), (Owned(Coins), Owned(Pearls)));

        Push(push);
        Rewards.ConsumeReward(reward);
        Rewards.ConsumeReward(reward);
        Push(push);

        Assert.Equal((105, 40), (Owned(Coins), Owned(Pearls)));
        Assert.Empty(Rewards.Rewards);
        Assert.Equal("r1", Assert.Single(Server.Received<RedeemRewardRequest>()).RewardId);
    }

    [Fact]
    public void ARefusedRewardPaysNothingAndIsOfferedOnceMore()
    {
        Play();
        var (levelUps, experience) = (Listen<Message.State.CharacterLevelChanged>(), Get<CharacterService>().GetExpNeededForLevel(5));
        RewardData[] rewards =
        [
            Reward("r1", RewardSource.QuickBattle, Stack(Experience, experience), costs: Stack(Pearls, 10)),
            Reward("r2", RewardSource.Afk, Stack(Coins, 5)),
        ];
        Rewards.AddRewards(rewards, usingRewardBuffer: true);
        Refuse<RedeemRewardRequest>();

        Rewards.ConsumeRewards(Rewards.Rewards, silent: true);
        Assert.Empty(Rewards.Rewards);
        Settle();
        Assert.Equal(rewards, Rewards.Rewards);

        Server.Answer<RedeemRewardRequest>(request =>
            request.RewardId == "r2" ? new RedeemRewardReply() : new ServerError { ErrorCode = ServerError.Types.Code.Internal });
        Rewards.ConsumeAllRewards();
        Settle();
        Push(new BufferedRewardReply { JsonReward = ToJson(rewards[0]), UsingBuffer = true });
        Rewards.ConsumeAllRewards();
        Settle();

        Assert.Empty(Rewards.Rewards);
        Assert.Equal(4, Server.Received<RedeemRewardRequest>().Count);
        Assert.Equal((105, 40, 0), (Owned(Coins), Owned(Pearls), Owned(Experience)));
        Assert.Empty(levelUps);
    }

    [Fact]
    public void UniqueItemsCollapseByModelAndStacksOfOneGoodAreJoined()
    {
        StartSession();
        BaseInventoryItem[] items =
            [new SkillInventoryItem("a", "1", 1), Stack(Coins, 10), new SkillInventoryItem("a", "2", 1), Stack(Coins, 10)];
        var reward = new RewardData { RewardActions = [new AddItemsAction([.. items])] };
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
        Host.Run(1);
        Assert.Equal((null, 100), (OpenPopup, Owned(Coins)));

        // The idle reward goes without a word, since another popup covers the sea.
        GoToSea();
        Assert.Equal(102, Owned(Coins));
        Assert.Equal(["TeamChangePopup", "LevelUpPopup", "ObtainItemsPopup"], CloseAllPopups());
        Assert.Equal(103, Owned(Coins));
    }

    [Fact]
    public void AwayFromTheSeaBattleRewardsNeedNoPopup()
    {
        Play();
        GoToSea();
        Screens.GoToState(SMItem.SMScreen.InventoryPage, TransitionType.None);
        Host.Run(0.5f);
        var late = Reward("late", RewardSource.QuickBattle, Stack(Coins, 10));
        late.AvailableAt = In(5);
        Rewards.AddReward(late, usingRewardBuffer: true);
        Add(RewardSource.Afk);
        Assert.Equal(101, Owned(Coins));
        Host.Run(5.1f);
        Settle();
        Assert.Equal((null, 111), (OpenPopup, Owned(Coins)));
    }

    [Fact]
    public void WithNotificationsOffOnlyAForcedSourceIsShown()
    {
        Play();
        GoToSea();
        Mechanics.Notifications.SetValue(false, 1);
        Add(RewardSource.Smelt, RewardSource.Afk);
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
        Rewards.ResetRewardAvailabilityTime(boss);
        Rewards.AddReward(boss, usingRewardBuffer: true);
        Add(RewardSource.DailyGoals);

        Assert.Equal(["ObtainItemsPopup"], CloseAllPopups());
        Settle();
        Assert.Equal(111, Owned(Coins));
        Assert.True(Assert.Single(Server.Received<RedeemRewardRequest>()).IgnoreAvailableAt);
        Assert.Single(Host.Log, line => line.Text.Contains("not expected here"));
    }

    [Fact]
    public void ABossThatFellWhileThereWasNoSeaIsPaidWhenTheSeaComesUnlessItsResultIsWaiting()
    {
        Play();
        var shown = Reward("shown", RewardSource.BossBattle, Stack(Coins, 10));
        Rewards.AddRewards([shown, Reward("unseen", RewardSource.BossBattle, Stack(Coins, 1))], usingRewardBuffer: true);
        Publish(new Message.Ui.RequestShowPopup(
            ShowPopupRequest.For(nameof(SMItem.SMPopup.BossFightResultPopup), new ObtainItemsPopup.Argument(shown))));

        GoToSea();
        Settle();

        Assert.Equal(("BossFightResultPopup", 101), (OpenPopup, Owned(Coins)));
        Assert.Same(shown, Assert.Single(Rewards.Rewards));
    }

    [Fact]
    public void APageTriggerFiresWithItsPageAndAFrameLater()
    {
        Play();
        var (trigger, fires) = (new EnterPageTrigger("InventoryPage").Inject(Get<IResolver>()), 0);
        trigger.ConditionTriggeredEvent += () => fires++;
        trigger.Enable();
        GoToSea();
        Screens.GoToState(SMItem.SMScreen.InventoryPage, TransitionType.None);
        Host.Run(0.5f);
        Assert.Equal(2, fires);
    }

    private void Add(params RewardSource[] sources) =>
        Rewards.AddRewards(sources.Select(source => Reward($"{source}", source, Stack(Coins, 1))), usingRewardBuffer: false);
}
