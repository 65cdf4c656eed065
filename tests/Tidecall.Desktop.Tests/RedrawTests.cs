/*
 * Checks partial redrawing by comparing pixels. In the first test two painters draw the same
 * scene: one keeps what it has drawn, the other is told to forget before each picture and so
 * serves as the reference. The second test paints the kept surface red, so that untouched places
 * give themselves away. Both change the page, let the host run its frames and only then paint.
 */
namespace Tidecall.Desktop.Tests;

/// <summary>A page that hides the sea is drawn again only where it has changed.</summary>
[Collection(nameof(OnScreen))]
public sealed class RedrawTests : IDisposable
{
    private const int Side = 300;

    private readonly GameWindow window = new("Test");
    private readonly TestHost host = new();
    private readonly Painter painter, forgetful;
    private readonly UiRect page = new UiRect { new Image { Color = Color.Blue } }.Stretch();
    /// <summary>
    /// The fixed seed repeats the same sequence in each run, so a reported step can be reached
    /// again.
    /// </summary>
    private readonly Random dice = new(7);

    public RedrawTests()
    {
        Device.Current.ScreenSize = new Vector2(Side);
        (painter, forgetful) = (new Painter(), new Painter());
        host.Add(new UiRect { new Canvas { ReferenceSize = new Vector2(Side) }, page });
    }

    /// <summary>
    /// Each read is a new throw, a whole number from 0 to 299. Roll / Side therefore lies from 0 to
    /// just under 1, and two uses in one expression differ.
    /// </summary>
    private float Roll => dice.Next(Side);

    /// <summary>
    /// The window goes last, so the painters are disposed while it still exists.
    /// </summary>
    public void Dispose()
    {
        host.Dispose();
        painter.Dispose();
        forgetful.Dispose();
        window.Dispose();
    }

    [Fact]
    public void Whatever_happens_on_a_page_the_window_shows_what_a_whole_drawing_would()
    {
        var list = Add(page, new RectMask { CornerRadius = 20 }, new Vector2(160, 200)).UiRect;
        var group = new UiGroup();
        // At 600 the content is taller than its mask of 200, so parts of it are cut off and
        // scrolling brings others into view.
        var content = Add(list, group, new Vector2(160, 600)).UiRect;
        for (var i = 0; i < 40; i++)
            AddSomething(i % 2 == 0 ? page : content);

        (string What, Action Do)[] events =
        [
            ("nothing", () => { }),
            ("move", () => Any().UiRect.AnchoredPosition = new Vector2(Roll, Roll)),
            ("creep", () => Any().UiRect.AnchoredPosition += new Vector2(0.5f, -0.5f)),
            ("resize", () => Any().UiRect.SizeDelta = new Vector2(Roll, Roll) / 2),
            ("turn", () => Any().Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Roll)),
            ("colour", () => Any().Color = new Color(Roll / Side, Roll / Side, Roll / Side, Roll / Side)),
            ("grey", () => Any().Grey = Roll / Side),
            ("vanish or appear", () => { var one = Any().Object; one.Active = !one.Active; }),
            ("text", () => AnyOf<Label>().Text = $"{dice.Next(100)}"),
            ("picture", () => AnyOf<Image>().Sprite = Art.Sprite(dice.Next(2) == 0 ? "icon-goals" : "icon-settings")),
            ("order", () => { var one = Any().Object; one.SiblingIndex = dice.Next(one.Parent!.Count()); }),
            ("scroll", () => content.AnchoredPosition = new Vector2(80, Roll)),
            ("clip", () => list.SizeDelta = new Vector2(100 + Roll / 4, 200)),
            ("fade", () => group.Alpha = Roll / Side),
            ("window", () => Device.Current.ScreenSize = new Vector2(Side + dice.Next(3) * 10, Side)),
            ("leave and return", () => { page.Active = false; host.Frames(); painter.Paint(); page.Active = true; }),
        ];
        for (var i = 0; i < 800; i++)
        {
            // Events build on one another, and the scene is never reset. A stale part may thus
            // stem from the state that earlier steps left, not just from the event named in the
            // message.
            var (what, act) = events[dice.Next(events.Length)];
            act();
            host.Frames();
            var shown = painter.Paint().ReadPixels();
            // Without this the reference would keep its own earlier drawing, and both painters
            // could be stale in the same way.
            forgetful.Interface.Forget();
            var wanted = forgetful.Paint().ReadPixels();
            Assert.True(shown.AsSpan().SequenceEqual(wanted), $"Step {i}, {what}: a stale part is left.");
        }

        Assert.Empty(host.Problems);
    }

    [Fact]
    public void What_has_not_changed_is_not_drawn_again_and_what_creeps_stays_no_pixel_behind()
    {
        var creeper = Add(page, new Image(), new Vector2(40));
        creeper.UiRect.AnchoredPosition = new Vector2(100);
        host.Frames();
        // The red lies over the finished picture behind the painter's back, so it survives
        // wherever nothing is drawn again.
        painter.Paint().Clear(Color.Red);

        for (var i = 0; i < 100; i++)
        {
            // A hundred steps of 0.1 add up to 10 pixels, so the square that covered 80 to 120
            // ends at 90 to 130.
            creeper.UiRect.AnchoredPosition += new Vector2(0.1f, 0);
            host.Frames();
            painter.Paint();
        }

        var picture = new Snapshot(painter.Paint());
        // Far from the square the red remains. 128 lies inside the square's new right edge and 130
        // just outside it, while 88 was covered at first and must show the page's blue again.
        picture.Shows(10, 10, 0xFF0000);
        picture.Shows(128, 100, 0xFFFFFF);
        picture.Shows(130, 100, 0x0000FF);
        picture.Shows(88, 100, 0x0000FF);
    }

    private static T Add<T>(UiRect parent, T component, Vector2 size) where T : Component
    {
        // Both anchors are zero, so positions count from one corner of the parent and don't shift
        // when it is resized.
        var rect = new UiRect { AnchorMin = default, AnchorMax = default, SizeDelta = size, AnchoredPosition = new Vector2(Side / 2f) };
        rect.Add(component);
        parent.Add(rect);
        return component;
    }

    private void AddSomething(UiRect parent)
    {
        Graphic thing = dice.Next(2) == 0
            ? new Label { Text = "42", Font = Fonts.Bold, FontSize = 30 }
            : new Image { Color = new Color(Roll / Side, Roll / Side, Roll / Side) };
        // Replaces the middle position that Add has set. Each side is between 20 and just under
        // 95.
        Add(parent, thing, new Vector2(20 + Roll / 4, 20 + Roll / 4)).UiRect.AnchoredPosition = new Vector2(Roll, Roll);
    }

    private Graphic Any() => AnyOf<Graphic>();

    private T AnyOf<T>() where T : Graphic
    {
        // Inactive ones are included, or what has vanished could never be picked to appear again.
        // The page's own image is left out, since the events are meant for what lies on it.
        var all = Scenes.FindAll<T>(includeInactive: true).Where(graphic => graphic.Object != page).ToList();
        return all[dice.Next(all.Count)];
    }
}
