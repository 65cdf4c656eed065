using System.Collections.Concurrent;
using Google.Protobuf;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Scripted;

/// <summary>
/// A whole game server on loopback: the game speaks to a <see cref="ScriptedServer"/> over its real connection, and the mock
/// server's handlers give the answers, between two frames.
/// </summary>
public class MockBehindSocket : IDisposable
{
    private readonly ConcurrentQueue<IMessage> requests = new();
    private readonly ConnectionConfig builtIn = BuildConfigurations.ConnectionBuildConfig.GetConfig()!;
    private readonly Container mock;
    private long ticks;

    /// <summary>Starts the game.</summary>
    /// <param name="isAlone">The game finds it without discovery, and asks it for its configuration and texts too.</param>
    public MockBehindSocket(TestGame game, bool isAlone = false)
    {
        var settings = Server.PointGameHere(documents: isAlone ? null : builtIn);
        if (isAlone)
        {
            settings.With(nameof(settings.UseOndrel), false).With(nameof(settings.Host), ScriptedServer.Host)
                .With(nameof(settings.HardcodedTimeSyncHost), Server.Http.Url);
        }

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

    public virtual void Dispose()
    {
        Server.Dispose();
        Env.SetMockServerDi(null, MockServerScope.EnvPriority);
    }

    /// <summary>Until every request is either answered or held on purpose.</summary>
    protected virtual void AwaitCalm() => TestGame.AwaitReplies(Server);

    protected virtual void Handle(IMessage request) => Server.ReplyTo(request, CarryOut(request));

    protected virtual IMessage CarryOut(IMessage request)
    {
        if (request is GetDataRequest { Type: var type })
            return TestGame.BuiltInDocument(builtIn, type);
        IMessage? reply = null;
        _ = mock.Resolve<IReadOnlyList<MockRequestHandler>>().Any(handler => handler.TryHandleRequest(request, out reply));
        (reply as ServerError)?.RequestName = request.Descriptor.Name;
        return reply ?? new Pong();
    }

    /// <summary>Between two frames.</summary>
    protected void Serve()
    {
        Interlocked.Exchange(ref ticks, mock.Resolve<ITimeProvider>().GetTime().Ticks);
        AwaitCalm();
        while (requests.TryDequeue(out var request))
            Handle(request);
        AwaitCalm();
    }
}
