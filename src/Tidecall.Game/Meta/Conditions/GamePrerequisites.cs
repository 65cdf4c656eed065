/*
 * Conditions on the state of the game, each answering IsValid from an injected service. Nothing is
 * remembered between reads, so an answer holds only for the moment it is asked.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Meta;

// Whoever creates one of these injects it before it is first read.

public sealed class HasItemPrerequisite(string id, long count) : StatePrerequisite
{
    [Inject] private InventoryService inventoryService = null!;

    /// <summary>
    /// The quantity is read once, here: a later change to the stack doesn't move the threshold.
    /// </summary>
    public HasItemPrerequisite(StackableInventoryItem item) : this(item.ModelId, item.Quantity)
    {
    }

    public HasItemPrerequisite(BaseItemEntry item, int count) : this(item.Id, count)
    {
    }

    /// <summary>
    /// Having exactly the count is enough.
    /// </summary>
    public override bool IsValid => inventoryService.GetQuantity(id) >= count;
}

public sealed class MechanicsAvailabilityPrerequisite(string mechanic, bool availability) : StatePrerequisite
{
    [Inject] private MechanicsAvailabilityService mechanics = null!;

    public override bool IsValid => mechanics[mechanic].Value == availability;
}

public sealed class ScreenManagerItemVisibilityPrerequisite(
    string smItem,
    bool visibility,
    bool considerBackgroundAsVisibility,
    bool considerAnimatingEnterAsVisibility,
    bool considerAnimatingExitAsVisibility)
    : StatePrerequisite
{
    [Inject] private ScreenManager screenManager = null!;

    /// <summary>
    /// With visibility false this holds while the item is not visible. The three flags decide what
    /// counts as visible in either case.
    /// </summary>
    public override bool IsValid => visibility == screenManager.IsVisible(
        smItem, considerBackgroundAsVisibility, considerAnimatingEnterAsVisibility, considerAnimatingExitAsVisibility);
}

public sealed class HasPendingRewardsPrerequisite : StatePrerequisite
{
    [Inject] private RewardsService rewardsService = null!;

    public override bool IsValid => rewardsService.Rewards.Count > 0;
}
