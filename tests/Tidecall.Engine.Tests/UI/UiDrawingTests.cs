/*
 * Draws UI trees into a list and checks the vertices and batches that come out. Each test builds
 * its boxes below Root, calls Draw from the base class and reads the list it returns. Corners and
 * Bounds reduce the vertices to rounded positions and the rectangle around them, four vertices to
 * a quad. The two sprites have different textures, so that a change of picture shows as a new
 * batch.
 */
namespace Tidecall.Engine.Tests.UI;

public sealed class UiDrawingTests : UiTest
{
    private static readonly Sprite Panel = new() { Texture = new Texture(), Size = new(100), Border = new(30), Margin = 10 };
    private static readonly Sprite Icon = new() { Texture = new Texture(), Size = new(40, 20) };

    [Theory]
    [InlineData(ImageMode.Simple, ImageFill.FromLeft, 0.25f, 0, 0, 25, 100)]
    [InlineData(ImageMode.Simple, ImageFill.FromTop, 0.25f, 0, 75, 100, 25)]
    [InlineData(ImageMode.Simple, ImageFill.Clockwise, 0.25f, 50, 50, 50, 50)]
    [InlineData(ImageMode.Simple, ImageFill.CounterClockwise, 0.5f, 0, 0, 50, 100)]
    [InlineData(ImageMode.Simple, ImageFill.Clockwise, 0.875f, 0, 0, 100, 100)]
    [InlineData(ImageMode.Tiled, ImageFill.FromRight, 0.9f, 10, 0, 90, 100)]
    public void AFilledImageCoversItsShare(ImageMode mode, ImageFill fill, float amount, float x, float y, float width, float height)
    {
        Box(Root, 0, 0, 100, 100, new Image { Sprite = Icon, Mode = mode, Fill = fill, FillAmount = amount });
        var corners = Corners(Draw());

        // Half the cross product of the diagonals is a quad's area, also when two corners
        // coincide. Seven eighths of a turn fill the whole bounding rectangle, so only the area,
        // 8750 of 10000, shows the missing piece.
        var area = corners.Chunk(4).Sum(quad => Math.Abs(Cross(quad[2] - quad[0], quad[3] - quad[1])) / 2);
        Assert.Equal(amount * 10_000, area, 0.1);
        Assert.Equal(new Rect(x, y, width, height), Bounds(corners));
    }

    /// <summary>
    /// The margin of 10 puts the outer edges at -10 and 310, and the corners stay 30 wide. In a
    /// width of 20 the corners would need 20 inside on each side, so everything is halved: margin
    /// 5, corners 15. The middle vanishes and three edges remain.
    /// </summary>
    [Theory]
    [InlineData(300, new float[] { -10, 20, 280, 310 })]
    [InlineData(20, new float[] { -5, 10, 25 })]
    public void SlicesKeepTheirCornersAndTheMarginLiesOutside(float width, float[] edges)
    {
        Box(Root, 0, 0, width, 200, new Image { Sprite = Panel, Mode = ImageMode.Sliced });

        Assert.Equal(edges, Corners(Draw()).Select(corner => corner.X).Distinct().Order());
    }

    [Fact]
    public void BatchesBreakOnlyAtAnotherTextureOrClipAndTheUnseenIsLeftOut()
    {
        Box(Root, 0, 0, 50, 50, new Image { Sprite = Icon });
        var faded = Box(Box(Root, 0, 0, 50, 50, new UiGroup { Alpha = 0.5f }), 0, 0, 50, 50, new UiGroup { Alpha = 0.5f });
        Box(faded, 0, 0, 50, 50, new Image { Sprite = Icon, IsAdditive = true });
        Box(Root, 0, 0, 50, 50, new Image { Sprite = Panel, Color = Color.Clear });
        var mask = Box(Root, 100, 100, 100, 100, new RectMask { Insets = new Vector4(0, 0, 0, 40) });
        Box(mask, 0, 0, 50, 50, new Image { Sprite = Icon });
        Box(mask, 0, 0, 50, 50, new Image { Sprite = Panel });
        Box(mask, 0, 70, 50, 50, new Image { Sprite = Icon });
        var list = Draw();

        var batches = list.Batches.ToArray().Select(batch => (batch.Picture!, batch.Count));
        // The additive image shares the first batch, and the clear one between does not break it.
        // Within the mask the clip ends at y 160, so the last icon, which starts at 170, is left
        // out.
        Assert.Equal([(Icon.Texture, 8), (Icon.Texture, 4), (Panel.Texture, 4)], batches);
        Assert.Equal(new Rect(100, 100, 100, 60), list.Batches[1].Clip.Bounds);
        // Both groups count: 0.5 * 0.5 * 255 = 63.75, rounded to 64.
        Assert.Equal(64u, list.Vertices[4].Color >> 24);
    }

    [Fact]
    public void AnEchoDrawsItsSourceOnTopWhileTheSourceKeepsItsTaps()
    {
        var source = Box(Root, 100, 100, 100, 100, new Image { Sprite = Icon, TakesTaps = true });
        Box(Root, 0, 0, 500, 500, new Image());
        Box(Root, 0, 0, 1, 1, new UiEcho { Source = source, Scale = new Vector2(2) });
        var list = Draw();

        // The source is not drawn in its own place, or its texture would come first. The echo
        // doubles it about its centre, 150, so it reaches from 50 to 250.
        Assert.Equal([null, Icon.Texture], list.Batches.ToArray().Select(batch => batch.Picture));
        Assert.Equal(new Rect(50, 50, 200, 200), Bounds(Corners(list)[4..]));
        Assert.Same(source, UiSystem.Current.HitTest(new Vector2(150))!.Object);
    }

    [Fact]
    public void AnIdleFrameAllocatesNothing()
    {
        var view = List();
        view.Content.Add(new StackLayout { Direction = Axis.Vertical });
        view.Content.Add(new SizeFitter { FitsHeight = true });
        for (var i = 0; i < 20; i++)
            Box(view.Content, 0, 0, 200, 100, new Image { Sprite = Panel, Mode = ImageMode.Sliced, TakesTaps = true }, new Button());
        Host.MovePointer(new Vector2(50));
        Host.Run(1);
        // The first collection lets the list grow; the measured one below reuses the same list.
        var list = Draw();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Frames();
        list.Collect();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Rounded to hundredths, so that float noise neither breaks equality nor makes two edges out
    /// of one.
    /// </summary>
    private static Vector2[] Corners(UiDrawList list) =>
        [.. list.Vertices.ToArray().Select(vertex => Vector2.Round(vertex.Position * 100) / 100)];

    /// <summary>
    /// Aggregate throws on an empty array, so a test that drew nothing fails here.
    /// </summary>
    private static Rect Bounds(Vector2[] corners) => Rect.Between(corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
