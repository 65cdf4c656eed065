/*
 * Shows one equipment slot and animates the change from one item to the next. It keeps two layered
 * looks: the real one, which takes a new item at once, and the fake one, which holds the old item
 * until the animation ends. The full Refresh stops any animation and brings both looks to the same
 * state, which EquippingAnimation relies on. The IItemView members forward to the real look's item
 * view, and the button members to the clickable view.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One of the four slots around a hero.</summary>
public sealed class EquipmentSlotView : Component, IItemView, IClickableItemView
{
    public SlotStateView ItemSlotStateView { get; init; } = null!;

    /// <summary>Keeps the look from before a change, and is shown only while the new item takes its place.</summary>
    public SlotStateView FakeItemSlotStateView { get; init; } = null!;

    public ClickableItemView ClickableItemView { get; init; } = null!;

    public AnimatedView EnhanceAnimatedView { get; init; } = null!;

    public AnimatedView EquipAnimatedView { get; init; } = null!;

    /// <summary>
    /// Null for an empty slot. CurrentArgument can still be the previous item then, because
    /// SlotStateView doesn't set up its item view for null.
    /// </summary>
    public EquipmentInventoryItem? Item { get; private set; }

    public EquipmentSlotType SlotType { get; private set; }

    public ItemContext CurrentContext => ItemView.CurrentContext;

    public object? CurrentArgument => ItemView.CurrentArgument;

    private ItemView ItemView => ItemSlotStateView.ItemView;

    public void Initialize(ItemContext itemContext)
    {
        ItemView.Initialize(itemContext);
        ClickableItemView.Initialize(this);
    }

    public bool Handles(object? argument) => argument is Argument;

    /// <summary>
    /// Any argument other than a slot's own is ignored, and the slot stays as it was.
    /// </summary>
    public void Setup(object? argument)
    {
        if (argument is Argument slot)
            Refresh(slot.InventoryItem, slot.SlotType, slot.CanEquipItems);
    }

    public void Refresh() => ItemView.Refresh();

    public void ResetData() => ItemView.ResetData();

    public void Refresh(EquipmentInventoryItem? inventoryItem, EquipmentSlotType slotType, bool canEquipItems)
    {
        (Item, SlotType) = (inventoryItem, slotType);
        // An equip animation cut short may have left the fake look visible, so animations are
        // finished before both looks are set anew.
        StopAnimations();
        // Only a slot that the hero can fill carries the shared id, which lets other code find a
        // button worth tapping.
        if (canEquipItems)
        {
            RegisterButton(UiElementId.GearSlotThatCanBeEquipped, overrideId: true);
        }
        else
        {
            UnregisterButton();
            // With the id left on it, the button would register itself again when it is next shown.
            ClickableItemView.Button.SetId(null);
        }

        ItemSlotStateView.Refresh(inventoryItem, canEquipItems);
        FakeItemSlotStateView.Object.Active = false;
        FakeItemSlotStateView.Refresh(inventoryItem, canEquipItems);
    }

    /// <summary>
    /// The real look changes first, hidden behind the fake one that still shows the old item. Item
    /// is already the new one while the animation runs. Only afterwards does the fake look
    /// disappear and take the new item, ready for the next change.
    /// </summary>
    public async Task EquippingAnimation(EquipmentInventoryItem? next, CancellationToken token)
    {
        Item = next;
        // This overload switches between full and empty only. The plus and the lock stay as the
        // last full Refresh left them.
        ItemSlotStateView.Refresh(next);
        FakeItemSlotStateView.Object.Active = true;
        await EquipAnimatedView.ExecuteAnimation(token);
        FakeItemSlotStateView.Object.Active = false;
        FakeItemSlotStateView.Refresh(next);
    }

    public Task EnhancingAnimation(CancellationToken token) => EnhanceAnimatedView.ExecuteAnimation(token);

    public void SetButtonCallback(Action<IItemView>? callback) => ClickableItemView.SetButtonCallback(callback);

    public void ClearButtonCallback() => ClickableItemView.ClearButtonCallback();

    public void SetButtonInteractable(bool interactable) => ClickableItemView.SetButtonInteractable(interactable);

    public void RegisterButton(UiElementId elementId, bool overrideId) => ClickableItemView.RegisterButton(elementId, overrideId);

    public void UnregisterButton() => ClickableItemView.UnregisterButton();

    /// <summary>
    /// Finishes both animations when the slot is disabled, so neither is left half played for its
    /// next appearance.
    /// </summary>
    protected override void OnDisabled() => StopAnimations();

    private void StopAnimations()
    {
        EquipAnimatedView.Finish();
        EnhanceAnimatedView.Finish();
    }

    /// <param name="CanEquipItems">The hero has something to put into this slot.</param>
    public sealed record Argument(EquipmentInventoryItem? InventoryItem, EquipmentSlotType SlotType, bool CanEquipItems);
}
