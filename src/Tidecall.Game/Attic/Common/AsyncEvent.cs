namespace Tidecall.Game.Attic;

/// <summary>An awaited event. Its groups run side by side; within a group the listeners run one after another, by order.</summary>
public sealed class AsyncEvent<T>
{
    private readonly List<Listener> listeners = [];
    private bool isInvoking;

    /// <summary>A callback that has a listener, even a removed one, keeps it with its group, order and owner.</summary>
    public Listener AddListener(Func<T, Task> callback, int group = -1, int order = -1, object? owner = null)
    {
        if (GetListener(callback) is not { } listener)
            listeners.Add(listener = new Listener(callback, group, order, owner));
        listener.IsRemoved = false;
        return listener;
    }

    public Listener? GetListener(Func<T, Task> callback) => listeners.Find(each => each.Callback == callback);

    public void RemoveListener(Func<T, Task> callback) => GetListener(callback)?.IsRemoved = true;

    public void RemoveListener(Listener listener) => listener.IsRemoved = true;

    public void RemoveAll(object? owner) => listeners.Where(each => each.Owner == owner).ForEach(RemoveListener);

    /// <summary>Waits for a running invocation first. A listener's failure is logged.</summary>
    public async Task InvokeAsync(T argument)
    {
        while (isInvoking)
            await Wait.NextFrame();

        isInvoking = true;
        var groups = listeners.ToLookup(each => each.Group).Select(group =>
            group.Where(each => !each.IsRemoved).OrderBy(each => each.Order).ForEachAsync(each => each.Callback(argument)));
        await System.Threading.Tasks.Task.WhenAll(groups);
        listeners.RemoveAll(each => each.IsRemoved);
        isInvoking = false;
    }

    /// <summary>Completes at the next invocation.</summary>
    public async Task Task(CancellationToken token = default, int group = -1, int order = -1)
    {
        var source = new TaskCompletionSource();
        var listener = AddListener(Complete, group, order, source);
        try
        {
            await source.Task.Shared(token);
        }
        finally
        {
            RemoveListener(listener);
        }

        Task Complete(T argument)
        {
            source.TrySetResult();
            return source.Task;
        }
    }

    public sealed class Listener(Func<T, Task> callback, int group, int order, object? owner)
    {
        public Func<T, Task> Callback { get; } = callback;
        public int Group { get; } = group;
        public int Order { get; } = order;
        public object? Owner { get; } = owner;
        public bool IsRemoved { get; internal set; }
    }
}
