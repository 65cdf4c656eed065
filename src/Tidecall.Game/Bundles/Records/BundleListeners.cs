namespace Tidecall.Game.Bundles;

// An object given to AssetBundlesManager.AddListener hears through each of these that it implements.

public interface IManifestListener
{
    void OnManifestUpdateStarted(AssetBundlesManager manager)
    {
    }

    void OnManifestUpdateEnded(AssetBundlesManager manager, bool succeeded, DownloadError error);
}

public interface IBundleCacheStateListener
{
    void OnBundleDownloaded(AssetBundlesManager manager, string bundleName);

    /// <summary>The download has been given up.</summary>
    void OnBundleDownloadFailed(AssetBundlesManager manager, string bundleName);

    /// <summary>Its deletion starts. The name carries the variant.</summary>
    void OnBundleCleared(AssetBundlesManager manager, string bundleName);
}

public interface ILoadBundleErrorListener
{
    void OnBundleLoadingError(AssetBundlesManager manager, string bundleName);
}

public interface ILoadManagedContentBundleListener
{
    void OnManagedContentBundleLoaded(AssetBundlesManager manager, string bundleName, IReadOnlyDictionary<string, object> allAssets);
}

public interface ILoadSceneBundleListener
{
    void OnSceneBundleLoaded(AssetBundlesManager manager, string bundleName, string[] sceneNames);
}

public interface ILoadUnmanagedBundleListener
{
    void OnUnmanagedBundleLoaded(AssetBundlesManager manager, string bundleName, ContentBundle assetBundleReference);
}

public interface IUnloadBundleListener
{
    /// <summary>Nobody needs it any more; it may stay resident for a while.</summary>
    void OnBundleUnloaded(AssetBundlesManager manager, string bundleName);
}
