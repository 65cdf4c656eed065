/*
 * Turns messages from the hub into AppsFlyer reports through UserAcquisitionEvents. A login is
 * reported each time, while the other handlers go through DoOnceInLifeTime, which looks for a
 * stored flag and for a report already made in this session. The flag is stored when the Delivery
 * settles, which may be well after the message if the service has not started yet. Dispose has to
 * run when the session ends, or waiting events would later settle against its storage.
 */
using Tidecall.Game.Meta;
using static Tidecall.Game.Analytics.UserAcquisitionEvents;

namespace Tidecall.Game.Analytics;

/// <summary>Reports a login at every launch and all else once per player; the server keeps the flags.</summary>
public sealed class AppsFlyerEventsService(IMessageHub messageHub, ServerSyncPlayerClientDataStorage playerValues, Logger logger)
    : IInitializable, IDisposable,
        IMessageReceiver<Message.AppsFlyer.Login>,
        IMessageReceiver<Message.AppsFlyer.Register>,
        IMessageReceiver<Message.AppsFlyer.TutorialStart>,
        IMessageReceiver<Message.AppsFlyer.TutorialCompletion>,
        IMessageReceiver<Message.AppsFlyer.CustomEvent>
{
    private const string RegistrationMethodFP = "fp", FtueTutorialId = "1", FtueTutorialName = "ftue";

    /// <summary>
    /// Keyed by flag name. It covers the time between a report and its stored flag: a second
    /// message then finds the key and reports nothing.
    /// </summary>
    private readonly Dictionary<string, Delivery> reported = [];

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose()
    {
        messageHub.Unsubscribe(this);

        // What still waits has no flag yet, so the next session reports it again.
        foreach (var delivery in reported.Values)
            delivery.Withdraw();
    }

    public MessageAction OnMessageReceived(Message.AppsFlyer.Login message, bool consumed)
    {
        ReportLogin();
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.AppsFlyer.Register message, bool consumed) =>
        DoOnceInLifeTime("AppsFlyerRegistrationSentProperty", () => ReportRegistration(RegistrationMethodFP));

    public MessageAction OnMessageReceived(Message.AppsFlyer.TutorialStart message, bool consumed) =>
        DoOnceInLifeTime("AppsFlyerTutorialStartSentProperty", ReportTutorialStart);

    public MessageAction OnMessageReceived(Message.AppsFlyer.TutorialCompletion message, bool consumed) =>
        DoOnceInLifeTime("AppsFlyerTutorialCompletionSentProperty", () => ReportTutorialCompletion(FtueTutorialId, true, FtueTutorialName));

    public MessageAction OnMessageReceived(Message.AppsFlyer.CustomEvent message, bool consumed)
    {
        logger.LogRelease(LogLevel.Log, $"Sending AppsFlyer event {message.Event}!");
        // The event name doubles as the flag's key, which PlaytimeTrackingService looks up before
        // it asks.
        return DoOnceInLifeTime(message.Event, () => SendCustomEvent(message.Event));
    }

    private MessageAction DoOnceInLifeTime(string savePropertyName, Func<Delivery> report)
    {
        // An event that was sent at once or refused as invalid is in no queue, so its flag is set
        // right here and a refused one is not tried again. A queued event sets its flag when it is
        // flushed.
        if (!playerValues.GetBool(savePropertyName) && !reported.ContainsKey(savePropertyName))
            (reported[savePropertyName] = report()).WhenSettled(() => playerValues.SetBool(savePropertyName, true));
        return MessageAction.Consumed;
    }
}
