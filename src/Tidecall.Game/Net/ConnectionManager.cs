/*
 * Keeps each numbered request in a table until it is answered, given up or abandoned with its
 * connection. Init has to come before anything is sent, and Tick drives the rest: arrived frames,
 * state changes, slow reports and time limits. A frame goes from HandOut to Dispatch, which serves
 * the request first, then the subscriptions, then OnMessageReceived. GiveUp ends a single request,
 * Abandon all that are open. Callbacks and resumed callers may call Init or Dispose in the middle
 * of this, which is why client and IsDisposed are checked repeatedly.
 */
using System.Diagnostics;
using Google.Protobuf;
using Tidecall.Proto;

namespace Tidecall.Game.Net;

/// <summary>The connection to a real server: numbers the requests and, once a frame, hands out what has arrived.</summary>
/// <typeparam name="TErrorMessage">What the server sends in place of a reply, or by itself.</typeparam>
public sealed class ConnectionManager<TErrorMessage> : IConnectionManager, ITickable where TErrorMessage : class, IMessage
{
    private const double SlowResponseSeconds = 3;

    // Twice as long as the client needs to give up a dead connection.
    private const double LongestWaitSeconds = 60, LongestWaitInBackground = 20;
    private const int ResendWindow = 10;
    /// <summary>
    /// Together with LongestTick this bounds the work of one Tick: no frame is begun after 32
    /// frames or 8 milliseconds, and the rest waits for the next Tick.
    /// </summary>
    private const int MaxFramesPerTick = 32;
    private static readonly TimeSpan LongestTick = TimeSpan.FromMilliseconds(8);

    /// <summary>
    /// Numbers only rise and entries are added at the end, so enumeration runs from the oldest
    /// request to the newest.
    /// </summary>
    private readonly OrderedDictionary<int, OpenRequest> open = [];
    private readonly MessageHandlersCollection subscriptions = new();
    private readonly CancellationTokenSource lifetime = new();
    private PylonClient? client;
    /// <summary>
    /// The state last reported to listeners, which ClientState may already have left behind.
    /// </summary>
    private PylonClient.State state;
    /// <summary>
    /// Init does not reset this, so a new client never reuses a number of the old one. The first
    /// request gets 1, which leaves 0 for frames that answer none.
    /// </summary>
    private int lastRequest;
    /// <summary>
    /// Grows only while connected, and goes on growing across clients; SentAt is measured on it.
    /// </summary>
    private double secondsConnected;

    public Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }

    public Action? OnSlowResponse { get; set; }

    public Action<IMessage, Asker>? OnMessageReceived { get; set; }

    public bool IsSlow
    {
        get
        {
            foreach (var request in open.Values)
            {
                if (IsLate(request))
                    return true;
            }

            return false;
        }
    }

    public NetworkEnvironment Environment { get; init; } = NetworkEnvironment.Default;

    /// <summary>As it is at this moment; listeners hear of it in the next frame.</summary>
    public PylonClient.State ClientState => client?.GetState() ?? PylonClient.State.Idle;

    /// <inheritdoc cref="PylonClient.RequestsUnderWay"/>
    public int RequestsUnderWay => client?.RequestsUnderWay ?? 0;

    /// <summary>Somebody may still wait for a reply.</summary>
    public bool IsWaiting => open.Count > 0;

    private bool IsDisposed => lifetime.IsCancellationRequested;

    private PylonClient Client => client ?? throw new InvalidOperationException("Nothing can be sent before Init.");

    private static double Now => Clock.Seconds(TimeBase.Real);

    public void Init(string configurationId, string host, ushort port, bool encryptedConnection)
    {
        if (IsDisposed)
            return;

        client?.Dispose();
        client = new PylonClient(host, port, encryptedConnection, outputBufferSize: ResendWindow) { Environment = Environment };
        client.Start();
        // Set without a call of OnStateChange; listeners next hear of the new client's step away
        // from Idle.
        state = PylonClient.State.Idle;
        // Comes after the new client is in place, because a caller resumed by it may send at once.
        Abandon();
    }

    /// <summary>
    /// Counts as the game's request: it is never reported as slow, and the shorter wait applies.
    /// The callback gets a reply or a server error, but is not called when the request is given up
    /// or abandoned.
    /// </summary>
    public void SendRequest(IMessage message, Action<IMessage>? callback = null)
    {
        if (!IsDisposed)
            Send(message, new OpenRequest(message.Descriptor.Name, callback));
    }

    public Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default) =>
        SendRequestAsync<IMessage>(message, cancellationToken);

    public Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage =>
        SendAsync<T>(message, Asker.Player, cancellationToken);

    public Task<T?> SendInBackgroundAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage =>
        SendAsync<T>(message, Asker.Game, cancellationToken);

    public void SendNotification(IMessage message)
    {
        if (!IsDisposed)
            Client.SendNotification(MessageCodeMap.GetMessageCode(message.GetType()), MessageCodeMap.Encode(message));
    }

    public async Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default)
        where T : class, IMessage
    {
        // Subscribing after sending loses nothing: no await lies between, and messages are handed
        // out only in Tick.
        SendNotification(message);
        return await WaitFor<T>(cancellationToken);
    }

    /// <summary>The next T to arrive, whatever it answers; null when the wait is cancelled or the manager disposed.</summary>
    public async Task<T?> WaitFor<T>(CancellationToken cancellationToken = default) where T : class, IMessage
    {
        var completion = new TaskCompletionSource<T?>();
        // Register runs its callback at once on a token that is already cancelled, so after
        // disposal the wait ends immediately with null.
        using var disposal = lifetime.Token.Register(() => completion.TrySetResult(null));
        using var cancellation = cancellationToken.Register(() => completion.TrySetResult(null));
        // The completion doubles as the owner, which gives each wait a key of its own when several
        // wait for the same type.
        subscriptions.Add<T>(message => completion.TrySetResult(message), completion);
        var result = await completion.Task;
        subscriptions.Remove<T>(completion);
        return result;
    }

    public IConnectionManager? RegisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage
    {
        if (IsDisposed)
            return null;
        subscriptions.Add(callback, owner);
        return this;
    }

    public void UnregisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage => subscriptions.Remove<T>(owner);

    public void UnregisterAllHandlers(object owner) => subscriptions.RemoveAll(owner);

    public void Tick()
    {
        if (client is not { } polled || IsDisposed)
            return;

        // What the server said last is handed out before the end is told. Whoever is called or resumed meanwhile may dispose the manager
        // or begin a new attempt, which ends the polled client.
        var current = polled.GetState();
        var hasRead = HandOut(polled);
        // If the time ran out and the state was Error, the report waits for a later Tick.
        // Abandoning now would end requests whose replies are still to be handed out.
        if (client != polled || IsDisposed || (!hasRead && current == PylonClient.State.Error))
            return;

        ReportState(current);
        ReportSlowResponse();
        // A listener may just have called Init, and the requests of the new client must not be
        // abandoned.
        if (client == polled && state == PylonClient.State.Error)
            Abandon();
        if (polled.GetState() != PylonClient.State.Connected)
            return;

        secondsConnected += Clock.UnscaledDeltaTime;
        foreach (var (number, request) in open)
        {
            var longestWait = request.Asker == Asker.Player ? LongestWaitSeconds : LongestWaitInBackground;
            if (secondsConnected - request.SentAt <= longestWait)
                continue;
            GiveUp(number, "has no reply");
            // GiveUp changes the table, so the enumeration can't go on. Further overdue requests
            // follow in later Ticks, one in each.
            break;
        }
    }

    public void Dispose()
    {
        if (IsDisposed)
            return;

        // Cancelling first makes IsDisposed true before any caller is resumed, so none of them can
        // send again; it also ends the waits in WaitFor.
        lifetime.Cancel();
        client?.Dispose();
        Abandon();
        subscriptions.Clear();
    }

    private static bool IsLate(OpenRequest request) => request.Asker == Asker.Player && request.LateAt < Now;

    /// <summary>
    /// Makes an error frame on the client's side, so that Dispatch can treat it like one from the
    /// server.
    /// </summary>
    private static Frame FrameOf(ServerError.Types.Code code, int number = 0, string name = "")
    {
        var error = new ServerError { ErrorCode = code, RequestName = name };
        return new Frame(MessageCodeMap.GetMessageCode(typeof(ServerError)), SequenceNo: 0, number, error.ToByteArray());
    }

    private async Task<T?> SendAsync<T>(IMessage message, Asker asker, CancellationToken cancellationToken) where T : class, IMessage
    {
        cancellationToken.ThrowIfCancellationRequested();
        if (IsDisposed)
            return asker == Asker.Player ? null : throw new OperationCanceledException(lifetime.Token);

        var caller = new TaskCompletionSource<IMessage?>();
        var request = new OpenRequest(message.Descriptor.Name) { Asker = asker, Caller = caller };
        Send(message, request);
        // The finally block also runs on cancellation. The request then stays open without a
        // caller, and as the game's it is no longer late for the player, nor does giving it up end
        // the client.
        try
        {
            // A reply of another type, such as an error, becomes null here; only a caller who asks
            // for IMessage sees the error itself.
            return await caller.Task.WaitAsync(cancellationToken) as T;
        }
        finally
        {
            (request.Asker, request.Caller) = (Asker.Game, null);
        }
    }

    private void Send(IMessage message, OpenRequest request)
    {
        var number = ++lastRequest;
        // Sending comes before the entry is added, so if it throws, as it does before Init, no
        // request stays open that was never sent.
        Client.SendRequest(MessageCodeMap.GetMessageCode(message.GetType()), number, MessageCodeMap.Encode(message));
        (request.SentAt, request.LateAt) = (secondsConnected, Now + SlowResponseSeconds);
        open.Add(number, request);
    }

    private void ReportState(PylonClient.State current)
    {
        if (current == state)
            return;

        var previous = state;
        state = current;
        // After a reconnect the patience for slow replies starts afresh, and an earlier report no
        // longer counts. SentAt stays, as it only counts connected time.
        if (current == PylonClient.State.Connected)
        {
            foreach (var request in open.Values)
                (request.LateAt, request.IsReported) = (Now + SlowResponseSeconds, false);
        }

        OnStateChange?.Invoke(previous, current);
    }

    private void ReportSlowResponse()
    {
        var isNews = false;
        foreach (var request in open.Values)
            isNews |= !request.IsReported && IsLate(request);
        if (!isNews)
            return;

        // Those not yet late are marked too. With requests sent at 0 and 2 seconds, the first
        // causes a report just after 3, and the second causes none at 5.
        foreach (var request in open.Values)
            request.IsReported = true;
        OnSlowResponse?.Invoke();
    }

    /// <summary>False when the frame's time is up before all has been handed out.</summary>
    private bool HandOut(PylonClient polled)
    {
        var start = Stopwatch.GetTimestamp();
        for (var left = MaxFramesPerTick; left > 0 && Stopwatch.GetElapsedTime(start) < LongestTick; left--)
        {
            // True is also the answer when the client was replaced or the manager disposed; Tick
            // checks for both itself.
            if (client != polled || IsDisposed || polled.PollNextFrame() is not { } frame)
                return true;
            Dispatch(frame);
        }

        return false;
    }

    private void Dispatch(Frame frame)
    {
        // The made-up error has neither number nor request name, so it closes no request and
        // reaches only the subscriptions and OnMessageReceived.
        if (frame.Code == Frame.SessionLost)
            frame = FrameOf(ServerError.Types.Code.Unauthenticated);
        if (frame.Code == Frame.Unanswered)
        {
            // Without a session even a player's question ends the client.
            GiveUp(frame.RequestNo, "was cut off, and the server has no session to resume", hasSession: false);
            return;
        }

        IMessage message;
        try
        {
            message = MessageCodeMap.GetMessageType(frame);
        }
        catch (Exception failure) when (failure is InvalidProtocolBufferException or KeyNotFoundException)
        {
            PlatformLog.Error($"A message with the code {frame.Code} can't be read: {failure.Message}");
            GiveUp(frame.RequestNo, "has a reply that can't be read");
            return;
        }

        var number = frame.RequestNo;
        // An error that carries only a name is matched to the oldest open request of that name. If
        // there is none, the key is 0, which no request has.
        if (number == 0 && message is ServerError { RequestName.Length: > 0 } error)
        {
            number = open.FirstOrDefault(pair => pair.Value.Name == error.RequestName).Key;
            Client.Forget(number);
        }

        // Removed before anybody is told, so that a callback which disposes the manager doesn't
        // have this request abandoned as well.
        open.Remove(number, out var request);
        var asker = request?.Asker ?? Asker.Nobody;
        if (request is not null)
        {
            if (message is TErrorMessage && request.Asker == Asker.Game)
                PlatformLog.Warning($"{request.Name} was refused: {message}");
            try
            {
                request.Callback?.Invoke(message);
            }
            finally
            {
                request.Caller?.TrySetResult(message);
            }
        }

        subscriptions.Execute(frame);
        if (!IsDisposed)
            OnMessageReceived?.Invoke(message, asker);
    }

    /// <summary>
    /// Nobody can know whether the server has carried the request out. Where the player waits for it, what the game shows may be
    /// wrong from here on, and only a new session puts it right. A mere question has changed nothing, so it counts as refused.
    /// </summary>
    private void GiveUp(int number, string reason, bool hasSession = true)
    {
        // Number 0 and requests already closed end here, for instance after an unreadable message
        // that answered nothing.
        if (!open.TryGetValue(number, out var request))
            return;

        PlatformLog.Warning($"{request.Name} {reason}.");
        // A player's request that may have changed something disposes the client and stays in the
        // table, where Abandon finds it. A player's overdue "Get" request is answered with an
        // error instead, and the game's own get null.
        if (request.Asker == Asker.Player && !(request.IsQuestion && hasSession))
        {
            Client.Dispose();
            return;
        }

        Client.Forget(number);
        if (request.Asker == Asker.Player)
        {
            // Going through Dispatch, the refusal reaches the caller, the subscriptions and
            // OnMessageReceived just as a server's would.
            Dispatch(FrameOf(ServerError.Types.Code.Internal, number, request.Name));
            return;
        }

        open.Remove(number);
        request.Caller?.TrySetResult(null);
    }

    private void Abandon()
    {
        if (open.Count == 0)
            return;

        // Copied and cleared first, because a resumed caller may send or dispose while the loop
        // below still runs.
        var requests = open.ToArray();
        open.Clear();
        if (requests.Where(pair => pair.Value.Caller is null).Select(pair => pair.Value.Name).ToArray() is { Length: > 0 } unheard)
            PlatformLog.Warning($"The connection ended before these had a reply: {string.Join(", ", unheard)}.");
        foreach (var (_, request) in requests)
        {
            // The player's callers get null and the game's a cancellation, the same split as in
            // SendAsync after disposal.
            if (request.Asker == Asker.Player)
                request.Caller?.TrySetResult(null);
            else
                request.Caller?.TrySetCanceled();
        }
    }

    private sealed class OpenRequest(string name, Action<IMessage>? callback = null)
    {
        /// <summary>
        /// A request whose name starts with none of these counts as a change, so losing its reply
        /// while the player waits costs the session.
        /// </summary>
        private static readonly string[] Questions = ["Get", "Find", "Check"];

        public string Name => name;

        /// <summary>The schema names so what only reads.</summary>
        public bool IsQuestion => Array.Exists(Questions, verb => name.StartsWith(verb, StringComparison.Ordinal));

        public Action<IMessage>? Callback => callback;

        public Asker Asker { get; set; } = Asker.Game;

        /// <summary>Null when nobody awaits the reply, or no longer.</summary>
        public TaskCompletionSource<IMessage?>? Caller { get; set; }

        /// <summary>In seconds of standing connection, so that neither a tunnel nor a sleeping computer uses the time up.</summary>
        public double SentAt { get; set; }

        /// <summary>
        /// On the real clock, unlike SentAt.
        /// </summary>
        public double LateAt { get; set; }

        /// <summary>One report covers all the requests that are open then.</summary>
        public bool IsReported { get; set; }
    }
}
