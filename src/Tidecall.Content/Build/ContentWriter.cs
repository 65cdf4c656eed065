using System.Collections.Concurrent;
using Tidecall.Content.Bundles;

namespace Tidecall.Content;

/// <summary>The address of an asset that travels in a content bundle.</summary>
public readonly record struct BundleAddress(string Group, string Bundle, string Asset);

/// <summary>Takes what the modules make. Modules run on several threads, and nothing is encoded before all have ended.</summary>
public sealed class ContentWriter
{
    private static readonly ConcurrentDictionary<string, object> SharedResources = new();

    private readonly ConcurrentDictionary<string, object> resources = new();
    private readonly ConcurrentDictionary<BundleAddress, object> bundled = new();
    private readonly ConcurrentBag<(string Scene, int Order, SceneObject Root)> sceneRoots = [];
    private readonly ConcurrentDictionary<string, byte[]> foreignFiles = new();

    public IReadOnlyDictionary<string, object> Resources => resources;

    public IReadOnlyDictionary<BundleAddress, object> BundledAssets => bundled;

    /// <summary>
    /// Gives an asset or template that many others use (an atlas, a font, a shared effect) a resource file of its own, so
    /// that they link to it instead of each taking in a copy. Call it once for each, from a static or lazy initialiser.
    /// </summary>
    public static T Share<T>(string path, T resource) where T : class => Put(SharedResources, path, resource);

    /// <summary>An asset or template that the program carries and finds by its path.</summary>
    public T Resource<T>(string path, T resource) where T : class
    {
        if (resource is Asset { Name: "" } asset)
            asset.Name = Path.GetFileName(path);
        Put(resources, path, ContainerExtensions.GetSceneObject(resource) ?? (object)resource);
        return resource;
    }

    public TextAsset Text(string path, string text) => Resource(path, new TextAsset { Text = text });

    /// <summary>A settings asset, where the game looks for it by its type.</summary>
    public T Settings<T>(T settings) where T : Asset => Resource($"ResourcesAssets/GameSettings/{typeof(T).Name}", settings);

    /// <summary>Adds root objects to a scene; several modules may add to one. Roots stand by order, then by name.</summary>
    public void Scene(string name, int order, params SceneObject[] roots)
    {
        foreach (var root in roots)
            sceneRoots.Add((name, order, root));
    }

    public void Scene(string name, params SceneObject[] roots) => Scene(name, 0, roots);

    public T Bundled<T>(string group, string bundle, string assetName, T asset) where T : class
    {
        if (asset is Asset { Name: "" } unnamed)
            unnamed.Name = assetName;
        return Put(bundled, new BundleAddress(group, bundle, assetName), asset);
    }

    /// <summary>A file in another program's format, by its path in the content folder.</summary>
    public void ForeignFile(string path, byte[] bytes) => Put(foreignFiles, path, bytes);

    /// <summary>Every file of the content folder, by its path there. On many systems two that differ only in case are one.</summary>
    internal IDictionary<string, byte[]> Encode()
    {
        foreach (var scene in sceneRoots.GroupBy(entry => entry.Scene))
        {
            var roots = scene.OrderBy(entry => entry.Order).ThenBy(entry => entry.Root.Name, StringComparer.Ordinal);
            Resource(Scenes.Folder + scene.Key, new SceneObject(scene.Key) { roots.Select(entry => entry.Root) });
        }

        foreach (var (path, resource) in SharedResources)
            Resource(path, resource);

        var paths = resources.ToDictionary(entry => entry.Value, entry => entry.Key, ReferenceEqualityComparer.Instance);
        var files = resources.Select(entry => ($"{Engine.Resources.Folder}/{entry.Key}{Engine.Resources.Extension}", entry.Value));
        return files.AsParallel().Select(file => (file.Item1, EncodeFile(file.Item1, file.Item2))).AsEnumerable()
            .Concat(BundlePacker.Pack(bundled, EncodeFile))
            .Concat(foreignFiles.Select(file => (file.Key, file.Value)))
            .ToDictionary(StringComparer.OrdinalIgnoreCase);

        byte[] EncodeFile(string path, object root)
        {
            try
            {
                return ContentFile.Write(root, linked => paths.GetValueOrDefault(linked));
            }
            catch (InvalidDataException failure)
            {
                throw new InvalidDataException($"{path}: {failure.Message}", failure);
            }
        }
    }

    private static T Put<TKey, TAny, T>(ConcurrentDictionary<TKey, TAny> into, TKey key, T value) where TKey : notnull where T : TAny =>
        into.TryAdd(key, value) ? value : throw new InvalidOperationException($"Two pieces of content are called '{key}'.");
}
