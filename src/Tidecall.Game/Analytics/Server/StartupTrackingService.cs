/*
 * Records the clock as each launch message arrives and, when the bundles are downloaded, publishes
 * one GameStarted message with the length of each phase. SystemTracker turns that message into a
 * tracking event. A reconnection sets a flag that nothing resets, and from then on the handlers of
 * the launch messages return Ignored.
 */
namespace Tidecall.Game.Analytics;

/// <summary>Times the four phases of a launch. After a reconnection the times mean nothing, so it falls silent for good.</summary>
public sealed class StartupTrackingService(IMessageHub messageHub) : IInitializable, IDisposable,
    IMessageReceiver<Message.Tracking.GamePreloaded>,
    IMessageReceiver<Message.Tracking.GameLoaded>,
    IMessageReceiver<Message.Tracking.GdprAccepted>,
    IMessageReceiver<Message.Tracking.BundlesDownloaded>,
    IMessageReceiver<Message.Network.Reconnection>
{
    /// <summary>
    /// Readings of the clock, not durations; one that was never taken counts as 0.
    /// </summary>
    private float preloadTime, loadTime, gdprTime;
    private bool wasInterrupted;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.Tracking.GamePreloaded message, bool consumed) => Note(out preloadTime);

    public MessageAction OnMessageReceived(Message.Tracking.GameLoaded message, bool consumed) => Note(out loadTime);

    public MessageAction OnMessageReceived(Message.Tracking.GdprAccepted message, bool consumed) => Note(out gdprTime);

    public MessageAction OnMessageReceived(Message.Tracking.BundlesDownloaded message, bool consumed)
    {
        if (wasInterrupted)
            return MessageAction.Ignored;

        // Readings of 2, 5 and 6 with the download done at 9 give phases of 2, 3, 1 and 3 seconds.
        // The first phase counts from the clock's zero.
        messageHub.PublishMessage(new Message.Tracking.GameStarted(
            preloadTime, loadTime - preloadTime, gdprTime - loadTime, Clock.RealTime - gdprTime, message.IsNewLaunch));
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.Network.Reconnection message, bool consumed)
    {
        wasInterrupted = true;
        return MessageAction.Consumed;
    }

    private MessageAction Note(out float time)
    {
        // The out parameter writes straight into the caller's field, even after an interruption;
        // only the answer changes.
        time = Clock.RealTime;
        return wasInterrupted ? MessageAction.Ignored : MessageAction.Consumed;
    }
}
