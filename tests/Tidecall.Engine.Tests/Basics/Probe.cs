/*
 * Records component callbacks as text so that tests can compare their order. Other test helpers
 * add entries to Calls as well, which puts them all in one sequence.
 */
namespace Tidecall.Engine.Tests;

/// <summary>Writes each of its callbacks into a shared list as "name.callback".</summary>
internal sealed class Probe : Component
{
    /// <summary>
    /// The list belongs to the current host, so a host must exist before it is used, and calls of
    /// one host do not mix with those of another.
    /// </summary>
    public static List<string> Calls => Host.Current.Get<CallList>();

    public Action<Probe, string>? Then { get; set; }

    public static SceneObject On(string name, params SceneObject[] children) => new(name) { new Probe(), children };

    /// <summary>The calls since the last time, joined by blanks.</summary>
    public static string Take()
    {
        var calls = string.Join(' ', Calls);
        Calls.Clear();
        return calls;
    }

    protected override void OnCreated() => Note("created");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStarted() => Note("started");

    protected override void OnUpdate() => Note("update");

    protected override void OnLateUpdate() => Note("late");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnDestroyed() => Note("destroyed");

    private void Note(string callback)
    {
        Calls.Add($"{Object.Name}.{callback}");
        // Runs after the entry is written, so a Then that throws or switches the object off still
        // leaves its callback in the list.
        Then?.Invoke(this, callback);
    }

    private sealed class CallList : List<string>;
}
