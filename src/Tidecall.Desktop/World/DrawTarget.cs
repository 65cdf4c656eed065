/*
 * Owns one colour texture and up to two framebuffers that draw into it. The constructor makes the
 * texture and a framebuffer without depth. The other one, with a depth buffer of the same size, is
 * made when Scene is first read, so targets used just for flat passes don't pay for it. Both show
 * the same picture, because they share Color.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

internal enum DepthKind
{
    None,

    /// <summary>Faster, but no shader can read it.</summary>
    Hidden,
    Readable,
}

/// <summary>A texture to draw into.</summary>
internal sealed unsafe class DrawTarget : IDisposable
{
    private readonly PixelFormat format;
    private readonly DepthKind depth;
    private readonly uint colorOnly;
    private uint withDepth;

    /// <summary>
    /// Sizes below 1 are raised to 1, so that dividing a small picture down to 0 still gives a
    /// texture.
    /// </summary>
    public DrawTarget(PassTexture description, DepthKind depth)
    {
        (Width, Height) = (Math.Max(1, description.Width), Math.Max(1, description.Height));
        format = description.Format switch
        {
            PassFormat.FloatColor => PixelFormat.UncompressedR16G16B16A16,
            PassFormat.Half => PixelFormat.UncompressedR16,
            PassFormat.Float => PixelFormat.UncompressedR32,
            _ => PixelFormat.UncompressedR8G8B8A8,
        };
        Color = Rlgl.LoadTexture(null, Width, Height, format, 1);
        // The smaller levels must exist before a mip filter is set, as a texture that lacks them
        // can't be sampled with it.
        if (description.MipCount > 1)
            GenerateMips();
        TextureStore.SetSampling(
            Color, description.MipCount > 1 ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR, repeats: false);

        colorOnly = MakeFramebuffer();
        this.depth = depth;
    }

    public int Width { get; }

    public int Height { get; }

    public uint Color { get; }

    /// <summary>
    /// Zero until Scene is first read. With Hidden it names a renderbuffer, which can't be bound as
    /// a texture.
    /// </summary>
    public uint Depth { get; private set; }

    public Vector2 Texel => Vector2.One / new Vector2(Width, Height);

    /// <summary>For drawing models. The depth is made at the first call.</summary>
    public DrawArea Scene => new(withDepth != 0 || depth == DepthKind.None ? withDepth : AddDepth(), Width, Height);

    /// <summary>For passes over the picture, which may read the depth meanwhile.</summary>
    public DrawArea Flat => new(colorOnly, Width, Height);

    public void GenerateMips()
    {
        var levels = 1;
        Rlgl.GenTextureMipmaps(Color, Width, Height, format, &levels);
    }

    public void Dispose()
    {
        // A framebuffer takes its depth with it.
        if (withDepth != 0)
            Rlgl.UnloadFramebuffer(withDepth);
        Rlgl.UnloadFramebuffer(colorOnly);
        Rlgl.UnloadTexture(Color);
    }

    private uint AddDepth()
    {
        withDepth = MakeFramebuffer();
        Depth = Rlgl.LoadTextureDepth(Width, Height, depth == DepthKind.Hidden);
        // The kind must match what LoadTextureDepth has just made, a renderbuffer or a texture.
        var kind = depth == DepthKind.Hidden ? FramebufferAttachTextureType.Renderbuffer : FramebufferAttachTextureType.Texture2D;
        Rlgl.FramebufferAttach(withDepth, Depth, FramebufferAttachType.Depth, kind, 0);
        return withDepth;
    }

    private uint MakeFramebuffer()
    {
        var framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(framebuffer, Color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        return framebuffer;
    }
}
