/*
 * Supplies the regions' map bundles from their own bundle group, with an optional preloader.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Screens;

public sealed class RegionsBundleService(RegionsDataPreloader? preloader)
    : BaseBundleService<RegionBundleData>(BundleGroups.Regions, preloader);

public sealed class RegionsDataPreloader : AssetsPreloader<RegionBundleData>;
