/*
 * Sends tracking events to the game server over the game's connection. The overloads narrow down
 * to one: a TrackingData becomes a name and JSON, these become a protobuf request, and the last
 * overload logs and sends it.
 */
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Analytics;

public interface ITrackingService
{
    void SendTrackingEvent(TrackingData data);

    void SendTrackingEvent(string eventName, string json);

    void SendTrackingEvent(IMessage request);
}

/// <summary>Writes each event to the connection at once; nothing is queued or tried again.</summary>
public sealed class TrackingServiceManager(IConnectionManager connection) : ITrackingService
{
    public void SendTrackingEvent(TrackingData data) => SendTrackingEvent(data.EventName, data.ConvertToJson());

    public void SendTrackingEvent(string eventName, string json) =>
        SendTrackingEvent(new SendTrackingEventRequest { Type = eventName, Data = json });

    public void SendTrackingEvent(IMessage request)
    {
        // Logged before sending, so the log shows the attempt even if the send throws.
        PlatformLog.Info($"[Tracking]: {request}");
        connection.SendRequest(request);
    }
}
