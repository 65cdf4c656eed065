/*
 * Starts a game, directly or through a socket server, and brings it into the harbour before the
 * constructor returns. The properties read the running game's state afresh, while the methods give
 * items or tap through pages and hand back the component that a test wants to look at. Settle is
 * the way back to a page that takes taps again.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;

namespace Tidecall.Scripted;

/// <summary>The whole game with a hero for whom everything is open, and whom no battle disturbs.</summary>
public sealed class Harbour : IDisposable
{
    private readonly MockBehindSocket? socket;

    public Harbour(bool overSocket = false, string? dataFolder = null)
    {
        Game = new TestGame(dataFolder);
        // MockBehindSocket starts the game itself, so only the other branch calls Start.
        if (overSocket)
            socket = new MockBehindSocket(Game);
        else
            Game.Start();
        Game.ToSea().InHarbour();
    }

    public TestGame Game { get; }

    /// <summary>
    /// Only for a harbour made with overSocket; otherwise there is no socket, and this throws.
    /// </summary>
    public ScriptedServer Server => socket!.Server;

    public Model Model => Game.Service<Model>();

    public Settings Settings => Model.Settings;

    public long Coins => Game.Hero.GetItemQuantity(Settings.SoftCurrencyItem.Id);

    public long Dust => Game.Hero.GetItemQuantity(Settings.DustItem.Id);

    public int GearCount => Game.Hero.Backpack.Items.OfType<EquipmentInventoryItem>().Count();

    /// <summary>
    /// Null in spite of the signature if the component isn't in the scene, so wait for its page or
    /// popup first.
    /// </summary>
    public static T Find<T>() where T : Component => Scenes.Find<T>()!;

    public void ReachLevel(int level)
    {
        Game.Give(Settings.ExperienceItem, Game.Service<CharacterService>().GetExpNeededForLevel(level));
        Game.ClosePopups();
    }

    /// <summary>Finds so much gear, something for each slot among it, wears the best, and stays on the character page.</summary>
    public void Dress(int count = 30)
    {
        // The count includes the one piece per slot that follows: with 6 slots, 30 means 24 pieces
        // here and 6 below. It should not be less than the number of slots.
        Game.GiveGear(count - SlotHelper.Types.Count);
        SlotHelper.Types.ForEach(slot => Game.GiveGear(1, slot));
        Game.Open(SMItem.SMScreen.CharacterDetailsPage);
        Game.Tap("Equip best");
        Settle(SMItem.SMScreen.CharacterDetailsPage);
    }

    public EquipmentComparisonPopup Compare(EquipmentSlotType slot)
    {
        Game.Tap(Find<CharacterView>().AllSlots[slot]);
        Game.AwaitFront(SMItem.SMPopup.EquipmentComparisonPopup);
        return Find<EquipmentComparisonPopup>();
    }

    /// <summary>
    /// The index counts the visible items of the inventory page, which must be open already.
    /// </summary>
    public EquipmentPopup Inspect(int index)
    {
        Game.Tap(Find<InventoryPage>().InventoryView.VisibleItems[index]);
        Game.AwaitFront(SMItem.SMPopup.EquipmentPopup);
        return Find<EquipmentPopup>();
    }

    public EnhanceArea OpenWorkshop()
    {
        Game.Open(SMItem.SMScreen.EquipSlotsUpgradePage);
        Game.Tap(Find<EquipSlotsUpgradePage>().ListEquipSlots[0]);
        // The area is looked up only after the tap has had two frames to take effect.
        Game.Frames(2);
        return Find<EnhanceArea>();
    }

    /// <summary>Closes whatever pops up until the page takes taps again; without one, whichever page is open.</summary>
    public void Settle(string? page)
    {
        for (var tries = 0; tries < 20; tries++)
        {
            // Each try lets 0.7 s of the game pass, so 20 tries give up after about 14 s. The two
            // buttons are looked for before Back is tried, and an equipment animation that holds
            // its lock delays the return even when the page is in front.
            Game.Run(0.7f);
            var screens = Game.Service<ScreenManager>();
            if (new[] { "All right", "Ahoy!" }.FirstOrDefault(Game.Shows) is { } onlyWayOut)
                Game.Tap(onlyWayOut);
            else if (screens.IsAnyPopupVisible())
                Game.PressBack();
            else if (Game.IsInFront(page ?? screens.GetTopmostItemName()!) && !Game.Service<EquipmentService>().AnimationLock.Locked)
                return;
        }

        Assert.Fail($"{page} does not come back; in front is {Game.Service<ScreenManager>().GetTopmostItemName()}.");
    }

    public void Dispose()
    {
        // The game goes first, so that it still has its server while it shuts down.
        Game.Dispose();
        socket?.Dispose();
    }
}
