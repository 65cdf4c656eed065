/*
 * Plays pointer gestures on buttons in an InterfaceHost and compares the events, messages and
 * states that come out. The test runner creates a new instance for each case, so the host, the
 * screen and the list of announced clicks start fresh and Dispose ends them. A test builds its
 * pieces on the shared screen, has them injected and put on a canvas, usually through host.Show,
 * and then acts. Results are read after the host has run frames, because layout, timers and the
 * registry advance with them.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Attic;
using Tidecall.Game.Common;
using Tidecall.Game.Conditions;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class ButtonTests : IDisposable
{
    /// <summary>
    /// Lies to the right of the 200 wide panel at x 100 and of the 540 wide one at x 0, so the
    /// pointer is over neither of them here.
    /// </summary>
    private static readonly Vector2 Away = new(900, 100);

    private readonly InterfaceHost host = new();
    private readonly UiRect screen = Screen("Buttons");
    /// <summary>
    /// Filled live by the host's recorder, so a test reads it after its taps without asking again.
    /// </summary>
    private readonly List<Message.Ui.ElementClick> announced;

    public ButtonTests() => announced = host.Record<Message.Ui.ElementClick>();

    private UiElementsRegistry Registry => host.Services.Resolve<UiElementsRegistry>();

    private IEnumerable<string> ClickedIds => announced.Select(click => click.Id);

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Each row gives options, acts and the events expected in order. Leaving the button ends a
    /// press: "down away back up" gives no click, but with "returns" the way back presses again and
    /// the release then clicks. A long press uses up the click of its own release, so in "down hold
    /// up down up" just the second press clicks. An act of "off" or "lock" during a press releases
    /// it without a click.
    /// </summary>
    [Theory]
    [InlineData("", "down up", "pressed released click")]
    [InlineData("", "down away back up", "pressed released")]
    [InlineData("returns", "down away back up", "pressed released pressed released click")]
    [InlineData("long", "down up hold", "pressed released click")]
    [InlineData("long", "down hold up down up", "pressed long released pressed released click")]
    [InlineData("long auto", "down hold", "pressed long released")]
    [InlineData("long", "down off hold on up", "pressed released")]
    [InlineData("", "down lock up down up", "pressed released")]
    [InlineData("turns", "down slip up down up", "pressed released pressed released click")]
    public void APressReleaseButtonFollowsThePointer(string options, string acts, string expected)
    {
        // The group sits on the screen, above the panel, so "lock" reaches the button through an
        // ancestor while "off" changes the button itself.
        var (group, rect, events) = (screen.Add(new UiGroup()), screen.Panel(At(100, 100, 200, 200)), new List<string>());
        var button = rect.Add(new PressReleaseButton
        {
            SupportsGoBackWhileClicking = options.Contains("returns"),
            SupportsLongPress = options.Contains("long"),
            AutoReleaseAfterLongPress = options.Contains("auto"),
        });
        // The drag reader shares the button's panel. The slip of 40 stays inside it, as the edge
        // is 100 from the centre, yet it costs the first press its click.
        if (options == "turns")
            rect.Add(new DragInputReader());
        // All four events write to one list, so a wrong order fails as well as a missing or
        // doubled event.
        button.OnPressed += () => events.Add("pressed");
        button.OnReleased += () => events.Add("released");
        button.OnClick += () => events.Add("click");
        button.OnLongPressed += () => events.Add("long");
        host.Show(screen);

        // Positions are worked out when an act runs, from the panel's place at that moment. A hold
        // of 0.6 seconds is enough to count as a long press.
        var script = new Dictionary<string, Action>
        {
            ["down"] = () => host.Press(button),
            ["up"] = host.Release,
            ["away"] = () => host.MovePointer(Away),
            ["back"] = () => host.MovePointer(rect.WorldRect.Center),
            ["slip"] = () => host.MovePointer(rect.WorldRect.Center + new Vector2(40, 0)),
            ["hold"] = () => host.Run(0.6f),
            ["off"] = () => button.Interactable = false,
            ["on"] = () => button.Interactable = true,
            ["lock"] = () => group.Interactable = false,
        };
        // A word that is not in the script throws, so a mistyped row fails instead of skipping an
        // act.
        Array.ForEach(acts.Split(' '), act => script[act]());

        Assert.Equal(expected, string.Join(' ', events));
    }

    [Fact]
    public void AToggleButtonSwitchesByItsGesturesWhileItIsAvailable()
    {
        var toggle = screen.Panel(At(100, 100, 200, 200))
            .Add(new PressReleaseToggleButton { SupportsLongPress = true, ActivateEvent = PressReleaseToggleButton.ToggleEvent.Click });
        host.Show(screen);

        host.Tap(toggle);
        // The second tap tells switching on from flipping: a button that flipped on each click
        // would be off again here.
        host.Tap(toggle);
        Assert.True(toggle.IsToggleOn);
        host.Press(toggle);
        // Held for 0.6 seconds, the press becomes a long press, the gesture that switches the
        // toggle off.
        host.Run(0.6f);
        host.Release();
        Assert.False(toggle.IsToggleOn);

        // Activate comes first so that the final false means two things: the toggle is not left on
        // when it becomes unavailable, and the tap does not switch it on.
        toggle.Activate();
        toggle.ToggleAvailable = false;
        host.Tap(toggle);
        Assert.False(toggle.IsToggleOn);
    }

    [Fact]
    public void AThingInTheWorldIsClickedOnlyWhereNoInterfaceCoversIt()
    {
        var (button, clicks) = (new PressReleaseButton(), 0);
        button.OnClick += () => clicks++;
        host.Add(new SceneObject("Camera") { new Camera() });
        // The button shares an object with a box collider instead of lying on a canvas, so it is
        // hit through the camera.
        host.Add(new SceneObject("Chest") { new BoxCollider(), button }).Position = new Vector3(0, 0, 3);
        screen.Panel(At(0, 0, 540, 1920));
        host.Show(screen);
        // The panel covers x 0 to 540: the point at 600 is open to the world and the one at 500
        // lies behind the interface.
        Vector2 free = new(600, 960), covered = new(500, 960);

        host.Tap(covered);
        // The press begins on the chest but ends over the panel, which must not count as a click.
        // The tap after it is clear of the panel but misses the chest.
        host.Drag(free, covered);
        host.Tap(Away);
        Assert.Equal(0, clicks);

        host.Tap(free);
        host.Run(1);
        // No position is given, so this press relies on the pointer still resting where the tap on
        // the free point left it. With that tap it makes the two clicks expected below.
        Input.Queue.PressPointer();
        host.Release();
        Assert.Equal((2, false), (clicks, button.IsPressed));
    }

    [Fact]
    public void ATopEffectIsReusedAtTheButtonsPresentPlace()
    {
        var layer = screen.Area("Effects").Add(new UiVfxCanvas());
        var button = screen.Button("Go", Tone.Gold, At(100, 100, 300, 128));
        var spark = new UiRect("Spark") { new LifeTime { AutoRelease = true, Duration = 0.5f } };
        button.Modules.Add(new UberUiComponentModuleButtonClickTopVfx { ActiveVfxTemplate = spark });
        // The effect layer is registered in a child container, because the host's own services do
        // not hold it. That is why the tree is injected and put on a canvas here by hand instead
        // of through host.Show.
        new Container(host.Services, builder => builder.RegisterInstance(layer)).InjectTree(screen);
        host.Add(new UiRect { new Canvas(), screen });

        host.Tap(button);
        // One second outlasts the spark's 0.5, so it has been released: inactive, but still a
        // child of the layer.
        host.Run(1);
        Assert.False(layer.Object.Children.Single().Active);
        // The button moves between the taps, so an effect that kept its first position would fail.
        // Single also fails if the second tap adds another spark instead of waking the first.
        button.UiRect.AnchoredPosition += new Vector2(200, -200);
        host.Tap(button);

        Assert.Equal((true, button.Object.Position), (layer.Object.Children.Single().Active, layer.Object.Children.Single().Position));
    }

    [Fact]
    public void AClickIsAnnouncedUnderEveryIdEvenIfACustomHandlerTakesIt()
    {
        var button = screen.Button("Go", Tone.Gold, At(100, 100, 300, 128)).WithId(UiElementId.MapButton);
        // Adds a second id and leaves the first in place, so one click is announced twice, under
        // "custom" and then "MapButton".
        button.SetId("custom");
        var clicks = 0;
        button.OnClick += () => clicks++;
        host.Show(screen);

        host.Tap(button);
        // A handler that returns true takes the click: OnClick stays at one call, while the two
        // taps still make 2 × 2 = 4 announcements.
        button.AddCustomOnClickHandler(() => true);
        host.Tap(button);

        Assert.Equal(1, clicks);
        Assert.Equal(["custom", "MapButton", "custom", "MapButton"], ClickedIds);
    }

    [Fact]
    public void AnInactiveButtonTurnsGreyAndOnlyExplainsItself()
    {
        var button = screen.Button("Go", Tone.Gold, At(100, 100, 300, 128));
        var effect = button.UiRect.Area("Effect");
        button.Modules.Add(new UberUiComponentModuleButtonClickVfx { InactiveVfx = effect });
        var (reason, action, clicks) = (InformationTooltipData.ByText("Locked", TooltipOrientation.Up), new Condition(), 0);
        button.OnClick += () => clicks++;
        host.Show(screen);
        // A source whose value is false makes the button inactive. A tap then runs the click
        // action and shows the tooltip in place of clicking.
        button.Activity.SetActivitySource(new ValueStack<bool>(false));
        button.Activity.SetInactivityTooltip(reason);
        button.Activity.SetInactivityClickAction(action);
        var tooltips = host.Record<Message.Ui.ShowTooltip>();

        host.Tap(button);

        Assert.Equal((0, 1, true), (clicks, action.Runs, effect.Active));
        Assert.Empty(ClickedIds);
        Assert.Same(reason, tooltips.Single().Data);
        Assert.Equal("button-inactive", button.Object.Require<ButtonLook>().Face!.Sprite!.Name);
        // The effect shown by the tap is temporary and has to be hidden again after 1.6 seconds.
        host.Run(1.6f);
        Assert.False(effect.Active);
    }

    [Fact]
    public void TheHighestPriorityDecidesTheActivity()
    {
        var activity = screen.Button("Go", Tone.Gold, At(100, 100, 300, 128)).Activity;
        // Both start by refusing: the stack holds false and a new Condition is not valid. The
        // steps build on each other, so their order matters. A toggled value beats the
        // prerequisite, and the prerequisite can hold back a source that says true. Passing null
        // drops the toggled value, so the still invalid condition decides again. With neither
        // source nor prerequisite the button is active.
        var (source, condition) = (new ValueStack<bool>(false), new Condition());
        host.Show(screen);
        (Action Change, bool Active)[] steps =
        [
            (() => activity.SetActivitySource(source), false),
            (() => source.SetValue(true, 1), true),
            (() => activity.SetActivityPrerequisite(condition), false),
            (() => activity.ToggleActivity(true), true),
            (() => activity.ToggleActivity(null), false),
            (() => condition.IsValid = true, true),
            (() => condition.IsValid = false, false),
            (activity.ResetPrerequisite, true),
            (() => source.SetValue(false, 1), false),
            (activity.ResetActivitySource, true),
        ];

        foreach (var (change, active) in steps)
        {
            change();
            // IsValid is a plain property that notifies nobody, so a change to it can be noticed
            // only once frames run.
            host.Frames();
            Assert.Equal(active, activity.Active);
        }
    }

    [Fact]
    public void TheRegistryAnswersOnlyForElementsAtRestAlsoUnderTwoIds()
    {
        var button = screen.Button("Go", Tone.Gold, At(100, 100, 300, 128)).WithId(UiElementId.MapButton);
        host.Show(screen);
        Registry.Register("second", button);
        // A new registration has no answer until frames have shown that the button stays where it
        // is.
        Assert.Null(Registry.GetComponent("second"));
        host.Frames();
        Assert.Equal(["MapButton", "second"], Registry.GetRegisteredComponents());

        // Any move, even by one unit, makes the button unavailable through the next Frames call;
        // the one after that finds it at rest again.
        button.UiRect.AnchoredPosition += Vector2.One;
        host.Frames();
        Assert.Null(Registry.GetComponent(UiElementId.MapButton));
        host.Frames();
        Assert.Same(button, Registry.GetComponent(UiElementId.MapButton));

        // Only another button under the same id is worth a warning.
        Registry.Register("second", button);
        Assert.Empty(Warnings());
        Registry.Register("second", screen.Button("Stay", Tone.Gold, At(100, 300, 300, 128)));
        Assert.Contains("'second' is already registered", Assert.Single(Warnings()).Text);

        // Deactivating the button removes both of its ids, not just the one added last.
        button.Object.Active = false;
        Assert.Empty(Registry.GetRegistrationIds(button));

        // Reads the host's log anew at each call, so the same function serves before and after the
        // clash.
        IEnumerable<LogLine> Warnings() => host.Log.Where(line => line.Kind == LogKind.Warning);
    }

    /// <summary>
    /// Serves as prerequisite in one test and as click action in another.
    /// </summary>
    private sealed class Condition : IPrerequisite, IActionExecutor
    {
        public bool IsValid { get; set; }

        public bool CanStillBeValidInTheFuture => true;

        public int Runs { get; private set; }

        public void HandleConditionsMet() { }

        /// <summary>
        /// Counts at once and returns a finished task, so Runs is up to date straight after the
        /// tap.
        /// </summary>
        public Task Execute(CancellationToken token) => Task.FromResult(Runs++);
    }
}
