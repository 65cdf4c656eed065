namespace Tidecall.Game.Bundles;

/// <summary>A bundle in memory. Its assets are made when they are first asked for; it is data, and makes authored types only.</summary>
public sealed class ContentBundle(byte[] bytes)
{
    private readonly List<Asset> ownAssets = [];
    private byte[] unread = bytes;
    private Dictionary<string, object>? assets;

    /// <summary>Its assets named <see cref="Scenes.Folder"/> + name are scenes, which can be added while it is loaded.</summary>
    public string[] SceneNames { get; private set; } = [];

    /// <exception cref="InvalidDataException">It is no sound bundle.</exception>
    public IReadOnlyDictionary<string, object> LoadAllAssets()
    {
        if (assets is not null)
            return assets;

        assets = ContentFile.Read(unread, assets: ownAssets) as Dictionary<string, object>
            ?? throw new InvalidDataException("It holds no table of assets.");
        unread = [];
        SceneNames =
        [
            .. assets.Keys.Where(name => name.StartsWith(Scenes.Folder, StringComparison.Ordinal)).Select(name => name[Scenes.Folder.Length..]),
        ];
        Array.ForEach(SceneNames, name => Scenes.Define(name, assets[Scenes.Folder + name] as SceneObject));
        return assets;
    }

    /// <summary>Lets go of its textures and meshes; what it only links to stays.</summary>
    public void Unload()
    {
        Array.ForEach(SceneNames, name => Scenes.Define(name, null));
        ownAssets.ForEach(asset => asset.Release());
        ownAssets.Clear();
    }
}
