/*
 * Leads the player to other screens, and offers a way out when a currency runs short. Except for
 * the boating screen, the public Show methods check an unlock flag of the mechanics service before
 * they queue a page or popup; some also message the main menu so that its tab follows.
 * SetNeedItemPrerequisite wires a button to its success action or to NotEnoughItems, which picks a
 * conversion or shortage popup and publishes a tracking message. The shortage popup's callbacks
 * can lead back into the Show methods.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Game.Screens.MainMenuOverlay;

namespace Tidecall.Game.Screens;

/// <summary>How to get from anywhere to another screen, and what to offer a player who lacks a currency.</summary>
public sealed class ScreenManagerLinkingService(
    ScreenManager screenManager,
    MechanicsAvailabilityService mechanics,
    Model model,
    ShopService shop,
    IMessageHub messageHub,
    IResolver resolver)
{
    /// <summary>
    /// This and the flags below are read anew at each call, so the answer follows an unlock that
    /// happens during play.
    /// </summary>
    public bool CanShowInventoryScreen => mechanics.Inventory.Value;

    public bool CanShowCharacterScreen => mechanics.CharacterPage.Value;

    public bool CanShowSkillsScreen => mechanics.Skills.Value;

    public bool CanShowEnhanceSlotScreen => mechanics.Enhance.Value;

    public bool CanShowQuickBattlePopup => mechanics.QuickBattle.Value;

    public bool CanShowShopPage => mechanics.ShopPage.Value;

    public void ShowBoatingScreen() => GoTo(SMItem.SMScreen.BoatingScreen, isOpen: true, EScreen.EXPLORE);

    public void ShowInventoryScreen() => GoTo(SMItem.SMScreen.InventoryPage, CanShowInventoryScreen);

    public void ShowCharacterScreen() => GoTo(SMItem.SMScreen.CharacterDetailsPage, CanShowCharacterScreen, EScreen.CHARACTER);

    /// <summary>
    /// No tab is sent along. The character tab lists this page among its other pages, so the menu
    /// selects it when it hears that the page is shown.
    /// </summary>
    public void ShowSkillsPage() => GoTo(SMItem.SMScreen.CharacterSkillsPage, CanShowSkillsScreen);

    public void ShowEnhanceSlotScreen() => GoTo(SMItem.SMScreen.EquipSlotsUpgradePage, CanShowEnhanceSlotScreen);

    public void ShowQuickBattlePopup()
    {
        // Checked here because ShowBoatingScreen has no check of its own: without this a locked
        // popup would still move the player to another page.
        if (!CanShowQuickBattlePopup)
            return;

        // Queued before the popup, so that the popup opens over the boating screen and not over
        // the page the player came from.
        ShowBoatingScreen();
        screenManager.EnqueueShowPopup(SMItem.SMPopup.QuickBattleInitialization, TransitionType.Default);
    }

    public void ShowShopPage(bool goBackAfterPurchase)
    {
        if (!CanShowShopPage)
            return;

        screenManager.EnqueueGoToState(
            SMItem.SMScreen.ShopPage, new ShopPage.Argument(goBackAfterPurchase), TransitionType.Default, doNotUnwindStack: true);
        // Sent after the request above, because the menu, unless its shop tab is already selected,
        // queues a request of its own with GoBackAfterPurchase false.
        screenManager.SendMessageToItem(SMItem.SMOverlay.MainMenuOverlay, EScreen.SHOP);
    }

    /// <summary>The way to where a goal can be worked on, if there is one and it is open now.</summary>
    public Action? GetLinkFromGoalType(GoalType type) => type switch
    {
        GoalType.DefeatCreatures or GoalType.ChallengeBoss or GoalType.DefeatBoss or GoalType.AdvanceStages or GoalType.AdvanceLevels =>
            ShowBoatingScreen,
        GoalType.EquipGear when CanShowCharacterScreen => ShowCharacterScreen,
        GoalType.QuickBattle when CanShowQuickBattlePopup => ShowQuickBattlePopup,
        GoalType.SmeltGear when CanShowInventoryScreen => ShowInventoryScreen,
        GoalType.EnhanceSlot when CanShowEnhanceSlotScreen => ShowEnhanceSlotScreen,
        _ => null,
    };

    /// <param name="item">With the quantity that is needed.</param>
    /// <param name="callback">Runs when the player takes the way out that the popup offers.</param>
    public void NotEnoughItems(StackableInventoryItem item, Action? callback, Purchase? purchase, object? metadata)
    {
        // A conversion is tried first, so soft currency gets the plain shortage popup only when
        // the shop has no conversion purchase for it. An item that is none of the three currencies
        // opens nothing and isn't tracked.
        if (ConversionFor(item, callback, metadata) is { } conversion)
            Show(SMItem.SMPopup.CurrencyConversionPopup, conversion);
        else if (ShortageOf(item, callback) is { } shortage)
            Show(SMItem.SMPopup.InsufficientMoneyPopup, shortage);
        else
            return;

        messageHub.PublishMessage(new Message.Tracking.NotEnoughItems(item, purchase, metadata));
    }

    /// <summary>Wires a button that costs something: with the item at hand it succeeds, without it the player is offered more.</summary>
    public void SetNeedItemPrerequisite(
        UberUiComponent component, StackableInventoryItem requiredItem, Action? onNotEnoughItems, Action? onSuccess, object? metadata)
    {
        var hasItem = new HasItemPrerequisite(requiredItem.ModelId, requiredItem.Quantity);
        // The prerequisite is created by hand, so it has to be injected before anything asks
        // whether it is valid.
        resolver.Inject(hasItem);
        // Either condition makes the button active. With 30 of 50 needed items it can be pressed
        // only if the no-items flow is unlocked, and the press then goes to NotEnoughItems.
        component.Activity.SetActivityPrerequisite(
            new WhenAnyPrerequisite(hasItem, new CustomFunctionPrerequisite(() => mechanics.NoItemsFlow.Value)),
            new InventoryChangeTrigger());
        // Needed only when both conditions fail, so it explains how the no-items flow is unlocked.
        component.Activity.SetInactivityTooltip(AvailabilityConditionTooltipData.ByCondition(
            model.Settings.NoItemsFlowUnlockCondition, "InsufficientMoneyPopup_Unavailable", TooltipOrientation.Up));

        // Clearing first lets the same component be wired again. Otherwise the earlier handler
        // would stay, and one press would run both.
        component.ClearCustomOnClickHandlers();
        component.AddCustomOnClickHandler(() =>
        {
            // Asked again at the press: an active button doesn't prove that the item is there, and
            // the quantity may have changed since the wiring.
            if (hasItem.IsValid)
                onSuccess?.Invoke();
            else
                NotEnoughItems(requiredItem, onNotEnoughItems, purchase: null, metadata);
            return true;
        });
    }

    private CurrencyConversionPopup.Argument? ConversionFor(StackableInventoryItem item, Action? callback, object? metadata) =>
        item.ModelId == model.Settings.SoftCurrencyItem.Id && shop.RetrieveConversionPurchase(item) is { } conversion
            ? new CurrencyConversionPopup.Argument
            {
                NeededItem = item,
                SuggestedPurchase = conversion,
                OnClaimClicked = callback,
                TitleTag = "CurrencyConversionPopup_Title_SoftCurrency",
                MessageTag = "CurrencyConversionPopup_Text",
                ButtonTag = "CurrencyConversionPopup_Button_Text",
                Metadata = metadata,
            }
            : null;

    private InsufficientMoneyPopup.Argument? ShortageOf(StackableInventoryItem item, Action? callback)
    {
        var settings = model.Settings;
        if (item.ModelId == settings.HardCurrencyItem.Id)
        {
            // The caller's callback runs first, then the shop opens. A null callback is allowed:
            // adding delegates ignores null and leaves ShowOffers alone.
            return new InsufficientMoneyPopup.Argument(
                item, callback + ShowOffers, "InsufficientMoneyPopup_Text_HardCurrency", "InsufficientMoneyPopup_Text_GoToShop");
        }

        if (item.ModelId == settings.DustItem.Id)
        {
            return new InsufficientMoneyPopup.Argument(
                item, callback + ShowInventoryScreen, "InsufficientMoneyPopup_Text_Dust", "InsufficientMoneyPopup_Text_GoToInventory");
        }

        // Reached for soft currency when no conversion was found. No button tag is passed, as
        // there is no other screen to lead to.
        return item.ModelId == settings.SoftCurrencyItem.Id
            ? new InsufficientMoneyPopup.Argument(item, callback, "InsufficientMoneyPopup_Text_SoftCurrency")
            : null;

        // The shop may be open already, with its list at the other end.
        void ShowOffers()
        {
            ShowShopPage(goBackAfterPurchase: true);
            // Queued behind the page change and not sent at once, so that the page is in place
            // when the item reaches it.
            screenManager.EnqueueSendMessageToItem(SMItem.SMScreen.ShopPage, item);
        }
    }

    /// <summary>
    /// The shared type parameter lets the compiler refuse an argument that doesn't belong to the
    /// popup.
    /// </summary>
    private void Show<T>(SMPopupItemName<T> popup, T argument) =>
        screenManager.EnqueueShowPopup(popup, argument, TransitionType.Default, doNotUnwindStack: true);

    // The menu's own request comes after this one, and finds the page on top already.
    private void GoTo(SMScreenItemName<NoArgument> page, bool isOpen, EScreen? tab = null)
    {
        if (!isOpen)
            return;

        screenManager.EnqueueGoToState(page, TransitionType.Default);
        // The menu receives this as an object. A nullable that has a value is boxed as a plain
        // EScreen, so the menu's type test matches.
        if (tab is not null)
            screenManager.SendMessageToItem(SMItem.SMOverlay.MainMenuOverlay, tab);
    }
}
