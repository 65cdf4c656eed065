/*
 * Keeps named shader inputs in three separate dictionaries, for vectors, textures and arrays, each
 * created on its first write through a setter. Floats, ints and colours pass through SetVector and
 * come back through TryGet, so a name holds one vector whatever type wrote it. ShaderValue's
 * implicit conversions let the indexer take a float, colour or vector by the same route.
 */
namespace Tidecall.Engine;

/// <summary>Values that shaders read by name. Numbers and colours are kept as vectors; what was never set reads as the fallback.</summary>
public sealed class ShaderValues : IData
{
    [Authored]
    public Dictionary<string, Vector4>? Vectors { get; set; }

    [Authored]
    public Dictionary<string, Texture>? Textures { get; set; }

    [Authored]
    public Dictionary<string, Vector4[]>? Arrays { get; set; }

    /// <summary>For object initialisers: <c>Values = { ["_Light"] = 0.5f, ["_Color"] = Color.Red }</c>.</summary>
    public ShaderValue this[string name]
    {
        set => SetVector(name, value.Vector);
    }

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    /// <summary>
    /// Stored as a float, so whole numbers beyond 16,777,216 may be rounded: 16,777,217 reads back
    /// as 16,777,216.
    /// </summary>
    public void SetInt(string name, int value) => SetFloat(name, value);

    public void SetColor(string name, Color value) => SetVector(name, value.ToVector4());

    public void SetVector(string name, Vector4 value) => (Vectors ??= [])[name] = value;

    public void SetTexture(string name, Texture? value)
    {
        if (value is null)
            Textures?.Remove(name);
        else
            (Textures ??= [])[name] = value;
    }

    public void SetVectorArray(string name, ReadOnlySpan<Vector4> values) => values.CopyTo(ArrayOf(name, values.Length));

    public void SetFloatArray(string name, ReadOnlySpan<float> values)
    {
        var array = ArrayOf(name, values.Length);
        for (var i = 0; i < values.Length; i++)
            array[i] = new Vector4(values[i], 0, 0, 0);
    }

    public bool TryGet(string name, out Vector4 value)
    {
        // Assigned first because the lookup is skipped while there is no dictionary.
        value = default;
        return Vectors is not null && Vectors.TryGetValue(name, out value);
    }

    public float GetFloat(string name, float fallback = 0) => TryGet(name, out var value) ? value.X : fallback;

    public int GetInt(string name, int fallback = 0) => (int)GetFloat(name, fallback);

    public Color GetColor(string name, Color fallback = default) => TryGet(name, out var value) ? Color.From(value) : fallback;

    public Vector4 GetVector(string name, Vector4 fallback = default) => TryGet(name, out var value) ? value : fallback;

    public Texture? GetTexture(string name) => Textures?.GetValueOrDefault(name);

    /// <summary>
    /// A missing name gives an empty span, since a null array converts to one. Otherwise the span
    /// looks into the stored array, so a later write of the same length shows through it.
    /// </summary>
    public ReadOnlySpan<Vector4> GetArray(string name) => Arrays?.GetValueOrDefault(name);

    public void Clear()
    {
        Vectors?.Clear();
        Textures?.Clear();
        Arrays?.Clear();
    }

    /// <summary>
    /// Arrays are cloned because the array setters overwrite them in place; the textures themselves
    /// stay shared.
    /// </summary>
    public ShaderValues Copy() => new()
    {
        Vectors = Vectors?.ToDictionary(),
        Textures = Textures?.ToDictionary(),
        Arrays = Arrays?.ToDictionary(entry => entry.Key, entry => entry.Value.ToArray()),
    };

    private Vector4[] ArrayOf(string name, int length)
    {
        Arrays ??= [];
        // Reuses the array while the length stays the same, so refilling it allocates nothing;
        // going from 4 values to 5 replaces it.
        return Arrays.TryGetValue(name, out var array) && array.Length == length ? array : Arrays[name] = new Vector4[length];
    }
}

/// <summary>A number, colour or vector on its way into <see cref="ShaderValues"/>.</summary>
public readonly record struct ShaderValue(Vector4 Vector)
{
    public static implicit operator ShaderValue(float value) => new(new Vector4(value, 0, 0, 0));

    public static implicit operator ShaderValue(Color value) => new(value.ToVector4());

    public static implicit operator ShaderValue(Vector4 value) => new(value);
}
