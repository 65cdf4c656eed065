/*
 * Plays the game through two boss fights, a fight with mobs and a long stretch of sailing, and
 * prints garbage and stepping time for each stretch. A script plans every battle on the mock
 * server, and the meter advances the game to moments counted from that battle's start and end,
 * drawing into a small window as it goes. The last planned battle is also the scene for a
 * comparison at full size, with the HUD and without. The stretches follow one another on one game
 * clock, so their order matters.
 */
using Raylib_cs;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Bench;

/// <summary>The whole game, drawn, through a boss fight of four skilled heroes, a fight with mobs and two minutes of sailing.</summary>
public sealed class BossFightBenchmark : IBenchmark
{
    private static readonly int SailingSeconds = Workload.Of(120);

    private static readonly RenderQuality Plain = new(1, HasBloom: false);

    // Every frame is drawn for the sake of its garbage, which does not depend on the number of pixels.
    private static readonly Vector2 Full = BenchWindow.Size, Small = Full / 4;

    public string Name => "boss";

    public void Run()
    {
        // Disposal runs in reverse order: painter, game, then window. The painter comes after the
        // game because Serve needs a running host.
        using var window = new BenchWindow();
        using var game = new TestGame();
        using var painter = window.Serve(Small);
        game.Start().ToSea().ClosePopups();
        var (script, meter) = (new BattleScript(game), new GarbageMeter(game) { Draw = DrawIfDue });

        // The first boss fight loads and compiles what the later ones are measured with.
        var boss = new PlannedBattle(BattleType.Boss) { Stage = 8, Lead = 12 };
        Play("The first boss fight", boss);
        Play("A later boss fight", boss);
        Play("A fight with mobs", new PlannedBattle { Lead = 12 });

        // The lead covers the sailing and what lies around it. With 120 s of sailing it is 135 s:
        // the set-up is measured until 126 s before the start, then sailing until 6 s before it,
        // which leaves exactly 120 s.
        var battle = Plan(boss with { Lead = SailingSeconds + 15 });
        Report("The next battle's arrival and set-up", meter.Until(battle.StartTime - (SailingSeconds + 6) * 1000));
        Report("Sailing", meter.Until(battle.StartTime - 6000));

        // Goes six seconds into the fight, so that the comparison has a battle on screen. The
        // frames on the way are not reported.
        meter.Until(battle.StartTime + 6000);
        CompareWithBareScene();

        GetCurrentBattleReply Plan(PlannedBattle plan)
        {
            game.ClosePopups();
            return script.Plan(plan);
        }

        void Play(string what, PlannedBattle plan)
        {
            var battle = Plan(plan);
            // With a lead of 12 s this lets about 4 s pass unreported while the new battle
            // arrives. Popups that turned up meanwhile are closed before the approach is measured,
            // from 5.1 s before the start.
            meter.Until(battle.StartTime - 8000);
            game.ClosePopups();
            meter.Until(battle.StartTime - 5100);
            Report($"{what}, the approach", meter.Until(battle.StartTime));
            Report($"{what}, the fight", meter.Until(battle.EndTime - 500));
            Report($"{what}, the end", meter.Until(battle.NextBattleRequestTime - 1500));
        }

        void DrawIfDue()
        {
            if (Workload.IsDrawn(oneIn: 1))
                Draw();
        }

        void Draw()
        {
            window.Present(painter.Paint(Plain));
            window.Poll();
        }

        void CompareWithBareScene()
        {
            Raylib.SetWindowSize((int)Full.X, (int)Full.Y);
            // A new window size may take some frames to arrive, so it draws until the device
            // reports it, giving up after 100. The size printed below is the one the device really
            // has.
            for (var tries = 0; tries < 100 && Device.Current.ScreenSize != Full; tries++)
                Draw();
            game.Frames(2);

            // Takes the canvases enabled now, so that switching the HUD back on does not reveal
            // those the game had hidden. At least one must be enabled, since the first one's state
            // stands for them all.
            var canvases = Scenes.FindAll<Canvas>().FindAll(canvas => canvas.Enabled);
            var costs = Measure.SideBySide(8, () => DrawOnly(withHud: true), () => DrawOnly(withHud: false));
            Console.WriteLine($"A boss fight drawn at {Device.Current.ScreenSize.X} x {Device.Current.ScreenSize.Y}: "
                + $"with the HUD {costs[0].Seconds * 1000:0.00} ms; the bare scene {costs[1].Seconds * 1000:0.00} ms; "
                + $"ratio {costs[0].Seconds / costs[1].Seconds:0.00}");

            void DrawOnly(bool withHud)
            {
                // Switches and steps only on a change. The step has zero length, so both variants
                // draw the same moment of the fight.
                if (canvases[0].Enabled != withHud)
                {
                    canvases.ForEach(canvas => canvas.Enabled = withHud);
                    game.Step(0);
                }

                window.Present(painter.Paint(Plain));
            }
        }
    }

    private static void Report(string what, List<MeasuredFrame> frames)
    {
        // Frames with traffic are kept apart because the mock server runs in the same process and
        // its garbage counts too. The list must not be empty, or Average and Max throw.
        var (quiet, traffic) = (frames.FindAll(frame => !frame.HasTraffic), frames.FindAll(frame => frame.HasTraffic));
        Console.WriteLine($"{what}: {frames.Average(frame => frame.Bytes):0} B a frame. "
            + $"Of {quiet.Count} frames without traffic {quiet.Count(frame => frame.Bytes > 0)} allocate, "
            + $"{quiet.Sum(frame => frame.Bytes)} B in all; {traffic.Count} with traffic, {traffic.Sum(frame => frame.Bytes)} B "
            + $"with the mock server's own. Stepping {frames.Average(frame => frame.Milliseconds):0.00} ms, "
            + $"the longest {frames.Max(frame => frame.Milliseconds):0.0} ms");
    }
}
