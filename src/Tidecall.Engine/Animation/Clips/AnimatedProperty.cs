/*
 * Collects in "wanted" what clips ask of one bound property, then blends and writes it once per
 * Write. Drive fills single channels, a later call replacing an earlier one, and Write resets them
 * to the rest value for the next round. BeginFade stores the last written value, from which the
 * following writes glide.
 */
namespace Tidecall.Engine;

/// <summary>One property of one object as four numbers: gathers what the clips ask of it in a frame, and writes the outcome.</summary>
internal sealed class AnimatedProperty
{
    private readonly IDestroyable owner;
    private readonly PropertyAccess access;
    private readonly Vector4 rest;
    private Vector4 wanted, written, fadeStart;
    private int wantedChannels, heldChannels;
    private float fadeLeft, fadeLength;
    private bool mustWrite;

    private AnimatedProperty(IDestroyable owner, PropertyAccess access)
    {
        (this.owner, this.access) = (owner, access);
        rest = wanted = written = access.IsRotation ? Shortest(access.Get(owner)) : access.Get(owner);
    }

    public static AnimatedProperty? Bind(SceneObject root, PropertyTrack track) =>
        OwnerOf(track, root) is { } owner && PropertyAccess.For(owner.GetType(), track.Property) is { } access
            ? new AnimatedProperty(owner, access)
            : null;

    public void Drive(PropertyTrack track, float time)
    {
        for (var i = 0; i < track.Channels.Length; i++)
        {
            if (track.Channels[i] is not { } curve) continue;

            var value = curve.Evaluate(time);
            // Add and Multiply start from the value read at binding, not the present one, so
            // repeated frames don't pile up.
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
        // The old value's share shrinks with the time left: 0.2 s into a 0.5 s fade it is 0.6. The
        // length can't be 0 here, because time is left.
        if (fadeLeft > 0) value += (access.IsRotation ? Shortest(fadeStart - wanted) : fadeStart - wanted) * (fadeLeft / fadeLength);

        var channels = wantedChannels | heldChannels;
        // Once no fade runs, a channel dropped by the clips stays held for one more write, which
        // puts it back to rest. During a fade it stays held until the end.
        heldChannels = fadeLeft > 0 ? channels : wantedChannels;
        (wanted, wantedChannels) = (rest, 0);
        if (channels == 0 || owner.IsDestroyed || (value == written && !mustWrite)) return;

        (written, mustWrite) = (value, false);
        if (!access.IsRotation && channels != 0b1111)
        {
            var present = access.Get(owner);
            // Channels that no clip drives are read afresh, so changes made elsewhere survive.
            // Rotations skip this and are written whole.
            for (var i = 0; i < 4; i++) value[i] = (channels & 1 << i) == 0 ? present[i] : value[i];
        }
        access.Set(owner, value);
    }

    /// <summary>
    /// Brings each angle to within half a turn of 0: 270 becomes -90, and a fade difference of 340
    /// becomes -20.
    /// </summary>
    private static Vector4 Shortest(Vector4 degrees) => degrees - 360 * Vector4.Round(degrees / 360);

    private static IDestroyable? OwnerOf(PropertyTrack track, SceneObject root)
    {
        var target = ClipPath.Find(root, track.Path);
        if (target is null || track.Component.Length == 0) return target;

        foreach (var component in target.ComponentSpan)
        {
            for (var type = component.GetType(); type is not null; type = type.BaseType)
            {
                if (type.Name == track.Component) return component;
            }
        }
        return null;
    }
}
