using System.Linq.Expressions;

namespace Tidecall.Content;

/// <summary>
/// Writes a clip as keys (time first) on objects named as <see cref="ClipPath"/> says. It is as long as its last key or event.
/// <code>
/// new ClipBuilder("Show").Eased(Ease.OutBack).Scale("Banner", (0, 0), (0.3f, 1)).Call(0.3f, "OnShown")
/// </code>
/// </summary>
public sealed class ClipBuilder(string name, float length = 0)
{
    public const string Dispatch = "DispatchEvent";

    private const int SamplesOfAnEase = 20;

    private readonly List<PropertyTrack> tracks = [];
    private readonly List<ClipEvent> events = [];
    private Func<(float Time, float Value)[], Curve> connect = Curve.Smooth;
    private bool isLooping;

    public string Name => name;

    public float Length { get; private set; } = length;

    public static implicit operator AnimationClip(ClipBuilder builder) => builder.Build();

    public ClipBuilder Looping()
    {
        isLooping = true;
        return this;
    }

    /// <summary>The tracks that follow flow through their keys, as they do at first.</summary>
    public ClipBuilder Smooth()
    {
        connect = Curve.Smooth;
        return this;
    }

    /// <summary>The tracks that follow go from each key to the next with this ease.</summary>
    public ClipBuilder Eased(Ease ease)
    {
        connect = ease == Ease.Linear
            ? Curve.Linear
            : keys => Curve.Linear([keys[0], .. keys.Zip(keys.Skip(1), Between).SelectMany(x => x)]);
        return this;

        IEnumerable<(float, float)> Between((float Time, float Value) from, (float Time, float Value) to) =>
            from.Value == to.Value
                ? [to]
                : Enumerable.Range(1, SamplesOfAnEase).Select(step => step / (float)SamplesOfAnEase)
                    .Select(t => (float.Lerp(from.Time, to.Time, t), float.Lerp(from.Value, to.Value, ease.Evaluate(t))));
    }

    /// <summary>Shifts an object from where it was authored.</summary>
    public ClipBuilder Move(string path, params (float Time, float X, float Y, float Z)[] keys) =>
        Add(path, "", nameof(SceneObject.LocalPosition), TrackMode.Add, Channels(keys));

    /// <summary>Shifts a rectangle from where it was authored.</summary>
    public ClipBuilder Slide(string path, params (float Time, float X, float Y)[] keys) =>
        Add(path, "", nameof(UiRect.AnchoredPosition), TrackMode.Add, Channels(keys));

    /// <summary>Adds degrees to the authored angles.</summary>
    public ClipBuilder Turn(string path, params (float Time, float X, float Y, float Z)[] keys) =>
        Add(path, "", nameof(SceneObject.LocalRotation), TrackMode.Add, Channels(keys));

    /// <summary>Turns about z alone, as flat things do.</summary>
    public ClipBuilder Roll(string path, params (float Time, float Degrees)[] keys) =>
        Add(path, "", nameof(SceneObject.LocalRotation), TrackMode.Add, [null, null, connect(keys)]);

    /// <summary>Multiplies the authored scale.</summary>
    public ClipBuilder Scale(string path, params (float Time, float Factor)[] keys) =>
        Stretch(path, [.. keys.Select(key => (key.Time, key.Factor, key.Factor, key.Factor))]);

    public ClipBuilder Stretch(string path, params (float Time, float X, float Y, float Z)[] keys) =>
        Add(path, "", nameof(SceneObject.LocalScale), TrackMode.Multiply, Channels(keys));

    /// <summary>Switches an object on and off. Before the first key it is as that key says.</summary>
    public ClipBuilder Switch(string path, params (float Time, bool Active)[] keys) => Flag<SceneObject>(path, x => x.Active, keys);

    /// <summary>The object is active only between these times.</summary>
    public ClipBuilder Show(string path, float from, float until = float.PositiveInfinity)
    {
        (float, bool)[] before = from > 0 ? [(0, false)] : [], after = float.IsFinite(until) ? [(until, false)] : [];
        return Switch(path, [.. before, (from, true), .. after]);
    }

    /// <summary>Drives a float or int property of a component, or of the object itself.</summary>
    public ClipBuilder Value<T>(string path, Expression<Func<T, float>> property, params (float Time, float Value)[] keys) =>
        Add(path, property, [connect(keys)]);

    public ClipBuilder Value<T>(string path, Expression<Func<T, float>> property, Curve curve) => Add(path, property, [curve]);

    public ClipBuilder Flag<T>(string path, Expression<Func<T, bool>> property, params (float Time, bool Value)[] keys) =>
        Add(path, property, [Curve.Steps([.. keys.Select(key => (key.Time, key.Value ? 1f : 0))])]);

    public ClipBuilder Vector<T>(string path, Expression<Func<T, Vector2>> property, params (float Time, float X, float Y)[] keys) =>
        Add(path, property, Channels(keys));

    public ClipBuilder Vector<T>(
        string path, Expression<Func<T, Vector3>> property, params (float Time, float X, float Y, float Z)[] keys) =>
        Add(path, property, Channels(keys));

    public ClipBuilder Tint<T>(string path, Expression<Func<T, Color>> property, params (float Time, Color Color)[] keys) =>
        Add(path, property, Channels(keys));

    /// <summary>Drives a colour's alpha and leaves the rest of it alone.</summary>
    public ClipBuilder Alpha<T>(string path, Expression<Func<T, Color>> property, params (float Time, float Alpha)[] keys) =>
        Add(path, property, [null, null, null, connect(keys)]);

    /// <summary>Drives a number that the shader of the object's renderer reads.</summary>
    public ClipBuilder Shader(string path, string value, params (float Time, float Value)[] keys) =>
        AddShader(path, value, [connect(keys)]);

    public ClipBuilder Shader(string path, string value, params (float Time, Color Color)[] keys) => AddShader(path, value, Channels(keys));

    /// <summary>Fades an unlit mesh by the alpha of its tint.</summary>
    public ClipBuilder Opacity(string path, params (float Time, float Alpha)[] keys) =>
        AddShader(path, Shaders.Tint, [null, null, null, connect(keys)]);

    /// <summary>Sends a named event, which animation listeners can await.</summary>
    public ClipBuilder Event(float time, string eventName) => Call(time, Dispatch, eventName);

    /// <summary>Calls a method of a component on the animated object, or on the one with this path.</summary>
    public ClipBuilder Call(float time, string method, string? text = null, string path = "")
    {
        events.Add(new ClipEvent { Time = time, Function = method, Text = text, Path = path });
        return Until(time);
    }

    /// <summary>Makes the clip at least this long.</summary>
    public ClipBuilder Until(float time)
    {
        Length = MathF.Max(Length, time);
        return this;
    }

    /// <summary>Drops the tracks of objects that this tree lacks: for one set of moves shared by figures with different parts.</summary>
    public ClipBuilder FittedTo(SceneObject root)
    {
        tracks.RemoveAll(track => ClipPath.Find(root, track.Path) is null);
        return this;
    }

    public AnimationClip Build() => new()
    {
        Name = name, Length = Length, IsLooping = isLooping, Tracks = [.. tracks], Events = [.. events.OrderBy(call => call.Time)],
    };

    private Curve?[] Channels((float Time, float X, float Y)[] keys) =>
        Channels(2, [.. keys.Select(key => (key.Time, new Vector4(key.X, key.Y, 0, 0)))]);

    private Curve?[] Channels((float Time, float X, float Y, float Z)[] keys) =>
        Channels(3, [.. keys.Select(key => (key.Time, new Vector4(key.X, key.Y, key.Z, 0)))]);

    private Curve?[] Channels((float Time, Color Color)[] keys) => Channels(4, [.. keys.Select(key => (key.Time, key.Color.ToVector4()))]);

    private Curve?[] Channels(int count, (float Time, Vector4 Value)[] keys)
    {
        Until(keys[^1].Time);
        return [.. Enumerable.Range(0, count).Select(channel => keys.All(key => key.Value[channel] == keys[0].Value[channel])
            ? Curve.Constant(keys[0].Value[channel])
            : connect([.. keys.Select(key => (key.Time, key.Value[channel]))]))];
    }

    private ClipBuilder Add<T, TValue>(string path, Expression<Func<T, TValue>> property, Curve?[] channels)
    {
        var member = (MemberExpression)(property.Body is UnaryExpression conversion ? conversion.Operand : property.Body);
        return Add(path, typeof(T).IsAssignableTo(typeof(SceneObject)) ? "" : typeof(T).Name, member.Member.Name, TrackMode.Set, channels);
    }

    private ClipBuilder AddShader(string path, string value, Curve?[] channels) =>
        Add(path, nameof(Renderer), PropertyTrack.ShaderValuePrefix + value, TrackMode.Set, channels);

    /// <summary>A later track of the same property overrules the earlier one.</summary>
    private ClipBuilder Add(string path, string component, string property, TrackMode mode, Curve?[] channels)
    {
        tracks.Add(new PropertyTrack { Path = path, Component = component, Property = property, Mode = mode, Channels = channels });
        return Until(channels.Max(curve => curve?.Duration ?? 0));
    }
}
