using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>A corner of a quad in the world, laid out as the graphics card reads it.</summary>
/// <param name="Glyph">For text: where the distance field's shape ends, and how soft that edge is.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct QuadVertex(Vector3 Position, Vector2 Uv, uint Color, Vector2 Glyph = default)
{
    public const int Size = 32;

    /// <summary>Colour times opacity, and as much of the opacity as covers: so paint and light mix in one batch.</summary>
    public static uint Paint(Color color, float light) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A * (1 - light)).Pack();
}

/// <summary>One end of a piece of ribbon: its middle, half its width as a vector, and how far along its picture it lies.</summary>
public readonly record struct RibbonEnd(Vector3 Position, Vector3 Side, uint Paint, float Along);

/// <summary>Quads that are drawn in one call, four corners each.</summary>
public sealed class QuadList(int capacity = 0)
{
    /// <summary>As many as 16-bit indices reach; further quads are dropped.</summary>
    public const int MaxQuads = 16384;

    private readonly List<QuadVertex> vertices = new(capacity * 4);

    public int Count => vertices.Count / 4;

    public ReadOnlySpan<QuadVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public void Clear() => vertices.Clear();

    public void Add(in QuadVertex a, in QuadVertex b, in QuadVertex c, in QuadVertex d)
    {
        if (Count < MaxQuads)
            vertices.AddRange(a, b, c, d);
    }

    /// <param name="uv">Left, top, right, bottom.</param>
    public void Add(Vector3 center, Vector3 right, Vector3 up, Vector4 uv, uint color) => Add(
        new QuadVertex(center - right + up, new Vector2(uv.X, uv.Y), color),
        new QuadVertex(center + right + up, new Vector2(uv.Z, uv.Y), color),
        new QuadVertex(center + right - up, new Vector2(uv.Z, uv.W), color),
        new QuadVertex(center - right - up, new Vector2(uv.X, uv.W), color));
}
