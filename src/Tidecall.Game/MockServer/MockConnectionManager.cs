/*
 * Takes requests to the mock handlers in place of a network. Every way of sending runs through the
 * untyped SendRequestAsync, which waits out the delay and asks the handlers in turn. The reply
 * then goes to OnMessageReceived, next to the subscriptions for its type, and last to the caller.
 * A handler may answer null, and that null travels the same way except that no subscription
 * matches it.
 */
using Google.Protobuf;
using Tidecall.Game.Net;

namespace Tidecall.Game.MockServer;

/// <summary>Answers requests inside the process, after a fixed delay. It has no state to report and is never slow.</summary>
public sealed class MockConnectionManager(TimeSpan simulateDelay, IReadOnlyList<MockRequestHandler> requestHandlers) : IConnectionManager
{
    private readonly List<Subscription> subscriptions = [];

    public Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }
    public Action? OnSlowResponse { get; set; }
    public Action<IMessage, Asker>? OnMessageReceived { get; set; }
    public bool IsDisposed { get; private set; }

    /// <summary>The requests and replies so far.</summary>
    public int MessageCount { get; private set; }

    public void Init(string configurationId, string host, ushort port, bool encryptedConnection)
    {
    }

    /// <summary>
    /// Returns at once. The callback runs after the subscriptions, and gets null if the handler
    /// gave no reply.
    /// </summary>
    public void SendRequest(IMessage message, Action<IMessage>? callback = null)
    {
        Send().Forget();

        async Task Send()
        {
            var reply = await SendRequestAsync(message);
            callback?.Invoke(reply!);
        }
    }

    public async Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default)
    {
        // Once disposed, the manager leaves a new request waiting on a condition that never comes
        // true, so it reaches no handler. The check is made only on entry.
        if (IsDisposed)
            await Wait.Until(() => false, cancellationToken);
        // Counted here as a request and after the delay as a reply, so a finished exchange adds 2
        // even when the reply is null.
        MessageCount++;
        await Wait.Delay(simulateDelay, cancellationToken);

        MessageCount++;
        var reply = Answer(message);

        // Else the session would take all play for silence, and restart whenever the window got its focus back.
        OnMessageReceived?.Invoke(reply!, Asker.Player);
        // FindAll makes a new list, so a callback may register or unregister handlers during
        // delivery. The type must match exactly.
        foreach (var subscription in subscriptions.FindAll(subscription => subscription.Type == reply?.GetType()))
            subscription.Deliver(reply!);
        return reply;
    }

    /// <summary>
    /// A reply of another type, such as a ServerError, comes out as null here. A caller that needs
    /// the error has to use the untyped method.
    /// </summary>
    public async Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage =>
        await SendRequestAsync(message, cancellationToken) as T;

    public Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage =>
        SendRequestAsync<T>(message, cancellationToken);

    public IConnectionManager RegisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage
    {
        // Registering the same callback, owner and type again changes nothing, so a reply is not
        // delivered twice.
        if (!IsDisposed && !subscriptions.Exists(subscription => subscription.Is(callback, owner)))
            subscriptions.Add(new Subscription(owner, typeof(T), callback, reply => callback((T)reply)));
        return this;
    }

    public void UnregisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage =>
        subscriptions.RemoveAll(subscription => subscription.Is(callback, owner));

    public void UnregisterAllHandlers(object owner) => subscriptions.RemoveAll(subscription => subscription.Owner == owner);

    public void Dispose() => IsDisposed = true;

    private IMessage? Answer(IMessage request)
    {
        // The first handler that accepts the request ends the search, even if its reply is null.
        // The exception below means that no handler knows the type.
        foreach (var handler in requestHandlers)
        {
            if (handler.TryHandleRequest(request, out var reply))
                return reply;
        }

        throw new NotSupportedException($"Request of type '{request.GetType().Name}' is not supported");
    }

    /// <summary>
    /// Keeps the callback beside its untyped wrapper, because the wrapper is a new delegate each
    /// time and could not be matched when unregistering.
    /// </summary>
    private sealed record Subscription(object Owner, Type Type, Delegate Callback, Action<IMessage> Deliver)
    {
        /// <summary>
        /// Owners are compared by reference, but callbacks by Delegate.Equals, so a fresh delegate
        /// for the same method and target still matches.
        /// </summary>
        public bool Is<T>(Action<T> callback, object owner) => Owner == owner && Type == typeof(T) && Callback.Equals(callback);
    }
}
