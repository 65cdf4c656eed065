using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>
/// Loads the one asset that a view shows. A new entry abandons a load that is pending; the same entry object joins it. What
/// has been loaded is held until <see cref="Dispose"/>, or until the last load's token is cancelled.
/// </summary>
public class BundleLoader<T>(IBundleService<T> bundleService) : IBundleRequestor, IDisposable where T : Asset
{
    private readonly LatestRun loading = new();
    private Request? current;
    private CancellationTokenRegistration disposeWhenCancelled;
    private Action? preloadAction;
    private Action<T>? postloadAction;

    /// <summary>Runs before each new load.</summary>
    public BundleLoader<T> SetPreloadCallback(Action? action)
    {
        preloadAction = action;
        return this;
    }

    /// <summary>Runs when an asset has arrived.</summary>
    public BundleLoader<T> SetPostloadCallback(Action<T>? action)
    {
        postloadAction = action;
        return this;
    }

    /// <summary>Null when the asset can't be had. Ends as cancelled when the load is abandoned.</summary>
    public Task<T?> LoadBundle(IBundleEntry bundleEntry, CancellationToken cancellationToken = default)
    {
        if (cancellationToken.IsCancellationRequested)
        {
            Dispose();
            return Task.FromCanceled<T?>(cancellationToken);
        }

        if (current is not null && ReferenceEquals(current.Entry, bundleEntry))
            return current.Result.Task.Shared(cancellationToken);
        if (current is { Result.Task.IsCompleted: false })
            Dispose();

        CallPreloadAction();
        var request = current = new Request(bundleEntry);
        disposeWhenCancelled.Unregister();
        disposeWhenCancelled = cancellationToken.Register(Dispose);
        Load(request).Forget();

        // A cancellation ends it through Dispose.
        return request.Result.Task.Shared(CancellationToken.None);
    }

    /// <summary>Releases all that it holds. It can be used again afterwards.</summary>
    public void Dispose()
    {
        var abandoned = current;
        current = null;
        disposeWhenCancelled.Unregister();
        loading.Cancel();
        bundleService.FreeAllLoadedAssets(this);
        abandoned?.Result.TrySetCanceled();
    }

    protected virtual void CallPreloadAction() => preloadAction?.Invoke();

    protected virtual void CallPostloadAction(T asset) => postloadAction?.Invoke(asset);

    /// <summary>What happens to a target by default: it is hidden while its asset loads.</summary>
    protected static void SetEnabled(object? target, bool enabled)
    {
        if (target is Component component)
            component.Enabled = enabled;
        else if (target is not null)
            Assert.Fail($"{(enabled ? "DefaultPostLoadCallback" : "DefaultPreloadCallback")} is unavailable for object '{target}'");
    }

    private async Task Load(Request request)
    {
        using var run = loading.Start();
        try
        {
            var asset = await bundleService.WaitForLoadedAsset(this, request.Entry, run.Token);
            if (current != request)
                return;
            if (asset is null)
                current = null;
            else
                CallPostloadAction(asset);
            request.Result.TrySetResult(asset);
        }
        catch (Exception failure) when (current == request)
        {
            current = null;
            if (failure is OperationCanceledException)
                request.Result.TrySetCanceled();
            else
                request.Result.TrySetException(failure);
        }
    }

    private sealed class Request(IBundleEntry entry)
    {
        public IBundleEntry Entry => entry;

        public TaskCompletionSource<T?> Result { get; } = new();
    }
}
