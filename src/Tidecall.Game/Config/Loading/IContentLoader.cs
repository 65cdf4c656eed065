using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Brings every piece of server content that a session needs after its login.</summary>
public interface IContentLoader
{
    /// <summary>The content cache of the last load.</summary>
    Manifest? Manifest { get; }

    void Subscribe(IContentLoaderModule module);

    void Unsubscribe(IContentLoaderModule module);

    /// <summary>Runs all modules at once. True when every one succeeded and nobody cancelled.</summary>
    Task<bool> LoadContent(
        IConnectionManager connection, ConnectionConfig config, LoginReply loginReply, Ondrel? discovery, CancellationToken cancellation);

    /// <summary>Forgets all cached content. True when every module cleared its own.</summary>
    bool ClearSavedData();
}
