/*
 * Helpers for plain dictionaries, for dictionaries of lists and for dictionaries of dictionaries.
 * The nested forms create the inner collection at the first write and drop its key when a removal
 * leaves it empty. As long as changes go through these methods, a present key therefore has
 * something under it. Lookups go through GetValue, which answers a default instead of throwing.
 */
namespace Tidecall.Core;

public static class DictionaryExtensions
{
    /// <summary>
    /// Each group becomes a new list. Two groups with the same key make it throw.
    /// </summary>
    public static Dictionary<TKey, List<T>> ToDictionary<TKey, T>(this IEnumerable<IGrouping<TKey, T>> groups) where TKey : notnull =>
        groups.ToDictionary(group => group.Key, group => group.ToList());

    /// <summary>
    /// A missing key counts as 0, so adding 3 and then 2 stores 3 and then 5.
    /// </summary>
    public static void AddToValueOrCreate<TKey>(this IDictionary<TKey, int> map, TKey key, int amount) =>
        map[key] = map.GetValue(key) + amount;

    /// <summary>
    /// An existing value stays, and the answer is then false.
    /// </summary>
    public static bool AddIfNotExists<TKey, T>(this IDictionary<TKey, T> map, TKey key, T value) => map.TryAdd(key, value);

    public static void AddOrReplace<TKey, T>(this IDictionary<TKey, T> map, TKey key, T value) => map[key] = value;

    /// <summary>
    /// The default stands in for a missing key only; a stored null comes back as null.
    /// </summary>
    public static T? GetValue<TKey, T>(this IDictionary<TKey, T> map, TKey key, T? defaultValue = default) =>
        map.TryGetValue(key, out var value) ? value : defaultValue;

    /// <summary>
    /// Add throws on a key that is already there, and the pairs before it stay in the map.
    /// </summary>
    public static void AddRange<TKey, T>(this IDictionary<TKey, T> map, IEnumerable<KeyValuePair<TKey, T>> pairs) => pairs.ForEach(map.Add);

    public static string ToStringArray<TKey, T>(this IDictionary<TKey, T> map) =>
        string.Concat(map.Select(entry => $"{entry.Key} {entry.Value}"));

    /// <summary>"a: [1]; b: [2]", or "empty".</summary>
    public static string Log<TKey, T>(
        this IDictionary<TKey, T>? map, string keyValueSeparator = ": ", string entrySeparator = "; ", string delimiters = "[]")
    {
        string Render(KeyValuePair<TKey, T> entry) =>
            entry.Key + keyValueSeparator + ListExtensions.Enclose(entry.Value?.ToString() ?? "NULL", delimiters);

        return map is { Count: > 0 } ? string.Join(entrySeparator, map.Select(Render)) : "empty";
    }

    /// <summary>"a:1;b:2", the form that <see cref="StringExtensions.GetStringDictionaryFromCNCSV"/> reads.</summary>
    public static string CreateCNCSV<TKey, T>(this IDictionary<TKey, T>? map, char keyValueSeparator = ':', char entrySeparator = ';') =>
        map is null ? "" : string.Join(entrySeparator, map.Select(entry => $"{entry.Key}{keyValueSeparator}{entry.Value}"));

    /// <summary>
    /// The class constraint makes == compare references, even for types with their own equality:
    /// two separate strings with the same text do not match. A null map is accepted and treated as
    /// empty.
    /// </summary>
    extension<TKey, T>(IDictionary<TKey, List<T>>? map) where T : class
    {
        public void AddElement(TKey key, T value, bool onlyIfNotPresent = false)
        {
            // The list, found or new, is stored back before the value is appended, so one
            // expression serves both cases.
            if (map is not null && !(onlyIfNotPresent && map.HasElement(key, value)))
                (map[key] = map.GetValue(key) ?? []).Add(value);
        }

        /// <summary>By identity.</summary>
        public bool HasElement(TKey key, T value) => map?.GetValue(key)?.Exists(item => item == value) ?? false;

        /// <summary>Removes the last occurrence, or all, and the key once its list is empty.</summary>
        public void RemoveElement(TKey key, T value, bool removeAll = false)
        {
            if (map?.GetValue(key) is not { } list)
                return;

            // Removing x from x, y, x leaves x, y, or just y with removeAll.
            if (removeAll)
                list.RemoveAll(item => item == value);
            else if (list.FindLastIndex(item => item == value) is >= 0 and var last)
                list.RemoveAt(last);

            // This runs even if the value was not found, so a list that was already empty loses
            // its key too.
            if (list.Count == 0)
                map.Remove(key);
        }

        // Takes the oldest item, as AddElement appends at the end; together they form a queue for
        // each key.
        public T? DequeueElement(TKey key)
        {
            // The pattern fails for a missing key, a null list and an empty list alike.
            if (map?.GetValue(key) is not [var first, ..] list)
                return null;

            // For the last item the whole key goes; the detached list itself still holds that
            // item.
            if (list.Count == 1)
                map.Remove(key);
            else
                list.RemoveAt(0);
            return first;
        }
    }

    /// <summary>
    /// Unlike the list helpers above, these need a map that is not null.
    /// </summary>
    extension<TKey, TId, T>(IDictionary<TKey, Dictionary<TId, T>> map) where TId : notnull where T : class
    {
        // Replaces a value already stored under the same id.
        public void SetElement(TKey key, TId id, T value) => (map[key] = map.GetValue(key) ?? [])[id] = value;

        public T? GetElement(TKey key, TId id) => map.GetValue(key)?.GetValue(id);

        /// <summary>By identity.</summary>
        public bool IsElement(TKey key, TId id, T value) => map.GetElement(key, id) == value;

        // An id stored with a null value counts as absent.
        public bool HasId(TKey key, TId id) => map.GetElement(key, id) is not null;

        /// <summary>Also removes the key once its inner map is empty.</summary>
        public void RemoveId(TKey key, TId id)
        {
            var inner = map.GetValue(key);
            inner?.Remove(id);
            // Without an inner map the count is null, which is not 0, so nothing is removed.
            if (inner?.Count == 0)
                map.Remove(key);
        }
    }
}
