/*
 * Carries out changes of the team, whether asked for by the player or pushed by the server, and
 * brings news and sea into line with them. Replacements arrive as TeamChanged messages and wait in
 * changes; the player's own moves wait as reasons in joinings. RefreshBoatingScreenIfNeeded takes
 * both, fetches the team, moves the news to unread and exchanges the boating scene.
 * TeamChangePopup reads News and calls MarkRead. Changes that come during a rebuild stay queued
 * for the next round.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;
using Tidecall.Proto;
using TeamSummary = Tidecall.Game.Meta.TeamSummary;

namespace Tidecall.Game.Screens;

/// <summary>
/// Joins, leaves and invites; keeps the news of the team until the player has read it; and rebuilds the sea whenever its boats aren't
/// the team's, whichever way the team has come.
/// </summary>
public sealed class TeamChangeService(
    IMessageHub messageHub,
    ScreenManager screenManager,
    CompositeBlockerWithThrobber blocker,
    ScenesList scenes,
    Logger logger,
    TeamService teamService,
    MainStageService stages,
    BattleService battleService,
    ILocalizationService localization,
    IConnectionManager connection,
    GetMainScopeCancellationToken getToken,
    Model model,
    MechanicsAvailabilityService mechanics)
    : IInitializable, IDisposable, IPriorityProvider,
        IMessageReceiver<Message.State.TeamChanged>,
        IMessageReceiver<Message.State.TeamStatusChanged>,
        IMessageReceiver<Message.Ui.GameReady>,
        IMessageReceiver<Message.ScreenManager.PopupHidden>
{
    /// <summary>
    /// Bounds the wait for the popup in RebuildSea, so a card that never gets to the front can't
    /// hold up the rebuild.
    /// </summary>
    private static readonly TimeSpan LongestWaitForCard = TimeSpan.FromSeconds(2);

    /// <summary>
    /// In order of arrival, and emptied by MarkRead alone.
    /// </summary>
    private readonly List<TeamChangeData> unread = [];

    // Why the crew is another one. The news of it waits for that crew, and then covers the sea while its boats are exchanged.
    private readonly List<TeamChangeData> changes = [];
    /// <summary>
    /// Only reasons are kept, because the new team's data isn't here until UpdateTeam has fetched
    /// it.
    /// </summary>
    private readonly Queue<TeamChangeData.JoinReasonType> joinings = [];
    /// <summary>
    /// The news of the absence, remembered apart from the list so that the popup can tell when it
    /// has been read. It joins the list when the popup opens.
    /// </summary>
    private TeamChangeData? unreadAbsence;

    public int Priority => 5;

    /// <summary>The oldest news that the player hasn't read.</summary>
    public TeamChangeData? News => unread.FirstOrDefault();

    /// <summary>What happened while the player was away is still to be read.</summary>
    public bool IsAbsenceUnread => unreadAbsence is not null;

    /// <summary>
    /// Besides waiting changes, this compares the boats' crew with the team, which catches a change
    /// that came without a notification. Without a Player the comparison yields null, which doesn't
    /// count as outdated.
    /// </summary>
    private bool IsSeaOutdated => changes.Count > 0 || joinings.Count > 0
        || Env.Di.TryResolve<Player>()?.HasCrew(teamService.TeamCharacters) == false;

    public void Initialize()
    {
        messageHub.Subscribe(this);
        connection.RegisterMsgHandler<AddedToTeamNotification>(_ => ComeAboard(TeamChangeData.JoinReasonType.ByInvitation), this);
        connection.RegisterMsgHandler<KickedFromTeamNotification>(_ => ComeAboard(TeamChangeData.JoinReasonType.Kicked), this);
        // Either teammate may be missing from a push; the null is passed on and stands for a seat
        // that is or was empty.
        connection.RegisterMsgHandler<TeammateReplacedNotification>(
            push => AnnounceReplaced(push.ReplacedTeammate, push.NewTeammate), this);
        connection.RegisterMsgHandler<LeftTeamNotification>(push => AnnounceReplaced(push.LeftTeammate, push.NewTeammate), this);
        connection.RegisterMsgHandler<JoinedTeamNotification>(push => AnnounceReplaced(push.ReplacedTeammate, push.NewTeammate), this);
        // Runs on its own, since it waits for the team's data, which may come much later.
        ShowOfflineChanges().Forget();
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        connection.UnregisterAllHandlers(this);
    }

    public async Task JoinTeam(TeamSummary team, CancellationToken token)
    {
        // Held until the reply is dealt with. The rebuild that follows takes a lock of its own.
        using var hold = BlockInput();
        var answer = await connection.SendRequestAsync(new JoinTeamRequest { Id = team.Id }, token);
        // The reply only confirms the join. The team itself is fetched by the refresh that
        // ComeAboard starts.
        if (answer is JoinTeamReply)
            ComeAboard(TeamChangeData.JoinReasonType.Joined);
        else if (answer is ServerError { ErrorCode: ServerError.Types.Code.TeamNoLongerAvailable })
            ShowTeamFullPopup();
    }

    public async Task LeaveTeam(CancellationToken token)
    {
        using var hold = BlockInput();
        if (await connection.SendRequestAsync(new LeaveTeamRequest(), token) is LeaveTeamReply)
            ComeAboard(TeamChangeData.JoinReasonType.LeftTeam);
    }

    public async Task InviteCharacter(ITeamMemberBrief oldCharacter, ITeamMemberBrief newCharacter, CancellationToken token)
    {
        using var hold = BlockInput();
        var request = new ReplaceTeammateRequest { TeammateId = oldCharacter.Id, NewTeammateId = newCharacter.Id };
        var answer = await connection.SendRequestAsync(request, token);
        // Goes out as a message that this class receives too, so the player's own replacements
        // take the same path as those pushed by the server.
        if (answer is ReplaceTeammateReply)
            Announce(TeamChangeData.TeamUpdate(oldCharacter, newCharacter));
        else if (answer is ServerError { ErrorCode: ServerError.Types.Code.CharacterAlreadyInTeam })
            ShowPlayerNotAvailablePopup();
    }

    /// <summary>Only marks the member: they leave when the player has invited somebody in their place.</summary>
    public void KickPlayer(TeamMemberSummary teamMember)
    {
        // The mark is set before the tab is switched, so that the find-player sheet already has it
        // and can offer this member for replacement.
        teamService.SetPreferredCharacterToKick(teamMember);
        messageHub.PublishMessage(new Message.Ui.RequestMenuBarSwitch<TeamManagementPage.TabType>(TeamManagementPage.TabType.FindPlayer));
    }

    public void Keep(TeamChangeData news)
    {
        // The same news can come twice, from UpdateTeam and again from the popup that opens with
        // it.
        if (!unread.Contains(news))
            unread.Add(news);
    }

    public void MarkRead(TeamChangeData news)
    {
        unread.Remove(news);
        if (news == unreadAbsence)
            unreadAbsence = null;
    }

    public void ShowPlayerNotAvailablePopup() =>
        Tell("PlayerNotAvailablePopup_Text_Title", "PlayerNotAvailablePopup_Text_Message", "PlayerNotAvailablePopup_Button_Confirm");

    public void ShowTeamFullPopup() => Tell("TeamFullPopup_Text_Title", "TeamFullPopup_Text_Message", "TeamFullPopup_Button_Confirm");

    public MessageAction OnMessageReceived(Message.State.TeamChanged message, bool consumed)
    {
        // A team that the hero came into is announced when it is here.
        var isNewTeam = message.TeamChangeData.EventType == TeamChangeData.Type.JoinedTeam;
        // UpdateTeam announces a join after fetching the team, so the news can be read at once.
        // Put into changes instead, it would make the sea count as outdated again and cause a
        // second rebuild.
        if (isNewTeam)
            Keep(message.TeamChangeData);
        else
            changes.Add(message.TeamChangeData);
        RefreshBoatingScreenIfNeeded().Forget();
        // With a new team the suggested teams are asked for anew; with a new crewmate, the
        // suggested characters.
        if (isNewTeam)
            teamService.RefreshSuitableTeams(getToken());
        else
            teamService.RefreshSuitableCharacters(getToken());
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.State.TeamStatusChanged message, bool consumed)
    {
        // Checked here as well, so that an ordinary status message doesn't leave a skipped attempt
        // in the log.
        if (IsSeaOutdated)
            RefreshBoatingScreenIfNeeded().Forget();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Ui.GameReady message, bool consumed)
    {
        // Makes up for what was put off while the game wasn't ready, both the news and the
        // rebuild.
        ShowNews();
        if (IsSeaOutdated)
            RefreshBoatingScreenIfNeeded().Forget();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupHidden message, bool consumed)
    {
        // Picks up news that arrived while the popup was closing.
        if (message.Element.Name == SMItem.SMPopup.TeamChangePopup)
            ShowNews();
        return MessageAction.Ignored;
    }

    // Each operation is its own requestor, or the end of a join would free the input in the middle of the rebuild that it began.
    private IDisposable BlockInput() => blocker.DoLock(new object());

    private void Tell(string title, string message, string button)
    {
        ChoiceDescription[] choices = [new(localization.GetTranslation(button))];
        var argument = new ChoicePopup.Argument(localization.GetTranslation(title), localization.GetTranslation(message), choices, null);
        screenManager.EnqueueShowPopup(SMItem.SMPopup.ChoicePopup, argument, TransitionType.Default);
    }

    private async Task ShowOfflineChanges()
    {
        // Both the team and the record of the absence are needed, and they may arrive in either
        // order.
        await Wait.Until(() => teamService is { IsReady: true, OfflineTeamChanges: not null }, getToken());
        // Another team outweighs new teammates: if both are reported, one JoinedTeam news is made,
        // with the reason Kicked. An empty list of teammates gives null, and no popup is
        // requested.
        unreadAbsence = teamService.OfflineTeamChanges switch
        {
            { JoinedAnotherTeam: true } => TeamChangeData.JoinedTeam(teamService.TeamState, TeamChangeData.JoinReasonType.Kicked),
            { NewTeammates: [_, ..] mates } => TeamChangeData.NewPlayersJoined([.. mates.Select(mate => mate.Parse(model))]),
            _ => null,
        };
        if (unreadAbsence is null)
            return;

        var argument = new TeamChangePopup.Argument(unreadAbsence, StartTransparent: true);
        messageHub.PublishMessage(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(SMItem.SMPopup.TeamChangePopup, argument)));
    }

    /// <summary>Nobody can read before the fleet is at sea. A page that comes over the popup puts the news off until it is there.</summary>
    private void ShowNews()
    {
        if (News is null || !mechanics.Game.Value)
            return;

        var popup = SMItem.SMPopup.TeamChangePopup;
        // The check is made when the queue gets to it, not at the call. By then the news may have
        // been read or the popup may be open, so several calls in a row don't show it several
        // times.
        screenManager.EnqueueAction(() =>
        {
            if (News is { } news && !screenManager.IsVisible(popup))
            {
                // The popup can be open without being visible, under a page, so it is taken away
                // before it is shown on top.
                screenManager.EnqueueHidePopup(popup)
                    .EnqueueShowPopup(popup, new TeamChangePopup.Argument(news), TransitionType.Default, doNotUnwindStack: true);
            }
        });
    }

    private void ComeAboard(TeamChangeData.JoinReasonType reason)
    {
        // A queue, so that two moves in quick succession are both announced.
        joinings.Enqueue(reason);
        RefreshBoatingScreenIfNeeded().Forget();
    }

    private void AnnounceReplaced(CharacterBrief? removed, CharacterBrief? added) =>
        Announce(TeamChangeData.TeamUpdate(removed?.Parse(model), added?.Parse(model)));

    private void Announce(TeamChangeData change) => messageHub.PublishMessage(new Message.State.TeamChanged(change));

    /// <summary>One at a time, and only at sea: every voyage begins with the team that there is then.</summary>
    private async Task RefreshBoatingScreenIfNeeded()
    {
        Log("Called");
        var inProgress = mechanics.TeamChangesInProgress;
        // A skipped call loses nothing, because the changes stay queued. The running refresh calls
        // again when it ends, and GameReady does so once the game is ready.
        if (!IsSeaOutdated || inProgress.Value || !mechanics.Game.Value)
        {
            Log($"Skipped (needRefreshBoatingScreen={IsSeaOutdated}, TeamChangesInProgress={inProgress.Value})");
            return;
        }

        // The flag is cleared when the block ends, also after an exception. The call that catches
        // up must stay outside the block, or it would find the flag set and skip.
        using (inProgress.ScopedSetValue(true, this))
        {
            // The fight is ended before the crew changes under it.
            battleService.FinishCurrentFightInstantly();
            battleService.Reset();
            Log("Finished FinishCurrentFightInstantly");
            // The team comes first, because the new sea is built for it.
            await UpdateTeam(getToken());
            await RebuildSea(getToken());
        }

        // Catches up with the changes that came meanwhile.
        RefreshBoatingScreenIfNeeded().Forget();
    }

    /// <summary>However long it takes, the player isn't kept waiting: the old boats sail on, without fights.</summary>
    private async Task UpdateTeam(CancellationToken token)
    {
        // Copied and cleared before the request: what arrives while it runs belongs to the next
        // round and makes the sea outdated again.
        var (news, reasons) = (changes.ToList(), joinings.ToList());
        changes.Clear();
        joinings.Clear();
        var pause = new RetryPause(messageHub);
        // Tries until the team has come. The token is looked at in the pauses only, since the
        // request isn't given it.
        while (!await teamService.RequestUpdateTeam(overrideCurrentStage: true))
            await Wait.Delay(pause.Next(), token, TimeBase.Real);
        Log("Updated team members info");
        // From here on the replacements can be read; until now they were waiting for the crew they
        // tell of.
        news.ForEach(Keep);
        // Each reason returns through TeamChanged and lands in the unread list. Two reasons of one
        // round both carry the team as it is now, not the one in between.
        reasons.ForEach(reason => Announce(TeamChangeData.JoinedTeam(teamService.TeamState, reason)));
        ShowNews();
    }

    private async Task RebuildSea(CancellationToken token)
    {
        // Input is blocked from here to the end of the rebuild, not while the team is being
        // fetched.
        using var hold = BlockInput();

        // The news covers the sea before that goes.
        bool IsCovered() => screenManager.IsVisible(SMItem.SMPopup.TeamChangePopup, considerAnimatingEnterAsVisibility: false);
        // Without news there is nothing to wait for. A popup still on its way in doesn't count as
        // cover, and after two seconds the rebuild goes on regardless.
        await Wait.Until(() => News is null || IsCovered(), token).Briefly(LongestWaitForCard, token);
        await UnloadSea(token);
        // The stages have to be ready before the scene that uses them is loaded.
        await stages.EnsureReady();
        await Scenes.Add(scenes.Boating).Shared(token);
        await Wait.NextFrame(token);
        Log($"Loaded scene '{scenes.Boating}'");

        // The new sea hasn't heard of the page that covers it.
        messageHub.PublishMessage(new Message.Ui.MainGameVisibilityChange(screenManager.IsVisible(SMItem.SMScreen.BoatingScreen)));
        // Waiting here keeps the input lock and the progress flag until the new sea can be used.
        await WorldManager.UntilReady(token);
        Log("Initialized 'WorldManager'");
    }

    private async Task UnloadSea(CancellationToken token)
    {
        Log("Start");
        // Resolved at each unload and not kept in a field, so nothing from an earlier sea is used.
        var battles = Env.Di.Resolve<IFleetBattles>();
        battles.LeaveFight();
        // Started but not awaited; the unloading doesn't wait for its end.
        battles.ForceStopBattle().Forget();
        Log("Finished ForceStopBattle");
        await Scenes.Unload(scenes.Boating).Shared(token);
        Log($"Unloaded scene '{scenes.Boating}'");
    }

    /// <summary>
    /// Puts the steps of UpdateTeam, RebuildSea and UnloadSea under the refresh's name too, so a
    /// whole run can be found in the log by one word.
    /// </summary>
    private void Log(string step) => logger.LogRelease(LogLevel.Log, $"{nameof(RefreshBoatingScreenIfNeeded)}: {step}");
}
