/*
 * Takes one game to sea on a mock server and provokes three kinds of trouble in turn: a held ping,
 * a published failure message and a pushed disconnect. Each step waits for its text to show and
 * then takes a picture.
 */
using Tidecall.Game.Session;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>What a player at sea sees of a server that is slow, half asleep, or says good-bye.</summary>
public sealed class BadLineScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame());
        using var socket = new MockBehindSocket(game);
        game.ToSea().ClosePopups();

        Step("slow");
        socket.Server.Otherwise = _ => null;
        socket.Server.Hold<Ping>();
        // The task is dropped because the ping is being held: awaiting it would keep the scene
        // from stepping the game.
        _ = game.Service<SessionHandler>().Ping();
        game.RunUntil(() => game.Shows("Slow connection"));
        game.Run(0.5f);
        Check("the sign stays while the server is silent", game.Shows("Slow connection"));
        Picture("slow");

        Step("half asleep");
        game.Service<IMessageHub>().PublishMessage(new Message.Network.ServiceFailing());
        game.RunUntil(() => game.Shows("All right"));
        game.Run(0.5f);
        Picture("half-asleep");
        // Clears this dialog before the next one is provoked.
        game.Tap("All right");

        Step("another device");
        socket.Server.Push(new DisconnectedNotification { Reason = ServerError.Types.Code.LoggedInOnAnotherDevice });
        game.RunInRealTimeUntil(() => game.Shows("Reload"));
        game.Run(0.5f);
        Picture("another-device");
    }
}
