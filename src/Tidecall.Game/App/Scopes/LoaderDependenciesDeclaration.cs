/*
 * Registers the services of a connected session and starts them once the container is built.
 * Configure fills the builder and leaves Start as the callback, which publishes the resolver
 * through Env, subscribes the loader modules to their loaders and then announces GamePreloaded.
 * The object itself keeps two pieces of session state, a cancellation source and the main scope's
 * resolver, which other classes reach through the delegates registered here. OnDestroy cancels the
 * source and withdraws the resolver.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

public sealed class LoaderDependenciesDeclaration : BaseDependenciesDeclaration
{
    private readonly CancellationTokenSource session = new();
    /// <summary>
    /// Null until SetMainScope is called, which MainDependenciesDeclaration does at the end of its
    /// start, so users of GetMainScope have to expect null before that.
    /// </summary>
    private IResolver? mainScope;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterInstance<GetMainScopeCancellationToken>(() => session.Token);
        // Each call makes a new source linked to the session's. Cancelling it leaves the session
        // running, while the end of the session cancels it too. The caller owns it and has to
        // dispose of it.
        builder.RegisterInstance<GetNewMainScopeCancellationTokenSource>(
            () => CancellationTokenSource.CreateLinkedTokenSource(session.Token));
        builder.RegisterInstance(new Model());
        builder.RegisterEntryPoint<GameSettings>();
        builder.RegisterEntryPoint<TimeSyncService>();
        builder.RegisterEntryPoint<PreferencesAuthTokenProvider>();
        builder.RegisterEntryPoint<SessionHandler>();
        builder.RegisterEntryPoint<AuthenticationHandler>();
        builder.RegisterEntryPoint<ForcedUpgradeHandler>();
        builder.RegisterEntryPoint<MaintenanceHandler>();
        // The parent is asked while Configure is still running, here and for AppConfig below, so
        // this scope needs a parent that can already resolve both.
        builder.RegisterEntryPoint<ApplicationConnectedLifecycleManager>().WithArgument(builder.Parent!.Resolve<ScenesList>().Destructor);
        builder.RegisterEntryPoint<MainLoader>();
        builder.RegisterEntryPoint<ContentLoader>();
        builder.RegisterEntryPoint<ModelLoaderModule>();
        builder.RegisterEntryPoint<TimeSyncLoaderModule>();
        builder.RegisterEntryPoint<AppsFlyerEventsService>();
        builder.Register<ServerSyncCharacterClientDataStorage>().AsSelf().As<IClientDataStorage>();
        builder.Register<ServerSyncPlayerClientDataStorage>();
        builder.RegisterEntryPoint<ServerSyncClientDataStorageLoaderModule>();
        builder.RegisterEntryPoint<ShopService>();
        builder.RegisterEntryPoint<PromoTriggerService>();
        builder.RegisterEntryPoint<InappPurchaseService>();
        builder.RegisterEntryPoint<InGamePurchaseService>();
        builder.Register<SimulatedStore>().As<IStore>();
        builder.RegisterEntryPoint<AuthService>();
        builder.RegisterEntryPoint<MockAuthProvider>();
        builder.RegisterEntryPoint<GuestAuthProvider>();
        builder.RegisterEntryPoint<GpgsAuthProvider>();
        builder.Register<LocalGamesService>().As<IGamesService>();
        builder.RegisterEntryPoint<NetworkErrorsHandler>();
        builder.RegisterInstance(builder.Parent!.Resolve<AppConfig>().NetworkErrorsSettings);
        builder.RegisterEntryPoint<PurchaseErrorsHandler>();
        builder.RegisterEntryPoint<ErrorMessageFactory>();
        builder.RegisterEntryPoint<TroubleSigns>();
        builder.RegisterEntryPoint<ThrobberService>();
        builder.Register(di => Joined(
            new CompositeBlocker(), di.Resolve<ScreenClickBlocker>(), di.Resolve<NotificationsBlocker>(), di.Resolve<BackButtonBlocker>()));
        // Takes the CompositeBlocker, with its three blockers, as one lock and the throbber as the
        // other.
        builder.Register(di => Joined(new CompositeBlockerWithThrobber(), di.Resolve<CompositeBlocker>(), di.Resolve<ThrobberService>()));
        builder.Register(_ => new ScreenClickBlocker());
        builder.Register(di => new NotificationsBlocker(di.Resolve<MechanicsAvailabilityService>().Notifications));
        builder.Register(di => new BackButtonBlocker(di.Resolve<MechanicsAvailabilityService>().BackButton));
        // The inner lambda resolves and reads Game when it is called, so the answer is the current
        // one and not that of the registration.
        builder.Register<IsGameReady>(di => () => di.Resolve<MechanicsAvailabilityService>().Game.Value);
        builder.RegisterInstance<GetMainScope>(() => mainScope);
        builder.RegisterInstance<SetMainScope>(scope => mainScope = scope);
        builder.OnBuilt(Start);
    }

    public override void OnDestroy()
    {
        // Cancelling runs the callbacks registered on the token, so it comes before Env loses the
        // resolver that they may still use.
        Host.Guard(session.Cancel);
        Env.SetDi(null, Env.LoaderPriority);
    }

    private static T Joined<T>(T composite, params ILockModifier[] locks) where T : CompositeLock
    {
        Array.ForEach(locks, composite.RegisterLock);
        return composite;
    }

    private static void Start(IResolver di)
    {
        Env.SetDi(di, Env.LoaderPriority);
        foreach (var module in di.Resolve<IReadOnlyList<ILoaderModule>>())
            di.Resolve<IMainLoader>().SubscribeModule(module);
        foreach (var module in di.Resolve<IReadOnlyList<IContentLoaderModule>>())
            di.Resolve<IContentLoader>().Subscribe(module);
        // Comes last, so that a subscriber reacting at once finds Env set and the modules
        // subscribed.
        di.Resolve<IMessageHub>().PublishMessage(new Message.Tracking.GamePreloaded());
    }
}
