/*
 * Acknowledges tracking events and keeps one fact from them: once a "first_open" has come, the
 * player's flag stays set whatever follows.
 */
using Google.Protobuf;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockTrackingHandler : MockRequestHandler, IMockRequestHandler<SendTrackingEventRequest>
{
    public IMessage Handle(SendTrackingEventRequest request)
    {
        Player.AppsFlyerTracked |= request.Type == "first_open";
        return new SendTrackingEventReply();
    }
}
