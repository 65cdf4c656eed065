/*
 * Wires the session's services into a container, builds the panels they need from bare components
 * and connects both to a scripted server, as a base for session tests. The constructor scripts the
 * default answers and offline texts, then calls Restart, which ends the old session and sets up
 * the next. A test goes on with LoadModel, SignIn and Until, or with Connect, which does all
 * three. Host, Server, Timers and Games outlive a restart, while the container, the canvas and the
 * cancellation source are replaced by it.
 */
using Tidecall.Game.App;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Game.Tests.Session;

/// <summary>The session's services and bare panels, connected to a scripted server. Each offline text is its own key.</summary>
public abstract class SessionRig : IDisposable, IApplicationConnectedLifecycleManager
{
    protected const string GuestToken = "guest-0123456789abcdef0123456789";

    /// <summary>
    /// Set from the start because the constructor's own Restart first ends a session and cancels
    /// this source; scope and canvas are still null then.
    /// </summary>
    private CancellationTokenSource session = new();
    private Container? scope;
    private UiRect? canvas;
    /// <summary>
    /// The number of buttons placed so far in this session, from which Button takes the next free
    /// row.
    /// </summary>
    private int buttons;

    protected SessionRig()
    {
        // The answers must stand before Restart, so that the first session already finds them. A
        // login that a test does not script differently gets the guest token back.
        Server.Answer<LoginRequest>(new LoginReply { AuthToken = GuestToken });
        Server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply());
        Server.PointGameHere();
        string[] keys =
        [
            "loader_connecting", "no_connection_title", "connection_abort_title", "server_error_title", "error_title", "error_content",
            "error_title_banned", "error_content_banned", "purchase_failed", "DisconnectPopup_Text_Title",
        ];
        foreach (var key in keys)
            AddOfflineText(key, key);
        // These two keep their placeholders, so a test can see which arguments were filled in.
        AddOfflineText("loader_connecting_attempt", "attempt {0}");
        AddOfflineText("server_error_content", "{0} / {1}");
        Restart();
    }

    protected TestHost Host { get; } = new();

    protected ScriptedServer Server { get; } = new();

    protected ManualTimers Timers { get; } = new();

    protected FakeGamesService Games { get; } = new();

    /// <summary>
    /// Counts over the whole test, as Failures collects over it: Restart resets neither.
    /// </summary>
    protected int Restarts { get; private set; }

    protected bool IsLoaded { get; private set; }

    protected List<OnConnectionFailedEventArgs> Failures { get; } = [];

    protected IAuthTokenProvider Credentials => Get<IAuthTokenProvider>();

    /// <summary>
    /// Only counts the wish to restart. A test that wants the next session waits for the count to
    /// rise and calls Restart itself.
    /// </summary>
    void IApplicationConnectedLifecycleManager.DestroyAndRestartLifeCycleTask() => Restarts++;

    public void Dispose()
    {
        EndSession();
        Host.Dispose();
        Server.Dispose();
    }

    /// <summary>
    /// Resolves from the current session, so a service fetched before a Restart belongs to the
    /// session that has ended.
    /// </summary>
    protected T Get<T>() => scope!.Resolve<T>();

    protected T Panel<T>() where T : Component => canvas!.GetBelow<T>(includeInactive: true)!;

    /// <summary>
    /// Single holds because BuildPanels makes exactly one item for each provider type; a second one
    /// would throw here.
    /// </summary>
    protected LoginPanelItem LoginItem(AuthProviderType type) =>
        canvas!.GetAllBelow<LoginPanelItem>(includeInactive: true).Single(item => item.Type == type);

    protected void Until(Func<bool> condition) => Host.RunInRealTimeUntil(condition, seconds: 10);

    /// <summary>Stands for the configuration's arrival.</summary>
    protected void LoadModel(params ErrorRuleEntry[] rules)
    {
        // Each session registers a new Model, so this has to be called again after every Restart
        // that should load. The entries go in before IsReady is set, so whoever waits for the flag
        // finds the settings and rules in place.
        Get<Model>().Init([new Settings(), .. rules]);
        // IsReady is set through reflection on ModelRoot, which needs the property to keep a
        // setter, even a private one.
        typeof(ModelRoot).GetProperty(nameof(ModelRoot.IsReady))!.SetValue(Get<Model>(), true);
    }

    protected void SignIn(AuthProviderType type = AuthProviderType.Guest)
    {
        // The session starts only with the next frame after Restart, so frames must pass before
        // the login button is tapped.
        Host.Frames(2);
        Host.Tap(LoginItem(type).Button);
    }

    protected void Connect(params ErrorRuleEntry[] rules)
    {
        // The rules belong to the model of this one session and are gone after the next Restart.
        LoadModel(rules);
        SignIn();
        Until(() => IsLoaded);
    }

    /// <summary>Ends the session and builds the next one, which starts with the next frame.</summary>
    protected void Restart()
    {
        // The old session has to end first, while the fields still point to it; afterwards its
        // source, container and canvas could no longer be reached from here.
        EndSession();
        (session, IsLoaded, buttons) = (new CancellationTokenSource(), false, 0);
        scope = new Container(null, Register);
        // The listeners and loader modules are attached before the first frame, so nothing the
        // session raises or loads from then on is missed.
        Get<IMainLoader>().OnExecutionDone += () => IsLoaded = true;
        Get<SessionHandler>().OnConnectionFailed += Failures.Add;
        foreach (var module in Get<IReadOnlyList<ILoaderModule>>())
            Get<IMainLoader>().SubscribeModule(module);
        foreach (var module in Get<IReadOnlyList<IContentLoaderModule>>())
            Get<IContentLoader>().Subscribe(module);

        canvas = BuildPanels();
        // Injection comes before the canvas joins the host, so the panels have their services by
        // the time frames reach them.
        scope.InjectTree(canvas);
        Host.Add(canvas);
    }

    /// <summary>
    /// The text goes into the JSON unescaped, so it must hold no quotation mark or backslash. With
    /// two dollar signs only double braces insert a value: the key "error_title" gives
    /// {"en":"error_title"}, and the {0} inside a text survives as it is.
    /// </summary>
    private static void AddOfflineText(string key, string text) =>
        Resources.Override(OfflineLocalizationHelper.Folder + key, new TextAsset { Text = $$"""{"en":"{{text}}"}""" });

    /// <summary>
    /// Gives the component a rect of its own below the parent and hands the component back, so it
    /// can be assigned inside an initializer.
    /// </summary>
    private static T On<T>(UiRect parent, T component) where T : Component
    {
        parent.Add(new UiRect { component });
        return component;
    }

    private static UiRect Child(UiRect parent)
    {
        var child = new UiRect();
        parent.Add(child);
        return child;
    }

    /// <summary>
    /// Cancels first, so that work bound to the session's token is told to stop before its panels
    /// and services go. The null checks serve the constructor's Restart, when there is neither
    /// canvas nor container.
    /// </summary>
    private void EndSession()
    {
        session.Cancel();
        canvas?.DestroyNow();
        scope?.Dispose();
    }

    private void Register(ScopeBuilder builder)
    {
        builder.RegisterInstance<Logger>(new EngineLogger());
        builder.RegisterInstance<IMessageHub>(new MessageHub());
        // The rig itself takes the restart requests, which is how they come to be counted in
        // Restarts.
        builder.RegisterInstance<IApplicationConnectedLifecycleManager>(this);
        // The delegate reads the field when it is called. Restart must therefore replace the
        // source before it builds the container, or a service could be given a token that is
        // already cancelled.
        builder.RegisterInstance<GetMainScopeCancellationToken>(() => session.Token);
        builder.RegisterInstance<ILocalizationService>(new LocalizationService());
        // The same instance goes into every session, so its sign-in count and its signed-in state
        // carry over a restart, as do the account and outcome a test has set.
        builder.RegisterInstance<IGamesService>(Games);
        builder.RegisterInstance(new Model());
        builder.RegisterInstance(new CompositeBlockerWithThrobber());
        builder.RegisterInstance(new AppConfigNetworkErrorsSettings
        {
            ForceUpgradeCodes = [Code.UnsupportedClientVersion, Code.UnknownRequest],
            NeedRestartErrorCodes = [Code.ReconnectionRequired],
            IgnoreErrorPopupCodes = [Code.Internal],
        });
        builder.Register<JsonParserService>();
        builder.Register<OfflineLocalizationHelper>();
        builder.Register<ServerSyncPlayerClientDataStorage>();
        builder.Register<ErrorMessageFactory>();
        builder.Register<LoginPacing>();
        builder.Register<CharacterSelectionRedirectionService>().AsImplementedInterfaces();
        builder.RegisterEntryPoint<TroubleSigns>();
        // The connection runs on the manual timers that tests reach through Timers.
        builder.RegisterEntryPoint(_ => new ConnectionManager<ServerError> { Environment = new() { Timers = Timers } });
        builder.RegisterEntryPoint<TimeSyncRequestExecutor>();
        builder.RegisterEntryPoint<TimeSyncService>();
        builder.RegisterEntryPoint<PreferencesAuthTokenProvider>();
        builder.RegisterEntryPoint<SessionHandler>();
        builder.RegisterEntryPoint<AuthenticationHandler>();
        builder.RegisterEntryPoint<ForcedUpgradeHandler>();
        builder.RegisterEntryPoint<MaintenanceHandler>();
        builder.RegisterEntryPoint<MainLoader>();
        builder.RegisterEntryPoint<ContentLoader>();
        builder.RegisterEntryPoint<TimeSyncLoaderModule>();
        builder.RegisterEntryPoint<ServerSyncClientDataStorageLoaderModule>();
        builder.RegisterEntryPoint<AuthService>();
        builder.RegisterEntryPoint<MockAuthProvider>();
        builder.RegisterEntryPoint<GuestAuthProvider>();
        builder.RegisterEntryPoint<GpgsAuthProvider>();
        builder.RegisterEntryPoint<NetworkErrorsHandler>();
        builder.RegisterEntryPoint<PurchaseErrorsHandler>();
    }

    /// <summary>
    /// Builds the smallest tree the panels can work with: labels, buttons and empty rects, linked
    /// by hand. The order matters inside the initializers, since each call to Button takes the next
    /// row on the screen.
    /// </summary>
    private UiRect BuildPanels()
    {
        var root = new UiRect { new Canvas() };
        var (connecting, failed, slow, login) = (Child(root), Child(root), Child(root), Child(root));
        // Two alternative contents of the slow-connection panel, each with a retry button of its
        // own.
        var (late, lost) = (Child(slow), Child(slow));
        foreach (var panel in new[] { connecting, failed, slow })
            panel.Add(new UiGroup());
        connecting.Add(new ConnectionPanel { ConnectionText = On(connecting, new Label()) });
        failed.Add(new NoConnectionPanel
        {
            ErrorMessageTitle = On(failed, new Label()),
            ErrorMessageContent = On(failed, new Label()),
            RetryConnectionButton = Button(failed),
        });
        slow.Add(new SlowConnectionFeedback
        {
            SlowConnectionContent = late,
            NoConnectionContent = lost,
            RetryConnectionButtons = [Button(late), Button(lost)],
        });

        // Walks the enum, so a new provider type gets its login item here without further change.
        foreach (var type in Enum.GetValues<AuthProviderType>())
        {
            var item = Child(login);
            item.Add(new LoginPanelItem { Type = type, Button = Button(item), LoggedInView = Child(item), NotLoggedInView = Child(item) });
        }

        // LoginPanel sits on the very rect it has as its content, so the active state of its
        // object tells whether the player is being asked to sign in. The wrapper sits on the root
        // and so stays active when that rect is hidden.
        root.Add(new LoaderLoginPanelWrapper { Panel = login.Add(new LoginPanel { Content = login }), GuestNote = Child(login) });
        AddNotice<ErrorPanel>(root);
        AddNotice<MaintenancePanel>(root);
        AddNotice<ForcedUpgradePanel>(root);
        return root;
    }

    private void AddNotice<T>(UiRect root) where T : NoticePanel, new()
    {
        var content = Child(root);
        // The panel goes on the root and only its content on the child, so hiding the content
        // leaves the panel itself active.
        root.Add(new T
        {
            Content = content,
            Title = On(content, new Label()),
            Text = On(content, new Label()),
            ButtonLabel = On(content, new Label()),
            Button = Button(content),
        });
    }

    /// <summary>Each in a row of its own, so that none covers another.</summary>
    private PressReleaseButton Button(UiRect parent)
    {
        // Rows are 60 apart and buttons 50 high, which leaves a gap of 10: the first button is at
        // 0, the second at 60, the third at 120. Restart sets the counter back to zero, so a
        // session's buttons stand where the last one's stood.
        var rect = Child(parent);
        (rect.Size, rect.AnchoredPosition) = (new Vector2(50), new Vector2(300, 60 * buttons++));
        rect.Add(new Image { TakesTaps = true });
        return rect.Add(new PressReleaseButton { PlayClickSound = false });
    }

    protected sealed class FakeGamesService : IGamesService
    {
        public string Account { get; set; } = "angler";

        public bool IsAvailable => true;

        /// <summary>The sign-in screen stays open until this completes.</summary>
        public Task<bool> Outcome { get; set; } = Task.FromResult(true);

        public int SignIns { get; private set; }

        public bool IsAuthenticated { get; private set; }

        public string UserId => Account;

        /// <summary>
        /// Ends in the number of sign-ins so far, so a token shows which sign-in it came from and
        /// whether two callers shared one.
        /// </summary>
        public string ServerAuthCode => $"provider-secret-{SignIns}";

        public void Activate(bool debugLog)
        {
        }

        public async Task<(bool Success, string Message)> Authenticate(bool silent)
        {
            // Counted before the wait, so a sign-in whose screen is still open already shows.
            // Outcome is read at this moment too: replacing it later does not affect a sign-in
            // under way.
            SignIns++;
            return (IsAuthenticated = await Outcome, "");
        }

        public void SignOut() => IsAuthenticated = false;
    }
}
