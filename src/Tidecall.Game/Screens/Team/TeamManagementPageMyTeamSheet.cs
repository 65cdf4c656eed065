/*
 * Lists the members and lets the player kick one, leave the team or copy the ids. The base class
 * calls Fill on each refresh and HandleRowButton on a click in a row. The kick and leave questions
 * both go through Ask, and the value of the chosen answer comes back to HandleAnswer, where its
 * type decides what happens.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The player's own team, leader first.</summary>
public sealed class TeamManagementPageMyTeamSheet()
    : TeamSheet<TeamManagementPageMyTeamSheetItem>(UiElementId.MyTeamFirstMemberOutline, UiElementId.MyTeamFirstMemberKickButton),
        IMessageReceiver<Message.State.CharacterStateStatsChanged>
{
    [Inject] private readonly CharacterService characters = null!;

    public enum LeaveButtonChoice { Join, Create }

    public Label TeamName { get; init; } = null!;

    public Label TeamId { get; init; } = null!;

    public Label CharacterId { get; init; } = null!;

    public Label TeamPower { get; init; } = null!;

    public UberUiComponent TeamIdButton { get; init; } = null!;

    public UberUiComponent CharacterIdButton { get; init; } = null!;

    public UberUiComponent LeaveButton { get; init; } = null!;

    /// <summary>
    /// Refills the sheet on stat changes too; the base class listens only for team changes.
    /// </summary>
    public MessageAction OnMessageReceived(Message.State.CharacterStateStatsChanged message, bool consumed) => Refresh();

    protected override void OnCreated()
    {
        // The base class connects the row buttons here; without this call HandleRowButton would
        // not run.
        base.OnCreated();
        LeaveButton.OnClick += AskToLeave;
        TeamIdButton.OnClick += () => Device.Current.WriteClipboard(Team.TeamState.Id);
        CharacterIdButton.OnClick += () => Device.Current.WriteClipboard(characters.ActiveCharacter.Id);
    }

    protected override TeamManagementPageMyTeamSheetItem? Fill()
    {
        var members = Team.GetTeamMembers(characters.ActiveCharacter, leaderFirst: true);
        TeamName.Text = Team.GetTeamName(Team.TeamState);
        TeamId.Text = Localization.GetTranslation("TeamManagementPage_Text_TeamId", "id", Team.TeamState.Id);
        CharacterId.Text = Localization.GetTranslation("TeamManagementPage_Text_CharacterId", "id", characters.ActiveCharacter.Id);
        TeamPower.SetNumber(Team.GetTeamPower(members));
        ItemsContainer.SetData(members, (row, member) => row.Initialize(member));
        // If the player leads, row 0 is the player and the tutorial gets row 1; if another member
        // leads, it gets row 0. A player alone in the team yields null, and no row is registered.
        return ItemsContainer.Items.FirstOrDefault(row => !row.TeamMember.IsPlayerCharacter);
    }

    protected override void HandleRowButton(TeamManagementPageMyTeamSheetItem row)
    {
        MessageHub.PublishMessage(new Message.Tracking.KickTeammateClick());
        // The choice carries the member and not the row, because a refresh while the popup is open
        // can give the pooled row another member.
        Ask(
            "KickTeammatePopup_Text_Title",
            Localization.GetTranslation("KickTeammatePopup_Text_Message", "name", RichText.Literal(row.TeamMember.Name)),
            Choice("KickTeammatePopup_Button_Confirm", row.TeamMember));
    }

    private void AskToLeave() => Ask(
        "LeaveTeamPopup_Text_Title",
        Localization.GetTranslation("LeaveTeamPopup_Text_Message"),
        Choice("LeaveTeamPopup_Button_Join", LeaveButtonChoice.Join),
        Choice("LeaveTeamPopup_Button_Create", LeaveButtonChoice.Create));

    private void Ask(string titleKey, string message, params ChoiceDescription[] choices) => ScreenManager.ShowPopup(
        SMItem.SMPopup.ChoicePopup,
        new ChoicePopup.Argument(Localization.GetTranslation(titleKey), message, choices, (choice, _) => HandleAnswer(choice?.Value)),
        TransitionType.Default);

    private void HandleAnswer(object? answer)
    {
        // A null answer matches no branch and changes nothing. Join only asks for the team search
        // tab and does not leave the team here; Create starts leaving at once.
        if (answer is TeamMemberSummary member)
            TeamChanges.KickPlayer(member);
        else if (answer is LeaveButtonChoice.Join)
            MessageHub.PublishMessage(new Message.Ui.RequestMenuBarSwitch<TeamManagementPage.TabType>(TeamManagementPage.TabType.FindTeam));
        else if (answer is LeaveButtonChoice.Create)
            TeamChanges.LeaveTeam(GetToken()).Forget();
    }
}
