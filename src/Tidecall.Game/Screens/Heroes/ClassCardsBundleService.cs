/*
 * Provides the class card data from its bundle group, with a preloader if one is given.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Screens;

public sealed class ClassCardsBundleService(ClassCardsDataPreloader? preloader)
    : BaseBundleService<ClassCardBundleData>(BundleGroups.ClassCards, preloader);

public sealed class ClassCardsDataPreloader : AssetsPreloader<ClassCardBundleData>;
