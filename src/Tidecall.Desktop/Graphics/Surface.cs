using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>A picture on the graphics card that can be drawn into. Its rows run from the bottom.</summary>
public sealed unsafe class Surface : IDisposable
{
    public Surface(int width, int height, bool hasDepth = false)
    {
        (Width, Height) = (width, height);
        Framebuffer = Rlgl.LoadFramebuffer();
        TextureId = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        TextureStore.SetSampling(TextureId, Rlgl.TEXTURE_FILTER_LINEAR, repeats: false);
        Rlgl.FramebufferAttach(Framebuffer, TextureId, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (hasDepth)
        {
            var depth = Rlgl.LoadTextureDepth(width, height, true);
            Rlgl.FramebufferAttach(Framebuffer, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        }

        if (!Rlgl.FramebufferComplete(Framebuffer))
            throw new StartFailure($"The graphics driver can't draw into a picture of {width} x {height} pixels.");
    }

    public int Width { get; }

    public int Height { get; }

    public uint Framebuffer { get; }

    public uint TextureId { get; }

    private DrawArea Area => new(Framebuffer, Width, Height);

    /// <summary>What is drawn from now on goes here.</summary>
    public void Bind() => Area.Bind();

    /// <summary>Binds it and clears colour and depth.</summary>
    public void Clear(Core.Color color) => Area.Clear(color);

    /// <param name="target">Null is the window, which must have the same size.</param>
    public void CopyTo(Surface? target) => Area.CopyTo(target?.Area ?? Area with { Framebuffer = 0 });

    /// <summary>Four bytes a pixel, rows from the top, opaque.</summary>
    public byte[] ReadPixels()
    {
        Bind();
        var pixels = Rlgl.ReadScreenPixels(Width, Height);
        var copy = new ReadOnlySpan<byte>(pixels, Width * Height * 4).ToArray();
        Raylib.MemFree(pixels);
        Rlgl.DisableFramebuffer();
        return copy;
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(Framebuffer);
        Rlgl.UnloadTexture(TextureId);
    }
}
