/*
 * Builds the state services of a session in a container, with blank screens in place of the game's
 * own, and offers tests short ways to reach them. StartSession ends the session before it,
 * registers everything anew and announces that the engine services are ready; the heir's
 * RegisterServer adds the connection. The test host and the input lock outlive a session, whereas
 * the container, the screen stage and the cancellation token belong to one. Dispose fails the test
 * for any problem left in the log.
 */
using Tidecall.Content;
using Tidecall.Game.App;
using Tidecall.Game.Audio;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Tests;

/// <summary>A session's state services over blank screens. Its heirs supply the server.</summary>
public abstract class ServicesRig : IDisposable
{
    protected const string Coins = "item_coins", Pearls = "item_pearls", Dust = "item_tide_dust", Experience = "item_experience";

    /// <summary>
    /// Both the registered popups and OpenPopup go by this list, so a popup that is missing here
    /// can neither open nor be seen by a test.
    /// </summary>
    private static readonly string[] Popups =
        ["AfkRewardsPopup", "ObtainItemsPopup", "LevelUpPopup", "BossFightResultPopup", "TeamChangePopup", "ChoicePopup"];

    /// <summary>
    /// Every blocker of a session locks this one object, which lets a test see whether any of them
    /// still holds the input.
    /// </summary>
    private readonly Lock input = new();
    /// <summary>
    /// Never null, so the first StartSession can cancel it without a check.
    /// </summary>
    private CancellationTokenSource session = new();
    private Container? scope;
    private SceneObject? stage;

    protected static Model Model => BuiltInModel.Instance;

    protected TestHost Host { get; } = new();

    protected bool IsInputBlocked => input.Locked;

    protected CharacterState Hero => Get<CharacterService>().ActiveCharacter;

    protected RewardsService Rewards => Get<RewardsService>();

    protected MechanicsAvailabilityService Mechanics => Get<MechanicsAvailabilityService>();

    protected ScreenManager Screens => Get<ScreenManager>();

    /// <summary>
    /// Throws when two popups are visible at once, so each use also checks that they come one at a
    /// time.
    /// </summary>
    protected string? OpenPopup => Popups.SingleOrDefault(name => Screens.IsVisible(name));

    /// <summary>Every problem in the log that the test has not expected fails it.</summary>
    public virtual void Dispose()
    {
        // Ending the session first lets problems from the shutdown count too. The texts are copied
        // before the host goes, and the check comes last so that a failing test still cleans up.
        EndSession();
        var problems = Host.Problems.Select(line => line.Text).ToList();
        Host.Dispose();
        Assert.Empty(problems);
    }

    /// <summary>
    /// Needs a started session, and answers from the current one only. Do not keep a service across
    /// StartSession.
    /// </summary>
    protected T Get<T>() => scope!.Resolve<T>();

    protected long Owned(string id) => Get<InventoryService>().GetQuantity(id);

    protected void Publish(object message) => Get<IMessageHub>().PublishMessage(message);

    /// <summary>A list that fills with the messages of the type from now on.</summary>
    protected List<T> Listen<T>()
    {
        var (messages, receiver) = (new List<T>(), new MessageReceiver<T>());
        receiver.OnMessage += messages.Add;
        // The subscription belongs to this session's hub; after a restart the list stays as it is
        // and a new one is needed.
        Get<IMessageHub>().Subscribe(receiver, priority: -100);
        return messages;
    }

    protected void ExpectProblems(params string[] texts)
    {
        // The problems must match in number and order, each containing its text. They are then
        // removed, or Dispose would count them again; other log lines stay for tests that read
        // them.
        Assert.Collection(Host.Problems, [.. texts.Select(text => (Action<LogLine>)(line => Assert.Contains(text, line.Text)))]);
        Host.Log.RemoveAll(line => line.IsProblem);
    }

    /// <summary>Ends the session, if there is one, and builds the next.</summary>
    protected void StartSession()
    {
        EndSession();
        // The token source must be new before the container is built, because Register takes its
        // token. Locks left by the old session are cleared, and the message goes out last since
        // Publish needs the new scope.
        session = new CancellationTokenSource();
        input.Clear();
        scope = new Container(null, Register);
        Publish(new Message.State.EngineServicesInitialized());
    }

    protected Task<bool> LoadPlayer() => Get<PlayerService>().LoadContent(Get<IConnectionManager>(), null!, null, session.Token);

    /// <summary>The world is ready and the boating page in front, so the popup queue works.</summary>
    protected void GoToSea()
    {
        // The IsGameReady delegate registered below reads this value.
        Mechanics.Game.SetValue(true, priority: 10);
        Screens.GoToState(SMItem.SMScreen.BoatingScreen, TransitionType.None);
        Host.Run(0.5f);
    }

    /// <summary>Returns the name of the popup that was open.</summary>
    protected string? ClosePopup()
    {
        // Gives a queued popup half a second to open. Null therefore means that none came in that
        // time, not that none is queued for later.
        Host.Run(0.5f);
        if (OpenPopup is not { } name)
            return null;
        Screens.HidePopup(name, TransitionType.None);
        Host.Run(0.5f);
        return name;
    }

    protected List<string> CloseAllPopups()
    {
        var names = new List<string>();
        // Names come out in the order of opening, since closing one gives way to the next.
        while (ClosePopup() is { } name)
            names.Add(name);
        return names;
    }

    protected abstract void RegisterServer(ScopeBuilder builder);

    private static T Template<T>(string name) where T : SMElement, new() => new UiRect(name).Stretch().Add(new T());

    private void EndSession()
    {
        // Cancelling first tells running work to stop before its objects go. The stage goes before
        // the scope that its components were injected from.
        session.Cancel();
        stage?.DestroyNow();
        scope?.Dispose();
    }

    private void Register(ScopeBuilder builder)
    {
        // Copied to a local so that the delegates below keep the token of their own session after
        // the field has moved on.
        var token = session.Token;
        builder.RegisterInstance<Logger>(new EngineLogger());
        builder.RegisterInstance<IMessageHub>(new MessageHub());
        builder.RegisterInstance<ILocalizationService>(new LocalizationService());
        builder.RegisterInstance<ITimeProvider>(new SystemTimeProvider());
        builder.RegisterInstance(Model);
        builder.RegisterInstance(new ScenesList());
        builder.RegisterInstance<GetMainScopeCancellationToken>(() => token);
        builder.RegisterInstance<GetNewMainScopeCancellationTokenSource>(() => CancellationTokenSource.CreateLinkedTokenSource(token));
        builder.RegisterInstance<GetTutorialsList>(() => null);
        // Read when called, not now: the scope is assigned only after this method has returned.
        builder.RegisterInstance<GetMainScope>(() => scope);
        builder.RegisterInstance<IsGameReady>(() => Mechanics.Game.Value);
        builder.Register(di => new NotificationsBlocker(di.Resolve<MechanicsAvailabilityService>().Notifications));
        builder.Register(di => new BackButtonBlocker(di.Resolve<MechanicsAvailabilityService>().BackButton));
        // Both blockers are built over the same input lock, so input counts as blocked whichever
        // of them is used.
        builder.Register(Blocker<CompositeBlocker>);
        builder.Register(Blocker<CompositeBlockerWithThrobber>);
        builder.Register(CreateScreens);
        builder.Register(CreateAudio);
        builder.Register<JsonParserService>();
        builder.Register<ServerSyncPlayerClientDataStorage>();
        builder.Register<ServerSyncCharacterClientDataStorage>().AsSelf().As<IClientDataStorage>();
        builder.Register<SimulatedStore>().As<IStore>();
        // Comes after the store above so that an heir's own IStore takes its place; the shop tests
        // depend on this order.
        RegisterServer(builder);
        RegisterServices(builder);
    }

    private static void RegisterServices(ScopeBuilder builder)
    {
        builder.RegisterEntryPoint<ShopService>();
        builder.RegisterEntryPoint<InappPurchaseService>();
        builder.RegisterEntryPoint<InGamePurchaseService>();
        // There is no scene root here, so the declaration must be able to configure without one.
        new PlayerDependenciesDeclaration().Configure(root: null!, builder);
        builder.Register<PopupRules>();
        builder.RegisterEntryPoint<NotificationPopupService>();
        builder.RegisterEntryPoint<CharacterStatsCollector>();
        builder.RegisterEntryPoint<NotificationShowerService>();
        builder.RegisterEntryPoint<TeamChangeService>();
        builder.RegisterEntryPoint<ScreenManagerDispatchingService>();
    }

    private T Blocker<T>(IResolver di) where T : CompositeLock, new()
    {
        var blocker = new T();
        blocker.RegisterLock(input);
        // Blocking the input through this also blocks notifications, as both locks are held
        // together.
        blocker.RegisterLock(di.Resolve<NotificationsBlocker>());
        return blocker;
    }

    private ScreenManager CreateScreens(IResolver di)
    {
        // Kept in a field so that EndSession can destroy it. It is injected before the host gets
        // it, so its components have their services by their first frame.
        stage = ScreenStage.Create(withRecords: false);
        di.InjectTree(stage);
        Host.Add(stage);
        var screens = ScreenManagerSetup.Create(() => di, di.Resolve<CompositeBlocker>())!;
        screens.AddStatesData([Page("BoatingScreen"), Page("InventoryPage")]);
        screens.AddPopupsData([.. Popups.Select(Popup)]);
        screens.AddOverlaysData([Overlay("GoalNotificationOverlay")]);
        return screens;

        // Pages, popups and overlays are real descriptions over empty templates: navigation and
        // queueing run as usual with nothing drawn.
        static ScreenStateDescription Page(string name) => new() { Name = name, MainPageTemplate = Template<PageProbe>(name) };

        static PopupDescription Popup(string name) =>
            new() { Name = name, PopupTemplate = Template<BlankPopup>(name), CanvasHandlerIdentifier = "Popups" };

        static UIOverlayDescription Overlay(string name) => new() { Name = name, OverlayTemplate = Template<OverlayProbe>(name) };
    }

    private AudioService CreateAudio(IResolver di)
    {
        var (settings, root) = (new SettingsLoader().GetSettings<AudioSettings>()!, Host.Add(new SceneObject()));
        var context = new AudioContext(root.Add(new UpdateManager()), di.Resolve<Logger>());
        var pool = new AudioPoolFactory(root, context, 4);
        var channels = settings.ChannelInfos
            .Select(info => new AudioChannel(info, new VolumeControllerAdapter(() => 1, () => false), pool));
        return new AudioService(settings.MainMixer, new AudioBank(settings.BankSounds), pool, context, channels);
    }

    /// <summary>Takes its reward when it closes, as the reward popups do.</summary>
    private sealed class BlankPopup : SMPopup
    {
        [Inject] private RewardsService rewards = null!;

        private RewardData? reward;

        /// <summary>
        /// Null when the argument carries no reward, as with the plain object that a test passes to
        /// the level-up popup; closing then pays nothing.
        /// </summary>
        public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward) =>
            reward = (argument as IRewardPopupData)?.Reward;

        public override void OnWaiting()
        {
            // The reward may have been consumed elsewhere while the popup was open, so it is taken
            // only if it is still there.
            if (reward is not null && rewards.HasReward(reward.Id))
                rewards.ConsumeReward(reward);
        }
    }
}
