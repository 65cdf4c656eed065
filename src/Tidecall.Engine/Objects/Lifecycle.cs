/*
 * Queues and lists that carry components from enabled to destroyed. Component.SetRunning calls
 * Enable and Disable, and Component.Doom fills the queue that FinishDestructions empties. Both
 * update passes skip what has not started, so StartPending has to come before them.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Engine;

/// <summary>The components that wait for "started", for updates, and for their deferred end.</summary>
internal sealed class Lifecycle
{
    private static readonly ConcurrentDictionary<Type, (bool Updates, bool LateUpdates)> Overrides = new();

    private readonly Queue<Component> unstarted = new();
    private readonly Queue<Component> doomed = new();
    private readonly ComponentList<Component> updating = new(), lateUpdating = new();
    /// <summary>
    /// Raised before it is returned, so orders begin at 1 and 0 means "not created".
    /// </summary>
    private long created;

    public long NextCreationOrder() => ++created;

    public void Enable(Component component)
    {
        // Off and on again before the start queues it twice; StartOnce ignores the second.
        if (!component.IsStarted)
            unstarted.Enqueue(component);
        var (updates, lateUpdates) = Overrides.GetOrAdd(
            component.GetType(), type => (Has(type, nameof(Component.OnUpdate)), Has(type, nameof(Component.OnLateUpdate))));
        if (updates)
            updating.Add(component);
        if (lateUpdates)
            lateUpdating.Add(component);
    }

    public void Disable(Component component)
    {
        updating.Remove(component);
        lateUpdating.Remove(component);
    }

    public void Doom(Component component) => doomed.Enqueue(component);

    /// <summary>
    /// One that is off at its turn drops out; Enable queues it again.
    /// </summary>
    public void StartPending()
    {
        while (unstarted.TryDequeue(out var component))
            component.StartOnce();
    }

    public void Update() => updating.ForEach(component => { if (component.IsStarted) component.OnUpdate(); });

    public void LateUpdate() => lateUpdating.ForEach(component => { if (component.IsStarted) component.OnLateUpdate(); });

    /// <summary>
    /// Includes those doomed by callbacks during the loop.
    /// </summary>
    public void FinishDestructions()
    {
        while (doomed.TryDequeue(out var component))
            component.Finish();
    }

    /// <summary>
    /// Reflection yields the most derived override, so Component as declarer means nothing to call.
    /// </summary>
    private static bool Has(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.DeclaringType != typeof(Component);
}
