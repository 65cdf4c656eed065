namespace Tidecall.Core.Attic;

/// <summary>A one-to-one map that can be read both ways.</summary>
public sealed class BiDirectionalDictionary<T1, T2> where T1 : notnull where T2 : notnull
{
    private readonly Dictionary<T1, T2> forward = [];
    private readonly Dictionary<T2, T1> reverse = [];

    public bool IsEmpty => forward.Count == 0;

    /// <summary>A key or a value that is present already is refused, and nothing changes.</summary>
    public void Add(T1 key, T2 value)
    {
        if (ContainsValue(value))
            throw new ArgumentException($"The value '{value}' has already been added.", nameof(value));

        forward.Add(key, value);
        reverse.Add(value, key);
    }

    public T2 GetValue(T1 key) => forward[key];

    public T1 GetKey(T2 value) => reverse[value];

    public bool ContainsKey(T1 key) => forward.ContainsKey(key);

    public bool ContainsValue(T2 value) => reverse.ContainsKey(value);
}
