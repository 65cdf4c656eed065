namespace Tidecall.Game.Bundles;

/// <summary>What a bundle yielded when it was loaded.</summary>
public abstract class AssetBundleLoadedData
{
    /// <exception cref="InvalidDataException">Its assets are wanted and can't be read.</exception>
    public static AssetBundleLoadedData Create(ContentBundle bundle, bool loadAllAssets)
    {
        if (!loadAllAssets)
            return new UnmanagedBundleLoadedData(bundle);

        var assets = bundle.LoadAllAssets();
        var holdsOnlyScenes = assets.Count > 0 && assets.Count == bundle.SceneNames.Length;
        return holdsOnlyScenes ? new SceneBundleLoadedData(bundle.SceneNames) : new ContentBundleLoadedData(assets);
    }
}

public sealed class ContentBundleLoadedData(IReadOnlyDictionary<string, object> allAssets) : AssetBundleLoadedData
{
    /// <summary>By asset name.</summary>
    public IReadOnlyDictionary<string, object> AllAssets => allAssets;
}

public sealed class SceneBundleLoadedData(string[] sceneNames) : AssetBundleLoadedData
{
    public string[] SceneNames => sceneNames;
}

/// <summary>A bundle whose assets its users make themselves.</summary>
public sealed class UnmanagedBundleLoadedData(ContentBundle assetBundleReference) : AssetBundleLoadedData
{
    public ContentBundle AssetBundleReference => assetBundleReference;
}
