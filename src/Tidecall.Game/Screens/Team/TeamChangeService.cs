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

/// <summary>Joins, leaves and invites; announces every change of the team, whoever made it, and rebuilds the sea.</summary>
public sealed class TeamChangeService(
    IMessageHub messageHub,
    ScreenManager screenManager,
    CompositeBlockerWithThrobber blocker,
    ScenesList scenes,
    Logger logger,
    TeamService teamService,
    BattleService battleService,
    ILocalizationService localization,
    IConnectionManager connection,
    GetMainScopeCancellationToken getToken,
    GetSelectedCharacterId getSelectedId,
    Model model,
    MechanicsAvailabilityService mechanics)
    : IInitializable, IDisposable, IPriorityProvider, IMessageReceiver<Message.State.TeamChanged>
{
    private List<TeamChangeData> unshownChanges = [];
    private const int TeamRetries = 3;

    private bool needRefreshBoatingScreen;

    public int Priority => 5;

    public void Initialize()
    {
        messageHub.Subscribe(this);
        connection.RegisterMsgHandler<AddedToTeamNotification>(
            _ => AnnounceJoined(TeamChangeData.JoinReasonType.ByInvitation).Forget(), this);
        connection.RegisterMsgHandler<KickedFromTeamNotification>(_ => AnnounceJoined(TeamChangeData.JoinReasonType.Kicked).Forget(), this);
        connection.RegisterMsgHandler<TeammateReplacedNotification>(
            push => AnnounceReplaced(push.ReplacedTeammate, push.NewTeammate), this);
        connection.RegisterMsgHandler<LeftTeamNotification>(push => AnnounceReplaced(push.LeftTeammate, push.NewTeammate), this);
        connection.RegisterMsgHandler<JoinedTeamNotification>(push => AnnounceReplaced(push.ReplacedTeammate, push.NewTeammate), this);
        ShowOfflineChanges().Forget();
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        connection.UnregisterAllHandlers(this);
    }

    public async Task JoinTeam(TeamSummary team, CancellationToken token)
    {
        using var hold = BlockInput();
        var answer = await connection.SendRequestAsync(new JoinTeamRequest { Id = team.Id }, token);
        if (answer is JoinTeamReply)
            await AnnounceJoined(TeamChangeData.JoinReasonType.Joined);
        else if (answer is ServerError { ErrorCode: ServerError.Types.Code.TeamNoLongerAvailable })
            ShowTeamFullPopup();
    }

    public async Task LeaveTeam(CancellationToken token)
    {
        using var hold = BlockInput();
        if (await connection.SendRequestAsync(new LeaveTeamRequest(), token) is LeaveTeamReply)
            await AnnounceJoined(TeamChangeData.JoinReasonType.LeftTeam);
    }

    public async Task InviteCharacter(ITeamMemberBrief oldCharacter, ITeamMemberBrief newCharacter, CancellationToken token)
    {
        using var hold = BlockInput();
        var request = new ReplaceTeammateRequest { TeammateId = oldCharacter.Id, NewTeammateId = newCharacter.Id };
        var answer = await connection.SendRequestAsync(request, token);
        if (answer is ReplaceTeammateReply)
            Announce(TeamChangeData.TeamUpdate(oldCharacter, newCharacter));
        else if (answer is ServerError { ErrorCode: ServerError.Types.Code.CharacterAlreadyInTeam })
            ShowPlayerNotAvailablePopup();
    }

    /// <summary>Only marks the member: they leave when the player has invited somebody in their place.</summary>
    public void KickPlayer(TeamMemberSummary teamMember)
    {
        teamService.SetPreferredCharacterToKick(teamMember);
        messageHub.PublishMessage(new Message.Ui.RequestMenuBarSwitch<TeamManagementPage.TabType>(TeamManagementPage.TabType.FindPlayer));
    }

    /// <summary>For the popup as it opens: the changes that came before it could listen, oldest first.</summary>
    public List<TeamChangeData> TakeUnshownChanges()
    {
        var changes = unshownChanges;
        unshownChanges = [];
        return changes;
    }

    public void ShowPlayerNotAvailablePopup() =>
        Tell("PlayerNotAvailablePopup_Text_Title", "PlayerNotAvailablePopup_Text_Message", "PlayerNotAvailablePopup_Button_Confirm");

    public void ShowTeamFullPopup() => Tell("TeamFullPopup_Text_Title", "TeamFullPopup_Text_Message", "TeamFullPopup_Button_Confirm");

    public MessageAction OnMessageReceived(Message.State.TeamChanged message, bool consumed)
    {
        needRefreshBoatingScreen = true;
        RefreshBoatingScreenIfNeeded().Forget();
        // An open team-change popup has taken it into its own queue.
        if (consumed)
            return MessageAction.Ignored;

        var change = message.TeamChangeData;
        unshownChanges.Add(change);
        if (unshownChanges.Count == 1)
            screenManager.EnqueueShowPopup(SMItem.SMPopup.TeamChangePopup, new TeamChangePopup.Argument(change), TransitionType.Default);

        var isNewTeam = change.EventType == TeamChangeData.Type.JoinedTeam;
        if (isNewTeam && teamService.SuitableTeams?.Count > 0)
            teamService.RequestSuitableTeams(getToken()).Forget();
        if (!isNewTeam && teamService.SuitableCharacters?.Count > 0)
            teamService.RequestSuitableCharacters(getToken()).Forget();
        return MessageAction.Consumed;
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
        // The selection asks for the team. Asked for beside it, a refusal would end the selection's own request as well.
        await Wait.Until(() => teamService.IsReady, getToken());
        var change = teamService.OfflineTeamChanges switch
        {
            { JoinedAnotherTeam: true } => TeamChangeData.JoinedTeam(teamService.TeamState, TeamChangeData.JoinReasonType.Kicked),
            { NewTeammates: [_, ..] mates } => TeamChangeData.NewPlayersJoined([.. mates.Select(mate => mate.Parse(model))]),
            _ => null,
        };
        if (change is null)
            return;

        var argument = new TeamChangePopup.Argument(change, StartTransparent: true);
        messageHub.PublishMessage(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(SMItem.SMPopup.TeamChangePopup, argument)));
    }

    private async Task AnnounceJoined(TeamChangeData.JoinReasonType reason)
    {
        if (await connection.SendRequestAsync<GetTeamReply>(new GetTeamRequest(), getToken()) is { } reply)
            Announce(TeamChangeData.JoinedTeam(reply.Parse(getSelectedId, model), reason));
    }

    private void AnnounceReplaced(CharacterBrief? removed, CharacterBrief? added) =>
        Announce(TeamChangeData.TeamUpdate(removed?.Parse(model), added?.Parse(model)));

    private void Announce(TeamChangeData change) => messageHub.PublishMessage(new Message.State.TeamChanged(change));

    private async Task RefreshBoatingScreenIfNeeded()
    {
        Log("Called");
        var inProgress = mechanics.TeamChangesInProgress;
        if (!needRefreshBoatingScreen || inProgress.Value)
        {
            Log($"Skipped (needRefreshBoatingScreen={needRefreshBoatingScreen}, TeamChangesInProgress={inProgress.Value})");
            return;
        }

        needRefreshBoatingScreen = false;
        using (BlockInput())
        using (inProgress.ScopedSetValue(true, this))
        {
            battleService.FinishCurrentFightInstantly();
            battleService.Reset();
            Log("Finished FinishCurrentFightInstantly");
            // Before the first voyage there is nothing to rebuild; the start-up loads the sea itself.
            await (Scenes.Get(scenes.Boating) is null ? UpdateTeam() : RebuildSea(getToken()));
        }

        // Catches up with the changes that came meanwhile.
        RefreshBoatingScreenIfNeeded().Forget();
    }

    private async Task RebuildSea(CancellationToken token)
    {
        await Task.WhenAll(UpdateTeam(), UnloadSea(token));
        await Scenes.Add(scenes.Boating).Shared(token);
        await Wait.NextFrame(token);
        Log($"Loaded scene '{scenes.Boating}'");
        await Env.Di.Resolve<WorldManager>().Initialize().Shared(token);
        Log("Initialized 'WorldManager'");
    }

    // A fleet that is built from the old team has no boats for the new team's battles.
    private async Task UpdateTeam()
    {
        var old = teamService.TeamState;
        await teamService.RequestUpdateTeam(overrideCurrentStage: true);
        for (var retry = 0; retry < TeamRetries && teamService.TeamState == old; retry++)
        {
            await Wait.Delay(TeamService.RetryDelay, getToken(), TimeBase.Real);
            await teamService.RequestUpdateTeam(overrideCurrentStage: true);
        }

        Log("Updated team members info");
    }

    private async Task UnloadSea(CancellationToken token)
    {
        Log("Start");
        Env.Di.TryResolve<IFleetBattles>()?.ForceStopBattle().Forget();
        Log("Finished ForceStopBattle");
        await Scenes.Unload(scenes.Boating).Shared(token);
        Log($"Unloaded scene '{scenes.Boating}'");
    }

    private void Log(string step) => logger.Log(LogLevel.Log, $"{nameof(RefreshBoatingScreenIfNeeded)}: {step}");
}
