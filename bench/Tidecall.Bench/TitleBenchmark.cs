/*
 * Draws the title at three qualities and prints wall time and processor time for each. The same
 * three actions go through both measurements, one after the other, and Zip joins the results by
 * position.
 */
using Tidecall.Scripted;

namespace Tidecall.Bench;

/// <summary>Whole frames of the title: plain, as a software renderer starts, and as a graphics card does.</summary>
public sealed class TitleBenchmark : IBenchmark
{
    private const int Calls = 8;

    public string Name => "title";

    public void Run()
    {
        using var window = new BenchWindow();
        using var game = new TestGame();
        using var painter = window.Serve();
        game.Start().ToTitle().Run(5);

        RenderQuality[] qualities = [new(1, HasBloom: false), RenderPace.ForTheSea(hasGraphicsCard: false).Quality, RenderPace.Finest];
        // Each action keeps its own quality and both steps and draws, so the figures include the
        // game's work.
        var frames = Array.ConvertAll<RenderQuality, Action>(qualities, quality => () =>
        {
            game.Frames();
            window.Present(painter.Paint(quality));
        });
        foreach (var (quality, cost, work) in qualities.Zip(Measure.SideBySide(Calls, frames), ProcessorTime.SideBySide(Calls, frames)))
            Console.WriteLine($"{quality}: {cost}; processor time, all cores: {work:0.0} ms");
    }
}
