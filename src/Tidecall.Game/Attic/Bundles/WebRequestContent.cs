using Tidecall.Game.Bundles;
using Tidecall.Game.Net;

namespace Tidecall.Game.Attic;

/// <summary>The answer of a finished request as an asset. An answer of another kind is an <see cref="InvalidDataException"/>.</summary>
public static class WebRequestContent
{
    /// <summary>From a PNG file.</summary>
    public static Texture GetTexture(this WebRequest request) => Texture.FromPng(request.Bytes);

    /// <summary>From a content file, the one form of sound that the engine plays.</summary>
    public static AudioClip GetAudioClip(this WebRequest request) =>
        ContentFile.Read(request.Bytes) as AudioClip ?? throw new InvalidDataException("The answer is no audio clip.");

    /// <param name="hash">If given, the answer must have it.</param>
    public static ContentBundle GetAssetBundle(this WebRequest request, string? hash = null) =>
        hash is null || hash == BundleFormat.HashOf(request.Bytes)
            ? new ContentBundle(request.Bytes)
            : throw new InvalidDataException("The answer has another hash than the bundle.");
}
