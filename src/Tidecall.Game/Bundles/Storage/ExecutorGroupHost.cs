namespace Tidecall.Game.Bundles;

/// <summary>
/// The files of one group, on the server, on disk and in memory. Names carry their variants. Only downloads take time, and
/// even they may end inside the call. What is refused returns false and reports nothing.
/// </summary>
public sealed class ExecutorGroupHost(Executor executor, AssetBundlesGroupData group)
{
    private const float EndlessPauseSeconds = 300;

    private readonly string localRoot =
        string.Join('/', group.LocalRootPath.Split(['/', '\\', ':'], StringSplitOptions.RemoveEmptyEntries));

    // Downloads whose answers had no end: each of them costs as much as a hundred others.
    private readonly Dictionary<string, double> refusedUntil = [];
    private readonly HashSet<string> downloading = [], reportedDamaged = [];
    private readonly Dictionary<string, ContentBundle> inRamBundles = [];

    // By the name without variant.
    private ILookup<string, GroupManifest.Entry>? manifest;

    public bool IsUpdatingManifest { get; private set; }

    public bool IsGroupLoaded => manifest is not null;

    public float UpdatingManifestProgress => executor.Downloads.GetMultiDownloadProgress(group.Name);

    /// <summary>Replaces the file only, and by nothing but a manifest; the group sees it at its next load.</summary>
    public bool UpdateManifest(Action<ErrorReason?> onEnded)
    {
        if (IsUpdatingManifest)
            return false;

        IsUpdatingManifest = true;
        Download(group.Name, [group.ManifestName], error =>
        {
            IsUpdatingManifest = false;
            onEnded(error);
        }, isSound: file => GroupManifest.Parse(file) is not null);
        return true;
    }

    /// <summary>False when the manifest on disk is missing or damaged.</summary>
    public bool LoadGroup()
    {
        var read = ReadFile(group.ManifestName) is { } bytes ? GroupManifest.Parse(bytes) : null;
        manifest = read?.Bundles.ToLookup(entry => BundleFormat.SplitVariant(entry.Name).Name);
        return IsGroupLoaded;
    }

    public void UnloadGroup(bool unloadAllGroupBundles)
    {
        if (unloadAllGroupBundles)
        {
            downloading.ToList().ForEach(AbortDownload);
            inRamBundles.Keys.ToList().ForEach(bundle => UnloadBundle(bundle));
        }

        manifest = null;
    }

    public bool DownloadBundle(string bundle, Action<ErrorReason?> onEnded)
    {
        if (!downloading.Add(bundle))
            return false;

        Download(DownloadId(bundle), [bundle + BundleFormat.SideFileExtension, bundle], error =>
        {
            downloading.Remove(bundle);
            onEnded(error ?? AdmitToCache(bundle));
        });
        return true;
    }

    public void AbortDownload(string bundle) => executor.Downloads.AbortMultiDownload(DownloadId(bundle));

    public float GetDownloadProgress(string bundle) =>
        downloading.Contains(bundle) ? executor.Downloads.GetMultiDownloadProgress(DownloadId(bundle)) : IsBundleInCache(bundle) ? 1 : 0;

    /// <summary>
    /// Reads a bundle from the cache, in the place of one that is held under its name. Null when it is damaged, or when there is no
    /// memory for it. A damaged one leaves the cache, so that neither this session nor the next can use it again.
    /// </summary>
    public AssetBundleLoadedData? LoadBundle(string bundle, bool loadAllAssets)
    {
        UnloadBundle(bundle);
        try
        {
            var bytes = ReadFile(bundle) ?? throw new InvalidDataException("Its file can't be read.");
            if (!CachingSystem.HasHash(LocalPath(bundle), BundleFormat.HashOf(bytes)))
                throw new InvalidDataException("It has changed since it was downloaded.");

            var content = new ContentBundle(bytes);
            var data = AssetBundleLoadedData.Create(content, loadAllAssets);
            inRamBundles[bundle] = content;
            reportedDamaged.Remove(bundle);
            return data;
        }
        catch (Exception failure) when (failure is InvalidDataException or MissingContentException)
        {
            ReportDamaged(bundle, failure.Message);
            RemoveBundle(bundle);
            return null;
        }
        catch (OutOfMemoryException)
        {
            PlatformLog.Error($"There is no memory for the bundle '{group.Name}/{bundle}'.");
            Device.Current.ReportLowMemory();
            return null;
        }
    }

    public bool UnloadBundle(string bundle)
    {
        if (!inRamBundles.Remove(bundle, out var content))
            return false;
        content.Unload();
        return true;
    }

    public bool RemoveBundle(string bundle) =>
        !downloading.Contains(bundle) && IsInsideGroup(bundle) && CachingSystem.ClearBundleFile(LocalPath(bundle));

    /// <summary>With the hash that the loaded manifest gives for it.</summary>
    public bool IsBundleInCache(string bundle) =>
        Find(bundle) is { } entry && !downloading.Contains(bundle) && IsInsideGroup(bundle)
        && CachingSystem.IsBundleFilePresent(LocalPath(bundle)) && CachingSystem.HasHash(LocalPath(bundle), entry.Hash);

    public bool IsBundleInRam(string bundle) => IsGroupLoaded && inRamBundles.ContainsKey(bundle);

    /// <summary>Without their variants.</summary>
    public IEnumerable<string> GetDirectDependencies(string bundle) =>
        (Find(bundle)?.Dependencies ?? []).Select(dependency => BundleFormat.SplitVariant(dependency).Name).Distinct();

    /// <summary>In the manifest's order; null stands for a build without variant.</summary>
    public List<string?> GetVariants(string name) =>
        [.. (manifest?[name] ?? []).Select(entry => BundleFormat.SplitVariant(entry.Name).Variant)];

    private GroupManifest.Entry? Find(string bundle) =>
        manifest?[BundleFormat.SplitVariant(bundle).Name].FirstOrDefault(entry => entry.Name == bundle);

    private string DownloadId(string bundle) => $"{group.Name}_{bundle}";

    private string LocalPath(string file) => $"{localRoot}/{file}";

    // Names come from the server, and must not reach the files of another group or of the player.
    private static bool IsInsideGroup(string file) =>
        file.Split('/').All(part => part is not ("" or "." or "..") && !part.ContainsAny('\\', ':'));

    private byte[]? ReadFile(string file) => IsInsideGroup(file) ? Disk.Read(files => files.ReadBytes(LocalPath(file))) : null;

    private string RemoteUrl(string file)
    {
        string?[] parts = [executor.SourceUrlHost, group.RemotePath, Uri.EscapeDataString(file).Replace("%2F", "/")];
        return string.Join('/', parts.Where(part => !string.IsNullOrEmpty(part)).Select(part => part!.Trim('/', '\\')));
    }

    private void Download(string id, string[] files, Action<ErrorReason?> onEnded, Predicate<byte[]>? isSound = null)
    {
        if (!files.All(IsInsideGroup) || Clock.RealTime < refusedUntil.GetValueOrDefault(id))
            onEnded(ErrorReason.ArgumentError);
        else if (!executor.Pause.MayAsk)
            onEnded(ErrorReason.NetworkError);
        else
            executor.Downloads.RequestMultiDownload(
                id, executor.Pause.Ask() + OnEnded, isSound, Array.ConvertAll(files, file => (LocalPath(file), RemoteUrl(file))));

        void OnEnded(ErrorReason? error)
        {
            if (error == ErrorReason.ArgumentError)
                refusedUntil[id] = Clock.RealTime + EndlessPauseSeconds;
            onEnded(error);
        }
    }

    private ErrorReason? AdmitToCache(string bundle)
    {
        var error = CachingSystem.GenerateCacheFileFromManifest(LocalPath(bundle));
        if (error == ErrorReason.NetworkError)
            ReportDamaged(bundle, "It did not arrive as it was published.");
        if (error is not null)
            CachingSystem.ClearBundleFile(LocalPath(bundle));
        return error;
    }

    private void ReportDamaged(string bundle, string cause)
    {
        if (reportedDamaged.Add(bundle))
            PlatformLog.Error($"The bundle '{group.Name}/{bundle}' is refused. {cause}");
    }
}
