/*
 * Drives virtual lists, grids and carousels, which keep cells just for the part of a long model
 * list that is in view, through scrolling, new counts and repeated setup. Show builds a screen
 * with the wanted kind of list, fills it through a wrapper with the models 0 to count - 1 and lets
 * the layout settle. Because a model equals its index, Shown can read the models of the active
 * cells and hold them against the index range that the list reports.
 */
using Tidecall.Content.UI;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class VirtualListTests
{
    private static readonly Place Box = At(100, 100, 828, 800);

    [Theory]
    [InlineData("list")]
    [InlineData("uneven list")]
    [InlineData("grid")]
    public void TheViewIsAlwaysCoveredByTheRightCellsHoweverItIsScrolled(string kind)
    {
        using var host = new InterfaceHost();
        // A grid has five cells to a line, so with 10,001 models its last line holds index 10,000
        // alone.
        var (list, _) = Show(host, kind, 10_001);
        var view = list.Viewport.WorldRect;
        host.Stepped += () =>
        {
            // Checked at each step, so it has to hold in the middle of a movement too. The
            // children must also stand in index order, as Shown reads them in the container's
            // order. The 11 is the spacing of 10 plus one for rounding: a gap may show at the
            // view's edge, a missing cell may not.
            Assert.Equal(Enumerable.Range(list.FirstVisibleElementIndex, list.VisibleElements.Count), Shown(list));
            Assert.InRange(list.VisibleElements.Count, 1, kind == "grid" ? 45 : 12);
            Assert.True(list.FirstVisibleElementIndex == 0 || list.VisibleElements[0].WorldRect.Max.Y >= view.Max.Y - 11);
            Assert.True(list.LastVisibleElementIndex == 10_000 || list.VisibleElements[^1].WorldRect.Min.Y <= view.Min.Y + 11);
        };

        host.Drag(view.Center, view.Center + new Vector2(0, 600), frames: 3);
        host.Run(1);
        list.JumpToElement(10_000);
        host.Frames(2);
        // Pushes on past the end, where the last cell has to come to rest flush with the lower
        // edge of the view.
        list.Velocity = 3000;
        host.Run(2);
        Assert.Equal(10_000, list.LastVisibleElementIndex);
        Assert.Equal(view.Min.Y, list.VisibleElements[^1].WorldRect.Min.Y, 1f);

        list.JumpToElement(40);
        host.Frames(2);
        list.Velocity = -20_000;
        host.Run(3);
        Assert.Equal(0, list.FirstVisibleElementIndex);
        Assert.Equal(view.Max.Y, list.VisibleElements[0].WorldRect.Max.Y, 1f);
    }

    [Theory]
    [InlineData("list")]
    [InlineData("grid")]
    public void ScrollingAllocatesNothing(string kind)
    {
        using var host = new InterfaceHost();
        var (list, _) = Show(host, kind, 10_000);
        list.JumpToElement(2000);
        host.Frames(2);
        // A first round whose result is dropped, so that one-time allocations are over before the
        // counting starts.
        Scroll();

        var first = list.FirstVisibleElementIndex;
        // The smallest of three rounds has to be zero, so growth that hits one round does not fail
        // the test. LINQ's own allocations fall outside the span that Scroll measures.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => Scroll()));
        // Proves that cells really changed their models, since a list that stood still would
        // allocate nothing either.
        Assert.True(list.FirstVisibleElementIndex > first + 90);

        // The runtime's own caches grow now and then, on any thread.
        long Scroll()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < 120; frame++)
            {
                // Set anew for each frame, which holds the speed whatever slows the list down in
                // between.
                list.Velocity = 3000;
                host.Frames();
            }

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void AGridStartsOnAWholeLineAndFollowsItsCount()
    {
        using var host = new InterfaceHost();
        var (grid, _) = Show(host, "grid", 200);
        // Five cells of 150 with gaps of 10 take 790 of the 828, and a sixth does not fit. Lines
        // therefore start at multiples of 5, and 103 falls back to 100.
        grid.Setup(200, 103);
        host.Frames();
        Assert.Equal(100, grid.FirstVisibleElementIndex);

        // The counts cut off the place scrolled to, empty the grid and let it grow again. For 0
        // the last visible index has to be -1.
        foreach (var count in new[] { 107, 12, 0, 3, 9 })
        {
            grid.SetNewNumberOfElements(count);
            host.Run(1);
            Assert.Equal(count - 1, grid.LastVisibleElementIndex);
        }

        Assert.Equal(Enumerable.Range(0, 9), Shown(grid));
    }

    [Fact]
    public void AGridThatIsSetUpAnewWhereItStandsNeitherMovesNorStops()
    {
        using var host = new InterfaceHost();
        var (grid, _) = Show(host, "grid", 200);
        grid.Content.Require<LayoutGroup>().Padding = 14;
        grid.Velocity = 1000;
        host.Run(0.5f);

        var (place, speed) = (grid.ContentPosition, grid.Velocity);
        // Naming the line that is already first counts as staying, so neither the offset within
        // that line nor the speed may change, although the count does.
        for (var count = 199; count > 190; count--)
            grid.Setup(count, grid.FirstVisibleElementIndex);

        // Guards the next check, which a grid at rest at its start would pass without proving
        // anything.
        Assert.True(place > 300 && speed > 100);
        Assert.Equal((place, speed), (grid.ContentPosition, grid.Velocity));
        grid.Setup(190, 0);
        Assert.Equal((0, 0), (grid.ContentPosition, grid.Velocity));
    }

    [Fact]
    public void AForcedSetupWithTheSameListKeepsItsModels()
    {
        using var host = new InterfaceHost();
        var (list, wrapper) = Show(host, "list", 3);
        // Hands the wrapper its own model list, which must survive the clearing of the old cells.
        // The template is also given twice, and exactly one problem naming 'Cell' is expected.
        host.Finish(wrapper.SetupScrollView(wrapper.Models, true, Template("list"), Template("list")));

        Assert.Equal([0, 1, 2], Shown(list));
        Assert.Equal(3, list.EntriesContentContainer.Children.Count);
        Assert.Contains("'Cell'", Assert.Single(host.Problems).ToString());
    }

    [Fact]
    public void ACarouselSnapsAndItsHintYieldsToThePlayer()
    {
        using var host = new InterfaceHost();
        var list = (SnappableOptimizedScrollRect)Show(host, "carousel", 4).List;
        var events = new List<string>();
        list.OnHintStateChanged += on => events.Add($"hint {on}");
        list.OnTransitionStateChanged += on => events.Add($"moving {on}");
        list.OnSelectedElementChanged += (old, now) => events.Add($"{old}>{now}");

        // Not awaited, because the drag below has to interrupt the hint while it plays.
        list.PlayHint().Forget();
        host.Run(2);
        Assert.True(list.NormalizedPosition > 0.01f);
        host.Drag(new Vector2(850, 1400), new Vector2(350, 1400), frames: 60);
        host.Run(5);
        Assert.Equal(["hint True", "hint False", "moving True", "0>1", "moving False"], events);
        // Four elements have three steps between them, so element 1 rests at 1/3.
        Assert.Equal(1 / 3f, list.NormalizedPosition, 0.001f);

        // Four turns of a quarter together move the carousel by one element, from 1 to 2.
        for (var turn = 0; turn < 4; turn++)
            host.TurnWheel(list, -0.25f);
        host.Run(1);
        Assert.Equal((2, true), (list.SelectedElementIndex, list.IsResting));

        // 0.9 of three steps is 2.7, so the nearest element is 3. The coarse time step must not
        // keep it from settling there.
        list.NormalizedPosition = 0.9f;
        host.Run(1, step: 0.1f);
        Assert.Equal((3, true), (list.SelectedElementIndex, list.IsResting));
    }

    [Fact]
    public void ADragAcrossAnInnerListScrollsThePageAroundIt()
    {
        using var host = new InterfaceHost();
        var screen = Screen("Nested");
        var page = screen.ScrollList(Box);
        var inner = page.Content.Area("Tall", Size(800, 3000)).Carousel(At(0, 0, 800, 600));
        host.Show(screen);

        // Goes 20 across and 300 up, so the movement belongs to the vertical page although it
        // starts on the horizontal carousel.
        host.Drag(new Vector2(500, 1400), new Vector2(520, 1700));
        Assert.True(page.VerticalPosition < 0.9f);
        Assert.Equal(0, inner.ContentPosition);
    }

    private static IEnumerable<int> Shown(OptimizedScrollRect list) =>
        list.EntriesContentContainer.Children.Where(child => child.Active).Select(child => child.Require<Cell>().Model);

    private static Cell Template(string kind)
    {
        var piece = Piece("Cell", 828, 120);
        return piece.Add(new Cell { IsUneven = kind == "uneven list", Label = piece.Label(TextRole.Number) });
    }

    private static (OptimizedScrollRect List, OptimizedScrollViewWrapper<int, Cell> Wrapper) Show(
        InterfaceHost host, string kind, int count)
    {
        var screen = Screen("List");
        var list = kind switch
        {
            "grid" => screen.VirtualGrid(Box, new Vector2(150), spacing: 10),
            "carousel" => screen.Carousel(Box, Curve.Flat((0, 0), (1, 0.05f), (2, 0))),
            _ => screen.VirtualList(Box, spacing: 10),
        };
        var wrapper = screen.Add(new OptimizedScrollViewWrapper<int, Cell> { OptimizedScrollRect = list });
        host.Show(screen);
        host.Finish(wrapper.SetupScrollView([.. Enumerable.Range(0, count)], Template(kind)));
        host.Frames();
        return (list, wrapper);
    }

    private sealed class Cell : OptimizedScrollRectElement<int>
    {
        private int number;

        public bool IsUneven { get; init; }

        public Label Label { get; init; } = null!;

        public override int Model => number;

        public override Task Populate(int model)
        {
            // Runs within the allocation test's measured rounds, so a string or a new task made
            // here would fail it.
            Label.SetNumber(number = model);
            if (IsUneven)
                UiRect.SetSize(Axis.Vertical, 80 + model % 4 * 40);
            return Task.CompletedTask;
        }

        public override void OnCreation(int model) { }

        /// <summary>
        /// A cell that was reset but left active shows up as -1 in Shown and breaks the comparison
        /// with the index range.
        /// </summary>
        public override void Reset() => number = -1;
    }
}
