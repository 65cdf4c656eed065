using Google.Protobuf;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Screens;
using Tidecall.Proto;

namespace Tidecall.Scripted;

public partial class TestGame
{
    private const int AboveTheGame = 1000;

    /// <summary>The pages that the menu and the boating page lead to.</summary>
    public static IReadOnlyList<SMScreenItemName> MetaPages { get; } =
    [
        SMItem.SMScreen.CharacterDetailsPage, SMItem.SMScreen.InventoryPage, SMItem.SMScreen.EquipSlotsUpgradePage,
        SMItem.SMScreen.CharacterSkillsPage, SMItem.SMScreen.ShopPage, SMItem.SMScreen.DailyGoalsPage,
        SMItem.SMScreen.TeamManagementPage, SMItem.SMScreen.MapProgressionPage, SMItem.SMScreen.SettingsPage,
    ];

    public CharacterState Hero => Service<CharacterService>().ActiveCharacter;

    /// <summary>Opens everything about the hero and the team, whatever the stage, and stops the battles with their loot.</summary>
    public TestGame InHarbour()
    {
        ClosePopups();
        var mechanics = Service<MechanicsAvailabilityService>();
        ValueStack<bool>[] opened =
        [
            mechanics.CharacterPage, mechanics.Inventory, mechanics.Enhance, mechanics.QuickEquip, mechanics.QuickEnhance,
            mechanics.AutoSmelt, mechanics.Skills, mechanics.NoItemsFlow, mechanics.ShopPage,
            mechanics.JoinTeam, mechanics.LeaveTeam, mechanics.InviteToTeam,
        ];
        foreach (var mechanic in opened)
            mechanic.SetValue(true, AboveTheGame);
        Service<BattleService>().OnMessageReceived(new Message.World.RegionChangeStarted(), consumed: false);
        Finish(Service<MainBattleManager>().ForceStopBattle());
        return this;
    }

    /// <summary>The mock server grants it, and it is collected without a popup.</summary>
    public void Give(BaseItemEntry item, long quantity) => Collect(new AddTestItemRequest { FakeModelId = item.Id, Quantity = quantity });

    /// <summary>Random pieces, for the given slots or for any.</summary>
    public void GiveGear(int count, params IEnumerable<EquipmentSlotType> slots) =>
        Collect(new GenerateTestItemsRequest { Count = count, Slots = { slots.Select(slot => slot.Convert()) } });

    public void GiveGear(EquipmentRarity rarity) => Collect(new GenerateTestItemsRequest { Count = 1, Rarities = { rarity.Convert() } });

    /// <summary>Only the client knows of them: the mock server grants no skills.</summary>
    public void GiveSkills(int count) => Service<InventoryService>().AddItems(Service<Model>().GetAll<SkillProgressionEntry>()
        .Where(row => row.ClassType == Hero.ClassTypeRaw).Select(row => row.SkillItem.Id).Distinct().Take(count)
        .Select((id, index) => new SkillInventoryItem(id, $"skill {index}", level: 3 - index % 3)));

    public void Open(SMScreenItemName page) => Open(page, argument: null);

    public void Open(SMScreenItemName page, object? argument)
    {
        Service<ScreenManager>().EnqueueGoToState(page.Name, argument, transition: default);
        AwaitFront(page);
    }

    /// <summary>What the page's own button would hand it.</summary>
    public object? ArgumentFor(SMScreenItemName page) =>
        page == SMItem.SMScreen.MapProgressionPage ? new MapProgressionPage.Argument(Service<MainStageService>().CurrentRegion) : null;

    /// <summary>Opens the page, and leaves it a moment for what it loads afterwards.</summary>
    public void Visit(SMScreenItemName page)
    {
        Open(page, ArgumentFor(page));
        var end = Clock.Time + 0.6f;
        RunWithServerUntil(() => Clock.Time > end);
    }

    private void Collect(IMessage request)
    {
        var notifications = Service<MechanicsAvailabilityService>().Notifications;
        notifications.SetValue(false, AboveTheGame);
        Finish(Service<IConnectionManager>().SendRequestAsync(request));
        Service<RewardsService>().ConsumeAllRewards();
        notifications.RemoveValue(AboveTheGame);
        Frames(2);
    }
}
