/*
 * Checks how fights, popups, boss calls and rewards take turns while the player is at sea. Tests
 * usually wait for a fight to start, cause some news during it, and then measure in game time what
 * comes to the front and when the next battle begins. Battles count as under way while the battle
 * service has a current one, and as finished when the rig has recorded their end. A test that
 * needs a special battle plans it through the rig before the server is asked for it.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Battles;

/// <summary>At sea one thing happens at a time.</summary>
public sealed class SeaTurnsTests : IDisposable
{
    private readonly SeaRig sea = new();

    private BattleService Battles => sea.Game.Service<BattleService>();

    /// <summary>
    /// Runs after each test, so every test here also demands that the game logged no problem.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(sea.Game.Problems);
        sea.Dispose();
    }

    [Fact]
    public void BetweenTwoBattlesOnePieceOfNewsIsToldAndTheNextBattleWaitsForIt()
    {
        AwaitFight();
        sea.GainLevel();
        // Each round expects exactly one more fight before its card. The level gained while the
        // first card is open must therefore not show when that card closes: a battle starts within
        // 12 seconds, and the second card follows its end.
        for (var cards = 0; cards < 2; cards++)
        {
            var fights = sea.Ended.Count;
            sea.Game.AwaitFront(SMItem.SMPopup.LevelUpPopup, seconds: 60);
            Assert.Equal(fights + 1, sea.Ended.Count);
            sea.GainLevel();
            sea.Game.Run(8);
            // Eight seconds with the card open show that the next battle is held back by it and
            // not merely slow.
            Assert.Null(Battles.CurrentBattle);
            sea.Game.PressBack();
            sea.Game.RunUntil(() => Battles.CurrentBattle is not null, seconds: 12);
        }
    }

    /// <summary>
    /// The range is in seconds from the moment the card opens: about 30 for an ordinary battle,
    /// about 600 when a boss has been called.
    /// </summary>
    [Theory]
    [InlineData(false, 25, 35)]
    [InlineData(true, 590, 610)]
    public void BehindACardThatIsLeftOpenFightsGoOnButABossWaitsForThePlayer(bool isBossCalled, float earliest, float latest)
    {
        // The news and the boss call both arrive during a fight, so the card can come to the front
        // only after them and the wait is measured with both in place.
        AwaitFight();
        Announce();
        if (isBossCalled)
            Battles.RequestFightBoss();
        sea.Game.AwaitFront(SMItem.SMPopup.RegionUnlockedPopup, seconds: 60);

        var opened = Clock.Time;
        sea.Game.RunUntil(() => Battles.CurrentBattle is not null, seconds: 1000, step: 0.1f);
        Assert.InRange(Clock.Time - opened, earliest, latest);
        Assert.Equal(isBossCalled, Battles.CurrentBattle!.IsBossBattle);

        // From then on nobody is waited for.
        var fights = sea.Ended.Count;
        // The card is still open. Five to eight fights in 180 seconds is one every 22 to 36
        // seconds, which leaves no room for another long wait.
        sea.Game.Run(180, step: 0.1f);
        Assert.InRange(sea.Ended.Count - fights, 5, 8);
    }

    [Fact]
    public void WhoComesBackToTheSeaHasTimeToCallABoss()
    {
        AwaitFight();
        sea.GainLevel();
        sea.Game.AwaitFront(SMItem.SMPopup.LevelUpPopup, seconds: 60);
        sea.Game.Run(8);
        sea.Game.PressBack();
        // The boss is called two seconds after the card closes, and the next battle must still be
        // his. Were that battle fixed at the moment of closing, the last assertion would fail.
        sea.Game.Run(2);
        Battles.RequestFightBoss();
        sea.Game.RunUntil(() => Battles.CurrentBattle is not null, seconds: 12);
        Assert.True(Battles.CurrentBattle!.IsBossBattle);
    }

    [Fact]
    public void WhatThePlayerHasBoughtIsSeenAtOnceEvenOverAFight()
    {
        AwaitFight();
        Grant(RewardSource.InGamePurchase);
        // The limit of one second is what proves the point, as the fight that has just started is
        // still going on.
        sea.Game.AwaitFront(SMItem.SMPopup.ObtainItemsPopup, seconds: 1);
    }

    [Fact]
    public void ABossOfWhomNobodyTellsIsPaidAfterTheFightWhereverThePlayerLooks()
    {
        AwaitFight();
        // Leaves the sea view, so the payment cannot depend on the sea being in front.
        sea.Game.Open(SMItem.SMScreen.InventoryPage);
        Grant(RewardSource.BossBattle);
        sea.Game.Run(2);
        // Two seconds into the fight the reward must still be waiting; otherwise the wait below
        // would prove nothing about the order.
        Assert.NotEmpty(sea.Game.Service<RewardsService>().Rewards);
        sea.Game.RunUntil(() => sea.Game.Service<RewardsService>().Rewards.Count == 0);
    }

    [Fact]
    public void ALessonThatIsLeftOpenOverABossesEndStopsNeitherHisPayNorTheFights()
    {
        var boss = sea.PlanFirst(new PlannedBattle(BattleType.Boss) { CrewAttack = 400 });
        sea.UntilSecond(boss, 1);
        // Set one second into the boss battle, so the lesson is already open when the boss falls
        // and stays open through the fights that follow.
        sea.Game.Service<MechanicsAvailabilityService>().BlockingTutorial.SetValue(true, priority: 10);
        var coins = sea.Coins;
        // More than three means that four ordinary battles have to end behind the lesson.
        sea.Game.RunUntil(() => sea.Ended.Count(ending => !ending.Battle.IsWithBoss) > 3, seconds: 240, step: 0.1f);
        Assert.True(sea.Coins >= coins + BattleScript.Coins);

        // Subscribed before the lesson is cleared, so it would catch a result popup that had been
        // kept back until then. None may come in the next 60 seconds, since the pay has already
        // been given.
        var (results, listener) = (0, new MessageReceiver<Message.ScreenManager.PopupShown>());
        listener.OnMessage += popup => results += popup.Element is BossFightResultPopup ? 1 : 0;
        sea.Game.Service<IMessageHub>().Subscribe(listener);
        sea.Game.Service<MechanicsAvailabilityService>().BlockingTutorial.Clear();
        sea.Game.Run(60, step: 0.1f);
        Assert.Equal(0, results);
    }

    [Fact]
    public void AServerThatSendsEachBattleBeforeTheLastHasEndedDoesNotKeepACardAwayForEver()
    {
        // Times are in milliseconds, so the next battle is asked for one second before this one
        // ends and there is never a natural gap between them.
        var early = new PlannedBattle { Lead = 9, Tamper = reply => reply.NextBattleRequestTime = reply.EndTime - 1000 };
        sea.UntilSecond(sea.PlanFirst(early), 1);
        sea.GainLevel();
        var asked = Clock.Time;
        // Each round plans one battle and waits until it has arrived or the card is in front.
        // Planning again at once keeps the overlap going for as long as the card is missing.
        while (!sea.Game.IsInFront(SMItem.SMPopup.LevelUpPopup))
        {
            var next = sea.Script.Plan(early);
            sea.Game.RunUntil(
                () => sea.Game.IsInFront(SMItem.SMPopup.LevelUpPopup) || Battles.LastBattle!.MetaData.BattleId == next.Id, seconds: 60);
        }

        Assert.InRange(Clock.Time - asked, 50, 100);
        // The card must come between fights, even though the server left no pause for it.
        Assert.False(sea.Game.Service<MainBattleManager>().IsFightShown);
    }

    /// <summary>
    /// Waits for a new start, not for a fight already under way, so the caller gets nearly the
    /// whole fight to act in.
    /// </summary>
    private void AwaitFight()
    {
        var started = sea.Started.Count;
        sea.Until(() => sea.Started.Count > started);
    }

    private void Announce() => sea.Game.Service<IMessageHub>().PublishMessage(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(
        SMItem.SMPopup.RegionUnlockedPopup, new RegionUnlockedPopup.Argument(sea.Game.Service<MainStageService>().CurrentRegion))));

    /// <summary>
    /// Gives five coins without the reward buffer. Only the source differs between callers, so it
    /// alone decides when the reward is shown or paid.
    /// </summary>
    private void Grant(RewardSource source)
    {
        var coins = new StackableInventoryItem(sea.Game.Service<Model>().Settings.SoftCurrencyItem.Id, 5);
        var reward = new RewardData { Id = "granted", RewardContext = new(source), RewardActions = [new AddItemsAction([coins])] };
        sea.Game.Service<RewardsService>().AddReward(reward, usingRewardBuffer: false);
    }
}
