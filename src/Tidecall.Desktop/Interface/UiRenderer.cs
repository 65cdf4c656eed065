/*
 * Collects the canvases into a plan, finds the part of the target that has to change, and issues
 * the plan's draws through raylib's OpenGL layer. Prepare comes before the public Draw, which
 * takes its quads and CoversWindow from the plan made there. Rehearse goes through the same
 * private Draw with a quad of its own, so its shaders land in the cache that real frames use. Both
 * share one vertex array, a vertex buffer that is refilled in pages, and a fixed index buffer.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Draws the engine's canvases.</summary>
public sealed unsafe class UiRenderer : IDisposable
{
    /// <summary>As many as indices of 16 bits reach.</summary>
    private const int VerticesPerUpload = 65536;

    private readonly UiDrawList list = new();
    private readonly Dictionary<UiFeatures, UiShader> shaders = [];
    private readonly TextureStore textures;
    private readonly UiPlan plan;
    private readonly UiChanges changes;
    private readonly uint vertexArray, vertexBuffer, indexBuffer;
    private Queue<UiDraw>? unrehearsed;
    private Surface? shownOn;

    public UiRenderer(TextureStore textures)
    {
        this.textures = textures;
        (plan, changes) = (new UiPlan(textures), new UiChanges(textures));
        // The vertex array records the attributes and the index buffer that are set up while it is
        // enabled, so all of that happens before it is disabled again. Enabling it in Upload
        // brings everything back.
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, VerticesPerUpload * sizeof(UiVertex), true);
        // Offsets must follow the layout of UiVertex, and attribute numbers the locations in
        // UiShader: position and uv in bytes 0 to 15, the colour in 16 to 19, scaled to 0 to 1,
        // and four more floats from 20 on.
        Rlgl.SetVertexAttribute(0, 4, Rlgl.FLOAT, false, sizeof(UiVertex), 0);
        Rlgl.SetVertexAttribute(1, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(UiVertex), 16);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.FLOAT, false, sizeof(UiVertex), 20);
        for (var attribute = 0u; attribute < 3; attribute++)
            Rlgl.EnableVertexAttribute(attribute);

        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[VerticesPerUpload / 4 * 6];
        // Each quad becomes two triangles. Index 7 belongs to quad 1 and gets 1 * 4 + 1 = 5. The
        // last quad ends at vertex 65535, the largest ushort.
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        fixed (ushort* data = indices)
            indexBuffer = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Whether what was prepared hides everything behind it.</summary>
    public bool CoversWindow => plan.CoversWindow;

    public int DrawCalls => plan.Draws.Length;

    public void Prepare(Vector2 window)
    {
        list.Collect();
        plan.Make(list, window);
    }

    /// <summary>What hides everything behind it is drawn only where it differs from the target's last picture.</summary>
    public void Draw(Surface target)
    {
        // The remembered vertices describe one surface only, and without a cover the background
        // may have changed. Forgetting the draws is enough to force a whole picture, as a covering
        // plan has at least one draw.
        if (!CoversWindow || target != shownOn)
            Forget();
        var window = new Rect(0, 0, target.Width, target.Height);
        var part = CoversWindow ? changes.Find(plan.Draws, plan.Vertices, window) : window;
        shownOn = target;
        Draw(target, plan.Draws, plan.Vertices, part);
    }

    /// <summary>To be called when something else has drawn into the target.</summary>
    public void Forget() => changes.Forget();

    /// <summary>Draws a speck in the next of the ways that there are. False when all have had their turn.</summary>
    public bool Rehearse(Surface target)
    {
        // The ways are listed at the first call, so kinds of texture that turn up later aren't
        // rehearsed.
        unrehearsed ??= new(WaysToDraw());
        if (!unrehearsed.TryDequeue(out var draw))
            return false;

        Vector2[] corners = [Vector2.Zero, Vector2.UnitY, Vector2.One, Vector2.UnitX];
        Draw(target, [draw], Array.ConvertAll(corners, corner => new UiVertex(corner, corner, 0)), draw.Clip.Bounds);
        return true;
    }

    public void Dispose()
    {
        foreach (var shader in shaders.Values)
            shader.Dispose();
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }

    private void Draw(Surface target, ReadOnlySpan<UiDraw> draws, ReadOnlySpan<UiVertex> vertices, Rect part)
    {
        target.Bind();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableScissorTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        // The shaders' sampler is never set and so reads slot 0, which is where SetState must bind
        // the texture.
        Rlgl.ActiveTextureSlot(0);

        // The buffer still holds another call's vertices, so the first visible draw has to upload
        // its page, even page 0.
        var uploaded = -1;
        foreach (ref readonly var draw in draws)
        {
            var visible = draw.Clip.Bounds.Intersect(part);
            if (visible.IsEmpty)
                continue;

            SetState(draw, new Vector2(target.Width, target.Height), visible);
            for (var start = draw.Start; start < draw.Start + draw.Count;)
            {
                // A draw may cross pages: 16 vertices from 65528 become 8 at the end of page 0 and
                // 8 at the start of page 1. No quad is split, since a page holds a multiple of
                // four.
                var (page, offset) = Math.DivRem(start, VerticesPerUpload);
                if (page != uploaded)
                    Upload(vertices[((uploaded = page) * VerticesPerUpload)..]);

                var count = Math.Min(draw.Start + draw.Count - start, VerticesPerUpload - offset);
                Rlgl.DrawVertexArrayElements(offset / 4 * 6, count / 4 * 6, null);
                start += count;
            }
        }

        // Hands raylib back a state with culling and ordinary alpha blending, for whatever draws
        // next.
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.EnableColorBlend();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>
    /// A grey texture is rehearsed as letters, in four ways. No texture, or a coloured one, has
    /// five: the four extras blended, and the plain one opaque as well.
    /// </summary>
    private IEnumerable<UiDraw> WaysToDraw() =>
        from texture in textures.OneOfEachKind().Prepend(null)
        let source = texture is null ? UiFeatures.None : textures.Get(texture).IsGrey ? UiFeatures.Glyphs : UiFeatures.Picture
        from extras in new[] { UiFeatures.None, UiFeatures.Grey, UiFeatures.RoundedClip, UiFeatures.Grey | UiFeatures.RoundedClip }
        from isOpaque in new[] { false, true }
        where !isOpaque || (extras == UiFeatures.None && source != UiFeatures.Glyphs)
        select new UiDraw(source | extras, texture, new UiClip { Bounds = new Rect(0, 0, 1, 1) }, isOpaque, Start: 0, Count: 4);

    private void SetState(in UiDraw draw, Vector2 screen, Rect visible)
    {
        // Compiled at first use, which would hold up a frame if Rehearse hadn't met the
        // combination before.
        if (!shaders.TryGetValue(draw.Features, out var shader))
            shader = shaders[draw.Features] = new UiShader(draw.Features);

        if (draw.Texture is not null)
            Rlgl.EnableTexture(textures.Get(draw.Texture).Id);
        shader.Use(screen, draw.Texture, draw.Clip);
        // Both edges are rounded, not the size, so that neighbouring clips meet: 10.4 to 20.6
        // becomes 10 to 21. No flip is needed, because the vertex shader also puts y = 0 at
        // OpenGL's first row.
        var (min, max) = (Vector2.Round(visible.Min), Vector2.Round(visible.Max));
        Rlgl.Scissor((int)min.X, (int)min.Y, (int)(max.X - min.X), (int)(max.Y - min.Y));
        if (draw.IsOpaque)
            Rlgl.DisableColorBlend();
        else
            Rlgl.EnableColorBlend();
    }

    private void Upload(ReadOnlySpan<UiVertex> vertices)
    {
        Rlgl.EnableVertexArray(vertexArray);
        fixed (UiVertex* data = vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, data, Math.Min(vertices.Length, VerticesPerUpload) * sizeof(UiVertex), 0);
    }
}
