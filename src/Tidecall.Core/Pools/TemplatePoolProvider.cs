/*
 * Keeps a QueuePool under each key and passes bulk operations on to all of them. RegisterPool must
 * come before GetPool, which gives null for an unknown key. Callbacks must not register pools
 * during ReleaseAll or DestroyAll, since both walk the dictionary.
 */
namespace Tidecall.Core;

/// <summary>Named pools, usually one for each template.</summary>
public sealed class TemplatePoolProvider<T> : IDisposable
{
    private readonly Dictionary<string, QueuePool<T>> pools = [];

    /// <summary>
    /// Creates the starting items at once and throws on a key already in use. The size limit stays
    /// at QueuePool's default.
    /// </summary>
    public void RegisterPool(Settings settings) => pools.Add(settings.Key, new QueuePool<T>(
        settings.CreateItemFunction,
        settings.StartPoolSize,
        disposeItemFunction: settings.DisposeItemFunction,
        freeItemFunction: settings.FreeItemFunction,
        activateItemFunction: settings.ActivateItemFunction));

    public QueuePool<T>? GetPool(string key) => pools.TryGetValue(key, out var pool) ? pool : null;

    public void ReleaseAll()
    {
        foreach (var pool in pools.Values)
            pool.FreeAllItems();
    }

    /// <summary>
    /// Empties the pools but leaves them registered and usable; Dispose also forgets them.
    /// </summary>
    public void DestroyAll()
    {
        foreach (var pool in pools.Values)
            pool.Dispose();
    }

    public void Dispose()
    {
        DestroyAll();
        pools.Clear();
    }

    public sealed record Settings
    {
        public required string Key { get; init; }
        public required Func<T> CreateItemFunction { get; init; }
        public Action<T>? DisposeItemFunction { get; init; }
        public Action<T>? FreeItemFunction { get; init; }
        public Action<T>? ActivateItemFunction { get; init; }
        public int StartPoolSize { get; init; }
    }
}
