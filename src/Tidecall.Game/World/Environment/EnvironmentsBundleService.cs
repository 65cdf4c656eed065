/*
 * Ties the generic bundle service and preloader to environment data; their behaviour is inherited.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.World;

public sealed class EnvironmentsBundleService(EnvironmentDataPreloader? preloader)
    : BaseBundleService<EnvironmentBundleData>(BundleGroups.Environments, preloader);

public sealed class EnvironmentDataPreloader : AssetsPreloader<EnvironmentBundleData>;
