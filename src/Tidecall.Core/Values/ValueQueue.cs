namespace Tidecall.Core;

/// <summary>The last few values of a series.</summary>
public sealed class ValueQueue<T>(int capacity)
{
    private readonly List<T> values = new(capacity);

    public int Capacity { get; } = capacity;

    public int Count => values.Count;

    public bool Ready => Count >= Capacity;

    public void Add(T value)
    {
        if (Ready && Count > 0)
            values.RemoveAt(0);
        values.Add(value);
    }

    /// <summary>Counts from the oldest value; beyond the newest it gives the default.</summary>
    public T? Get(int offset) => offset >= 0 && offset < Count ? values[offset] : default;
}
