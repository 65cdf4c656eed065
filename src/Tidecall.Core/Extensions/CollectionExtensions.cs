/*
 * Small helpers for sequences, collections, dictionaries and arrays, which work alone or build on
 * one another.
 */
using System.Collections;

namespace Tidecall.Core;

public static class CollectionExtensions
{
    public static void ForEach<T>(this IEnumerable<T> items, Action<T> action)
    {
        foreach (var item in items)
            action(item);
    }

    /// <summary>One item after another; a failure or cancellation of one is logged and the rest still run.</summary>
    public static async Task ForEachAsync<T>(this IEnumerable<T> items, Func<T, Task> action)
    {
        // The next action starts after the task of the one before has ended. A failure while
        // enumerating the items themselves still reaches the caller.
        foreach (var item in items)
        {
            try
            {
                await action(item);
            }
            catch (Exception failure)
            {
                PlatformLog.Error(failure.ToString());
            }
        }
    }

    public static int IndexOf<T>(this IEnumerable<T> items, Func<T, bool> predicate)
    {
        foreach (var (index, item) in items.Index())
        {
            if (predicate(item))
                return index;
        }

        return -1;
    }

    /// <summary>
    /// The explicit type argument selects the generic overload, so this does not call itself.
    /// </summary>
    public static int IndexOf(this IEnumerable items, Func<object?, bool> predicate) => items.Cast<object?>().IndexOf<object?>(predicate);

    public static void CopyFrom<T>(this ICollection<T>? target, IEnumerable<T>? source)
    {
        if (target is null)
            return;

        // Clearing comes before reading, so the source must not be the target or a lazy query over
        // it. A null source leaves the target empty.
        target.Clear();
        source?.ForEach(target.Add);
    }

    public static void RemoveAll<TKey, TValue>(this IDictionary<TKey, TValue> map, Func<TValue, bool> predicate)
    {
        // The matches are copied to a list first, since a map may not allow removal while it is
        // being enumerated.
        foreach (var entry in map.Where(entry => predicate(entry.Value)).ToList())
            map.Remove(entry.Key);
    }

    /// <summary>
    /// The provider runs only for a missing key, and its result is not stored.
    /// </summary>
    public static TValue GetValueOrDefault<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> map, TKey key, Func<TValue> provider) =>
        map.TryGetValue(key, out var value) ? value : provider();

    public static T[] SubArray<T>(this T[] items, int index, int length) => items.AsSpan(index, length).ToArray();

    /// <summary>The highest score and the earliest item that has it.</summary>
    public static TScore? Max<T, TScore>(this IReadOnlyList<T> items, Func<T, TScore> score, out T? best)
    {
        // MaxBy throws on an empty list of value types, hence the check. The winner is scored a
        // second time below, so the function should give the same answer for the same item.
        best = items.Count > 0 ? items.MaxBy(score) : default;
        return items.Count > 0 ? score(best!) : default;
    }

    public static IEnumerator<T> EmptyEnumerator<T>()
    {
        yield break;
    }

    public static void AddAll<T>(this ISet<T> set, IEnumerable<T> items) => set.UnionWith(items);
}
