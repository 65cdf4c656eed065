using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Fetches one kind of content and hands it to whoever uses it.</summary>
public interface IContentLoaderModule
{
    void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply);

    Task<bool> LoadContent(IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation);

    bool ClearSavedData();
}
