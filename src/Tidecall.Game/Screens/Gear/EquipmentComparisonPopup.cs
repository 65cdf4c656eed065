/*
 * Lets the player pick a replacement for one slot and compare it with the worn item before
 * equipping it. The argument names the slot, and Refresh lists the gear that fits, carries the
 * selection over and updates the grid. RefreshSlots then draws both sides from the active
 * character and selectedItem, which is the state that taps in the grid change. An inventory change
 * runs the same Refresh, while a tap needs only RefreshSlots.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>What is worn in a slot beside a chosen candidate, over all the gear that would fit there.</summary>
public sealed class EquipmentComparisonPopup
    : StandardFlowPopup<EquipmentComparisonPopup.Argument>, IMessageReceiver<Message.State.InventoryChanged>
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private EquipmentService equipmentService = null!;
    /// <summary>
    /// Null means that nothing is chosen, which hides the equip button and shows the slot's sign on
    /// the selected side.
    /// </summary>
    private EquipmentInventoryItem? selectedItem;

    public ComparedItem Equipped { get; init; } = null!;

    public ComparedItem Selected { get; init; } = null!;

    /// <summary>What stands in an empty place, by slot.</summary>
    public Dictionary<EquipmentSlotType, Sprite> SlotSigns { get; init; } = [];

    public ComplexInventoryView InventoryView { get; init; } = null!;

    /// <summary>Says what to do with the grid.</summary>
    public SceneObject GridHint { get; init; } = null!;

    /// <summary>Stands in the place of an empty grid.</summary>
    public SceneObject EmptyState { get; init; } = null!;

    public UberUiComponent EquipButton { get; init; } = null!;

    public InfoButton InfoButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InventoryView.Initialize(ItemContext.EquipmentComparisonPopup, SelectItem);
        Equipped.View.Initialize(ItemContext.EquipmentComparisonPopup);
        Selected.View.Initialize(ItemContext.EquipmentComparisonPopup);
        EquipButton.OnClick += OnEquipClicked;
        InfoButton.Initialize(Model.Settings.GearInfoPopup);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        Refresh();
    }

    public override void OnOpened(object? argument) => selectedItem = null;

    public override void OnWaiting()
    {
        base.OnWaiting();
        InventoryView.Release();
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    private void Refresh()
    {
        var items = CharacterHelper.GetEquippableItemsInSlot(characterService.ActiveCharacter, Model, CurrentArgument.SlotType).ToList();
        // Looks the choice up again in the new list by equality. If the item is no longer there,
        // for example because it was smelted, Find gives null and the selection is dropped.
        selectedItem = items.Find(item => item.Equals(selectedItem));
        // Setting the grid up scrolls it to the top, and every won battle changes the inventory.
        if (!items.ToHashSet<object?>().SetEquals(InventoryView.VisibleItems.Select(view => view.CurrentArgument)))
            InventoryView.Setup(items);
        (GridHint.Active, EmptyState.Active) = (items.Count > 0, items.Count == 0);
        InventoryView.RegisterUIElement(UiElementId.GearThatCanBeEquipped, position: 1);
        RefreshSlots();
    }

    private void RefreshSlots()
    {
        // The indexer throws for a missing key, so SlotSigns needs an entry for each slot type
        // this popup is opened with.
        var sign = SlotSigns[CurrentArgument.SlotType];
        Equipped.Show(characterService.ActiveCharacter.GetEquipment(CurrentArgument.SlotType), sign);
        Selected.Show(selectedItem, sign);
        InventoryView.MarkSelected(selectedItem);
        EquipButton.Object.Active = selectedItem is not null;
    }

    private void SelectItem(IItemView view)
    {
        // Tapping the chosen item again clears the choice, and tapping another replaces it. The
        // grid's contents stay the same, so redrawing the two sides and the mark is enough.
        selectedItem = view.CurrentArgument == selectedItem ? null : view.CurrentArgument as EquipmentInventoryItem;
        RefreshSlots();
    }

    private void OnEquipClicked()
    {
        if (selectedItem is not null)
        {
            // Equipping isn't awaited. The refreshes below show what the character wears at that
            // moment, and later inventory changes arrive as messages.
            equipmentService.EquipItem(selectedItem, useLocks: true).Forget();
            RefreshSlots();
            InventoryView.Refresh();
        }

        // Closes the popup whether or not there was something to equip.
        HandleBackPressed();
    }

    public sealed record Argument(EquipmentSlotType SlotType);
}

/// <summary>One side of a comparison.</summary>
public sealed class ComparedItem : IData
{
    public ItemView View { get; init; } = null!;

    public SceneObject Empty { get; init; } = null!;

    public Image EmptySign { get; init; } = null!;

    /// <summary>
    /// Exactly one of the two looks is active: the view for an item, or the empty place for null.
    /// The sign is set in both cases, so it is ready when the item goes away.
    /// </summary>
    public void Show(EquipmentInventoryItem? item, Sprite sign)
    {
        (Empty.Active, EmptySign.Sprite) = (item is null, sign);
        View.Object.Active = item is not null;
        View.Setup(item);
    }
}
