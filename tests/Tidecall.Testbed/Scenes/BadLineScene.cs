using Tidecall.Game.Session;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>What a player at sea sees of a slow server, and of one that has forgotten the session.</summary>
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
        _ = game.Service<SessionHandler>().Ping();
        game.RunUntil(() => game.Shows("Slow connection"));
        game.Run(0.5f);
        Check("the sign stays while the server is silent", game.Shows("Slow connection"));
        Picture("slow");

        Step("lost");
        socket.Server.ForgetSessions();
        socket.Server.Cut();
        game.RunInRealTimeUntil(() => game.Shows("Connection lost"));
        Picture("lost");
    }
}
