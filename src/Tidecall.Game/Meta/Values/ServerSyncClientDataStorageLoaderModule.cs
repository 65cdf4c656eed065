/*
 * Fetches the values of the player scope as one step of loading content and puts them into the
 * player's storage. LoadContent sends the request, checks the type of the reply and hands it to
 * Init; its result tells whether the storage was filled.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Loads the player's client values after a login. A character's values come when it is selected.</summary>
public sealed class ServerSyncClientDataStorageLoaderModule(ServerSyncPlayerClientDataStorage storage, Logger logger) : IContentLoaderModule
{
    public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
    }

    public async Task<bool> LoadContent(IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        Log(LogLevel.Log, "starting loading");
        var reply = await connection.SendRequestAsync(new GetAllClientValuesRequest { Scope = ClientValueScope.Player }, cancellation);
        // A null reply fails this test too. Both failures return before Init, so the storage keeps
        // what it held.
        if (reply is not GetAllClientValuesReply values)
        {
            Log(LogLevel.Error, reply is null ? "Empty reply from server" : $"Unexpected reply {reply}");
            return false;
        }

        storage.Init(values);
        Log(LogLevel.Log, $"finished with {values.Values.Count} values");
        return true;
    }

    public bool ClearSavedData() => true;

    private void Log(LogLevel level, string text) => logger.LogRelease(level, $"{nameof(ServerSyncClientDataStorageLoaderModule)}: {text}");
}
