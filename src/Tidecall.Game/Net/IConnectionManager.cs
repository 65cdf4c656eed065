using Google.Protobuf;

namespace Tidecall.Game.Net;

/// <summary>Who wanted to know what the server says.</summary>
public enum Asker { Nobody, Game, Player }

/// <summary>How every service talks to the game server, or to the mock server in its place. Main thread only.</summary>
public interface IConnectionManager : IDisposable
{
    /// <summary>Called with the previous state and the new one.</summary>
    Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }

    /// <summary>Called when the player has waited too long for a reply: once for all that is open then, and anew after a reconnect.</summary>
    Action? OnSlowResponse { get; set; }

    /// <summary>Called for every message, with whoever wanted to know what it says.</summary>
    Action<IMessage, Asker>? OnMessageReceived { get; set; }

    /// <summary>The player is still waiting too long.</summary>
    bool IsSlow => false;

    void Init(string configurationId, string host, ushort port, bool encryptedConnection);

    /// <summary>For what the game can do without: when it is refused or no reply comes, only the log says so.</summary>
    void SendRequest(IMessage message, Action<IMessage>? callback = null);

    /// <summary>
    /// For what the player does and waits for. Yields whatever answers the request, be it a server error. Null means that the session is
    /// over: a reply that never comes, or can't be read, puts the connection into its error state. A request that only reads is refused
    /// instead.
    /// </summary>
    Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default);

    /// <summary>The same; null also for a reply of another type, such as an error.</summary>
    Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    /// <summary>
    /// For what the game asks by itself: the player is neither kept waiting nor told. Null also when no readable reply has come, and
    /// nobody knows whether the request was carried out. What the game needs is asked for again after a <see cref="RetryPause"/>.
    /// When the session ends, the call ends as cancelled.
    /// </summary>
    Task<T?> SendInBackgroundAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage =>
        SendRequestAsync<T>(message, cancellationToken);

    /// <summary>Sends without a request number and yields the next T to arrive; null when cancelled.</summary>
    Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    void UnregisterAllHandlers(object owner);

    /// <summary>Removes all of the owner's subscriptions to T, whatever their callbacks.</summary>
    void UnregisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;

    /// <summary>Subscribes to every T that arrives, replies as well as pushes. Returns the manager, or null once it is disposed.</summary>
    IConnectionManager? RegisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;
}
