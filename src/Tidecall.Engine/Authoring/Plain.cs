using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>A type without references, whose values are stored as the bytes they are.</summary>
internal abstract class Plain
{
    private static readonly ConcurrentDictionary<Type, Plain?> All = new();

    protected abstract bool HasReferences { get; }

    /// <summary>Null for a type that is, or holds, a reference.</summary>
    public static Plain? Of(Type type) => !type.IsValueType ? null : All.GetOrAdd(type, type =>
        Activator.CreateInstance(typeof(Plain<>).MakeGenericType(type)) is Plain { HasReferences: false } plain ? plain : null);

    public abstract ReadOnlySpan<byte> BytesOfArray(Array values);

    public abstract Array ToArray(ReadOnlySpan<byte> bytes);
}

internal sealed class Plain<T> : Plain
{
    private static readonly bool IsMadeOfFloats = typeof(T) == typeof(float)
        || DataTypes.FieldsOf(typeof(T)) is [_, ..] fields && fields.All(field => field.FieldType == typeof(float));

    protected override bool HasReferences => RuntimeHelpers.IsReferenceOrContainsReferences<T>();

    public static ReadOnlySpan<byte> BytesOf(ReadOnlySpan<T> values) =>
        MemoryMarshal.CreateReadOnlySpan(
            ref Unsafe.As<T, byte>(ref MemoryMarshal.GetReference(values)), values.Length * Unsafe.SizeOf<T>());

    /// <summary>Lengths, rates and places that are infinite or no numbers at all are no data.</summary>
    public static T From(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length != Unsafe.SizeOf<T>())
            throw new InvalidDataException($"{bytes.Length} bytes are no {typeof(T).Name}.");

        foreach (var number in IsMadeOfFloats ? MemoryMarshal.Cast<byte, float>(bytes) : [])
            InvalidDataException.ThrowIf(!float.IsFinite(number));
        return Unsafe.ReadUnaligned<T>(ref MemoryMarshal.GetReference(bytes));
    }

    public override ReadOnlySpan<byte> BytesOfArray(Array values) => BytesOf((T[])values);

    public override Array ToArray(ReadOnlySpan<byte> bytes)
    {
        var values = new T[bytes.Length / Unsafe.SizeOf<T>()];
        bytes.CopyTo(MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference((Array)values), values.Length * Unsafe.SizeOf<T>()));
        return values;
    }
}
