/*
 * Fills the program's scenes with their scope objects and bare handlers, then writes the update
 * settings and two app configurations. The Names list decides which scene most objects go to and
 * is also handed to the global scope, so content and game work from the same names. LoaderScreen
 * picks its scene from this list too.
 */
using Tidecall.Game.App;
using Tidecall.Game.Shell;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Content.App;

/// <summary>The scopes and bare scenes of the program, and its settings. Every subsystem adds its own objects to these scenes.</summary>
public sealed class AppScenes : IContentModule
{
    public static readonly ScenesList Names = new();

    public void Build(ContentWriter content)
    {
        var build = new BuildInfo { BuildNumber = 1, BuildConfig = "Live" };
        content.Scene(GameProgram.GlobalScene, new SceneObject("Global scope") { new GlobalScope { Scenes = Names, BuildInfo = build } });
        // Shares its scene with the global scope above: a further call for the same name adds
        // objects and doesn't replace the earlier ones.
        content.Scene(GameProgram.GlobalScene, new SceneObject("App config") { new AppConfigHandler() });
        content.Scene(
            Names.Preloader,
            new SceneObject("Preloader scope") { new PreloaderScope() },
            new SceneObject("Preloader") { new Preloader() });
        content.Scene(Names.Loader, new SceneObject("Loader scope") { new LoaderScope() });
        content.Scene(Names.Main, new SceneObject("Main scope") { new MainScope() });
        content.Scene(Names.Boating, new SceneObject("Boating scope") { new BoatingScope() });
        content.Scene(Names.Destructor, new SceneObject("Destructor") { new Destructor() });

        content.Settings(new ClientUpdateSettings());
        content.Resource("AppConfigurations/Live/AppConfigLive", Config(forDevelopers: false));
        content.Resource("AppConfigurations/Dev/AppConfigDev", Config(forDevelopers: true));
    }

    /// <summary>
    /// Both configurations get the same error code lists. With false the exception popup is off,
    /// the FPS meter is hidden and the level is Log; true turns all three round, with Debug as the
    /// level.
    /// </summary>
    private static AppConfig Config(bool forDevelopers) => new()
    {
        ShowExceptionPopup = forDevelopers,
        HideFpsMeter = !forDevelopers,
        LoggingSeverityLevel = forDevelopers ? LogLevel.Debug : LogLevel.Log,
        NetworkErrorsSettings = new AppConfigNetworkErrorsSettings
        {
            ForceUpgradeCodes = [Code.UnsupportedClientVersion],
            NeedRestartErrorCodes = [Code.IllegalToken, Code.ReconnectionRequired],
        },
    };
}
