/*
 * Lends out items and takes them back, tracking both the free ones and those in use. GetItem moves
 * an item from the free list to the used one, or creates it; Free does the reverse and disposes of
 * the item instead when the pool is full. Lists are changed before a callback runs, so a callback
 * that calls back into the pool finds the item already moved. Items destroyed elsewhere are
 * dropped wherever Take meets them, without a callback.
 */
namespace Tidecall.Core;

/// <summary>Makes items without limit, reuses the last freed one first, and keeps at most <c>maxPoolSize</c> of them.</summary>
public sealed class QueuePool<T> : IDisposable
{
    private readonly Func<T> createItem;
    private readonly int maxPoolSize;
    private readonly List<T> availableItems = [];
    private readonly List<T> inUseItems = [];
    private Action<T>? disposeItem;
    private Action<T>? freeItem;
    private Action<T>? activateItem;

    public QueuePool(
        Func<T> createItemFunction,
        int startPoolSize = 0,
        int maxPoolSize = 100,
        Action<T>? disposeItemFunction = null,
        Action<T>? freeItemFunction = null,
        Action<T>? activateItemFunction = null)
    {
        createItem = createItemFunction ?? throw new ArgumentNullException(
            nameof(createItemFunction), "The function that creates entries of the pooled item must be non null");
        this.maxPoolSize = maxPoolSize;
        (disposeItem, freeItem, activateItem) = (disposeItemFunction, freeItemFunction, activateItemFunction);
        for (var i = 0; i < startPoolSize; i++)
            availableItems.Add(createItem());
    }

    /// <summary>The items handed out, oldest first.</summary>
    public IReadOnlyList<T> InUseItems => inUseItems;

    private bool HasRoom => GetPoolSize() < maxPoolSize;

    public int GetPoolSize() => availableItems.Count + inUseItems.Count;

    public T GetItem()
    {
        // Free items may have been destroyed while they waited, so missing ones are discarded from
        // the end until a live one or none is left.
        while (availableItems.Count > 0 && IsMissing(availableItems[^1]))
            Take(availableItems, availableItems.Count - 1);

        var item = availableItems.Count > 0 ? Take(availableItems, availableItems.Count - 1) : createItem();
        inUseItems.Add(item);
        activateItem?.Invoke(item);
        return item;
    }

    public void FreeItem(T item)
    {
        // An item that is not in use is ignored, so freeing it again before it is handed out anew
        // does nothing.
        if (inUseItems.IndexOf(item) is >= 0 and var index)
            Free(index);
    }

    /// <summary>Forgets an item that the caller has disposed of itself, and makes a spare one in its place.</summary>
    public void DisposeItem(T item)
    {
        if (inUseItems.Remove(item) && HasRoom)
            availableItems.Add(createItem());
    }

    /// <summary>
    /// Walks from the end so that removals do not shift what is still to come. The index is held to
    /// the current count: with five items, if freeing index 4 makes a callback free two more, two
    /// remain and the walk goes on at min(4, 2) - 1 = 1.
    /// </summary>
    public void FreeAllItems()
    {
        // A callback may free further items.
        for (var i = inUseItems.Count - 1; i >= 0; i = Math.Min(i, inUseItems.Count) - 1)
            Free(i);
    }

    public void ClearUnusedItems()
    {
        while (availableItems.Count > 0)
        {
            var item = Take(availableItems, availableItems.Count - 1);
            if (!IsMissing(item))
                disposeItem?.Invoke(item);
        }
    }

    /// <summary>Replaces all three callbacks: one that is left out is cleared.</summary>
    public QueuePool<T> SetCallbacks(
        Action<T>? freeItem = null, Action<T>? activateItem = null, Action<T>? disposeItem = null, bool applyToExistentItems = true)
    {
        (this.freeItem, this.activateItem, this.disposeItem) = (freeItem, activateItem, disposeItem);
        // Brings existing items into line with the new callbacks: free items get the free
        // callback, used ones the activate callback. Neither may change the list being walked, or
        // ForEach throws.
        if (applyToExistentItems && freeItem is not null)
            availableItems.ForEach(freeItem);
        if (applyToExistentItems && activateItem is not null)
            inUseItems.ForEach(activateItem);
        return this;
    }

    /// <summary>Frees and throws away every item. The pool can be used again afterwards.</summary>
    public void Dispose()
    {
        FreeAllItems();
        ClearUnusedItems();
    }

    private void Free(int index)
    {
        // The item leaves the used list before HasRoom counts, so it does not count itself: with a
        // limit of 100 and 100 items in all, 99 remain and it is kept.
        var item = Take(inUseItems, index);
        if (IsMissing(item))
            return;

        if (HasRoom)
        {
            availableItems.Add(item);
            freeItem?.Invoke(item);
        }
        else
        {
            disposeItem?.Invoke(item);
        }
    }

    /// <summary>
    /// Values cannot be destroyed, so only reference types are put to the test.
    /// </summary>
    private static bool IsMissing(T item) => !typeof(T).IsValueType && Destroyable.IsMissing(item);

    private static T Take(List<T> items, int index)
    {
        var item = items[index];
        items.RemoveAt(index);
        return item;
    }
}
