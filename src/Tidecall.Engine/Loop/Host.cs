using System.Collections.Concurrent;
using System.Globalization;

namespace Tidecall.Engine;

/// <summary>
/// The running engine. It has no loop of its own: a window or a test calls <see cref="Step"/>, always from the thread that
/// made it. A process has one at a time, which <see cref="Clock"/>, <see cref="Wait"/> and their like speak to.
/// </summary>
public class Host : IDisposable
{
    private static readonly Phase[] Phases = Enum.GetValues<Phase>();
    private static Host? current;

    private readonly List<Action>[] work = [.. Phases.Select(_ => new List<Action>())];
    private readonly Dictionary<Type, object> systems = [];
    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> posted = new();
    private readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    private readonly Action<LogLine> outerLog = PlatformLog.Output;
    private readonly int mainThread = Environment.CurrentManagedThreadId;
    private bool hasFocus = true;

    public Host(HostOptions options)
    {
        current?.Dispose();
        current = this;
        Options = options;
        Time = new FrameTime(options);
        Context = new MainContext(this);
        SynchronizationContext.SetSynchronizationContext(Context);
        PlatformLog.Output = Log;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

        On(Phase.SceneChanges, Stage.ApplyChanges);
        On(Phase.Start, Life.StartPending);
        On(Phase.Start, () => ForEachContainer(container => container.Start()));
        On(Phase.Update, Life.Update);
        On(Phase.Update, () => ForEachContainer(container => container.Tick()));
        On(Phase.Routines, Routines.Step);
        On(Phase.LateStart, Life.StartPending);
        On(Phase.LateUpdate, Life.LateUpdate);
        On(Phase.LateTicks, () => ForEachContainer(container => container.LateTick()));
        On(Phase.Destruction, Life.FinishDestructions);
    }

    /// <summary>Every line of the platform log, on the main thread.</summary>
    public event Action<LogLine>? Logged;

    public static Host Current => current ?? throw new InvalidOperationException("No engine host is running.");

    public static bool IsRunning => current is not null;

    public HostOptions Options { get; }

    public bool IsMainThread => Environment.CurrentManagedThreadId == mainThread;

    /// <summary>Measures work that may take only so much of a frame. While it stands still, there is always time for more.</summary>
    public TimeProvider WorkClock { get; set; } = TimeProvider.System;

    /// <summary>True from the moment the host begins to end, so that nothing new is started on the way out.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Grows whenever a live object is added, moved in the tree, switched or destroyed: a cheap test for stale lists.</summary>
    public int HierarchyVersion { get; internal set; }

    public bool HasFocus
    {
        get => hasFocus;
        set
        {
            if (hasFocus == value)
                return;
            hasFocus = value;
            TellComponents(component => component.OnFocusChanged(hasFocus));
        }
    }

    internal FrameTime Time { get; }

    internal SynchronizationContext Context { get; }

    internal Lifecycle Life { get; } = new();

    internal RoutineRunner Routines { get; } = new();

    /// <summary>How many waits have not ended. A number that only grows shows flows that nobody cancels.</summary>
    public int PendingWaits => Waits.Count;

    internal WaitLists Waits { get; } = new();

    internal Stage Stage { get; } = new();

    /// <summary>The live containers, outer ones first.</summary>
    internal List<Container> Containers { get; } = [];

    /// <summary>Runs a callback of the game; a failure is logged and goes no further.</summary>
    public static void Guard<T>(T subject, Action<T> callback)
    {
        try
        {
            callback(subject);
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception failure)
        {
            PlatformLog.Exception(failure, subject);
        }
    }

    public static void Guard(Action callback) => Guard(callback, action => action());

    /// <summary>This host's one instance of an engine system, made when first asked for and disposed with the host.</summary>
    public T Get<T>() where T : class, new()
    {
        if (!systems.TryGetValue(typeof(T), out var system))
            systems[typeof(T)] = system = new T();
        return (T)system;
    }

    /// <summary>Adds work to a phase of every frame, for the life of the host.</summary>
    public void On(Phase phase, Action action) => work[(int)phase].Add(action);

    /// <summary>Hands work from any thread to the main one, where it runs after the present phase.</summary>
    public void Post(Action action) => posted.Enqueue((state => ((Action)state!)(), action));

    /// <summary>Runs one frame that stands for the given seconds.</summary>
    public virtual void Step(float seconds)
    {
        SynchronizationContext.SetSynchronizationContext(Context);
        Time.Advance(seconds);
        RunPosted();
        foreach (var phase in Phases)
        {
            var actions = work[(int)phase];
            for (var i = 0; i < actions.Count; i++)
                Guard(actions[i]);
            Waits.Run(phase);
            RunPosted();
        }
    }

    /// <summary>Lets time pass without frames (a minimised window, a sleeping machine): "paused", the gap, "resumed".</summary>
    public void Suspend(double seconds)
    {
        TellComponents(component => component.OnPauseChanged(true));
        Time.Skip(seconds);
        TellComponents(component => component.OnPauseChanged(false));
    }

    public virtual void Dispose()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        SynchronizationContext.SetSynchronizationContext(Context);
        Stage.EndAll();
        Life.FinishDestructions();
        while (Containers.Count > 0)
            Containers[^1].Dispose();
        RunPosted();
        foreach (var system in systems.Values.OfType<IDisposable>().Reverse().ToList())
            Guard(system.Dispose);
        PlatformLog.Output = outerLog;
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = null;
    }

    private static void TellComponents(Action<Component> news)
    {
        foreach (var component in Scenes.FindAll<Component>())
        {
            if (component.IsCreated && component.Exists())
                Guard(component, news);
        }
    }

    private void ForEachContainer(Action<Container> action)
    {
        for (var i = 0; i < Containers.Count; i++)
            action(Containers[i]);
    }

    private void Log(LogLine line)
    {
        if (IsMainThread)
            Logged?.Invoke(line);
        else
            posted.Enqueue((state => Logged?.Invoke((LogLine)state!), line));
    }

    private void RunPosted()
    {
        // Only what is here now: a flow that keeps yielding must not hold the frame.
        for (var left = posted.IsEmpty ? 0 : posted.Count; left > 0 && posted.TryDequeue(out var item); left--)
            Guard(item, item => item.Callback(item.State));
    }

    private sealed class MainContext(Host host) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => host.posted.Enqueue((callback, state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
