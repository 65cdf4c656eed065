/*
 * Sets up one download object per bundle group in the global scene, and the configuration that
 * points them at the folder BundlePacker fills.
 */
using Tidecall.Game.App;
using Tidecall.Game.Bundles;
using Tidecall.Game.Shell;

namespace Tidecall.Content.Bundles;

/// <summary>The bundle groups, which outlast every scene, and their content host: the folder beside the program.</summary>
public sealed class BundleSources : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Scene(GameProgram.GlobalScene, new SceneObject("Bundles") { new DownloadManager(), BundleGroups.All.Select(Group) });
        content.Resource("AssetBundlesConfigurations/Live/BesideTheProgram", new AssetBundleConfig
        {
            BucketUrl = $"{AssetBundleConfig.ContentFolder}/{BundlePacker.Folder}",
            AlwaysOverwrite = true,
        });
    }

    /// <summary>
    /// The remote root is the bare group name because BucketUrl already ends in the packer's
    /// folder, and the packer writes each group to a subfolder of that name.
    /// </summary>
    private static SceneObject Group(string name) => new(name)
    {
        new AsynchAssetBundleManager { IdentifierName = name },
        new AssetBundleSourceSetter { GroupName = name, LocalRootPath = $"{BundleGroups.CacheFolder}/{name}", RemoteRootPath = name },
    };
}
