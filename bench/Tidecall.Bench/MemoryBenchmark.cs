/*
 * Plays one game through the title, the sea, the pages and the sea again, and prints the process's
 * memory after each stage. The stages build on each other, so their order is part of the result:
 * the last figure set against the second shows what the visits left behind.
 */
using Tidecall.Desktop;
using Tidecall.Game.Navigation;
using Tidecall.Scripted;

namespace Tidecall.Bench;

/// <summary>What the game holds of the machine's memory. On a software renderer that includes all pictures.</summary>
public sealed class MemoryBenchmark : IBenchmark
{
    public string Name => "memory";

    public void Run()
    {
        using var window = new BenchWindow();
        using var game = new TestGame();
        using var painter = window.Serve();
        using var warmUp = new WarmUp(painter);
        game.On(Phase.Drawing, warmUp.Step);
        game.Stepped += () =>
        {
            // Each step gets here, but one in four is drawn, or one in eight in a trial.
            if (Workload.IsDrawn(oneIn: 4))
                window.Present(painter.Paint(new RenderQuality(1, HasBloom: false)));
        };

        game.Start().ToTitle().Run(10);
        Report("At the title");
        game.ToSea().ClosePopups().Run(20);
        Report("At sea");

        game.InHarbour().GiveGear(60);
        game.GiveSkills(6);
        foreach (var page in TestGame.MetaPages)
            game.Visit(page);
        Report("On the last of all pages");
        game.Open(SMItem.SMScreen.BoatingScreen);
        game.Run(20);
        Report("Back at sea");
    }

    /// <summary>
    /// Nothing is collected first, so garbage still counts as managed. Shifting by 20 bits divides
    /// by 1,048,576 and rounds down.
    /// </summary>
    private static void Report(string when) =>
        Console.WriteLine($"{when}: {Environment.WorkingSet >> 20} MB, of them {GC.GetTotalMemory(false) >> 20} MB managed");
}
