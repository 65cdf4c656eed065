/*
 * Runs one acceptor thread that gives each accepted socket its own thread, where the serve
 * callback talks over a plain or TLS stream. The connections map ties sockets to their threads
 * until Serve ends, and exceptions other than hang-ups collect in a queue. Dispose stops the
 * acceptor, shuts the sockets down, waits for the threads and only then raises what was collected.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;

namespace Tidecall.Testing;

/// <summary>Accepts connections on a free loopback port and serves each on a thread of its own.</summary>
internal sealed class LoopbackListener : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentDictionary<Socket, Thread> connections = new();
    private readonly ConcurrentQueue<Exception> failures = new();
    private readonly Action<Stream> serve;
    /// <summary>
    /// Null means that connections are served without TLS.
    /// </summary>
    private readonly SslStreamCertificateContext? certificate;
    private readonly CancellationTokenSource stop = new();
    private readonly Thread acceptor;

    public LoopbackListener(Action<Stream> serve, SslStreamCertificateContext? certificate)
    {
        this.serve = serve;
        this.certificate = certificate;
        listener.Start();
        // The listener asks for port 0, so the real number is known only after Start.
        Port = (ushort)((IPEndPoint)listener.LocalEndpoint).Port;
        acceptor = new Thread(Accept) { IsBackground = true };
        acceptor.Start();
    }

    public ushort Port { get; }

    /// <summary>
    /// Falls when a serving thread ends, not as soon as the peer hangs up.
    /// </summary>
    public int OpenConnections => connections.Count;

    public void CloseConnections()
    {
        foreach (var socket in connections.Keys)
        {
            try
            {
                // Ends a read that the serving thread is blocked in; that thread then disposes its
                // socket itself. It may have done so already, hence the catch.
                socket.Shutdown(SocketShutdown.Both);
            }
            catch (Exception failure) when (IsHangUp(failure))
            {
            }
        }
    }

    /// <summary>Raises what a script threw on a server thread, so that the test does not pass over it.</summary>
    public void Dispose()
    {
        stop.Cancel();
        // Once the acceptor has ended, no connection can be added behind the back of the closing
        // and joining below.
        acceptor.Join();
        listener.Dispose();
        CloseConnections();
        // Allows each thread 10 s. A hanging thread is reported in preference to collected
        // failures.
        if (!connections.Values.All(thread => thread.Join(TimeSpan.FromSeconds(10))))
            throw new TimeoutException("A server thread hangs.");
        if (!failures.IsEmpty)
            throw new AggregateException("A server script failed.", failures);
    }

    /// <summary>
    /// What a closed connection or a failed handshake brings about; other exceptions count as
    /// faults of the script.
    /// </summary>
    internal static bool IsHangUp(Exception failure) =>
        failure is IOException or SocketException or AuthenticationException or ObjectDisposedException;

    private void Accept()
    {
        try
        {
            while (true)
            {
                var socket = listener.AcceptSocketAsync(stop.Token).AsTask().GetAwaiter().GetResult();
                var thread = new Thread(() => Serve(socket)) { IsBackground = true };
                // Entered before the thread starts: a quick thread could otherwise remove its
                // entry first, and the late one would stay for good.
                connections[socket] = thread;
                thread.Start();
            }
        }
        catch (OperationCanceledException)
        {
        }
    }

    private void Serve(Socket socket)
    {
        try
        {
            socket.NoDelay = true;
            using var plain = new NetworkStream(socket);
            using var secure = certificate is null ? null : new SslStream(plain);
            secure?.AuthenticateAsServer(new SslServerAuthenticationOptions { ServerCertificateContext = certificate });
            serve(secure ?? (Stream)plain);
        }
        catch (Exception failure)
        {
            if (!IsHangUp(failure))
                failures.Enqueue(failure);
        }
        finally
        {
            socket.Dispose();
            connections.TryRemove(socket, out _);
        }
    }
}
