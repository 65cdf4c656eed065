/*
 * Gives trackers a common base that subscribes to the hub in Initialize, unsubscribes in Dispose
 * and passes events to the tracking service. The trackers built on it choose their messages by the
 * receiver interfaces they implement, and translate each into a named event with its values.
 * SystemTracker also watches the mute setting.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.Analytics;

/// <summary>Hears the hub for as long as the main scope lives.</summary>
public abstract class BaseTrackingHandler(IMessageHub messageHub, ITrackingService trackingService)
    : IInitializable, IDisposable, IMessageReceiver
{
    public virtual void Initialize() => messageHub.Subscribe(this);

    public virtual void Dispose() => messageHub.Unsubscribe(this);

    /// <summary>
    /// Returns Ignored so that a handler can report and answer in one expression without claiming
    /// the message.
    /// </summary>
    protected MessageAction Send(TrackingData data)
    {
        trackingService.SendTrackingEvent(data);
        return MessageAction.Ignored;
    }
}

public sealed class AppFlyerTracker(IMessageHub messageHub, ITrackingService trackingService)
    : BaseTrackingHandler(messageHub, trackingService), IMessageReceiver<Message.Tracking.AppFlyerData>
{
    public MessageAction OnMessageReceived(Message.Tracking.AppFlyerData message, bool consumed) =>
        Send(new TrackingData("FirstOpenEvent", ("appsFlyerData", message.Data)));
}

public sealed class NetworkTracker(IMessageHub messageHub, ITrackingService trackingService)
    : BaseTrackingHandler(messageHub, trackingService), IMessageReceiver<Message.Network.Reconnection>
{
    public MessageAction OnMessageReceived(Message.Network.Reconnection message, bool consumed) =>
        Send(new TrackingData("ReconnectEvent", ("errorType", message.Reason)));
}

public sealed class SystemTracker(IMessageHub messageHub, ITrackingService trackingService, IGameSettings settings)
    : BaseTrackingHandler(messageHub, trackingService), IMessageReceiver<Message.Tracking.GameStarted>
{
    public override void Initialize()
    {
        base.Initialize();
        // The instant callback reports the sound state at the start, not just later changes.
        settings.MuteAll.Subscribe(SendSoundState, instantCallback: true);
    }

    public override void Dispose()
    {
        base.Dispose();
        // Has to name the same method that Initialize subscribed, or the setting would keep
        // calling a disposed tracker.
        settings.MuteAll.Unsubscribe(SendSoundState);
    }

    public MessageAction OnMessageReceived(Message.Tracking.GameStarted message, bool consumed)
    {
        // The answer of Send is dropped here, as this handler consumes the message. The times are
        // the phase lengths that StartupTrackingService worked out.
        Send(new TrackingData(
            "ApplicationLoadedEvent",
            ("preloaderPhaseLoaded", message.PreloadTime),
            ("loaderPhaseLoaded", message.LoadTime),
            ("gdprCompleted", message.GdprTime),
            ("assetBundlesDownloaded", message.DownloadTime)));
        return MessageAction.Consumed;
    }

    /// <summary>
    /// The event tells whether sound is on, so the mute flag is inverted: muted gives false.
    /// </summary>
    private void SendSoundState(bool isMuted) => Send(new TrackingData("SoundStateChangedEvent", ("soundState", !isMuted)));
}
