namespace Tidecall.Engine;

/// <summary>Something that the program should carry is not there, or cannot be read.</summary>
public sealed class MissingContentException(string path, Exception? cause = null)
    : Exception($"The content file '{path}' is {(cause is null ? "missing" : "damaged")}; build or install the game again.", cause);

/// <summary>The content that the program carries, by path. Each file is read once, when first asked for.</summary>
public static class Resources
{
    /// <summary>The part of the content folder that holds them.</summary>
    public const string Folder = "Resources";

    public const string Extension = ".data";

    private static Dictionary<string, object> Loaded => Host.Current.Get<Cache>();

    private static SafeFolder Files => new(Path.Combine(Host.Current.Options.ContentFolder, Folder));

    /// <summary>Null when there is none of this type. A component type finds the component on a template's root.</summary>
    public static T? Load<T>(string path) where T : class
    {
        if (!Loaded.TryGetValue(path, out var resource))
        {
            if (!Files.Contains(path) || !Files.FileExists(path + Extension))
                return null;
            try
            {
                Loaded[path] = resource = ContentFile.Read(Files.ReadBytes(path + Extension), isOwn: true);
            }
            catch (Exception failure) when (failure is InvalidDataException or IOException)
            {
                throw new MissingContentException(path, failure);
            }
        }

        return resource as T ?? (resource as SceneObject)?.Get<T>();
    }

    public static T Require<T>(string path) where T : class => Load<T>(path) ?? throw new MissingContentException(path);

    public static string? LoadText(string path) => Load<TextAsset>(path)?.Text;

    /// <summary>All of a type in a folder and below it, ordered by path.</summary>
    public static List<T> LoadAll<T>(string folder) where T : class => [.. PathsIn(folder).Select(Load<T>).OfType<T>()];

    public static IEnumerable<string> PathsIn(string folder)
    {
        var onDisk = Files.Contains(folder) ? Files.ListFiles(folder, recursive: true) : [];
        return onDisk.Select(file => file[..^Extension.Length])
            .Union(Loaded.Keys.Where(path => path.StartsWith(folder.TrimEnd('/') + '/', StringComparison.Ordinal)))
            .Order(StringComparer.Ordinal)
            .ToList();
    }

    /// <summary>Puts something in the place of a file, for this host only.</summary>
    public static void Override(string path, object resource) => Loaded[path] = resource;

    public static void Unload(string path)
    {
        if (Loaded.Remove(path, out var resource))
            (resource as Asset)?.Release();
    }

    private sealed class Cache : Dictionary<string, object>;
}
