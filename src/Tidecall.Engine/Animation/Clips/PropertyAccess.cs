/*
 * Converts properties of several types to and from a Vector4, so that animation code can treat
 * them alike. For looks up an accessor by class and property name and caches the outcome, null
 * included. Find chooses between ShaderValue, for prefixed names on renderers, and Typed, which
 * wraps the getter and setter of a real property. Accessors hold no owner; it is passed to every
 * Get and Set.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Engine;

/// <summary>Reads and writes one property as four numbers. It is looked up once, and serves every object of its class.</summary>
internal abstract class PropertyAccess
{
    private const BindingFlags AnyOwn = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<(Type, string), PropertyAccess?> Known = new();

    /// <summary>
    /// Tells AnimatedProperty to take the short way round between angles and to write all of them
    /// together.
    /// </summary>
    public virtual bool IsRotation => false;

    /// <summary>Null if the class has no such property, or if that is not made of numbers.</summary>
    public static PropertyAccess? For(Type owner, string property) => Known.GetOrAdd((owner, property), Find);

    public abstract Vector4 Get(object owner);

    public abstract void Set(object owner, Vector4 numbers);

    private static PropertyAccess? Find((Type Owner, string Name) wanted)
    {
        const string prefix = PropertyTrack.ShaderValuePrefix;
        if (wanted.Owner.IsAssignableTo(typeof(Renderer)) && wanted.Name.StartsWith(prefix, StringComparison.Ordinal))
            return new ShaderValue(wanted.Name[prefix.Length..]);

        // Each class is asked only for what it declares itself, because a base class's private
        // setter can't be seen through a derived class. The last writable match is taken.
        var property = Schema.Lineage(wanted.Owner).Select(type => type.GetProperty(wanted.Name, AnyOwn))
            .LastOrDefault(found => found?.CanWrite == true);
        // At most one of these types matches; with no property or another type, all give null. On
        // the way back an int is rounded, so 2.6 becomes 3, and a bool is true from 0.5 up.
        return As<float>(value => new Vector4(value, 0, 0, 0), numbers => numbers.X)
            ?? As<int>(value => new Vector4(value, 0, 0, 0), numbers => (int)MathF.Round(numbers.X))
            ?? As<bool>(value => new Vector4(value ? 1 : 0, 0, 0, 0), numbers => numbers.X >= 0.5f)
            ?? As<Vector2>(value => value.AsVector4(), numbers => numbers.AsVector2())
            ?? As<Vector3>(value => value.AsVector4(), numbers => numbers.AsVector3())
            ?? As<Vector4>(value => value, numbers => numbers)
            ?? As<Color>(value => value.ToVector4(), Color.From)
            ?? As<Quaternion>(value => value.ToEuler().AsVector4(), numbers => Rotations.Euler(numbers.AsVector3()));

        PropertyAccess? As<T>(Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers)
        {
            if (property?.PropertyType != typeof(T)) return null;

            // The types are known only at run time, so the generic class is closed by reflection
            // once; later reads and writes go through typed delegates.
            var type = typeof(Typed<,>).MakeGenericType(property.DeclaringType!, typeof(T));
            return (PropertyAccess)Activator.CreateInstance(type, property, toNumbers, fromNumbers)!;
        }
    }

    private sealed class Typed<TOwner, T>(PropertyInfo property, Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers) : PropertyAccess
    {
        private readonly Func<TOwner, T> read = property.GetMethod!.CreateDelegate<Func<TOwner, T>>();
        private readonly Action<TOwner, T> write = property.SetMethod!.CreateDelegate<Action<TOwner, T>>();

        public override bool IsRotation => typeof(T) == typeof(Quaternion);

        public override Vector4 Get(object owner) => toNumbers(read((TOwner)owner));

        public override void Set(object owner, Vector4 numbers) => write((TOwner)owner, fromNumbers(numbers));
    }

    private sealed class ShaderValue(string name) : PropertyAccess
    {
        /// <summary>
        /// Handed to ValueOf as the fallback: ones for Tint and Haze, zeros for other names.
        /// </summary>
        private readonly Vector4 unset = name is Shaders.Tint or Shaders.Haze ? Vector4.One : Vector4.Zero;

        public override Vector4 Get(object owner)
        {
            var renderer = (Renderer)owner;
            return renderer.ValueOf(renderer.SharedMaterials is [var first, ..] ? first : null, name, unset);
        }

        /// <summary>
        /// Writes to the renderer's own values, not to the shared material that Get passes along.
        /// </summary>
        public override void Set(object owner, Vector4 numbers) => ((Renderer)owner).Values.SetVector(name, numbers);
    }
}
