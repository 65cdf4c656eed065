/*
 * Binds, clears and copies a framebuffer by its id through raylib's rlgl layer, changing the
 * global binding each time and never freeing the framebuffer.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>A framebuffer that somebody else owns, and its size.</summary>
internal readonly partial record struct DrawArea(uint Framebuffer, int Width, int Height)
{
    private const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    private const int ColorBit = 0x4000;

    public void Bind()
    {
        Rlgl.EnableFramebuffer(Framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void Clear(Core.Color color)
    {
        Bind();
        // Red is in the lowest byte and alpha in the highest: 0xFFC8AD6F clears to red 0x6F, green
        // 0xAD, blue 0xC8, alpha 0xFF.
        var packed = color.Pack();
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
    }

    public void CopyTo(DrawArea target)
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, Framebuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, target.Framebuffer);
        Blit(0, 0, Width, Height, 0, 0, target.Width, target.Height, ColorBit);
        // Leaves the window's framebuffer bound, so whoever goes on drawing into a picture must
        // bind it again.
        Rlgl.DisableFramebuffer();
    }

    /// <summary>The binding declares this function without its parameters.</summary>
    [LibraryImport(Raylib.NativeLibName, EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int buffers);
}
