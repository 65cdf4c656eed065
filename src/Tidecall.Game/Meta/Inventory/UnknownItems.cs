/*
 * Strips a hero or a reward of items that fail IsKnown and collects their model ids for a log
 * line. Rewards stay even when their actions end up empty, and slots that point to items no longer
 * in the bag are cleared.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>Drops and remembers what this version or the configuration doesn't know: it would lock the player out.</summary>
public sealed class UnknownItems(Model model)
{
    private readonly SortedSet<string> ids = [];

    /// <summary>
    /// The ids add up over all DropFrom calls on this instance, so a separate report needs a new
    /// one.
    /// </summary>
    public bool Any => ids.Count > 0;

    /// <summary>The items' ids.</summary>
    public override string ToString() => string.Join(", ", ids);

    public void DropFrom(CharacterState hero)
    {
        var bag = hero.Backpack;
        bag.Items.RemoveAll(IsUnknown);
        bag.Rewards.ForEach(DropFrom);

        // Gathered after the removal above, so that slots holding a dropped item are emptied too.
        var kept = bag.Items.OfType<UniqueInventoryItem>().Select(item => item.UniqueId).ToHashSet();
        hero.EquipmentSlots.Remove(EquipmentSlotType.None);
        hero.SkillSlots.RemoveAll(slot => !kept.Contains(slot.ItemId ?? ""));
        SlotHelper.Types.Select(hero.GetSlotState).Where(slot => !kept.Contains(slot.ItemId ?? "")).ForEach(slot => slot.Equip(null));
    }

    public void DropFrom(RewardData reward) =>
        reward.RewardActions.Concat(reward.CostActions).ForEach(action => action.RemoveItems(IsUnknown));

    private bool IsUnknown(BaseInventoryItem item)
    {
        if (item.IsKnown(model))
            return false;
        ids.Add(item.ModelId);
        return true;
    }
}
