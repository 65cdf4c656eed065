/*
 * Makes, copies and encodes the bitmaps behind sprites and fonts. Blank gives a cleared bitmap,
 * PasteWithRim copies a finished picture into an atlas, ToTexture encodes a bitmap as PNG, and Uv
 * turns a pixel rectangle into fractions of the texture. The caller owns a bitmap until it reaches
 * ToTexture, which disposes it.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tidecall.Content;

/// <summary>Pixel work shared by sprites and fonts.</summary>
internal static class Pictures
{
    public static SKBitmap Blank(SKSizeI size, SKColorType type = SKColorType.Rgba8888)
    {
        var bitmap = new SKBitmap(size.Width, size.Height, type, type == SKColorType.Gray8 ? SKAlphaType.Opaque : SKAlphaType.Premul);
        bitmap.GetPixelSpan().Clear();
        return bitmap;
    }

    /// <summary>Uses the bitmap up.</summary>
    public static Texture ToTexture(string name, SKBitmap bitmap, bool hasMipmaps)
    {
        using var owned = bitmap;
        using var pixels = bitmap.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 4))!;
        return new Texture { Name = name, Width = bitmap.Width, Height = bitmap.Height, Png = png.ToArray(), HasMipmaps = hasMipmaps };
    }

    /// <summary>Repeats the outermost pixels around the picture, so that filtering at its edge finds nothing foreign.</summary>
    public static void PasteWithRim(SKBitmap picture, SKBitmap atlas, SKPointI place, int rim)
    {
        // Reads four bytes as one pixel and counts on rows without padding, so a Gray8 bitmap does
        // not fit here.
        var from = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        var to = MemoryMarshal.Cast<byte, uint>(atlas.GetPixelSpan());
        var (width, height, stride) = (picture.Width, picture.Height, atlas.Width);
        for (var y = -rim; y < height + rim; y++)
        {
            // With height 10 and rim 2, y runs from -2 to 11, and the clamp reads rows 0 to 9.
            var source = from.Slice(Math.Clamp(y, 0, height - 1) * width, width);
            // The place is the picture's corner without its rim, so it must lie at least rim
            // pixels inside the atlas.
            var row = to.Slice((place.Y + y) * stride + place.X - rim, width + 2 * rim);
            row[..rim].Fill(source[0]);
            source.CopyTo(row[rim..]);
            row[^rim..].Fill(source[^1]);
        }
    }

    public static Vector4 Uv(SKRect place, SKSizeI texture) =>
        new(place.Left / texture.Width, place.Top / texture.Height, place.Right / texture.Width, place.Bottom / texture.Height);
}
