using SkiaSharp;

namespace Tidecall.Content;

/// <summary>
/// No screen shows the icon, so it is asked for here. The window finds it as "Art/window-icon"; the program for Windows carries it
/// in that system's format.
/// </summary>
public sealed class WindowIcon : IContentModule
{
    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 256];

    public void Build(ContentWriter content) => content.ForeignFile("Tidecall.ico", Encode(Art.Sprite("window-icon").Texture!.Png!));

    /// <summary>A list of the pictures, then the pictures themselves.</summary>
    private static byte[] Encode(byte[] png)
    {
        const short Icon = 1, Planes = 1, BitsPerPixel = 32;
        const int HeaderLength = 6, EntryLength = 16;
        using var drawing = SKBitmap.Decode(png);
        var pictures = Sizes.Select(size => Scale(drawing, size)).ToList();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write((short)0);
        writer.Write(Icon);
        writer.Write((short)Sizes.Length);
        var start = HeaderLength + EntryLength * Sizes.Length;
        foreach (var (size, picture) in Sizes.Zip(pictures))
        {
            // A byte each for width and height, where 0 stands for 256; then no palette.
            writer.Write([(byte)size, (byte)size, 0, 0]);
            writer.Write(Planes);
            writer.Write(BitsPerPixel);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }

        pictures.ForEach(writer.Write);
        return file.ToArray();
    }

    private static byte[] Scale(SKBitmap drawing, int size)
    {
        using var scaled = drawing.Resize(new SKSizeI(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var png = scaled.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
