/*
 * Shows a team member and sets up the kick button, whose click the owning sheet handles.
 * Initialize can run again on the same row with another member, so it switches parts on as well as
 * off. TeamMember keeps the member for the click handler.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A member of the player's team. Its button kicks.</summary>
public sealed class TeamManagementPageMyTeamSheetItem : TeamRow
{
    public CharacterSummaryView CharacterSummaryView { get; init; } = null!;

    public SceneObject ContainerSelf { get; init; } = null!;

    public SceneObject ContainerOther { get; init; } = null!;

    public Label Power { get; init; } = null!;

    public Label TeamMemberStatus { get; init; } = null!;

    public SceneObject LeaderMark { get; init; } = null!;

    public LastOnlineView LastOnlineView { get; init; } = null!;

    public TeamMemberSummary TeamMember { get; private set; } = null!;

    public void Initialize(TeamMemberSummary member)
    {
        TeamMember = member;
        CharacterSummaryView.Initialize(member, reactToEvents: true);
        Power.SetNumber(member.Power(Model));
        ContainerSelf.Active = member.IsPlayerCharacter;
        // The player's own row has neither a kick button nor a last-online time.
        ContainerOther.Active = Button.Object.Active = LastOnlineView.Object.Active = !member.IsPlayerCharacter;
        LastOnlineView.Initialize(member);

        var leads = LeaderMark.Active = TeamService.IsTeamLeader(member);
        TeamMemberStatus.Text =
            Localization.GetTranslation(leads ? "TeamManagementPage_Text_StatusLeader" : "TeamManagementPage_Text_StatusMember");

        Button.Activity.ToggleActivity(TeamService.PlayerCanBeKicked(member));
        // If the player can kick in general, the reason lies with this member and the text names
        // the threshold; otherwise it says that the player is not the leader.
        Button.Activity.SetInactivityTooltip(Because(TeamService.CanKick
            ? Localization.GetTranslation("TeamManagementPage_Tooltip_KickUnavailable", "time", Model.Settings.TeamManagementKickThreshold)
            : Localization.GetTranslation("TeamManagementPage_Tooltip_KickNotLeader")));
    }
}
