/*
 * Lays out small trees of boxes and compares the sizes and places that result with sums done by
 * hand. Boxes hang below the Root that the base class provides, and a frame of the host carries
 * the layout out, except where Layout.Rebuild is called directly. Paragraph stands in for text,
 * whose height depends on its width.
 */
namespace Tidecall.Engine.Tests.UI;

public sealed class LayoutTests : UiTest
{
    /// <summary>
    /// Padding and spacing take 40. Of 500, 160 is left over: half goes before the first box, 10 +
    /// 80 = 90, or all of it to the flexible one, 200 + 160 = 360. At 240 the second shrinks to
    /// 100, and at 100 it keeps its minimum of 50 and sticks out.
    /// </summary>
    [Theory]
    [InlineData(500, 0, new float[] { 90, 100, 210, 200 })]
    [InlineData(500, 1, new float[] { 10, 100, 130, 360 })]
    [InlineData(240, 0, new float[] { 10, 100, 130, 100 })]
    [InlineData(100, 0, new float[] { 10, 100, 130, 50 })]
    public void ARowSharesOutItsWidth(float width, float flexible, float[] startsAndWidths)
    {
        var row = Box(Root, 0, 0, width, 100, new StackLayout { Spacing = 20, Padding = 10, Alignment = new Vector2(0.5f) });
        var first = Box(row, 0, 0, 100, 40);
        Box(row, 0, 0, 77, 77).Active = false;
        Box(row, 0, 0, 77, 77, new LayoutElement { IsIgnored = true });
        var second = Box(row, 0, 0, 1, 40, new LayoutElement { MinWidth = 50, PreferredWidth = 200, FlexibleWidth = flexible });
        Host.Frames();

        Assert.Equal(startsAndWidths, new[] { first.WorldRect.X, first.Size.X, second.WorldRect.X, second.Size.X });
        Assert.Equal(30, first.WorldRect.Y);
    }

    [Fact]
    public void ChangesDeepInsideReachTheOutermostFitterInOneFrame()
    {
        var column =
            Box(Root, 0, 0, 320, 0, new StackLayout { Direction = Axis.Vertical, Stretches = true }, new SizeFitter { FitsHeight = true });
        var grid = Box(column, 0, 0, 0, 0, new GridLayout { CellSize = new Vector2(100, 50), Spacing = new Vector2(10) });
        var text = new Paragraph { Area = 32000 };
        Box(column, 0, 0, 0, 0, text);
        var cells = Enumerable.Range(0, 4).Select(_ => Box(grid, 0, 0, 1, 1)).ToList();
        Host.Frames();
        // 320 holds three cells of 100 with two gaps, so four cells make two rows, 110 high. The
        // text adds 32000 / 320 = 100.
        Assert.Equal(110 + 100, column.Size.Y);
        Assert.Equal(new Vector2(0, -60), cells[3].WorldRect.Min - cells[0].WorldRect.Min);

        cells[0].Destroy();
        Host.Frames();
        Assert.Equal(50 + 100, column.Size.Y);

        column.SetSize(Axis.Horizontal, 160);
        Host.Frames();
        // At 160 there is one column: three rows and two gaps are 170, and the text is 200 high.
        Assert.Equal(170 + 200, column.Size.Y);

        text.Area = 1600;
        // Setting Area tells the layout nothing, so the change has to be marked.
        Layout.Mark(text.Object);
        Host.Frames();
        Assert.Equal(170 + 10, column.Size.Y);
    }

    [Fact]
    public void AHiddenPageCanBeLaidOut()
    {
        var page = Box(Root, 0, 0, 100, 100);
        page.Active = false;
        var row = Box(page, 0, 0, 0, 50, new StackLayout { Spacing = 5 }, new SizeFitter { FitsWidth = true });
        Box(row, 0, 0, 30, 30);
        Box(row, 0, 0, 40, 30);
        // No frame runs here; the direct call must do all the work while the page is inactive.
        Layout.Rebuild(row);

        Assert.Equal(75, row.Size.X);
    }

    [Theory]
    [InlineData(AspectMode.Inside, 400, 200)]
    [InlineData(AspectMode.Cover, 600, 300)]
    public void AnAspectFitterFollowsItsParent(AspectMode mode, float width, float height)
    {
        var parent = Box(Root, 0, 0, 10, 10);
        var picture = Box(parent, 0, 0, 1, 1, new AspectFitter { Mode = mode, Ratio = 2 });
        Host.Frames();
        parent.Size = new Vector2(400, 300);
        Host.Frames();

        Assert.Equal(new Vector2(width, height), picture.Size);
    }

    /// <summary>Like a text: the narrower, the higher.</summary>
    private sealed class Paragraph : Component, ILayoutElement
    {
        public float Area { get; set; }

        /// <summary>
        /// The height is taken from the current width, so the horizontal axis has to be settled
        /// before the vertical one is measured.
        /// </summary>
        public LayoutSize Measure(Axis axis) => new(0, axis == Axis.Horizontal ? Area : Area / UiRect.Size.X, 0);
    }
}
