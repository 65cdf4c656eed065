namespace Tidecall.Core;

/// <summary>Computes each value once, when it is first asked for. Null results are kept too.</summary>
public abstract class BaseLazyCache<TKey, TValue, TImplementation>(Func<TKey, TValue> getValue)
    where TKey : notnull
    where TImplementation : BaseLazyCache<TKey, TValue, TImplementation>
{
    private readonly Dictionary<TKey, TValue> data = [];
    private Func<IEnumerable<TKey>>? warmupKeys;
    private bool needWarmup = true;
    private bool locked;

    public TValue this[TKey key] => Get(key);

    public TValue Get(TKey key)
    {
        WarmUpIfDue();
        if (data.TryGetValue(key, out var value))
            return value;
        return locked ? default! : data[key] = getValue(key);
    }

    /// <summary>Names the keys to compute ahead: now, or else together with the first request.</summary>
    public TImplementation SetWarmup(Func<IEnumerable<TKey>>? keys, bool doWarmup = false)
    {
        warmupKeys = keys;
        needWarmup = true;
        if (doWarmup)
            WarmUpIfDue();
        return (TImplementation)this;
    }

    public TImplementation Warmup(IEnumerable<TKey> keys, bool doLock = false)
    {
        if (!locked)
        {
            foreach (var key in keys)
                Get(key);
        }

        return ToggleLocked(locked || doLock);
    }

    /// <summary>A locked cache answers the default for what it has not stored.</summary>
    public TImplementation ToggleLocked(bool locked)
    {
        this.locked = locked;
        return (TImplementation)this;
    }

    public void Invalidate()
    {
        locked = false;
        needWarmup = true;
        data.Clear();
    }

    private void WarmUpIfDue()
    {
        if (!needWarmup || warmupKeys is null)
            return;

        needWarmup = false;
        Warmup(warmupKeys());
    }
}
