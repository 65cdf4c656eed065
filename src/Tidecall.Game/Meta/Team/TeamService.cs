/*
 * Keeps a local copy of the active character's team, replaced as a whole by each server reply that
 * is applied. EnsureReady fetches the first copy, then starts a periodic poll and listens for
 * notifications, both of which lead to a fresh request. Screens are told of a new team through a
 * message and read it from the properties here. Searches for teams and characters keep their own
 * result lists and announce changes in the same way. Most members read TeamState directly, so
 * EnsureReady must have succeeded before they are used.
 */
using Google.Protobuf;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The active character's team as the server last reported it, and the rules and texts of the team screens.</summary>
public sealed class TeamService(
    StateServiceContext context, TimeEventService timeEvents, GetSelectedCharacterId getSelectedId, ILocalizationService localization)
    : BaseStateService(context), IDisposable
{
    public const int TeamSize = 4;

    private readonly LatestRun teamSearch = new(), characterSearch = new();
    /// <summary>
    /// Shared by callers of EnsureReady, so that simultaneous calls make one start and register the
    /// handlers once.
    /// </summary>
    private Task<bool>? readiness;
    private TimeEvent? polling;
    private DateTime lastPoll;

    /// <summary>Null until <see cref="EnsureReady"/> has ended.</summary>
    public TeamState TeamState { get; private set; } = null!;

    /// <summary>
    /// Replaced together with TeamState, so a reference kept from earlier goes on showing the old
    /// team.
    /// </summary>
    public IReadOnlyDictionary<string, TeamMemberSummary> MemberById { get; private set; } = new Dictionary<string, TeamMemberSummary>();

    /// <summary>
    /// The member with the leader's id or, if none matches, the first one; null while there is no
    /// team or it is empty.
    /// </summary>
    public TeamMemberSummary? Leader => TeamState?.Leader;

    /// <summary>The player's own character comes first.</summary>
    public IReadOnlyList<TeamMemberSummary> TeamCharacters => TeamState.Characters;

    /// <summary>What happened to the team while the player was away, until it has been shown.</summary>
    public GetTeamUpdateReply? OfflineTeamChanges { get; private set; }

    /// <summary>Null until the first search.</summary>
    public List<TeamSummary>? SuitableTeams { get; private set; }

    /// <summary>Null until the first search.</summary>
    public List<TeamMemberSummary>? SuitableCharacters { get; private set; }

    public TeamMemberSummary? PreferredTeamMemberToKick { get; private set; }

    public bool CanInvite => IsTeamLeader();

    public bool CanKick => IsTeamLeader();

    /// <summary>Ends when the team has arrived and the offline changes have been asked for.</summary>
    /// <returns>False when the server has refused the team. The next call asks anew.</returns>
    public async Task<bool> EnsureReady()
    {
        var start = readiness ??= Start();
        if (await start.Shared(Token))
            return true;
        // Several callers may wait for the same failed start. The first to resume clears it, and
        // the comparison stops a later one from discarding a new attempt that has begun since.
        if (readiness == start)
            readiness = null;
        return false;
    }

    public void Dispose()
    {
        // Still null if the start never got that far, which Unregister accepts.
        timeEvents.Unregister(polling);
        Connection.UnregisterAllHandlers(this);
    }

    /// <summary>Unless told to override it, this keeps the client's stage: the server's runs ahead while a battle is shown.</summary>
    /// <returns>Whether the team has come.</returns>
    public async Task<bool> RequestUpdateTeam(bool overrideCurrentStage)
    {
        // Parsing the reply needs the selected id to tell which member is the player's, so the
        // request waits until there is one.
        if (string.IsNullOrEmpty(getSelectedId()))
            await Wait.While(() => string.IsNullOrEmpty(getSelectedId()), Token);
        if (await RequestInBackground<GetTeamReply>(new GetTeamRequest()) is not { } reply)
            return false;
        Host.Guard(() => Apply(reply, overrideCurrentStage));
        return true;
    }

    public async Task RequestLatestTeamChanges()
    {
        if (await RequestInBackground<GetTeamUpdateReply>(new GetTeamUpdateRequest()) is not { } reply)
            return;
        Logger.LogRelease(LogLevel.Log, "Received team update reply");
        OfflineTeamChanges = reply;
    }

    public async Task ResetLatestTeamChanges()
    {
        // Nothing to reset, so the server is not asked.
        if (OfflineTeamChanges is null)
            return;
        // Cleared before the request, so the news is gone for the screens at once and a second
        // call meanwhile sends nothing.
        OfflineTeamChanges = null;
        await RequestInBackground<ResetTeamUpdateReply>(new ResetTeamUpdateRequest());
    }

    /// <summary>
    /// Changes the local copy alone. Later polls carry this stage over, until an update that
    /// overrides it.
    /// </summary>
    public void SetCurrentStage(StageEntry stage) => TeamState.StageId = stage.Id;

    /// <summary>Given the player's character, its live state stands in for the server's summary of it.</summary>
    public List<TeamMemberSummary> GetTeamMembers(CharacterState? self = null, bool leaderFirst = false)
    {
        IEnumerable<TeamMemberSummary> members = TeamState.Characters;
        if (self is not null)
        {
            var live = CharacterHelper.WrapToTeamMemberSummary(self, TeamState, Model, isBot: false, isOnline: true);
            // The server's entry for the player is dropped before the live one goes in, otherwise
            // the player would be listed twice.
            members = members.Where(member => !member.IsPlayerCharacter).Prepend(live);
        }

        // True sorts above false, so the leader moves to the front and the stable sort leaves the
        // others in order. Without leaderFirst all keys are equal and nothing moves.
        return [.. members.OrderByDescending(member => leaderFirst && member.Id == TeamState.LeaderId)];
    }

    public long GetTeamPower(TeamSummary team) => GetTeamPower(team.Characters);

    public long GetTeamPower(IEnumerable<TeamMemberSummary> characters) => characters.Sum(member => member.Power(Model));

    public string GetTeamName(TeamSummary team) =>
        localization.GetTranslation("TeamManagementPage_Text_TeamName", "name", RichText.Literal(team.Leader?.Name ?? ""));

    public bool IsTeamLeader() => Leader is { } leader && leader.Id == getSelectedId();

    public bool IsTeamLeader(ITeamMemberBrief member) => member.Id == Leader?.Id;

    /// <summary>
    /// The time away must exceed the threshold; a member away for exactly that long cannot be
    /// kicked yet.
    /// </summary>
    public bool PlayerCanBeKicked(TeamMemberSummary member) =>
        IsTeamLeader() && ServerTime - member.LastOnlineTime > Model.Settings.TeamManagementKickThreshold;

    /// <summary>
    /// Three members leave room for one more, four do not.
    /// </summary>
    public bool CanJoinOtherTeam(TeamSummary team) => team.Characters.Count < TeamSize;

    public bool IsLastOnlineActive(TeamMemberSummary member) => member.IsOnline;

    public string GetLastOnlineText(TeamMemberSummary member)
    {
        if (member.IsOnline)
            return localization.GetTranslation("TeamManagementPage_Text_MemberOnline");
        // The checks below run from the shortest absence to the longest, so their order matters:
        // an absence of under a minute would also pass the recently-active test.
        var (away, inactive) = (ServerTime - member.LastOnlineTime, Model.Settings.TeamManagementInactiveThreshold);
        if (away < TimeSpan.FromMinutes(1))
            return localization.GetTranslation("TeamManagementPage_Text_MemberJustActive");
        if (away <= Model.Settings.TeamManagementRecentlyActiveThreshold)
            return localization.GetTranslation("TeamManagementPage_Text_MemberRecentlyActive", "time", away);
        // Long absences show the threshold instead of the real time: with a threshold of 7 days,
        // someone away for 10 is described with 7.
        return away >= inactive
            ? localization.GetTranslation("TeamManagementPage_Text_MemberInactive", "time", inactive)
            : localization.GetTranslation("TeamManagementPage_Text_MemberLastOnline", "time", away);
    }

    public async Task<List<TeamSummary>> RequestSuitableTeams(CancellationToken token, string? id = null, bool refresh = false)
    {
        using var run = teamSearch.Start(token);
        // The fallback to an empty list belongs to the id branch alone. An id without a match
        // therefore gives an empty result, while refused suggestions give null and are handled
        // below.
        var found = string.IsNullOrEmpty(id)
            ? await Search<FindSuitableTeamsReply, Proto.TeamSummary>(
                new FindSuitableTeamsRequest { Refresh = refresh }, reply => reply.TeamSummaries, run.Token)
            : await Search<GetTeamByIdReply, Proto.TeamSummary>(
                new GetTeamByIdRequest { Id = id }, reply => [reply.TeamSummary], run.Token) ?? [];
        // Refused suggestions keep the earlier list and publish nothing. Without an earlier list
        // an empty one is stored, which also marks that a search has been made.
        if (found is null && SuitableTeams is not null)
            return SuitableTeams;

        SuitableTeams = [.. (found ?? []).Select(team => team.Parse(getSelectedId, Model))];
        MessageHub.PublishMessage(new Message.State.SuitableTeamsChange());
        return SuitableTeams;
    }

    public async Task<List<TeamMemberSummary>> RequestSuitableCharacters(CancellationToken token, string? id = null, bool refresh = false)
    {
        using var run = characterSearch.Start(token);
        // Works as the team search does: an unmatched id empties the list, refused suggestions
        // leave it as it was.
        var found = string.IsNullOrEmpty(id)
            ? await Search<FindCharactersReply, Proto.CharacterSummary>(
                new FindCharactersRequest { Refresh = refresh }, reply => reply.CharacterSummaries, run.Token)
            : await Search<GetCharacterByIdReply, Proto.CharacterSummary>(
                new GetCharacterByIdRequest { Id = id }, reply => [reply.CharacterSummary], run.Token) ?? [];
        if (found is null && SuitableCharacters is not null)
            return SuitableCharacters;

        SuitableCharacters = [.. (found ?? []).Select(member => member.Parse(getSelectedId, Model))];
        MessageHub.PublishMessage(new Message.State.SuitableCharactersChange());
        return SuitableCharacters;
    }

    /// <summary>Unless there are none, or the player is searching himself.</summary>
    public void RefreshSuitableTeams(CancellationToken token)
    {
        // A null count fails the comparison, so nothing is sent before the first search. The
        // request carries no id, so results of a search by id give way to suggestions.
        if (SuitableTeams?.Count > 0 && !teamSearch.IsActive)
            RequestSuitableTeams(token).Forget();
    }

    /// <inheritdoc cref="RefreshSuitableTeams"/>
    public void RefreshSuitableCharacters(CancellationToken token)
    {
        if (SuitableCharacters?.Count > 0 && !characterSearch.IsActive)
            RequestSuitableCharacters(token).Forget();
    }

    /// <summary>The teammates: the preferred one first, then those away for longest.</summary>
    public List<TeamMemberSummary> GetCharactersToReplace(TeamMemberSummary? preferredMemberToKick) =>
    [
        .. TeamState.Characters
            .Where(member => member.Id != getSelectedId())
            .OrderByDescending(member => member.Id == preferredMemberToKick?.Id)
            .ThenBy(member => member.LastOnlineTime),
    ];

    public void SetPreferredCharacterToKick(TeamMemberSummary? member) => PreferredTeamMemberToKick = member;

    /// <summary>Null when refused: then an id has no match, and the suggestions stay as they were.</summary>
    private async Task<IEnumerable<T>?> Search<TReply, T>(IMessage request, Func<TReply, IEnumerable<T?>> results, CancellationToken token)
        where TReply : class, IMessage =>
        await Connection.SendRequestAsync<TReply>(request, token) is { } reply ? results(reply).OfType<T>() : null;

    private async Task<bool> Start()
    {
        if (await Request<GetTeamReply>(new GetTeamRequest()) is { } reply)
            Host.Guard(() => Apply(reply, overrideCurrentStage: true));
        // Tests the state and not the reply: a team that came earlier through RequestUpdateTeam is
        // enough, even if this request was refused.
        if (TeamState is null)
            return false;

        // Registered after the last point of failure, so a refused start leaves nothing behind and
        // can be repeated.
        polling = new TimeEvent(Model.Settings.TeamStatusRefreshPeriod, this);
        timeEvents.Register(polling, _ => Poll());
        // The notification's content is not used; it just prompts a request for the whole team.
        Connection.RegisterMsgHandler<ChangedOnlineStatusNotification>(_ => Refresh(), this);
        Connection.RegisterMsgHandler<ChangedGearNotification>(_ => Refresh(), this);
        await AwaitBriefly(RequestLatestTeamChanges());
        return true;
    }

    // After a long absence the event catches up one period a frame; one request is enough for all of them.
    private void Poll()
    {
        // With a period of 60 seconds, calls less than 30 seconds after the last poll are dropped.
        // The absolute difference lets polling go on when the clock has been set far back, where a
        // negative one would block it.
        if ((ServerTime - lastPoll).Duration() < Model.Settings.TeamStatusRefreshPeriod / 2)
            return;
        lastPoll = ServerTime;
        Refresh();
    }

    private void Refresh() => RequestUpdateTeam(overrideCurrentStage: false).Forget();

    private void Apply(GetTeamReply reply, bool overrideCurrentStage)
    {
        Logger.LogRelease(LogLevel.Log, $"Received team info for teamId={reply.TeamId}");
        var team = reply.Parse(getSelectedId, Model);
        // The first team takes the server's stage in any case, as there is no local one to keep.
        if (!overrideCurrentStage && TeamState is not null)
            team.StageId = TeamState.StageId;
        (MemberById, TeamState) = (team.Characters.ToDictionary(member => member.Id), team);
        // Sent after both properties have changed, so receivers read the new team and a matching
        // lookup.
        MessageHub.PublishMessage(new Message.State.TeamStatusChanged());
    }
}
