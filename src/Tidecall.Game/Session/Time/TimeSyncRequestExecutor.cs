using System.Globalization;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Reads the server's time endpoint, whose whole answer is the time in Unix milliseconds.</summary>
public sealed class TimeSyncRequestExecutor(Logger logger) : ITimeSyncRequestExecutor
{
    /// <summary>A later answer would say little about the time, and the login waits for a whole sequence of them.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private string timeSyncHost = "";

    public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply) =>
        timeSyncHost = (config.UseOndrel ? discovery?.FetchCachedOnly()?.Data?.HttpServer : config.HardcodedTimeSyncHost)
            + config.TimeSyncEndpoint;

    public async Task<TimeSyncService.SyncRequestResult?> RequestTimeSync(ITimeProvider baseTimeProvider, CancellationToken token)
    {
        var requestTime = baseTimeProvider.GetTime();
        using var request = WebRequest.Get(timeSyncHost);
        using var limit = Wait.Limit(Patience, token);
        using var abortion = limit.Token.Register(request.Abort);
        await request.SendWebRequest();

        // No server of this game has seen another year, and under such a clock no battle would begin or end.
        if (request.Error is null && long.TryParse(request.Text, CultureInfo.InvariantCulture, out var milliseconds)
            && TimeUtils.UtcTimeMs(milliseconds) is { Year: > 2024 and < 2100 } serverTime)
            return new TimeSyncService.SyncRequestResult(requestTime, serverTime, baseTimeProvider.GetTime());

        logger.LogRelease(LogLevel.Warning, $"Failed to get time: {request.Error ?? "the answer is none"}");
        return null;
    }
}
