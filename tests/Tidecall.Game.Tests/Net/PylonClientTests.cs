/*
 * Checks that PylonClient carries requests and replies across cuts, silence and bad handshakes
 * without losing or doubling any, once over plain TCP and once over TLS through the two derived
 * classes. The server echoes a request's key as the reply's value, so Ask and ExpectReply can
 * follow a number through a reconnect. The client works on its own threads, so tests wait with
 * Eventually for what it does, while its timers run on ManualTimers and fire when a test moves
 * them. Dispose checks that a test leaves no connection open and no timer armed.
 */
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;
using State = Tidecall.Game.Net.PylonClient.State;

namespace Tidecall.Game.Tests.Net;

public sealed class PlainPylonClientTests() : PylonClientTests(encrypted: false);

public sealed class EncryptedPylonClientTests() : PylonClientTests(encrypted: true);

public abstract class PylonClientTests : IDisposable
{
    private const string FirstHandshake = "GET / HTTP/1.1\r\nhost: 127.0.0.1\r\nconnection: upgrade\r\nupgrade: pylon\r\n";

    private readonly ManualTimers timers = new();
    private readonly ScriptedServer server;
    private readonly PylonClient client;

    protected PylonClientTests(bool encrypted)
    {
        server = new ScriptedServer(encrypted ? TestCertificates.For() : null);
        server.Answer<GetClientValueRequest>(request => new GetClientValueReply { Value = request.Key });
        // With a buffer size of 10, the tests that send 12 requests in a row go past what it
        // holds.
        client = new PylonClient(ScriptedServer.Host, server.Port, encrypted, outputBufferSize: 10)
        {
            Environment = new NetworkEnvironment { Timers = timers, TrustedRoot = TestCertificates.Root },
        };
    }

    public void Dispose()
    {
        client.Dispose();
        // The client is disposed first, and the server must see its connections close by
        // themselves. Disposing the server earlier would hide a socket that the client leaves
        // open.
        Eventually.True(() => server.OpenConnections == 0 && timers.Armed.Length == 0);
        server.Dispose();
    }

    [Fact]
    public void RequestsAreAnsweredAndPushesArrive()
    {
        Connect();
        Ask(1);
        ExpectReply(1);
        server.Push(new KickedFromTeamNotification());

        // Request number 0 marks a push, which answers no request.
        Assert.Equal(0, NextFrame().RequestNo);
        Assert.Equal([FirstHandshake + "\r\n"], server.Handshakes);
        Assert.Empty(timers.Armed);
        // A client can be started once; a second Start is refused.
        Assert.Throws<ArgumentException>(client.Start);
    }

    [Fact]
    public void ACutInsideAFrameIsResumedWithNothingLostOrDoubled()
    {
        Connect();
        Ask(1);
        ExpectReply(1);
        // The cut falls into the reply to request 2, so the server has carried it out but the
        // client has no complete frame. The client reports 1 as the last sequence number received,
        // and the server sends the reply again instead of repeating the work.
        server.CutInsideNextFrame();
        Ask(2);
        Await(State.Connecting);
        Ask(3);
        timers.Elapse(1);

        ExpectReply(2);
        ExpectReply(3);
        Assert.Equal(["1", "2", "3"], Asked());
        Assert.Equal(
            FirstHandshake + "pylon-session: session-1\r\ncookie: node=1\r\npylon-last-seq-received: 1\r\n\r\n", server.Handshakes[1]);
        Assert.Equal(State.Connected, client.GetState());
    }

    [Fact]
    public void HoweverManyWaitForTheConnectionAllAreSentAndAnswered()
    {
        for (var number = 1; number <= 12; number++)
            Ask(number);
        Connect();

        for (var number = 1; number <= 12; number++)
            ExpectReply(number);
        Assert.Empty(timers.Armed);
    }

    [Fact]
    public void WithoutASessionToResumeNothingIsCarriedOutTwice()
    {
        server.GivesSessions = false;
        // Null means no reply, so request 2 reaches the server and stays open.
        server.Answer<GetClientValueRequest>(request => request.Key == "2" ? null : new GetClientValueReply { Value = request.Key });
        Connect();
        Ask(1);
        ExpectReply(1);
        Ask(2);
        // The cut must come after the server has received request 2. Otherwise it would not be a
        // request whose outcome is unknown.
        Eventually.True(() => Asked().Count() == 2);
        server.Cut();
        Await(State.Connecting);
        Ask(3);
        timers.Elapse(1);

        // The new connection has no session, so the client reports the loss first and then request
        // 2 as unanswered. It doesn't send 2 again, since the server may have carried it out.
        // Request 3 was written after the cut, so it is sent as usual.
        Assert.Equal(Frame.SessionLost, NextFrame().Code);
        // The pattern always matches. It is there to name the frame, so that two of its properties
        // can be compared in one expression.
        Assert.Equal((Frame.Unanswered, 2), (NextFrame() is var frame ? frame.Code : 0, frame.RequestNo));
        ExpectReply(3);
        Assert.Equal(["1", "2", "3"], Asked());
    }

    [Fact]
    public void ADeadConnectionIsRenewedHoweverOftenTheClientWrites()
    {
        server.Hold<GetClientValueRequest>();
        Connect();
        Ask(1);
        // 20 + 5 + 5 makes 30 seconds since request 1 without a word from the server. Neither
        // giving up request 1 nor writing request 2 at 25 seconds may restart that count, or a
        // client that keeps writing would never notice a dead line.
        timers.Advance(20);
        client.Forget(1);
        timers.Advance(5);
        Ask(2);
        timers.Advance(5);
        Await(State.Connecting);
        timers.Elapse(1);
        Await(State.Connected);
        // Forgetting a request doesn't suppress its reply: both frames still arrive below.
        client.Forget(2);
        server.Reply<GetClientValueRequest>(new GetClientValueReply { Value = "1" });
        server.Reply<GetClientValueRequest>(new GetClientValueReply { Value = "2" });

        ExpectReply(1);
        ExpectReply(2);
        Assert.Equal(State.Connected, client.GetState());
    }

    [Fact]
    public void WhatIsGivenUpOnASilentLineStillReachesTheServer()
    {
        Connect();
        // The server stops listening, so the requests are written but not received. Giving them up
        // must not drop them from what is sent again after the reconnect.
        server.IsDeaf = true;
        for (var number = 1; number <= 12; number++)
        {
            Ask(number);
            client.Forget(number);
        }

        timers.Advance(30);
        Await(State.Connecting);
        server.IsDeaf = false;
        timers.Elapse(1);

        for (var number = 1; number <= 12; number++)
            ExpectReply(number);
    }

    [Fact]
    public void ThePausesGrowAndTheEleventhFailureEndsTheSession()
    {
        // An answer that the client rejects itself: once it has hung up, the only timer left is the pause.
        server.HandshakeAnswer = "?\r\n\r\n";
        client.Start();
        // The pause after failure n lasts n seconds, from 1 up to 10. The eleventh failure gets no
        // pause and ends in the Error state.
        for (var failures = 1; failures <= 10; failures++)
        {
            Eventually.True(() => server.Handshakes.Count == failures && server.OpenConnections == 0);
            timers.Elapse(failures);
        }

        Await(State.Error);
        Assert.Equal(11, server.Handshakes.Count);
    }

    [Fact]
    public void AnIdleLineMayBeClosedAnyNumberOfTimes()
    {
        Connect();
        // Twelve cuts are more than the eleven failures that end a session, so a successful
        // connection must reset the count; the pause is therefore 1 second each time. The 60 idle
        // seconds show that silence doesn't count against a line with no open request.
        for (var cut = 1; cut <= 12; cut++)
        {
            timers.Advance(60);
            server.Cut();
            timers.Elapse(1);
            Eventually.True(() => server.Handshakes.Count == cut + 1 && client.GetState() == State.Connected);
        }
    }

    /// <summary>
    /// True marks answers after which the client gives up only when the 10-second handshake timer
    /// fires, such as the last one, which never reaches its blank line. The others are rejected as
    /// soon as they are read. Either way a pause of 1 second follows.
    /// </summary>
    [Theory]
    [InlineData("SSH-2.0\r\n\r\n", false)]
    [InlineData("HTTP/1.1 101 Switching Protocols\r\nno colon\r\n\r\n", false)]
    [InlineData("HTTP/1.1 101 Switching Protocols\r\nupgrade: pylon\r\n\r\n", true)]
    [InlineData("HTTP/1.0 101 Switching Protocols\r\nconnection: upgrade\r\nupgrade: pylon\r\n\r\n", true)]
    [InlineData("HTTP/1.1 503 Service", true)]
    public void ABadHandshakeAnswerCostsOneAttempt(string answer, bool untilTheTimeOut)
    {
        server.HandshakeAnswer = answer;
        client.Start();
        Eventually.True(() => server.Handshakes.Count == 1);
        // Null restores the server's normal answer, so the second attempt succeeds.
        server.HandshakeAnswer = null;
        if (untilTheTimeOut)
            timers.Elapse(10);
        timers.Elapse(1);

        Await(State.Connected);
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("forgotten")]
    [InlineData("answered unasked")]
    public void SomeAnswersEndTheSessionAtOnce(string how)
    {
        Connect();
        if (how == "answered unasked")
        {
            // A reply to request 7, which was never sent, breaks the protocol. The session ends
            // without a SessionLost frame, which the other two cases do deliver.
            server.SendRaw(FrameCodec.Encode(new Frame(3, 0, 7, [])));
        }
        else
        {
            // In the "forgotten" case the handshake itself is answered normally, but the server no
            // longer knows the session that the client wants to resume.
            server.HandshakeAnswer = how == "refused" ? "HTTP/1.1 400 Bad Request\r\n\r\n" : null;
            server.ForgetSessions();
            server.Cut();
            timers.Elapse(1);
        }

        Await(State.Error);
        Assert.Equal(how != "answered unasked", client.PollNextFrame()?.Code == Frame.SessionLost);
    }

    [Fact]
    public void TheLongestFramePassesALongerOneIsRefusedAndABrokenOneCostsTheConnection()
    {
        Connect();
        // The field around the key costs 4 bytes: 1 for the tag and 3 for the length. The payload
        // is then exactly 1,048,563 bytes, and one more character is too many. The echoed reply
        // has the same size, so the limit is tested in both directions.
        var longest = new string('x', 1_048_563 - 4);
        Assert.Throws<ArgumentException>(() => Ask(1, longest + "x"));
        Ask(2, longest);
        Assert.Equal(1_048_563, NextFrame().Payload.Length);

        // A header of zeros gives a length of 0, less than the header's own, so the rest of the
        // stream can't be split into frames. The client has to drop the connection and resume on a
        // new one.
        server.SendRaw(new byte[FrameCodec.FixedLength]);
        timers.Elapse(1);
        Ask(3);

        ExpectReply(3);
        Assert.Equal(2, server.Handshakes.Count);
    }

    [Fact]
    public void AThousandReconnectsLoseNothingAndLeaveNoSocketOpen()
    {
        Connect();
        var socketsBefore = OpenSockets();
        for (var number = 1; number <= 1000; number++)
        {
            server.CutInsideNextFrame();
            Ask(number);
            timers.Elapse(1);
            ExpectReply(number);
        }

        // One handshake for Connect and one for each of the 1000 cuts make 1001. The poll that
        // follows finds no reply delivered twice.
        Assert.Equal((1000, 1001), (Asked().Count(), server.Handshakes.Count));
        Assert.Null(client.PollNextFrame());
        Eventually.True(() => server.OpenConnections == 1);
        if (OperatingSystem.IsLinux())
            Assert.InRange(OpenSockets(), 1, socketsBefore);
    }

    /// <summary>
    /// Linux lists a process's open descriptors as links, and those of sockets point to "socket:"
    /// and a number. Elsewhere the count is 0 and the test skips the comparison.
    /// </summary>
    private static int OpenSockets() => OperatingSystem.IsLinux()
        ? new DirectoryInfo("/proc/self/fd").EnumerateFileSystemInfos().Count(file => file.LinkTarget?.StartsWith("socket:") == true)
        : 0;

    private IEnumerable<string> Asked() => server.Received<GetClientValueRequest>().Select(request => request.Key);

    private void Connect()
    {
        client.Start();
        Await(State.Connected);
    }

    private void Await(State state) => Eventually.True(() => client.GetState() == state, $"the client is in state {state}");

    private void Ask(int number, string? key = null) => client.SendRequest(
        GetClientValueRequest.Descriptor.Index, number, new GetClientValueRequest { Key = key ?? $"{number}" }.ToByteArray());

    /// <summary>
    /// The condition stores the frame that it polled, because polling removes it from the client
    /// and a second poll would return the next one.
    /// </summary>
    private Frame NextFrame()
    {
        Frame? frame = null;
        Eventually.True(() => (frame = client.PollNextFrame()) is not null);
        return frame!;
    }

    private void ExpectReply(int number)
    {
        var frame = NextFrame();
        Assert.Equal(number, frame.RequestNo);
        // Despite its name, GetMessageType gives the decoded message here, which is compared by
        // value.
        Assert.Equal(new GetClientValueReply { Value = $"{number}" }, MessageCodeMap.GetMessageType(frame));
    }
}
