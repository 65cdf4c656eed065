namespace Tidecall.Engine;

/// <summary>Properties of an object tree over time, and the calls made on the way. Animators and timelines both play these.</summary>
public sealed class AnimationClip : Asset
{
    public float Length { get; init; }

    public bool IsLooping { get; init; }

    public PropertyTrack[] Tracks { get; init; } = [];

    /// <summary>In order of time.</summary>
    public ClipEvent[] Events { get; init; } = [];

    /// <summary>What the clip would drive or call but can't find below this object. Playing passes over such things in silence.</summary>
    public IEnumerable<string> MissingIn(SceneObject root) =>
        Tracks.Where(track => AnimatedProperty.Bind(root, track) is null).Select(track => track.ToString())
            .Concat(Events.Where(call => ClipPath.Find(root, call.Path) is null).Select(call => call.Path));
}

/// <summary>How a track's value meets the value that the property had before any clip touched it.</summary>
public enum TrackMode { Set, Add, Multiply }

/// <summary>Drives one float, int, bool, vector, colour or rotation (as Euler angles), a curve for each of its numbers.</summary>
public sealed class PropertyTrack : IData
{
    /// <summary>With this before it, the property of a renderer is the name of one of its own shader values.</summary>
    public const string ShaderValuePrefix = "Values.";

    /// <summary>See <see cref="ClipPath"/>.</summary>
    public string Path { get; init; } = "";

    /// <summary>The name of the component's class or of one of its bases; empty for a property of the object itself.</summary>
    public string Component { get; init; } = "";

    public string Property { get; init; } = "";

    public TrackMode Mode { get; init; }

    /// <summary>For x, y, z, w or red, green, blue, alpha. A number without a curve is left to others.</summary>
    public Curve?[] Channels { get; init; } = [];

    public override string ToString() => $"{Path}:{Component}.{Property}";
}

/// <summary>Calls the method of this name, which takes a text or nothing, on every component of the object that has one.</summary>
public sealed class ClipEvent : IData
{
    public float Time { get; init; }

    public string Path { get; init; } = "";

    public string Function { get; init; } = "";

    public string? Text { get; init; }
}
