/*
 * Turns menu, popup, choice and currency messages, as well as screen changes, into tracking events
 * for the game server. Messages come through the hub subscription of the base class, screen
 * changes through an event of the screen manager, and both end in the inherited Send. Every
 * message handler returns Ignored, whether or not it sent something. Initialize and Dispose must
 * be paired, as they add and remove both subscriptions.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Analytics;

public sealed class MetagameUITracker(
    IMessageHub messageHub, ITrackingService trackingService, TrackingScreenSettings screens, ScreenManager screenManager, Model model)
    : BaseTrackingHandler(messageHub, trackingService),
        IMessageReceiver<Message.Ui.MenuBarSwitched<TeamManagementPage.TabType>>,
        IMessageReceiver<Message.Ui.RequestShowPopup>,
        IMessageReceiver<Message.Tracking.ChoiceTaken>,
        IMessageReceiver<Message.Tracking.KickTeammateClick>,
        IMessageReceiver<Message.Tracking.NotEnoughItems>
{
    public override void Initialize()
    {
        base.Initialize();
        screenManager.OnActiveStateChanged += OnScreenChanged;
    }

    public override void Dispose()
    {
        base.Dispose();
        screenManager.OnActiveStateChanged -= OnScreenChanged;
    }

    public MessageAction OnMessageReceived(Message.Ui.MenuBarSwitched<TeamManagementPage.TabType> message, bool consumed) =>
        message.Tab == TeamManagementPage.TabType.FindTeam ? Send(new TrackingData("TeamSearchedEvent")) : MessageAction.Ignored;

    public MessageAction OnMessageReceived(Message.Ui.RequestShowPopup message, bool consumed)
    {
        // The message covers any popup request; only one that carries a promo trigger argument is
        // reported.
        if (message.Request.Argument is not PromoTriggerPopup.Argument offered)
            return MessageAction.Ignored;

        // A stage with the id 7 gives the location "trigger_7".
        var offer = new Offer(offered.Promo.Id, $"trigger_{offered.TriggerStage.Id}");
        return Send(OfferEvent("OfferShownEvent", offer, new UIAction("main_screen", "flash_promo_offer", "shown")));
    }

    public MessageAction OnMessageReceived(Message.Tracking.ChoiceTaken message, bool consumed)
    {
        // No choice, another kind of choice, or one without an argument gives an empty action,
        // which SendUIEvent drops.
        SendUIEvent("flash_promo", "dismiss_confirmation_screen", message.Choice?.Value switch
        {
            PromoTriggerPopup.GoBackChoice { Argument: not null } => "return",
            PromoTriggerPopup.DiscardChoice { Argument: not null } => "dismiss",
            _ => "",
        });
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Tracking.KickTeammateClick message, bool consumed) =>
        Send(new TrackingData("TeamKickedPlayerEvent"));

    public MessageAction OnMessageReceived(Message.Tracking.NotEnoughItems message, bool consumed)
    {
        // An enhancement slot that DesiredItemOf doesn't know still gives a location, so the event
        // goes out, only without desiredItem. Any other metadata gives no location and no event.
        var (location, desiredItem) = message.Metadata switch
        {
            EnhanceArea.Metadata enhancement => ("enhance_screen", DesiredItemOf(enhancement.Data.EquipmentSlotType)),
            QuickBattleInitializationPopup.Metadata => ("quick_battle", "quick_battle"),
            _ => (null, null),
        };
        if (location is null || UiTypeOf(message.Item.ModelId) is not { } uiType)
            return MessageAction.Ignored;

        // Without a purchase the name is null, and OfferEvent then leaves the offer out while the
        // location still goes out in the UI action.
        var offer = new Offer(message.Purchase?.PurchaseEntry.Id, location);
        var data = OfferEvent("NotEnoughCurrencyEvent", offer, new UIAction(location, uiType, "shown"));
        if (desiredItem is not null)
            data.AddData("desiredItem", new DesiredItem(desiredItem));
        return Send(data);
    }

    /// <summary>
    /// The offer comes before the action because TrackingData writes values in the order given. The
    /// records become nested JSON objects with camel-case names, such as uiType.
    /// </summary>
    private static TrackingData OfferEvent(string name, Offer offer, UIAction action) =>
        string.IsNullOrEmpty(offer.Name) ? new(name, ("uiAction", action)) : new(name, ("offer", offer), ("uiAction", action));

    private static string? DesiredItemOf(EquipmentSlotType slot) => slot switch
    {
        EquipmentSlotType.Accessory => "enhance_item_accessory",
        EquipmentSlotType.Weapon => "enhance_item_weapon",
        EquipmentSlotType.Armor => "enhance_item_armor",
        EquipmentSlotType.Ride => "enhance_item_ride",
        _ => null,
    };

    /// <summary>
    /// Null stands for an item that is none of the three currencies, and stops the event. The ids
    /// are read from the model at each call.
    /// </summary>
    private string? UiTypeOf(string itemId) =>
        itemId == model.Settings.SoftCurrencyItem.Id ? "not_enough_sc"
        : itemId == model.Settings.HardCurrencyItem.Id ? "not_enough_hc"
        : itemId == model.Settings.DustItem.Id ? "not_enough_dc"
        : null;

    private void OnScreenChanged(string oldScreen, string newScreen, bool goingForward)
    {
        // Only pairs listed in the settings are reported. The direction picks the action: by
        // default a listed pair sends "opened" going forward and nothing going back, since
        // BackwardAction starts empty.
        if (screens.FindScreenTransitionData(oldScreen, newScreen) is { } entry)
            SendUIEvent(entry.Location, entry.UiType, goingForward ? entry.ForwardAction : entry.BackwardAction);
    }

    private void SendUIEvent(string location, string uiType, string actionType)
    {
        // An empty action is how callers and settings say that there is nothing to report.
        if (actionType.Length > 0)
            Send(new TrackingData("UiActionEvent", ("uiAction", new UIAction(location, uiType, actionType))));
    }

    public sealed record UIAction(string Location, string UiType, string ActionType);

    public sealed record Offer(string? Name, string TriggerLocation);

    public sealed record DesiredItem(string Name);
}
