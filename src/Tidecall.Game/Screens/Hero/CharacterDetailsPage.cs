/*
 * Connects the slots, the buttons and the 3D presenter once in OnCreation, then redraws on a new
 * argument, on messages and at the end of the equipment service's animation lock. A plain change
 * goes through Refresh. Changed gear or slots go through ShowChange, which lets the slots animate
 * and updates the rest around them. UpdateButtons follows each of them, and shows at most one of
 * the two quick actions, the one that ChooseQuickAction picks.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The active hero with gear, stats and power, one quick action, and the way to the workshop.</summary>
public sealed class CharacterDetailsPage : StandardFlowPage,
    IMessageReceiver<Message.State.EquipmentsChanged>,
    IMessageReceiver<Message.State.EquipmentSlotsUpgraded>,
    IMessageReceiver<Message.State.InventoryChanged>,
    IMessageReceiver<Message.State.MechanicsAvailabilityChange>
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private EquipmentService equipmentService = null!;
    [Inject] private MechanicsAvailabilityService mechanics = null!;
    [Inject] private UiElementsRegistry uiElementsRegistry = null!;
    [Inject] private ILocalizationService localization = null!;

    public CharacterView CharacterView { get; init; } = null!;

    public Character3DUI Presenter { get; init; } = null!;

    public UberUiComponent EnhanceButton { get; init; } = null!;

    public UberUiComponent AutoEquipButton { get; init; } = null!;

    public SceneObject AutoEquipButtonRedDot { get; init; } = null!;

    public UberUiComponent AutoUpgradeButton { get; init; } = null!;

    public SceneObject AutoUpgradeButtonRedDot { get; init; } = null!;

    /// <summary>
    /// Changes that happen while the page is out of sight bring no message here, so OnArgument has
    /// to draw everything anew.
    /// </summary>
    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenVisible;

    private CharacterState Character => characterService.ActiveCharacter;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        CharacterView.Initialize(HandleSlotButtonClick, ItemContext.CharacterPage);
        CharacterView.RegisterCharacter3Dui(Presenter);
        // These handlers are added and not removed, so they belong here and not in OnArgument,
        // where each new argument would add another and one tap would send several requests.
        AutoEquipButton.OnClick += () => equipmentService.AutoEquipItems().Forget();
        AutoUpgradeButton.OnClick += AskForUpgrades;
        EnhanceButton.OnClick += () => ScreenManager.EnqueueGoToState(SMItem.SMScreen.EquipSlotsUpgradePage, TransitionType.Default);
        EnhanceButton.Activity.SetActivitySource(mechanics.Enhance);
        EnhanceButton.Activity.SetInactivityTooltip(AvailabilityConditionTooltipData.ByCondition(
            Model.Settings.EnhanceUnlockCondition, "CharacterDetailsPage_Unavailable_Enhance", TooltipOrientation.UpRight));
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        Refresh();
    }

    /// <summary>
    /// The task is the presenter's own, so whoever awaits it waits for the model as well. A hero
    /// who is already on show only turns to the front, and the task is complete at once.
    /// </summary>
    public override Task ContentLoadingTask() => Presenter.ShowIdle(Character, withRide: true);

    public override void OnWaiting()
    {
        base.OnWaiting();
        // Drops the button from the registry while the page is away; UpdateButtons enters it again
        // at the next refresh.
        uiElementsRegistry.Unregister(UiElementId.CharacterPageQuickActionButton);
    }

    /// <summary>
    /// The difference is passed on with its sign, since a change of gear can also lower the power.
    /// </summary>
    public MessageAction OnMessageReceived(Message.State.EquipmentsChanged message, bool consumed)
    {
        ShowChange(token => CharacterView.EquippingAnimation(message.Items, token), message.PowerDifference);
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.State.EquipmentSlotsUpgraded message, bool consumed)
    {
        // An enhancement is never announced as a loss: a difference of -5 becomes 0, and 12 stays
        // 12.
        ShowChange(token => CharacterView.EnhancingAnimation(message.EnhancedSlots, token), Math.Max(message.PowerDifference, 0));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.MechanicsAvailabilityChange message, bool consumed)
    {
        // Availability affects only the choice of the quick action, so the hero and the slots need
        // no redraw.
        UpdateButtons();
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Paired with OnDisabled, so that the service, which outlives a visit, doesn't call a page
    /// that is disabled or call one handler twice.
    /// </summary>
    protected override void OnEnabled() => equipmentService.AnimationLock.OnStateChanged += HandleAnimationLock;

    protected override void OnDisabled() => equipmentService.AnimationLock.OnStateChanged -= HandleAnimationLock;

    protected override void HandleBackPressed() => ScreenManager.EnqueueGoToState(SMItem.SMScreen.BoatingScreen, TransitionType.Default);

    // A request that fails brings no message, only the end of the lock.
    private void HandleAnimationLock(bool locked)
    {
        if (!locked)
            Refresh();
    }

    /// <summary>While the slots are being animated, they are left to the animation.</summary>
    private void Refresh()
    {
        // Name, power and stats are redrawn in either case; only the slots depend on the lock.
        CharacterView.Refresh(Character, updateEquipments: !equipmentService.AnimationLock.Locked);
        UpdateButtons();
    }

    private void ShowChange(Func<CancellationToken, Task> animation, long powerDifference)
    {
        // Started first, and not awaited, so the figures below change while the slots still move.
        // The slots themselves are left out of this refresh, and get theirs from
        // HandleAnimationLock once the lock is released.
        equipmentService.FinishAnimationLockAfter(animation).Forget();
        UpdateButtons();
        CharacterView.Refresh(Character, updateEquipments: false);
        PowerChangedOverlay.Announce(ScreenManager, powerDifference);
    }

    private void UpdateButtons()
    {
        // Chosen once, before anything is switched, so that both buttons are judged by the same
        // answer.
        var (chosen, isUseful) = ChooseQuickAction();
        // Removed in every case, because the choice may have moved to the other button or to none.
        uiElementsRegistry.Unregister(UiElementId.CharacterPageQuickActionButton);
        Update(AutoEquipButton, AutoEquipButtonRedDot);
        Update(AutoUpgradeButton, AutoUpgradeButtonRedDot);
        if (chosen is not null)
            uiElementsRegistry.Register(UiElementId.CharacterPageQuickActionButton, chosen);

        void Update(UberUiComponent button, SceneObject redDot)
        {
            button.Object.Active = button == chosen;
            // The dot and the button share one value: an action that is chosen but not useful
            // stays in sight, without a dot and not tappable. If none is chosen, both buttons are
            // hidden.
            button.Interactable = redDot.Active = button == chosen && isUseful;
        }
    }

    /// <summary>
    /// Better gear comes first, then upgrades, as long as quick enhancing is available and some
    /// slot is below its maximum. If neither applies, the equip button is shown as a disabled
    /// placeholder, provided that quick equipping is available. For example, with nothing to equip,
    /// slots still below the maximum and ShouldHaveAutoEnhance false, the upgrade button shows but
    /// takes no taps.
    /// </summary>
    private (UberUiComponent? Button, bool IsUseful) ChooseQuickAction()
    {
        if (equipmentService.ShouldHaveAutoEquip)
            return (AutoEquipButton, true);
        if (mechanics.QuickEnhance.Value && !CharacterHelper.HasEquipmentSlotsMaxed(Character))
            return (AutoUpgradeButton, equipmentService.ShouldHaveAutoEnhance);
        return (mechanics.QuickEquip.Value ? AutoEquipButton : null, false);
    }

    // It can take all that the hero has saved, and stands where the button for the best gear was a moment ago.
    private void AskForUpgrades()
    {
        // The slots and the price in the question both come from this one bill, so they agree with
        // each other.
        var bill = CharacterHelper.GetUpgradesWithinReach(Character, Model);
        var slots = CharacterHelper.GetSlotsThatChange(Character, bill).Select(slot => localization.GetTranslation(slot.ToString()));
        var price = new[]
        {
            Model.Settings.SoftCurrencyItem.ToInventoryItem(bill.SoftCurrencyCost),
            Model.Settings.DustItem.ToInventoryItem(bill.DustCost),
        }.GetGoodsText(localization, Model);
        var question = new ConfirmationPopup.Argument(
            localization.GetTranslation("CharacterDetailsPage_Upgrade_Title"),
            localization.GetTranslation("CharacterDetailsPage_Upgrade_Message", "slots", string.Join(", ", slots), "price", price),
            localization.GetTranslation("CharacterDetailsPage_Upgrade_Yes"),
            confirmed => (confirmed ? equipmentService.AutoUpgradeEquipmentSlots() : Task.CompletedTask).Forget());
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.ConfirmationPopup, question, TransitionType.Default);
    }

    private void HandleSlotButtonClick(EquipmentSlotView slot)
    {
        // The hint appears only when there is nothing to compare: no item is worn in the slot and
        // none that the hero owns fits it. Either one is enough to open the popup.
        if (slot.Item is null && !CharacterHelper.GetEquippableItemsInSlot(Character, Model, slot.SlotType).Any())
        {
            var tooltip = InformationTooltipData.ByLocalizationKey("CharacterDetailsPage_Tooltip_NoEquip", TooltipOrientation.Up);
            MessageHub.PublishMessage(new Message.Ui.ShowTooltip(tooltip, slot.UiRect));
            return;
        }

        ScreenManager.EnqueueShowPopup(
            SMItem.SMPopup.EquipmentComparisonPopup, new EquipmentComparisonPopup.Argument(slot.SlotType), TransitionType.Default);
    }
}
