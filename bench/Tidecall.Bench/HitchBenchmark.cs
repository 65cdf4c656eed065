using System.Runtime;
using Raylib_cs;
using Tidecall.Desktop;
using Tidecall.Game.Battles;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;
using Tidecall.Testbed;

namespace Tidecall.Bench;

/// <summary>
/// The dearest frames of a first visit to everything, stepped and drawn, in processor time of the main thread. Run it by itself
/// and from a published folder: only then is the code compiled ahead, as the game's is.
/// </summary>
public sealed class HitchBenchmark : IBenchmark
{
    private static readonly RenderQuality Plain = new(1, HasBloom: false);

    private static readonly (string, BattleType)[] Battles =
        [("Monsters", BattleType.Mobs), ("A boss", BattleType.Boss), ("A boss again", BattleType.Boss)];

    private static readonly SMScreenItemName[] Pages =
    [
        SMItem.SMScreen.CharacterDetailsPage, SMItem.SMScreen.InventoryPage, SMItem.SMScreen.CharacterSkillsPage,
        SMItem.SMScreen.EquipSlotsUpgradePage, SMItem.SMScreen.MapProgressionPage, SMItem.SMScreen.DailyGoalsPage,
        SMItem.SMScreen.ShopPage, SMItem.SMScreen.TeamManagementPage, SMItem.SMScreen.EnemyDisplayPage, SMItem.SMScreen.SettingsPage,
    ];

    public string Name => "hitches";

    public void Run()
    {
        using var screen = VirtualScreen.IfNeeded();
        using var window = new GameWindow("Bench");
        using var game = new TestGame();
        window.Show(new Vector2(720, 1280));
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        window.Serve();
        using var painter = new Painter();
        using var warmUp = new WarmUp(painter);
        var frames = new List<Frame>(10_000);
        var (before, isMeasuring, ordinary) = (Frame.Now, false, 0.0);
        game.Stepped += Draw;
        game.Start().ToTitle();
        CompareEdges(window, painter);
        game.ToSea().ClosePopups();

        var (script, clock) = (new BattleScript(game), game.Service<ITimeProvider>());
        foreach (var (name, type) in Battles)
        {
            var battle = script.Plan(new PlannedBattle(type) { Stage = 8, Lead = 12 });
            Until(battle.StartTime - 7000);
            game.ClosePopups();
            if (ordinary == 0)
                Report("Sailing", () => game.Run(1));
            Report($"{name}, the start", () => Until(battle.StartTime + 1500));
            Until(battle.EndTime - 500);
            Report($"{name}, the end", () => Until(battle.NextBattleRequestTime - 500));
        }

        game.InHarbour().GiveGear(60);
        game.GiveSkills(6);
        var map = new MapProgressionPage.Argument(game.Service<MainStageService>().CurrentRegion);
        foreach (var visit in new[] { "first visit", "again" })
        {
            foreach (var page in Pages)
            {
                Report($"{page}, {visit}", () =>
                {
                    game.Open(page, page == SMItem.SMScreen.MapProgressionPage ? map : null);
                    game.Run(0.3f);
                });
                game.Open(SMItem.SMScreen.BoatingScreen);
            }
        }

        void Until(long unixMilliseconds) =>
            game.RunUntil(() => TimeUtils.FromUtcTimeMs(clock.GetTime()) >= unixMilliseconds, seconds: 120, step: 1 / 30f);

        void Draw()
        {
            warmUp.Step();
            if (!isMeasuring && Clock.Frame % 8 != 0)
                return;
            var stepped = ProcessorTime.Milliseconds;
            window.Present(painter.Paint(Plain));
            var now = Frame.Now;
            if (isMeasuring)
                frames.Add(now.Since(before) with { Drawing = now.Whole - stepped });
            before = now;
        }

        void Report(string what, Action play)
        {
            frames.Clear();
            (before, isMeasuring) = (Frame.Now, true);
            play();
            isMeasuring = false;
            frames.Sort((a, b) => a.Whole.CompareTo(b.Whole));
            var (median, worst) = (frames[frames.Count / 2].Whole, frames[^1]);
            ordinary = ordinary > 0 ? ordinary : median;
            Console.WriteLine($"{what}: median {median:0.0} ms; worst {worst.Whole:0.0} ms = {worst.Whole / ordinary:0.0} sailing frames "
                + $"(drawing {worst.Drawing:0}, compiling {worst.Compiling:0}, collecting {worst.Collecting:0}); "
                + $"{frames.Count(frame => frame.Whole > 3 * ordinary)} of {frames.Count} above three");
        }
    }

    private static void CompareEdges(GameWindow window, Painter painter)
    {
        RenderQuality[] qualities = [Plain, Plain with { SoftensEdges = true }, new(1.5f, HasBloom: true), RenderPace.Finest];
        var costs = Measure.SideBySide(2, [.. qualities.Select(quality => (Action)(() => window.Present(painter.Paint(quality))))]);
        Console.WriteLine($"The title, in wall time: plain {costs[0]}; softened {costs[1]}; at 1.5 times {costs[2]}; at twice {costs[3]}");
    }

    /// <summary>In milliseconds. The runtime counts compiling and collecting in wall time.</summary>
    private readonly record struct Frame(double Whole, double Drawing, double Compiling, double Collecting)
    {
        public static Frame Now => new(
            ProcessorTime.Milliseconds, 0, JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
            GC.GetTotalPauseDuration().TotalMilliseconds);

        public Frame Since(Frame start) => new(Whole - start.Whole, 0, Compiling - start.Compiling, Collecting - start.Collecting);
    }
}
