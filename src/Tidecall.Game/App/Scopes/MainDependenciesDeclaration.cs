/*
 * Registers the services of the interface and ties them to the session around them. Configure
 * leaves Start as the callback, which publishes the resolver through Env, queues the overlays,
 * connects purchases that fall short to the screens and finally hands the resolver to
 * SetMainScope. The field screenManagerScope holds the resolver that new screens are injected
 * from: the screen manager's factory sets it first, and SetScreenManagerScope can replace it
 * later.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.App;

public sealed class MainDependenciesDeclaration : BaseDependenciesDeclaration
{
    private IResolver screenManagerScope = null!;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.Register(di => di.Resolve<PlayerService>().State);
        builder.RegisterWithInject(di =>
        {
            // Set before Create gets the lambda. The lambda reads the field when it is called, so
            // a resolver set later also reaches the screen manager that already exists.
            screenManagerScope = di;
            return ScreenManagerSetup.Create(() => screenManagerScope, di.Resolve<CompositeBlocker>());
        });
        builder.RegisterEntryPoint<StartupFlow>();
        builder.RegisterInstance<SetScreenManagerScope>(di => screenManagerScope = di);
        builder.RegisterInScene<UiVfxCanvas>();
        builder.RegisterEntryPoint<ExceptionsHandler>();
        builder.RegisterEntryPoint<EngineGameSettings>();
        builder.Register<TrackingServiceManager>().As<ITrackingService>();
        builder.RegisterEntryPoint<AppFlyerTracker>();
        builder.RegisterEntryPoint<MetagameUITracker>();
        builder.RegisterEntryPoint<NetworkTracker>();
        builder.RegisterEntryPoint<SystemTracker>();
        builder.RegisterInScene<VirtualInputManager>();
        builder.Register<PopupRules>();
        builder.RegisterEntryPoint<NotificationPopupService>();
        builder.RegisterEntryPoint<CharacterStatsCollector>();
        builder.Register<ScreenService>();
        builder.RegisterEntryPoint<UiElementsRegistry>();
        builder.RegisterEntryPoint<BundlesDownloadService>();
        builder.Register<ScreenManagerLinkingService>();
        builder.RegisterEntryPoint<NotificationShowerService>();
        builder.RegisterEntryPoint<AuthLinkingService>();
        builder.Register<SystemUtilsService>();
        builder.RegisterEntryPoint<TeamChangeService>();
        builder.RegisterEntryPoint<RamBudgetService>();
        builder.RegisterEntryPoint<CharacterCreationPreloaderService>();
        builder.OnBuilt(Start);
    }

    public override void OnDestroy() => Env.SetDi(null, Env.MainPriority);

    private static void Start(IResolver di)
    {
        Env.SetDi(di, Env.MainPriority);
        di.Resolve<ScreenManager>()
            .EnqueueShowUIOverlay(SMItem.SMOverlay.TooltipOverlay)
            .EnqueueShowUIOverlay(SMItem.SMOverlay.ScreenOverlay)
            .EnqueueShowUIOverlay(SMItem.SMOverlay.HighlightOverlay)
            .EnqueueShowUIOverlay(SMItem.SMOverlay.EmphasizeElementOverlay)
            .EnqueueShowUIOverlay(SMItem.SMOverlay.AnimateOnElementOverlay);
        OfferWhatPurchasesLack(di);
        // Comes last, so that GetMainScope gives out this resolver only when the overlays are
        // queued and the purchase handler is attached.
        di.Resolve<SetMainScope>()(di);
    }

    /// <summary>
    /// The linking service is resolved when a purchase lacks items, not while the scope starts.
    /// </summary>
    private static void OfferWhatPurchasesLack(IResolver di) => di.Resolve<InGamePurchaseService>().OnNotEnoughItemsForPurchase +=
        (item, purchase, metadata) => di.Resolve<ScreenManagerLinkingService>().NotEnoughItems(item, callback: null, purchase, metadata);
}
