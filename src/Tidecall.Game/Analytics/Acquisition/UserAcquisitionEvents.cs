/*
 * Builds the named events and sends or keeps them. Attribute and SendCustomEvent make an AppsFlyer
 * event and return its Delivery, while TellBoth makes one event for AppsFlyer and one for Firebase
 * and returns nothing. Both ways meet in TrySendEvent, which refuses, sends or queues.
 * UserAcquisitionService calls TryFlushQueue when a service has started. Being in the queue is the
 * one mark that a Delivery still waits, so whatever adds or removes entries decides what
 * WhenSettled does.
 */
using System.Globalization;

namespace Tidecall.Game.Analytics;

/// <summary>What the outside services can be told. Events wait in one queue, which is not saved, until their service has started.</summary>
[LogSettings(UserAcquisitionSettings.LogTag, UserAcquisitionSettings.LogColor)]
public static class UserAcquisitionEvents
{
    private static List<Delivery> EventsQueue => Host.Current.Get<List<Delivery>>();

    public static Delivery ReportRegistration(string registrationMethod) =>
        Attribute("af_complete_registration", ("af_registration_method", registrationMethod));

    public static Delivery ReportLogin() => Attribute("af_login");

    public static Delivery ReportTutorialStart() => Attribute("qorv_tutorial_start");

    public static Delivery ReportTutorialCompletion(string id, bool success, string name) =>
        Attribute("af_tutorial_completion", ("af_success", success ? "true" : "false"), ("af_tutorial_id", id), ("af_content", name));

    public static Delivery ReportInvite(string context) => Attribute("af_invite", ("af_description", context));

    public static Delivery ReportInitiatedPurchase(decimal price, string itemId, string itemType, string currency, long quantity) =>
        Attribute(
            "af_initiated_checkout",
            ("af_price", price), ("af_content_id", itemId), ("af_content_type", itemType), ("af_currency", currency),
            ("af_quantity", quantity));

    /// <summary>
    /// The price goes out as both af_price and af_revenue, and is not multiplied by the quantity.
    /// </summary>
    public static Delivery ReportPurchase(
        string transactionId, string itemId, string itemType, decimal price, string currency, long quantity) => Attribute(
            "af_purchase",
            ("af_content_id", itemId), ("af_content_type", itemType), ("af_quantity", quantity), ("af_price", price),
            ("af_revenue", price), ("af_currency", currency), ("af_receipt_id", transactionId));

    public static Delivery ReportUniquePurchase() => Attribute("qorv_unique_purchase");

    public static Delivery ReportXthCatch(int x) => Attribute($"qorv_{x}th_catch");

    public static void ReportOneDayRetention() => TellBoth("qorv_oneDayRetention");

    public static void ReportSevenDaysRetention() => TellBoth("qorv_sevenDaysRetention");

    public static void ReportRegionUnlocked(string regionId) => TellBoth("qorv_region_unlocked", ("region_id", regionId));

    public static void ReportFirstHcSpent(int amount) => TellBoth("qorv_first_HC_spent", ("amount", amount));

    // The services' reports know the second parameter by this spelling.
    public static void ReportEventThresholdAchieved(string eventName, string thresholdId) =>
        TellBoth("qorv_event", ("event_name", eventName), ("treshold_id", thresholdId));

    public static void ReportXthGearUpgrade(int x) => TellBoth($"qorv_{x}th_gear_upgrade");

    public static void ReportYthBattles(int y) => TellBoth($"qorv_{y}th_battles");

    /// <summary>
    /// The fixed text takes 35 of the 40 characters both services allow, which leaves five digits
    /// for x and y together: 3 and 10 give 38 characters, while 100 and 1000 would give 42 and be
    /// refused.
    /// </summary>
    public static void ReportXthGearUpgradesAndYthBattles(int x, int y) => TellBoth($"qorv_{x}th_gear_upgrade_and_{y}th_battles");

    public static Delivery SendCustomEvent(string eventName, IReadOnlyDictionary<string, string>? parameters = null) =>
        TrySendEvent(new AppsFlyerCachedEvent(eventName, parameters));

    public static Delivery TrySendEvent(ICachedEvent cachedEvent)
    {
        // Made before the checks so that each outcome has one to return. A refused or directly
        // sent event never enters the queue, and its WhenSettled therefore calls back at once.
        var delivery = new Delivery(cachedEvent);
        if (!cachedEvent.Validate())
            return delivery;

        if (cachedEvent.ReadyToSend)
        {
            cachedEvent.Flush();
            return delivery;
        }

        EventsQueue.Add(delivery);
        Logs.Logger.LogInfo(typeof(UserAcquisitionEvents), $"{cachedEvent} has been cached and will be sent later");
        return delivery;
    }

    /// <summary>Newest first.</summary>
    public static void TryFlushQueue<T>() where T : ICachedEvent
    {
        // Reverse copies the matches before the first one is sent, which lets Withdraw change the
        // queue inside the loop. The service must already count as started when this is called, or
        // nothing matches.
        foreach (var delivery in EventsQueue.Where(waiting => waiting.Event is T { ReadyToSend: true }).Reverse())
        {
            delivery.Event.Flush();
            // Removed before the callbacks run, so that a WhenSettled call made from one of them
            // finds the event settled. If Flush throws, the event stays queued.
            delivery.Withdraw();
            delivery.Settled?.Invoke();
        }
    }

    private static Delivery Attribute(string name, params (string Key, IConvertible Value)[] values) => SendCustomEvent(name, Map(values));

    /// <summary>
    /// Each service's event is validated and queued by itself, so one may go out while the other
    /// waits or is refused.
    /// </summary>
    private static void TellBoth(string name, params (string Key, IConvertible Value)[] values)
    {
        var parameters = Map(values);
        TrySendEvent(new AppsFlyerCachedEvent(name, parameters));
        TrySendEvent(new FirebaseCachedEvent(name, parameters));
    }

    /// <summary>
    /// The invariant culture writes 1.5 as "1.5" in any device language. A repeated key throws.
    /// </summary>
    private static Dictionary<string, string> Map((string Key, IConvertible Value)[] values) =>
        values.ToDictionary(pair => pair.Key, pair => pair.Value.ToString(CultureInfo.InvariantCulture));

    /// <summary>What becomes of one reported event.</summary>
    public sealed class Delivery(ICachedEvent cachedEvent)
    {
        /// <summary>
        /// Taken once at creation, so that a later change of the current host does not part the
        /// event from its queue.
        /// </summary>
        private readonly List<Delivery> queue = EventsQueue;

        internal ICachedEvent Event => cachedEvent;

        /// <summary>
        /// Run by TryFlushQueue, which looks for events in the queue. A withdrawn event is no
        /// longer found there, and so AppsFlyerEventsService stores no flag for it.
        /// </summary>
        internal Action? Settled { get; private set; }

        /// <summary>Calls back when the event has gone out or was refused as invalid, which may be at once.</summary>
        public void WhenSettled(Action callback)
        {
            if (queue.Contains(this))
                Settled += callback;
            else
                callback();
        }

        /// <summary>An event that still waits will not be sent.</summary>
        public void Withdraw() => queue.Remove(this);
    }
}
