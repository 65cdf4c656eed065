/*
 * Runs the game from start to exit code and turns the failures it knows into one sentence for the
 * player. Run registers the signals, then Play claims the data folder, opens the window and calls
 * PlayIn, which builds host and painter and loops. OnLogged sets fatal and hadProblems from the
 * log meanwhile, and Run reads both afterwards. Cleanup goes from the inside out: painter and host
 * before the window they draw in, the claim on the folder last.
 */
using System.Reflection;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>
/// Runs a game in the window. With --quit-after SECONDS it is a trial: it ends by itself, and any logged error fails it.
/// </summary>
public sealed class DesktopProgram(string[] arguments)
{
    private const string Title = "Tidecall";
    private const string NoLibrary = "Tidecall can't open its window because raylib, which draws it, does not load on this system.";
    private const string NoProgramFile = "A part of Tidecall is missing; build or install the game again.";
    private const string NoMemory = "There is not enough memory for Tidecall. Please close other programs, and start it again.";
    private const int RateWhileMinimised = 10;

    private static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(1);

    private readonly WindowOptions options = new(arguments);
    /// <summary>
    /// Set on the signal handler's thread and read by the loop's, hence volatile. End also cancels
    /// the signal's default action, which would kill the process before anything is disposed.
    /// </summary>
    private volatile bool isAskedToEnd;
    private string? fatal;
    private bool hadProblems;

    /// <summary>Returns the exit code.</summary>
    public int Run(Action startGame)
    {
        // The terminal that the game was started from may be closed.
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = true);
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var interruption = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        try
        {
            var trialSeconds = options.Seconds("--quit-after");
            Play(startGame, trialSeconds ?? float.PositiveInfinity);
            if (trialSeconds is not null && hadProblems)
                fatal ??= "The trial run logged errors.";
        }
        catch (Exception failure) when (Explained(failure) is { } sentence)
        {
            fatal = sentence;
        }

        if (fatal is not null)
            Notice.Show(fatal);
        return fatal is null ? 0 : 1;
    }

    /// <summary>
    /// Follows InnerException until it meets a type it knows: a TypeInitializationException around
    /// a DllNotFoundException for raylib still gives NoLibrary. Null means unknown, and then the
    /// filter in Run lets the exception pass uncaught. A FileName with a version in it is an
    /// assembly's name, which tells a missing program part from a missing data file.
    /// </summary>
    private static string? Explained(Exception? failure) => failure switch
    {
        null => null,
        StartFailure or MissingContentException => failure.Message,
        DllNotFoundException when failure.Message.Contains("raylib", StringComparison.Ordinal) => NoLibrary,
        FileNotFoundException { FileName: { } name } when name.Contains(", Version=", StringComparison.Ordinal) => NoProgramFile,
        OutOfMemoryException => NoMemory,
        ReflectionTypeLoadException types => Explained(types.LoaderExceptions.FirstOrDefault()),
        _ => Explained(failure.InnerException),
    };

    /// <summary>As the window's cross does, and saves as much.</summary>
    private void End(PosixSignalContext signal) => isAskedToEnd = signal.Cancel = true;

    private void Play(Action startGame, float seconds)
    {
        SystemLibraries.Check();
        var hostOptions = HostOptions();
        using var claim = DataFolderClaim.Take(hostOptions.DataFolder, isDefault: options.Text("--data") is null);
        CompileAsLastTime(hostOptions.DataFolder);
        var window = new GameWindow(Title);
        try
        {
            window.Show(options.Size);
            PlayIn(window, hostOptions, startGame, seconds);
        }
        finally
        {
            // The game is saved. Raylib still hands what was copied here to the clipboard's manager, and would wait for it for ever.
            using var end = new System.Threading.Timer(_ => Environment.Exit(hadProblems ? 1 : 0));
            // Fires once at most. If the window closes within the second, the timer is disposed
            // first and Run picks the exit code.
            end.Change(LongestGoodbye, Timeout.InfiniteTimeSpan);
            window.Dispose();
        }
    }

    private void PlayIn(GameWindow window, HostOptions hostOptions, Action startGame, float seconds)
    {
        using var host = new Host(hostOptions);
        host.Logged += OnLogged;
        window.Serve();
        using var painter = new Painter();
        using var warmUp = new WarmUp(painter);
        host.On(Phase.Drawing, warmUp.Step);
        host.On(Phase.Drawing, () => window.Present(painter.Paint()));
        startGame();

        var loop = new GameLoop(host, TimeProvider.System);
        using var held = new HeldWindow(window.Poll, () =>
        {
            Device.Current.ScreenSize = window.Size;
            loop.Step();
        });
        // Without a trial, seconds is infinite, so the time test never ends the loop.
        while (fatal is null && !window.IsClosing && !isAskedToEnd && Clock.RealTime < seconds)
        {
            held.Poll();
            // A minimised window is still polled, so that it can be restored or closed, but the
            // game takes no step.
            if (!window.IsMinimised)
                loop.Step();
            window.Pace(window.IsMinimised ? RateWhileMinimised : Device.Current.TargetFrameRate);
        }

        if (options.Picture is { } path)
            painter.SavePicture(path);
    }

    /// <summary>The runtime notes what it has to compile, and at the next start does that on a spare core, ahead of its use.</summary>
    private static void CompileAsLastTime(string dataFolder)
    {
        // The root must be set before the profile starts. The folder exists, because
        // DataFolderClaim.Take has made it.
        ProfileOptimization.SetProfileRoot(dataFolder);
        ProfileOptimization.StartProfile("compiled.profile");
    }

    private HostOptions HostOptions()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var host = new HostOptions
        {
            DataFolder = options.Text("--data") ?? Path.Combine(home, Title),
            DeviceClock = TimeProvider.System,
            Arguments = arguments,
        };
        // The default content folder can be read only from a finished HostOptions, hence the
        // second step.
        return host with { ContentFolder = options.Text("--content") ?? host.ContentFolder };
    }

    private void OnLogged(LogLine line)
    {
        hadProblems |= line.IsProblem;
        // The first explained cause stays and ends the loop. Run shows it, so neither it nor any
        // later line goes to the terminal.
        fatal ??= Explained(line.Cause);
        if (fatal is null)
            Terminal.Write(line);
    }
}
