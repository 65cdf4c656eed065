/*
 * Builds one row for each group of widgets and then plays the rows in the same order. A builder
 * such as Gauges puts its widgets on the card it gets and returns an action that works and checks
 * them; Row stores the action, and Play runs it after the whole screen is shown. Y and Cell depend
 * on the number of rows so far, so they are right only while a builder runs and must not be read
 * in the returned action. Tap and Hold do the input, the waiting and the check for most rows.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Attic;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Testbed;

/// <summary>The widgets that are no part of the kit, each in a row of its own.</summary>
public sealed class WidgetsScene : TestScene
{
    /// <summary>
    /// Eight rows put the last middle at 160 + 7 * 228 = 1756, and its card, 16 lower than the row,
    /// ends at 1862.
    /// </summary>
    private const float RowHeight = 228;

    private readonly List<(string Name, Action Play)> rows = [];
    private UiRect screen = null!;

    /// <summary>The middle of the row that is being built.</summary>
    private float Y => 160 + (rows.Count - 1) * RowHeight;

    protected override void Play()
    {
        var host = Use(new InterfaceHost());
        screen = Screen("Widgets");
        screen.Tint(Palette.Blue);
        Row("Animated buttons", Buttons);
        Row("One of three", Choice);
        Row("Switch and volume", Volume);
        Row("Gauges", Gauges);
        Row("Gallery", Gallery);
        Row("Lines", Lines);
        Row("Drag to turn", Spinner);
        Row("Error and timeline", Shakes);
        host.Show(screen);
        host.Add(Layers.Ripples());
        foreach (var (name, play) in rows)
        {
            Step(name);
            play();
        }

        // A tap near a corner, taken 0.15 seconds before the picture so that its ripple is still
        // to be seen.
        Host.Tap(new Vector2(0.9f, 0.1f) * Device.Current.ScreenSize);
        Host.Run(0.15f);
        Picture("all");
    }

    /// <param name="build">Returns what the scene does with the row.</param>
    private void Row(string name, Func<UiRect, Action> build)
    {
        // The blank entry comes first because Y counts the rows: with one entry it is 160, with
        // two 388. It is filled in once the builder, which reads Y, has returned.
        rows.Add(default);
        var card = screen.Card(Around(540, Y, 1016, RowHeight - 16));
        card.Label(TextRole.CardTitle.Left, At(64, Y - 92, 600, 44), name);
        rows[^1] = (name, build(card));
    }

    /// <summary>
    /// The three columns have their middles at 210, 540 and 870; the 24 downwards leave room for
    /// the row's title.
    /// </summary>
    private Place Cell(int column) => Around(210 + column * 330, Y + 24, 280, 104);

    private static UiRect Face(UiRect button, string sprite, string text)
    {
        var face = button.Area(sprite).Faced(sprite);
        // The image has to take taps, since the face is what lies under the pointer.
        face.Require<Image>().TakesTaps = true;
        face.Label(TextRole.Hud, initial: text).UiRect.Inset(new Padding(16, 0, 16, 10));
        return face;
    }

    private Action Buttons(UiRect card)
    {
        var (first, second) = (card.Area("Shrinks", Cell(0)), card.Area("Tilts", Cell(1)));
        var shrinks = first.Add(new ShrinkAnimatedButton { Content = Face(first, "button-teal", "Shrink") });
        var tilts = second.Add(new TransformAnimatedButton
        {
            TransformToAnimate = Face(second, "button-blue", "Tilt"), PressedRotation = new Vector3(0, 0, 8),
        });
        var third = card.Area("Once", Cell(2));
        var once = third.Add(new DisabableAnimatedButton
        {
            ActiveState = Face(third, "button-coral", "Once"), InactiveState = Face(third, "button-inactive", "Spent"),
        });
        // The button spends itself on its first click, which changes "Once" for "Spent".
        once.OnClick += () => once.Interactable = false;
        return () =>
        {
            // The scale is compared exactly, so the animation has to be over within the 0.3
            // seconds that Hold waits. The tilt below allows a small difference.
            Hold(shrinks, "it shrinks by a tenth", () => shrinks.Content!.LocalScale.X == 0.9f);
            Hold(tilts, "it tilts", () => Math.Abs(tilts.TransformToAnimate!.LocalEuler.Z - 8) < 0.01f);
            Tap(once, "it is spent", () => Host.Shows("Spent") && !Host.Shows("Once"));
        };
    }

    private Action Choice(UiRect card)
    {
        var group = new ToggleButtonGroup();
        // ToList at the end makes the toggles at once and only once. Left lazy, this would run
        // after the later rows were added, when Y is no longer this row's, and again on each pass.
        var toggles = new[] { "Rod", "Net", "Harpoon" }.Select((name, column) =>
        {
            var rect = card.Area(name, Cell(column));
            var content = rect.Area("Content");
            var click = PressReleaseToggleButton.ToggleEvent.Click;
            var toggle = rect.Add(new ListenableAnimatedToggleButton { ActivateEvent = click, DeactivateEvent = click });
            rect.Add(new ShrinkAnimatedToggleButtonListenerComponent { Button = toggle });
            group.Subscribe(toggle);
            return rect.Add(new ObjectSwapToggleButtonListenerComponent
            {
                Button = toggle,
                InactiveSceneObject = Face(content, "button-inactive", name),
                ActiveSceneObject = Face(content, "button-teal", name),
            });
        }).ToList();
        return () =>
        {
            // The second toggle is tapped twice to show that a click on the one that is on leaves
            // it on. Single also throws if none or several are on.
            foreach (var tapped in new[] { toggles[0], toggles[1], toggles[1] })
                Tap(tapped, "it alone is on", () => toggles.Single(each => each.ActiveSceneObject!.Active) == tapped);
        };
    }

    private Action Volume(UiRect card)
    {
        var mute = card.Toggle(Around(170, Y + 24, 136, 72));
        var slider = card.Slider(Around(600, Y + 24, 520, 80));
        var muted = card.Picture("icon-sound-off", Around(950, Y + 24, 80)).Object;
        var volume = slider.Object.Add(new SoundSlider { Slider = slider, NonInteractableObjects = [muted] });
        // The switch being on means muted, so the value is turned round.
        mute.Changed += isOn => volume.Interactable = !isOn;
        return () =>
        {
            // The slider is tapped before the switch, because afterwards it is no longer
            // interactable. A tap on its middle is expected to give one half.
            Tap(slider, "the volume is half", () => Math.Abs(volume.Value - 0.5f) < 0.01f);
            Tap(mute, "it has muted the slider", () => muted.Active);
        };
    }

    private Action Gauges(UiRect card)
    {
        var fill = card.Bar(Around(380, Y + 24, 620, 48));
        var counter = card.Add(new LerpTextValueAnimator { ValueText = fill.BarLabel() });
        // The slider takes no input of its own, so only the group of animators moves the bar.
        var bar = card.Add(new UiSliderValueAnimator { Slider = fill.Object.Add(new Slider { Fill = fill, Interactable = false }) });
        var gauges = card.Add(new ValueAnimatorsGroup { Animators = [bar, counter] });
        var (hit, health) = (card.PlainButton("Hit", Tone.Coral, Cell(2)), 100);
        // Adding 70 and wrapping at 100 takes 30 away until the value would drop below zero: 100,
        // 70, 40, 10 and then 80.
        hit.OnClick += () => gauges.SetValue(health = (health + 70) % 100);
        return () =>
        {
            // The gauges are set to 100 first, so that the hit has something to fall from.
            gauges.Init();
            gauges.SetValue(health);
            // Both animators have to arrive within the 0.6 seconds that Tap waits.
            Tap(hit, "bar and number have fallen", () => Host.Shows("70/100") && Math.Abs(fill.FillAmount - 0.7f) < 0.001f);
        };
    }

    private Action Gallery(UiRect card)
    {
        var list = card.Carousel(Around(540, Y + 8, 920, 110));
        var dots = card.Row(Around(540, Y + 80, 400, 28), spacing: 12);
        var dot = Piece("Dot", 28, 28).Faced("page-dot-off");
        var gallery = card.Add(new OptimizedGalleryViewWrapper<int, NumberCell>
        {
            OptimizedScrollRect = list,
            PaginationController = dots.Add(new GalleryPaginationController
            {
                DotsContainer = dots,
                DotTemplate = dot.Add(new GalleryPaginationDotController { DotTransform = dot.Picture("page-dot-on").UiRect }),
            }),
        });
        var page = Piece("Page", 920, 110).Faced("card-navy");
        // As wide as the carousel, so one page fills the view and a turn of the wheel leads to the
        // next.
        page.Add(new LayoutElement { PreferredWidth = 920 });
        var cell = page.Add(new NumberCell { Label = page.Label(TextRole.CardTitle.OnNavy) });
        return () =>
        {
            // Waits for the setup to end, so that the wheel turns a gallery that already has its
            // pages.
            Host.Finish(gallery.SetupScrollView([1, 2, 3, 4, 5], cell));
            Host.TurnWheel(list, -1);
            Host.Run(0.6f);
            // The models count from 1, so the second page has 2. With nothing selected the check
            // fails and does not throw.
            Check("the second page is selected", gallery.SelectedElement?.Model == 2);
        };
    }

    private Action Lines(UiRect card)
    {
        // The points are shares of the cell's size, as RelativeSize is set; those at 2 and -1 lie
        // outside the cell.
        Vector2[] wave = [new(0, 0), new(0.2f, 2), new(0.3f, -1), new(0.5f, 0.5f), new(0.7f, 2), new(0.8f, -1), new(1, 1)];
        PartialLineRenderer Line(int column, Color color, BezierType mode, Vector2[] points) => card.Area("Line", Cell(column)).Add(
            new PartialLineRenderer
            {
                Points = points, BezierMode = mode, Color = color, RelativeSize = true, LineThickness = 10, Resolution = 0.8f,
            });

        // A pale copy of the same wave goes underneath, so the whole way stays visible while the
        // slider shortens the one on top.
        Line(0, Palette.Blue.WithAlpha(0.3f), BezierType.Improved, wave);
        var travelled = Line(0, Palette.Blue, BezierType.Improved, wave);
        Line(1, Palette.Blue, BezierType.Catenary, [new(0, 1), new(1, 1)]);
        var share = card.Slider(Cell(2));
        share.Changed += value => travelled.VisiblePartFactor = value;
        // The tap sets the slider only to about one half, so either of two neighbouring counts is
        // accepted.
        return () => Tap(share, "half of the wave is drawn", () => travelled.DrawnSegments.Count is 9 or 10);
    }

    private Action Spinner(UiRect card)
    {
        var pad = card.Well(Around(380, Y + 24, 620, 110));
        // The well has to take taps, or the drag would not reach the input reader on it.
        pad.Require<Image>().TakesTaps = true;
        var coin = pad.Picture("icon-coin", Around(380, Y + 24, 96)).Object;
        var rotation = card.Add(new DraggableRotationController
        {
            DragRotationInput = pad.Add(new DragInputReader { UseRelativePositions = true }),
        });
        card.Picture("icon-pearl", Around(870, Y + 24, 96)).Object.Add(new UtilRotator { Speed = 90 });
        return () =>
        {
            rotation.Setup(coin);
            var middle = pad.WorldRect.Center;
            // Drags to the left by a sixth of the pad's width, which has to turn the coin by more
            // than 15 degrees towards positive Y.
            Host.Drag(middle, middle - new Vector2(pad.WorldRect.Size.X / 6, 0));
            Check("the coin has turned", coin.LocalEuler.Y > 15);
        };
    }

    private Action Shakes(UiRect card)
    {
        var field = card.Field(Around(290, Y + 24, 440, 96), "Enter shakes it");
        // Enter submits the field, and every submission counts as an error here, whatever the
        // text.
        field.Submitted += _ => field.PlayErrorAnimation();
        var crown = card.Picture("icon-crown", Around(620, Y + 24, 96)).Object;
        var view = crown.Add(new AnimatedView
        {
            TimelineDirector = crown.AddTimeline(new ClipBuilder("Bow").Scale("", (0, 1), (0.15f, 1.4f), (0.3f, 1)), playOnEnable: false),
        });
        var play = card.PlainButton("Play", Tone.Gold, Cell(2));
        // Null until the button has been clicked; the check below may read it because Tap clicks
        // first.
        Task? playing = null;
        play.OnClick += () => playing = view.ExecuteAnimation(default);
        return () =>
        {
            Host.Tap(field);
            Host.Type("Marlow");
            // Taken after the typing and before Enter, so it is the place of the finished text at
            // rest.
            var rest = Middle(field.Label);
            Host.PressKeys(Key.Enter);
            Check("the text shakes", Middle(field.Label) != rest);
            // The timeline lasts 0.3 seconds, so it fits into the 0.6 that Tap waits; the shake
            // has to be over by then as well.
            Tap(play, "the timeline has played and the text is back", () => playing!.IsCompleted && Middle(field.Label) == rest);
        };
    }

    /// <summary>
    /// Rounded to whole units, so that a tiny remainder of the animation does not count as a move.
    /// </summary>
    private static Vector2 Middle(Component widget) => Vector2.Round(widget.UiRect.WorldRect.Center);

    private void Tap(Component target, string expectation, Func<bool> holds)
    {
        Host.Tap(target);
        Host.Run(0.6f);
        Check(expectation, holds());
    }

    /// <summary>
    /// The condition is tested twice, and has to be true while the button is held and false 0.3
    /// seconds after the release. It must therefore be one that does not hold at rest.
    /// </summary>
    private void Hold(Component target, string expectation, Func<bool> holds)
    {
        Host.Press(target);
        Host.Run(0.3f);
        Check(expectation, holds());
        Host.Release();
        Host.Run(0.3f);
        Check("it is as before", !holds());
    }
}
