/*
 * Exercises the scrolling list through the rows that exist at a given moment. Open builds a list
 * whose rows are named after their index, so names tell which data is shown and world positions
 * tell how far the list has moved. The tests resize the list, drag it past its ends, fling it and
 * animate it.
 */
using Tidecall.Game.DevTools;
using Anchor = Tidecall.Game.DevTools.FluidVerticalList.Anchor;

namespace Tidecall.Game.Tests.DevTools;

/// <summary>A viewport 500 high, in the middle of the screen, with rows of 100.</summary>
public sealed class FluidListTests
{
    private static readonly Vector2 Middle = new(540, 960);

    /// <summary>
    /// Set by Open, which a test has to call before it uses the list or the rows.
    /// </summary>
    private FluidVerticalList list = null!;

    /// <summary>
    /// Sorted by height from the top down, because the order of the children need not be that on
    /// screen.
    /// </summary>
    private List<UiRect> Rows => [.. list.Object.Children.Cast<UiRect>().OrderByDescending(row => row.WorldRect.Y)];

    private string Shown => string.Join(' ', Rows.Select(row => row.Name));

    private float GapAtTop => list.UiRect.WorldRect.Max.Y - Rows[0].WorldRect.Max.Y;

    [Theory]
    [InlineData(Anchor.Top, "0 1 2 3 4", 2, "0 1")]
    [InlineData(Anchor.Bottom, "15 16 17 18 19", 17, "12 13 14 15 16")]
    public void Shown_rows_keep_their_data_when_the_list_grows_and_shrinks(Anchor anchor, string atFirst, int shrunkTo, string atLast)
    {
        using var host = Open(20, anchor);
        Assert.Equal(atFirst, Shown);

        list.SetNumberOfItems(30);
        Assert.Equal(atFirst, Shown);

        // Five rows fit into 500. With 17 items the last five are 12 to 16; with two, both are
        // shown.
        list.SetNumberOfItems(shrunkTo);
        host.Run(1);
        Assert.Equal(atLast, Shown);
    }

    [Theory]
    [InlineData(20, -1)]
    [InlineData(3, -1)]
    [InlineData(3, 1)]
    public void Dragged_past_an_end_it_resists_and_springs_back(int count, int direction)
    {
        using var host = Open(count);
        host.Press(Middle);
        for (var step = 1; step <= 150; step++)
            host.MovePointer(Middle + new Vector2(0, direction * step * 5));
        // Row n belongs 100 * n below the viewport's top, so the difference is how far the list is
        // pulled. If row 4 lies 500 below, that is 500 - 400 = 100. The pointer has travelled 750,
        // yet the list gives way by little over 100.
        Assert.InRange(Math.Abs(list.UiRect.WorldRect.Max.Y - Rows[^1].WorldRect.Max.Y + (-100 * int.Parse(Rows[^1].Name))), 100, 110.1);

        host.Release();
        host.Run(1);

        Assert.Equal(("0", 0), (Rows[0].Name, MathF.Round(GapAtTop)));
    }

    [Fact]
    public void A_fling_coasts_to_the_end_and_an_animation_brings_a_row_to_the_edge()
    {
        using var host = Open(40);

        host.Drag(Middle, Middle + new Vector2(0, 200));
        host.Run(10);
        Assert.EndsWith("35 36 37 38 39", Shown);

        list.AnimateTo(7, canInterruptTouch: true);
        host.Run(3);
        Assert.Equal(list.UiRect.WorldRect.Max.Y, Rows.Single(row => row.Name == "7").WorldRect.Max.Y, tolerance: 0.1);
        // Five rows fill the viewport exactly; a sixth may exist when the position is off by a
        // fraction.
        Assert.InRange(Rows.Count, 5, 6);
    }

    /// <summary>
    /// The caller owns the returned host and disposes it. Rows are destroyed at once when removed,
    /// so Rows does not count them any longer.
    /// </summary>
    private TestHost Open(int count, Anchor anchor = Anchor.Top)
    {
        var host = new TestHost();
        var viewport = new UiRect("Viewport") { SizeDelta = new Vector2(500) };
        list = viewport.Add(
            new FluidVerticalList { AnchorType = anchor, GetItem = index => new UiRect($"{index}"), RemoveItem = row => row.DestroyNow() });
        host.Add(new UiRect("Canvas") { new Canvas(), viewport });
        list.Setup(count);
        host.Frames();
        return host;
    }
}
