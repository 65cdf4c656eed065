using System.Collections.Concurrent;
using System.Collections.ObjectModel;
using System.Net.Sockets;

namespace Tidecall.Game.Net;

/// <summary>
/// A session with the game server that survives broken connections: it reconnects, resumes and writes its latest frames again.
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

    private readonly CancellationTokenSource lifetime = new();
    private readonly ConcurrentQueue<Frame> inputQueue = new();
    private volatile State state;

    // Touched by the loop alone.
    private readonly UpgradeHandshake handshake = new(host, path);
    private readonly InputBuffer input = new();
    private int lastSeqReceived;
    private int failures;

    // Shared by the loop and the senders, under the lock.
    private readonly System.Threading.Lock locker = new();
    private readonly Queue<OutgoingFrame> window = new();
    private Link? link;
    private int sequenceNoGen;
    private int lastSeqWritten;
    private int inFlightRequests;

    public enum State { Idle, Connecting, Connected, Error }

    public NetworkEnvironment Environment { get; init; } = NetworkEnvironment.Default;

    /// <summary>Added to every upgrade request.</summary>
    public IReadOnlyDictionary<string, string> ExtraHeaders { get; init; } = ReadOnlyDictionary<string, string>.Empty;

    /// <summary>The requests whose replies the present connection has yet to bring; none while there is no connection.</summary>
    public int RequestsUnderWay
    {
        get
        {
            lock (locker)
                return link is null ? 0 : inFlightRequests;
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

    /// <summary>While there is no connection the frame waits in the resend window, from which newer frames may push it.</summary>
    public void SendRequest(int code, int requestNo, byte[] payload)
    {
        lock (locker)
        {
            var bytes = FrameCodec.Encode(new Frame(code, ++sequenceNoGen, requestNo, payload));
            window.Enqueue(new OutgoingFrame(sequenceNoGen, requestNo != 0, bytes));
            if (requestNo != 0)
                inFlightRequests++;
            if (link is not null)
            {
                link.Connection.Send(bytes, mayGather: inFlightRequests > 1);
                OnWritten(link);
            }

            while (window.Count > outputBufferSize)
            {
                var dropped = window.Dequeue();
                if (dropped.IsRequest && dropped.SequenceNo > lastSeqWritten)
                    inFlightRequests--;
            }
        }
    }

    /// <summary>The oldest frame received, in whatever state the client is now.</summary>
    public Frame? PollNextFrame() => inputQueue.TryDequeue(out var frame) ? frame : null;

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
        try
        {
            connection = await PylonConnection.ConnectAsync(host, port, encrypted, certificatePins, Environment, timeout.Token);
            var attempt = new Link(connection, timeout);
            if (await UpgradeAsync(attempt) && Resume(attempt))
                await ReadFramesAsync(attempt);
            return false;
        }
        catch (Exception failure) when (failure is IOException or SocketException or FormatException
            or OperationCanceledException or ObjectDisposedException)
        {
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

            failures = 0;
            link = attempt;
            attempt.Timeout.CancelAfter(Timeout.Infinite);
            // Also what was answered already: the server drops sequence numbers that it has seen.
            foreach (var frame in window)
                attempt.Connection.Send(frame.Bytes);
            OnWritten(attempt);
            state = State.Connected;
            return true;
        }
    }

    private void OnWritten(Link attempt)
    {
        lastSeqWritten = sequenceNoGen;
        if (inFlightRequests > 0)
            attempt.Timeout.CancelAfter(RequestTimeout);
    }

    /// <summary>Returns only when the server has answered a request that nobody made.</summary>
    private async Task ReadFramesAsync(Link attempt)
    {
        while (true)
        {
            while (input.TakeFrame() is { } frame)
            {
                if (!Deliver(frame, attempt))
                    return;
            }

            input.Advance(await attempt.Connection.ReadAsync(input.GetFreeSpace(), attempt.Timeout.Token));
        }
    }

    private bool Deliver(Frame frame, Link attempt)
    {
        if (frame.SequenceNo != 0)
            lastSeqReceived = frame.SequenceNo;

        var expected = true;
        if (frame.RequestNo != 0)
        {
            lock (locker)
            {
                expected = --inFlightRequests >= 0;
                if (inFlightRequests == 0)
                    attempt.Timeout.CancelAfter(Timeout.Infinite);
            }
        }

        inputQueue.Enqueue(frame);
        return expected;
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

    private readonly record struct OutgoingFrame(int SequenceNo, bool IsRequest, byte[] Bytes);

    /// <summary>One connection with its one timer, which is the handshake's time-out first and the requests' afterwards.</summary>
    private sealed record Link(PylonConnection Connection, CancellationTokenSource Timeout);
}
