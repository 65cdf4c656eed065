using Google.Protobuf;
using Tidecall.Game.MockServer;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>The built-in server, with other people in the crew.</summary>
public class CrewServer(TestGame game, bool isAlone = false) : MockBehindSocket(game, isAlone)
{
    public const int KindsOfChange = 5;

    private readonly Dictionary<string, int> aboard = MockCrew.Teammates.ToDictionary(mate => mate.Id, _ => 0);
    private int newcomers;

    /// <summary>A battle that goes on has another id for each crew.</summary>
    public bool RenamesBattles { get; set; } = true;

    public IEnumerable<string> Mates => aboard.Select(seat => IdOf(seat.Key));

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

    protected virtual void Tell(IMessage news) => Server.Push(news);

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

    private string IdOf(string seat) => aboard.TryGetValue(seat, out var mate) ? $"{seat}-{mate}" : seat;

    private CharacterBrief Brief(string seat = "") =>
        new() { Id = IdOf(seat), Name = $"Mate {aboard.GetValueOrDefault(seat)}.", ClassType = ClassType.Dps1 };
}
