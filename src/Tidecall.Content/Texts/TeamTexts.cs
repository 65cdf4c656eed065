/*
 * Supplies the wording for crew management: who is online, who may invite or remove, the questions
 * before joining, leaving or swapping, and the news after the crew has changed. The screens choose
 * a key for the situation and fill in its parameters, while English.Finish merges the table into
 * the same document as the other texts. Because all sources share one set of keys, an entry added
 * here must not reuse a key that has another text elsewhere, or English.Add throws and no document
 * is written.
 */
namespace Tidecall.Content.Texts;

/// <summary>What the screens about the crew fill in or choose at run time.</summary>
internal static class TeamTexts
{
    /// <summary>
    /// Which parameters a text has depends on the event: TeamChangePage_Text_TeamUpdated needs
    /// {oldPlayer} and {newPlayer}, TeammateLeft only {oldPlayer}. The words around a parameter
    /// belong to the template, so a caller passes the bare value: the name Gull gives "Gull's
    /// Crew", and passing "5 m ago" as a finished time would say "ago" twice. MemberRecentlyActive
    /// and MemberLastOnline read alike but are separate keys, as are the three tooltips with
    /// {currentStage}, so rewording one leaves the others as they were. MemberInactive and
    /// KickUnavailable use the days format, the other times use the time format.
    /// </summary>
    public static Dictionary<string, string> All { get; } = new()
    {
        ["TeamManagementPage_Text_TeamName"] = "{name}'s Crew",
        ["TeamManagementPage_Text_TeamId"] = "Crew ID <color=#17324F>{id}</color>",
        ["TeamManagementPage_Text_CharacterId"] = "Your ID <color=#17324F>{id}</color>",
        ["TeamManagementPage_Text_MemberOnline"] = "Online",
        ["TeamManagementPage_Text_MemberJustActive"] = "Seen just now",
        ["TeamManagementPage_Text_MemberRecentlyActive"] = "Seen {time:time} ago",
        ["TeamManagementPage_Text_MemberInactive"] = "Away for over {time:days}",
        ["TeamManagementPage_Text_MemberLastOnline"] = "Seen {time:time} ago",
        ["TeamManagementPage_Text_StatusLeader"] = "Leader",
        ["TeamManagementPage_Text_StatusMember"] = "Member",
        ["TeamManagementPage_Tooltip_LeaveButtonUnavailable"] = "Opens at stage {currentStage}",
        ["TeamManagementPage_Tooltip_JoinTeamButtonUnavailable"] = "Opens at stage {currentStage}",
        ["TeamManagementPage_Tooltip_InviteToTeamButtonUnavailable"] = "Opens at stage {currentStage}",
        ["TeamManagementPage_Tooltip_InviteNotLeader"] = "Only the leader can invite",
        ["TeamManagementPage_Tooltip_InviteAlone"] = "A crewmate must make room, and you sail alone",
        ["TeamManagementPage_Tooltip_KickNotLeader"] = "Only the leader can do that",
        ["TeamManagementPage_Tooltip_KickUnavailable"] = "Only after {time:days} away",
        ["TeamManagementPage_Tooltip_TeamIdCopiedToClipboard"] = "Crew ID copied",
        ["TeamManagementPage_Tooltip_CharacterIdCopiedToClipboard"] = "Your ID copied",
        ["TeamManagementPage_Tooltip_SearchTeamUnavailable"] = "Enter a crew ID first",
        ["TeamManagementPage_Tooltip_SearchCharacterUnavailable"] = "Enter a player's ID first",

        ["TeamManagementPageFindTeamSheet_Text_NotFound"] = "No crew answers to that.",
        ["TeamManagementPageFindTeamSheet_Text_TeamFull"] = "Full crew",

        ["TeamManagementPageFindPlayerSheet_Text_NotFound"] = "Nobody answers to that.",

        ["KickTeammatePopup_Text_Title"] = "Say goodbye?",
        ["KickTeammatePopup_Text_Message"] = "{name} will find another crew.",
        ["KickTeammatePopup_Button_Confirm"] = "Say goodbye",

        ["LeaveTeamPopup_Text_Title"] = "Leave the crew?",
        ["LeaveTeamPopup_Text_Message"] = "They will miss you. Where to next?",
        ["LeaveTeamPopup_Button_Join"] = "Join another crew",
        ["LeaveTeamPopup_Button_Create"] = "Found my own crew",

        ["JoinTeamPopup_Text_Title"] = "Change boats?",
        ["JoinTeamPopup_Text_Message"] = "You leave your present crew and join {team}.",
        ["JoinTeamPopup_Button_Confirm"] = "Join",

        ["TeamFullPopup_Text_Title"] = "This crew is full",
        ["TeamFullPopup_Text_Message"] = "Somebody took the last place a moment ago. Have a look at the other crews.",
        ["TeamFullPopup_Button_Confirm"] = "All right",

        ["PlayerNotAvailablePopup_Text_Title"] = "Already aboard elsewhere",
        ["PlayerNotAvailablePopup_Text_Message"] = "This player has just joined another crew.",
        ["PlayerNotAvailablePopup_Button_Confirm"] = "All right",

        ["ReplacePlayerPopup_Text_Title"] = "Who makes room?",
        ["ReplacePlayerPopup_Text_Message"] = "{oldPlayer} leaves and {newPlayer} takes the free seat.",
        ["ReplacePlayerPopup_Button_Confirm"] = "Swap",

        ["TeamChangePage_Title_Newcomer"] = "New crewmate!",
        ["TeamChangePage_Title_FreeSeat"] = "A free seat",
        ["TeamChangePage_Text_TeamUpdated"] = "{oldPlayer} has sailed on.<br>{newPlayer} joins your crew!",
        ["TeamChangePage_Text_TeammateLeft"] = "{oldPlayer} has sailed on.",
        ["TeamChangePage_Text_CreatedTeam"] = "You founded {team}. Fair winds!",
        ["TeamChangePage_Text_JoinedTeam"] = "Welcome aboard!<br>You now sail with {team}.",
        ["TeamChangePage_Text_InvitedToTeam"] = "{team} asked for you by name. Welcome aboard!",
        ["TeamChangePage_Text_KickedFromTeam"] = "Your old crew sailed on without you. {team} is glad to have you.",
        ["TeamChangePage_Text_NewPlayersJoined"] = "New in your crew: {members}",
    };
}
