/*
 * Binds clips to one object tree and passes their sampled values on to the bound properties.
 * Sample only gathers values, so Write must follow the frame's samples to make them visible.
 * Tracks that name the same property share one AnimatedProperty across clips, which is what lets
 * one clip overrule another or fade into it. Fire is separate from this and calls methods on
 * components at once.
 */
using System.Buffers;
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Engine;

/// <summary>Plays clips on one object tree. A clip is bound when it is first used; after that, posing allocates nothing.</summary>
internal sealed class ClipMixer(SceneObject root)
{
    /// <summary>
    /// Shared by all mixers. A null is stored too, so a class without the method isn't searched
    /// again at every event.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), Action<Component, string?>?> Receivers = new();

    private readonly Dictionary<AnimationClip, AnimatedProperty?[]> bindings = [];
    private readonly Dictionary<(string Path, string Component, string Property), AnimatedProperty?> known = [];
    private readonly List<AnimatedProperty> properties = [];

    /// <summary>Asks for the clip's values at a time; a later call overrules an earlier one until <see cref="Write"/>.</summary>
    public void Sample(AnimationClip? clip, float time)
    {
        if (clip is null) return;

        var bound = Bind(clip);
        for (var i = 0; i < bound.Length; i++) bound[i]?.Drive(clip.Tracks[i], time);
    }

    public void BeginFade(AnimationClip? clip, float seconds)
    {
        if (clip is null) return;
        foreach (var property in Bind(clip)) property?.BeginFade(seconds);
    }

    public void Write(float step)
    {
        // Covers properties of clips no longer sampled as well, since those must still return to
        // rest.
        for (var i = 0; i < properties.Count; i++) properties[i].Write(step);
    }

    public void Fire(ClipEvent call)
    {
        if (ClipPath.Find(root, call.Path) is not { } target) return;

        // A receiver may add and remove components.
        var count = target.ComponentSpan.Length;
        // The rented array may be longer than asked for, so the loop is cut to count.
        var components = ArrayPool<Component>.Shared.Rent(count);
        target.ComponentSpan.CopyTo(components);
        foreach (var component in components.AsSpan(0, count))
        {
            // A receiver that throws is logged, and the components after it still get the call.
            try
            {
                Receivers.GetOrAdd((component.GetType(), call.Function), FindReceiver)?.Invoke(component, call.Text);
            }
            catch (Exception failure)
            {
                PlatformLog.Exception(failure, component);
            }
        }
        ArrayPool<Component>.Shared.Return(components, clearArray: true);
    }

    private static Action<Component, string?>? FindReceiver((Type Type, string Function) wanted)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        // The overload that takes a string wins over the one without parameters.
        var withText = wanted.Type.GetMethod(wanted.Function, flags, [typeof(string)]);
        if ((withText ?? wanted.Type.GetMethod(wanted.Function, flags, [])) is not { } method) return null;

        var invoker = MethodInvoker.Create(method);
        return withText is null ? (component, _) => invoker.Invoke(component) : (component, text) => invoker.Invoke(component, text);
    }

    private AnimatedProperty?[] Bind(AnimationClip clip)
    {
        if (!bindings.TryGetValue(clip, out var bound)) bindings[clip] = bound = Array.ConvertAll(clip.Tracks, Bind);
        return bound;
    }

    private AnimatedProperty? Bind(PropertyTrack track)
    {
        // The mode isn't part of the key, because Drive reads it from the track each time. A
        // failed binding is remembered as null, so this mixer won't find an object added later
        // under the same key.
        var key = (track.Path, track.Component, track.Property);
        if (known.TryGetValue(key, out var property)) return property;

        known[key] = property = AnimatedProperty.Bind(root, track);
        if (property is not null) properties.Add(property);
        return property;
    }
}
