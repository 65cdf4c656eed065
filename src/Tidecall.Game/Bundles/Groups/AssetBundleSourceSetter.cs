namespace Tidecall.Game.Bundles;

/// <summary>Tells the group on its object where its files are. The manifest has the group's name.</summary>
public sealed class AssetBundleSourceSetter : Component
{
    public string GroupName { get; init; } = "";

    public string LocalRootPath { get; init; } = "";

    public string RemoteRootPath { get; init; } = "";

    protected override void OnCreated() => Object.Require<AssetBundlesManager>().Initialize(
        ExecutorRetriever.Retrieve(),
        new AssetBundlesGroupData
        {
            Name = GroupName, LocalRootPath = LocalRootPath, RemotePath = RemoteRootPath, ManifestName = GroupName,
        });
}
