using Tidecall.Game.UI;
using Tidecall.Testbed;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>A frame in which a list and a grid of ten thousand cells each are flung along, against one in which they stand still.</summary>
public sealed class ListBenchmark : IBenchmark
{
    private const int Cells = 10_000;
    private const float UnitsPerSecond = 3000;

    public string Name => "list";

    public void Run()
    {
        using var window = new BenchWindow();
        using var host = new InterfaceHost();
        using var painter = window.Serve();
        var (list, grid) = LongListScene.ShowLists(host, Cells);

        // From here on no number is longer than the one before, so no label's buffers have to grow.
        list.JumpToElement(1000);
        grid.JumpToElement(1000);
        Measure.Compare("scrolling without drawing, against standing still", 100, () => Step(UnitsPerSecond), () => Step(0));

        host.On(Phase.Drawing, () => window.Present(painter.Paint()));
        var costs = Measure.SideBySide(20, () => Frame(UnitsPerSecond), () => Frame(0));
        Console.WriteLine(
            $"scrolling at 720 x 1280 in {painter.Interface.DrawCalls} draws: {costs[0]} ({1 / costs[0].Seconds:0} frames a second); "
            + $"standing still {costs[1]}; ratio {costs[0].Seconds / costs[1].Seconds:0.00}");
        Console.WriteLine($"cells that exist at row {list.FirstVisibleElementIndex}: {Existing(list)} rows and {Existing(grid)} slots");

        void Step(float speed)
        {
            list.Velocity = grid.Velocity = speed;
            host.Frames();
        }

        void Frame(float speed)
        {
            window.Poll();
            Step(speed);
        }
    }

    private static int Existing(OptimizedScrollRect list) => list.EntriesContentContainer.Children.Count;
}
