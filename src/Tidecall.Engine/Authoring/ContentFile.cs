namespace Tidecall.Engine;

/// <summary>Authored data as bytes: any graph of templates, assets and plain data, shared links and circles included.</summary>
public static class ContentFile
{
    internal const uint Magic = 0x3143_4454;

    internal enum Tag : byte { Null, Known, Text, Value, InTree, NewTree, Resource }

    /// <summary>
    /// <paramref name="resourcePathOf"/> names the assets and template roots that lie in resource files of their own;
    /// these are linked by path, everything else is taken in.
    /// </summary>
    public static byte[] Write(object root, Func<object, string?>? resourcePathOf = null) =>
        new ContentEncoder(linked => linked == root ? null : resourcePathOf?.Invoke(linked)).Encode(root);

    /// <summary>
    /// Throws <see cref="InvalidDataException"/> for anything that is no sound content file, but not for a lack of memory. Links go
    /// to <paramref name="loadResource"/>, or to <see cref="Resources"/>; the file's own assets are added to <paramref name="assets"/>.
    /// A file that came with the program itself is not held to the limits of <see cref="IVerified"/>.
    /// </summary>
    public static object Read(byte[] bytes, Func<string, object>? loadResource = null, List<Asset>? assets = null, bool isOwn = false)
    {
        try
        {
            return new ContentDecoder(bytes, loadResource ?? Resources.Require<object>, assets ?? [], isOwn).Decode();
        }
        catch (Exception failure) when (failure is not (InvalidDataException or MissingContentException or OutOfMemoryException))
        {
            throw new InvalidDataException($"The content is damaged: {failure.Message}", failure);
        }
    }

    /// <summary>The objects and components of a tree in the order by which links count them.</summary>
    internal static List<object> Flatten(SceneObject root) => [.. root.Tree().SelectMany(node => node.Components.Prepend<object>(node))];
}
