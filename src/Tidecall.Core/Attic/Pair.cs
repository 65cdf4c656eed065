using System.Runtime.CompilerServices;

namespace Tidecall.Core.Attic;

public sealed class Pair<T1, T2>(T1 item1, T2 item2)
{
    public T1 Item1 { get; set; } = item1;
    public T2 Item2 { get; set; } = item2;
}

/// <summary>A key made of a value and the identity of an object, which it does not keep alive.</summary>
public sealed class WeakReferencePair<T>(T value, object reference) : IEquatable<WeakReferencePair<T>>
{
    private readonly Pair<T, WeakReference> pair = new(value, new WeakReference(reference));
    private readonly int hash = unchecked(31 * (value?.GetHashCode() ?? 0) + RuntimeHelpers.GetHashCode(reference));

    public bool Equals(WeakReferencePair<T>? other) =>
        other is not null && Equals(pair.Item1, other.pair.Item1) && pair.Item2.Target == other.pair.Item2.Target;

    public override bool Equals(object? other) => Equals(other as WeakReferencePair<T>);

    public override int GetHashCode() => hash;
}
