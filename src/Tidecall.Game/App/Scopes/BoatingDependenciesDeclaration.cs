/*
 * Registers the services for sailing and battles, and makes this scope the current one for Env and
 * the screen manager while it lives. Configure also creates a cancellation source tied to the main
 * scope, so work at sea ends with either scope. OnDestroy cancels it and hands the screen manager
 * back to the main scope.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.Battles;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.App;

public sealed class BoatingDependenciesDeclaration : BaseDependenciesDeclaration
{
    private IResolver main = null!;
    private CancellationTokenSource voyage = null!;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        main = builder.Parent!;
        voyage = CancellationTokenSource.CreateLinkedTokenSource(main.Resolve<GetMainScopeCancellationToken>()());
        // Kept in a local because reading Token from a disposed source throws, while the copied
        // token can still be asked whether it was cancelled.
        var token = voyage.Token;
        builder.RegisterInstance<GetBoatingScopeCancellationToken>(() => token);
        // Each call makes a new source that can be cancelled alone but also ends with the voyage;
        // the caller has to dispose it.
        builder.RegisterInstance<GetNewBoatingScopeCancellationTokenSource>(() => CancellationTokenSource.CreateLinkedTokenSource(token));
        builder.RegisterWorld();
        builder.RegisterInScene<MainBattleManager>().AsSelf().As<IFleetBattles>().As<ISeaSights>().As<IBattleEntities>();
        builder.RegisterInScene<StageProgressionTextController>();
        builder.RegisterInScene<QuickBattleAnimationManager>();
        builder.RegisterInScene<BattleActionAssetManager>();
        builder.RegisterEntryPoint<BattleActionManager>();
        builder.RegisterEntryPoint<BattleFeedbackManager>();
        builder.RegisterEntryPoint<BattleManager>();
        builder.RegisterEntryPoint<Voyage>();
        builder.RegisterSettings<DamageFeedbackSettings>();
        builder.Register<DamageFeedbackHandler.Services>();
        builder.OnBuilt(di =>
        {
            Env.SetDi(di, Env.BoatingPriority);
            di.Resolve<SetScreenManagerScope>()(di);
        });
    }

    public override void OnDestroy()
    {
        // Cancelling comes before Dispose, which by itself cancels nothing. Cancel runs the
        // registered callbacks and may throw what they throw.
        Host.Guard(voyage.Cancel);
        voyage.Dispose();
        Env.SetDi(null, Env.BoatingPriority);
        main.Resolve<SetScreenManagerScope>()(main);
    }
}
