/*
 * Adds the id of a completed tutorial checkpoint to the active character, and therefore throws
 * while no character is active.
 */
using Google.Protobuf;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockTutorialHandler : MockRequestHandler, IMockRequestHandler<CompleteTutorialCheckpointRequest>
{
    public IMessage Handle(CompleteTutorialCheckpointRequest request)
    {
        Character.CompletedTutorialCheckpoints.Add(request.Id);
        return new CompleteTutorialCheckpointReply();
    }
}
