/*
 * Ties each bundle group to its asset type by giving BaseBundleService a group name and a
 * preloader. Each preloader is a type of its own, so a service can't be given that of another
 * group. With a null preloader, all assets come from bundles.
 */
namespace Tidecall.Game.Bundles;

public sealed class EntityBundleService(EntityDataPreloader? preloader)
    : BaseBundleService<EntityBundleData>(BundleGroups.Entities, preloader);

public sealed class ItemsBundleService(ItemsDataPreloader? preloader) : BaseBundleService<ItemBundleData>(BundleGroups.Items, preloader);

public sealed class IconBundleService(IconDataPreloader? preloader) : BaseBundleService<IconBundleData>(BundleGroups.Icons, preloader);

public sealed class TutorialsBundleService(TutorialsDataPreloader? preloader)
    : BaseBundleService<TutorialsList>(BundleGroups.Tutorials, preloader);

public sealed class EntityDataPreloader : AssetsPreloader<EntityBundleData>;

public sealed class ItemsDataPreloader : AssetsPreloader<ItemBundleData>;

public sealed class IconDataPreloader : AssetsPreloader<IconBundleData>;

public sealed class TutorialsDataPreloader : AssetsPreloader<TutorialsList>;
