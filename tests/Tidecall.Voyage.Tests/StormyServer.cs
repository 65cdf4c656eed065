/*
 * Decides the fate of each request and moves the fake time on. In each frame AwaitCalm advances
 * the timers, ends a clock outage, sends the late replies that are due, and gives a whim its
 * chance once the line is at rest. Handle then sorts what arrives: a wrong session is refused, a
 * due ping becomes a whim, an outage fails its requests, and the rest go to Meet, with or without
 * a trouble. Meet carries a request out through CarryOut, at most once per login. Both sides share
 * time, outage, loggedIn and TroublesLeft.
 */
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;
using Code = Tidecall.Proto.ServerError.Types.Code;
using State = Tidecall.Game.Net.PylonClient.State;

namespace Tidecall.Voyage.Tests;

/// <summary>
/// A game server that has only so many bad moments, and spends them at random on the requests that come and on whims of its own:
/// for a seed always in the same order. The client's timers keep to the fake clock, and each frame waits until the line is at rest.
/// </summary>
public sealed partial class StormyServer : CrewServer
{
    /// <summary>
    /// Scaled by one draw per server, so each seed has its own fixed chance per request, from 0 up
    /// to 0.3.
    /// </summary>
    private const double MostTroubleChance = 0.3;

    /// <summary>
    /// Internal stands twice, which gives it 2 chances in 6.
    /// </summary>
    private static readonly Code[] Refusals =
        [Code.Internal, Code.Internal, Code.InvalidArgument, Code.IllegalOperation, Code.Unauthenticated, Code.ReconnectionRequired];

    private readonly ManualTimers timers;
    private readonly Random random;
    private readonly double troubleChance;
    /// <summary>
    /// These requests are already carried out; only their replies are late.
    /// </summary>
    private readonly List<(double At, IMessage Request, IMessage Reply)> delayed = [];
    /// <summary>
    /// Numbers of the requests carried out since the last login.
    /// </summary>
    private readonly HashSet<int> carriedOut = [];
    /// <summary>
    /// Seconds on the fake clock as of the latest AwaitCalm.
    /// </summary>
    private double time;

    public StormyServer(TestGame game, int seed) : this(game, new ManualTimers(), seed)
    {
    }

    /// <summary>
    /// UseTimers runs as an argument so that the timers are in place before the base constructor
    /// starts.
    /// </summary>
    private StormyServer(TestGame game, ManualTimers timers, int seed) : base(UseTimers(game, timers), isAlone: true)
    {
        (this.timers, random) = (timers, new Random(seed));
        Server.GivesSessions = random.Next(4) > 0;
        troubleChance = MostTroubleChance * random.NextDouble();
    }

    /// <summary>
    /// Falls by one with each trouble or whim. At zero no new ones begin, but a running outage and
    /// late replies still take their course.
    /// </summary>
    public int TroublesLeft { get; set; }

    /// <summary>Nothing bad is to come, and nothing that has happened is still waited for.</summary>
    public bool IsCalm =>
        TroublesLeft == 0 && loggedIn.Length > 0 && time >= outage.End && IsConnected && !Connection!.IsWaiting;

    public bool IsConnected => Connection?.ClientState == State.Connected;

    /// <summary>The names of the requests that wait for their answer.</summary>
    public IEnumerable<string> Held => Server.Held.Select(request => request.Descriptor.Name);

    public List<string> Trail { get; } = [];

    /// <summary>The names of the requests that will never be answered.</summary>
    public List<string> Unanswered { get; } = [];

    /// <summary>When the client logged in.</summary>
    public List<double> Logins { get; } = [];

    /// <summary>The ids of those that can still be claimed.</summary>
    public List<string> OpenGoals { get; } = [];

    /// <summary>
    /// A pause shorter than the HTTP timeout does not count as connecting: the timers advance only
    /// at the start of AwaitCalm, so waiting within the frame could not end it.
    /// </summary>
    protected override bool IsConnecting => base.IsConnecting && !Array.Exists(timers.Armed, pause => pause < PylonClient.HttpTimeout);

    public override void Dispose()
    {
        // The default is shared by the whole process, so these timers would otherwise stay in use
        // after the test.
        NetworkEnvironment.Default = new NetworkEnvironment();
        base.Dispose();
    }

    protected override void AwaitCalm()
    {
        // Advances by the difference only, so time must be updated afterwards: from 12.0 to 12.5 s
        // the timers move by 0.5 s.
        timers.Advance(Clock.Seconds(TimeBase.Real) - time);
        time = Clock.Seconds(TimeBase.Real);
        if (time >= outage.End)
            Server.Http.Outage = null;
        // The copy is needed because the loop removes entries from the list it filters.
        foreach (var late in delayed.Where(late => late.At <= time).ToArray())
        {
            delayed.Remove(late);
            Server.ReplyTo(late.Request, late.Reply);
        }

        base.AwaitCalm();
        CallForWhim();
        // Lets the whim's news and its Pong arrive within the same frame.
        base.AwaitCalm();
    }

    protected override void Handle(IMessage request)
    {
        // Comes before the session check, so that a login always passes it. The login can still
        // meet an outage or a trouble below, and is listed in Logins even then.
        if (request is LoginRequest)
        {
            Logins.Add(time);
            carriedOut.Clear();
            HasLied = false;
            loggedIn = Server.SessionOf(request);
            AwaitWhim();
        }

        // The order matters: a wrong session costs no trouble, and a whim's ping is recognised
        // before an outage or a random trouble can take it.
        if (Server.SessionOf(request) != loggedIn)
            Refuse(request, Code.Unauthenticated);
        else if (request is Ping && isWhimDue && TroublesLeft > 0)
            FollowWhim(request);
        else if (time < outage.End && outage.Service is { } service && Serves(service, request))
            Fail(request);
        else if (TroublesLeft > 0 && random.NextDouble() < troubleChance)
            Trouble(request);
        else
            Meet(request, trouble: -1);
    }

    /// <summary>
    /// Keeps OpenGoals in step with what was really carried out, even if the reply is then lost,
    /// delayed or garbled.
    /// </summary>
    protected override IMessage CarryOut(IMessage request)
    {
        var reply = base.CarryOut(request);
        if (reply is GetGoalsReply drawn)
        {
            OpenGoals.Clear();
            OpenGoals.AddRange(drawn.Goals.Select(goal => goal.Id));
        }

        if (reply is ClaimGoalsReply paid)
            OpenGoals.RemoveAll(id => paid.ClaimedGoals.Any(goal => goal.GoalId == id));
        return reply;
    }

    /// <summary>
    /// A missing connection counts as cut too.
    /// </summary>
    private static void AwaitCut() => Eventually.True(() => Connection?.ClientState != State.Connected);

    private static TestGame UseTimers(TestGame game, ManualTimers timers)
    {
        NetworkEnvironment.Default = new NetworkEnvironment { Timers = timers };
        return game;
    }

    private void Trouble(IMessage request)
    {
        TroublesLeft--;
        // Draws 0 to 14: 0 to 2 refuse, 9 to 11 delay briefly, 12 to 14 garble, and each number
        // from 3 to 8 has a fate of its own.
        Trail.Add($"{time:0.0} s: {request.Descriptor.Name} {Meet(request, random.Next(15))}");
    }

    /// <summary>
    /// A trouble of -1 matches no special case and gives a plain answer. The returned text
    /// completes a line of the Trail.
    /// </summary>
    private string Meet(IMessage request, int trouble)
    {
        if (trouble is 0 or 1 or 2)
        {
            var code = OneOf(Refusals);
            Refuse(request, code);
            return $"is refused: {code}";
        }

        // Both stay unanswered, but only 4 goes on to be carried out.
        if (trouble is 3 or 4)
            Unanswered.Add(request.Descriptor.Name);
        if (trouble == 3)
            return "is ignored";

        // Refused and ignored requests never get here, so the client may send those again;
        // repeating one that was carried out under the same login fails the test.
        var isNew = carriedOut.Add(Server.NumberOf(request));
        Assert.True(isNew, $"{request.Descriptor.Name} is to be carried out twice.\n{string.Join('\n', Trail)}");
        var reply = CarryOut(request);
        switch (trouble)
        {
            case 4:
                return "is carried out and never answered";
            case 5 or 9 or 10 or 11:
                // Trouble 5 waits 2 to 44 s, the others 2 to 10 s. At 20 s a delay of 5 makes the
                // reply due in the first frame at or after 25 s.
                var delay = random.Next(2, trouble == 5 ? 45 : 11);
                delayed.Add((time + delay, request, reply));
                return $"is answered after {delay} s";
            case 6:
                Server.ReplyWithRubbish(request);
                return "is answered with rubbish";
            case 7:
                // Must come before the reply, which is the frame to be cut.
                Server.CutInsideNextFrame();
                Server.ReplyTo(request, reply);
                AwaitCut();
                return "is cut off inside its reply";
            case 8:
                Server.ForgetSessions();
                Server.Cut();
                AwaitCut();
                return "is cut off, and the session forgotten";
            case > 11:
                // Changes the reply itself, so it has to run before the sending and after CarryOut
                // has read the goals.
                var fault = Garble(reply);
                Server.ReplyTo(request, reply);
                return $"is answered with {fault}";
            default:
                Server.ReplyTo(request, reply);
                return "is answered";
        }
    }

    /// <summary>
    /// Names the request, unlike the error that Complain pushes unasked.
    /// </summary>
    private void Refuse(IMessage request, Code code) =>
        Server.ReplyTo(request, new ServerError { ErrorCode = code, RequestName = request.Descriptor.Name });
}
