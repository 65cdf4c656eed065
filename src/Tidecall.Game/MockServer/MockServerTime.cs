/*
 * Gives the mock server a clock, the device's UTC time plus the stored shift, and answers
 * time-sync requests without a network: the executor waits out a pretended round trip, then
 * returns the time of the request, the server's time and the time of the reply.
 */
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockServerTimeProvider(MockPlayerStateStorage storage) : ITimeProvider
{
    public DateTime GetTime() => Clock.UtcNow + storage.ServerState.TimeShift;
}

public sealed class MockServerTimeSyncRequestExecutor(ITimeProvider mockTimeProvider) : ITimeSyncRequestExecutor
{
    private static readonly TimeSpan RoundTrip = TimeSpan.FromMilliseconds(20);

    /// <summary>The requests and replies so far.</summary>
    public int MessageCount { get; private set; }

    public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
    }

    public async Task<TimeSyncService.SyncRequestResult?> RequestTimeSync(
        ITimeProvider baseTimeProvider, CancellationToken cancellationToken)
    {
        var requestTime = baseTimeProvider.GetTime();
        MessageCount++;
        try
        {
            await Wait.Delay(RoundTrip, cancellationToken, TimeBase.Real);
        }
        catch (OperationCanceledException)
        {
            // A cancellation only cuts the wait short.
        }

        MessageCount++;
        // Half the round trip is taken off, as if the server had read its clock midway: a wait
        // that ends at 20 ms reports the server's time at 10.
        return new(requestTime, mockTimeProvider.GetTime() - RoundTrip / 2, baseTimeProvider.GetTime());
    }
}
