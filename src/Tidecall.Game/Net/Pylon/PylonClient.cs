using System.Collections.Concurrent;
using System.Collections.ObjectModel;
using System.Net.Sockets;

namespace Tidecall.Game.Net;

/// <summary>
/// A session with the game server that survives broken connections: it reconnects, resumes and writes its latest frames again.
/// Each request yields one frame, its answer or <see cref="Frame.Unanswered"/>, unless the session ends before.
/// One loop on the thread pool connects and reads; any thread may send and poll.
/// </summary>
public sealed class PylonClient(string host, ushort port, bool encrypted, CertificatePins? certificatePins = null,
    string path = "/", int outputBufferSize = PylonClient.DefaultOutputBufferSize) : IDisposable
{
    public const int MaxRetries = 10;
    public const int DefaultOutputBufferSize = 2;

    public static readonly TimeSpan HttpTimeout = TimeSpan.FromSeconds(10);
    public static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(30);
    public static readonly TimeSpan RetrySleep = TimeSpan.FromSeconds(1);

    private const int MaxUnpolledFrames = 256;

    private readonly CancellationTokenSource lifetime = new();
    private readonly ConcurrentQueue<Frame> inputQueue = new();
    private readonly SemaphoreSlim room = new(MaxUnpolledFrames);
    private volatile State state;

    // Touched by the loop alone.
    private readonly UpgradeHandshake handshake = new(host, path);
    private readonly InputBuffer input = new();
    private int lastSeqReceived;
    private int failures;
    private bool wasAccepted;

    // Shared by the loop and the senders, under the lock.
    private readonly System.Threading.Lock locker = new();
    private readonly ResendWindow window = new(outputBufferSize);
    private readonly HashSet<int> forgotten = [];
    private Link? link;
    private bool isWatched;
    private int sequenceNoGen;

    public enum State { Idle, Connecting, Connected, Error }

    public NetworkEnvironment Environment { get; init; } = NetworkEnvironment.Default;

    /// <summary>Added to every upgrade request.</summary>
    public IReadOnlyDictionary<string, string> ExtraHeaders { get; init; } = ReadOnlyDictionary<string, string>.Empty;

    /// <summary>
    /// The requests whose replies the present connection has yet to bring, also those that nobody waits for. None while there is no
    /// connection.
    /// </summary>
    public int RequestsUnderWay
    {
        get
        {
            lock (locker)
                return link is null ? 0 : window.Unanswered + forgotten.Count;
        }
    }

    public State GetState() => state;

    public void Start()
    {
        lock (locker)
        {
            if (state != State.Idle)
                throw new ArgumentException($"A client starts only once; this one is in state {state}.");
            state = State.Connecting;
        }

        ThreadPool.QueueUserWorkItem(_ => RunAsync().Forget());
    }

    public void SendNotification(int code, byte[] payload) => SendRequest(code, 0, payload);

    /// <summary>While there is no connection the frame waits in the resend window.</summary>
    public void SendRequest(int code, int requestNo, byte[] payload)
    {
        lock (locker)
        {
            var bytes = FrameCodec.Encode(new Frame(code, ++sequenceNoGen, requestNo, payload));
            if (state == State.Error)
                return;
            window.Add(requestNo, bytes, isWritten: link is not null);
            if (link is null)
                return;

            link.Connection.Send(bytes, mayGather: window.Unanswered > 1);
            // Later writes leave the time-out alone, or a client that keeps writing would never notice a dead connection.
            if (requestNo != 0 && !isWatched)
                Watch(link);
        }
    }

    /// <summary>
    /// The request is not waited for, though an answer may still come. Until anything does, the connection is watched on. If it breaks, the
    /// request is written again like any other that may never have arrived.
    /// </summary>
    public void Forget(int requestNo)
    {
        lock (locker)
        {
            if (!window.Settle(requestNo))
                return;
            forgotten.Add(requestNo);
        }
    }

    /// <summary>The oldest frame received, in whatever state the client is now.</summary>
    public Frame? PollNextFrame()
    {
        if (!inputQueue.TryDequeue(out var frame))
            return null;
        room.Release();
        return frame;
    }

    public void Dispose()
    {
        lock (locker)
        {
            state = State.Error;
            link?.Connection.Dispose();
            link = null;
            window.Clear();
        }

        lifetime.Cancel();
    }

    private async Task RunAsync()
    {
        try
        {
            while (await AttemptAsync() && ++failures <= MaxRetries)
                await Task.Delay(failures * RetrySleep, Environment.Timers, lifetime.Token);
        }
        finally
        {
            Dispose();
        }
    }

    /// <summary>Lasts as long as one connection. False when trying again would be of no use.</summary>
    private async Task<bool> AttemptAsync()
    {
        using var timeout = new CancellationTokenSource(Timeout.InfiniteTimeSpan, Environment.Timers);
        using var disposal = lifetime.Token.Register(timeout.Cancel);
        PylonConnection? connection = null;
        long? acceptedAt = null;
        try
        {
            connection = await PylonConnection.ConnectAsync(host, port, encrypted, certificatePins, Environment, timeout.Token);
            var attempt = new Link(connection, timeout);
            var isAccepted = await UpgradeAsync(attempt);
            if (wasAccepted && !(isAccepted && handshake.HasResumed))
                inputQueue.Enqueue(new Frame(Frame.SessionLost, 0, 0, []));
            wasAccepted |= isAccepted;
            acceptedAt = Environment.Timers.GetTimestamp();
            if (isAccepted && Resume(attempt))
                await ReadFramesAsync(attempt);
            return false;
        }
        catch (Exception failure) when (failure is IOException or SocketException or FormatException
            or OperationCanceledException or ObjectDisposedException)
        {
            // An idle line that is closed now and then is in order.
            if (acceptedAt is { } start && Environment.Timers.GetElapsedTime(start) >= RequestTimeout)
                failures = 0;
            return !lifetime.IsCancellationRequested;
        }
        finally
        {
            Unlink();
            timeout.CancelAfter(Timeout.Infinite);
            connection?.Dispose();
        }
    }

    private async Task<bool> UpgradeAsync(Link attempt)
    {
        input.Clear();
        attempt.Timeout.CancelAfter(HttpTimeout);
        attempt.Connection.Send(handshake.BuildRequest(lastSeqReceived, ExtraHeaders));

        string? answer;
        while ((answer = input.TakeHandshake()) is null)
        {
            if (input.IsFull)
                throw new FormatException("The handshake response does not end.");
            input.Advance(await attempt.Connection.ReadAsync(input.GetFreeSpace(), attempt.Timeout.Token));
        }

        var verdict = handshake.Judge(answer);
        if (verdict == UpgradeHandshake.Verdict.Unusable)
            throw new FormatException("The handshake response is not HTTP.");
        if (verdict == UpgradeHandshake.Verdict.Undecided)
            await Task.Delay(Timeout.Infinite, attempt.Timeout.Token);
        return verdict == UpgradeHandshake.Verdict.Accepted;
    }

    private bool Resume(Link attempt)
    {
        lock (locker)
        {
            if (state == State.Error)
                return false;

            link = attempt;
            // A server that resumes drops the sequence numbers that it has seen; any other would carry requests out twice.
            if (!handshake.HasResumed)
            {
                foreach (var requestNo in window.DropWritten())
                    inputQueue.Enqueue(new Frame(Frame.Unanswered, 0, requestNo, []));
                forgotten.IntersectWith(window.Requests);
            }

            foreach (var bytes in window.Frames)
                attempt.Connection.Send(bytes);
            window.SetAllWritten();
            state = State.Connected;
            return true;
        }
    }

    /// <summary>From now on the connection may be silent for so long. Needs the lock.</summary>
    private void Watch(Link attempt)
    {
        isWatched = window.Unanswered > 0;
        attempt.Timeout.CancelAfter(isWatched ? RequestTimeout : Timeout.InfiniteTimeSpan);
    }

    /// <summary>Returns only when the server has answered a request that nobody made.</summary>
    private async Task ReadFramesAsync(Link attempt)
    {
        while (true)
        {
            while (input.TakeFrame() is { } frame)
            {
                await room.WaitAsync(attempt.Timeout.Token);
                if (!Deliver(frame))
                    return;
            }

            lock (locker)
                Watch(attempt);
            input.Advance(await attempt.Connection.ReadAsync(input.GetFreeSpace(), attempt.Timeout.Token));
        }
    }

    private bool Deliver(Frame frame)
    {
        // Not before: a server that accepts and then hangs up would be called once a second for good.
        failures = 0;
        if (frame.SequenceNo != 0)
            lastSeqReceived = frame.SequenceNo;

        bool isExpected;
        lock (locker)
        {
            isExpected = frame.RequestNo == 0 || window.Settle(frame.RequestNo) || forgotten.Remove(frame.RequestNo);
            window.Trim();
        }

        inputQueue.Enqueue(frame);
        return isExpected;
    }

    private void Unlink()
    {
        lock (locker)
        {
            link = null;
            if (state == State.Connected)
                state = State.Connecting;
        }
    }

    /// <summary>One connection with its one timer, which is the handshake's time-out first and the requests' afterwards.</summary>
    private sealed record Link(PylonConnection Connection, CancellationTokenSource Timeout);
}
