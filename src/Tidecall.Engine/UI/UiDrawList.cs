using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>
/// What is left visible, in pixels: whatever lies inside both <paramref name="Bounds"/> and the rounded <paramref name="Shape"/>.
/// With a <paramref name="Radius"/> of 0 the bounds say it all.
/// </summary>
public readonly record struct UiClip(Rect Bounds, Rect Shape, float Radius);

/// <summary>Quads for one draw call. Vertices with an <see cref="UiVertex.Edge"/> read the glyphs, the others the picture.</summary>
/// <param name="Picture">Null is plain white.</param>
public readonly record struct UiBatch(Texture? Picture, Texture? Glyphs, UiClip Clip, int Start, int Count);

/// <summary>The whole interface as quads in pixels, back to front. The window keeps one and fills it every frame.</summary>
public sealed class UiDrawList
{
    // Room for the fullest fight, so that it does not grow in the middle of one.
    /// <summary>What a fight's HUD needs at its busiest; there is room for it from the start.</summary>
    public const int UsualVertices = 8192, UsualBatches = 256;

    private readonly List<UiVertex> vertices = new(UsualVertices);
    private readonly List<UiBatch> batches = new(UsualBatches);
    private UiSystem system = null!;
    private bool batchHasPicture;

    public ReadOnlySpan<UiVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<UiBatch> Batches => CollectionsMarshal.AsSpan(batches);

    public void Collect()
    {
        vertices.Clear();
        batches.Clear();
        var window = new Rect(Vector2.Zero, Device.Current.ScreenSize);
        system = UiSystem.Current;
        foreach (var canvas in system.Canvases)
            Visit(canvas.Object, new State(1, 0, new UiClip(window, window, 0), Matrix3x2.Identity, null));
    }

    private void Visit(SceneObject item, State state)
    {
        if (!Layout.TakesPart(item) || (item != state.Echoed && system.IsLifted(item)))
            return;

        var parts = new UiParts(item);
        if (parts.Group is { } group)
            state = state with { Alpha = state.Alpha * group.Alpha, Grey = Math.Max(state.Grey, group.Grey) };
        if (state.Alpha <= 0 || parts.Canvas is { Enabled: false })
            return;

        if (parts.Graphic is { } graphic)
            Add(graphic, state);
        if (parts.Echo is { } echo && echo.Source.Exists() && state.Echoed == null)
            Visit(echo.Source, state with { Shift = echo.Shift, Echoed = echo.Source });
        if (parts.Mask is { } mask)
            state = state with { Clip = mask.Narrow(state.Clip, state.Shift) };
        if (state.Clip.Bounds.IsEmpty)
            return;

        foreach (var child in item.ChildSpan)
            Visit(child, state);
    }

    private void Add(Graphic graphic, in State state)
    {
        var tint = graphic.Color.WithAlpha(graphic.Color.A * state.Alpha);
        if (tint.A <= 0 || graphic.Mesh.QuadCount == 0)
            return;

        var toScreen = graphic.UiRect.ToScreen() * state.Shift;
        if (!graphic.MeshBounds.Transformed(toScreen).Overlaps(state.Clip.Bounds))
            return;

        var packed = tint.Pack();
        var grey = Math.Max(state.Grey, graphic.Grey);
        foreach (var run in graphic.Mesh.Runs)
        {
            if (run.Count == 0)
                continue;

            Extend(run, state.Clip);
            var start = vertices.Count;
            vertices.AddRange(graphic.Mesh.Vertices.Slice(run.Start, run.Count));
            foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[start..])
            {
                vertex.Position = Vector2.Transform(vertex.Position, toScreen);
                vertex.Color = Multiply(vertex.Color, graphic.TintsMesh ? packed : packed | 0xFFFFFF);
                vertex.Grey = grey;
                vertex.Additive = graphic.IsAdditive ? 1 : 0;
                if (graphic.Material is { } material)
                    Apply(material.Values, ref vertex);
            }
        }
    }

    private static void Apply(ShaderValues values, ref UiVertex vertex)
    {
        var (tiling, offset) = (values.GetVector("_Tiling", Vector4.One), values.GetVector("_Offset"));
        vertex.Uv = new Vector2(vertex.Uv.X * tiling.X + offset.X, 1 - ((1 - vertex.Uv.Y) * tiling.Y + offset.Y));
        vertex.Additive = Math.Max(vertex.Additive, MathF.Sin(Math.Clamp(values.GetFloat("_T"), 0, 1) * MathF.PI));
    }

    private void Extend(in UiMesh.Run run, in UiClip clip)
    {
        if (batches.Count == 0 || !Fits(batches[^1], run, clip))
        {
            batches.Add(new UiBatch(null, null, clip, vertices.Count, 0));
            batchHasPicture = false;
        }

        var batch = batches[^1] with { Count = batches[^1].Count + run.Count };
        batches[^1] = run.IsGlyphs ? batch with { Glyphs = run.Texture } : batch with { Picture = run.Texture };
        batchHasPicture |= !run.IsGlyphs;
    }

    private bool Fits(in UiBatch batch, in UiMesh.Run run, in UiClip clip) => batch.Clip == clip
        && (run.IsGlyphs ? batch.Glyphs == null || batch.Glyphs == run.Texture : !batchHasPicture || batch.Picture == run.Texture);

    private static uint Multiply(uint color, uint tint)
    {
        if (tint == uint.MaxValue)
            return color;

        uint product = 0;
        for (var shift = 0; shift < 32; shift += 8)
            product |= ((color >> shift & 255) * (tint >> shift & 255) + 127) / 255 << shift;
        return product;
    }

    /// <summary>What an object inherits from those above it.</summary>
    private readonly record struct State(float Alpha, float Grey, UiClip Clip, Matrix3x2 Shift, SceneObject? Echoed);
}
