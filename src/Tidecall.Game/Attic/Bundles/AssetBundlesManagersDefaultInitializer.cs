using Tidecall.Game.Bundles;

namespace Tidecall.Game.Attic;

/// <summary>Initialises every group, present or coming, that nothing else has, with its own default data.</summary>
public sealed class AssetBundlesManagersDefaultInitializer : Component
{
    protected override void OnStarted()
    {
        AssetBundlesControl.GetAllManagers().ToList().ForEach(Initialize);
        AssetBundlesControl.OnAssetBundlesManagerRegistered += Initialize;
    }

    protected override void OnDestroyed() => AssetBundlesControl.OnAssetBundlesManagerRegistered -= Initialize;

    private void Initialize(AssetBundlesManager manager) => manager.Initialize(ExecutorRetriever.Retrieve());
}
