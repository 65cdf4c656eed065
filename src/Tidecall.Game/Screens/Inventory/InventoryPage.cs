/*
 * Keeps a grid of unworn gear in step with the hero's inventory and starts smelting from it.
 * Showing the page, state messages and changes of the animation lock lead to Fill, which compares
 * the current items with shownItems to choose between a refresh and a new setup. While the lock is
 * held, messages do not refill the grid, so the views of smelted pieces stay for AnimateSmelting;
 * CatchUp fills it once the lock is open. OnWaiting gives up the views and shownItems together.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>The gear that the hero carries and doesn't wear.</summary>
public sealed class InventoryPage : StandardFlowPage,
    IMessageReceiver<Message.State.EquipmentsChanged>,
    IMessageReceiver<Message.State.InventoryChanged>,
    IMessageReceiver<Message.State.RewardsChanged>
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private EquipmentService equipmentService = null!;
    [Inject] private MechanicsAvailabilityService mechanics = null!;
    [Inject] private AudioService audioService = null!;
    /// <summary>
    /// Must match what the grid holds, as Fill skips Setup when the new items equal it.
    /// </summary>
    private List<EquipmentInventoryItem> shownItems = [];
    /// <summary>
    /// Starts out completed so that the first RewardsChanged gets past the check there.
    /// </summary>
    private Task smeltAnimation = Task.CompletedTask;

    public OptimizedComplexInventoryView InventoryView { get; init; } = null!;

    public UberUiComponent AutoSmeltButton { get; init; } = null!;

    public Label AmountOfItemsText { get; init; } = null!;

    /// <summary>Stands in the place of an empty grid.</summary>
    public SceneObject EmptyState { get; init; } = null!;

    public InfoButton InfoButton { get; init; } = null!;

    public AudioTrack? SmeltSoundTrack { get; init; }

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenVisible;

    /// <summary>
    /// Guards the message handlers that refill the grid and CatchUp; OnShow and OnFirstForeground
    /// fill without it.
    /// </summary>
    private bool CanRefresh => Object.ActiveInHierarchy && !equipmentService.AnimationLock.Locked && mechanics.InventoryScreenUpdate.Value;

    private bool HasSmeltableItems => CharacterHelper.GetSmeltableItems(characterService.ActiveCharacter, Model).Any();

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InventoryView.Initialize(ItemContext.Inventory, OnItemClick);
        AutoSmeltButton.OnClick += OnAutoSmeltClick;
        AutoSmeltButton.Activity.SetActivitySource(mechanics.AutoSmelt);
        AutoSmeltButton.Activity.SetInactivityTooltip(
            AvailabilityConditionTooltipData.ByLocalizationKey("InventoryPage_Unavailable_Smelt", TooltipOrientation.UpLeft));
        InfoButton.Initialize(Model.Settings.InventoryInfoPopup);
    }

    public override Task ContentLoadingTask() => InventoryView.HoldIcons(Items());

    // Already now, so that the page does not slide in empty.
    public override void OnShow()
    {
        base.OnShow();
        Fill();
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        base.OnFirstForeground(foregroundIteration, goingForward);
        Fill();
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        InventoryView.Release();
        // Without this, the next Fill with the same items would only refresh a grid whose views
        // have been released.
        shownItems = [];
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        if (CanRefresh)
            Fill();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.EquipmentsChanged message, bool consumed)
    {
        if (!CanRefresh)
            return MessageAction.Ignored;

        Fill();
        PowerChangedOverlay.Announce(ScreenManager, message.PowerDifference);
        // Consumed is returned only after this page has announced the power change itself; when it
        // can't refresh, it answers Ignored.
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.State.RewardsChanged message, bool consumed)
    {
        // Collecting the dust is a change of the rewards too, and must not cut the animation short.
        if (smeltAnimation.IsCompleted)
        {
            var reward = message.NewRewards.FirstOrDefault(reward => reward.RewardContext?.Source == RewardSource.Smelt);
            // Runs for a change without a smelt reward too: reward is then null, and
            // AnimateSmelting hands back a completed task, so nothing is played.
            smeltAnimation = equipmentService.FinishAnimationLockAfter(token => AnimateSmelting(reward, token));
            smeltAnimation.Forget();
        }

        return MessageAction.Ignored;
    }

    protected override void OnEnabled() => equipmentService.AnimationLock.OnStateChanged += CatchUp;

    protected override void OnDisabled() => equipmentService.AnimationLock.OnStateChanged -= CatchUp;

    private void CatchUp(bool locked)
    {
        if (CanRefresh)
            Fill();
    }

    private List<EquipmentInventoryItem> Items() => [.. CharacterHelper.GetEquippableItems(characterService.ActiveCharacter, Model)];

    private void Fill()
    {
        var items = Items();
        AmountOfItemsText.Text = $"{items.Count} / {Model.Settings.MaxInventorySize}";
        EmptyState.Active = items.Count == 0;
        AutoSmeltButton.Activity.ToggleActivity(HasSmeltableItems ? null : false);
        // Coins change the inventory all the time, and a grid that is set up anew stops scrolling.
        if (items.SequenceEqual(shownItems))
        {
            InventoryView.Refresh();
            return;
        }

        InventoryView.Setup(shownItems = items);
        // Comes after Setup, so that the id goes to a view of the new list rather than to one that
        // Setup may put away.
        InventoryView.RegisterUIElement(UiElementId.GearThatCanBeSmelted, Model.Settings.VisibleInventoryItemsCount);
    }

    private Task AnimateSmelting(RewardData? reward, CancellationToken token)
    {
        // Needs a removal as the first cost; later costs are not looked at, and a null reward or
        // an empty list ends here as well.
        if (reward?.CostActions is not [RemoveItemsAction removal, ..])
            return Task.CompletedTask;

        audioService.Play(SmeltSoundTrack);
        return InventoryView.ExecuteAnimation([.. removal.ItemsToRemove], token);
    }

    private void OnItemClick(IItemView view)
    {
        if (view.CurrentArgument is EquipmentInventoryItem item)
            ScreenManager.EnqueueShowPopup(SMItem.SMPopup.EquipmentPopup, new EquipmentPopup.Argument(item), TransitionType.Default);
    }

    private void OnAutoSmeltClick()
    {
        // Checked anew at the click, because the button's state dates from the last Fill, and
        // refills are skipped while the lock is held.
        if (!HasSmeltableItems)
            return;

        // The null argument is what makes the popup ask about everything instead of one piece.
        if (equipmentService.ShouldAskForAutoSmelt)
            ScreenManager.EnqueueShowPopup(SMItem.SMPopup.AutoSmeltConfirmationPopup, null, TransitionType.Default);
        else
            equipmentService.AutoSmeltItems().Forget();
    }
}
