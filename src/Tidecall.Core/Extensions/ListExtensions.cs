/*
 * Helpers to insert, pick, remove, shuffle and print list items. Many accept a null list and pass
 * the null on or answer a default. Index checks are gathered in GetOrDefault and GetItemClamped,
 * on which other pickers build, and removal at either end goes through Take. Random picks draw
 * from Rng, except where the caller gives a seed or a function.
 */
namespace Tidecall.Core;

/// <summary>For lists and arrays. Those that pick an item answer the default when there is none.</summary>
public static class ListExtensions
{
    /// <summary>Inserts behind every item that is not greater, and returns the position.</summary>
    public static int InsertSort<T>(this IList<T> list, T item) where T : IComparable<T>
    {
        // The list must already be in ascending order, as the scan stops at the first greater
        // item. Inserting 3 into 1, 3, 3, 5 gives position 3, so equal items keep the order in
        // which they came.
        var index = 0;
        while (index < list.Count && list[index].CompareTo(item) <= 0)
            index++;
        list.Insert(index, item);
        return index;
    }

    public static bool AddIfNotPresent<T>(this IList<T> list, T item)
    {
        if (list.Contains(item))
            return false;

        list.Add(item);
        return true;
    }

    public static void AddIfNotNull<T>(this IList<T> list, T? item)
    {
        if (item is not null)
            list.Add(item);
    }

    public static void Replace<T>(this List<T> list, T oldItem, T newItem)
    {
        // Replaces the first match only; without a match the list stays as it is.
        if (list.IndexOf(oldItem) is >= 0 and var index)
            list[index] = newItem;
    }

    /// <summary>
    /// Zero or a negative count gives an empty list here, unlike in the overload with a start
    /// index.
    /// </summary>
    public static List<T>? SubList<T>(this IReadOnlyList<T>? list, int maxItems) => list?.Take(maxItems).ToList();

    /// <summary>Up to the end unless <paramref name="maxItems"/> is positive.</summary>
    public static List<T>? SubList<T>(this IReadOnlyList<T>? list, int startIdx, int maxItems) =>
        list?.Skip(startIdx).Take(maxItems > 0 ? maxItems : list.Count).ToList();

    /// <summary>
    /// The list is new, but its items are the same objects.
    /// </summary>
    public static List<T>? SoftClone<T>(this IReadOnlyList<T>? list) => list?.ToList();

    public static void Shuffle<T>(this IList<T> list)
    {
        // Each place takes an item from those not yet placed, its own included, so an item may
        // stay where it is. The upper bound must be exclusive, or the index could pass the end.
        for (var i = 0; i < list.Count; i++)
            Swap(list, i, Rng.Range(i, list.Count));
    }

    /// <summary>The same seed gives the same order, in which no item keeps its place.</summary>
    public static void Shuffle<T>(this IList<T> list, int randomSeed)
    {
        var random = new Random(randomSeed);
        // Next(i) leaves out i itself, so each swap is with an earlier place; that is why no item
        // stays. Two items therefore always change places. Raising the bound to i + 1 would lose
        // this.
        for (var i = list.Count - 1; i > 0; i--)
            Swap(list, i, random.Next(i));
    }

    public static T? DequeueFirstItem<T>(this IList<T>? list) => list is { Count: > 0 } ? Take(list, 0) : default;

    public static T? DequeueLastItem<T>(this IList<T>? list) => list is { Count: > 0 } ? Take(list, list.Count - 1) : default;

    public static T? GetOrDefault<T>(this IReadOnlyList<T>? list, int idx, T? defaultValue = default) =>
        list is not null && idx >= 0 && idx < list.Count ? list[idx] : defaultValue;

    public static T? GetIfPresent<T>(this IReadOnlyList<T>? list, int idx) => list.GetOrDefault(idx);

    /// <summary>
    /// The huge index is clamped to the last one.
    /// </summary>
    public static T? GetLastItem<T>(this IReadOnlyList<T>? list) => list.GetItemClamped(int.MaxValue);

    /// <summary>
    /// The check for an empty list also protects Clamp, which throws when its upper limit, here -1,
    /// is below the lower.
    /// </summary>
    public static T? GetItemClamped<T>(this IReadOnlyList<T>? list, int idx) =>
        list is { Count: > 0 } ? list[Math.Clamp(idx, 0, list.Count - 1)] : default;

    public static T? GetRandomItem<T>(this IReadOnlyList<T>? list) => list is { Count: > 0 } ? list[Rng.Range(0, list.Count)] : default;

    /// <summary>
    /// The index counts only items that are not null: in a, null, b index 1 gives b.
    /// </summary>
    public static T? GetIgnoringNullValues<T>(this IReadOnlyList<T> list, int idx) =>
        list.Where(item => item is not null).ElementAtOrDefault(idx);

    public static int GetNumberOfNullValues<T>(this IReadOnlyList<T>? list) => list?.Count(item => item is null) ?? 0;

    /// <summary>The list must not be empty.</summary>
    public static T Random<T>(this IReadOnlyList<T> list) => list[Math.Min((int)(Rng.Value * list.Count), list.Count - 1)];

    public static T? RandomOrDefault<T>(this IReadOnlyList<T> list) => list.Count > 0 ? list.Random() : default;

    /// <summary>Picks by weight, with one draw from 0 to 1.</summary>
    public static T? RandomOrDefault<T>(this IReadOnlyList<T> list, Func<T, float> weight, Func<float> random)
    {
        // A single item is picked whatever its weight, without calling either function.
        if (list.Count <= 1)
            return list.GetOrDefault(0);

        var total = 0f;
        // ToList runs the query at once, which completes the total before the threshold uses it.
        // Weights must not be negative, so that the sums never fall. Weights 1 and 3 give sums 1
        // and 4; a draw of 0.5 gives threshold 2 and picks the second item.
        var runningSums = list.Select(item => total += weight(item)).ToList();
        var threshold = total * random();
        // With a total of zero there is nothing to choose by, so the default is returned.
        return total > 0 ? list.GetOrDefault(runningSums.FindIndex(sum => sum >= threshold)) : default;
    }

    public static string? CreateCSV<T>(this IReadOnlyList<T>? list, char separator = ',') =>
        list is null ? null : string.Join(separator, list);

    /// <summary>"[1, 2, 3]", or "empty".</summary>
    public static string Log<T>(this IReadOnlyList<T>? list, string separator = ", ", string delimiters = "[]") =>
        list is { Count: > 0 } ? Enclose(string.Join(separator, list), delimiters) : "empty";

    public static T? TryGet<T>(this T[]? items, int idx) => items.GetOrDefault(idx);

    public static T? TryGetClamped<T>(this T[]? items, int idx) => items.GetItemClamped(idx);

    /// <summary>
    /// A negative length means up to the end; Take stops there by itself, so the full length is a
    /// sufficient limit.
    /// </summary>
    public static string SubArrayToString<T>(this T[] items, int startIndex = 0, int length = -1, string separator = "") =>
        string.Join(separator, items.Skip(startIndex).Take(length < 0 ? items.Length : length));

    /// <summary>
    /// Uses the first two characters as the opening and closing signs; a shorter string adds none.
    /// </summary>
    internal static string Enclose(string text, string delimiters) => delimiters is [var open, var close, ..] ? open + text + close : text;

    private static void Swap<T>(IList<T> list, int a, int b) => (list[a], list[b]) = (list[b], list[a]);

    /// <summary>
    /// The callers have checked that the index exists. The item is read first, since RemoveAt does
    /// not return it.
    /// </summary>
    private static T Take<T>(IList<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }
}
