/*
 * Execute dispatches an elected operation to a private method that moves the bundle's state, has
 * the group's file host do the work and notifies requestors, listeners and the manager. Only a
 * download can outlast that call; it ends in OnDownloadEnded. Failures add points to the counters
 * of the state until one is compromised, and GiveUp then announces the failure. Loading and
 * storing also maintain the usage marks on dependencies, which decide what may leave memory or the
 * cache next.
 */
namespace Tidecall.Game.Bundles;

/// <summary>Carries out what the worker has elected, one operation at a time, and tells everybody what has come of it.</summary>
internal sealed class BundleOperations(
    AssetBundlesManager manager, ExecutorGroupHost files, IReadOnlyDictionary<string, AssetBundleState> bundles)
{
    /// <summary>
    /// Mixed types: Tell picks those that implement the interface concerned, so one object can
    /// receive several kinds of notice.
    /// </summary>
    public List<object> Listeners { get; } = [];

    /// <summary>
    /// Set before the operation runs, so those notified during it already see it here; it stays
    /// after the end.
    /// </summary>
    public ElectedOperation? Last { get; private set; }

    public bool IsDownloading { get; private set; }

    /// <summary>Would not load, and has to be fetched again.</summary>
    public AssetBundleState? Outdated { get; set; }

    /// <summary>
    /// Clears only the record. The file host must have unloaded the bundle before, because its name
    /// comes from LoadedVariant.
    /// </summary>
    public static void RegisterBundleUnloaded(AssetBundleState state)
    {
        (state.LoadedVariant, state.LoadingState, state.LoadedData) = (null, LoadingState.NotLoaded, null);
        // The release passes on through dependencies that are not loaded and not needed. A
        // resident one keeps its own dependencies marked until it is unloaded itself.
        state.RemoveRamUsageFromDependencies();
    }

    /// <summary>A bundle that nobody needs is marked for unloading, or no longer needs its own dependencies.</summary>
    public void EvaluateUnloadState(AssetBundleState state)
    {
        if (state.Usage.ShouldBeInRam)
            return;

        if (state.LoadingState == LoadingState.InRam)
        {
            // Dependencies stay marked as used while the data is resident. Listeners hear of the
            // unload now, and a second call finds neither branch open, so they are told once.
            state.LoadingState = LoadingState.WaitForUnloading;
            Tell<IUnloadBundleListener>(listener => listener.OnBundleUnloaded(manager, state.BundleName));
        }
        else if (state.LoadedData is null)
        {
            // Nothing is resident, so dependencies marked for a load that is no longer wanted can
            // go at once.
            state.RemoveRamUsageFromDependencies();
        }
    }

    /// <summary>Unloads all that nobody needs, whatever the memory policy says.</summary>
    public void FreeMemoryImmediate()
    {
        // Searched afresh each time, because an unload can free more. If A needs B and both are
        // resident, the first pass unloads A and marks B as waiting, provided nothing else needs
        // it; the next unloads B.
        while (bundles.Values.FirstOrDefault(state => state is { LoadingState: LoadingState.WaitForUnloading, Usage.ShouldBeInRam: false })
               is { } unused)
        {
            ResolvePendingUnload(unused);
            // Only after the unload, since until then the bundle still counts as a user of its
            // dependencies.
            unused.DirectDependencies.ForEach(EvaluateUnloadState);
        }
    }

    /// <summary>True when the operation has ended already.</summary>
    public bool Execute(ElectedOperation operation)
    {
        Last = operation;
        switch (operation.Operation)
        {
            case Operation.Download:
                return Download(operation);
            case Operation.Load:
                Load(operation);
                break;
            case Operation.Unload:
                EvaluateUnloadState(operation.Candidate);
                break;
            case Operation.Delete:
                Delete(operation.Candidate);
                break;
            default:
                ResolvePendingUnload(operation.Candidate);
                break;
        }

        return true;
    }

    /// <summary>What can't be downloaded can't be loaded either.</summary>
    public void GiveUp(AssetBundleState state, Operation operation)
    {
        var name = state.BundleName;
        state.LoadingErrors.Compromise();
        if (operation == Operation.Download)
        {
            // Both counters fall together, and the flag lets a later successful download clear
            // both.
            state.StoringErrors.Compromise();
            state.LoadingCompromisedBecauseOfStoring = true;
            Tell<IBundleCacheStateListener>(listener => listener.OnBundleDownloadFailed(manager, name));
        }

        // With the bundle still in memory, as when fetching another variant fails, its holders
        // keep what they have and hear of no loading failure.
        if (!state.Usage.ShouldBeInRam || state.LoadingState == LoadingState.InRam)
            return;

        TellRequestors(state, requestor => requestor.OnRequestedBundleLoadingFailed(name, BundleLoadingFailedReason.Compromised));
        Tell<ILoadBundleErrorListener>(listener => listener.OnBundleLoadingError(manager, name));
        manager.OnBundleLoadInRamFailed(name);
    }

    public void Tell<T>(Action<T> notify)
    {
        // Iterates over a copy, because a listener may add or remove listeners while it is being
        // told.
        foreach (var listener in Listeners.OfType<T>().ToArray())
            Host.Guard(listener, notify);
    }

    private static int PointsFor(DownloadError error) => error switch
    {
        DownloadError.ServerError or DownloadError.InsufficientSpace or DownloadError.Other => CumulativeErrors.BigErrorPoints,
        DownloadError.NetworkUnreachable => CumulativeErrors.MediumErrorPoints,
        DownloadError.NetworkUnstable => CumulativeErrors.SmallErrorPoints,
        _ => 0,
    };

    private static void TellRequestors(AssetBundleState state, Action<IBundleRequestor> notify)
    {
        foreach (var requestor in state.Usage.Requestors.ToArray())
            Host.Guard(requestor, notify);
    }

    private bool Download(ElectedOperation operation)
    {
        // The variant is remembered because the desired one may change before the download ends.
        var (state, variant) = (operation.Candidate, operation.Candidate.DesiredVariant);
        (state.StoringState, IsDownloading) = (StoringState.Downloading, true);
        // The callback may run inside this call; it then clears IsDownloading, and the operation
        // counts as ended.
        if (files.DownloadBundle(state.DesiredVariantBundleName, error => OnDownloadEnded(operation, variant, error)))
            return !IsDownloading;

        (state.StoringState, IsDownloading) = (StoringState.NotPresent, false);
        return false;
    }

    private void OnDownloadEnded(ElectedOperation operation, string? variant, ErrorReason? reason)
    {
        var state = operation.Candidate;
        (IsDownloading, state.StoringState) = (false, reason is null ? StoringState.InCache : StoringState.NotPresent);
        // An abort is no error: no points, no notice. Dependencies are only released, and one
        // declared solely as a dependency is marked for deletion when its last cache user goes.
        if (reason == ErrorReason.Aborted)
        {
            state.RemoveCacheUsageFromDependencies();
            operation.Elected.RemoveCacheUsageFromDependencies();
        }
        else if (reason is not null)
        {
            OnDownloadFailed(operation, DownloadErrorConverter.Convert(reason));
        }
        else
        {
            (state.CurrentVariant, state.CurrentVariantIsInUse, state.DownloadTrouble) = (variant, true, DownloadError.None);
            state.ClearErrors(Operation.Download);
            // Needs the new CurrentVariant. If "hd" arrived but "sd" is desired by now, a pending
            // request to download again stands.
            state.Usage.ReDownloadRequired &= !state.IsUsingDesiredVariant;
            Tell<IBundleCacheStateListener>(listener => listener.OnBundleDownloaded(manager, state.BundleName));
        }
    }

    private void OnDownloadFailed(ElectedOperation operation, DownloadError error)
    {
        var (state, elected) = (operation.Candidate, operation.Elected);
        state.DownloadTrouble = elected.DownloadTrouble = error;
        // The candidate is what was fetched, the elected bundle what it was fetched for. The
        // latter gets small points, whatever the error.
        state.StoringErrors.Add(PointsFor(error));
        if (elected != state)
            elected.StoringErrors.Add(CumulativeErrors.SmallErrorPoints);

        // Decided before anybody is told, because those who are told may ask again at once.
        var givesUpElected = elected != state && (state.StoringErrors.IsCompromised || elected.StoringErrors.IsCompromised);
        // An elected bundle falls with its candidate, however few points it has itself; the
        // reverse does not hold.
        if (state.StoringErrors.IsCompromised)
            GiveUp(state, Operation.Download);
        if (givesUpElected)
            GiveUp(elected, Operation.Download);
    }

    private void Load(ElectedOperation operation)
    {
        var state = operation.Candidate;
        // A bundle waiting for unloading with suitable data skips the file and simply becomes
        // InRam again. Raw data for a now managed bundle, or another variant, is replaced.
        if (!state.HasUsableData || !state.HasLoadedCurrentVariant)
        {
            files.UnloadBundle(state.LoadedVariantBundleName);
            state.LoadingState = LoadingState.Loading;
            state.LoadedData = files.LoadBundle(state.CurrentVariantBundleName, loadAllAssets: state.Managed);
        }

        if (state.LoadedData is not { } data)
        {
            OnLoadFailed(operation);
            return;
        }

        (state.LoadingState, state.LoadedVariant) = (LoadingState.InRam, state.CurrentVariant);
        state.ClearErrors(Operation.Load);
        NotifyLoadSuccess(state, data);
    }

    /// <summary>A damaged file, which has left the cache, is fetched again, three times at the most.</summary>
    private void OnLoadFailed(ElectedOperation operation)
    {
        var state = operation.Candidate;
        // Once the refreshes are used up, failures score medium points instead of small ones.
        var refreshesFailed = state.CacheRefreshErrors.HasConsecutiveErrors;
        state.LoadingState = LoadingState.NotLoaded;
        state.LoadingErrors.Add(refreshesFailed ? CumulativeErrors.MediumErrorPoints : CumulativeErrors.SmallErrorPoints);
        if (state.LoadingErrors.IsCompromised)
        {
            GiveUp(state, Operation.Load);
        }
        else if (state.LoadingErrors.HasConsecutiveErrors && !refreshesFailed && !files.IsBundleInCache(state.CurrentVariantBundleName))
        {
            state.Usage.ReDownloadRequired = true;
            // The new download competes with the priority of the bundle that wanted the load.
            state.Usage.AddPriorityModifier(operation.Elected.Priority);
            state.CacheRefreshErrors.Add(CumulativeErrors.SmallErrorPoints);
            Outdated = state;
        }
    }

    private void NotifyLoadSuccess(AssetBundleState state, AssetBundleLoadedData data)
    {
        var name = state.BundleName;
        // Also reached when the data was resident already, so a requestor can be told of the same
        // data again.
        TellRequestors(state, requestor => requestor.OnRequestedBundleLoaded(name, data));
        if (data is ContentBundleLoadedData content)
            Tell<ILoadManagedContentBundleListener>(listener => listener.OnManagedContentBundleLoaded(manager, name, content.AllAssets));
        else if (data is SceneBundleLoadedData scenes)
            Tell<ILoadSceneBundleListener>(listener => listener.OnSceneBundleLoaded(manager, name, scenes.SceneNames));
        else if (data is UnmanagedBundleLoadedData raw)
            Tell<ILoadUnmanagedBundleListener>(listener => listener.OnUnmanagedBundleLoaded(manager, name, raw.AssetBundleReference));

        // Last, because those who await the bundle go on inside this call and may let go of it at once.
        manager.OnBundleLoadInRamSucceeded(name, data);
    }

    private void Delete(AssetBundleState state)
    {
        var name = state.CurrentVariantBundleName;
        state.StoringState = StoringState.Clearing;
        Tell<IBundleCacheStateListener>(listener => listener.OnBundleCleared(manager, name));
        files.RemoveBundle(name);
        (state.CurrentVariantIsInUse, state.StoringState) = (false, StoringState.NotPresent);
        // Dependencies without another cache user may now be marked for deletion in turn.
        state.RemoveCacheUsageFromDependencies();
    }

    private void ResolvePendingUnload(AssetBundleState state)
    {
        state.LoadingState = LoadingState.Unloading;
        // Must precede the next call, which clears the LoadedVariant this name is built from.
        files.UnloadBundle(state.LoadedVariantBundleName);
        RegisterBundleUnloaded(state);
    }
}
