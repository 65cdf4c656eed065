/*
 * Offers the lazy cache with one, two or three keys. The forms with several keys pack them into a
 * tuple for the base class and unpack it again for the given function. Each names itself as
 * TImplementation, so chained calls return the concrete type.
 */
namespace Tidecall.Core;

public sealed class LazyCache<TKey, TValue>(Func<TKey, TValue> getValue)
    : BaseLazyCache<TKey, TValue, LazyCache<TKey, TValue>>(getValue) where TKey : notnull;

/// <summary>
/// Keys for a warm-up are given as tuples.
/// </summary>
public sealed class LazyCache<TKey1, TKey2, TValue>(Func<TKey1, TKey2, TValue> getValue)
    : BaseLazyCache<(TKey1, TKey2), TValue, LazyCache<TKey1, TKey2, TValue>>(key => getValue(key.Item1, key.Item2))
{
    public TValue this[TKey1 key1, TKey2 key2] => Get(key1, key2);

    public TValue Get(TKey1 key1, TKey2 key2) => Get((key1, key2));
}

public sealed class LazyCache<TKey1, TKey2, TKey3, TValue>(Func<TKey1, TKey2, TKey3, TValue> getValue)
    : BaseLazyCache<(TKey1, TKey2, TKey3), TValue, LazyCache<TKey1, TKey2, TKey3, TValue>>(key => getValue(key.Item1, key.Item2, key.Item3))
{
    public TValue this[TKey1 key1, TKey2 key2, TKey3 key3] => Get(key1, key2, key3);

    public TValue Get(TKey1 key1, TKey2 key2, TKey3 key3) => Get((key1, key2, key3));
}
