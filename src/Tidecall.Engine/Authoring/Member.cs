/*
 * Gives the encoder, the decoder and the copier one way to reach a property whose type they don't
 * know. For builds a Typed for the property's owner and value types, and its delegates then do the
 * work without reflection. Values free of references go directly as bytes or by assignment; others
 * pass through the encoder, decoder or copier, which may come back to further members.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tidecall.Engine;

/// <summary>One authored property, reached through typed delegates so that numbers and vectors are never boxed.</summary>
internal abstract class Member(string name)
{
    public string Name => name;

    public static Member For(PropertyInfo property) =>
        (Member)Activator.CreateInstance(typeof(Typed<,>).MakeGenericType(property.DeclaringType!, property.PropertyType), property)!;

    public abstract void Set(object owner, object? value);

    public abstract bool IsSame(object a, object b);

    public abstract void Copy(object from, object to, Copier copier);

    public abstract void Write(object owner, ContentEncoder encoder);

    public abstract void Read(object owner, ContentDecoder decoder);

    private sealed class Typed<TOwner, TValue>(PropertyInfo property) : Member(property.Name)
    {
        private readonly Func<TOwner, TValue> get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue> set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue>>();

        private bool? takesNull;

        /// <summary>
        /// Write and Read must decide alike, because plain bytes carry no tag that would tell them
        /// apart.
        /// </summary>
        private static bool IsPlain => !RuntimeHelpers.IsReferenceOrContainsReferences<TValue>();

        public override void Set(object owner, object? value) => set((TOwner)owner, (TValue)value!);

        /// <summary>
        /// Lists and arrays are compared by reference, so one with the same content as the blank's
        /// still counts as changed.
        /// </summary>
        public override bool IsSame(object a, object b) => EqualityComparer<TValue>.Default.Equals(get((TOwner)a), get((TOwner)b));

        public override void Copy(object from, object to, Copier copier)
        {
            var value = get((TOwner)from);
            set((TOwner)to, IsPlain ? value : (TValue)copier.Copy(value)!);
        }

        public override void Write(object owner, ContentEncoder encoder)
        {
            if (IsPlain)
                encoder.WriteBytes(Plain<TValue>.BytesOf([get((TOwner)owner)]));
            else
                encoder.Write(get((TOwner)owner));
        }

        public override void Read(object owner, ContentDecoder decoder) =>
            set((TOwner)owner, IsPlain ? Plain<TValue>.From(decoder.ReadBytes()) : (TValue)(decoder.Read() ?? ReadNull())!);

        private object? ReadNull()
        {
            // Worked out at the first null and then kept. A property without nullable annotations
            // counts as taking null.
            takesNull ??= new NullabilityInfoContext().Create(property).WriteState != NullabilityState.NotNull;
            return takesNull.Value ? null : throw new InvalidDataException($"{typeof(TOwner).Name} has no '{Name}'.");
        }
    }
}
