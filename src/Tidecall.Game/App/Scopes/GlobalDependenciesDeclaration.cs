/*
 * Registers the services that outlast scenes, such as the message hub, logging, settings, local
 * storage and launch tracking. Configure only describes them; Start runs once the container is
 * built and brings up what must exist early, in a fixed order: logging, app configuration, crash
 * reports, Env, updates, the hub and last the migration of local data. The global root object and
 * the tutorials list are kept in fields that the registered delegates read.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.Bundles;
using Tidecall.Game.DevTools;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;

namespace Tidecall.Game.App;

public sealed class GlobalDependenciesDeclaration(ScenesList scenes, BuildInfo buildInfo, TypewriterConfig typewriterConfig)
    : BaseDependenciesDeclaration
{
    private SceneObject? globalRoot;
    private TutorialsList? tutorials;

    /// <summary>An object that outlasts every scene, made when first asked for.</summary>
    public delegate SceneObject GetGlobalRoot();

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        // Can only switch the panel off: it stays enabled if it already was and development mode
        // is on.
        CheatPanelService.Enabled &= Development.IsOn;
        builder.RegisterInstance<GetGlobalRoot>(GlobalRoot);
        builder.RegisterInstance(scenes);
        builder.RegisterInstance(buildInfo);
        builder.RegisterInstance(typewriterConfig);
        // The function reads the field at each call, so it gives null until a list is set through
        // SetTutorialsList and the latest list after that.
        builder.RegisterInstance<GetTutorialsList>(() => tutorials);
        builder.RegisterInstance<SetTutorialsList>(list => tutorials = list);
        builder.Register<Env>();
        // Creating the manager also attaches it to the global root, so it lives on when scenes are
        // replaced.
        builder.Register(_ => GlobalRoot().Add(new UpdateManager()));
        // Yields null if the scene has no handler; Start is where a missing handler stops the
        // launch.
        builder.RegisterWithInject(_ => Scenes.Find<AppConfigHandler>()?.Config);
        builder.RegisterInstance<IPoolProvider>(GlobalPool.Implementation);
        builder.Register<MessageHub>().AsSelf().AsImplementedInterfaces();
        builder.Register<Logger>(_ => new EngineLogger(Resources.Load<LoggingTagsAsset>(LoggingTagsAsset.ResourcePath)));
        builder.Register<EngineLoggerAdapter>();
        builder.Register<PreferencesClientDataStorage>();
        builder.Register<PluginsStateService>();
        builder.Register<LoginPacing>();
        builder.RegisterEntryPoint<SettingsLoader>();
        builder.RegisterSettings<ItemVisualFactorySettings>();
        builder.RegisterSettings<ShopkeeperSettings>();
        builder.RegisterSettings<AnimateOnElementSettings>();
        builder.RegisterSettings<TrackingScreenSettings>();
        builder.RegisterSettings<ClientUpdateSettings>();
        builder.RegisterEntryPoint<ClientLocalStorageHelper>();
        builder.Register<JsonParserService>();
        builder.RegisterEntryPoint<StartupTrackingService>();
        builder.RegisterEntryPoint<CharacterSelectionRedirectionService>();
        builder.Register(di => CommandLineArguments.Parse(di.Resolve<Logger>()));
        builder.OnBuilt(Start);
    }

    /// <summary>
    /// Makes the object on first use, and again if the earlier one no longer exists.
    /// </summary>
    private SceneObject GlobalRoot() => globalRoot.Exists() ? globalRoot : globalRoot = Scenes.Lasting.Add(new SceneObject("globalRoot"));

    private void Start(IResolver di)
    {
        var logger = di.Resolve<Logger>();
        logger.LogRelease(
            LogLevel.Log,
            $"Initializing Global Dependencies. Version={buildInfo.Version}, BuildNumber={buildInfo.BuildNumber}, " +
            $"BuildConfig={buildInfo.BuildConfig}, EngineVersion={buildInfo.EngineVersion}");
        // Set early, so that performance checks without a log action of their own write to this
        // logger.
        PerformanceCheck.DefaultLogAction = text => logger.LogRelease(LogLevel.Log, text);

        var handler = Scenes.Find<AppConfigHandler>() ?? throw new InvalidOperationException("The global scene has no AppConfigHandler.");
        // The configuration is applied before the crash reporter starts with it.
        handler.Apply(logger);
        CrashReporter.Current.Start(buildInfo, handler.Config);

        // Resolved only to have it created, before the container is handed to the static side of
        // Env as the default.
        di.Resolve<Env>();
        Env.SetDi(di, Env.GlobalPriority, makeDefault: true);
        // The result isn't needed; resolving runs the factory that adds the manager to the global
        // root.
        di.Resolve<UpdateManager>();
        di.Resolve<MessageHub>().Initialize(text => logger.LogRelease(LogLevel.Assert, text));
        // Comes last, as it needs the storage services from the container and the logger.
        di.Resolve<ClientUpdateSettings>().MigrateLocalData(
            di.Resolve<ClientLocalStorageHelper>(), di.Resolve<PreferencesClientDataStorage>(), logger);
    }
}
