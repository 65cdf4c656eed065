/*
 * Measures the time and memory per request of the game's connection and of a bare socket, with 1,
 * 10 and all requests in flight. Run alternates rounds of the two clients, and Round gives each a
 * server of its own that echoes the key it is asked for. Ours checks the replies against the
 * questions in order, while Bare merely counts bytes. Both connect first and leave the timing to
 * PerRequest, so that connecting is not part of the cost.
 */
using System.Diagnostics;
using System.Net.Sockets;
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>
/// Ten thousand requests over loopback through the whole connection, each reply checked for its place in the order, beside a bare
/// blocking socket that sends ready-made frames to the same server. The bytes are the whole process's, the server's included.
/// </summary>
public sealed class ConnectionSoakBenchmark : IBenchmark
{
    private static readonly int Requests = Workload.Of(10_000), Rounds = Workload.Of(5);

    /// <summary>
    /// Static fields are initialised in the order they are written, so Requests must stand above
    /// this one. Five digits keep the keys equally long up to 99,999, which the byte counting in
    /// Bare relies on.
    /// </summary>
    private static readonly GetClientValueRequest[] Questions =
        [.. Enumerable.Range(0, Requests).Select(number => new GetClientValueRequest { Key = $"{number:00000}" })];

    public string Name => "soak";

    public void Run()
    {
        using var host = new TestHost();
        foreach (var inFlight in (int[])[1, 10, Requests])
        {
            // One round more than needed is played and the first dropped, since it also pays for
            // compiling and first use. ToList plays the rounds at once, and each pair runs back to
            // back under similar conditions.
            var rounds = Enumerable.Range(0, Rounds + 1)
                .Select(_ => (Ours: Round(Ours, inFlight), Bare: Round(Bare, inFlight)))
                .ToList()[1..];
            var (ours, bare) = (Median(rounds.Select(round => round.Ours)), Median(rounds.Select(round => round.Bare)));
            Console.WriteLine($"a request, {inFlight} in flight: {ours}; bare socket {bare}; ratio {ours.Seconds / bare.Seconds:0.00}");
        }
    }

    /// <summary>
    /// The middle by time: with 5 rounds, index 2 of the sorted costs, the third. Its bytes are
    /// those of that same round, not a median of their own.
    /// </summary>
    private static Cost Median(IEnumerable<Cost> costs) => costs.OrderBy(cost => cost.Seconds).ElementAt(Rounds / 2);

    private static Cost Round(Func<ScriptedServer, int, Cost> client, int inFlight)
    {
        using var server = new ScriptedServer();
        server.Answer<GetClientValueRequest>(request => new GetClientValueReply { Value = request.Key });
        return client(server, inFlight);
    }

    private static Cost Ours(ScriptedServer server, int inFlight)
    {
        using var connection = new ConnectionManager<ServerError>();
        var (isConnected, answered) = (false, 0);
        connection.OnStateChange += (_, state) => isConnected = state == PylonClient.State.Connected;
        connection.Init("soak", ScriptedServer.Host, server.Port, encryptedConnection: false);
        // The state changes while ticking, so the loop ticks until the handler reports the
        // connection.
        while (!isConnected)
            connection.Tick();

        // One delegate serves all requests, so the measurement holds no closure per request. It
        // compares with the next expected question and then counts up, so the number in the
        // message starts at one.
        Action<IMessage> check = reply =>
        {
            if (((GetClientValueReply)reply).Value != Questions[answered++].Key)
                throw new InvalidOperationException($"Reply {answered} is out of order.");
        };
        return PerRequest(() =>
        {
            for (var sent = 0; answered < Requests; connection.Tick())
            {
                if (!isConnected)
                    throw new InvalidOperationException("The connection broke.");
                // Sends at most one request between two ticks, and none while the limit is
                // reached. With a limit of 1, the next request waits for the previous reply.
                if (sent < Requests && sent - answered < inFlight)
                    connection.SendRequest(Questions[sent++], check);
            }
        });
    }

    private static Cost Bare(ScriptedServer server, int inFlight)
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        var buffer = new byte[1 << 16];
        socket.Connect(ScriptedServer.Host, server.Port);
        // The server expects an HTTP request before any frames. Its answer is read off here, so
        // that those bytes are not taken for replies below.
        socket.Send("GET / HTTP/1.1\r\n\r\n"u8);
        socket.Receive(buffer);
        var code = GetClientValueRequest.Descriptor.Index;
        // Encoded before the timing, so the baseline pays for neither serialising nor framing. The
        // numbers in the frames start at one.
        var frames = Questions.Select((question, i) => FrameCodec.Encode(new Frame(code, i + 1, i + 1, question.ToByteArray()))).ToArray();

        // A reply is exactly as long as its request.
        var length = frames[0].Length;
        return PerRequest(() =>
        {
            for (int sent = 0, received = 0; received < Requests * length;)
            {
                // Whole replies are received / length, rounded down: with frames of 40 bytes, 100
                // bytes received are 2 replies, and the third still counts as in flight. Once the
                // limit is reached or all is sent, it blocks in Receive, where 0 bytes mean that
                // the server has closed.
                if (sent < Requests && sent - received / length < inFlight)
                    socket.Send(frames[sent++]);
                else
                    received += socket.Receive(buffer) is var count and > 0 ? count : throw new EndOfStreamException();
            }
        });
    }

    private static Cost PerRequest(Action run)
    {
        // The bytes are read before the clock starts and again after it has stopped, so that the
        // precise count, which is slow, stays out of the time.
        var (bytes, start) = (GC.GetTotalAllocatedBytes(precise: true), Stopwatch.GetTimestamp());
        run();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        return new Cost(seconds / Requests, (GC.GetTotalAllocatedBytes(precise: true) - bytes) / (double)Requests);
    }
}
