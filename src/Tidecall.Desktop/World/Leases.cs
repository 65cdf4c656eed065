namespace Tidecall.Desktop;

/// <summary>Things on the graphics card that are made when first asked for and freed when nobody has asked for a while.</summary>
internal sealed class Leases<TKey, TValue>(Func<TKey, TValue> make, int idleFrames) : IDisposable
    where TKey : notnull
    where TValue : IDisposable
{
    private readonly Dictionary<TKey, (TValue Value, long LastUse)> leases = [];
    private long frame;

    public int Count => leases.Count;

    public TValue this[TKey key]
    {
        get
        {
            var value = leases.TryGetValue(key, out var lease) ? lease.Value : make(key);
            leases[key] = (value, frame);
            return value;
        }
    }

    public void EndFrame()
    {
        frame++;
        foreach (var (key, lease) in leases)
        {
            if (frame - lease.LastUse > idleFrames && leases.Remove(key))
                lease.Value.Dispose();
        }
    }

    public void Dispose()
    {
        foreach (var lease in leases.Values)
            lease.Value.Dispose();
        leases.Clear();
    }
}
