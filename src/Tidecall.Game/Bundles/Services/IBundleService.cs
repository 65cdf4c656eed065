using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>The assets of one bundle group. A bundle stays in memory until all its requestors have freed it.</summary>
public interface IBundleService<T> where T : Asset
{
    /// <summary>Null when the bundle can't be had or doesn't hold the asset.</summary>
    Task<T?> WaitForLoadedAsset(IBundleRequestor requestor, IBundleEntry entry, CancellationToken cancellationToken);

    /// <inheritdoc cref="WaitForLoadedAsset(IBundleRequestor, IBundleEntry, CancellationToken)"/>
    Task<T?> WaitForLoadedAsset(IBundleRequestor requestor, string bundleName, string assetName, CancellationToken cancellationToken);

    Task WaitForLoadedBundle(IBundleRequestor requestor, string bundleName, CancellationToken cancellationToken);

    void FreeAllLoadedAssets(IBundleRequestor requestor);
}
