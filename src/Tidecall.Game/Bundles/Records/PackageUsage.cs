namespace Tidecall.Game.Bundles;

public enum CacheCriteria { Keep, Add, Remove }

/// <summary>Everything that says whether a bundle should be on disk and in memory.</summary>
public sealed class PackageUsage(AssetBundleState state)
{
    private readonly List<IBundleRequestor> requestors = [];

    // When the oldest change that has not been served yet was asked for. They break ties in elections.
    private float? firstCacheChangeTime, firstRequestorChangeTime;

    public AssetBundleState State => state;

    public CacheCriteria CacheCriteria { get; private set; }

    public bool ShouldBeInRamByDefault { get; set; }

    /// <summary>In the order of their arrival.</summary>
    public IReadOnlyList<IBundleRequestor> Requestors => requestors;

    /// <summary>The bundles in memory, or on their way there, that need this one.</summary>
    public IReadOnlyList<AssetBundleState> DependentBundles => RamDependents;

    public IReadOnlyList<AssetBundleState> CacheDependentBundles => CacheDependents;

    /// <summary>A higher priority, lent by a bundle that waits for this one.</summary>
    public BundlePriority? PriorityModifier { get; private set; }

    /// <summary>The cached file must be deleted and fetched again.</summary>
    public bool ReDownloadRequired { get; internal set; }

    public bool ShouldBeDownloaded =>
        CacheCriteria == CacheCriteria.Add || (state.StoringState == StoringState.NotPresent && (ReDownloadRequired || IsNeededInCache));

    public bool ShouldBeDeleted => state.StoringState == StoringState.InCache
        ? ReDownloadRequired || (CacheCriteria == CacheCriteria.Remove && !IsNeededInCache)
        : CacheCriteria == CacheCriteria.Remove;

    public bool ShouldBeInRam => ShouldBeInRamByDefault || requestors.Count > 0 || RamDependents.Count > 0;

    internal List<AssetBundleState> RamDependents { get; } = [];

    internal List<AssetBundleState> CacheDependents { get; } = [];

    private bool IsNeededInCache => CacheDependents.Count > 0;

    /// <summary>False leaves a wish for deletion alone. True when something changed.</summary>
    public bool SetShouldBeDownloaded(bool value) => Wish(CacheCriteria.Add, value);

    /// <summary>False leaves a wish for a download alone. True when something changed.</summary>
    public bool SetShouldBeDeleted(bool value) => Wish(CacheCriteria.Remove, value);

    internal void Setup(bool shouldDownload, bool shouldBeInRamByDefault)
    {
        if (shouldDownload && CacheCriteria == CacheCriteria.Keep)
            CacheCriteria = CacheCriteria.Add;
        ShouldBeInRamByDefault = shouldBeInRamByDefault;
    }

    internal bool AddRequestor(IBundleRequestor requestor)
    {
        if (IndexOf(requestor) >= 0)
            return false;
        requestors.Add(requestor);
        firstRequestorChangeTime ??= Clock.Time;
        return true;
    }

    internal bool RemoveRequestor(IBundleRequestor requestor)
    {
        if (IndexOf(requestor) is not (>= 0 and var index))
            return false;
        requestors.RemoveAt(index);
        if (requestors.Count == 0)
            firstRequestorChangeTime ??= Clock.Time;
        return true;
    }

    internal void AddPriorityModifier(BundlePriority priority)
    {
        if (state.Priority < priority)
            PriorityModifier = PriorityModifier?.ChangedTo(priority, promoteOnly: true) ?? priority;
    }

    internal void NotifyOperationStarted(Operation operation)
    {
        if (IsOnDisk(operation))
            (firstCacheChangeTime, PriorityModifier) = (null, null);
        else
            firstRequestorChangeTime = null;
    }

    /// <summary>False unless both have asked for something.</summary>
    internal bool AskedBefore(PackageUsage other, Operation operation) =>
        IsOnDisk(operation) ? firstCacheChangeTime < other.firstCacheChangeTime : firstRequestorChangeTime < other.firstRequestorChangeTime;

    private static bool IsOnDisk(Operation operation) => operation is Operation.Download or Operation.Delete;

    private int IndexOf(IBundleRequestor requestor)
    {
        var index = requestors.Count - 1;
        while (index >= 0 && !ReferenceEquals(requestors[index], requestor))
            index--;
        return index;
    }

    private bool Wish(CacheCriteria criterion, bool value)
    {
        if (value == (CacheCriteria == criterion))
            return false;
        CacheCriteria = value ? criterion : CacheCriteria.Keep;
        firstCacheChangeTime ??= Clock.Time;
        return true;
    }
}
