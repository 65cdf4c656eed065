namespace Tidecall.Game.Bundles;

/// <summary>
/// One group of bundles. Requests may be made at any time after <see cref="Initialize"/>; they are served from the coming frame
/// on, once the group's manifest is loaded. An undeclared name gives false or null.
/// </summary>
public partial class AssetBundlesManager : Component
{
    public const string NotInitialized = "Trying to call a method before having initialized this AssetBundlesManager";

    private AssetBundlesWorker? worker;

    /// <summary>The name under which <see cref="AssetBundlesControl"/> finds it.</summary>
    public string? IdentifierName { get; init; }

    public AssetBundlesGroupData DefaultGroupData { get; init; } = new();

    public RAMHandlingCriteria DefaultRamHandlingCriteria { get; init; }

    public AssetBundlesGroupData? GroupData { get; private set; }

    public bool IsInitialized => worker is not null;

    /// <summary>Starts nothing new; a download that is running goes on.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Its manifest is loaded.</summary>
    public bool IsReady => Worker.IsGroupLoaded;

    /// <summary>Why the last update of the manifest failed.</summary>
    public DownloadError ManifestTrouble => Worker.ManifestTrouble;

    public bool IsWorking => Worker.IsWorking;

    public PriorityLayer CurrentPriorityLayer => Worker.CurrentPriorityLayer;

    private protected AssetBundlesWorker Worker => worker ?? throw new InvalidOperationException(NotInitialized);

    /// <summary>Only the first call counts.</summary>
    public void Initialize(
        Executor executor, AssetBundlesGroupData? groupData = null, bool downloadAllBundlesAutomatically = false,
        RAMHandlingCriteria? ramHandlingCriteria = null)
    {
        if (IsInitialized)
            return;

        GroupData = groupData ?? DefaultGroupData;
        worker = new AssetBundlesWorker(this, executor.DeclareGroup(GroupData))
        {
            AutoDownload = downloadAllBundlesAutomatically,
            Memory = { Criteria = ramHandlingCriteria ?? DefaultRamHandlingCriteria },
        };
        Device.Current.LowMemory += ApplicationOnLowMemory;
    }

    public void RequestUpdateManifest() => Worker.UpdateManifestRequested = true;

    /// <summary>Loads the manifest that is on disk, after an update if one has been asked for.</summary>
    public void RequestLoadGroup() => Worker.LoadGroupRequested = true;

    /// <summary>Forgets the manifest and what is loaded. Declarations and holders stay.</summary>
    public void ResetGroup(bool unloadAllGroupBundles) => Worker.ResetGroup(unloadAllGroupBundles);

    /// <summary>For the bundles that are declared afterwards.</summary>
    public void SetAutoDownload(bool value) => Worker.AutoDownload = value;

    /// <inheritdoc cref="SetAutoDownload"/>
    public void SetAutoLoad(bool value) => Worker.AutoLoad = value;

    public void SetRamHandlingCriteria(RAMHandlingCriteria criteria)
    {
        Worker.Memory.Criteria = criteria;
        Worker.Wake();
    }

    public void ResetRamHandlingCriteria() => SetRamHandlingCriteria(DefaultRamHandlingCriteria);

    public void EnableOnDemandUnloads(bool value) =>
        SetOnDemand(value ? MemoryPolicy.OnDemandUnloads.On : MemoryPolicy.OnDemandUnloads.Off);

    public void EnableUnloadsOnDemandOnce() => SetOnDemand(MemoryPolicy.OnDemandUnloads.UntilWorkIsFinished);

    public void ApplicationOnLowMemory() => worker?.Operations.FreeMemoryImmediate();

    public void AddListener(object listener) => Worker.Operations.Listeners.AddIfNotPresent(listener);

    public void RemoveListener(object listener) => Worker.Operations.Listeners.Remove(listener);

    /// <param name="variants">In the order of preference.</param>
    /// <param name="autoDownloadChangedBundles">Without it, a variant that is in the cache stays in use.</param>
    public void SetActiveVariants(IEnumerable<string> variants, bool autoDownloadChangedBundles) =>
        Worker.SetActiveVariants([.. variants], autoDownloadChangedBundles);

    protected internal virtual void OnGroupLoadingEnded(bool success) { }

    protected internal virtual void OnBundleLoadInRamSucceeded(string bundleName, AssetBundleLoadedData loadedData) { }

    /// <summary>Its download or its load has been given up.</summary>
    protected internal virtual void OnBundleLoadInRamFailed(string bundleName) { }

    /// <summary>Its last holder has let go before it was loaded.</summary>
    protected virtual void OnBundleLoadRequestCancelled(string bundleName) { }

    protected override void OnCreated() => AssetBundlesControl.RegisterManager(this);

    protected override void OnUpdate()
    {
        if (!IsPaused)
            worker?.Work();
    }

    protected override void OnDestroyed()
    {
        AssetBundlesControl.UnregisterManager(this);
        Device.Current.LowMemory -= ApplicationOnLowMemory;
    }

    private void SetOnDemand(MemoryPolicy.OnDemandUnloads mode)
    {
        Worker.Memory.OnDemand = mode;
        Worker.Wake();
    }
}
