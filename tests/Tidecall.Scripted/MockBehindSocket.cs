using System.Collections.Concurrent;
using Google.Protobuf;
using Tidecall.Game.App;
using Tidecall.Game.MockServer;

namespace Tidecall.Scripted;

/// <summary>
/// A whole game server on loopback: the game speaks to a <see cref="ScriptedServer"/> over its real connection, and the mock
/// server's handlers give the answers, between two frames.
/// </summary>
public sealed class MockBehindSocket : IDisposable
{
    private readonly ConcurrentQueue<IMessage> requests = new();
    private readonly Container mock;
    private long ticks;

    /// <summary>Starts the game.</summary>
    public MockBehindSocket(TestGame game)
    {
        var builtIn = BuildConfigurations.ConnectionBuildConfig.GetConfig()!;
        Server.PointGameHere(documents: builtIn);
        Server.Now = () => new DateTime(Interlocked.Read(ref ticks), DateTimeKind.Utc);
        Server.Otherwise = request =>
        {
            requests.Enqueue(request);
            return null;
        };

        game.Start();
        mock = new Container(Env.Di, new MockServerScope(builtIn).Install);
        game.Stepped += Serve;
    }

    public ScriptedServer Server { get; } = new();

    public void Dispose()
    {
        Server.Dispose();
        Env.SetMockServerDi(null, MockServerScope.EnvPriority);
    }

    private void Serve()
    {
        Interlocked.Exchange(ref ticks, Clock.UtcNow.Ticks);
        TestGame.AwaitReplies(Server);
        while (requests.TryDequeue(out var request))
        {
            IMessage? reply = null;
            _ = mock.Resolve<IReadOnlyList<MockRequestHandler>>().Any(handler => handler.TryHandleRequest(request, out reply));
            Server.ReplyTo(request, reply ?? new Proto.Pong());
        }

        TestGame.AwaitReplies(Server);
    }
}
