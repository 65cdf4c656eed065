/*
 * Lists the teams that could be joined and asks for confirmation before joining one.
 * TeamSearchSheet runs the search and the refresh; SuitableTeamsChange then brings the new list to
 * the rows. A tap on a row opens a popup, and Join acts on its answer.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Teams that the player could join.</summary>
public sealed class TeamManagementPageFindTeamSheet()
    : TeamSearchSheet<TeamManagementPageFindTeamSheetItem>(UiElementId.FindTeamFirstTeamOutline, UiElementId.FindTeamFirstTeamJoinButton),
        IMessageReceiver<Message.State.SuitableTeamsChange>
{
    protected override int MinSearchLength => Model.Settings.MinTeamIdSearchLength;

    protected override string TooShortKey => "TeamManagementPage_Tooltip_SearchTeamUnavailable";

    protected override bool HasList => Team.SuitableTeams is not null;

    public MessageAction OnMessageReceived(Message.State.SuitableTeamsChange message, bool consumed) => ShowNewList();

    protected override Task Request(string? id, bool refresh) => Team.RequestSuitableTeams(GetToken(), id, refresh);

    protected override string? FillRows()
    {
        ItemsContainer.SetData(Team.SuitableTeams, (row, team) => row.Initialize(team));
        // The empty case has to come first: Exists is false for an empty list too, which would be
        // reported as full teams. Two teams without room give the "TeamFull" remark, but one
        // joinable team among them is enough for none. A null list falls through to no remark.
        return Team.SuitableTeams switch
        {
            [] => "TeamManagementPageFindTeamSheet_Text_NotFound",
            { } teams when !teams.Exists(Team.CanJoinOtherTeam) => "TeamManagementPageFindTeamSheet_Text_TeamFull",
            _ => null,
        };
    }

    protected override void HandleRowButton(TeamManagementPageFindTeamSheetItem row)
    {
        // The team travels as the value of the choice, so Join doesn't depend on what the row
        // shows by then.
        var question = new ChoicePopup.Argument(
            Localization.GetTranslation("JoinTeamPopup_Text_Title"),
            Localization.GetTranslation("JoinTeamPopup_Text_Message", "team", RichText.Literal(Team.GetTeamName(row.Team))),
            [Choice("JoinTeamPopup_Button_Confirm", row.Team)],
            (choice, _) => Join(choice));
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.ChoicePopup, question, TransitionType.Default);
    }

    private void Join(ChoiceDescription? choice)
    {
        // Without a choice the value is null and nothing is sent.
        if (choice?.Value is TeamSummary team)
            TeamChanges.JoinTeam(team, GetToken()).Forget();
    }
}
