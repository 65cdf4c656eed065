using Google.Protobuf;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>
/// Connects, logs in and has the content loaded, once for each life of the loader scope, and then watches the connection.
/// It shows nothing itself: the connection panels follow its events.
/// </summary>
public sealed partial class SessionHandler(
    Logger logger,
    IApplicationConnectedLifecycleManager lifecycleManager,
    IAuthTokenProvider authTokenProvider,
    IAuthTokenWriter authTokenWriter,
    Model model,
    IMessageHub messageHub,
    IContentLoader contentLoader,
    MaintenanceHandler maintenanceHandler,
    GetMainScopeCancellationToken sessionToken,
    IConnectionManager connection,
    LoginPacing pacing,
    AppConfigNetworkErrorsSettings errorSettings)
    : ILoaderModule, IInitializable, ITickable, IDisposable, IMessageReceiver<Message.UserInput.ApplicationFocus>
{
    private static readonly TimeSpan DefaultInactiveTimeReconnectThreshold = TimeSpan.FromSeconds(600);

    private PylonClient.State connectionState;

    // By the device's clock: on some systems its seconds stand still while it sleeps.
    private DateTime lastValidMessageTime, lastTick;

    public event Action<OnConnectionAttemptEventArgs>? OnConnectionAttempt;

    /// <summary>Not raised when something else tells the player why: a ban, a refused token or version, maintenance.</summary>
    public event Action<OnConnectionFailedEventArgs>? OnConnectionFailed;

    public event Action? OnConnectionEstablished;

    /// <summary>The connection has given up reconnecting.</summary>
    public event Action? OnConnectionError;

    /// <summary>The session is ending.</summary>
    public event Action? OnConnectionLost;

    public event Action? OnConnectionSlowResponse;

    public event Action? OnConnectionSpeedReestablished;

    public event Action<ILoaderModule>? OnExecutionDone;

    public bool ConnectionIsSlow { get; private set; }

    /// <summary>Logged in, with all content loaded. Until then the attempts deal with whatever the server refuses.</summary>
    public bool IsConnected { get; private set; }

    private static double Now => Clock.Seconds(TimeBase.Real);

    public void Initialize()
    {
        Log("SessionHandler.Initialize");
        connection.OnSlowResponse += HandleSlowResponse;
        connection.OnMessageReceived += HandleReply;
        connection.OnStateChange += HandleStateChange;
        messageHub.Subscribe(this);
    }

    public void Dispose()
    {
        OnConnectionLost?.Invoke();
        Log("SessionHandler.Dispose");
        connection.Dispose();
        connection.OnSlowResponse -= HandleSlowResponse;
        connection.OnMessageReceived -= HandleReply;
        connection.OnStateChange -= HandleStateChange;
        messageHub.Unsubscribe(this);
        IsConnected = false;
    }

    public void Tick()
    {
        // Awake again. The server must not hear of it before the new login, or it would take the sleep for play.
        var hasSlept = Clock.UtcNow - lastTick > ITimeProvider.Jump;
        lastTick = Clock.UtcNow;
        if (hasSlept && IsConnected)
            CheckAutoReconnectRule();

        if (!ConnectionIsSlow || connection.IsSlow)
            return;

        ConnectionIsSlow = false;
        OnConnectionSpeedReestablished?.Invoke();
    }

    public void StartExecution() => ConnectWhenSignedIn().Forget();

    public void OnAllExecutionsFinished()
    {
    }

    /// <summary>True when the server answers, be it with a refusal.</summary>
    public async Task<bool> Ping(CancellationToken token = default)
    {
        using var source = CancellationTokenSource.CreateLinkedTokenSource(sessionToken(), token);
        try
        {
            return await connection.SendRequestAsync(new Ping(), source.Token) is not null;
        }
        catch (OperationCanceledException)
        {
            return false;
        }
        catch (Exception failure)
        {
            Log($"Could not run ping command. {failure}", LogLevel.Warning);
            return false;
        }
    }

    public MessageAction OnMessageReceived(Message.UserInput.ApplicationFocus message, bool consumed)
    {
        Log("SessionHandler.OnMessageReceived(ApplicationFocus)");
        if (message.HasFocus && IsConnected)
            CheckAutoReconnectRule();
        return MessageAction.Ignored;
    }

    private async Task ConnectWhenSignedIn()
    {
        await Wait.Until(() => authTokenProvider.Ready, sessionToken());
        StartConnectionAttempt();
    }

    private void CheckAutoReconnectRule()
    {
        Log("SessionHandler.CheckAutoReconnectRule");
        var threshold = model.IsReady ? model.Settings.InactivityAutoReconnectThreshold : DefaultInactiveTimeReconnectThreshold;
        if (Clock.UtcNow - lastValidMessageTime <= threshold)
            return;

        messageHub.PublishMessage(new Message.Network.Reconnection("Too much time has passed since last valid network message"));
        lifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    // Before the session is up, a slow or broken line is the attempt's own affair, and the next attempt is the answer.
    private void HandleStateChange(PylonClient.State previous, PylonClient.State current)
    {
        Log($"SessionHandler.OnStateChange({$"{previous}, {current}".ToUpperInvariant()})");
        connectionState = current;
        if (!IsConnected || current != PylonClient.State.Error)
            return;

        ConnectionIsSlow = false;
        OnConnectionError?.Invoke();
    }

    private void HandleSlowResponse()
    {
        Log("SessionHandler.OnSlowResponse");
        if (!IsConnected)
            return;

        ConnectionIsSlow = true;
        OnConnectionSlowResponse?.Invoke();
    }

    private void HandleReply(IMessage message, Asker asker) =>
        lastValidMessageTime = asker == Asker.Nobody ? lastValidMessageTime : Clock.UtcNow;

    private void Log(string text, LogLevel level = LogLevel.Log) => logger.LogRelease(level, text);
}
