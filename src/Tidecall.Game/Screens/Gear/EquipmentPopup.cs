/*
 * Offers to equip or smelt one item, and closes on either choice. Both buttons go through
 * CloseAnd, which closes the popup and then starts the operation if the item is still owned. The
 * popup also closes by itself when an inventory change takes the item away.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One piece of gear from the bag, to wear or to smelt.</summary>
public sealed class EquipmentPopup : StandardFlowPopup<EquipmentPopup.Argument>, IMessageReceiver<Message.State.InventoryChanged>
{
    [Inject] private EquipmentService equipmentService = null!;

    public EquipmentItemView EquipmentItemView { get; init; } = null!;

    public UberUiComponent EquipButton { get; init; } = null!;

    public UberUiComponent SmeltButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        EquipButton.OnClick += () => CloseAnd(item => equipmentService.EquipItem(item, useLocks: false));
        SmeltButton.OnClick += () => CloseAnd(Smelt);
        EquipmentItemView.Initialize(ItemContext.EquipmentPopup);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        EquipmentItemView.Setup(CurrentArgument.Item);
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        if (!equipmentService.HasItem(CurrentArgument.Item))
            HandleBackPressed();
        return MessageAction.Ignored;
    }

    // What is worth more than common gear is gone for good only after a second tap.
    private Task Smelt(EquipmentInventoryItem item)
    {
        // Relies on the order of the EquipmentRarity values: those up to Common are smelted at
        // once, and higher ones go to a confirmation popup.
        if (item.GetTemplateEntry(Model).Rarity <= EquipmentRarity.Common)
            return equipmentService.SmeltItem(item);
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.AutoSmeltConfirmationPopup, item, TransitionType.Default);
        // Nothing has been smelted at this point. The item is only handed to the confirmation
        // popup.
        return Task.CompletedTask;
    }

    private void CloseAnd(Func<EquipmentInventoryItem, Task> operation)
    {
        // Closing comes first, so a confirmation popup is queued after this one has been told to
        // go. CurrentArgument is still read afterwards and must therefore outlast the closing.
        HandleBackPressed();
        if (equipmentService.HasItem(CurrentArgument.Item))
            operation(CurrentArgument.Item).Forget();
    }

    public sealed record Argument(EquipmentInventoryItem Item);
}
