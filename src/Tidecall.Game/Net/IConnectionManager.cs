using Google.Protobuf;

namespace Tidecall.Game.Net;

/// <summary>How every service talks to the game server, or to the mock server in its place. Main thread only.</summary>
public interface IConnectionManager : IDisposable
{
    /// <summary>Called with the previous state and the new one.</summary>
    Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }

    Action? OnSlowResponse { get; set; }

    /// <summary>Called for every reply to a request; pushes do not count.</summary>
    Action? OnMessageReceived { get; set; }

    void Init(string configurationId, string host, ushort port, bool encryptedConnection);

    void SendRequest(IMessage message, Action<IMessage>? callback = null);

    /// <summary>Whatever answers the request, or any server error that arrives meanwhile. Null once the manager is disposed.</summary>
    Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default);

    /// <summary>Null for a reply of another type, when any server error arrives meanwhile, and once the manager is disposed.</summary>
    Task<T?> SendRequestAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    /// <summary>Sends without a request number and yields the next T to arrive; null when cancelled.</summary>
    Task<T?> SendNotificationAsync<T>(IMessage message, CancellationToken cancellationToken = default) where T : class, IMessage;

    void UnregisterAllHandlers(object owner);

    /// <summary>Removes all of the owner's subscriptions to T, whatever their callbacks.</summary>
    void UnregisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;

    /// <summary>Subscribes to every T that arrives, replies as well as pushes. Returns the manager, or null once it is disposed.</summary>
    IConnectionManager? RegisterMsgHandler<T>(Action<T> callback, object owner) where T : class, IMessage;
}
