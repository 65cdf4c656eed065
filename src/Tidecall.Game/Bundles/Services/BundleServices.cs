using Tidecall.Game.Tutorial;

namespace Tidecall.Game.Bundles;

public sealed class EnvironmentsBundleService(EnvironmentDataPreloader? preloader)
    : BaseBundleService<EnvironmentBundleData>(BundleGroups.Environments, preloader);

public sealed class EntityBundleService(EntityDataPreloader? preloader)
    : BaseBundleService<EntityBundleData>(BundleGroups.Entities, preloader);

public sealed class ItemsBundleService(ItemsDataPreloader? preloader) : BaseBundleService<ItemBundleData>(BundleGroups.Items, preloader);

public sealed class BattleActionBundleService(BattleActionDataPreloader? preloader)
    : BaseBundleService<BattleActionBundleData>(BundleGroups.BattleActions, preloader);

public sealed class IconBundleService(IconDataPreloader? preloader) : BaseBundleService<IconBundleData>(BundleGroups.Icons, preloader);

public sealed class RegionsBundleService(RegionsDataPreloader? preloader)
    : BaseBundleService<RegionBundleData>(BundleGroups.Regions, preloader);

public sealed class TutorialsBundleService(TutorialsDataPreloader? preloader)
    : BaseBundleService<TutorialsList>(BundleGroups.Tutorials, preloader);

public sealed class PurchasesBundleService(PurchasesDataPreloader? preloader)
    : BaseBundleService<PurchaseBundleData>(BundleGroups.Purchases, preloader);

public sealed class ClassCardsBundleService(ClassCardsDataPreloader? preloader)
    : BaseBundleService<ClassCardBundleData>(BundleGroups.ClassCards, preloader);

public sealed class EnvironmentDataPreloader : AssetsPreloader<EnvironmentBundleData>;

public sealed class EntityDataPreloader : AssetsPreloader<EntityBundleData>;

public sealed class ItemsDataPreloader : AssetsPreloader<ItemBundleData>;

public sealed class BattleActionDataPreloader : AssetsPreloader<BattleActionBundleData>;

public sealed class IconDataPreloader : AssetsPreloader<IconBundleData>;

public sealed class RegionsDataPreloader : AssetsPreloader<RegionBundleData>;

public sealed class TutorialsDataPreloader : AssetsPreloader<TutorialsList>;

public sealed class PurchasesDataPreloader : AssetsPreloader<PurchaseBundleData>;

public sealed class ClassCardsDataPreloader : AssetsPreloader<ClassCardBundleData>;
