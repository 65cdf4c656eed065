using System.Buffers.Binary;
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Net;

/// <summary>The answer of a finished request as an asset. An answer of another kind is an <see cref="InvalidDataException"/>.</summary>
public static class WebRequestContent
{
    private const int PngWidthAt = 16, PngHeightAt = 20;

    private static ReadOnlySpan<byte> PngSignature => [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>From a PNG file.</summary>
    public static Texture GetTexture(this WebRequest request)
    {
        var png = request.Bytes;
        if (png.Length < PngHeightAt + sizeof(int) || !png.AsSpan().StartsWith(PngSignature))
            throw new InvalidDataException("The answer is no PNG file.");
        return new Texture { Png = png, Width = Number(PngWidthAt), Height = Number(PngHeightAt) };

        int Number(int at) => BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(at));
    }

    /// <summary>From a content file, the one form of sound that the engine plays.</summary>
    public static AudioClip GetAudioClip(this WebRequest request) =>
        ContentFile.Read(request.Bytes) as AudioClip ?? throw new InvalidDataException("The answer is no audio clip.");

    /// <param name="hash">If given, the answer must have it.</param>
    public static ContentBundle GetAssetBundle(this WebRequest request, string? hash = null) =>
        hash is null || hash == BundleFormat.HashOf(request.Bytes)
            ? new ContentBundle(request.Bytes)
            : throw new InvalidDataException("The answer has another hash than the bundle.");
}
