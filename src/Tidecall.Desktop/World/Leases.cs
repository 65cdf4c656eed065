namespace Tidecall.Desktop;

/// <summary>
/// Things on the graphics card that are made when first asked for, and freed when nobody has asked for a while or when the asset
/// that they mirror is released.
/// </summary>
internal sealed class Leases<TKey, TValue>(Func<TKey, TValue> make, int idleFrames) : IDisposable
    where TKey : notnull
    where TValue : IDisposable
{
    private readonly Dictionary<TKey, (TValue Value, long LastUse)> leases = new(capacity: 256);
    private Action<Asset>? onReleased;
    private long frame;

    public int Count => leases.Count;

    public TValue this[TKey key]
    {
        get
        {
            var value = leases.TryGetValue(key, out var lease) ? lease.Value : Begin(key);
            leases[key] = (value, frame);
            return value;
        }
    }

    public void EndFrame()
    {
        frame++;
        foreach (var (key, lease) in leases)
        {
            if (frame - lease.LastUse > idleFrames)
                End(key);
        }
    }

    public void Dispose()
    {
        foreach (var key in leases.Keys)
            End(key);
    }

    private TValue Begin(TKey key)
    {
        (key as Asset)?.Released += onReleased ??= asset => End((TKey)(object)asset);
        return make(key);
    }

    private void End(TKey key)
    {
        (key as Asset)?.Released -= onReleased;
        if (leases.Remove(key, out var lease))
            lease.Value.Dispose();
    }
}
