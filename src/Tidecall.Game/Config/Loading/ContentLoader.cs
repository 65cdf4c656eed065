using Tidecall.Game.Net;
using Tidecall.Game.Session;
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

        var modules = allModules.ToArray();
        var loads = Array.ConvertAll(modules, module =>
        {
            module.Setup(config, discovery, loginReply);
            return module.LoadContent(connection, manifest, discovery, cancellation);
        });

        bool[] results;
        try
        {
            results = await AllOrFirstFailure(loads, cancellation);
            cancellation.ThrowIfCancellationRequested();
        }
        catch (OperationCanceledException)
        {
            return false;
        }

        manifest.Save();
        var failed = Array.IndexOf(results, false);
        if (failed >= 0)
            PlatformLog.Error($"Failed to load content at {modules[failed].GetType().Name}");
        return failed < 0;
    }

    public bool ClearSavedData()
    {
        Manifest ??= Manifest.Load();
        Manifest.InvalidateCurrentManifest();
        var cleared = allModules.ConvertAll(module => module.ClearSavedData());
        Manifest.ClearCache();
        return !cleared.Contains(false);
    }

    // Modules wait for each other's content, so after one has thrown the others may never end.
    private static async Task<bool[]> AllOrFirstFailure(Task<bool>[] loads, CancellationToken cancellation)
    {
        await foreach (var load in Task.WhenEach(loads).WithCancellation(cancellation))
            await load;
        return await Task.WhenAll(loads);
    }
}
