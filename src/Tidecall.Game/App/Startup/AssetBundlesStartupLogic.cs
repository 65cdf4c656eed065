/*
 * Gets the bundle manifests before the game goes on, and retries when that fails. Trigger has to
 * run first, since it fills the managers that the other methods go through and listens to them.
 * WaitForCompletion calls LoadContent, which requests the manifests and waits until
 * OnManifestUpdateEnded clears loadingOngoing. That callback chooses between loading the group,
 * another try through WaitAndRetry, and giving up for all managers together.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>The start-up step that brings the groups' manifests, declares the game's bundles and loads the tutorials.</summary>
public sealed class AssetBundlesStartupLogic : IStartupLogicAwaitable, IManifestListener, IDisposable
{
    private const int MaxRetryAttempts = 3;
    private const float RetrySeconds = 1, PatienceSeconds = 10, LocalCopySeconds = 1;

    private static readonly TimeSpan TutorialsPatience = TimeSpan.FromSeconds(3);

    [Inject] private readonly Model model = null!;
    [Inject] private readonly GetMainScopeCancellationToken getCancellationToken = null!;
    [Inject] private readonly BundlesDownloadService downloadService = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly ClientLocalStorageHelper storageHelper = null!;

    private readonly Dictionary<AssetBundlesManager, ManagerState> managers = [];
    private CancellationToken cancellation;
    private bool loadingOngoing, loadingSucceeded;
    private float patienceEndsAt;

    public int Priority => 0;

    public bool HasTriggerCondition => !loadingSucceeded;

    public void Trigger()
    {
        // The groups outlast the session.
        getCancellationToken().Register(Dispose);
        // TryAdd is false for a manager already known, so a second Trigger doesn't add this
        // listener twice.
        foreach (var manager in AssetBundlesControl.GetAllManagers().Where(manager => managers.TryAdd(manager, new ManagerState())))
            manager.AddListener(this);
    }

    public async Task WaitForCompletion()
    {
        var token = getCancellationToken();
        // A failure is only logged, and start-up continues with the bundles declared all the same.
        if (!await LoadContent(token))
            logger.LogRelease(LogLevel.Error, "Failed to download asset bundles");
        downloadService.DeclareBundles();

        // What takes longer is awaited on the download page, which says why.
        await downloadService.LoadTutorial(token).Briefly(TutorialsPatience, token);

        // Copying from the folder beside the program is over in a moment, and the download page would only flash.
        if (ExecutorRetriever.Retrieve().SourceUrlHost?.StartsWith("file://", StringComparison.Ordinal) == true)
        {
            var deadline = Clock.Time + LocalCopySeconds;
            // Ends at full progress or after the deadline, whichever comes first.
            await Wait.Until(() => downloadService.GetDownloadProgress(PriorityLayer.Standard) >= 1 || Clock.Time > deadline, token);
        }
    }

    /// <summary>False when a manifest can't be had. The groups then go on with the manifests that are on the device.</summary>
    public async Task<bool> LoadContent(CancellationToken token)
    {
        foreach (var (manager, state) in managers)
        {
            state.Ready = false;
            manager.ResetGroup(unloadAllGroupBundles: true);
        }

        // Has to come before the requests, so that they go out with the host already set.
        SetupSourceUrlHost();
        (loadingOngoing, loadingSucceeded, cancellation) = (managers.Count > 0, managers.Count == 0, token);
        patienceEndsAt = Clock.Time + PatienceSeconds;
        // The flags are set by now, because answers that come while loadingOngoing is false are
        // dropped. With no managers the wait ends at once and the result is true.
        foreach (var manager in managers.Keys)
            manager.RequestUpdateManifest();
        await Wait.While(() => loadingOngoing, token);
        return loadingSucceeded;
    }

    public void OnManifestUpdateEnded(AssetBundlesManager manager, bool succeeded, DownloadError error)
    {
        // Drops answers that come after success, after giving up or after the session has ended.
        if (!loadingOngoing || cancellation.IsCancellationRequested)
            return;

        // The count decides what a failure leads to: at 1 there is another try even when the
        // patience has run out, at 2 only while it lasts, and at 3 none. ServerError and
        // InsufficientSpace give up at any count.
        var state = managers[manager];
        (state.Ready, state.RetryAttempts) = (succeeded, state.RetryAttempts + 1);
        if (succeeded)
        {
            manager.RequestLoadGroup();
            // With three managers, the first two successes leave loadingOngoing true and only the
            // third ends the wait.
            loadingSucceeded = managers.Values.All(other => other.Ready);
            loadingOngoing = !loadingSucceeded;
        }
        else if (state.RetryAttempts >= MaxRetryAttempts || (state.RetryAttempts > 1 && Clock.Time > patienceEndsAt)
                 || error is DownloadError.ServerError or DownloadError.InsufficientSpace)
        {
            // The download page says what is wrong, and goes on asking.
            loadingOngoing = false;
            // The ready managers were asked to load their groups when they succeeded, so only the
            // others are asked here.
            foreach (var (unready, _) in managers.Where(other => !other.Value.Ready))
                unready.RequestLoadGroup();
        }
        else
        {
            WaitAndRetry(manager).Forget();
        }
    }

    public void Dispose()
    {
        foreach (var manager in managers.Keys)
            manager.RemoveListener(this);
    }

    private async Task WaitAndRetry(AssetBundlesManager manager)
    {
        await Wait.Seconds(RetrySeconds, cancellation);
        // Another manager may have given up during the pause, and then no further request is
        // wanted.
        if (loadingOngoing)
            manager.RequestUpdateManifest();
    }

    private void SetupSourceUrlHost()
    {
        var executor = ExecutorRetriever.Retrieve();
        var config = BuildConfigurations.AssetBundlesBuildConfig.GetConfig() ?? new AssetBundleConfig();
        var named = model.GetAll<RemoteBundlePath>().FirstOrDefault(path => path.Id == config.ModelRemoteBundlePathId)?.Uri;
        // The model's address wins, unless the configuration insists on its own or the model names
        // none.
        var host = config.AlwaysOverwrite || string.IsNullOrEmpty(named) ? config.ResolvedBucketUrl : named;
        // Bundles cached from a different host are deleted. When no host was set before, the cache
        // stays.
        if (!string.IsNullOrEmpty(executor.SourceUrlHost) && executor.SourceUrlHost != host)
            storageHelper.ClearAssetBundles();
        executor.SourceUrlHost = host;
    }

    private sealed class ManagerState
    {
        public bool Ready { get; set; }

        public int RetryAttempts { get; set; }
    }
}
