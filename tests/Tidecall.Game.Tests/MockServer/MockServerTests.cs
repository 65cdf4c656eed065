/*
 * Exercises the built-in server through its requests, from login and heroes to battles, purchases,
 * upgrades and time. Many tests restart the server to show that a state was saved and is not
 * granted twice. CreateHero makes the new hero the active one, and requests about a character then
 * concern that hero until another is chosen. Rewards arrive as JSON text; some tests consume them
 * on a client inventory and compare it with the server's backpack, others redeem them by id.
 */
using Google.Protobuf;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class MockServerTests : MockServerRig
{
    [Fact]
    public void AGuestPlaysRestartsAndFindsEverythingAsItWas()
    {
        Assert.Equal("key", Ask<LoginReply>(new LoginRequest { AuthInfo = new() { Token = "key" } }).AuthToken);
        CreateHero();
        // Starts as a copy of the server's items and then changes only by what the replies say, so
        // the comparison at the end proves that the replies tell the whole truth.
        var client = InventorySystem.Holding(Hero().Backpack.Items);
        void Apply(string reward) => json.DeserializeObject<RewardData>(reward).Consume(client);

        Apply(Give(Experience, 140));
        Apply(Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 3, Slots = { ItemSlot.Weapon } }).JsonReward);
        var worn = Assert.Single(Ask<AutoEquipItemsReply>(new AutoEquipItemsRequest()).ItemIds);
        // Equipping has to come first: the worn weapon is spared, and smelting the others yields
        // the dust for the upgrade.
        Apply(Ask<BufferedRewardReply>(new AutoSmeltRequest()).JsonReward);
        var upgrade = Ask<UpgradeItemSlotReply>(new UpgradeItemSlotRequest { Slot = ItemSlot.Weapon });
        // The upgrade's reply names a cost and carries no reward, so the client pays by hand.
        client.RemoveItem(new StackableInventoryItem(Dust, upgrade.DustCost));
        Apply(Ask<BufferedRewardReply>(new PurchaseRequest { PurchaseId = "purchase_pocket_money" }).JsonReward);
        // The store purchase only records the buying; the reward comes with the verification.
        Ask<PurchaseWithIAPReply>(new PurchaseWithIAPRequest { PurchaseId = "purchase_handful_of_pearls" });
        Apply(Ask<VerifyIAPPurchaseReply>(new VerifyIAPPurchaseRequest()).Results[0].Reward);
        var goals = Ask<GetGoalsReply>(new GetGoalsRequest()).Goals;
        Assert.Distinct(goals.Select(goal => goal.ModelId));
        // The same goal is named twice but must be claimed and paid once, which Single checks.
        Apply(Ask<ClaimGoalsReply>(new ClaimGoalsRequest { GoalIds = { goals[1].Id, goals[1].Id } }).ClaimedGoals.Single().Reward);
        Ask<CompleteTutorialCheckpointReply>(new CompleteTutorialCheckpointRequest { Id = "first_catch" });
        Ask<PutClientValueReply>(new PutClientValueRequest { Key = "Seen", Value = "True", Scope = ClientValueScope.Player });
        var player = Ask<GetPlayerReply>(new GetPlayerRequest());

        Restart(TimeSpan.FromMinutes(1));

        var hero = Hero();
        Assert.Equal(player, Ask<GetPlayerReply>(new GetPlayerRequest()));
        Assert.Equal(client.GetAll(), hero.Backpack.Items);
        // A hero starts with 100 coins and 50 pearls, so 1101 coins and 115 pearls are expected
        // here.
        Assert.Equal((100 + 1000 + 1, 50 - 15 + 80), (hero.GetItemQuantity(Coins), hero.GetItemQuantity(Pearls)));
        Assert.True(hero.GetItemQuantity(Dust) > 0);
        Assert.Equal((4, 1), (hero.Level, hero.GetSlotState(EquipmentSlotType.Weapon).Rank));
        Assert.Equal(worn, Assert.Single(hero.GetEquipments()).UniqueId);
        Assert.Equal(["first_catch"], hero.CompletedTutorialCheckpoints);
        Assert.Equal("Seen", Ask<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = ClientValueScope.Player }).Values[0].Key);
        Assert.Empty(host.Problems);
    }

    [Fact]
    public void ABattleStandsUntilItsEndAndPaysWhenRedeemed()
    {
        CreateHero();
        var battle = BattleUntil(battle => battle.Won);
        // Times are in milliseconds, so a battle lasts 12 to 18 seconds.
        Assert.InRange(battle.EndTime - battle.StartTime, 12_000, 18_000);

        Restart(TimeSpan.FromSeconds(5));
        Assert.Equal(battle, Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest()));
        // The reward already lies in the backpack, dated to the end of the battle.
        Assert.Equal(battle.EndTime, Hero().Backpack.Rewards[^1].AvailableAt);

        var redeem = new RedeemRewardRequest { RewardId = json.DeserializeObject<RewardData>(battle.Reward).Id };
        Ask<RedeemRewardReply>(redeem);
        // Redeeming again is answered like the first time but pays nothing: 100 coins at the start
        // and 20 from the battle make 120.
        Ask<RedeemRewardReply>(redeem);
        Assert.Equal(120, Hero().GetItemQuantity(Coins));
        Assert.Single(CharacterHelper.GetEquippableItems(Hero(), Model));
    }

    /// <summary>
    /// One case sets the clock back by a year, the other by 4 minutes. The small step matters
    /// because times from before it are only slightly in the future and are easily taken for valid
    /// ones.
    /// </summary>
    [Theory]
    [InlineData(365 * 24 * 60)]
    [InlineData(4)]
    public void AClockSetBackHoldsUpNoBattle(int minutes)
    {
        CreateHero();
        Ask<QuickBattleReply>(new QuickBattleRequest());
        BattleUntil(battle => battle.Type == BattleType.Quick);
        // This second ride is still waiting when the server goes down, and has to be the first
        // battle after the restart.
        Ask<QuickBattleReply>(new QuickBattleRequest());

        Restart(TimeSpan.FromMinutes(-minutes));
        var battle = Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest());
        Assert.Equal(BattleType.Quick, battle.Type);
        Assert.InRange(TimeUtils.UtcTimeMs(battle.StartTime), Clock.UtcNow, Clock.UtcNow.AddSeconds(10));
        // One limit serves both cases. After the small step, a reward dated just before lies about
        // 4 minutes ahead and may keep its time; after the large one it would lie a year ahead
        // unless it is moved.
        var latest = TimeUtils.FromUtcTimeMs(Clock.UtcNow.AddMinutes(5));
        Assert.All(Hero().Backpack.Rewards, reward => Assert.True(reward.AvailableAt <= latest));
    }

    [Fact]
    public void BossesLeadOnOnlyWhenBeatenAndTheLastCanBeBeaten()
    {
        CreateHero();
        var challenge = new ChallengeBossRequest();
        // The challenge is sent anew before each look, so a lost fight is followed by another try.
        var won = BattleUntil(battle => battle.Won, challenge);
        Assert.Equal(("team_1_boss", "stage_2"), (won.MobsTemplateId, won.NextStageId));
        Assert.Equal([340, 340, 340, 340], won.TeamEntities.Select(sailor => sailor.Stats["Health"]));

        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_30" });
        var lost = BattleUntil(battle => !battle.Won, challenge);
        // Losing leaves the hero on the stage. The reward is JSON text, so none is the word "null"
        // and not a null reference.
        Assert.Equal(("stage_30", "null"), (lost.NextStageId, lost.Reward));
        // A defeat is also visible in the figures: the hero attacks more weakly than in the battle
        // won on the first stage, although this stage is far higher.
        Assert.True(lost.TeamEntities[0].Stats["Attack"] < won.TeamEntities[0].Stats["Attack"]);
        // Beating the last stage pays, but leads back to the same stage, as there is none after
        // it.
        Assert.True(BattleUntil(battle => battle.Won, challenge) is { NextStageId: "stage_30", Reward: not "null" });
    }

    [Fact]
    public void EveryHeroHasAVoyageOfItsOwnAndABattleThatIsOfferedAgainPaysOnce()
    {
        CreateHero();
        // Kept because CreateHero overwrites heroId.
        var first = heroId;
        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_7" });
        var battle = BattleUntil(battle => battle.Won, new ChallengeBossRequest());
        GetCurrentBattleReply OfferedAgain() => Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest());

        CreateHero();
        Assert.Equal(("stage_1", heroId), (OfferedAgain().StageId, OfferedAgain().TeamEntities[0].Id));
        Assert.Equal("stage_1", Ask<GetTeamReply>(new GetTeamRequest()).StageId);

        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = first });
        // Switching heroes must not replace the battle of the first one, so the same message is
        // expected, field by field.
        Assert.Equal(battle, OfferedAgain());
        Assert.Equal(battle.NextStageId, Ask<GetTeamReply>(new GetTeamRequest()).StageId);
        Ask<RedeemRewardReply>(new RedeemRewardRequest { RewardId = json.DeserializeObject<RewardData>(battle.Reward).Id });
        // The battle itself is still offered after its reward was redeemed, but without the
        // reward, so a client that plays it again gains nothing.
        Assert.Equal("null", OfferedAgain().Reward);
    }

    [Fact]
    public void EveryHeroHasValuesOfHisOwn()
    {
        CreateHero();
        foreach (var scope in new[] { ClientValueScope.Player, ClientValueScope.Character })
            Ask<PutClientValueReply>(new PutClientValueRequest { Scope = scope, Key = $"{scope}", Value = "1" });
        // Player values come first because Keys asks for that scope first. A new hero later sees
        // the player's value, which all heroes share, but not the one stored for the hero before.
        Assert.Equal(["Player", "Character"], Keys());
        Restart(TimeSpan.Zero);
        Assert.Equal(["Player", "Character"], Keys());
        CreateHero();
        Assert.Equal(["Player"], Keys());

        IEnumerable<string> Keys() => new[] { ClientValueScope.Player, ClientValueScope.Character }
            .SelectMany(scope => Ask<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = scope }).Values).Select(value => value.Key);
    }

    [Fact]
    public void WhatAllHeroesSharedInAnOlderSaveIsEachOnesButForTheLeaveToSmeltUnasked()
    {
        CreateHero();
        var first = heroId;
        CreateHero();
        // Written straight to the preferences: a flat object of values with no hero named in it.
        // On loading, each of the two heroes receives "stats", while the permission for automatic
        // smelting is dropped for both.
        Preferences.SetString(MockClientStorageHandler.CharacterKey, """{"qb_autoSmeltAlways":"True","stats":"{}"}""");
        Preferences.Save();
        // The second hero is active again after this; the first is chosen explicitly below.
        Restart(TimeSpan.Zero);
        Assert.Equal("stats", Key());
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = first });
        Assert.Equal("stats", Key());

        string Key() =>
            Assert.Single(Ask<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = ClientValueScope.Character }).Values).Key;
    }

    [Fact]
    public void WhoeverLeavesHisCatchFindsAllOfItInOneWelcomeAlsoAfterASleepOfWhichTheGameTells()
    {
        CreateHero();
        Restart(TimeSpan.FromHours(1));
        Restart(TimeSpan.FromHours(1));
        // A single frame that lasts an hour stands for a device asleep while the game stays open.
        // The tracking event that follows is the request by which the server learns of it.
        host.Run(3600, step: 3600);
        Ask<SendTrackingEventReply>(new SendTrackingEventRequest());
        Restart(TimeSpan.Zero);
        var items = Assert.Single(Hero().Backpack.Rewards).RewardActions.OfType<AddItemsAction>().Single().ItemsToAdd;
        // Three hours away, two by restart and one by sleep, each worth 77 of one item and 33 of
        // the other. They are merged into one reward of 231 and 99, instead of one reward per
        // absence.
        Assert.Equal([3 * 77, 3 * 33], items.Select(item => item.Count()));
    }

    [Fact]
    public void OnlyWhoWasAwayIsRewardedForItAndAllTimesAreTrue()
    {
        // Read before the hero exists, so it is a lower bound for the join time, which must
        // survive both restarts.
        var born = Clock.UtcNow;
        CreateHero();
        Restart(TimeSpan.FromSeconds(30));
        // Half a minute is too short an absence to be rewarded.
        Assert.Empty(Hero().Backpack.Rewards);

        Restart(TimeSpan.FromMinutes(49));
        Assert.Equal(RewardSource.Afk, Assert.Single(Hero().Backpack.Rewards).RewardContext.Source);
        // Integer division drops the seconds that the test itself takes.
        Assert.Equal(49, Hero().LastAfkDuration / 60_000);
        Assert.InRange(Hero().TeamJoinTime, TimeUtils.FromUtcTimeMs(born), TimeUtils.FromUtcTimeMs(born.AddSeconds(5)));
    }

    [Fact]
    public void AQuickBattleDoesWhatItsSwitchesSayAndTouchesOnlyWhatItBrings()
    {
        CreateHero();
        // The last row of the table gives the highest level, so the 40 items outclass what a new
        // hero's battle brings.
        Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 40, Levels = { Model.GetAll<EquipmentStatEntry>()[^1].Level } });
        var client = InventorySystem.Holding(Hero().Backpack.Items);

        BattleUntil(_ => true);
        Ask<QuickBattleReply>(new QuickBattleRequest { SkipAnimation = true, AutoCleanInventory = true, AutoChallengeBoss = true });
        var ride = BattleUntil(_ => true);
        // Skipping the animation makes the battle end at the moment it starts. The 3 is the number
        // of boss fights that are to follow by themselves.
        Assert.Equal((BattleType.Quick, ride.StartTime, 3), (ride.Type, ride.EndTime, ride.AutoChallenges));

        // Whatever a beginner finds is weaker.
        var reward = json.DeserializeObject<RewardData>(ride.Reward);
        reward.Consume(client);
        Ask<RedeemRewardReply>(new RedeemRewardRequest { RewardId = reward.Id });
        Assert.True(client.GetQuantity(Dust) > 0);
        // The finds were smelted to dust, as the switch asks, while the 40 pieces owned before
        // stay untouched even though they are not worn.
        Assert.Equal(40, client.GetAll().OfType<EquipmentInventoryItem>().Count());
        Assert.Equal(client.GetAll(), Hero().Backpack.Items);

        // The counter falls with each boss: 2, 1, 0. A defeat ends the series early, and after
        // either ending ordinary battles resume.
        for (var left = 2; left >= 0; left--)
        {
            var boss = BattleUntil(_ => true);
            Assert.Equal((BattleType.BossAuto, left), (boss.Type, boss.AutoChallenges));
            if (!boss.Won)
                break;
        }

        Assert.Equal(BattleType.Mobs, BattleUntil(_ => true).Type);
    }

    /// <summary>
    /// The tests start at noon, so a reset at 0:00 lies behind the start and one at 14:00 still
    /// ahead. In both cases the three rides fall between two resets.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(14)]
    public void QuickBattlesGrowDearerUntilTheNextDay(int resetHour)
    {
        // Slips the reset time into the document in front of a key that is already there, so the
        // rest of the model stays as shipped.
        var document = ConfigurationDocument.Json
            .Replace("\"minCharNameLength\"", $"\"quickBattleResetTime\":\"{resetHour}:00\",\"minCharNameLength\"");
        var config = new ConnectionConfig { MockServerDelayMax = 0, OverrideModelJson = new TextAsset { Text = document } };
        Restart(TimeSpan.Zero, config);
        CreateHero();

        for (var i = 0; i < 3; i++)
        {
            Ask<QuickBattleReply>(new QuickBattleRequest());
            Restart(TimeSpan.Zero, config);
            // A ride is already waiting, and the restart has not lost it, so another is refused.
            // Ask would fail on the null reply, hence the direct call.
            Assert.Null(host.Finish(Server.SendRequestAsync(new QuickBattleRequest())));
            Assert.Equal(BattleType.Quick, BattleUntil(_ => true).Type);
        }

        // The first ride of a day is free, the second costs 10 pearls and the third 20, which
        // leaves 20 of 50.
        Assert.Equal(50 - 0 - 10 - 20, Hero().GetItemQuantity(Pearls));
        Restart(TimeSpan.FromDays(1), config);
        Ask<QuickBattleReply>(new QuickBattleRequest());
        // On the next day the ride is free again and the count restarts at 1.
        Assert.Equal((20, 1), (Hero().GetItemQuantity(Pearls), Hero().QuickBattlesCount));

        // A clock that is set back costs no free ride.
        Restart(TimeSpan.FromDays(-30), config);
        BattleUntil(_ => true);
        Restart(TimeSpan.FromDays(1), config);
        Ask<QuickBattleReply>(new QuickBattleRequest());
        Assert.Equal((20, 1), (Hero().GetItemQuantity(Pearls), Hero().QuickBattlesCount));
    }

    [Fact]
    public void UpgradingAllStopsAtTheHerosMeans()
    {
        CreateHero();
        Give(Experience, 10_000);
        Give(Coins, 1000);
        Give(Dust, 10);

        var reply = Ask<AutoUpgradeItemSlotsReply>(new AutoUpgradeItemSlotsRequest());

        // The means reach for only two of the four slots: these get to level 5 and rank 1, the
        // others stay at level 1 without a rank. Of the 10 dust given, 2 remains.
        Assert.Equal([(5, 1), (5, 1), (1, 0), (1, 0)], reply.NewLevelsRanks.Select(slot => (slot.NewLevel, slot.NewRank)));
        // The 1100 coins are the 100 a hero starts with and the 1000 given.
        Assert.Equal((1100 - reply.SoftCurrencyCost, 2), (Hero().GetItemQuantity(Coins), Hero().GetItemQuantity(Dust)));
    }

    [Fact]
    public void UpgradingAllStopsWhereTheTableEnds()
    {
        CreateHero();
        Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 1, Slots = { ItemSlot.Weapon } });
        Ask<AutoEquipItemsReply>(new AutoEquipItemsRequest());
        // Half the maximum is practically endless, yet adding it to what the hero already owns
        // cannot overflow.
        Give(Coins, long.MaxValue / 2);
        Give(Dust, long.MaxValue / 2);
        var (hero, last) = (scope.Resolve<MockPlayerStateStorage>().ActiveCharacter, Model.SlotUpgradeCosts.Count);
        // Set on the server's own object, not on a parsed copy, so the upgrade sees it. A level
        // beyond the table leaves the table's end as the limit.
        hero.Level = last + 5;

        var reply = Ask<AutoUpgradeItemSlotsReply>(new AutoUpgradeItemSlotsRequest());
        Assert.All(reply.NewLevelsRanks, slot => Assert.Equal(last, slot.NewLevel));
        Assert.False(CharacterHelper.CanEnhanceSlot(hero, Model, EquipmentSlotType.Weapon, checkCost: true));
        // Upgrading all just stops at the end, whereas asking for a single further level is
        // refused with an error.
        Assert.NotNull(Ask<ServerError>(new UpgradeItemSlotRequest { Slot = ItemSlot.Weapon }));
    }

    [Fact]
    public void RefusalsReachSubscribersBeforeTheCaller()
    {
        CreateHero();
        var heard = new List<ServerError>();
        // The same handler is registered twice for the same owner but must hear an error once, as
        // Single checks below.
        Server.RegisterMsgHandler<ServerError>(heard.Add, this)!.RegisterMsgHandler<ServerError>(heard.Add, this);

        // The name has 13 characters. A call that asks for a particular reply type returns null
        // when refused; the reason goes to those subscribed to ServerError.
        var tooLong = Server.SendRequestAsync<AddCharacterReply>(new AddCharacterRequest { Name = "Thirteen long" });
        Assert.False(tooLong.IsCompleted);
        Assert.Null(host.Finish(tooLong));
        Assert.Equal("Invalid name", Assert.Single(heard).Message);

        Server.UnregisterMsgHandler<ServerError>(heard.Add, this);
        Ask<JoinTeamReply>(new JoinTeamRequest());
        // With this key held, the built-in server answers a request to join with a refusal, so
        // that clients can be tried against it.
        Input.Queue.PressKey(Key.LeftControl);
        Assert.Equal(ServerError.Types.Code.TeamNoLongerAvailable, Ask<ServerError>(new JoinTeamRequest()).ErrorCode);
        // Still the one error from the name: a single unregistering was enough, despite the double
        // registration.
        Assert.Single(heard);

        Assert.Null(host.Finish(Server.SendRequestAsync(new PurchaseRequest { PurchaseId = "moon" })));
        // A request type the server does not know is no refusal but an exception, which reaches
        // the caller through the awaited task.
        var failure = Assert.Throws<NotSupportedException>(() => Ask<EquipSkillsReply>(new EquipSkillsRequest()));
        Assert.Equal("Request of type 'EquipSkillsRequest' is not supported", failure.Message);
    }

    [Fact]
    public void AStorePurchaseOutlastsAKillAndIsDeliveredOnce()
    {
        CreateHero();
        Ask<PurchaseWithIAPReply>(new PurchaseWithIAPRequest { PurchaseId = "purchase_handful_of_pearls" });
        // The first round delivers the purchase. The second finds it still listed with its store
        // id but with an empty reward, and the pearls stay at 50 + 80 = 130.
        foreach (var isFirst in new[] { true, false })
        {
            Restart(TimeSpan.Zero);
            var result = Assert.Single(Ask<VerifyIAPPurchaseReply>(new VerifyIAPPurchaseRequest()).Results);
            Assert.Equal((isFirst, 50 + 80), (result.Reward.Length > 0, Hero().GetItemQuantity(Pearls)));
            Assert.NotEmpty(result.StoreId);
        }
    }

    [Fact]
    public void WhatWasBoughtWaitsForItsBuyer()
    {
        CreateHero();
        var buyer = heroId;
        Ask<PurchaseWithIAPReply>(new PurchaseWithIAPRequest { PurchaseId = "purchase_handful_of_pearls" });
        CreateHero();
        // Verification happens while another hero is active. That hero gets a result without a
        // reward, and the pearls go as a redeemable reward to the buyer's backpack.
        Assert.Empty(Assert.Single(Ask<VerifyIAPPurchaseReply>(new VerifyIAPPurchaseRequest()).Results).Reward);
        Assert.Equal(50, Hero().GetItemQuantity(Pearls));

        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = buyer });
        Ask<RedeemRewardReply>(new RedeemRewardRequest { RewardId = Assert.Single(Hero().Backpack.Rewards).Id });
        Assert.Equal(50 + 80, Hero().GetItemQuantity(Pearls));
    }

    [Fact]
    public void ALinkAndItsGiftOutlastRestartsAndTheGiftIsPaidOnce()
    {
        // An empty token logs in as a new guest without a link; a token that is not empty keeps
        // the link.
        Assert.Equal((false, AccountLinkingRewardState.NotClaimable), LogInAsGuest(token: ""));
        CreateHero();
        var link = new LinkSocialAccountRequest { SnAuthInfo = new() { Type = AuthProviderType.GooglePlayServices } };
        // Before any account is linked there is no gift to claim, so the request is refused.
        Assert.NotNull(Ask<ServerError>(new ClaimAccountLinkingRewardRequest()));

        Assert.Equal(AccountLinkingRewardState.Claimable, Ask<LinkSocialAccountReply>(link).NewAccountLinkingRewardState);
        Restart(TimeSpan.Zero);
        Assert.Equal((true, AccountLinkingRewardState.Claimable), LogInAsGuest("kept"));
        var gift = json.DeserializeObject<RewardData>(Ask<ClaimAccountLinkingRewardReply>(new ClaimAccountLinkingRewardRequest()).Reward);
        Ask<RedeemRewardReply>(new RedeemRewardRequest { RewardId = gift.Id });
        // 50 pearls at the start and 100 from the gift.
        Assert.Equal(150, Hero().GetItemQuantity(Pearls));

        // Linking once more leaves the gift claimed. Even the login with an empty token, which
        // drops the link, does not make it claimable again.
        Assert.Equal(AccountLinkingRewardState.Claimed, Ask<LinkSocialAccountReply>(link).NewAccountLinkingRewardState);
        Assert.NotNull(Ask<ServerError>(new ClaimAccountLinkingRewardRequest()));
        Assert.Equal((false, AccountLinkingRewardState.Claimed), LogInAsGuest(token: ""));

        (bool IsLinked, AccountLinkingRewardState Gift) LogInAsGuest(string token)
        {
            Ask<LoginReply>(new LoginRequest { AuthInfo = new() { Token = token } });
            var player = Ask<GetPlayerReply>(new GetPlayerRequest());
            return (player.LinkedAuthProviders.Contains(AuthProviderType.GooglePlayServices), player.AccountLinkingRewardState);
        }
    }

    [Fact]
    public void ServesTeamsTextsAndTime()
    {
        CreateHero();
        var team = Ask<GetTeamReply>(new GetTeamRequest()).Parse(() => heroId, Model);
        Assert.Equal([(heroId, false), ("tank1", true), ("dps1", true), ("support1", true)], team.Characters.Select(m => (m.Id, m.IsBot)));

        var teams = Ask<FindSuitableTeamsReply>(new FindSuitableTeamsRequest()).TeamSummaries;
        // Six teams of three, with ids that differ across teams as well, so no member appears
        // twice.
        Assert.Equal(6 * 3, teams.SelectMany(other => other.Teammates).DistinctBy(member => member.Id).Count());
        var texts = Ask<GetDataReply>(new GetDataRequest { Type = DataType.Lockit, Query = "$['en-GB']" });
        // The text comes from the rig's override for this language.
        Assert.Equal("{}", texts.Data.Data_.ToStringUtf8());

        var sync = host.Finish(scope.Resolve<ITimeSyncRequestExecutor>().RequestTimeSync(scope.Resolve<ITimeProvider>(), default))!;
        // The server's time must lie between sending and receiving, as both sides read the same
        // clock.
        Assert.InRange(sync.ServerTime, sync.RequestTime, sync.ResponseTime);
    }
}
