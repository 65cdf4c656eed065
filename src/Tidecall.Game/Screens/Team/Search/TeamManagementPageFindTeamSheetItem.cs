/*
 * Fills a row with a team's name, power, stage and members, and offers either a join button or a
 * mark that the team is full. Initialize does it all; after it the button takes its activity from
 * the JoinTeam mechanic.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Another team. Its button joins.</summary>
public sealed class TeamManagementPageFindTeamSheetItem : TeamRow
{
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;

    public Label TeamName { get; init; } = null!;

    public Label TeamPower { get; init; } = null!;

    public StageNamePanel StageNamePanel { get; init; } = null!;

    public PoolBasedItemsContainer<TeamMemberSummaryView> CharactersContainer { get; init; } = null!;

    /// <summary>Stands where the button would while the team has no free seat.</summary>
    public SceneObject FullMark { get; init; } = null!;

    public TeamSummary Team { get; private set; } = null!;

    public void Initialize(TeamSummary team)
    {
        Team = team;
        // One answer drives both the mark and the button, so they are never switched on together.
        var hasRoom = TeamService.CanJoinOtherTeam(team);
        FullMark.Active = !hasRoom;
        // The player's own team gets no button even if it has room, so its row can show neither.
        Button.Object.Active = hasRoom && team.Id != TeamService.TeamState.Id;
        Button.Activity.SetActivitySource(mechanics.JoinTeam);
        Button.Activity.SetInactivityTooltip(UntilUnlocked("TeamManagementPage_Tooltip_JoinTeamButtonUnavailable"));
        TeamName.Text = TeamService.GetTeamName(team);
        // An unknown stage id gives null and hides the stage panel.
        StageNamePanel.Initialize(Model.StagesById.GetValueOrDefault(team.StageId));
        CharactersContainer.SetData(team.Characters, (card, member) => card.Initialize(member));
        TeamPower.SetNumber(TeamService.GetTeamPower(team));
    }
}
