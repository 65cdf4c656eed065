using System.Diagnostics;

namespace Tidecall.Testing;

/// <summary>A host with a fake clock and a data folder of its own, stepped by hand.</summary>
public class TestHost : Host
{
    public const float FrameSeconds = 1 / 60f;

    private readonly bool ownsFolder;

    /// <summary>Without a folder it makes an empty one and deletes it at its end; two hosts in turn on one folder are a restart.</summary>
    /// <param name="contentFolder">In the data folder, for content in place of the game's own.</param>
    public TestHost(string? dataFolder = null, DateTime? startTime = null, string? contentFolder = null, params string[] arguments)
        : base(OptionsFor(dataFolder, startTime, contentFolder, arguments))
    {
        ownsFolder = dataFolder is null;
        Logged += Log.Add;
        Logged += line => LacksService |= line.Kind == LogKind.Exception && line.Text.Contains("Autofac.Core.");
        Rng.Seed(1);
        var device = Device.Current;
        (device.HasNetwork, device.ReadClipboard, device.WriteClipboard) = (() => true, () => Task.FromResult(Clipboard), text => Clipboard = text);
    }

    /// <summary>After every frame, and outside it: a handler may throw to end whatever is stepping the host.</summary>
    public event Action? Stepped;

    public List<LogLine> Log { get; } = [];

    public string Clipboard { get; private set; } = "";

    /// <summary>The errors, failed assertions and exceptions in the log.</summary>
    public IEnumerable<LogLine> Problems => Log.Where(line => line.IsProblem);

    /// <summary>Something could not be made for want of a service that nobody has registered. No wait will mend that.</summary>
    protected bool LacksService { get; private set; }

    /// <summary>Brings an object to life in the active scene.</summary>
    public T Add<T>(T root) where T : SceneObject => Scenes.Active.Add(root);

    public override void Step(float seconds)
    {
        base.Step(seconds);
        Stepped?.Invoke();
    }

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Step(FrameSeconds);
    }

    public void Run(float seconds, float step = FrameSeconds)
    {
        for (var left = (int)MathF.Ceiling(seconds / step - 0.001f); left > 0; left--)
            Step(step);
    }

    /// <summary>Steps until the condition holds; fails, with the log's problems, if it does not within the game time given.</summary>
    public void RunUntil(Func<bool> condition, float seconds = 30, float step = FrameSeconds)
    {
        for (var time = 0.0; !condition(); time += step)
        {
            if (time > seconds || LacksService)
                throw TimeOut();
            Step(step);
        }
    }

    /// <summary>Like <see cref="RunUntil"/> for work on other threads or sockets: game time passes no faster than real time.</summary>
    public void RunInRealTimeUntil(Func<bool> condition, float seconds = 30)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            if (watch.Elapsed.TotalSeconds > seconds || LacksService)
                throw TimeOut();
            Step(0.001f);
        }
    }

    public void Finish(Task task, float seconds = 30)
    {
        RunUntil(() => task.IsCompleted, seconds);
        task.GetAwaiter().GetResult();
    }

    public T Finish<T>(Task<T> task, float seconds = 30)
    {
        Finish((Task)task, seconds);
        return task.Result;
    }

    public override void Dispose()
    {
        base.Dispose();
        if (ownsFolder && Directory.Exists(Options.DataFolder))
            Directory.Delete(Options.DataFolder, recursive: true);
    }

    private static HostOptions OptionsFor(string? dataFolder, DateTime? startTime, string? contentFolder, string[] arguments)
    {
        dataFolder ??= Directory.CreateTempSubdirectory("tidecall-").FullName;
        var options = new HostOptions { DataFolder = dataFolder, Arguments = arguments };
        return options with
        {
            StartTime = startTime ?? options.StartTime,
            ContentFolder = contentFolder is null ? options.ContentFolder : Path.Combine(dataFolder, contentFolder),
        };
    }

    private TimeoutException TimeOut() => new($"What the test waited for did not happen.\n{string.Join('\n', Problems.Take(10))}");
}
