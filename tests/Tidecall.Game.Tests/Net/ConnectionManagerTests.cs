/*
 * Checks how ConnectionManager passes replies, pushes, errors and lost connections on to callers
 * and subscribers, with a ScriptedServer at the other end. The constructor connects and completes
 * one Ping, so a test starts on a working connection whose request number 1 is spent. Two clocks
 * matter: the host's frames drive Tick and the waiting times of requests, while ManualTimers holds
 * the network timers, such as the pause before a reconnect. GetTeamRequest and LeaveTeamRequest
 * are held by the server, so they stay open until a test replies, cuts the line or lets time pass.
 */
using System.Runtime.CompilerServices;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Net;

public sealed class ConnectionManagerTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly ManualTimers timers = new();
    /// <summary>
    /// Without sessions a cut connection can't be resumed, which the "cut" case below depends on.
    /// </summary>
    private readonly ScriptedServer server = new() { GivesSessions = false };
    private readonly ConnectionManager<ServerError> connection;
    /// <summary>
    /// Callbacks append to this list in the order in which they run, so comparing it checks order
    /// as well as content.
    /// </summary>
    private readonly List<string> seen = [];

    public ConnectionManagerTests()
    {
        connection = new ConnectionManager<ServerError> { Environment = new() { Timers = timers } };
        // Messages are delivered from Tick, so nothing reaches a caller or handler unless the host
        // runs frames.
        Wait.EveryFrame(connection.Tick);
        server.Hold<GetTeamRequest>();
        server.Hold<LeaveTeamRequest>();
        connection.Init("test", ScriptedServer.Host, server.Port, encryptedConnection: false);
        // This Ping takes request number 1. The tests that forge a reply count on it when they
        // name request 2 or 4.
        Finish(connection.SendRequestAsync(new Ping()));
    }

    public void Dispose()
    {
        connection.Dispose();
        host.Dispose();
        server.Dispose();
    }

    [Fact]
    public void TheCallerIsResumedBeforeTheSubscribersAndEachHasItsOwnMessage()
    {
        server.Answer<GetTeamRequest>(new GetTeamReply { TeamId = "crew" });
        connection.RegisterMsgHandler<GetTeamReply>(reply => See("first", reply), this);
        connection.RegisterMsgHandler<GetTeamReply>(reply => See("second", reply), this);
        host.Frames();
        Finish(Ask());
        connection.UnregisterAllHandlers(this);

        // The reply is a GetTeamReply and not the Pong asked for, so the caller gets null. With
        // the handlers gone, it adds nothing to the list either.
        Assert.Null(Finish(connection.SendRequestAsync<Pong>(new GetTeamRequest())));
        Assert.Equal(["caller crew", "first crew", "second crew"], seen);

        async Task<bool> Ask()
        {
            See("caller", (await connection.SendRequestAsync<GetTeamReply>(new GetTeamRequest()))!);
            return true;
        }

        // Overwriting TeamId after noting it exposes a shared message: if two receivers got the
        // same object, the later one would note "changed" instead of "crew".
        void See(string who, GetTeamReply reply)
        {
            seen.Add($"{who} {reply.TeamId}");
            reply.TeamId = "changed";
        }
    }

    [Fact]
    public void AnErrorEndsTheRequestThatItAnswersOrNamesAndNoOther()
    {
        host.Frames();
        var askers = new List<Asker>();
        // The asker tells on whose behalf the failed request was sent: Player for
        // SendRequestAsync, Game for SendInBackgroundAsync, and Nobody for an error that belongs
        // to no request.
        connection.OnMessageReceived += (message, asker) => askers.AddRange(message is ServerError ? [asker] : []);
        var held = connection.SendRequestAsync(new GetTeamRequest());
        Assert.IsType<ServerError>(Finish(connection.SendRequestAsync(new GetBackpackRequest())));
        Assert.Null(Finish(connection.SendInBackgroundAsync<GetBackpackReply>(new GetBackpackRequest())));

        // This error answers no request number and names no request, so the held one must survive
        // it. The next error names GetTeamRequest and ends it.
        server.Push(new ServerError());
        host.RunInRealTimeUntil(() => askers.Count == 3);
        Assert.False(held.IsCompleted);
        server.Push(new ServerError { RequestName = "GetTeamRequest" });
        Assert.IsType<ServerError>(Finish(held));
        Assert.Equal([Asker.Player, Asker.Game, Asker.Nobody, Asker.Player], askers);

        // The reply comes after its request has already ended with an error. The Ping shows that
        // such a latecomer does the connection no harm.
        server.Reply<GetTeamRequest>(new GetTeamReply());
        Assert.IsType<Pong>(Finish(connection.SendRequestAsync(new Ping())));
    }

    [Fact]
    public void WhatTheServerSaysBeforeItHangsUpForGoodIsHeardBeforeTheEnd()
    {
        host.Frames();
        var held = connection.SendRequestAsync(new GetTeamRequest());
        Eventually.True(() => server.HeldRequests > 0);
        connection.OnStateChange += (_, state) => seen.Add($"{state}");
        connection.RegisterMsgHandler<KickedFromTeamNotification>(_ => seen.Add("word"), this);
        // Forty pushes are more than the 32 that the flood test below allows in one frame, so some
        // are still queued when the connection ends. They must all be heard before the Error state
        // is announced.
        for (var i = 0; i < 40; i++)
            server.Push(new KickedFromTeamNotification());
        server.Reply<GetTeamRequest>(new GetTeamReply());
        Eventually.True(() => connection.RequestsUnderWay == 0);
        // A 400 answer to the reconnect ends the session for good instead of costing one attempt.
        // It has to be in place before the cut, and Elapse(1) then fires the pause that precedes
        // the reconnect.
        server.HandshakeAnswer = "HTTP/1.1 400 Bad Request\r\n\r\n";
        server.Cut();
        timers.Elapse(1);
        Eventually.True(() => connection.ClientState == PylonClient.State.Error);

        Assert.IsType<GetTeamReply>(Finish(held));
        host.Frames(2);
        Assert.Equal([.. Enumerable.Repeat("word", 40), "Error"], seen);
    }

    [Theory]
    [InlineData("silence", "LeaveTeamRequest has no reply.")]
    [InlineData("rubbish", "LeaveTeamRequest has a reply that can't be read.")]
    [InlineData("cut", "LeaveTeamRequest was cut off, and the server has no session to resume.")]
    public void WhatStaysUnansweredIsLoggedAndCostsTheSessionOnlyIfThePlayerWaitsForIt(string trouble, string line)
    {
        host.Frames();
        var background = connection.SendInBackgroundAsync<LeaveTeamReply>(new LeaveTeamRequest());
        // Numbers count up from the constructor's Ping: the background request is 2, the Ping
        // after it 3 and the awaited request 4.
        MakeTrouble(request: 2);
        Assert.Null(Finish(background));
        Assert.IsType<Pong>(Finish(connection.SendRequestAsync(new Ping())));

        connection.OnStateChange += (_, state) => seen.Add($"{state}");
        var awaited = connection.SendRequestAsync(new LeaveTeamRequest());
        MakeTrouble(request: 4);
        Assert.Null(Finish(awaited));
        // The same trouble that a background request survives ends the session when the player
        // awaits the reply. Later requests then return null at once instead of reconnecting.
        Assert.Equal("Error", seen[^1]);
        Assert.Null(Finish(connection.SendRequestAsync(new Ping())));
        Assert.Equal([line, line], Warnings());

        // Waiting until the server holds the request makes sure that it was sent. A cut before
        // that would leave it queued for the next connection rather than unanswered.
        void MakeTrouble(int request)
        {
            Eventually.True(() => server.HeldRequests > 0);
            if (trouble == "silence")
                host.Run(61, step: 0.5f);
            else if (trouble == "rubbish")
                SendRubbish(request);
            else
                CutAndReconnect();
        }

        void CutAndReconnect()
        {
            server.Cut();
            timers.Elapse(1);
        }

        IEnumerable<string> Warnings() => host.Log.Where(entry => entry.Kind == LogKind.Warning).Select(entry => entry.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AQuestionWithoutAReadableReplyCountsAsRefused(bool isSilent)
    {
        // Unlike LeaveTeamRequest above, an unanswered GetTeamRequest leaves the session alive.
        // The caller gets a ServerError that bears the request's name, subscribers hear the same
        // error once, and the next Ping still works.
        var errors = new List<ServerError>();
        connection.RegisterMsgHandler<ServerError>(errors.Add, this);
        var question = connection.SendRequestAsync(new GetTeamRequest());
        Eventually.True(() => server.HeldRequests > 0);
        if (isSilent)
            host.Run(61, step: 0.5f);
        else
            SendRubbish(request: 2);

        Assert.IsType<ServerError>(Finish(question));
        Assert.Equal("GetTeamRequest", Assert.Single(errors).RequestName);
        Assert.IsType<Pong>(Finish(connection.SendRequestAsync(new Ping())));
    }

    /// <summary>
    /// The first case limits the number of messages in a frame, here 32. In the second a handler
    /// sleeps for 10 ms, which uses up the frame's time, so one message a frame is the most
    /// allowed.
    /// </summary>
    [Theory]
    [InlineData(5000, 0, 32)]
    [InlineData(20, 10, 1)]
    public void AFloodOfPushesIsSpreadOverManyFrames(int count, int milliseconds, int mostAllowed)
    {
        var (pushes, mostInAFrame, inThisFrame) = (0, 0, 0);
        connection.RegisterMsgHandler<KickedFromTeamNotification>(Receive, this);
        // After a step the count is folded into the maximum and reset to zero. The right side of
        // the tuple is evaluated first, so the maximum still sees the old count.
        host.Stepped += () => (mostInAFrame, inThisFrame) = (Math.Max(mostInAFrame, inThisFrame), 0);
        for (var i = 0; i < count; i++)
            server.Push(new KickedFromTeamNotification());
        host.RunInRealTimeUntil(() => pushes == count);
        Assert.InRange(mostInAFrame, 1, mostAllowed);

        void Receive(KickedFromTeamNotification push)
        {
            (pushes, inThisFrame) = (pushes + 1, inThisFrame + 1);
            Thread.Sleep(milliseconds);
        }
    }

    [Fact]
    public void CancellingAndDisposingEndWaitsAtOnce()
    {
        host.Frames();
        using var source = new CancellationTokenSource();
        var cancelled = connection.SendRequestAsync(new GetTeamRequest(), source.Token);
        var cancelledWait = connection.WaitFor<Pong>(source.Token);
        var abandoned = connection.SendRequestAsync(new GetTeamRequest());
        var background = connection.SendInBackgroundAsync<GetTeamReply>(new GetTeamRequest());
        var abandonedWait = connection.WaitFor<Pong>();

        source.Cancel();
        // No frame runs between Cancel and this check, so the waits must end inside the call. A
        // cancelled request ends as cancelled, while a cancelled WaitFor completes normally.
        Assert.True(cancelled.IsCanceled && cancelledWait.IsCompletedSuccessfully && !abandoned.IsCompleted);
        connection.Dispose();

        // Disposing completes what the player awaits normally, but cancels background requests.
        Assert.True(abandoned.IsCompletedSuccessfully && abandonedWait.IsCompletedSuccessfully && background.IsCanceled);
        Assert.Null(Finish(connection.SendRequestAsync(new Ping())));
        Assert.Null(connection.RegisterMsgHandler<Pong>(_ => { }, this));
        Eventually.True(() => server.OpenConnections == 0);
    }

    [Fact]
    public void RequestsThatThePlayerAwaitsTooLongAreReportedOnce()
    {
        // Time counts from the oldest request that is awaited for the player. The fire-and-forget
        // and background requests at 0 don't count, so at 4 + 1 + 1.9 = 6.9 the oldest has waited
        // 2.9 and nothing is reported. By 16.9 both are late, yet the event has come once.
        connection.OnSlowResponse += () => seen.Add("slow");
        connection.SendRequest(new GetTeamRequest());
        _ = connection.SendInBackgroundAsync<GetTeamReply>(new GetTeamRequest());
        host.Run(4);
        _ = connection.SendRequestAsync(new GetTeamRequest());
        host.Run(1);
        _ = connection.SendRequestAsync(new GetTeamRequest());
        host.Run(1.9f);
        Assert.Empty(seen);
        Assert.False(connection.IsSlow);

        host.Run(10);
        Assert.Single(seen);
        Assert.True(connection.IsSlow);
    }

    [Fact]
    public void AFrameThatDoesNotDecodeIsReportedAndTheNextOneStillArrives()
    {
        host.Frames();
        // The payload announces a field of 127 bytes and then ends, so parsing fails. The second
        // frame has a code that belongs to no message. Both must be reported without stopping the
        // Pong behind them.
        server.SendRaw(FrameCodec.Encode(new Frame(GetTeamReply.Descriptor.Index, 0, 0, [0x0A, 0x7F])));
        server.SendRaw(FrameCodec.Encode(new Frame(4000, 0, 0, [])));

        Assert.NotNull(Finish(connection.SendNotificationAsync<Pong>(new Ping())));
        Assert.Equal(2, host.Problems.Count());
    }

    [Fact]
    public void ASubscriptionDoesNotKeepItsOwnerAlive()
    {
        var owner = SubscribeForgottenOwner();
        GC.Collect();
        host.Frames();
        Finish(connection.SendRequestAsync(new Ping()));

        Assert.False(owner.IsAlive);
        Assert.Empty(seen);
    }

    /// <summary>
    /// Inlining could keep the local owner reachable from the test's own stack frame during
    /// GC.Collect. The handler captures the owner too, so the connection must not hold the handler
    /// strongly either.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference SubscribeForgottenOwner()
    {
        var owner = new object();
        connection.RegisterMsgHandler<Pong>(_ => seen.Add($"{owner}"), owner);
        return new WeakReference(owner);
    }

    /// <summary>
    /// Sends an unreadable payload under the number of an open request, so it counts as that
    /// request's reply.
    /// </summary>
    private void SendRubbish(int request) =>
        server.SendRaw(FrameCodec.Encode(new Frame(GetTeamReply.Descriptor.Index, 0, request, [0x0A, 0x7F])));

    /// <summary>
    /// Runs frames until the task ends, because its completion may depend on Tick, and then lets
    /// the host hand out the result.
    /// </summary>
    private T Finish<T>(Task<T> task)
    {
        host.RunInRealTimeUntil(() => task.IsCompleted, seconds: 10);
        return host.Finish(task);
    }
}
