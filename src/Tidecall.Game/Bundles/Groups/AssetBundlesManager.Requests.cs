/*
 * Takes the wishes of callers and writes them into the bundles' records: declared, wanted in the
 * cache, held in memory, to be deleted. Hardly anything is carried out here. A request that may
 * create work calls Wake, and the worker then finds the work by looking at the records. Exceptions
 * are aborting a running download and telling a requestor about a bundle that is already loaded,
 * which happen inside the call.
 */
namespace Tidecall.Game.Bundles;

public partial class AssetBundlesManager
{
    /// <summary>Passes over an empty name and trims any other.</summary>
    public void DeclareBundle(string? bundleName, bool managed)
    {
        if (bundleName?.Trim() is not { Length: > 0 } name)
            return;

        // A record that exists is kept, with its state and holders. If it was there only as a
        // dependency, it was set up without the automatic wishes and gets them now. Managed can be
        // switched on by a later declaration but not off.
        var state = GetBundleState(name) ?? Worker.Declare(name, managed, dependencyOnly: false);
        if (state.DependencyOnly)
            state.Usage.Setup(Worker.AutoDownload, Worker.AutoLoad);
        (state.Managed, state.DependencyOnly) = (state.Managed || managed, false);
        Worker.Wake();
    }

    public void DeclareBundles(IEnumerable<string?> bundleNames, bool managed)
    {
        foreach (var name in bundleNames)
            DeclareBundle(name, managed);
    }

    /// <param name="silentDeclare">Declares the bundle if it is not declared yet.</param>
    public void SetBundlePriority(
        string bundleName, PriorityLayer layer, int grade = BundlePriority.Ungraded, bool promoteOnly = false, bool silentDeclare = false)
    {
        if (silentDeclare && !BundleExists(bundleName))
            DeclareBundle(bundleName, managed: true);
        // The worker is not woken, because a priority only ranks the candidates and doesn't make a
        // bundle one.
        if (GetBundleState(bundleName) is { } state)
            state.Priority = state.Priority.ChangedTo(new BundlePriority(layer, grade), promoteOnly);
    }

    public void SetBundlesPriority(
        IEnumerable<string> bundleNames, PriorityLayer layer, int grade = BundlePriority.Ungraded, bool promoteOnly = false,
        bool silentDeclare = false)
    {
        foreach (var name in bundleNames)
            SetBundlePriority(name, layer, grade, promoteOnly, silentDeclare);
    }

    public void SetAllBundlesPriority(PriorityLayer layer, int grade = BundlePriority.Ungraded, bool promoteOnly = false) =>
        SetBundlesPriority(GetDeclaredBundles(), layer, grade, promoteOnly);

    /// <summary>True also gives a download that was given up a new chance; false aborts one that is running.</summary>
    public bool SetBundleAsDownloadable(string bundleName, bool downloadable)
    {
        if (GetBundleState(bundleName) is not { } state)
            return false;

        state.Usage.SetShouldBeDownloaded(downloadable);
        // Without clearing the errors, a compromised bundle would stay no candidate however much
        // it is wanted, and a compromised dependency would keep barring the way.
        if (downloadable)
            state.ClearErrorsForAllDependencies(Operation.Download);
        else
            Worker.Files.AbortDownload(state.DesiredVariantBundleName);
        Worker.Wake();
        return true;
    }

    public bool SetBundlesAsDownloadable(IEnumerable<string> bundleNames, bool downloadable) =>
        ForAll(bundleNames, name => SetBundleAsDownloadable(name, downloadable));

    public void SetAllBundlesAsDownloadable(bool downloadable) => SetBundlesAsDownloadable(GetDeclaredBundles(), downloadable);

    public void InterruptDownload() => Worker.InterruptDownload();

    /// <summary>Deletes it from the cache as soon as no other bundle there needs it.</summary>
    public void RequestClearBundle(string bundleName, bool clearAllDependentBundles = false) =>
        RequestClearBundles([bundleName], clearAllDependentBundles);

    public void RequestClearBundles(IEnumerable<string> bundleNames, bool clearAllDependentBundles = false)
    {
        var doomed = bundleNames.Select(GetBundleState).OfType<AssetBundleState>().ToList();
        // The list grows while it is walked, so the dependents of dependents are reached too. If B
        // needs A and C needs B, clearing A gives [A], then [A, B], then [A, B, C]. Except leaves
        // out those already listed, which also ends the walk when bundles need each other in a
        // circle.
        for (var i = 0; i < doomed.Count; i++)
        {
            doomed[i].Usage.SetShouldBeDeleted(true);
            Worker.Files.AbortDownload(doomed[i].DesiredVariantBundleName);
            // The additions are gathered in a list of their own first, because the query reads the
            // very list that is extended.
            if (clearAllDependentBundles)
                doomed.AddRange([.. doomed[i].Usage.CacheDependentBundles.Except(doomed)]);
        }

        Worker.Wake();
    }

    public void RequestClearAllBundles() => RequestClearBundles(GetDeclaredBundles());

    /// <summary>Holds it in memory for the requestor, once it is in the cache. A load that was given up gets a new chance.</summary>
    public bool RequestLoadBundle(string bundleName, IBundleRequestor requestor)
    {
        if (GetBundleState(bundleName) is not { } state)
            return false;

        state.ClearErrorsForAllDependencies(Operation.Load);
        Worker.Wake();
        // When the data is already there no load will follow, so the requestor is told here,
        // before the method returns. It must be ready for that call when it makes the request.
        if (state.Usage.AddRequestor(requestor) && GetBundleLoadedData(bundleName) is { } data)
            requestor.OnRequestedBundleLoaded(bundleName, data);
        return true;
    }

    public bool RequestLoadBundles(IEnumerable<string> bundleNames, IBundleRequestor requestor) =>
        ForAll(bundleNames, name => RequestLoadBundle(name, requestor));

    public void RequestLoadAllBundles(IBundleRequestor requestor) => RequestLoadBundles(GetDeclaredBundles(), requestor);

    /// <summary>False when the requestor does not hold it.</summary>
    public bool RequestUnloadBundle(string bundleName, IBundleRequestor requestor) =>
        GetBundleState(bundleName) is { } state && Release(state, requestor);

    /// <summary>
    /// The result is false if a single bundle wasn't held, though the others have been released.
    /// </summary>
    public bool RequestUnloadBundles(IEnumerable<string> bundleNames, IBundleRequestor requestor) =>
        ForAll(bundleNames, name => RequestUnloadBundle(name, requestor));

    public void RequestUnloadAllBundles(IBundleRequestor requestor)
    {
        // By index: a cancelled waiter goes on inside the call, and may declare more.
        for (var i = 0; i < Worker.Bundles.Count; i++)
            Release(Worker.Bundles.GetAt(i).Value, requestor);
    }

    /// <summary>Handles every name, also after one has given false.</summary>
    private static bool ForAll(IEnumerable<string> names, Func<string, bool> request) =>
        names.Aggregate(true, (allApplied, name) => request(name) && allApplied);

    /// <summary>
    /// Shared by the single and the complete release. Letting go only takes the holder off and has
    /// the unload state judged anew; other holders keep the bundle in memory.
    /// </summary>
    private bool Release(AssetBundleState state, IBundleRequestor requestor)
    {
        if (IsDestroyed || !state.Usage.RemoveRequestor(requestor))
            return false;

        Worker.Operations.EvaluateUnloadState(state);
        Worker.Wake();
        // The hook depends on ShouldBeInRam alone, so it is not called while somebody else still
        // wants the bundle.
        if (!state.Usage.ShouldBeInRam)
            OnBundleLoadRequestCancelled(state.BundleName);
        return true;
    }
}
