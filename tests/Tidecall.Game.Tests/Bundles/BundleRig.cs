using Tidecall.Game.Bundles;

namespace Tidecall.Game.Tests.Bundles;

/// <summary>The group "items" in an empty host, and a folder that is its content host.</summary>
internal sealed class BundleRig : TestHost, IBundleRequestor, IBundleCacheStateListener
{
    private readonly OrderedDictionary<string, GroupManifest.Entry> published = [];

    public BundleRig(string? dataFolder = null) : base(dataFolder, contentFolder: "server")
    {
        Server = new SafeFolder(Options.ContentFolder);
        Add(new SceneObject
        {
            new DownloadManager(), Group,
            new AssetBundleSourceSetter { GroupName = "items", LocalRootPath = "/AssetBundles//items", RemoteRootPath = "/items" },
        });
        ExecutorRetriever.Retrieve().SourceUrlHost = new Uri(Server.Root).AbsoluteUri + "/";
        Group.AddListener(this);
        Items = new ItemsBundleService(null);
    }

    public AsynchAssetBundleManager Group { get; } = new() { IdentifierName = "items" };

    public ItemsBundleService Items { get; }

    public SafeFolder Server { get; }

    /// <summary>In the order of their arrival.</summary>
    public List<string> Downloaded { get; } = [];

    public List<string> CacheFiles =>
        [.. DataFolder.Files.ListFiles("AssetBundles", recursive: true).Select(path => path["AssetBundles/items/".Length..]).Order()];

    /// <summary>A bundle with one asset, "item", whose sprite has the name given.</summary>
    public static byte[] Bundle(string spriteName) =>
        ContentFile.Write(new Dictionary<string, object> { ["item"] = new ItemBundleData { Sprite = new Sprite { Name = spriteName } } });

    public void Publish(string name, byte[]? bytes = null, params string[] needs)
    {
        bytes ??= Bundle(name);
        published[name] = new GroupManifest.Entry(name, BundleFormat.HashOf(bytes), needs);
        Server.WriteBytes($"items/{name}", bytes);
        Server.WriteText($"items/{name}.manifest", BundleFormat.SideFile(published[name].Hash));
        Server.WriteBytes("items/items", new GroupManifest([.. published.Values]).ToBytes());
    }

    /// <summary>Fetches and loads the manifest, and declares bundles.</summary>
    public void Open(params string[] bundles)
    {
        Group.ResetGroup(unloadAllGroupBundles: true);
        Group.DeclareBundles(bundles, managed: true);
        Group.RequestUpdateManifest();
        Group.RequestLoadGroup();
        Settle();
    }

    public void Settle() => RunUntil(() => !Group.IsWorking);

    /// <summary>The name of the sprite in a bundle; null when the bundle can't be had.</summary>
    public string? Load(string bundle) => Finish(Items.WaitForLoadedAsset(this, bundle, "item"))?.Sprite!.Name;

    public void OnBundleDownloaded(AssetBundlesManager manager, string bundleName) => Downloaded.Add(bundleName);

    public void OnBundleDownloadFailed(AssetBundlesManager manager, string bundleName)
    {
    }

    public void OnBundleCleared(AssetBundlesManager manager, string bundleName)
    {
    }
}

internal sealed class Holder : IBundleRequestor;
