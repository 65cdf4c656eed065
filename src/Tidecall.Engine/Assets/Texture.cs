namespace Tidecall.Engine;

/// <summary>A picture. The window uploads it by its first draw and frees that copy after <see cref="Asset.Release"/>.</summary>
public class Texture : Asset
{
    public int Width { get; init; }

    public int Height { get; init; }

    /// <summary>The picture as a PNG file, decoded only when drawn. Null when it is given by <see cref="Pixels"/> or drawn into.</summary>
    public byte[]? Png { get; init; }

    /// <summary>Four bytes a pixel (R, G, B, A), rows from the top.</summary>
    public byte[]? Pixels { get; init; }

    public bool Repeats { get; init; }

    public bool HasMipmaps { get; init; }

    public override void OnLoaded() => TextureFeed.Announce(this);
}
