namespace Tidecall.Game.Bundles;

/// <summary>The disk and the content server of all bundle groups. It does what it is told and decides nothing.</summary>
public sealed class Executor(Downloader downloader)
{
    private readonly Dictionary<string, ExecutorGroupHost> allGroups = [];

    /// <summary>Stands before every remote path.</summary>
    public string? SourceUrlHost { get; set; }

    public HostPause Pause { get; } = new();

    internal MultiDownloadRequestor Downloads { get; } = new(downloader);

    /// <summary>The first declaration of a name stays.</summary>
    public ExecutorGroupHost DeclareGroup(AssetBundlesGroupData group) =>
        allGroups.GetValueOrDefault(group.Name) ?? (allGroups[group.Name] = new ExecutorGroupHost(this, group));
}

public static class ExecutorRetriever
{
    /// <summary>The program's one executor, which downloads through the scene's <see cref="DownloadManager"/>.</summary>
    public static Executor Retrieve() => Host.Current.Get<Slot>().Executor ??=
        new Executor(DownloadManager.Instance?.Downloader ?? throw new InvalidOperationException("No scene has a DownloadManager."));

    public static void Reset() => Host.Current.Get<Slot>().Executor = null;

    private sealed class Slot
    {
        public Executor? Executor { get; set; }
    }
}
