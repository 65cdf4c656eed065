namespace Tidecall.Game.Bundles;

public enum StoringState { Undefined, NotPresent, Downloading, InCache, Clearing }

public enum LoadingState
{
    Undefined,
    NotLoaded,
    Loading = 3,
    InRam,

    /// <summary>Released by all its users, but still resident.</summary>
    WaitForUnloading,
    Unloading,
}

public enum Operation
{
    Download,
    Load,

    /// <summary>Notes that nobody needs a bundle, which stays resident.</summary>
    Unload,
    Delete,

    /// <summary>Really takes it out of memory.</summary>
    ResolvePendingUnload,
}

/// <summary>Where one declared bundle is. Its group's worker changes it.</summary>
public sealed class AssetBundleState
{
    public AssetBundleState(string bundleName, bool managed, bool dependencyOnly)
    {
        (BundleName, Managed, DependencyOnly) = (bundleName, managed, dependencyOnly);
        Usage = new PackageUsage(this);
    }

    /// <summary>Without a variant.</summary>
    public string BundleName { get; }

    public PackageUsage Usage { get; }

    /// <summary>A load makes all its assets.</summary>
    public bool Managed { get; internal set; }

    /// <summary>Declared only because another bundle needs it.</summary>
    public bool DependencyOnly { get; internal set; }

    /// <summary>The group's loaded manifest does not know it.</summary>
    public bool IsUnlisted { get; internal set; }

    public BundlePriority Priority { get; internal set; } = new(PriorityLayer.Standard);

    /// <summary>What it competes with in an election.</summary>
    public BundlePriority VisiblePriority => Usage.PriorityModifier ?? Priority;

    public StoringState StoringState { get; internal set; }

    public LoadingState LoadingState { get; internal set; }

    public CumulativeErrors StoringErrors { get; } = new();

    public CumulativeErrors LoadingErrors { get; } = new();

    /// <summary>Why the last download failed. It stands until one has succeeded, whatever is tried meanwhile.</summary>
    public DownloadError DownloadTrouble { get; internal set; } = DownloadError.None;

    /// <summary>How often a file that would not load was fetched again.</summary>
    public CumulativeErrors CacheRefreshErrors { get; } = new();

    public AssetBundleLoadedData? LoadedData { get; internal set; }

    public string? DesiredVariant { get; internal set; }

    /// <summary>The variant in the cache, if <see cref="CurrentVariantIsInUse"/>.</summary>
    public string? CurrentVariant { get; internal set; }

    public bool CurrentVariantIsInUse { get; internal set; }

    public string? LoadedVariant { get; internal set; }

    public string DesiredVariantBundleName => BundleFormat.WithVariant(BundleName, DesiredVariant);

    public string CurrentVariantBundleName => BundleFormat.WithVariant(BundleName, StoredVariant);

    public string LoadedVariantBundleName => BundleFormat.WithVariant(BundleName, LoadedVariant);

    public bool IsUsingDesiredVariant => StoredVariant == DesiredVariant;

    public bool HasLoadedCurrentVariant => LoadedVariant == StoredVariant;

    /// <summary>What is resident is enough for the way it is declared.</summary>
    public bool HasUsableData => LoadedData is not null && !(Managed && LoadedData is UnmanagedBundleLoadedData);

    public IReadOnlyList<AssetBundleState> Dependencies => DirectDependencies;

    internal List<AssetBundleState> DirectDependencies { get; } = [];

    internal bool LoadingCompromisedBecauseOfStoring { get; set; }

    private string? StoredVariant => CurrentVariantIsInUse ? CurrentVariant : DesiredVariant;

    /// <summary>Depth first, each once, so that circles end.</summary>
    public List<AssetBundleState> AllDependencies()
    {
        var collected = new List<AssetBundleState>();
        Collect(this);
        return collected;

        void Collect(AssetBundleState state)
        {
            foreach (var dependency in state.DirectDependencies.Where(dependency => !collected.Contains(dependency)))
            {
                collected.Add(dependency);
                Collect(dependency);
            }
        }
    }

    public override string ToString() =>
        $"BundleName: {BundleName}, StoringState: {StoringState}, StoringErrors: {StoringErrors}, " +
        $"LoadingState:{LoadingState}, LoadingErrors: {LoadingErrors}, Priority: {Priority}, Managed: {Managed}, LoadedData: {LoadedData}";

    /// <summary>The counter that slows and ends this operation; null for those that can't fail.</summary>
    internal CumulativeErrors? ErrorsOf(Operation operation) => operation switch
    {
        Operation.Download => StoringErrors,
        Operation.Load => LoadingErrors,
        _ => null,
    };

    /// <summary>Gives an operation a new chance, and the other one too if it was given up for the same cause.</summary>
    internal void ClearErrors(Operation operation)
    {
        if (operation != Operation.Load || LoadingCompromisedBecauseOfStoring)
            StoringErrors.ClearErrorPoints();
        if (operation == Operation.Load || LoadingCompromisedBecauseOfStoring)
        {
            LoadingErrors.ClearErrorPoints();
            CacheRefreshErrors.ClearErrorPoints();
        }

        LoadingCompromisedBecauseOfStoring = false;
    }

    internal void ClearErrorsForAllDependencies(Operation operation)
    {
        ClearErrors(operation);
        if (DirectDependencies.Count == 0)
            return;

        foreach (var dependency in AllDependencies())
            dependency.ClearErrors(operation);
    }

    /// <summary>What it no longer needs is not kept for its sake.</summary>
    internal void SetDependencies(List<AssetBundleState> needs)
    {
        foreach (var former in DirectDependencies.Except(needs))
        {
            former.Usage.CacheDependents.Remove(this);
            former.Usage.RamDependents.Remove(this);
        }

        DirectDependencies.Clear();
        DirectDependencies.AddRange(needs);
    }

    internal void AddCacheUsageToDependencies() => DirectDependencies.ForEach(needed => needed.Usage.CacheDependents.AddIfNotPresent(this));

    internal void AddRamUsageToDependencies() => DirectDependencies.ForEach(needed => needed.Usage.RamDependents.AddIfNotPresent(this));

    internal void RemoveCacheUsageFromDependencies()
    {
        foreach (var needed in DirectDependencies)
        {
            needed.Usage.CacheDependents.Remove(this);
            if (needed is { DependencyOnly: true, Usage.CacheDependents.Count: 0 })
                needed.Usage.SetShouldBeDeleted(true);
        }
    }

    internal void RemoveRamUsageFromDependencies()
    {
        foreach (var needed in DirectDependencies)
        {
            var wasUsed = needed.Usage.RamDependents.Remove(this);
            if (wasUsed && needed is { LoadingState: LoadingState.NotLoaded, Usage.ShouldBeInRam: false })
                needed.RemoveRamUsageFromDependencies();
        }
    }
}
