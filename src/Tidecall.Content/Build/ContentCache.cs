using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Tidecall.Content;

/// <summary>Keeps what is slow to make (pictures, baked meshes, sounds) between builds, until one of its sources changes.</summary>
public static class ContentCache
{
    private static readonly ConcurrentDictionary<string, Lazy<object>> Made = new();
    private static readonly ConcurrentDictionary<string, string> SourceHashes = new();

    /// <summary>The folder of this project's sources.</summary>
    public static string SourceFolder { get; } = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(ThisFile())!, ".."));

    private static SafeFolder Files { get; } = new(Path.Combine(SourceFolder, "..", "..", "artifacts", "content-cache"));

    /// <summary>
    /// The one instance under this name. <paramref name="sources"/> are the files and folders, relative to this project,
    /// that it is made from. It must be whole in itself: what it links to is stored with it.
    /// </summary>
    public static T Get<T>(string name, Func<T> make, params string[] sources) where T : class =>
        (T)Made.GetOrAdd(name, _ => new Lazy<object>(() => LoadOrMake(name, make, sources))).Value;

    private static object LoadOrMake(string name, Func<object> make, string[] sources)
    {
        var file = Hash(Encoding.UTF8.GetBytes(
            name + string.Concat(sources.Select(source => SourceHashes.GetOrAdd(source, HashOfSource)))));
        try
        {
            if (Files.FileExists(file))
                return ContentFile.Read(Files.ReadBytes(file));
        }
        catch (InvalidDataException)
        {
            // Written for an older shape of its types: make it again.
        }

        var bytes = ContentFile.Write(make());
        Files.WriteBytes(file, bytes);
        return ContentFile.Read(bytes);
    }

    private static string HashOfSource(string source)
    {
        var path = Path.Combine(SourceFolder, source);
        return Directory.Exists(path)
            ? string.Concat(Directory.GetFiles(path, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(HashOfSource))
            : Hash(File.ReadAllBytes(path));
    }

    private static string Hash(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 16));

    private static string ThisFile([CallerFilePath] string path = "") => path;
}
