using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>A framebuffer that somebody else owns, and its size.</summary>
internal readonly record struct DrawArea(uint Framebuffer, int Width, int Height)
{
    public void Bind()
    {
        Rlgl.EnableFramebuffer(Framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void Clear(Core.Color color)
    {
        Bind();
        var packed = color.Pack();
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
    }
}
