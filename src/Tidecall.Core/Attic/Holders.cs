/*
 * Wraps single values in objects, so that authored data can hold them or several places can share
 * one.
 */
namespace Tidecall.Core.Attic;

/// <summary>An optional value that authored data can hold.</summary>
public sealed class SerializableNullable<T> : IData where T : struct
{
    public SerializableNullable()
    {
    }

    /// <summary>
    /// When not enabled, the value is dropped: 5 with enabled false stores false and 0.
    /// </summary>
    public SerializableNullable(T? value, bool enabled = true) => SetValue(enabled && value.HasValue, enabled ? value ?? default : default);

    [Authored]
    public bool HasValue { get; set; }

    /// <summary>
    /// Not cleared when HasValue is false: SetValue(false, 7) keeps 7 here.
    /// </summary>
    [Authored]
    public T ValueOrDefault { get; set; }

    public T Value => HasValue ? ValueOrDefault : throw new InvalidOperationException("Object does not contain value");

    public static implicit operator T?(SerializableNullable<T> holder) => holder.HasValue ? holder.ValueOrDefault : null;

    public void SetValue(bool hasValue, T value) => (HasValue, ValueOrDefault) = (hasValue, value);
}

public sealed class SerializableNode<T> : IData
{
    [Authored]
    public T? Value { get; set; }
}

public sealed class ValueClosure<T>
{
    public T? Value { get; set; }
}
