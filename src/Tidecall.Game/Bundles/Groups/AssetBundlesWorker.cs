/*
 * Drives a bundle group frame by frame. Work repeats Step, which serves a manifest update first,
 * then a group load, and after that starts single operations chosen by the helper and carried out
 * by BundleOperations. Manager, helper and operations share one dictionary of records. The flag
 * hasSomethingToDo lets an idle group cost next to nothing, so whoever changes a record in a way
 * that may create work must call Wake.
 */
namespace Tidecall.Game.Bundles;

/// <summary>Keeps the records of a group's bundles, and does one operation at a time to bring them where they are wanted.</summary>
internal sealed class AssetBundlesWorker
{
    /// <summary>
    /// Operations that end inside their call follow each other in one frame for this long, unless they are of low priority.
    /// </summary>
    private static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(12);

    /// <summary>A load ends the frame's work sooner: it happens in the midst of play, and the views that get it have work too.</summary>
    private static readonly TimeSpan LoadBudget = TimeSpan.FromMilliseconds(1.5);

    /// <summary>
    /// Tried from the left until one can start, so what frees memory comes before what fills it,
    /// and a download starts only when the other four have nothing to start.
    /// </summary>
    private static readonly Operation[] StandardOrder =
        [Operation.ResolvePendingUnload, Operation.Unload, Operation.Load, Operation.Delete, Operation.Download];

    // After an unload, so that a long row of them can't keep anybody waiting.
    private static readonly Operation[] LoadFirstOrder =
        [Operation.Load, Operation.Delete, Operation.Download, Operation.Unload, Operation.ResolvePendingUnload];

    private readonly AssetBundlesManager manager;
    private readonly AssetBundlesOperationHelper operationHelper;
    /// <summary>
    /// Cleared only after a pass in which no operation had any candidate.
    /// </summary>
    private bool hasSomethingToDo = true;

    public AssetBundlesWorker(AssetBundlesManager manager, ExecutorGroupHost files)
    {
        (this.manager, Files) = (manager, files);
        operationHelper = new AssetBundlesOperationHelper(Bundles);
        Operations = new BundleOperations(manager, files, Bundles);
    }

    public ExecutorGroupHost Files { get; }

    /// <summary>In the order of their declaration.</summary>
    public OrderedDictionary<string, AssetBundleState> Bundles { get; } = [];

    public BundleOperations Operations { get; }

    public MemoryPolicy Memory { get; } = new();

    public bool UpdateManifestRequested { get; set; }

    public bool LoadGroupRequested { get; set; }

    /// <inheritdoc cref="AssetBundlesManager.ManifestTrouble"/>
    public DownloadError ManifestTrouble { get; private set; } = DownloadError.None;

    public bool AutoDownload { get; set; }

    public bool AutoLoad { get; set; }

    public string[] ActiveVariants { get; private set; } = [];

    public bool IsGroupLoaded { get; private set; }

    public bool HasManifestWork => UpdateManifestRequested || LoadGroupRequested;

    /// <summary>
    /// Before the group is loaded the flag doesn't count, as the records can't be read yet.
    /// </summary>
    public bool IsWorking => HasManifestWork || Operations.IsDownloading || (IsGroupLoaded && hasSomethingToDo);

    /// <summary>
    /// Follows the last operation, not the waiting ones. Work uses it to stop after each step of
    /// low priority.
    /// </summary>
    public PriorityLayer CurrentPriorityLayer =>
        !IsWorking ? PriorityLayer.Low : IsGroupLoaded ? Operations.Last?.Priority.Layer ?? PriorityLayer.Standard : PriorityLayer.High;

    public void Wake() => hasSomethingToDo = true;

    public void Work()
    {
        if (!IsWorking)
            return;

        var start = Host.Current.WorkClock.GetTimestamp();
        // At least one step is done per call, and time is checked only between steps, so a long
        // operation is not cut short. At 2 ms the frame goes on after an unload but ends after a
        // load.
        while (Step() && !manager.IsPaused && CurrentPriorityLayer != PriorityLayer.Low && HasTime())
        {
        }

        bool HasTime() => Host.Current.WorkClock.GetElapsedTime(start)
            < (Operations.Last?.Operation == Operation.Load ? LoadBudget : FrameBudget);
    }

    public AssetBundleState Declare(string name, bool managed, bool dependencyOnly)
    {
        // The record must be in the dictionary before ReadState runs. That declares missing
        // dependencies through Require, and two bundles that need each other would otherwise
        // declare one another without end. An existing record of that name would be replaced, so
        // callers look for one first.
        var state = Bundles[name] = new AssetBundleState(name, managed, dependencyOnly);
        state.Usage.Setup(AutoDownload && !dependencyOnly, AutoLoad && !dependencyOnly);
        if (IsGroupLoaded)
            ReadState(state);
        Wake();
        return state;
    }

    public void SetActiveVariants(string[] variants, bool autoDownloadChangedBundles)
    {
        ActiveVariants = variants;
        Wake();
        // Goes through a copy, because ReadState may declare dependencies. Without a loaded group
        // the variants are only stored, and LoadGroup applies them.
        foreach (var state in IsGroupLoaded ? Bundles.Values.ToArray() : [])
        {
            var before = state.DesiredVariant;
            SelectDesiredVariant(state);
            // A bundle that is not in the cache can simply switch and is read anew. Any other
            // keeps its file, and is marked for another download only if the caller wants that.
            if (state.StoringState == StoringState.NotPresent && state.DesiredVariant != before)
                ReadState(state);
            else if (autoDownloadChangedBundles && (!state.IsUsingDesiredVariant || state.DesiredVariant != before))
                state.Usage.ReDownloadRequired = true;
        }
    }

    public void InterruptDownload()
    {
        // The running file belongs to the candidate, which may be a dependency of the elected
        // bundle.
        if (Operations.IsDownloading)
            Files.AbortDownload(Operations.Last!.Candidate.DesiredVariantBundleName);
    }

    public void ResetGroup(bool unloadAllGroupBundles)
    {
        if (!Files.IsGroupLoaded)
            return;
        UnloadGroup(unloadAllGroupBundles);
        Bundles.Values.ToList().ForEach(BundleOperations.RegisterBundleUnloaded);
    }

    /// <summary>True when something was done and more can follow at once.</summary>
    private bool Step()
    {
        // Nothing else is started while the manifest is being replaced.
        if (Files.IsUpdatingManifest)
            return false;

        // The update goes before the load, so that a group for which both are asked is loaded from
        // the new manifest.
        if (UpdateManifestRequested)
            UpdateManifest();
        else if (LoadGroupRequested)
            LoadGroup();
        else
            return IsGroupLoaded && hasSomethingToDo && !Operations.IsDownloading && StartNextOperation();
        return true;
    }

    private void UpdateManifest()
    {
        Operations.Tell<IManifestListener>(listener => listener.OnManifestUpdateStarted(manager));
        Files.UpdateManifest(reason =>
        {
            // The request stands until the result is in, which keeps IsWorking true. It is cleared
            // before the listeners are told, so that a new request from one of them is not lost.
            UpdateManifestRequested = false;
            var error = ManifestTrouble = DownloadErrorConverter.Convert(reason);
            if (reason is not (null or ErrorReason.Aborted))
                PlatformLog.Error($"OnManifestUpdateOutcome error: {error}");
            Operations.Tell<IManifestListener>(listener => listener.OnManifestUpdateEnded(manager, reason is null, error));
        });
    }

    private void LoadGroup()
    {
        // Cleared also when the load fails, so another attempt needs another request.
        LoadGroupRequested = false;
        IsGroupLoaded = Files.LoadGroup();
        // Copied, since reading may add records. Those added are read by Declare itself, because
        // IsGroupLoaded is already true.
        if (IsGroupLoaded)
            Bundles.Values.ToList().ForEach(ReadState);
        Wake();
        manager.OnGroupLoadingEnded(IsGroupLoaded);
    }

    private void UnloadGroup(bool unloadAllGroupBundles)
    {
        IsGroupLoaded = false;
        Files.UnloadGroup(unloadAllGroupBundles);
    }

    /// <summary>
    /// Brings a record in line with the files and the manifest. The dependencies are set before
    /// usage is added to them, and usage is added only for what is really in the cache or in
    /// memory.
    /// </summary>
    private void ReadState(AssetBundleState state)
    {
        state.ClearErrors(Operation.Download);
        state.ClearErrors(Operation.Load);
        SelectDesiredVariant(state);

        var name = state.CurrentVariantBundleName;
        state.StoringState = Files.IsBundleInCache(name) ? StoringState.InCache : StoringState.NotPresent;
        // A file that is found while no variant is in use counts as the desired one.
        if (state is { StoringState: StoringState.InCache, CurrentVariantIsInUse: false })
            (state.CurrentVariant, state.CurrentVariantIsInUse) = (state.DesiredVariant, true);

        // Both names are asked, as the variant in memory may differ from the current one. A
        // pending unload stays pending.
        if (!Files.IsBundleInRam(name) && !Files.IsBundleInRam(state.LoadedVariantBundleName))
            state.LoadingState = LoadingState.NotLoaded;
        else if (state.LoadingState != LoadingState.WaitForUnloading)
            state.LoadingState = LoadingState.InRam;

        state.SetDependencies([.. Files.GetDirectDependencies(name).Select(Require)]);

        if (state.StoringState == StoringState.InCache)
            state.AddCacheUsageToDependencies();
        if (state.LoadingState == LoadingState.InRam)
            state.AddRamUsageToDependencies();
    }

    private AssetBundleState Require(string name) =>
        Bundles.GetValueOrDefault(name) ?? Declare(name, managed: false, dependencyOnly: true);

    private void SelectDesiredVariant(AssetBundleState state)
    {
        var built = Files.GetVariants(state.BundleName);
        state.IsUnlisted = built.Count == 0;
        // The first active variant that was built wins, then the build without a variant, then the
        // first there is. With hd and sd active, a bundle built plain and as sd gives sd, one
        // built plain and as xl gives the plain one, and one built only as xl gives xl.
        state.DesiredVariant = ActiveVariants.FirstOrDefault(built.Contains) ?? (built.Contains(null) ? null : built.FirstOrDefault());
    }

    private bool StartNextOperation()
    {
        // An outdated bundle goes before any election. The wish is checked again, as it may have
        // been withdrawn; then nothing is done and the next step follows.
        if (Operations.Outdated is { } outdated)
        {
            Operations.Outdated = null;
            return !outdated.Usage.ShouldBeDeleted || Operations.Execute(AssetBundlesOperationHelper.Begin(Operation.Delete, outdated, outdated));
        }

        var workRemains = false;
        foreach (var operation in Operations.Last?.Operation == Operation.ResolvePendingUnload ? LoadFirstOrder : StandardOrder)
        {
            var force = operation == Operation.ResolvePendingUnload && Memory.DemandsUnloads(Bundles.Values);
            var result = operationHelper.EvaluateNextOperation(operation, force, out var found);
            workRemains |= result != CandidateEvaluationResult.NotFound;
            // Done before the found operation is executed, and outside the helper's walk, since it
            // reaches the holders. The queue is filled only along with an exclusion, so
            // workRemains is true and a Wake caused here is not overwritten below.
            while (operationHelper.GivenUp.TryDequeue(out var hopeless))
                Operations.GiveUp(hopeless.State, hopeless.Operation);
            if (found is not null)
                return Operations.Execute(found);
        }

        // Something waits for a dependency or for the end of a back-off. The flag stays set, so
        // the next frame looks again.
        if (workRemains)
            return false;

        hasSomethingToDo = false;
        Memory.OnWorkFinished();
        return false;
    }
}
