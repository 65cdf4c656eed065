/*
 * Checks how cheats are registered, grouped, edited and run, by buttons, hotkeys and a row of the
 * panel. The tests register entries in a context of their own, directly or from the annotated
 * Ship, and read them back through Entry and Outline. The test framework creates a new instance
 * for each test, so context and selection start fresh. Most expectations compare the grouped
 * outline, the state of the ship and the problems that the host has logged.
 */
using Tidecall.Game.DevTools;

namespace Tidecall.Game.Tests.DevTools;

public sealed class CheatTests
{
    private readonly CheatPanelContext context = new();
    /// <summary>
    /// Handed by reference to the grouping, which moves it when the selected category is missing.
    /// </summary>
    private string? selected;

    private enum Weather { Calm, Storm }

    [Fact]
    public void Entries_are_grouped_stably_and_an_inactive_category_takes_the_selection_with_it()
    {
        using var host = new TestHost();
        var (isDebug, changes, owner) = (true, 0, new object());
        context.DefineCategory(new("Debug", SortOrder: -5, Enabled: () => isDebug));
        context.DefineGroup("Debug", new("Sea"));
        CheatOptions[] options = [new("a"), new("b"), new("first") { SortOrder = -1 }, new("wave") { GroupId = "Sea" }];
        // The entry with a group is registered for this test and the other three for owner, so
        // that removing owner's entries leaves "wave" behind.
        Array.ForEach(options, each => context.RegisterButton(each.GroupId is null ? owner : this, () => { }, each));

        // Debug comes first through its order of -5. In the other group "first" leads with -1,
        // while a and b are equal and keep the order of their registration.
        Assert.Equal("Debug/Sea: wave; (Auto)/(Auto): first, a, b", Outline());
        Assert.Equal("Debug", selected);
        // The category asks its Enabled function again at the next grouping, so changing the
        // captured variable is enough.
        isDebug = false;
        Assert.Equal("(Auto)/(Auto): first, a, b", Outline());
        Assert.Equal("(Auto)", selected);

        context.OnChanged += () => changes++;
        context.UnregisterRequestor(owner);
        // The tuple is built from left to right: Outline clears the selection before it is read.
        // Removing three entries raises three changes, and "wave" stays hidden with its category.
        Assert.Equal(("", null, 3), (Outline(), selected, changes));
    }

    [Fact]
    public void Switched_off_nothing_is_registered_written_or_run()
    {
        using var host = new TestHost();
        var ship = new Ship();
        CheatPanelService.RegisterInstanceCheats(ship, context);
        var count = context.Entries.Count;

        // The entries are registered before the switch goes off, so that the calls below meet
        // existing ones.
        CheatPanelService.Enabled = false;
        Entry<CheatEntryButton>("Sink").InvokeAction();

        Assert.False(Entry<CheatEntryValue>("Crew").TrySetValue("9"));
        Assert.Same(context.CheatIdentifierEmpty, context.RegisterButton(this, () => { }, new()));
        Assert.Null(CheatPanelService.SubscribeHotkeys());
        // The entries remain in the context, as the unchanged count shows, but the grouping yields
        // none of them.
        Assert.Equal((count, 5, 0, ""), (context.Entries.Count, ship.Crew, ship.Sunk, Outline()));
    }

    [Fact]
    public void Annotations_become_entries_and_mistakes_in_them_are_logged()
    {
        using var host = new TestHost();
        var ship = new Ship();
        // The adapter lets the list be edited as one number, its first element, which is why Hold
        // takes "7" below.
        context.AddValueAdapter<List<int>, int>(hold => hold[0], (hold, load) => hold[0] = load);
        context.AddValuesSource<Uri>(() => [new Uri("http://port/")]);
        context.AddNameAdapter<Uri>(port => port.Host);

        CheatPanelService.RegisterInstanceCheats(ship, context);

        Assert.StartsWith("Ship/Deck: ", Outline());
        // The name carries the instance's hash code and the hotkey after the plain name, which is
        // why Entry matches by prefix.
        Assert.EndsWith(
            $"#{ship.GetHashCode()}</color>   <color=#888888>(LeftShift+F5)</color>", Entry<CheatEntryButton>("Sink").Options.Name);
        Assert.Equal(["Calm", "Storm"], Choices("Sky"));
        Assert.Equal(["<null>", "port"], Choices("Home"));
        Assert.Equal(["Aft!", "Bow!"], Choices("Post"));
        // Crew is 5 already, so writing "5" changes nothing and returns false. Text that is no
        // number throws instead.
        Assert.False(Entry<CheatEntryValue>("Crew").TrySetValue("5"));
        Assert.Throws<FormatException>(() => Entry<CheatEntryValue>("Crew").TrySetValue("many"));
        Assert.True(Entry<CheatEntryValue>("Hold").TrySetValue("7"));
        Assert.Equal([7], ship.Hold);
        // A missing activity function leaves a button enabled, whereas a method with parameters
        // disables it. Mistyped causes two of the three messages: its parameter, and Crew, which
        // returns no bool.
        Assert.Equal((true, false), (Entry<CheatEntryButton>("Lost").IsEnabled, Entry<CheatEntryButton>("Mistyped").IsEnabled));
        Assert.Equal(
            [
                "Member 'Mistyped' is expected to have no parameters",
                "Return type 'System.Boolean' is expected for member 'Crew'",
                "Specified member 'Nowhere' was not found",
            ],
            host.Problems.Select(line => line.Text).Order());

        IEnumerable<string> Choices(string name) => Entry<CheatEntrySelectValue>(name).Values().Select(element => element.Name);
    }

    [Fact]
    public void A_hotkey_needs_its_modifier_first_and_ends_with_its_subscription()
    {
        using var host = new TestHost();
        var ship = new Ship();
        CheatPanelService.RegisterInstanceCheats(ship, context);
        // This button removes its own entry when it runs, so the list changes during the handling
        // of a key. The last assertion checks that no exception comes of it.
        context.RegisterButton(this, () => context.UnregisterRequestor(this), Key.F5, null, new());
        var hotkeys = CheatPanelService.SubscribeHotkeys(context: context)!;

        host.PressKeys(Key.F5);
        Assert.Equal(0, ship.Sunk);
        // The same key counts once the modifier is held. The repeat after Dispose must leave Sunk
        // at 1.
        host.PressKeys(Key.LeftShift, Key.F5);
        hotkeys.Dispose();
        host.PressKeys(Key.LeftShift, Key.F5);

        Assert.Equal(1, ship.Sunk);
        Assert.DoesNotContain(host.Problems, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void A_row_that_is_given_no_number_writes_zero_and_says_so()
    {
        using var host = new TestHost();
        var crew = 5;
        context.RegisterValue(this, () => crew, value => crew = value, new("Crew"));
        var panel = Resources.Require<UiRect>("DevTools/CheatPanelCanvas").Copy(host.Add(new UiRect("Canvas") { new Canvas() }));
        panel.Require<CheatPanelCanvas>().Init(context, onClose: null);
        host.Frames(2);

        // Typing appends to the shown "5", which gives "5x". The failed conversion writes 0 to the
        // value and back into the field.
        host.Tap(panel.GetBelow<TextField>()!);
        host.Type("x");
        host.PressKeys(Key.Enter);

        Assert.Equal((0, "0"), (crew, panel.GetBelow<TextField>()!.Text));
        Assert.True(host.Shows("Could not convert value '5x' to 'Int32'"));
    }

    /// <summary>
    /// Single makes a prefix that fits several entries of the type fail, so new names on Ship must
    /// not begin with an existing one of their kind.
    /// </summary>
    private T Entry<T>(string name) where T : CheatEntry =>
        context.Entries.OfType<T>().Single(entry => entry.Options.Name!.StartsWith(name));

    /// <summary>
    /// Writes category/group: entries, as in "Debug/Sea: wave". Calling it can change the
    /// selection.
    /// </summary>
    private string Outline() => string.Join(
        "; ",
        from category in context.GetGroupedEntries(ref selected).ItemsByCategory
        from block in category.Groups
        select $"{category.Definition.Id}/{block.Definition.Id}: {string.Join(", ", block.Entries.Select(entry => entry.Options.Name))}");

    /// <summary>
    /// Lost and Mistyped carry mistakes on purpose; correcting them would empty the expected log.
    /// </summary>
    [CheatCategory("Ship"), CheatGroup("Deck")]
    private sealed class Ship
    {
        public int Sunk { get; private set; }

        [CheatValue] public int Crew { get; set; } = 5;

        [CheatValue] public Weather Sky { get; set; }

        [CheatValue] public Uri? Home { get; set; }

        [CheatValue] public List<int> Hold { get; set; } = [1];

        /// <summary>
        /// Both functions are found by name although they are private: Posts gives the values and
        /// Shout their labels, so "Aft" is shown as "Aft!".
        /// </summary>
        [CheatValue(GetValuesFunctionName = nameof(Posts), GetValueNameFunctionName = nameof(Shout))]
        public string Post { get; set; } = "Aft";

        private static List<object> Posts => ["Aft", "Bow"];

        [CheatButton(Hotkey = Key.F5, HotkeyModifiers = [Key.LeftShift])]
        public void Sink() => Sunk++;

        [CheatButton(ActivityFunctionName = "Nowhere")]
        public void Lost() => Sunk++;

        [CheatButton(ActivityFunctionName = nameof(Crew))]
        public void Mistyped(int times) => Sunk += times;

        private static string Shout(object post) => $"{post}!";
    }
}
