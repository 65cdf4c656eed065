using Tidecall.Game.DevTools;
using Tidecall.Game.MockServer;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Starts the game in the running host.</summary>
public static class GameProgram
{
    /// <summary>The scene whose objects outlast every other: the global scope and what lives with it.</summary>
    public const string GlobalScene = "Global";

    /// <summary>Starts it with the developer tools awake.</summary>
    public static void StartForDevelopment()
    {
        Development.IsOn = true;
        Start();
    }

    public static void Start()
    {
        SavedGame.Choose();
        var global = Resources.Require<SceneObject>(Scenes.Folder + GlobalScene);

        // A wrong name in the command line ends the program here, where it can still be explained.
        BuildConfigurations.ConnectionBuildConfig.GetConfig();
        BuildConfigurations.AppBuildConfig.GetConfig();
        Scenes.AddLasting(global);
        Scenes.Replace(Env.Di.Resolve<ScenesList>().Preloader).Forget();
    }
}
