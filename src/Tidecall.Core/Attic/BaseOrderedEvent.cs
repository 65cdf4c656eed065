/*
 * Holds listeners and calls them in order, leaving the form of the callback to derived classes.
 * Removal only marks a listener; the end of Invoke drops the marked ones. That lets callbacks
 * remove themselves or others during a call.
 */
namespace Tidecall.Core.Attic;

/// <summary>Callbacks that run in ascending order, and may add and remove listeners while they run.</summary>
public abstract class BaseOrderedEvent<TCallback, TArgument>(string? displayName) where TCallback : Delegate
{
    private readonly List<Listener> listeners = [];
    private bool isInvoking;

    protected string? DisplayName { get; } = displayName;

    /// <summary>A callback that is listening already keeps its listener, order and owner.</summary>
    public Listener AddListener(TCallback callback, int order = -1, object? owner = null)
    {
        if (GetListener(callback) is not { } listener)
            listeners.Add(listener = new Listener(callback, order, owner));
        return listener;
    }

    /// <summary>
    /// Delegates are equal when target and method match. Marked listeners are passed over, so a
    /// callback removed and added again gets a new listener.
    /// </summary>
    public Listener? GetListener(TCallback callback) => listeners.Find(each => !each.IsRemoved && each.Callback.Equals(callback));

    public void RemoveListener(TCallback callback) => GetListener(callback)?.IsRemoved = true;

    public void RemoveListener(Listener listener) => listener.IsRemoved = true;

    /// <summary>
    /// Owners are compared by reference, and null selects the listeners without an owner.
    /// </summary>
    public void RemoveAll(object? owner) => listeners.Where(each => each.Owner == owner).ForEach(RemoveListener);

    public void RemoveAll() => listeners.ForEach(RemoveListener);

    public void Invoke(TArgument argument)
    {
        if (isInvoking)
            throw new InvalidOperationException("Recursive invoke");

        isInvoking = true;
        try
        {
            // The sort is stable, so orders 0, -1, -1 run as both -1 in the order added, then 0.
            // The copy keeps listeners added meanwhile out of this round.
            foreach (var listener in listeners.OrderBy(each => each.Order).ToList())
            {
                if (!listener.IsRemoved)
                    InvokeInternal(listener, argument);
            }
        }
        finally
        {
            // Runs even when a callback throws, so the event can be invoked again.
            listeners.RemoveAll(each => each.IsRemoved);
            isInvoking = false;
        }
    }

    /// <summary>Completes at the next call.</summary>
    public async Task Task(CancellationToken token = default, int order = 0)
    {
        // A token cancelled beforehand cancels the source at once, and the await below then
        // throws. The default order 0 places the completer after listeners of default order -1.
        var source = new TaskCompletionSource();
        using var cancellation = token.Register(() => source.TrySetCanceled(token));
        var listener = AddListener(MakeCompleterListener(source), order, source);
        try
        {
            await source.Task;
        }
        finally
        {
            RemoveListener(listener);
        }
    }

    protected abstract TCallback MakeCompleterListener(TaskCompletionSource source);

    protected abstract void InvokeInternal(Listener listener, TArgument argument);

    public sealed class Listener(TCallback callback, int order, object? owner)
    {
        public TCallback Callback { get; } = callback;
        public int Order { get; } = order;
        public object? Owner { get; } = owner;
        public bool IsRemoved { get; internal set; }
    }
}
