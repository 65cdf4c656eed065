using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

public sealed class ContentLoader : IContentLoader
{
    private readonly List<IContentLoaderModule> allModules = [];

    public Manifest? Manifest { get; private set; }

    public void Subscribe(IContentLoaderModule module) => allModules.AddIfNotPresent(module);

    public void Unsubscribe(IContentLoaderModule module) => allModules.Remove(module);

    public async Task<bool> LoadContent(
        IConnectionManager connection, ConnectionConfig config, LoginReply loginReply, Ondrel? discovery, CancellationToken cancellation)
    {
        var manifest = Manifest = Manifest.Load();
        manifest.SynchCache();

        // Until the load has ended there is no index on disk, so one that is cut off leaves nothing to be trusted.
        manifest.InvalidateCurrentManifest();

        using var loading = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        var modules = allModules.ToArray();
        var loads = Array.ConvertAll(modules, module =>
        {
            module.Setup(config, discovery, loginReply);

            // A document that is on its way needs no other module, and once it is here it needn't be asked for again.
            var token = module is PatchableJsonLoaderModule ? cancellation : loading.Token;
            return module.LoadContent(connection, manifest, discovery, token);
        });

        var failed = await FirstFailure(loads, loading, cancellation);
        if (cancellation.IsCancellationRequested)
            return false;

        manifest.Save();
        if (failed is null)
            return true;

        PlatformLog.Error($"Failed to load content at {modules[Array.IndexOf(loads, failed)].GetType().Name}");
        return failed.IsFaulted && await failed;
    }

    public bool ClearSavedData()
    {
        Manifest ??= Manifest.Load();
        Manifest.InvalidateCurrentManifest();
        var cleared = allModules.ConvertAll(module => module.ClearSavedData());
        Manifest.ClearCache();
        return !cleared.Contains(false);
    }

    /// <summary>
    /// Null when all succeed. Modules wait for each other's content, so the first failure ends those that wait; when this returns,
    /// none writes to the cache any more, unless the load was cancelled.
    /// </summary>
    private static async Task<Task<bool>?> FirstFailure(Task<bool>[] loads, CancellationTokenSource loading, CancellationToken cancellation)
    {
        Task<bool>? failed = null;
        try
        {
            await foreach (var load in Task.WhenEach(loads).WithCancellation(cancellation))
            {
                if (failed is not null || (load.IsCompletedSuccessfully && await load))
                    continue;
                failed = load;
                loading.Cancel();
            }
        }
        catch (OperationCanceledException)
        {
            // The caller looks at its token.
        }

        return failed;
    }
}
