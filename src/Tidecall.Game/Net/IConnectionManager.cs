using Google.Protobuf;

namespace Tidecall.Game.Net;

/// <summary>How every service talks to the game server, or to the mock server in its place. Main thread only.</summary>
public interface IConnectionManager : IDisposable
{
    /// <summary>Called with the previous state and the new one.</summary>
    Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }

    /// <summary>Called when somebody has waited too long for a reply: once for all that wait then, and anew after a reconnect.</summary>
    Action? OnSlowResponse { get; set; }

    /// <summary>Called for every reply to a request; pushes do not count.</summary>
    Action? OnMessageReceived { get; set; }

    /// <summary>Somebody is still waiting too long.</summary>
    bool IsSlow => false;

    void Init(string configurationId, string host, ushort port, bool encryptedConnection);

    /// <summary>For what the game can do without: when it is refused or no reply comes, only the log says so.</summary>
    void SendRequest(IMessage message, Action<IMessage>? callback = null);

    /// <summary>
    /// Whatever answers the request, or a server error that belongs to none. Null means that the request was not carried out, or else
    /// that the session is over: a reply that never comes, or can't be read, puts the connection into its error state. A request that
    /// only reads is refused instead.
    /// </summary>
    Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default);

    /// <summary>The same; null also for a reply of another type, such as an error.</summary>
    Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    /// <summary>Sends without a request number and yields the next T to arrive; null when cancelled.</summary>
    Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    void UnregisterAllHandlers(object owner);

    /// <summary>Removes all of the owner's subscriptions to T, whatever their callbacks.</summary>
    void UnregisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;

    /// <summary>Subscribes to every T that arrives, replies as well as pushes. Returns the manager, or null once it is disposed.</summary>
    IConnectionManager? RegisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;
}
