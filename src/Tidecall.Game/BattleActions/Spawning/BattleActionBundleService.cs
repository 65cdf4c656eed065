/*
 * Binds the shared bundle service and preloader to battle action data and its bundle group.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.BattleActions;

public sealed class BattleActionBundleService(BattleActionDataPreloader? preloader)
    : BaseBundleService<BattleActionBundleData>(BundleGroups.BattleActions, preloader);

public sealed class BattleActionDataPreloader : AssetsPreloader<BattleActionBundleData>;
