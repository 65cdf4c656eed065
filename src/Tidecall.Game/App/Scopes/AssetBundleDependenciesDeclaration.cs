/*
 * Registers, as entry points, the services that handle asset bundles for environments, entities,
 * items, battle actions, icons, regions, tutorials, purchases and class cards. Each is built
 * around a preloader object found in the scenes.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.Bundles;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.App;

public sealed class AssetBundleDependenciesDeclaration : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        // The lookup sits inside the factory, so it runs when the service is created and not
        // during Configure. The preloader has to be in a loaded scene by then; the same holds for
        // the registrations below.
        builder.RegisterEntryPoint(_ => new EnvironmentsBundleService(Scenes.Find<EnvironmentDataPreloader>()));
        builder.RegisterEntryPoint(_ => new EntityBundleService(Scenes.Find<EntityDataPreloader>()));
        builder.RegisterEntryPoint(_ => new ItemsBundleService(Scenes.Find<ItemsDataPreloader>()));
        builder.RegisterEntryPoint(_ => new BattleActionBundleService(Scenes.Find<BattleActionDataPreloader>()));
        builder.RegisterEntryPoint(_ => new IconBundleService(Scenes.Find<IconDataPreloader>()));
        builder.RegisterEntryPoint(_ => new RegionsBundleService(Scenes.Find<RegionsDataPreloader>()));
        builder.RegisterEntryPoint(_ => new TutorialsBundleService(Scenes.Find<TutorialsDataPreloader>()));
        builder.RegisterEntryPoint(_ => new PurchasesBundleService(Scenes.Find<PurchasesDataPreloader>()));
        builder.RegisterEntryPoint(_ => new ClassCardsBundleService(Scenes.Find<ClassCardsDataPreloader>()));
    }
}
