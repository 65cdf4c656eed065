using System.Reflection;

namespace Tidecall.Engine;

/// <summary>One property of one object as four numbers: gathers what the clips ask of it in a frame, and writes the outcome.</summary>
internal sealed class AnimatedProperty
{
    private const BindingFlags AnyOwn = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly IDestroyable owner;
    private readonly Func<Vector4> get;
    private readonly Action<Vector4> set;
    private readonly bool isRotation;
    private readonly Vector4 rest;
    private Vector4 wanted, written, fadeStart;
    private int wantedChannels, heldChannels;
    private float fadeLeft, fadeLength;
    private bool mustWrite;

    private AnimatedProperty(IDestroyable owner, (Func<Vector4> Get, Action<Vector4> Set) access, bool isRotation)
    {
        (this.owner, get, set, this.isRotation) = (owner, access.Get, access.Set, isRotation);
        rest = wanted = written = isRotation ? Shortest(get()) : get();
    }

    public static AnimatedProperty? Bind(SceneObject root, PropertyTrack track)
    {
        var target = ClipPath.Find(root, track.Path);
        IDestroyable? owner = track.Component.Length == 0
            ? target
            : target?.Components.FirstOrDefault(component => Lineage(component).Any(type => type.Name == track.Component));
        if (owner is null) return null;
        if (owner is Renderer renderer && track.Property.StartsWith(PropertyTrack.ShaderValuePrefix, StringComparison.Ordinal))
            return new AnimatedProperty(owner, Access(renderer, track.Property[PropertyTrack.ShaderValuePrefix.Length..]),
                isRotation: false);

        var property = Lineage(owner).Select(type => type.GetProperty(track.Property, AnyOwn))
            .FirstOrDefault(found => found?.CanWrite == true);
        if (property is null || Access(owner, property) is not { } access) return null;
        return new AnimatedProperty(owner, access, property.PropertyType == typeof(Quaternion));
    }

    public void Drive(PropertyTrack track, float time)
    {
        for (var i = 0; i < track.Channels.Length; i++)
        {
            if (track.Channels[i] is not { } curve) continue;

            var value = curve.Evaluate(time);
            wanted[i] = track.Mode switch { TrackMode.Add => rest[i] + value, TrackMode.Multiply => rest[i] * value, _ => value };
            wantedChannels |= 1 << i;
        }
    }

    /// <summary>Glides from the present value to whatever is asked from now on.</summary>
    public void BeginFade(float seconds) => (fadeStart, fadeLeft, fadeLength, mustWrite) = (written, seconds, seconds, true);

    /// <summary>A number that no clip drives any longer goes back to its value at rest, and is then left alone.</summary>
    public void Write(float step)
    {
        fadeLeft = MathF.Max(0, fadeLeft - step);
        var value = wanted;
        if (fadeLeft > 0) value += (isRotation ? Shortest(fadeStart - wanted) : fadeStart - wanted) * (fadeLeft / fadeLength);

        var channels = wantedChannels | heldChannels;
        heldChannels = fadeLeft > 0 ? channels : wantedChannels;
        (wanted, wantedChannels) = (rest, 0);
        if (channels == 0 || owner.IsDestroyed || (value == written && !mustWrite)) return;

        (written, mustWrite) = (value, false);
        if (!isRotation && channels != 0b1111)
        {
            var present = get();
            for (var i = 0; i < 4; i++) value[i] = (channels & 1 << i) == 0 ? present[i] : value[i];
        }
        set(value);
    }

    private static Vector4 Shortest(Vector4 degrees) => degrees - 360 * Vector4.Round(degrees / 360);

    private static IEnumerable<Type> Lineage(object owner)
    {
        for (var type = owner.GetType(); type is not null; type = type.BaseType) yield return type;
    }

    private static (Func<Vector4>, Action<Vector4>) Access(Renderer renderer, string name)
    {
        var unset = name is Shaders.Tint or Shaders.Haze ? Vector4.One : Vector4.Zero;
        return (
            () => renderer.ValueOf(renderer.SharedMaterials is [var first, ..] ? first : null, name, unset),
            value => renderer.Values.SetVector(name, value));
    }

    private static (Func<Vector4>, Action<Vector4>)? Access(object owner, PropertyInfo property)
    {
        return As<float>(value => new Vector4(value, 0, 0, 0), numbers => numbers.X)
            ?? As<int>(value => new Vector4(value, 0, 0, 0), numbers => (int)MathF.Round(numbers.X))
            ?? As<bool>(value => new Vector4(value ? 1 : 0, 0, 0, 0), numbers => numbers.X >= 0.5f)
            ?? As<Vector2>(value => value.AsVector4(), numbers => numbers.AsVector2())
            ?? As<Vector3>(value => value.AsVector4(), numbers => numbers.AsVector3())
            ?? As<Vector4>(value => value, numbers => numbers)
            ?? As<Color>(value => value.ToVector4(), Color.From)
            ?? As<Quaternion>(value => value.ToEuler().AsVector4(), numbers => Rotations.Euler(numbers.AsVector3()));

        (Func<Vector4>, Action<Vector4>)? As<T>(Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers)
        {
            if (property.PropertyType != typeof(T)) return null;

            var read = property.GetMethod!.CreateDelegate<Func<T>>(owner);
            var write = property.SetMethod!.CreateDelegate<Action<T>>(owner);
            return (() => toNumbers(read()), numbers => write(fromNumbers(numbers)));
        }
    }
}
