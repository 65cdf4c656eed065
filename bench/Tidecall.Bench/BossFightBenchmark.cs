using System.Diagnostics;
using Raylib_cs;
using Tidecall.Desktop;
using Tidecall.Game.Session;
using Tidecall.Proto;
using Tidecall.Scripted;
using Tidecall.Testbed;

namespace Tidecall.Bench;

/// <summary>The whole game through a boss fight of four skilled heroes: frames, garbage, and the worst frames at its ends.</summary>
public sealed class BossFightBenchmark : IBenchmark
{
    private static readonly RenderQuality Plain = new(1, HasBloom: false);

    public string Name => "boss";

    public void Run()
    {
        using var screen = VirtualScreen.IfNeeded();
        using var window = new GameWindow("Bench");
        using var game = new TestGame();
        window.Show(new Vector2(720, 1280));
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        window.Serve();
        using var painter = new Painter();
        game.Start().ToSea().ClosePopups();

        // The first boss fight loads and compiles what the second is measured with.
        var (script, clock) = (new BattleScript(game), game.Service<ITimeProvider>());
        var plan = new PlannedBattle(BattleType.Boss) { Stage = 8, Lead = 12 };
        var battle = script.Plan(plan);
        Until(battle.NextBattleRequestTime - 1000);
        game.ClosePopups();
        battle = script.Plan(plan);

        Until(battle.StartTime - 8000);
        game.ClosePopups();
        Report("Sailing", Until(battle.StartTime - 5100));
        Report("The approach and the start", Until(battle.StartTime + 500));
        var fight = Until(battle.StartTime + 6000);
        CompareWithBareScene();
        Report("The fight", [.. fight, .. Until(battle.EndTime - 500)]);
        Report("The end", Until(battle.EndTime + 4500));

        List<(double Milliseconds, long Bytes)> Until(long unixMilliseconds)
        {
            var frames = new List<(double, long)>();
            while (TimeUtils.FromUtcTimeMs(clock.GetTime()) < unixMilliseconds)
            {
                var (start, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                game.Frames();
                frames.Add((Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes));
            }

            return frames;
        }

        void CompareWithBareScene()
        {
            var canvases = Scenes.FindAll<Canvas>().FindAll(canvas => canvas.Enabled);
            var costs = Measure.SideBySide(8, () => Draw(withHud: true), () => Draw(withHud: false));
            canvases.ForEach(canvas => canvas.Enabled = true);
            Console.WriteLine($"Drawn at 720 x 1280: with the HUD {costs[0]}; the bare scene {costs[1]}; "
                + $"ratio {costs[0].Seconds / costs[1].Seconds:0.00}");

            void Draw(bool withHud)
            {
                if (canvases[0].Enabled != withHud)
                {
                    canvases.ForEach(canvas => canvas.Enabled = withHud);
                    game.Step(0);
                }

                window.Present(painter.Paint(Plain));
            }
        }
    }

    private static void Report(string what, List<(double Milliseconds, long Bytes)> frames) => Console.WriteLine(
        $"{what}, stepping alone: {frames.Average(frame => frame.Milliseconds):0.00} ms "
        + $"and {frames.Average(frame => frame.Bytes):0} B a frame, "
        + $"{frames.Count(frame => frame.Bytes == 0)} of {frames.Count} frames without garbage, "
        + $"the longest {frames.Max(frame => frame.Milliseconds):0.0} ms");
}
