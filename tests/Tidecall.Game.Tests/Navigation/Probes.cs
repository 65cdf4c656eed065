/*
 * Records the life-cycle calls that pages, popups and overlays receive, so that tests can compare
 * them as one text. A probe's callback builds a short word and passes it through its own Note to
 * the Journal of the current host, which writes the line, runs a matching reaction and hands back
 * a task. Only LoadingTask and ContentLoadingTask return that task to their caller; the other
 * callbacks drop it.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

/// <summary>What the probes were told, as "Name.Callback", and what they do in return.</summary>
internal sealed class Journal
{
    private readonly List<string> lines = [];

    public static Journal Current => Host.Current.Get<Journal>();

    /// <summary>
    /// Keyed by the whole line, as in "O.Show" or "B.Enter~"; an entry runs at each matching call
    /// until it is removed.
    /// </summary>
    public Dictionary<string, Action> Reactions { get; } = [];

    /// <summary>The tasks that "Name.Load" and "Name.Content" answer with.</summary>
    public Dictionary<string, Task> Loads { get; } = [];

    public Task Note(Component element, string call)
    {
        var line = $"{element.Object.Name}.{call}";
        // Drops an animation step if the same line is among the last four, so steps that
        // alternate, as in A.Enter~ T.Enter~ B.Exit~, are written once each however many frames
        // they take.
        if (!call.EndsWith('~') || !lines.TakeLast(4).Contains(line))
            lines.Add(line);
        // Comes after the line is added, so a callback whose reaction throws still shows in the
        // record. It also runs for steps that were dropped.
        Reactions.GetValue(line)?.Invoke();
        return Loads.GetValue(line) ?? Task.CompletedTask;
    }

    /// <summary>Everything since the last call. "Enter~" stands for all the steps of an animation before its last.</summary>
    public string Take()
    {
        var text = string.Join(' ', lines);
        lines.Clear();
        return text;
    }

    /// <summary>
    /// A time of 0.5 gives "Enter~" and 1 gives "Enter", so an animation without length leaves just
    /// the last.
    /// </summary>
    public static string Step(string name, float time) => time < 1 ? name + '~' : name;

    public static string Direction(bool forward) => forward ? ">" : "<";
}

internal sealed class PageProbe : SMPage
{
    /// <summary>
    /// Counted and not noted, which keeps a call that repeats while the page is in front out of the
    /// record.
    /// </summary>
    public int OngoingCalls { get; private set; }

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        Note("Create");
    }

    public override Task LoadingTask() => Note("Load");
    public override Task ContentLoadingTask() => Note("Content");
    public override void OnInitialize() => Note("Init");
    public override void OnShow() => Note("Show");
    public override void OnEnterAnimation(float time) => Note(Journal.Step("Enter", time));
    public override void OnFirstForeground(int iteration, bool forward) => Note($"First{iteration}");
    public override void OnForeground(bool forward) => Note("Front" + Journal.Direction(forward));
    public override void Ongoing() => OngoingCalls++;
    public override void OnBackground(bool fromForeground) => Note(fromForeground ? "Back" : "Behind");
    public override void OnExitAnimation(float time) => Note(Journal.Step("Exit", time));
    public override void OnWaiting() => Note("Wait");
    public override void OnDestruction() => Note("End");
    public override void OnMessage(object message, object? sender, float time, string? front) => Note($"Message({message},{front})");

    /// <summary>
    /// A null argument or previous name prints as nothing: "Arg(,B)&lt;" is a fresh call without
    /// argument on the way back from B.
    /// </summary>
    public override void OnArgument(object? argument, bool isCached, string? previous, bool forward) =>
        Note($"{(isCached ? "Replay" : "Arg")}({argument},{previous}){Journal.Direction(forward)}");

    private Task Note(string call) => Journal.Current.Note(this, call);
}

internal sealed class PopupProbe : SMPopup
{
    public override void OnArgument(object? argument, bool isCached, string? previous, bool forward) => Note($"Arg({argument})");
    public override void OnShow() => Note("Show");
    public override void OnForeground(bool forward) => Note("Front");
    public override void OnBackground(bool fromForeground) => Note("Back");
    public override void OnExitAnimation(float time) => Note(Journal.Step("Exit", time));
    public override void OnWaiting() => Note("Wait");
    public override void OnDestruction() => Note("End");
    public override void OnMessage(object message, object? sender, float time, string? front) => Note($"Message({message},{front})");

    /// <summary>
    /// Returns nothing, since the popup overrides no loading callback; an entry in Loads for a
    /// popup has no effect.
    /// </summary>
    private void Note(string call) => Journal.Current.Note(this, call);
}

internal sealed class OverlayProbe : SMUIOverlay
{
    public override Task LoadingTask() => Note("Load");
    public override Task ContentLoadingTask() => Note("Content");
    public override void OnArgument(object? argument) => Note($"Arg({argument})");
    public override void OnInitialize() => Note("Init");
    public override void OnShow() => Note("Show");
    public override void OnEnterAnimation(float time) => Note(Journal.Step("Enter", time));
    public override void OnFirstForeground(int iteration, bool forward) => Note($"First{iteration}");
    public override void OnForeground(bool forward) => Note("Front");
    public override void OnBackground(bool fromForeground) => Note("Back");
    public override void OnExitAnimation(float time) => Note(Journal.Step("Exit", time));
    public override void OnWaiting() => Note("Wait");
    public override void OnDestruction() => Note("End");
    public override void OnMessage(object message, object? sender, float time, string? front) => Note($"Message({message},{front})");

    private Task Note(string call) => Journal.Current.Note(this, call);
}
