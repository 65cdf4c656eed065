namespace Tidecall.Game.Bundles;

public enum BundleLoadingFailedReason { Unknown, NotExist, Compromised }

/// <summary>Holds bundles in memory, by its identity. Most holders await their assets and need neither notice.</summary>
public interface IBundleRequestor
{
    void OnRequestedBundleLoaded(string bundleName, AssetBundleLoadedData? loadedData)
    {
    }

    void OnRequestedBundleLoadingFailed(string bundleName, BundleLoadingFailedReason reason)
    {
    }
}
