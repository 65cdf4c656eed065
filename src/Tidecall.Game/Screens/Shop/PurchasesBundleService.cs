/*
 * Loads the look of each offer from the purchases bundle group, with all behaviour inherited.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Screens;

public sealed class PurchasesBundleService(PurchasesDataPreloader? preloader)
    : BaseBundleService<PurchaseBundleData>(BundleGroups.Purchases, preloader);

public sealed class PurchasesDataPreloader : AssetsPreloader<PurchaseBundleData>;
