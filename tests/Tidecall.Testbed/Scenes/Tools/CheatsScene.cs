/*
 * Registers a Boat whose members carry cheat attributes, opens the debug screen with a swipe and
 * works the rows made from those attributes. The checks read the boat itself, so they show that a
 * tap or a typed digit reached the object and not only the screen. The boat is registered before
 * the controller is created, and the steps build on each other: the panel must be open before its
 * rows can be tapped.
 */
using Tidecall.Game.DevTools;

namespace Tidecall.Testbed;

/// <summary>The debug screen is swiped in, and each kind of row of its cheat panel is used.</summary>
public sealed class CheatsScene : TestScene
{
    private enum Weather { Calm, Breeze, Storm }

    protected override void Play()
    {
        var canvas = Show(Color.Hex(0x2F78B8));
        Development.IsOn = true;
        var boat = new Boat();
        CheatPanelService.RegisterInstanceCheats(boat);
        var controller = Resources.Require<UiRect>("DevTools/DebugController").Copy(canvas).Require<DebugController>();
        Host.Run(1);
        Picture("hint");

        Step("swipe it in");
        var size = Device.Current.ScreenSize;
        // The swipe starts 2% in from the left edge at half height and ends in the middle: on a
        // screen 1000 wide, from x = 20 to x = 500.
        Host.Drag(size * new Vector2(0.02f, 0.5f), size * 0.5f);
        Host.Run(0.5f);
        Check("it is open", controller.DebugScreenKnowsItsOpen);

        Step("a button, a switch and a typed number");
        Host.Tap(canvas.GetAllBelow<CheatPanelEntry>().First(row => row.Button.Object.Active).Button);
        Host.Tap(canvas.GetBelow<Toggle>()!);
        Host.Tap(canvas.GetAllBelow<TextField>().First(field => field.IsUsable));
        Host.Type("7");
        Host.PressKeys(Key.Enter);
        // One tap adds one chest, hence 100 coins, and the 7 is typed behind the 3 already in the
        // field, hence a crew of 37.
        Check("all three were applied", boat is { Coins: 100, IsUnsinkable: true, Crew: 37 });
        Host.Run(0.3f);
        Picture("panel");

        Step("a choice on the second tab");
        Host.Tap("Sea");
        // Calm is the enum's first member and so the boat's starting value; tapping it opens the
        // choices. That it is gone after Storm is picked shows that they have closed again.
        Host.Tap("Calm");
        Host.Run(0.3f);
        Picture("choices");
        Host.Tap("Storm");
        Check("the storm is chosen", boat.Sky == Weather.Storm && Host.Shows("Storm") && !Host.Shows("Calm"));

        Step("close it");
        Host.Tap("Close");
        Host.Run(0.6f);
        Check("it is closed", !controller.DebugScreenKnowsItsOpen);
    }

    [CheatCategory("Boat"), CheatGroup("Deck", Description = "What happens on board")]
    private sealed class Boat
    {
        private int chests;

        [CheatValue(Description = "Hands on deck")]
        public int Crew { get; set; } = 3;

        [CheatValue(Name = "Unsinkable")]
        public bool IsUnsinkable { get; set; }

        /// <summary>
        /// Worked out from the chests on each read and without a setter, so the row has to refresh
        /// itself after AddCoins has run.
        /// </summary>
        [CheatValue(GroupId = "Purse", AutoUpdate = true)]
        public int Coins => chests * 100;

        [CheatInfo(GroupId = "Purse", ScrollableByDragging = true, HeightMult = 1.5f, AutoUpdatePeriod = 0.1f)]
        public string Log => $"Day 1: we left the bay with {Crew} hands.\nDay 2: there are {Coins} coins in the purse.";

        /// <summary>
        /// A category on the member itself takes this row out of the class's Boat tab and onto one
        /// of its own.
        /// </summary>
        [CheatCategory("Sea", SortOrder = 1), CheatValue]
        public Weather Sky { get; set; }

        [CheatButton(Name = "Add coins", GroupId = "Purse", Hotkey = Key.F5)]
        public void AddCoins() => chests++;
    }
}
