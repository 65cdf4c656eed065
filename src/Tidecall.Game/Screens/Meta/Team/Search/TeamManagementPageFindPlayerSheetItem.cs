/*
 * Fills one row with a hero who may be invited, and decides whether the invite button is there and
 * can be pressed. Initialize hands the summary to the views, sets the button's visibility and
 * calls UpdateButton. While the row is enabled, UpdateButton also runs when the invite mechanic's
 * value changes.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A hero of another team. Its button invites.</summary>
public sealed class TeamManagementPageFindPlayerSheetItem : TeamRow
{
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;

    public TeamMemberSummaryView SummaryView { get; init; } = null!;

    public LastOnlineView LastOnlineView { get; init; } = null!;

    public StageNamePanel StageNamePanel { get; init; } = null!;

    public TeamMemberSummary TeamMember { get; private set; } = null!;

    public void Initialize(TeamMemberSummary character)
    {
        TeamMember = character;
        SummaryView.Initialize(character);
        LastOnlineView.Initialize(character);
        // A stage id that isn't in the table doesn't throw here; the panel gets the default value.
        StageNamePanel.Initialize(Model.StagesById.GetValueOrDefault(character.StageId));

        // An invitation always replaces somebody.
        Button.Object.Active = !TeamService.MemberById.ContainsKey(character.Id) && TeamService.GetCharactersToReplace(null).Count > 0;
        // Called directly, because the event reports only later changes.
        UpdateButton(mechanics.InviteToTeam.Value);
    }

    protected override void OnEnabled() => mechanics.InviteToTeam.OnValueChanged += UpdateButton;

    protected override void OnDisabled() => mechanics.InviteToTeam.OnValueChanged -= UpdateButton;

    private void UpdateButton(bool isUnlocked)
    {
        Button.Activity.ToggleActivity(isUnlocked && TeamService.CanInvite);
        // The lock is explained first; the text about not being the leader appears only once
        // inviting is unlocked.
        Button.Activity.SetInactivityTooltip(isUnlocked
            ? Because(Localization.GetTranslation("TeamManagementPage_Tooltip_InviteNotLeader"))
            : UntilUnlocked("TeamManagementPage_Tooltip_InviteToTeamButtonUnavailable"));
    }
}
