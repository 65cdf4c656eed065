using System.Diagnostics;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Scripted;

/// <param name="Milliseconds">Of stepping alone.</param>
/// <param name="Bytes">All that the main thread allocated, also for drawing and, in a frame with traffic, for the mock server.</param>
/// <param name="HasTraffic">
/// A request or an analytics event went out, a reply came in, or the clock took over the result of its requests.
/// </param>
public readonly record struct MeasuredFrame(double Milliseconds, long Bytes, bool HasTraffic);

/// <summary>Steps a game that plays against the mock server, and notes what each frame cost.</summary>
public sealed class GarbageMeter : IMessageReceiver<Message.AppsFlyer.CustomEvent>
{
    private readonly TestGame game;
    private readonly MockConnectionManager connection;
    private readonly MockServerTimeSyncRequestExecutor timeServer;
    private readonly ITimeProvider clock;
    private int otherTraffic;

    public GarbageMeter(TestGame game)
    {
        (this.game, clock) = (game, game.Service<ITimeProvider>());
        connection = (MockConnectionManager)game.Service<IConnectionManager>();
        timeServer = (MockServerTimeSyncRequestExecutor)game.Service<ITimeSyncRequestExecutor>();
        game.Service<TimeSyncService>().OnSyncHappened += () => otherTraffic++;
        game.Service<IMessageHub>().Subscribe(this, priority: int.MaxValue);
    }

    /// <summary>Runs after each step.</summary>
    public Action? Draw { get; set; }

    private int Traffic => connection.MessageCount + timeServer.MessageCount + otherTraffic;

    /// <summary>The frames up to a time on the server's clock.</summary>
    public List<MeasuredFrame> Until(long unixMilliseconds)
    {
        var frames = new List<MeasuredFrame>();
        while (TimeUtils.FromUtcTimeMs(clock.GetTime()) < unixMilliseconds)
        {
            var (traffic, bytes, start) = (Traffic, GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            game.Frames();
            var milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            Draw?.Invoke();
            frames.Add(new(milliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes, Traffic != traffic));
        }

        return frames;
    }

    public MessageAction OnMessageReceived(Message.AppsFlyer.CustomEvent message, bool consumed)
    {
        otherTraffic++;
        return MessageAction.Ignored;
    }
}
