namespace Tidecall.Game.Meta;

/// <summary>One change of the player's team, as the team-change popup shows it.</summary>
public sealed record TeamChangeData(
    TeamChangeData.Type EventType,
    TeamChangeData.JoinReasonType JoinReason = default,
    ITeamMemberBrief? RemovedPlayer = null,
    ITeamMemberBrief? AddedPlayer = null,
    TeamSummary? NewTeam = null,
    IReadOnlyList<ITeamMemberBrief>? NewPlayers = null)
{
    public enum Type { TeamUpdate, JoinedTeam, NewPlayersJoined }

    public enum JoinReasonType { LeftTeam, Joined, ByInvitation, Kicked }

    public static TeamChangeData TeamUpdate(ITeamMemberBrief? removed, ITeamMemberBrief? added) =>
        new(Type.TeamUpdate, RemovedPlayer: removed, AddedPlayer: added);

    public static TeamChangeData JoinedTeam(TeamSummary team, JoinReasonType reason) => new(Type.JoinedTeam, reason, NewTeam: team);

    /// <summary>Teammates who arrived while the player was away.</summary>
    public static TeamChangeData NewPlayersJoined(IReadOnlyList<ITeamMemberBrief> players) =>
        new(Type.NewPlayersJoined, NewPlayers: players);
}
