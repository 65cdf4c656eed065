using Google.Protobuf;

namespace Tidecall.Game.Net;

/// <summary>The connection to a real server: numbers the requests and, once a frame, hands out what has arrived.</summary>
/// <typeparam name="TErrorMessage">What the server sends in place of a reply. It ends every request that is awaited.</typeparam>
public sealed class ConnectionManager<TErrorMessage> : IConnectionManager, ITickable where TErrorMessage : class, IMessage
{
    private const double SlowResponseSeconds = 3;
    private const int ResendWindow = 10;

    private readonly Dictionary<int, Action<IMessage>?> handlers = [];
    private readonly Dictionary<int, double> requestTimeouts = [];
    private readonly Dictionary<int, Action<IMessage?>> awaited = [];
    private readonly MessageHandlersCollection subscriptions = new();
    private readonly CancellationTokenSource lifetime = new();
    private PylonClient? client;
    private PylonClient.State state;
    private int lastRequest;

    public Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }

    public Action? OnSlowResponse { get; set; }

    public Action? OnMessageReceived { get; set; }

    public NetworkEnvironment Environment { get; init; } = NetworkEnvironment.Default;

    /// <inheritdoc cref="PylonClient.RequestsUnderWay"/>
    public int RequestsUnderWay => client?.RequestsUnderWay ?? 0;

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
        state = PylonClient.State.Idle;
    }

    public void SendRequest(IMessage message, Action<IMessage>? callback = null)
    {
        if (!IsDisposed)
            Send(message, callback);
    }

    public Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default) =>
        SendRequestAsync<IMessage>(message, cancellationToken);

    public async Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage
    {
        if (IsDisposed)
            return null;
        cancellationToken.ThrowIfCancellationRequested();

        var completion = new TaskCompletionSource<IMessage?>();
        Action<IMessage?> complete = reply => completion.TrySetResult(reply);
        var number = Send(message, complete);
        awaited.Add(number, complete);
        try
        {
            return await completion.Task.WaitAsync(cancellationToken) as T;
        }
        finally
        {
            awaited.Remove(number);
        }
    }

    public void SendNotification(IMessage message)
    {
        if (!IsDisposed)
            Client.SendNotification(MessageCodeMap.GetMessageCode(message.GetType()), message.ToByteArray());
    }

    public async Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default)
        where T : class, IMessage
    {
        SendNotification(message);
        return await WaitFor<T>(cancellationToken);
    }

    /// <summary>The next T to arrive, whatever it answers; null when the wait is cancelled or the manager disposed.</summary>
    public async Task<T?> WaitFor<T>(CancellationToken cancellationToken = default) where T : class, IMessage
    {
        var completion = new TaskCompletionSource<T?>();
        using var disposal = lifetime.Token.Register(() => completion.TrySetResult(null));
        using var cancellation = cancellationToken.Register(() => completion.TrySetResult(null));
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

        ReportState(polled.GetState());
        ReportSlowResponse();
        if (polled.GetState() != PylonClient.State.Connected)
            return;

        // Whoever is resumed here may dispose the manager or begin a new attempt.
        while (client == polled && !IsDisposed && polled.PollNextFrame() is { } frame)
            Dispatch(frame);
    }

    public void Dispose()
    {
        if (IsDisposed)
            return;

        lifetime.Cancel();
        EndAwaited(lastRequest, null);
        client?.Dispose();
        subscriptions.Clear();
    }

    private int Send(IMessage message, Action<IMessage>? callback)
    {
        var number = ++lastRequest;
        Client.SendRequest(MessageCodeMap.GetMessageCode(message.GetType()), number, message.ToByteArray());
        requestTimeouts[number] = Now + SlowResponseSeconds;
        handlers[number] = callback;
        return number;
    }

    private void ReportState(PylonClient.State current)
    {
        if (current == state)
            return;

        var previous = state;
        state = current;
        requestTimeouts.Clear();
        OnStateChange?.Invoke(previous, current);
    }

    private void ReportSlowResponse()
    {
        var now = Now;
        foreach (var deadline in requestTimeouts.Values)
        {
            if (deadline >= now)
                continue;
            requestTimeouts.Clear();
            OnSlowResponse?.Invoke();
            return;
        }
    }

    private void Dispatch(Frame frame)
    {
        var message = MessageCodeMap.GetMessageType(frame);

        // A caller that answers an error with a new request must not be given the same error again.
        var lastSentBefore = lastRequest;
        if (handlers.Remove(frame.RequestNo, out var callback))
        {
            requestTimeouts.Remove(frame.RequestNo);
            OnMessageReceived?.Invoke();
            callback?.Invoke(message);
        }

        try
        {
            subscriptions.Execute(frame);
        }
        finally
        {
            if (message is TErrorMessage)
                EndAwaited(lastSentBefore, message);
        }
    }

    private void EndAwaited(int lastNumber, IMessage? result)
    {
        foreach (var (_, complete) in awaited.Where(pair => pair.Key <= lastNumber).OrderBy(pair => pair.Key).ToArray())
            complete(result);
    }
}
