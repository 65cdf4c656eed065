/*
 * Shows a virtual list and a virtual grid filled with the numbers from 1 upwards, and scrolls one
 * by the wheel and the other by a jump. ShowLists works with a given host and count and returns
 * both, so it can be used without the scene. Fill gives each of them a template with a NumberCell,
 * which writes the number into the label passed along.
 */
using Tidecall.Content.UI;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Testbed;

/// <summary>A list and a grid of ten thousand cells each, for the wheel, drags and the scroll bars.</summary>
public sealed class LongListScene : TestScene
{
    private const int Cells = 10_000;

    public static (OptimizedScrollRect List, OptimizedScrollRect Grid) ShowLists(InterfaceHost host, int cells)
    {
        var screen = Screen("Long lists");
        screen.Tint(Palette.Blue);
        var list = screen.Panel(At(32, 40, 1016, 900)).VirtualList(At(72, 80, 936, 820));
        var grid = screen.Panel(At(32, 980, 1016, 900), Surface.Navy).VirtualGrid(At(72, 1020, 936, 820), new Vector2(168));
        host.Show(screen);

        var row = Piece("Row", 900, 120).Faced("card-sail");
        row.Picture("icon-coin", At(24, 20, 76, 76).Left);
        Fill(list, cells, row, row.Label(TextRole.SailHeading.Left, At(124, 16, 500, 80).Left));
        var slot = Piece("Slot", 168, 168);
        Fill(grid, cells, slot, slot.Slot(frame: "slot-rare", picture: "icon-pearl").Amount);
        return (list, grid);
    }

    protected override void Play()
    {
        var host = Use(new InterfaceHost());
        var (list, grid) = ShowLists(host, Cells);

        Step("the wheel");
        host.TurnWheel(list, -12);
        host.Run(0.6f);
        Check("the list has moved on", list.FirstVisibleElementIndex > 10);

        Step("the far end");
        // Indexes start at 0 and the numbers at 1, so element 9,999 is the one that shows 10,000.
        grid.JumpToElement(Cells - 1);
        host.Frames(2);
        Check("the last cell is shown", host.Shows("10,000"));
        Picture("scrolled");
    }

    /// <summary>
    /// Forget lets the setup go on without being awaited, so the cells need not be there when this
    /// returns; Play lets time or frames pass before each check.
    /// </summary>
    private static void Fill(OptimizedScrollRect list, int cells, UiRect template, Label label) => list.Object
        .Add(new OptimizedScrollViewWrapper<int, NumberCell> { OptimizedScrollRect = list })
        .SetupScrollView([.. Enumerable.Range(1, cells)], template.Add(new NumberCell { Label = label }))
        .Forget();
}
