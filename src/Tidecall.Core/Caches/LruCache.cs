/*
 * Keeps values in a map and their keys in a linked list, most recent first. Each map entry holds
 * its own list node, so a use can move it without a search. Both must change together. Get
 * reorders the list, so even reads must not run at the same time.
 */
namespace Tidecall.Core;

/// <summary>Keeps the most recently used entries, at least one.</summary>
public sealed class LruCache<TKey, TValue>(int capacity) where TKey : notnull
{
    private readonly Dictionary<TKey, (LinkedListNode<TKey> Node, TValue Value)> map = [];
    private readonly LinkedList<TKey> keysByRecency = [];

    public TValue? this[TKey key]
    {
        get => Get(key);
        set => Add(key, value!);
    }

    /// <summary>Does not count as a use.</summary>
    public bool ContainsKey(TKey key) => map.ContainsKey(key);

    public TValue? Get(TKey key)
    {
        if (!map.TryGetValue(key, out var entry))
            return default;

        keysByRecency.Remove(entry.Node);
        keysByRecency.AddFirst(entry.Node);
        return entry.Value;
    }

    public void Add(TKey key, TValue value)
    {
        // A known key gives up its old node and evicts nothing. With capacity 2, after adding a
        // and b and reading a, adding c evicts b. At capacity 0 the empty list has no last node,
        // so one entry is still kept.
        if (map.TryGetValue(key, out var entry))
        {
            keysByRecency.Remove(entry.Node);
        }
        else if (map.Count >= capacity && keysByRecency.Last is { } oldest)
        {
            map.Remove(oldest.Value);
            keysByRecency.RemoveLast();
        }

        map[key] = (keysByRecency.AddFirst(key), value);
    }

    public void Remove(TKey key)
    {
        if (map.Remove(key, out var entry))
            keysByRecency.Remove(entry.Node);
    }

    public void Clear()
    {
        map.Clear();
        keysByRecency.Clear();
    }
}
