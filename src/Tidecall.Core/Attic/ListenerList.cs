/*
 * Queues additions and removals while locked and applies them in Unlock. Process wraps a walk in
 * that pair, so a nested Process throws in Lock.
 */
namespace Tidecall.Core.Attic;

/// <summary>A list that may be changed while it is walked: the changes take effect when the walk ends.</summary>
public sealed class ListenerList<T>
{
    private readonly List<T> list = [];
    private readonly List<T> removed = [];
    private readonly List<T> added = [];
    private bool locked;

    /// <summary>
    /// Counts the list as it stood at Lock; queued changes don't show until Unlock.
    /// </summary>
    public int Count => list.Count;

    public T Get(int index) => list[index];

    public T[] ToArray() => [.. list];

    /// <summary>
    /// Only tells whether a removal is pending, so it is also true of an item that was never added.
    /// </summary>
    public bool IsValid(T listener) => !removed.Contains(listener);

    public void Add(T listener) => (locked ? added : list).Add(listener);

    /// <summary>
    /// While locked, this drops matching queued additions and marks matching entries of the list,
    /// which stay in place for the running walk.
    /// </summary>
    public void Remove(Predicate<T> match)
    {
        (locked ? added : list).RemoveAll(match);
        if (locked)
            removed.AddRange(list.FindAll(match));
    }

    public void Clear()
    {
        if (locked)
            removed.AddRange(list);
        else
            list.Clear();
    }

    public void Lock()
    {
        if (locked)
            throw new InvalidOperationException("Cannot lock list while locked");
        locked = true;
    }

    public void Unlock()
    {
        if (!locked)
            throw new InvalidOperationException("Cannot unlock list while unlocked");

        locked = false;
        // Removals go first, so an item removed and then added again during the walk survives, at
        // the end of the list.
        foreach (var listener in removed)
            list.Remove(listener);
        list.AddRange(added);
        removed.Clear();
        added.Clear();
    }

    /// <summary>An action that fails leaves the list locked.</summary>
    public void Process(Action<T> action)
    {
        Lock();
        foreach (var listener in list)
        {
            if (IsValid(listener))
                action(listener);
        }

        Unlock();
    }
}
