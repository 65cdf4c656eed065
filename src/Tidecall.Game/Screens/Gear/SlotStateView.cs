/*
 * Switches a slot's parts on and off to match its item and whether the hero has something to equip
 * there.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The looks of an equipment slot: full, or empty with a plus or a lock.</summary>
public sealed class SlotStateView : Component
{
    public ItemView ItemView { get; init; } = null!;

    public SceneObject EmptySlot { get; init; } = null!;

    public SceneObject EmptySlotAdd { get; init; } = null!;

    public SceneObject EmptySlotLock { get; init; } = null!;

    public SceneObject FullSlot { get; init; } = null!;

    /// <summary>
    /// For null the item view keeps its last item, out of use until the slot is full again.
    /// </summary>
    public void Refresh(EquipmentInventoryItem? item)
    {
        EmptySlot.Active = item is null;
        FullSlot.Active = item is not null;
        if (item is not null)
            ItemView.Setup(item);
    }

    public void Refresh(EquipmentInventoryItem? item, bool canEquipItems)
    {
        Refresh(item);
        // An empty slot shows exactly one of the two signs, and a full slot shows neither.
        EmptySlotAdd.Active = item is null && canEquipItems;
        EmptySlotLock.Active = item is null && !canEquipItems;
    }
}
