/*
 * Times how long a release takes to reach its title, by starting it as a process and watching its
 * output for known log lines. Run first prepares a data folder with two earlier sessions, then
 * alternates timed starts of the release with starts of BareWindow, and prints medians. TimesOf
 * starts a process through Launch, notes the seconds at each awaited line and kills it. BareWindow
 * runs in a second process of this same program, selected by its name.
 */
using System.Diagnostics;
using Raylib_cs;
using Tidecall.Scripted;
using Tidecall.Testbed;

namespace Tidecall.Bench;

/// <summary>From the start of the release that ./play has built to its title, phase by phase, beside a bare raylib window.</summary>
public sealed class StartBenchmark : IBenchmark
{
    private static readonly int Runs = Workload.Of(5);

    /// <summary>Each phase, and the words in the log that end it.</summary>
    private static readonly (string Name, string EndsWith)[] Phases =
    [
        ("window and global scope", "AppConfigHandler:"),
        ("session scope and mock server", "Login credentials"),
        ("login, configuration, texts, clock", "OnConnectionEstablished"),
        ("main scene", "Starting awaitable startup step"),
        ("start-up steps and bundles", "Finished awaitable startup step 'AssetBundlesStartupLogic'"),
    ];

    public string Name => "start";

    public void Run()
    {
        // Resolved from the folder of the running program, so the current directory doesn't
        // matter.
        var release = Path.GetFullPath("../../../release/Tidecall.dll", AppContext.BaseDirectory);
        if (!File.Exists(release))
        {
            Console.WriteLine("There is no release yet: use bench/run, or run ./play once.");
            return;
        }

        using var screen = VirtualScreen.IfNeeded();
        var folder = Directory.CreateTempSubdirectory("tidecall-").FullName;
        using (var firstStart = new TestGame(folder).Start())
            firstStart.ToTitle().Run(1);

        // A player's last session has ended by itself, and left the runtime's notes on what to compile ahead.
        string[] arguments = [release, "--data", folder, "--size", "720x1280"];
        // Reading to the end waits until the session has closed its output; otherwise the first
        // timed start could overlap with it.
        using (var lastSession = Launch(screen, [.. arguments, "--quit-after", "5"]))
            lastSession.StandardOutput.ReadToEnd();

        var (ours, bare) = (new List<double[]>(), new List<double>());
        for (var run = 0; run < Runs; run++)
        {
            // The two take turns, so that a change in the machine's load falls on both.
            ours.Add(TimesOf(screen, arguments, [.. Phases.Select(phase => phase.EndsWith)]));
            bare.Add(TimesOf(screen, [typeof(StartBenchmark).Assembly.Location, new BareWindow().Name], [BareWindow.Shown])[0]);
        }

        Directory.Delete(folder, recursive: true);
        // The median run is picked by its total and kept whole, so its phases add up to that
        // total. Medians taken phase by phase need not.
        var (median, baseline) = (ours.OrderBy(times => times[^1]).ElementAt(Runs / 2), bare.Order().ElementAt(Runs / 2));
        // Times count from the start of the process, so a phase is the difference to the one
        // before: 0.40 and 0.90 give 0.40 and 0.50.
        foreach (var (index, phase) in Phases.Index())
            Console.WriteLine($"  {phase.Name}: {median[index] - (index > 0 ? median[index - 1] : 0):0.00} s");
        Console.WriteLine($"to the title: {median[^1]:0.00} s; a bare raylib window {baseline:0.00} s; ratio {median[^1] / baseline:0.0}");
    }

    private static Process Launch(VirtualScreen? screen, string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true };
        // Without a virtual screen the child inherits the display of this process.
        if (screen is not null)
            start.Environment["DISPLAY"] = screen.Display;
        return Process.Start(start)!;
    }

    private static double[] TimesOf(VirtualScreen? screen, string[] arguments, string[] lines)
    {
        var watch = Stopwatch.StartNew();
        using var program = Launch(screen, arguments);
        // The words are awaited in turn on one stream that only moves forward. They must therefore
        // be listed in the order in which they are logged, each on a line of its own, or the wait
        // runs past them.
        var times = Array.ConvertAll(lines, words =>
        {
            // A null line means that the output has ended; throwing then keeps the loop from
            // spinning forever.
            while (!(program.StandardOutput.ReadLine() ?? throw new IOException($"The program ended before '{words}'.")).Contains(words))
                continue;
            return watch.Elapsed.TotalSeconds;
        });
        program.Kill();
        program.WaitForExit();
        return times;
    }

    /// <summary>The baseline, which <see cref="StartBenchmark"/> runs as a process of its own.</summary>
    private sealed class BareWindow : IBenchmark
    {
        /// <summary>
        /// Printed by the child and awaited by the parent, so both use this constant.
        /// </summary>
        public const string Shown = "The bare window has shown a frame.";

        public string Name => "bare-window";

        public void Run()
        {
            using var screen = VirtualScreen.IfNeeded();
            Raylib.SetTraceLogLevel(TraceLogLevel.None);
            Raylib.InitWindow(720, 1280, Name);
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Blue);
            // This presents the frame, so the line below is printed only after it.
            Raylib.EndDrawing();
            Console.WriteLine(Shown);
            Raylib.CloseWindow();
        }
    }
}
