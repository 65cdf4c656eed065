/*
 * Converts between PNG files and plain pixel arrays, with raylib coding in memory and .NET reading
 * and writing the files, so that file errors arrive as exceptions.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Pictures on disk, as four bytes a pixel with rows from the top.</summary>
public static unsafe class PngFile
{
    private const PixelFormat Rgba = PixelFormat.UncompressedR8G8B8A8;

    public static void Save(string path, byte[] pixels, int width, int height)
    {
        // The full path gives even a bare file name a folder.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        fixed (byte* data = pixels, type = ".png"u8)
        {
            // The image only borrows the pinned array, which must hold width * height * 4 bytes;
            // just the encoded result is raylib's to free.
            var image = new Raylib_cs.Image { Data = data, Width = width, Height = height, Mipmaps = 1, Format = Rgba };
            int length;
            var png = Raylib.ExportImageToMemory(image, (sbyte*)type, &length);
            File.WriteAllBytes(path, new ReadOnlySpan<byte>(png, length));
            Raylib.MemFree(png);
        }
    }

    public static (byte[] Pixels, int Width, int Height) Load(string path)
    {
        var image = Raylib.LoadImageFromMemory(".png", File.ReadAllBytes(path));
        Raylib.ImageFormat(ref image, Rgba);
        // Copied, because UnloadImage frees the original.
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        Raylib.UnloadImage(image);
        return (pixels, image.Width, image.Height);
    }
}
