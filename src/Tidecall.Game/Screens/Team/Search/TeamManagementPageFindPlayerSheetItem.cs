/*
 * Fills a row with a character's summary, last time online and stage, and decides whether the
 * invite button is shown, active or explained by a tooltip. Initialize sets all of it, and while
 * the row is enabled UpdateButton follows the unlocking of invitations.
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
        // A stage id missing from the model gives null, which hides the stage panel.
        StageNamePanel.Initialize(Model.StagesById.GetValueOrDefault(character.StageId));
        // A hero who is already in the player's team gets no button at all, rather than an
        // inactive one.
        Button.Object.Active = !TeamService.MemberById.ContainsKey(character.Id);
        // The event tells of changes, so the present value has to be applied here.
        UpdateButton(mechanics.InviteToTeam.Value);
    }

    protected override void OnEnabled() => mechanics.InviteToTeam.OnValueChanged += UpdateButton;

    protected override void OnDisabled() => mechanics.InviteToTeam.OnValueChanged -= UpdateButton;

    private void UpdateButton(bool isUnlocked)
    {
        // An invitation always replaces somebody.
        var hasCrewmates = TeamService.GetCharactersToReplace(null).Count > 0;
        Button.Activity.ToggleActivity(isUnlocked && hasCrewmates && TeamService.CanInvite);
        // Once unlocked, a player without crewmates reads the key ending in "InviteAlone"; one
        // with crewmates reads "InviteNotLeader", which matters when CanInvite is false.
        Button.Activity.SetInactivityTooltip(isUnlocked
            ? Because(Localization.GetTranslation($"TeamManagementPage_Tooltip_Invite{(hasCrewmates ? "NotLeader" : "Alone")}"))
            : UntilUnlocked("TeamManagementPage_Tooltip_InviteToTeamButtonUnavailable"));
    }
}
