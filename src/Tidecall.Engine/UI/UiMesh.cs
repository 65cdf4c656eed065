using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>The quads of one graphic. Each has four vertices, clockwise from the lower left; a triangle repeats its last one.</summary>
public sealed class UiMesh
{
    private readonly List<UiVertex> vertices = [];
    private readonly List<Run> runs = [];

    public Span<UiVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(runs);

    public int QuadCount => vertices.Count / 4;

    public void Clear()
    {
        vertices.Clear();
        runs.Clear();
    }

    /// <summary>Makes room for so many quads in all.</summary>
    public void Reserve(int quads) => vertices.EnsureCapacity(quads * 4);

    /// <summary>The following quads show this picture; null is plain white.</summary>
    public void UsePicture(Texture? texture) => Use(texture, false);

    /// <summary>The following quads are glyphs of this distance field.</summary>
    public void UseGlyphs(Texture texture) => Use(texture, true);

    public void AddQuad(in UiVertex lowerLeft, in UiVertex upperLeft, in UiVertex upperRight, in UiVertex lowerRight)
    {
        if (runs.Count == 0)
            runs.Add(new Run(null, false, 0, 0));

        vertices.AddRange(lowerLeft, upperLeft, upperRight, lowerRight);
        runs[^1] = runs[^1] with { Count = runs[^1].Count + 4 };
    }

    /// <param name="uv">Left, top, right, bottom, as in <see cref="Sprite.Uv"/>.</param>
    public void AddQuad(Vector2 min, Vector2 max, Vector4 uv, Color color)
    {
        var packed = color.Pack();
        AddQuad(
            new UiVertex(min, new Vector2(uv.X, uv.W), packed),
            new UiVertex(new Vector2(min.X, max.Y), new Vector2(uv.X, uv.Y), packed),
            new UiVertex(max, new Vector2(uv.Z, uv.Y), packed),
            new UiVertex(new Vector2(max.X, min.Y), new Vector2(uv.Z, uv.W), packed));
    }

    private void Use(Texture? texture, bool isGlyphs)
    {
        if (runs.Count == 0 || runs[^1].Texture != texture || runs[^1].IsGlyphs != isGlyphs)
            runs.Add(new Run(texture, isGlyphs, vertices.Count, 0));
    }

    /// <summary>Vertices that follow each other and share a texture.</summary>
    public readonly record struct Run(Texture? Texture, bool IsGlyphs, int Start, int Count);
}
