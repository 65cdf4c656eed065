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
    private readonly uint vertexArray, vertexBuffer, indexBuffer;

    public UiRenderer(TextureStore textures)
    {
        this.textures = textures;
        plan = new UiPlan(textures);
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, VerticesPerUpload * sizeof(UiVertex), true);
        Rlgl.SetVertexAttribute(0, 4, Rlgl.FLOAT, false, sizeof(UiVertex), 0);
        Rlgl.SetVertexAttribute(1, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(UiVertex), 16);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.FLOAT, false, sizeof(UiVertex), 20);
        for (var attribute = 0u; attribute < 3; attribute++)
            Rlgl.EnableVertexAttribute(attribute);

        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[VerticesPerUpload / 4 * 6];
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

    public void Draw(Surface target)
    {
        target.Bind();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableScissorTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.ActiveTextureSlot(0);

        var uploaded = -1;
        foreach (ref readonly var draw in plan.Draws)
        {
            SetState(draw, new Vector2(target.Width, target.Height));
            for (var start = draw.Start; start < draw.Start + draw.Count;)
            {
                var (page, offset) = Math.DivRem(start, VerticesPerUpload);
                if (page != uploaded)
                    Upload(uploaded = page);

                var count = Math.Min(draw.Start + draw.Count - start, VerticesPerUpload - offset);
                Rlgl.DrawVertexArrayElements(offset / 4 * 6, count / 4 * 6, null);
                start += count;
            }
        }

        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.EnableColorBlend();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public void Dispose()
    {
        foreach (var shader in shaders.Values)
            shader.Dispose();
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }

    private void SetState(in UiDraw draw, Vector2 screen)
    {
        if (!shaders.TryGetValue(draw.Features, out var shader))
            shader = shaders[draw.Features] = new UiShader(draw.Features);

        if (draw.Texture is not null)
            Rlgl.EnableTexture(textures.Get(draw.Texture).Id);
        shader.Use(screen, draw.Texture, draw.Clip);
        var (min, max) = (Vector2.Round(draw.Clip.Bounds.Min), Vector2.Round(draw.Clip.Bounds.Max));
        Rlgl.Scissor((int)min.X, (int)min.Y, (int)(max.X - min.X), (int)(max.Y - min.Y));
        if (draw.IsOpaque)
            Rlgl.DisableColorBlend();
        else
            Rlgl.EnableColorBlend();
    }

    private void Upload(int page)
    {
        var vertices = plan.Vertices[(page * VerticesPerUpload)..];
        Rlgl.EnableVertexArray(vertexArray);
        fixed (UiVertex* data = vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, data, Math.Min(vertices.Length, VerticesPerUpload) * sizeof(UiVertex), 0);
    }
}
