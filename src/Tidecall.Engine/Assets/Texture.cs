namespace Tidecall.Engine;

/// <summary>A picture. The window uploads it by its first draw and frees that copy after <see cref="Asset.Release"/>.</summary>
public class Texture : Asset, IVerified
{
    /// <summary>Of all pictures in one content file. Decoded, they take 128 MB.</summary>
    internal const int MaxPixels = 1 << 25;

    private const int MaxSide = 8192;

    public int Width { get; init; }

    public int Height { get; init; }

    /// <summary>The picture as a PNG file, decoded only when drawn. Null when it is given by <see cref="Pixels"/> or drawn into.</summary>
    public byte[]? Png { get; init; }

    /// <summary>Four bytes a pixel (R, G, B, A), rows from the top.</summary>
    public byte[]? Pixels { get; init; }

    public bool Repeats { get; init; }

    public bool HasMipmaps { get; init; }

    internal long PixelCount => (long)Width * Height;

    /// <exception cref="InvalidDataException">It is no PNG file, or a picture beyond all measure.</exception>
    public static Texture FromPng(byte[] png)
    {
        var (width, height) = PngLimits.SizeOf(png);
        var texture = new Texture { Png = png, Width = width, Height = height };
        texture.Verify();
        return texture;
    }

    public void Verify()
    {
        InvalidDataException.ThrowIf(Width is < 0 or > MaxSide);
        InvalidDataException.ThrowIf(Height is < 0 or > MaxSide);
        InvalidDataException.ThrowIf(PixelCount > MaxPixels);
        InvalidDataException.ThrowIf(Pixels is not null && Pixels.Length != PixelCount * sizeof(uint));
        if (Png is null)
            return;

        // The file's own word is what counts when it is decoded.
        InvalidDataException.ThrowIf(PngLimits.SizeOf(Png) != (Width, Height));
        PngLimits.VerifyLength(Png);
    }

    public override void OnLoaded() => TextureFeed.Announce(this);
}
