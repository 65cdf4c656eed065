using Tidecall.Game.Bundles;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Clears away what outlasts scenes, and begins the next connected session.</summary>
public sealed class Destructor : Component
{
    [Inject] private readonly ScenesList scenes = null!;

    protected override void OnUpdate()
    {
        Tween.KillAll();
        foreach (var manager in AssetBundlesControl.GetAllManagers())
            manager.ResetGroup(unloadAllGroupBundles: true);
        Object.Active = false;
        Scenes.Replace(scenes.Loader).Forget();
    }
}
