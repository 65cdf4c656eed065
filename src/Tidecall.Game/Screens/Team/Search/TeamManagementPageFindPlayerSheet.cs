/*
 * Lists the characters who could be invited and turns a tap on a row into an invitation. The
 * search, the refresh and their cool-down are in TeamSearchSheet; this class supplies the request,
 * the rows and the question. A request's result isn't used directly: the list is shown when
 * SuitableCharactersChange arrives. A tap opens the confirmation popup, whose answer goes to
 * Invite.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Heroes whom the player could take into the team, each in the place of a member.</summary>
public sealed class TeamManagementPageFindPlayerSheet()
    : TeamSearchSheet<TeamManagementPageFindPlayerSheetItem>(
            UiElementId.FindPlayerFirstMemberOutline, UiElementId.FindPlayerFirstMemberInviteButton),
        IMessageReceiver<Message.State.SuitableCharactersChange>
{
    public ReplacePlayerConfirmationContent ReplacePlayerConfirmationContent { get; init; } = null!;

    protected override int MinSearchLength => Model.Settings.MinCharacterNameSearchLength;

    protected override string TooShortKey => "TeamManagementPage_Tooltip_SearchCharacterUnavailable";

    protected override bool HasList => Team.SuitableCharacters is not null;

    public MessageAction OnMessageReceived(Message.State.SuitableCharactersChange message, bool consumed) => ShowNewList();

    protected override void Unsubscribe()
    {
        base.Unsubscribe();
        // Drops the mark that KickPlayer has set, so that a later visit doesn't begin with a
        // member chosen earlier.
        Team.SetPreferredCharacterToKick(null);
    }

    protected override Task Request(string? id, bool refresh) => Team.RequestSuitableCharacters(GetToken(), id, refresh);

    protected override string? FillRows()
    {
        ItemsContainer.SetData(Team.SuitableCharacters, (row, character) => row.Initialize(character));
        // A list that is still null doesn't match the empty pattern, so nothing is said before
        // there is an answer.
        return Team.SuitableCharacters is [] ? "TeamManagementPageFindPlayerSheet_Text_NotFound" : null;
    }

    protected override void HandleRowButton(TeamManagementPageFindPlayerSheetItem row)
    {
        // Taken from the row now, because a refill under the open popup may give the row another
        // character.
        var newcomer = row.TeamMember;
        // The possible leavers are looked up inside the callback, so they are those of the moment
        // when it runs.
        var question = new DynamicContentChoicePopup.Argument<ReplacePlayerConfirmationContent>(
            Localization.GetTranslation("ReplacePlayerPopup_Text_Title"),
            ReplacePlayerConfirmationContent,
            content => content.Initialize(Team.GetCharactersToReplace(Team.PreferredTeamMemberToKick), newcomer),
            Invite,
            [Choice("ReplacePlayerPopup_Button_Confirm", newcomer)]);
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.DynamicContentChoicePopup, question, TransitionType.Default);
    }

    private void Invite(ChoiceDescription? choice, ReplacePlayerConfirmationContent content)
    {
        // The leaver is whoever the arrows have stopped at. Without a choice, or with nobody to
        // replace, no invitation is sent.
        if (choice?.Value is TeamMemberSummary newcomer && content.SelectedCharacter is { } leaving)
            TeamChanges.InviteCharacter(leaving, newcomer, GetToken()).Forget();
    }
}
