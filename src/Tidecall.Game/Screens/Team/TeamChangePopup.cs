/*
 * Shows the unread team news of TeamChangeService one by one. OnOpened hands the change it was
 * given to the service, and Refresh draws whatever the service calls the oldest news, which
 * needn't be that change. Confirm marks the drawn one as read, then either draws the next or has
 * the popup hidden. While it is shown, the popup holds the locks on the back button and on
 * notifications.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Game.Meta.TeamChangeData;
using ChangeType = Tidecall.Game.Meta.TeamChangeData.Type;

namespace Tidecall.Game.Screens;

/// <summary>Tells what has happened to the team, one change for each tap of its button. Nothing else closes it.</summary>
public sealed class TeamChangePopup : SMPopup
{
    [Inject] private readonly TeamService team = null!;
    [Inject] private readonly TeamChangeService teamChanges = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly NotificationsBlocker notificationsBlocker = null!;
    [Inject] private readonly BackButtonBlocker backButtonBlocker = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;

    /// <summary>
    /// The news now on display. Confirm marks this one and doesn't ask the service again, so what
    /// the player has seen is what counts as read.
    /// </summary>
    private TeamChangeData? shown;

    public SceneObject TransparentView { get; init; } = null!;

    /// <summary>Hides the sea while it is rebuilt for the new team.</summary>
    public SceneObject OpaqueView { get; init; } = null!;

    public UberUiComponent ConfirmButton { get; init; } = null!;

    public SceneObject TeamUpdateContent { get; init; } = null!;

    public SceneObject JoinedTeamContent { get; init; } = null!;

    public SceneObject NewPlayersContent { get; init; } = null!;

    public ReplacePlayerConfirmationContent TeamUpdateView { get; init; } = null!;

    public TeamMemberSummaryView NewTeamLeaderView { get; init; } = null!;

    public List<TeamMemberSummaryView> NewPlayersViews { get; init; } = [];

    public Label NewTeamName { get; init; } = null!;

    public Label NewTeamPower { get; init; } = null!;

    public Label TeamUpdateTitle { get; init; } = null!;

    public Label TeamUpdateMessage { get; init; } = null!;

    public Label JoinedTeamMessage { get; init; } = null!;

    public Label NewPlayersMessage { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ConfirmButton.OnClick += Confirm;
        // Lasts from creation to destruction, so the button follows the game's state while the
        // popup is hidden too.
        mechanics.Game.OnValueChanged += HandleSeaChanged;
    }

    public override void OnOpened(object? argument)
    {
        // Without a change nothing is kept, and OnShow can draw only news that the service already
        // has.
        if (argument is not Argument given)
        {
            logger.LogRelease(LogLevel.Error, $"{nameof(TeamChangePopup)} was shown without a change to tell of");
            return;
        }

        SetTransparent(given.StartTransparent);
        // News from the service's own list is there already and isn't doubled. The news of an
        // absence enters the list here.
        teamChanges.Keep(given.TeamChangeEvent);
    }

    public override void OnShow()
    {
        Block(true);
        Refresh();
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        Block(false);
        // While the news of the absence is unread, its record isn't reset, so closing the popup
        // unconfirmed doesn't lose it.
        if (!teamChanges.IsAbsenceUnread)
            team.ResetLatestTeamChanges().Forget();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        mechanics.Game.OnValueChanged -= HandleSeaChanged;
        // Releases the locks again in case the popup is destroyed without having gone through
        // OnWaiting.
        Block(false);
    }

    private static string NameOf(ITeamMemberBrief member) => RichText.Literal(member.Name);

    /// <summary>
    /// A player who left is told of a team created, not of one joined. Joined itself, and a reason
    /// without a case here, get the general text.
    /// </summary>
    private static string KeyOf(JoinReasonType reason) => reason switch
    {
        JoinReasonType.LeftTeam => "TeamChangePage_Text_CreatedTeam",
        JoinReasonType.ByInvitation => "TeamChangePage_Text_InvitedToTeam",
        JoinReasonType.Kicked => "TeamChangePage_Text_KickedFromTeam",
        _ => "TeamChangePage_Text_JoinedTeam",
    };

    private void SetTransparent(bool isTransparent) => OpaqueView.Active = TransparentView.Active = !isTransparent;

    private void Block(bool blocks)
    {
        backButtonBlocker.ToggleLock(this, blocks);
        notificationsBlocker.ToggleLock(this, blocks);
    }

    private void HandleSeaChanged(bool isReady)
    {
        UpdateButton();
        if (!isReady)
            SetTransparent(false);
    }

    /// <summary>
    /// The button is inactive while the game isn't ready, so the news can't be tapped away while
    /// the sea is being exchanged.
    /// </summary>
    private void UpdateButton() => ConfirmButton.Activity.ToggleActivity(mechanics.Game.Value);

    private void Confirm()
    {
        // Null when the last Refresh found no news; then there is nothing to mark and the popup is
        // just hidden.
        if (shown is not null)
        {
            teamChanges.MarkRead(shown);
            // A change of the player's own team or of a seat leads to the team tab. Mere newcomers
            // leave the player on the present tab.
            if (shown.EventType != ChangeType.NewPlayersJoined)
                MessageHub.PublishMessage(new Message.Ui.RequestMenuBarSwitch<TeamManagementPage.TabType>(TeamManagementPage.TabType.Team));
        }

        // What comes while the popup leaves needs a showing of its own.
        if (teamChanges.News is null)
            screenManager.EnqueueHidePopup(SMItem.SMPopup.TeamChangePopup, TransitionType.Default);
        // Draws the next news if there is one. If not, it clears the field, so that another tap
        // while the popup leaves marks nothing.
        Refresh();
    }

    private void Refresh()
    {
        UpdateButton();
        // The field is set even when there is no news, but the old content stays, so the popup
        // doesn't go blank while it is leaving.
        if ((shown = teamChanges.News) is not { } change)
            return;

        TeamUpdateContent.Active = change.EventType == ChangeType.TeamUpdate;
        JoinedTeamContent.Active = change.EventType == ChangeType.JoinedTeam;
        NewPlayersContent.Active = change.EventType == ChangeType.NewPlayersJoined;
        // Relies on a JoinedTeam change having its NewTeam and a NewPlayersJoined change its
        // NewPlayers. A further event type would end up in the last branch.
        if (TeamUpdateContent.Active)
            ShowReplacement(change.RemovedPlayer, change.AddedPlayer);
        else if (JoinedTeamContent.Active)
            ShowTeam(change.NewTeam!, change.JoinReason);
        else
            ShowNewPlayers(change.NewPlayers!);
    }

    // A seat can also stay empty, or have been empty.
    private void ShowReplacement(ITeamMemberBrief? removed, ITeamMemberBrief? added)
    {
        // At most one leaver is passed, so the view keeps its arrows hidden.
        TeamUpdateView.Initialize(removed is null ? [] : [removed], added);
        // The title depends on the newcomer alone: a seat filled after being empty reads the same
        // as a replacement.
        TeamUpdateTitle.Text = localization.GetTranslation(
            added is null ? "TeamChangePage_Title_FreeSeat" : "TeamChangePage_Title_Newcomer");
        // If Ann makes room for Bob, both are named; if Ann goes and nobody comes, only her
        // leaving is told; if Bob takes an empty seat, he is welcomed like a new player.
        TeamUpdateMessage.Text = (removed, added) switch
        {
            ({ }, { }) =>
                localization.GetTranslation("TeamChangePage_Text_TeamUpdated", "oldPlayer", NameOf(removed), "newPlayer", NameOf(added)),
            ({ }, null) => localization.GetTranslation("TeamChangePage_Text_TeammateLeft", "oldPlayer", NameOf(removed)),
            (null, { }) => Welcome([added]),
            _ => "",
        };
    }

    private void ShowTeam(TeamSummary newTeam, JoinReasonType reason)
    {
        NewTeamLeaderView.Show(newTeam.Leader);
        NewTeamName.Text = team.GetTeamName(newTeam);
        NewTeamPower.SetNumber(team.GetTeamPower(newTeam));
        // Takes the name from the label, so the message and the heading can't differ.
        JoinedTeamMessage.Text = localization.GetTranslation(KeyOf(reason), "team", NewTeamName.Text);
    }

    private void ShowNewPlayers(IReadOnlyList<ITeamMemberBrief> players)
    {
        // The number of views is fixed. With three views and two players, the third is given null;
        // players beyond the last view appear only in the message.
        foreach (var (index, view) in NewPlayersViews.Index())
            view.Show(players.ElementAtOrDefault(index));
        NewPlayersMessage.Text = Welcome(players);
    }

    /// <summary>
    /// Names are joined in the given order, such as "Ann, Bob".
    /// </summary>
    private string Welcome(IEnumerable<ITeamMemberBrief> players) =>
        localization.GetTranslation("TeamChangePage_Text_NewPlayersJoined", "members", string.Join(", ", players.Select(NameOf)));

    /// <param name="StartTransparent">The change was made while the player was away: the sea is the new team's already.</param>
    public sealed record Argument(TeamChangeData TeamChangeEvent, bool StartTransparent = false);
}
