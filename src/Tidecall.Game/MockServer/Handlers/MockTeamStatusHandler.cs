/*
 * Serves team lookups, searches and changes of membership from the voyage's team and the
 * configuration. One method makes the strangers, and the searches, the lookups by id and the news
 * of teammates all draw on it. Joining, leaving and replacing are only acknowledged, so a later
 * GetTeamRequest still reports the voyage's team. The keys are read when a request is answered,
 * which is after the connection's delay, so they must still be held then.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>
/// The player's team never changes, and every stranger is a copy of the active character. The left Control and Alt keys,
/// held down, bring the refusals and the news that otherwise only other players cause.
/// </summary>
public sealed class MockTeamStatusHandler : MockRequestHandler,
    IMockRequestHandler<GetTeamRequest>, IMockRequestHandler<GetTeamByIdRequest>, IMockRequestHandler<FindSuitableTeamsRequest>,
    IMockRequestHandler<FindCharactersRequest>, IMockRequestHandler<GetCharacterByIdRequest>, IMockRequestHandler<JoinTeamRequest>,
    IMockRequestHandler<LeaveTeamRequest>, IMockRequestHandler<ReplaceTeammateRequest>,
    IMockRequestHandler<GetTeamUpdateRequest>, IMockRequestHandler<ResetTeamUpdateRequest>
{
    /// <summary>
    /// Sets both the size of an invented team, its leader not counted, and the number of newcomers
    /// in one update.
    /// </summary>
    private const int Teammates = 3;

    public IMessage Handle(GetTeamRequest request)
    {
        Server.UpdateCharactersSummary(Player, Model);
        var team = Voyage.TeamState;
        // The first character of the list is reported as the leader, so the list must not be
        // empty.
        return new GetTeamReply
        {
            TeamId = team.Id,
            StageId = team.StageId,
            LeaderId = team.Characters[0].Id,
            CreationTime = TimeUtils.FromUtcTimeMs(team.CreationDate),
            Characters = { team.Characters.Select(member => member.Convert(Model)) },
        };
    }

    /// <summary>
    /// Only the id is kept from the request. Asking twice for one id brings a newly rolled stage
    /// and new teammates each time.
    /// </summary>
    public IMessage Handle(GetTeamByIdRequest request) => new GetTeamByIdReply { TeamSummary = StrangeTeam(request.Id) };

    public IMessage Handle(FindSuitableTeamsRequest request) => new FindSuitableTeamsReply
    {
        TeamSummaries = { Enumerable.Range(0, Model.Settings.TeamSearchResultsSize).Select(_ => StrangeTeam(MockIds.New())) },
    };

    public IMessage Handle(FindCharactersRequest request) =>
        new FindCharactersReply { CharacterSummaries = { Strangers(Model.Settings.TeamFindCharactersResultSize) } };

    /// <summary>
    /// The id asked for is not looked at, and the character that comes back carries a new one.
    /// </summary>
    public IMessage Handle(GetCharacterByIdRequest request) => new GetCharacterByIdReply { CharacterSummary = Stranger().Convert(Model) };

    public IMessage Handle(JoinTeamRequest request) =>
        Input.IsHeld(Key.LeftControl) ? new ServerError { ErrorCode = ServerError.Types.Code.TeamNoLongerAvailable } : new JoinTeamReply();

    public IMessage Handle(LeaveTeamRequest request) => new LeaveTeamReply();

    public IMessage Handle(ReplaceTeammateRequest request) => Input.IsHeld(Key.LeftControl)
        ? new ServerError { ErrorCode = ServerError.Types.Code.CharacterAlreadyInTeam }
        : new ReplaceTeammateReply();

    public IMessage Handle(GetTeamUpdateRequest request)
    {
        // Control wins over Alt: with both held, the reply says that the player joined another
        // team and lists no newcomers. With neither held, it has no news at all.
        var reply = new GetTeamUpdateReply { JoinedAnotherTeam = Input.IsHeld(Key.LeftControl) };
        if (!reply.JoinedAnotherTeam && Input.IsHeld(Key.LeftAlt))
            reply.NewTeammates.AddRange(Enumerable.Range(0, Teammates).Select(_ => Stranger().ConvertToBrief(Model)));
        return reply;
    }

    public IMessage Handle(ResetTeamUpdateRequest request) => new ResetTeamUpdateReply();

    private TeamMemberSummary Stranger()
    {
        var stranger = CharacterHelper.WrapToTeamMemberSummary(
            Character, Voyage.TeamState, Model, isBot: false, isOnline: Rng.Value < 0.5f);
        // A new id for each call keeps the strangers within one reply apart, since they are all
        // made from the same character.
        stranger.Id = MockIds.New();
        return stranger;
    }

    /// <summary>
    /// Lazy: the strangers are rolled while the reply's collection takes them in, and enumerating
    /// the result again would roll others.
    /// </summary>
    private IEnumerable<Proto.CharacterSummary> Strangers(int count) => Enumerable.Range(0, count).Select(_ => Stranger().Convert(Model));

    /// <summary>
    /// The leader has the active character's id while the teammates get new ones, so the leader is
    /// not found among the listed teammates.
    /// </summary>
    private Proto.TeamSummary StrangeTeam(string id) =>
        new() { Id = id, LeaderId = Character.Id, StageId = Model.GetAll<StageEntry>().Random().Id, Teammates = { Strangers(Teammates) } };
}
