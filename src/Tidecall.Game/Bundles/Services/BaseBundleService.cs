/*
 * Hands out the assets of one bundle group, from the preloader if it carries them and otherwise
 * from the group's manager. The overloads for assets all end in the one that takes bundle and
 * asset names: it waits for the bundle in the requestor's name, then reads the asset out of it.
 * FreeAllLoadedAssets ends the requestor's hold on the bundles.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

public abstract class BaseBundleService<T>(string groupName, AssetsPreloader<T>? preloader) : IBundleService<T> where T : Asset
{
    /// <summary>
    /// Looked up once, at construction, so the group must exist by then. A missing group throws
    /// only when a bundle is really needed.
    /// </summary>
    private readonly AsynchAssetBundleManager? manager = AssetBundlesControl.GetManager<AsynchAssetBundleManager>(groupName);

    private AsynchAssetBundleManager Manager => manager ?? throw new InvalidOperationException($"There is no bundle group '{groupName}'.");

    public Task<T?> WaitForLoadedAsset(IBundleRequestor requestor, IBundleEntry entry, CancellationToken cancellationToken = default) =>
        WaitForLoadedAsset(requestor, entry.AssetBundle, entry.AssetName, cancellationToken);

    public async Task<T?> WaitForLoadedAsset(
        IBundleRequestor requestor, string bundleName, string assetName, CancellationToken cancellationToken = default)
    {
        // Found by asset name alone, whatever the bundle, and without entering the requestor at
        // the manager.
        if (preloader?.Get(assetName) is { } carried)
            return carried;

        await Manager.WaitForLoadedBundle(bundleName, requestor, cancellationToken);
        return Manager.GetManagedBundleContentLoadedAsset<T>(bundleName, assetName);
    }

    /// <exception cref="InvalidCastException">The asset is of another kind.</exception>
    public Task<TC?> WaitForLoadedAsset<TC>(IBundleRequestor requestor, IBundleEntry entry, CancellationToken cancellationToken = default)
        where TC : T => WaitForLoadedAsset<TC>(requestor, entry.AssetBundle, entry.AssetName, cancellationToken);

    /// <exception cref="InvalidCastException">The asset is of another kind.</exception>
    public async Task<TC?> WaitForLoadedAsset<TC>(
        IBundleRequestor requestor, string bundleName, string assetName, CancellationToken cancellationToken = default) where TC : T =>
        (TC?)await WaitForLoadedAsset(requestor, bundleName, assetName, cancellationToken);

    public Task WaitForLoadedBundle(IBundleRequestor requestor, string bundleName, CancellationToken cancellationToken = default) =>
        preloader?.HasBundle(bundleName) == true
            ? Task.CompletedTask
            : Manager.WaitForLoadedBundle(bundleName, requestor, cancellationToken);

    /// <summary>
    /// Uses the field, not the property, so that freeing without a group does nothing instead of
    /// throwing.
    /// </summary>
    public void FreeAllLoadedAssets(IBundleRequestor requestor) => manager?.RequestUnloadAllBundles(requestor);
}
