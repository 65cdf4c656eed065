/*
 * Races TCP connects, with TLS if asked, over the addresses a host resolves to, then carries bytes
 * both ways on the stream that wins. The public ConnectAsync resolves the name, runs the private
 * overload once per address and disposes the losers. Reads go straight to the stream, while Send
 * only appends to a buffer and starts a writer if none runs. That writer, WriteQueuedAsync, swaps
 * the two buffers through TakeQueued until nothing is left. The lock guards the buffer being
 * filled, the swap and the flag that says a writer is running.
 */
using System.Buffers;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;

namespace Tidecall.Game.Net;

/// <summary>One byte stream to the server, plain or TLS. It works beside the main loop and never resumes on it.</summary>
public sealed class PylonConnection : IDisposable
{
    public static readonly TimeSpan DnsTimeout = TimeSpan.FromSeconds(10);
    public static readonly TimeSpan TcpTimeout = TimeSpan.FromSeconds(20);
    public static readonly TimeSpan SslTimeout = TimeSpan.FromSeconds(20);

    /// <summary>
    /// How long the newest attempt runs alone before the next address joins it. A failed attempt
    /// cuts the wait short.
    /// </summary>
    private static readonly TimeSpan HeadStart = TimeSpan.FromSeconds(1);

    private readonly System.Threading.Lock locker = new();
    private readonly Stream stream;
    private ArrayBufferWriter<byte> queued = new();
    /// <summary>
    /// Belongs to the one running writer between two swaps, so it is read without the lock while
    /// Send fills the other buffer.
    /// </summary>
    private ArrayBufferWriter<byte> writing = new();
    private bool writeInProgress;

    private PylonConnection(Stream stream) => this.stream = stream;

    /// <summary>Tries the host's addresses in turn, the next one beside those that stay silent.</summary>
    public static async Task<PylonConnection> ConnectAsync(
        string host, ushort port, bool encrypted, CertificatePins? pins, NetworkEnvironment environment, CancellationToken token)
    {
        ArgumentNullException.ThrowIfNull(host);
        // A failure to resolve leaves the method here, before any attempt exists. An empty result
        // skips the loop and ends in the exception at the bottom, with no inner one.
        var untried = new Queue<IPAddress>(await ResolveAsync(host, environment, token).ConfigureAwait(false));
        var tls = encrypted ? TlsOptions(host, pins, environment) : null;
        var attempts = new List<Task<PylonConnection>>();
        using var race = CancellationTokenSource.CreateLinkedTokenSource(token);
        Exception? lastFailure = null;
        try
        {
            // Each turn starts at most one address. With A silent and B answering, A starts at 0
            // s, B joins at 1 s, and whichever connects first is returned. If A fails at 0.2 s
            // instead, B starts right then.
            while (untried.Count + attempts.Count > 0)
            {
                if (untried.TryDequeue(out var address))
                    attempts.Add(ConnectAsync(address, port, tls, environment, race.Token));
                // With no address left to start, the delay is infinite and only an attempt or a
                // cancellation can end the wait.
                var headStart = Task.Delay(untried.Count > 0 ? HeadStart : Timeout.InfiniteTimeSpan, environment.Timers, race.Token);
                var first = await Task.WhenAny([.. attempts, headStart]).ConfigureAwait(false);
                // Cancelling also completes the delay and the attempts, so the caller's token is
                // checked before any result is looked at.
                token.ThrowIfCancellationRequested();
                // No match means that the head start ran out; the attempts stay in the race and
                // the next address joins them.
                if (attempts.Find(attempt => attempt == first) is not { } ended)
                    continue;

                // The ended attempt must leave the list before it is awaited: the finally block
                // disposes whatever is still listed, which would include the winner.
                attempts.Remove(ended);
                try
                {
                    return await ended.ConfigureAwait(false);
                }
                catch (Exception failure) when (failure is SocketException or IOException or AuthenticationException or TimeoutException)
                {
                    lastFailure = failure;
                }
            }
        }
        finally
        {
            // Runs on success, failure and cancellation alike. Attempts still under way are told
            // to stop, and one that connects all the same is closed by DisposeAsync without
            // holding up the caller.
            await race.CancelAsync().ConfigureAwait(false);
            attempts.ForEach(late => _ = DisposeAsync(late));
        }

        throw new IOException("unable to connect to any address", lastFailure);
    }

    /// <summary>Yields 0 when the peer has closed the stream.</summary>
    public ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token) => stream.ReadAsync(buffer, token);

    /// <summary>Never blocks. What is sent while a write is outstanding leaves together in the next one.</summary>
    /// <param name="mayGather">Leaves the write to a worker, so that a burst costs the caller no system calls and leaves as one.</param>
    public void Send(ReadOnlySpan<byte> data, bool mayGather = false)
    {
        lock (locker)
        {
            // Copies the data, so the caller may reuse its buffer as soon as Send returns.
            queued.Write(data);
            if (writeInProgress)
                return;
            // Set under the same lock as the check, so two senders cannot both start a writer;
            // writes on the stream must not overlap.
            writeInProgress = true;
        }

        if (mayGather)
            ThreadPool.UnsafeQueueUserWorkItem(static self => _ = self.WriteQueuedAsync(), this, preferLocal: false);
        else
            _ = WriteQueuedAsync();
    }

    public void Dispose() => stream.Dispose();

    /// <param name="tls">Null for a plain stream. A refused certificate counts as a failed address.</param>
    private static async Task<PylonConnection> ConnectAsync(
        IPAddress address, ushort port, SslClientAuthenticationOptions? tls, NetworkEnvironment environment, CancellationToken token)
    {
        // Holds the socket only while this method must clean it up. It is set to null once the
        // connection owns the stream, so the finally block closes it after a failure or time-out
        // but not after success.
        Socket? socket = null;
        try
        {
            socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            await socket.ConnectAsync(address, port, token).AsTask()
                .WaitAsync(TcpTimeout, environment.Timers, token).ConfigureAwait(false);
            Stream stream = new NetworkStream(socket, ownsSocket: true);
            if (tls is not null)
                stream = await SecureAsync(stream, tls, environment, token).ConfigureAwait(false);
            socket = null;
            return new PylonConnection(stream);
        }
        finally
        {
            socket?.Dispose();
        }
    }

    /// <summary>
    /// Waits without throwing, which also observes the failure of a lost attempt, and closes the
    /// connection if it was made after all.
    /// </summary>
    private static async Task DisposeAsync(Task<PylonConnection> late)
    {
        await ((Task)late).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (late.IsCompletedSuccessfully)
            (await late.ConfigureAwait(false)).Dispose();
    }

    private static async Task<IPAddress[]> ResolveAsync(string host, NetworkEnvironment environment, CancellationToken token)
    {
        try
        {
            return await environment.Resolve(host, token).WaitAsync(DnsTimeout, environment.Timers, token).ConfigureAwait(false);
        }
        catch (TimeoutException)
        {
            // As an IOException it reaches callers like every other failure to connect.
            throw new IOException("DNS timeout");
        }
    }

    private static async Task<Stream> SecureAsync(
        Stream plain, SslClientAuthenticationOptions options, NetworkEnvironment environment, CancellationToken token)
    {
        var secure = new SslStream(plain);
        try
        {
            await secure.AuthenticateAsClientAsync(options, token).WaitAsync(SslTimeout, environment.Timers, token).ConfigureAwait(false);
            return secure;
        }
        catch
        {
            // Disposing the TLS stream closes the plain stream under it too.
            secure.Dispose();
            throw;
        }
    }

    private static SslClientAuthenticationOptions TlsOptions(string host, CertificatePins? pins, NetworkEnvironment environment)
    {
        var options = new SslClientAuthenticationOptions { TargetHost = host, CertificateRevocationCheckMode = X509RevocationMode.NoCheck };
        if (pins is not null)
            options.RemoteCertificateValidationCallback = (_, certificate, chain, errors) => pins.Accepts(certificate, chain, errors);
        if (environment.TrustedRoot is { } root)
        {
            // Once a chain policy is given, the revocation mode set on the options above no longer
            // counts, so it is repeated here. Only the given root then anchors a chain.
            options.CertificateChainPolicy = new X509ChainPolicy
            {
                TrustMode = X509ChainTrustMode.CustomRootTrust,
                CustomTrustStore = { root },
                RevocationMode = X509RevocationMode.NoCheck,
            };
        }

        return options;
    }

    /// <summary>
    /// Runs on the caller's thread up to the first write that does not finish at once. Disposing
    /// the connection during a write ends the loop quietly, as ObjectDisposedException is an
    /// InvalidOperationException.
    /// </summary>
    private async Task WriteQueuedAsync()
    {
        try
        {
            while (TakeQueued())
                await stream.WriteAsync(writing.WrittenMemory).ConfigureAwait(false);
        }
        catch (Exception failure) when (failure is IOException or InvalidOperationException)
        {
            // A broken connection shows on the reading side or as a request time-out; nothing more is written to it.
        }
    }

    /// <summary>
    /// Called by the writer alone, after its last write has ended, since the reset frees that
    /// memory for reuse. If B and C are sent while A is being written, the swap hands over both as
    /// one block.
    /// </summary>
    private bool TakeQueued()
    {
        lock (locker)
        {
            writing.ResetWrittenCount();
            (queued, writing) = (writing, queued);
            // Cleared in the same lock that finds the buffer empty, so data from Send is either in
            // this swap or starts a new writer.
            writeInProgress = writing.WrittenCount > 0;
            return writeInProgress;
        }
    }
}
