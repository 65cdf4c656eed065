using System.Net.Security;
using System.Text;
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Testing;

/// <summary>
/// A game server on loopback that says what the test tells it to. It speaks the real handshake and frames and resumes sessions.
/// Out of the box it answers pings, discovery, the time and the maintenance status; other requests get UNKNOWN_REQUEST.
/// Scripts run on the server's threads, one at a time, and the latest script for a type wins.
/// </summary>
/// <example><code>
/// using var server = new ScriptedServer();
/// server.PointGameHere();
/// server.Answer&lt;LoginRequest&gt;(new LoginReply { AuthToken = "token" });
/// server.Refuse&lt;JoinTeamRequest&gt;(ServerError.Types.Code.TeamNoLongerAvailable);
/// server.Push(new KickedFromTeamNotification());
/// </code></example>
public sealed class ScriptedServer : IDisposable
{
    public const string Host = "127.0.0.1";
    public const string DiscoveryPath = "/discovery";
    public const string TimePath = "/time";
    public const string MaintenancePath = "/maintenance";

    private readonly System.Threading.Lock gate = new();
    private readonly Dictionary<Type, Func<IMessage, IMessage?>> scripts = [];
    private readonly Dictionary<string, ScriptedSession> sessions = [];
    private readonly List<string> handshakes = [];
    private readonly List<Request> requests = [];
    private readonly LoopbackListener listener;
    private ScriptedSession? latest;
    private int sessionCount;

    /// <param name="certificate">Turns TLS on for the framed connection; see <see cref="TestCertificates"/>.</param>
    public ScriptedServer(SslStreamCertificateContext? certificate = null)
    {
        IsEncrypted = certificate is not null;
        Answer<Ping>(new Pong());
        Http.Answer(TimePath, () => new HttpAnswer(200, $"{new DateTimeOffset(Now()).ToUnixTimeMilliseconds()}"));
        Http.Answer(MaintenancePath, "{}");
        listener = new LoopbackListener(Serve, certificate);
    }

    public ScriptedHttp Http { get; } = new();

    public ushort Port => listener.Port;

    public bool IsEncrypted { get; }

    public int OpenConnections => listener.OpenConnections;

    /// <summary>What the time endpoint reports.</summary>
    public Func<DateTime> Now { get; set; } = () => DateTime.UtcNow;

    /// <summary>When set, handshakes get this text in place of an acceptance; the empty text hangs up.</summary>
    public string? HandshakeAnswer { get; set; }

    /// <summary>When false, no acceptance names a session, so that every connection is a new one.</summary>
    public bool GivesSessions { get; set; } = true;

    /// <summary>As on a line that has fallen silent, what clients write gets lost.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>Answers the requests that have no script of their own.</summary>
    public Func<IMessage, IMessage?> Otherwise { get; set; } = request => Error(request, ServerError.Types.Code.UnknownRequest);

    public IReadOnlyList<string> Handshakes => Locked(handshakes.ToArray);

    public int HeldRequests => Held.Count;

    /// <summary>The requests of the client that connected last that wait for <see cref="Reply{T}"/>.</summary>
    public IReadOnlyList<IMessage> Held => Locked(() =>
        requests.Where(r => r is { Number: not 0, IsAnswered: false } && r.Session == latest).Select(r => r.Message).ToArray());

    /// <summary>Makes this server the one that the game in the current host connects to, by way of discovery.</summary>
    /// <param name="documents">Settings whose configuration and translations the game uses instead of asking for them.</param>
    public ConnectionConfig PointGameHere(ConnectionConfig? documents = null)
    {
        const string LiveFolder = "ServerConnectionConfigurations/Live";
        Http.Answer($"{DiscoveryPath}/{ApplicationVersion.GetCurrent()}", $$"""{"Server":"{{Host}}","HttpServer":"{{Http.Url}}"}""");
        var settings = new ConnectionConfig
        {
            Name = "Scripted",
            UseOndrel = true,
            OndrelUrl = Http.Url + DiscoveryPath,
            Port = Port,
            IsEncrypted = IsEncrypted,
            TimeSyncEndpoint = TimePath,
            MaintenanceUrl = Http.Url + MaintenancePath,
            OverrideModelJson = documents?.OverrideModelJson,
            OverrideLocalizationJson = documents?.OverrideLocalizationJson ?? [],
        };
        Resources.Override(Resources.PathsIn(LiveFolder).FirstOrDefault($"{LiveFolder}/{settings.Name}"), settings);
        return settings;
    }

    /// <summary>The messages of that type that came, in order; a frame that was written again counts once.</summary>
    public IReadOnlyList<T> Received<T>() where T : IMessage => Locked(() => requests.Select(r => r.Message).OfType<T>().ToArray());

    public void Answer<T>(IMessage reply) where T : IMessage => Answer<T>(_ => reply);

    /// <summary>When the script yields null the request waits for <see cref="Reply{T}"/>.</summary>
    public void Answer<T>(Func<T, IMessage?> script) where T : IMessage => Locked(() => scripts[typeof(T)] = m => script((T)m));

    public void Refuse<T>(ServerError.Types.Code code) where T : IMessage => Answer<T>(request => Error(request, code));

    /// <summary>Leaves requests of the type waiting for <see cref="Reply{T}"/>.</summary>
    public void Hold<T>() where T : IMessage => Answer<T>(_ => null);

    /// <summary>Answers the oldest waiting request of the type.</summary>
    public void Reply<T>(IMessage reply) where T : IMessage
    {
        lock (gate)
            requests.First(request => request is { Message: T, IsAnswered: false }).Answer(reply);
    }

    /// <summary>Answers this very request, whichever are held before it.</summary>
    public void ReplyTo(IMessage held, IMessage reply)
    {
        lock (gate)
            requests.Last(request => ReferenceEquals(request.Message, held)).Answer(reply);
    }

    /// <summary>Answers this very request with a frame that nobody can decode.</summary>
    public void ReplyWithRubbish(IMessage held)
    {
        lock (gate)
            requests.Last(request => ReferenceEquals(request.Message, held)).AnswerWithRubbish();
    }

    /// <summary>The number that the client gave to this request.</summary>
    public int NumberOf(IMessage held) => Locked(() => requests.Last(request => ReferenceEquals(request.Message, held)).Number);

    /// <summary>The session in which this request came.</summary>
    public string SessionOf(IMessage held) => Locked(() => requests.Last(request => ReferenceEquals(request.Message, held)).Session.Id);

    /// <summary>Goes to the client that connected last; while it is away, it gets the message when it resumes.</summary>
    public void Push(IMessage message)
    {
        lock (gate)
            Latest.Send(message, requestNo: 0);
    }

    public void SendRaw(params ReadOnlySpan<byte> bytes)
    {
        lock (gate)
            Latest.Write(bytes);
    }

    /// <summary>Breaks all connections; their sessions can be resumed.</summary>
    public void Cut() => listener.CloseConnections();

    public void CutInsideNextFrame() => Locked(() => Latest.CutInsideNextFrame = true);

    /// <summary>As after a restart of the server: a client that resumes is given a new session id.</summary>
    public void ForgetSessions()
    {
        lock (gate)
            sessions.Clear();
    }

    public void Dispose()
    {
        using (Http)
            listener.Dispose();
    }

    private ScriptedSession Latest => latest ?? throw new InvalidOperationException("No client has connected yet.");

    private static ServerError Error(IMessage request, ServerError.Types.Code code) =>
        new() { ErrorCode = code, RequestName = request.Descriptor.Name, CorrelationId = "scripted" };

    private static string? Header(string handshake, string name) =>
        handshake.Split("\r\n").FirstOrDefault(line => line.StartsWith(name + ": ", StringComparison.Ordinal))?[(name.Length + 2)..];

    private T Locked<T>(Func<T> read)
    {
        lock (gate)
            return read();
    }

    private void Serve(Stream stream)
    {
        var input = new InputBuffer();
        string? handshake;
        while ((handshake = input.TakeHandshake()) is null)
            input.Advance(stream.Read(input.GetFreeSpace().Span));

        if (Locked(() => Upgrade(stream, handshake)) is not { } session)
        {
            if (HandshakeAnswer != "")
                stream.CopyTo(Stream.Null);
            return;
        }

        while (true)
        {
            while (input.TakeFrame() is { } frame)
                Handle(session, frame);
            input.Advance(stream.Read(input.GetFreeSpace().Span));
        }
    }

    private ScriptedSession? Upgrade(Stream stream, string handshake)
    {
        handshakes.Add(handshake + "\r\n\r\n");
        if (HandshakeAnswer is { } answer)
        {
            stream.Write(Encoding.UTF8.GetBytes(answer));
            return null;
        }

        if (!sessions.TryGetValue(Header(handshake, "pylon-session") ?? "", out var session))
        {
            session = new ScriptedSession($"session-{++sessionCount}", Cut);
            sessions[session.Id] = session;
        }

        var acceptance = "HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: Pylon\r\n"
            + (GivesSessions ? $"Pylon-Session: {session.Id}\r\nSet-Cookie: node=1\r\n\r\n" : "\r\n");
        session.Attach(stream, Encoding.UTF8.GetBytes(acceptance), int.Parse(Header(handshake, "pylon-last-seq-received") ?? "0"));
        return latest = session;
    }

    private void Handle(ScriptedSession session, Frame frame)
    {
        lock (gate)
        {
            if (IsDeaf || !session.Admit(frame))
                return;

            var request = new Request(session, frame.RequestNo, MessageCodeMap.GetMessageType(frame));
            requests.Add(request);
            if (scripts.GetValueOrDefault(request.Message.GetType(), Otherwise)(request.Message) is { } reply)
                request.Answer(reply);
        }
    }

    private sealed record Request(ScriptedSession Session, int Number, IMessage Message)
    {
        public bool IsAnswered { get; private set; }

        public void Answer(IMessage reply)
        {
            IsAnswered = true;
            Session.Send(reply, Number);
        }

        public void AnswerWithRubbish()
        {
            IsAnswered = true;
            Session.Send(Pong.Descriptor.Index, [0x0A, 0x7F], Number);
        }
    }
}
