using Google.Protobuf;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>
/// The built-in server, with other people in the crew. What comes from other threads has its fixed place between two phases of a frame, so
/// that a day repeats itself exactly.
/// </summary>
public class CrewServer : MockBehindSocket
{
    public const int KindsOfChange = 5;

    private readonly Dictionary<string, int> aboard = MockCrew.Teammates.ToDictionary(mate => mate.Id, _ => 0);
    private readonly int idleWorkers;
    private int newcomers;

    public CrewServer(TestGame game, bool isAlone = false) : base(game, isAlone)
    {
        // The test itself runs on one, and the report on the last test may still be under way.
        idleWorkers = Enumerable.Range(0, 20).Min(_ =>
        {
            Thread.Sleep(1);
            return BusyWorkers;
        });
        Server.Answer<Ping>(ping => Server.Otherwise(ping));
        game.WorkClock = new ManualTimers();
        Enum.GetValues<Phase>().ForEach(phase => game.On(phase, AwaitWorkers));
    }

    /// <summary>A battle that goes on has another id for each crew.</summary>
    public bool RenamesBattles { get; set; } = true;

    public IEnumerable<string> Mates => aboard.Select(seat => IdOf(seat.Key));

    protected static ConnectionManager<ServerError>? Connection =>
        Env.Di.TryResolve<IConnectionManager>() as ConnectionManager<ServerError>;

    protected virtual bool IsConnecting => Connection?.ClientState == PylonClient.State.Connecting;

    private static int BusyWorkers
    {
        get
        {
            // Whoever has ended meanwhile may have given work to another.
            var (before, waiting) = (ThreadPool.CompletedWorkItemCount, ThreadPool.PendingWorkItemCount);
            ThreadPool.GetMaxThreads(out var all, out _);
            ThreadPool.GetAvailableThreads(out var free, out _);
            return all - free + (int)(waiting + ThreadPool.CompletedWorkItemCount - before);
        }
    }

    /// <summary>Returns what the player is to read.</summary>
    /// <param name="kind">The first two bring a whole new crew.</param>
    public string ChangeCrew(int kind)
    {
        var isNewCrew = kind < 2;
        var (left, joined) = (Brief(), Brief());
        foreach (var seat in aboard.Keys.Take(isNewCrew ? 3 : 1).ToArray())
        {
            left = Brief(seat);
            aboard[seat] = ++newcomers;
            joined = Brief(seat);
        }

        Tell(kind switch
        {
            0 => new AddedToTeamNotification(),
            1 => new KickedFromTeamNotification(),
            2 => new TeammateReplacedNotification { ReplacedTeammate = left, NewTeammate = joined },
            3 => new LeftTeamNotification { LeftTeammate = left, NewTeammate = joined },
            _ => (IMessage)new JoinedTeamNotification { ReplacedTeammate = left, NewTeammate = joined },
        });
        return kind switch { 0 => "asked for you by name", 1 => "sailed on without you", _ => joined.Name };
    }

    /// <summary>Between two frames. The answer to a ping comes behind the news, so it has arrived when the line is at rest.</summary>
    public virtual void Tell(IMessage news)
    {
        Server.Push(news);
        Connection!.SendRequest(new Ping());
        Serve();
    }

    protected override void AwaitCalm() => Eventually.True(
        () => !IsConnecting && !(Connection?.RequestsUnderWay > Server.HeldRequests) && AreWorkersAtRest());

    protected override IMessage CarryOut(IMessage request)
    {
        var reply = base.CarryOut(request);
        foreach (var member in (reply as GetTeamReply)?.Characters ?? [])
            (member.Name, member.Id) = (aboard.ContainsKey(member.Id) ? $"Mate {aboard[member.Id]}." : member.Name, IdOf(member.Id));
        if (reply is GetCurrentBattleReply battle)
        {
            battle.Id += RenamesBattles ? newcomers : "";
            battle.TeamEntities.ForEach(member => member.Id = IdOf(member.Id));
        }

        return reply;
    }

    private void AwaitWorkers()
    {
        if (!AreWorkersAtRest())
            Eventually.True(AreWorkersAtRest);
    }

    private bool AreWorkersAtRest() => BusyWorkers <= idleWorkers && Http.RequestsUnderWay <= Server.Http.Held;

    private string IdOf(string seat) => aboard.TryGetValue(seat, out var mate) ? $"{seat}-{mate}" : seat;

    private CharacterBrief Brief(string seat = "") =>
        new() { Id = IdOf(seat), Name = $"Mate {aboard.GetValueOrDefault(seat)}.", ClassType = ClassType.Dps1 };
}
