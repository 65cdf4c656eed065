/*
 * Answers questions about the bundles of a group from the records that its worker keeps, and
 * starts no operation. Lookups by name go through GetBundleState, and an undeclared name ends in
 * null, false, 0 or an empty list. Before Initialize the Worker property throws, and so do these
 * queries.
 */
namespace Tidecall.Game.Bundles;

public partial class AssetBundlesManager
{
    /// <summary>Every declared bundle with its usage, in the order of declaration.</summary>
    public IReadOnlyList<AssetBundleState> BundleStates => Worker.Bundles.Values;

    /// <summary>
    /// Errors count only as long as the bundle is missing: one that has reached the cache after all
    /// is no longer reported.
    /// </summary>
    public bool HasCompromisedDownloads =>
        BundleStates.Any(state => state is { StoringErrors.IsCompromised: true, StoringState: not StoringState.InCache });

    public bool HasCompromisedLoads => BundleStates.Any(state =>
        state is { LoadingErrors.IsCompromised: true, LoadingState: not (LoadingState.InRam or LoadingState.WaitForUnloading) });

    /// <summary>
    /// Null is looked up as an empty name, since the dictionary refuses a null key.
    /// </summary>
    public AssetBundleState? GetBundleState(string? bundleName) => Worker.Bundles.GetValueOrDefault(bundleName ?? "");

    public bool BundleExists(string? bundleName) => GetBundleState(bundleName) is not null;

    /// <summary>
    /// A copy, so that a caller can declare further bundles while going through it.
    /// </summary>
    public List<string> GetDeclaredBundles() => [.. Worker.Bundles.Keys];

    public List<string> GetCachedBundles() => NamesWhere(state => state.StoringState == StoringState.InCache);

    public List<string> GetInRamBundles() => NamesWhere(state => state.LoadingState == LoadingState.InRam);

    public List<string> GetBundlesByPriority(PriorityLayer layer) => NamesWhere(state => state.Priority.Layer == layer);

    public List<string> GetBundleDependencies(string bundleName, bool directOnly) => GetBundleState(bundleName) is { } state
        ? [.. (directOnly ? state.Dependencies : state.AllDependencies()).Select(dependency => dependency.BundleName)]
        : [];

    /// <summary>With all that it needs.</summary>
    public bool IsBundleInCache(string bundleName) =>
        HoldsWithDependencies(bundleName, state => state.StoringState == StoringState.InCache);

    /// <inheritdoc cref="IsBundleInCache"/>
    public bool IsBundleInRam(string bundleName) => HoldsWithDependencies(bundleName, state => state.LoadingState == LoadingState.InRam);

    /// <summary>
    /// An empty list gives false, where All alone would give true.
    /// </summary>
    public bool AreBundlesInCache(params IReadOnlyList<string> bundleNames) => bundleNames.Count > 0 && bundleNames.All(IsBundleInCache);

    public bool AreBundlesInRam(params IReadOnlyList<string> bundleNames) => bundleNames.Count > 0 && bundleNames.All(IsBundleInRam);

    /// <summary>
    /// Being in memory is not enough, the data must be usable too. GetInRamBundles doesn't ask for
    /// that, so a bundle it lists can still give null here.
    /// </summary>
    public AssetBundleLoadedData? GetBundleLoadedData(string bundleName) =>
        GetBundleState(bundleName) is { LoadingState: LoadingState.InRam, HasUsableData: true } state ? state.LoadedData : null;

    /// <summary>Without a name, the first that fits. A component type also finds the component on a template's root.</summary>
    public T? GetManagedBundleContentLoadedAsset<T>(string bundleName, string? assetName = null) where T : class
    {
        if (GetBundleLoadedData(bundleName) is not ContentBundleLoadedData { AllAssets: var assets })
        {
            PlatformLog.Error($"Could not find the asset bundle data of '{bundleName}'");
            return null;
        }

        // Without a name a miss is silent; with one it is logged.
        if (assetName is null)
            return assets.Values.Select(AsWanted).FirstOrDefault(asset => asset is not null);

        var named = AsWanted(assets.GetValueOrDefault(assetName));
        if (named is null)
            PlatformLog.Error(
                $"Could not find the asset at '{bundleName}/{assetName}'. The asset bundle contains {assets.Count} elements.");
        return named;

        // The asset itself is tried first, and only if it isn't a T is it taken as a scene object
        // and asked for its component.
        static T? AsWanted(object? asset) => asset as T ?? (asset as SceneObject)?.Get<T>();
    }

    public float GetBundleDownloadProgress(string bundleName) =>
        GetBundleState(bundleName) is { } state ? ProgressOf(state, Operation.Download) : 0;

    /// <summary>The mean over those that are declared; 0 when none is.</summary>
    public float GetOperationProgress(IEnumerable<string> bundleNames, Operation operation) =>
        bundleNames.Select(GetBundleState).OfType<AssetBundleState>()
            .Select(state => ProgressOf(state, operation)).DefaultIfEmpty().Average();

    /// <summary>
    /// Partial progress exists for a running download only; the other operations jump from 0 to 1.
    /// With one bundle in the cache, one downloading at 0.5 and one undeclared,
    /// GetOperationProgress gives (1 + 0.5) / 2 = 0.75 for Download. A file that has fully arrived
    /// stays at 0.99 until its StoringState is InCache.
    /// </summary>
    private float ProgressOf(AssetBundleState state, Operation operation) => (operation, state.StoringState, state.LoadingState) switch
    {
        // Only what is in the cache counts as done: a file that has arrived may still be refused.
        (Operation.Download, StoringState.Downloading, _) =>
            Math.Min(Worker.Files.GetDownloadProgress(state.DesiredVariantBundleName), 0.99f),
        (Operation.Download, StoringState.InCache, _) or (Operation.Delete, StoringState.NotPresent, _) => 1,
        (Operation.Load, _, LoadingState.InRam) => 1,
        (Operation.Unload or Operation.ResolvePendingUnload, _, LoadingState.Undefined or LoadingState.NotLoaded) => 1,
        _ => 0,
    };

    private List<string> NamesWhere(Func<AssetBundleState, bool> condition) =>
        [.. BundleStates.Where(condition).Select(state => state.BundleName)];

    /// <summary>
    /// The bundle is tested before its dependencies, so they are gathered only if it passes.
    /// </summary>
    private bool HoldsWithDependencies(string bundleName, Func<AssetBundleState, bool> condition) =>
        GetBundleState(bundleName) is { } state && condition(state) && state.AllDependencies().All(condition);
}
