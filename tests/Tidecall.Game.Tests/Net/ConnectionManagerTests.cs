using System.Runtime.CompilerServices;
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Net;

public sealed class ConnectionManagerTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly ScriptedServer server = new();
    private readonly ConnectionManager<ServerError> connection = new();
    private readonly List<string> seen = [];

    public ConnectionManagerTests()
    {
        Wait.EveryFrame(connection.Tick);
        server.Hold<GetTeamRequest>();
        connection.Init("test", ScriptedServer.Host, server.Port, encryptedConnection: false);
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

        Assert.Null(Finish(connection.SendRequestAsync<Pong>(new GetTeamRequest())));
        Assert.Equal(["caller crew", "first crew", "second crew"], seen);

        async Task<bool> Ask()
        {
            See("caller", (await connection.SendRequestAsync<GetTeamReply>(new GetTeamRequest()))!);
            return true;
        }

        void See(string who, GetTeamReply reply)
        {
            seen.Add($"{who} {reply.TeamId}");
            reply.TeamId = "changed";
        }
    }

    [Fact]
    public void OneErrorEndsEveryWaitingRequestButNotOneSentBecauseOfIt()
    {
        host.Frames();
        var typed = connection.SendRequestAsync<GetTeamReply>(new GetTeamRequest());
        var untyped = connection.SendRequestAsync(new GetTeamRequest());

        Assert.IsType<Pong>(Finish(FailThenPing()));
        Assert.Null(Finish(typed));
        Assert.IsType<ServerError>(Finish(untyped));

        async Task<IMessage?> FailThenPing()
        {
            await connection.SendRequestAsync(new GetBackpackRequest());
            return await connection.SendRequestAsync(new Ping());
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
        var abandonedWait = connection.WaitFor<Pong>();

        source.Cancel();
        Assert.True(cancelled.IsCanceled && cancelledWait.IsCompletedSuccessfully && !abandoned.IsCompleted);
        connection.Dispose();

        Assert.True(abandoned.IsCompletedSuccessfully && abandonedWait.IsCompletedSuccessfully);
        Assert.Null(Finish(connection.SendRequestAsync(new Ping())));
        Assert.Null(connection.RegisterMsgHandler<Pong>(_ => { }, this));
        Eventually.True(() => server.OpenConnections == 0);
    }

    [Fact]
    public void SlowRequestsAreReportedOnce()
    {
        connection.OnSlowResponse += () => seen.Add("slow");
        connection.SendRequest(new GetTeamRequest());
        host.Run(1);
        connection.SendRequest(new GetTeamRequest());
        host.Run(1.9f);
        Assert.Empty(seen);

        host.Run(10);
        Assert.Single(seen);
    }

    [Fact]
    public void AFrameThatDoesNotDecodeIsReportedAndTheNextOneStillArrives()
    {
        host.Frames();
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

    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference SubscribeForgottenOwner()
    {
        var owner = new object();
        connection.RegisterMsgHandler<Pong>(_ => seen.Add($"{owner}"), owner);
        return new WeakReference(owner);
    }

    private T Finish<T>(Task<T> task)
    {
        host.RunInRealTimeUntil(() => task.IsCompleted, seconds: 10);
        return host.Finish(task);
    }
}
