using System.Diagnostics;
using System.Net.Sockets;
using Tidecall.Game.Session;

namespace Tidecall.Desktop.Tests;

/// <summary>Runs of the real program. Its log goes to a disk that is full, and its box is one that only writes down what it is to say.</summary>
[Collection(nameof(OnScreen))]
public sealed class ProgramTests(SharedScreen screen) : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    private string Box => Path.Combine(folder, "zenity");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_trial_run_draws_and_ends_by_itself_without_an_error()
    {
        var path = Path.Combine(folder, "last.png");

        var (code, errors) = Run(screen.Display, "--size", "360x640", "--picture", path);

        Assert.Equal(("", 0), (errors, code));
        var picture = PngFile.Load(path);
        Assert.Equal((360, 640), (picture.Width, picture.Height));
    }

    [Theory]
    [InlineData(null)]
    [InlineData(":9999")]
    public void Without_a_display_it_says_so(string? display) => EndsWithOneSentence("no display", Run(display));

    [Fact]
    public void Without_OpenGL_it_says_so()
    {
        // This server option switches GLX off, so the display can be reached but offers no OpenGL
        // context.
        using var bare = new VirtualScreen("-extension GLX");
        EndsWithOneSentence("no OpenGL", Run(bare.Display));
    }

    [Fact]
    public void Without_its_content_it_names_the_missing_file() =>
        EndsWithOneSentence("is missing", Run(screen.Display, "--content", folder));

    /// <summary>As when its folder is moved or renamed. Links stand for the files, and one leads nowhere.</summary>
    [Fact]
    public void A_page_that_goes_missing_while_it_runs_is_named()
    {
        // The host is disposed as soon as the guest's credentials are stored, before the program
        // starts on the same folder.
        using (new TestHost(folder))
            new PreferencesAuthTokenProvider(new EngineLogger()).SetAuthCredentials(AuthProviderData.Guest(""));
        var (whole, content) = (new SafeFolder(new HostOptions { DataFolder = folder }.ContentFolder), new SafeFolder(Path.Combine(folder, "content")));
        // Each link keeps its relative path. Only StartupPage.data points at a name with ".moved"
        // behind it, so it is listed like the others but fails when opened.
        foreach (var file in whole.ListFiles("", recursive: true))
        {
            content.CreateFolder(Path.GetDirectoryName(file)!);
            File.CreateSymbolicLink(content.FullPath(file), whole.FullPath(file) + (file.EndsWith("/StartupPage.data") ? ".moved" : ""));
        }

        EndsWithOneSentence("StartupPage' is", Run(screen.Display, "--content", content.Root, "--quit-after", "60"));
    }

    [Fact]
    public void A_second_start_on_the_same_saved_game_is_refused()
    {
        using var first = DataFolderClaim.Take(folder);
        EndsWithOneSentence("already running", Run(screen.Display));
    }

    [Theory]
    [InlineData(Preferences.FileName)]
    [InlineData(Secrets.KeyFile)]
    public void A_saved_game_that_cannot_be_read_is_named_and_left_alone(string file)
    {
        // On Unix, FileShare.None takes an advisory lock that other .NET processes respect, so the
        // program can't open the file until the test ends.
        using var held = new FileStream(Path.Combine(folder, file), FileMode.Create, FileAccess.Write, FileShare.None);
        EndsWithOneSentence(file, Run(screen.Display));
    }

    [Theory]
    [InlineData("--size", "big", "such as 720x1280")]
    [InlineData("--size", "2147483647x2147483647", "none over")]
    [InlineData("--picture", "/proc/last.png", "can't be saved")]
    [InlineData("--content", "", "needs a value")]
    [InlineData("-connection", "harbour", "dev, live")]
    public void A_wrong_argument_is_explained(string name, string value, string words) =>
        EndsWithOneSentence(words, Run(screen.Display, name, value));

    [Fact]
    public void A_sound_server_that_never_answers_holds_up_nothing()
    {
        var address = Path.Combine(folder, "sound");
        using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        server.Bind(new UnixDomainSocketEndPoint(address));
        // Connections are queued from here on without being accepted, so a client gets through but
        // never hears an answer.
        server.Listen();

        Assert.Equal((0, ""), Await(Start(screen.Display, ["--quit-after", "3"], ("PULSE_SERVER", $"unix:{address}"))));

        // Whoever waits for it gives up after half a minute, and calls again.
        Assert.True(server.Poll(0, SelectMode.SelectRead));
        // Takes the one waiting connection off the queue, so that the next poll can only see a
        // second attempt.
        server.Accept().Dispose();
        Assert.False(server.Poll(0, SelectMode.SelectRead));
    }

    /// <summary>Ctrl+C does the same, but a shell's background jobs, as ./test starts them, never hear of it.</summary>
    [Fact]
    public void Asked_to_end_it_saves_the_game()
    {
        // No --quit-after is given, so the signal has to be what ends the program.
        using var program = Start(screen.Display, []);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "running.lock")), TimeSpan.FromSeconds(60)));

        Process.Start("kill", ["-TERM", $"{program.Id}"]).Dispose();

        Assert.Equal((0, ""), Await(program));
        Assert.True(File.Exists(Path.Combine(folder, Preferences.FileName)));
    }

    private void EndsWithOneSentence(string words, (int Code, string Errors) end)
    {
        Assert.Contains(words, Assert.Single(end.Errors.Split('\n')));
        Assert.Equal(1, end.Code);
        // The script runs in a process of its own and may finish after the program does, hence the
        // wait.
        Assert.True(SpinWait.SpinUntil(() => File.Exists($"{Box}.said"), TimeSpan.FromSeconds(20)));
        Assert.Equal(end.Errors, File.ReadAllText($"{Box}.said").Trim());
    }

    private static (int Code, string Errors) Await(Process program)
    {
        // The stream is drained before the wait: a child that fills the pipe would block and never
        // exit.
        var errors = program.StandardError.ReadToEnd();
        program.WaitForExit();
        return (program.ExitCode, errors.Trim());
    }

    private (int Code, string Errors) Run(string? display, params string[] arguments)
    {
        // The limit lets the program end by itself even where an expected refusal doesn't come.
        using var program = Start(display, [.. arguments, "--quit-after", "3"]);
        return Await(program);
    }

    private Process Start(string? display, string[] arguments, params (string Name, string Value)[] environment)
    {
        // The loop leaves the last argument in $text: called with a, b and c, the script writes c.
        // Renaming the finished file means that ".said" never appears half written.
        File.WriteAllText(Box, "#!/bin/sh\nfor text; do :; done; echo \"$text\" > \"$0.new\"\nmv \"$0.new\" \"$0.said\"\n");
        // Without a write bit, a second Start in the same folder can't rewrite the script unless
        // run as root, so call it once per test.
        File.SetUnixFileMode(Box, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var game = typeof(GameWindow).Assembly.Location;
        // The argument after the script becomes $0, so "$@" begins with the game. Thanks to exec
        // the process id is the program's own and not the shell's, which the test that sends a
        // signal relies on.
        string[] command = ["-c", "exec dotnet \"$@\" > /dev/full", "", game, .. arguments, "--data", folder];
        // Nothing can be created below /dev/null, so data written outside the --data folder would
        // fail. The test's folder leads PATH, so its zenity is found before an installed one.
        var start = new ProcessStartInfo("sh", command)
        {
            RedirectStandardError = true,
            Environment =
            {
                ["DISPLAY"] = display, ["XDG_DATA_HOME"] = "/dev/null/nowhere",
                ["PATH"] = $"{folder}:{Environment.GetEnvironmentVariable("PATH")}",
            },
        };
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        return Process.Start(start)!;
    }
}
