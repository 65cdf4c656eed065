/*
 * Connects the page's buttons with the other pages and popups, passes screen messages on to
 * BattleLayer and keeps the boss button current. OnCreation wires the clicks, while OnForeground
 * and OnBackground bracket the time in which the page listens for the next battle response. OnShow
 * and OnWaiting announce whether the main game can be seen. The hub messages and the battle
 * response all end in BossButton.UpdateState, which reads the services afresh, so none of the
 * handlers uses the content of its message.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The page over the sea: what there is to see of a battle, and the buttons that lead everywhere else.</summary>
public sealed class BoatingScreen : SMPage,
    IMessageReceiver<Message.Battle.BattleStarted>,
    IMessageReceiver<Message.Battle.BattleEnded>,
    IMessageReceiver<Message.State.AutoBossChallengeCountChanged>,
    IMessageReceiver<Message.State.MainPlotStageChanged>
{
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly BattleService battles = null!;
    [Inject] private readonly AudioService audio = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly Model model = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;

    public BossButton BossButton { get; init; } = null!;

    public QuickBattleButton QuickBattleButton { get; init; } = null!;

    public MapButton MapButton { get; init; } = null!;

    public UberUiComponent TeamButton { get; init; } = null!;

    public UberUiComponent InventoryButton { get; init; } = null!;

    public UberUiComponent GoalsButton { get; init; } = null!;

    public UberUiComponent SettingsButton { get; init; } = null!;

    public TeamCharactersPanel TeamCharactersPanel { get; init; } = null!;

    public BattleLayer BattleLayer { get; init; } = null!;

    /// <summary>
    /// Changes that happen while the page is out of sight don't reach RefreshBossButton. The button
    /// doesn't rely on these messages alone, as it also updates itself when it subscribes.
    /// </summary>
    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenVisible;

    /// <summary>
    /// The handlers are added, not replaced, so a second run on the same buttons would make each
    /// click act twice.
    /// </summary>
    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        TeamCharactersPanel.Object.Active = model.Settings.ExplorationPageTeammatesUiEnabled;
        BossButton.Button.OnClick += HandleBossButton;
        QuickBattleButton.Button.OnClick += () => screenManager.EnqueueShowPopup(SMItem.SMPopup.QuickBattleInitialization);
        // The region is read at the click, not when the page is created, so the map opens at the
        // region current by then.
        MapButton.Button.OnClick += () => screenManager.EnqueueGoToState(
            SMItem.SMScreen.MapProgressionPage, new MapProgressionPage.Argument(stages.CurrentRegion), TransitionType.Default);
        TeamButton.OnClick += () => screenManager.EnqueueGoToState(SMItem.SMScreen.TeamManagementPage);
        InventoryButton.OnClick += () => screenManager.EnqueueGoToState(SMItem.SMScreen.InventoryPage);
        GoalsButton.OnClick += () => screenManager.EnqueueGoToState(SMItem.SMScreen.DailyGoalsPage);
        SettingsButton.OnClick += () => screenManager.EnqueueGoToState(SMItem.SMScreen.SettingsPage);
    }

    /// <summary>
    /// Loading lasts until the world is ready; the main scope's token is passed along to cancel the
    /// wait.
    /// </summary>
    public override Task LoadingTask() => WorldManager.UntilReady(getToken());

    /// <summary>
    /// The foreground flag decides about animation: behind another page, the frenzy widgets change
    /// without one.
    /// </summary>
    public override void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent) =>
        BattleLayer.Handle(message, IsInForeground);

    /// <summary>
    /// Has its counterpart in OnWaiting. OnBackground announces nothing itself, so losing the
    /// foreground is not treated as the game going out of sight.
    /// </summary>
    public override void OnShow() => MessageHub.PublishMessage(new Message.Ui.MainGameVisibilityChange(Visible: true));

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        battles.RegisterOnNextMainBattleResponseReceivedListener(OnNextBattle);
    }

    public override void OnBackground(bool fromForeground)
    {
        base.OnBackground(fromForeground);
        battles.UnregisterOnNextMainBattleResponseReceivedListener(OnNextBattle);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        MessageHub.PublishMessage(new Message.Ui.MainGameVisibilityChange(Visible: false));
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        // Covers a page that is destroyed without having gone to the background. After
        // OnBackground it is a second removal, so the service has to bear one for a listener that
        // is already gone.
        battles.UnregisterOnNextMainBattleResponseReceivedListener(OnNextBattle);
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed) => RefreshBossButton();

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed) => RefreshBossButton();

    public MessageAction OnMessageReceived(Message.State.AutoBossChallengeCountChanged message, bool consumed) => RefreshBossButton();

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed) => RefreshBossButton();

    private void OnNextBattle(StartBattleInfo battle) => BossButton.UpdateState();

    /// <summary>
    /// Returns Ignored because the page only takes a message as a cue to refresh and doesn't claim
    /// it.
    /// </summary>
    private MessageAction RefreshBossButton()
    {
        BossButton.UpdateState();
        return MessageAction.Ignored;
    }

    private void HandleBossButton()
    {
        // BossButton isn't interactable at a count of 1 or more either, so this catches a press
        // that gets through before the button has been refreshed. Nothing is requested then.
        if (characters.ActiveCharacter.AutoBossChallengesCount >= 1)
        {
            logger.LogRelease(
                LogLevel.Debug,
                "Attempt to HandleBossButton when Auto boss challenges count more than 0. Usually it should not be a problem.");
            return;
        }

        audio.Play("boss-button", AudioVolumeGroups.Main);
        battles.RequestFightBoss();
        // Comes after the request, so that the button shows at once what the request has changed
        // in the service, without waiting for a message.
        BossButton.UpdateState();
    }
}
