/*
 * Turns values and arrays of reference-free types into raw bytes and back. Callers that know a
 * type only at run time ask Of for a converter, which ForAny builds once by reflection as a
 * Plain<T> and keeps by type. Callers that know T use the static methods of Plain<T> directly.
 * Bytes are in memory layout, so reader and writer must agree on the type's fields and their
 * order.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>A type without references, whose values are stored as the bytes they are.</summary>
internal abstract class Plain
{
    private static readonly ConcurrentDictionary<Type, Plain> All = new();

    protected abstract bool HasReferences { get; }

    protected abstract int Size { get; }

    /// <summary>Null for a type that is, or holds, a reference.</summary>
    public static Plain? Of(Type type) => type.IsValueType && ForAny(type) is { HasReferences: false } plain ? plain : null;

    /// <summary>How many bytes one takes in an array.</summary>
    public static int SizeOf(Type type) => type.IsValueType ? ForAny(type).Size : nint.Size;

    public abstract ReadOnlySpan<byte> BytesOfArray(Array values);

    public abstract Array ToArray(ReadOnlySpan<byte> bytes);

    private static Plain ForAny(Type structure) =>
        All.GetOrAdd(structure, static type => (Plain)Activator.CreateInstance(typeof(Plain<>).MakeGenericType(type))!);
}

internal sealed class Plain<T> : Plain
{
    /// <summary>
    /// At least one field is asked for because All is true of an empty list.
    /// </summary>
    private static readonly bool IsMadeOfFloats = typeof(T) == typeof(float)
        || DataTypes.FieldsOf(typeof(T)) is [_, ..] fields && fields.All(field => field.FieldType == typeof(float));

    protected override bool HasReferences => RuntimeHelpers.IsReferenceOrContainsReferences<T>();

    protected override int Size => Unsafe.SizeOf<T>();

    /// <summary>
    /// A view, not a copy: it shows later changes to the values. Three values of 12 bytes give 36.
    /// </summary>
    public static ReadOnlySpan<byte> BytesOf(ReadOnlySpan<T> values) =>
        MemoryMarshal.CreateReadOnlySpan(
            ref Unsafe.As<T, byte>(ref MemoryMarshal.GetReference(values)), values.Length * Unsafe.SizeOf<T>());

    /// <summary>Lengths, rates and places that are infinite or no numbers at all are no data.</summary>
    public static T From(ReadOnlySpan<byte> bytes)
    {
        // The unaligned read below checks no bounds, so the length must match exactly.
        if (bytes.Length != Unsafe.SizeOf<T>())
            throw new InvalidDataException($"{bytes.Length} bytes are no {typeof(T).Name}.");

        foreach (var number in IsMadeOfFloats ? MemoryMarshal.Cast<byte, float>(bytes) : [])
            InvalidDataException.ThrowIf(!float.IsFinite(number));
        // The bytes may start at any address, hence the unaligned read.
        return Unsafe.ReadUnaligned<T>(ref MemoryMarshal.GetReference(bytes));
    }

    public override ReadOnlySpan<byte> BytesOfArray(Array values) => BytesOf((T[])values);

    public override Array ToArray(ReadOnlySpan<byte> bytes)
    {
        // The division rounds down, so leftover bytes make CopyTo throw: 14 bytes of a 4-byte type
        // give 3 elements, room for only 12.
        var values = new T[bytes.Length / Unsafe.SizeOf<T>()];
        bytes.CopyTo(MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference((Array)values), values.Length * Unsafe.SizeOf<T>()));
        return values;
    }
}
