namespace Tidecall.Game.Bundles;

/// <summary>A group whose bundles can be awaited.</summary>
public sealed class AsynchAssetBundleManager : AssetBundlesManager
{
    private readonly List<Awaiter> awaiters = [];
    private bool groupLoadFailed;

    /// <summary>
    /// Fetches and loads the bundle, and holds it for the requestor until that releases it, also after a failure. Null when it
    /// can't be had. A cancellation releases the hold.
    /// </summary>
    public async Task<AssetBundleLoadedData?> WaitForLoadedBundle(
        string bundleName, IBundleRequestor requestor, CancellationToken cancellationToken = default)
    {
        if (!BundleExists(bundleName))
        {
            requestor.OnRequestedBundleLoadingFailed(bundleName, BundleLoadingFailedReason.NotExist);
            return null;
        }

        if (awaiters.Find(other => other.BundleName == bundleName && ReferenceEquals(other.Requestor, requestor)) is { } earlier)
        {
            // It may have let go since, while others held on.
            GetBundleState(bundleName)!.Usage.AddRequestor(requestor);
            return await earlier.Completion.Task.Shared(cancellationToken);
        }

        RequestLoadBundle(bundleName, requestor);
        if (GetBundleLoadedData(bundleName) is { } data)
            return data;

        SetBundleAsDownloadable(bundleName, true);
        if (groupLoadFailed && !Worker.HasManifestWork)
            return null;

        var (awaiter, host) = (new Awaiter(bundleName, requestor), Host.Current);
        awaiters.Add(awaiter);
        using var registration = cancellationToken.Register(() =>
        {
            if (host.IsMainThread)
                Cancel(awaiter);
            else
                host.Post(() => Cancel(awaiter));
        });

        // The registration ends it, once it has let go of the bundle. Whoever joins later has a view of his own.
        return await awaiter.Completion.Task;
    }

    protected internal override void OnGroupLoadingEnded(bool success)
    {
        groupLoadFailed = !success;
        if (groupLoadFailed)
            Take(_ => true).ForEach(completion => completion.TrySetResult(null));
    }

    protected internal override void OnBundleLoadInRamSucceeded(string bundleName, AssetBundleLoadedData loadedData) =>
        Take(bundleName.Equals).ForEach(completion => completion.TrySetResult(loadedData));

    protected internal override void OnBundleLoadInRamFailed(string bundleName) =>
        Take(bundleName.Equals).ForEach(completion => completion.TrySetResult(null));

    protected override void OnBundleLoadRequestCancelled(string bundleName) =>
        Take(bundleName.Equals).ForEach(completion => completion.TrySetCanceled());

    private List<TaskCompletionSource<AssetBundleLoadedData?>> Take(Predicate<string> isBundle)
    {
        var taken = awaiters.FindAll(awaiter => isBundle(awaiter.BundleName));
        awaiters.RemoveAll(taken.Contains);
        return taken.ConvertAll(awaiter => awaiter.Completion);
    }

    private void Cancel(Awaiter awaiter)
    {
        if (awaiters.Remove(awaiter))
            RequestUnloadBundle(awaiter.BundleName, awaiter.Requestor);
        awaiter.Completion.TrySetCanceled();
    }

    private sealed class Awaiter(string bundleName, IBundleRequestor requestor)
    {
        public string BundleName => bundleName;

        public IBundleRequestor Requestor => requestor;

        public TaskCompletionSource<AssetBundleLoadedData?> Completion { get; } = new();
    }
}
