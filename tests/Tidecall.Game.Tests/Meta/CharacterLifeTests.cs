/*
 * Plays one hero through the client services against an in-process mock server, then starts a
 * second session and checks that the same hero comes back. RegisterServer builds the mock's
 * container and hands the client only its connection, so the services have to get their state over
 * that connection. The test goes from creation to levels, gear, shop and slot upgrades, and
 * compares both sides through Describe before and after the restart. OnServer reads the mock's own
 * copy, so it can be used only once a session has registered a server.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class CharacterLifeTests : ServicesRig
{
    /// <summary>
    /// Null until RegisterServer first runs; each later run disposes the old container and puts a
    /// new one here.
    /// </summary>
    private Container? mockServer;

    private CharacterState OnServer => mockServer!.Resolve<MockPlayerStateStorage>().ActiveCharacter;

    [Fact]
    public void AfterALifeOfPlayAndAfterARestartTheClientHasWhatTheServerHas()
    {
        StartSession();
        Assert.True(Host.Finish(LoadPlayer()));
        var (characters, gear, shop) = (Get<CharacterService>(), Get<EquipmentService>(), Get<ShopService>());
        Assert.True(characters.NoCharacters);
        var id = Host.Finish(characters.CreateCharacter(Gender.Female, "Ann", ClassType.Dps1.GetClass(Model)))!.Id;
        Assert.NotNull(Host.Finish(characters.SelectCharacter(id)));
        GoToSea();
        Assert.Empty(CloseAllPopups());
        Assert.False(Mechanics.CharacterPage.Value);

        var levels = Listen<Message.State.CharacterLevelChanged>();
        // The amount is exactly the threshold of level 6, so one grant crosses several levels and
        // still has to announce a single change.
        Ask(new AddTestItemRequest { FakeModelId = Experience, Quantity = characters.GetExpNeededForLevel(6), UsingBuffer = true });
        Assert.Equal(["ObtainItemsPopup", "LevelUpPopup"], CloseAllPopups());
        Assert.Equal(6, Assert.Single(levels).NewLevel);
        Assert.Equal(6, Get<PlayerService>().State.CharacterSummaries.Single().Level);

        Ask(new GenerateTestItemsRequest { Count = 30 });
        CloseAllPopups();
        Assert.True(gear.ShouldHaveAutoEquip);
        Animate(gear.AutoEquipItems());
        Assert.Equal(4, gear.OccupiedGearSlotsCount);
        Animate(gear.SmeltItem(CharacterHelper.GetSmeltableItems(Hero, Model).First()));
        Animate(gear.AutoSmeltItems());
        Assert.Equal(4, gear.GearInBackpackCount);

        foreach (var offer in new[] { "purchase_pearl_shell", "purchase_sack_of_coins" })
            Animate(shop.Purchase(shop.RetrieveAll().Single(purchase => purchase.PurchaseEntry.Id == offer)));
        Assert.Equal(50 + 500 - 60, Owned(Pearls));
        Assert.True(Host.Finish(gear.UpgradeEquipmentSlot(EquipmentSlotType.Weapon)));
        Animate(gear.AutoUpgradeEquipmentSlots());
        Assert.Contains(Hero.EquipmentSlots.Values, slot => slot.Level == 6);
        Assert.False(IsInputBlocked);

        // Runs the host a little further before the two copies are compared.
        Host.Run(1);
        // Kept as text rather than as the live state, so it can still be compared after the next
        // session has loaded its own hero.
        var before = Describe(Hero);
        Assert.Equal(Describe(OnServer), before);
        Assert.Empty(OnServer.Backpack.Rewards);

        StartSession();
        Assert.True(Host.Finish(LoadPlayer()));
        Assert.Equal(before, Describe(Host.Finish(Get<CharacterService>().SelectCharacter(id))!));
        Assert.Equal(2, Get<CharacterStatsService>().Stats.LoginsCount);
        Assert.Equal(2, Get<ShopService>().RetrieveAll().Sum(Get<ShopService>().GetPurchaseHistoryCount));

        // Gear operations can leave the animation lock held after their task ends, so it is
        // released here as a screen would do, and popups are closed before the next step.
        void Animate(Task operation)
        {
            Host.Finish(operation);
            gear.FinishAnimationLock();
            CloseAllPopups();
        }
    }

    protected override void RegisterServer(ScopeBuilder builder)
    {
        mockServer?.Dispose();
        mockServer = new Container(null, server =>
        {
            server.Register<JsonParserService>();
            server.RegisterInstance<Logger>(new EngineLogger());
            new MockServerScope(BuildConfigurations.ConnectionBuildConfig.GetConfig()!).Install(server);
        });
        builder.RegisterInstance(mockServer.Resolve<IConnectionManager>());
    }

    /// <summary>
    /// Backpack entries are sorted, so a different order of items does not count as a difference;
    /// the slots keep the order of SlotHelper.Types.
    /// </summary>
    private static string[] Describe(CharacterState hero) =>
    [
        $"level {hero.Level}, power {hero.Power(Model)}",
        .. SlotHelper.Types.Select(hero.GetSlotState).Select(slot => $"{slot.ItemId} {slot.Level}/{slot.Rank}"),
        .. hero.Backpack.Items.Select(item => (item as UniqueInventoryItem)?.UniqueId ?? $"{item}").Order(),
    ];

    /// <summary>
    /// Goes past the services straight to the connection and drops the reply, so callers judge the
    /// effect by popups and state.
    /// </summary>
    private void Ask(IMessage request) => Host.Finish(Get<IConnectionManager>().SendRequestAsync(request));
}
