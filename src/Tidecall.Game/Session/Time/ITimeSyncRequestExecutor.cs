using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Asks the server what time it is.</summary>
public interface ITimeSyncRequestExecutor
{
    /// <summary>Null when the request failed.</summary>
    Task<TimeSyncService.SyncRequestResult?> RequestTimeSync(ITimeProvider baseTimeProvider, CancellationToken token);

    void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply);
}
