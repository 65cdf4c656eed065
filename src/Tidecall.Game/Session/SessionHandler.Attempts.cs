/*
 * Runs the series of attempts that leads from a configuration to a session with its content
 * loaded. RunAttempts repeats EstablishConnection, which goes through discovery, login and content
 * in that order, and each step can end the attempt with a Failure. IsWorthRetrying and the
 * reconnect window decide whether another attempt follows. A null Failure ends the series without
 * a failure event, and a caller learns the outcome only through the events. The state of the
 * connection comes from the class's other half, which keeps connectionState up to date.
 */
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;
using Reason = Tidecall.Game.Session.FailConnectionAttemptReason;

namespace Tidecall.Game.Session;

public sealed partial class SessionHandler
{
    /// <summary>
    /// The first two share their words, so only the number tells a missing network from a missing
    /// configuration.
    /// </summary>
    public const string ErrorCodeNoInternetConnection = "001 No configuration available";
    public const string ErrorCodeNoConfig = "002 No configuration available";
    public const string ErrorCodeServerError = "003 Server Error";
    public const string ErrorCodeContent = "004 Unreadable Content";

    /// <summary>
    /// Kept between attempts so that its cache lives on; null while discovery is off.
    /// </summary>
    private Ondrel? ondrel;

    /// <summary>Begins a series of attempts with a fresh reconnect window.</summary>
    public void StartConnectionAttempt()
    {
        var config = BuildConfigurations.ConnectionBuildConfig.GetConfig();
        Log($"SessionHandler.StartConnectionAttempt. Config '{config?.Name}'");
        if (config is null)
        {
            Log("Missing Connection Configuration: can't connect to server!", LogLevel.Assert);
            OnConnectionFailed?.Invoke(new(Reason.Unknown, ErrorCodeNoConfig));
            return;
        }

        // Not awaited: the method returns while the series is still running.
        RunAttempts(config).Forget();
    }

    /// <summary>
    /// Completed is tested first, so an unfinished request counts as aborted whatever its result
    /// says.
    /// </summary>
    private static Reason FailureReasonFrom(Utility.WebRequestResult result) => result switch
    {
        { Completed: false } => Reason.Abort,
        { Result: HttpOutcome.ConnectionError } => Reason.ConnectionError,
        { Result: HttpOutcome.ProtocolError or HttpOutcome.DataProcessingError } => Reason.ServerError,
        _ => Reason.Unknown,
    };

    /// <summary>
    /// Without credentials AuthInfo stays unset, which a message field of a protobuf class allows.
    /// </summary>
    private static LoginRequest BuildLoginRequest(AuthProviderData? credentials) => new()
    {
        AuthInfo = credentials?.ToAuthInfo(),
        ClientVersion = Device.Current.ProgramVersion,
        TrackingData = new LoginTrackingData
        {
            Platform = DeviceInfoHelper.GetOperatingSystemType(),
            Store = DeviceInfoHelper.GetStore(),
            DeviceInfo = DeviceInfoHelper.GetDeviceInfo(),
        },
    };

    private async Task RunAttempts(ConnectionConfig config)
    {
        var windowEnd = Now + config.ReconnectAttemptsMaxTime;
        for (var attempt = 1; ; attempt++)
        {
            // Raised before the pause, so that the panels show the attempt while it waits its
            // turn.
            OnConnectionAttempt?.Invoke(new(config, attempt));
            // The count outlasts the series, so even attempt 1 may wait. Pauses run from the
            // latest login: 2, 4, 8, then 12 seconds, each stretched by up to a quarter.
            await pacing.AwaitTurn(sessionToken());
            if (await EstablishConnection(config) is not { } failure || !IsWorthRetrying(failure))
                return;

            // Checked only after a failure, so a running attempt is not cut short. With a window
            // of 30 seconds, a failure at 29 still brings another attempt, and if that one fails
            // at 35 the series gives up.
            if (Now > windowEnd)
            {
                await GiveUp(config, failure);
                return;
            }
        }
    }

    /// <summary>One attempt. Null when there is nothing to retry: it succeeded, or its end is somebody else's to show.</summary>
    private async Task<Failure?> EstablishConnection(ConnectionConfig config)
    {
        Log("SessionHandler.EstablishConnection");
        if (sessionToken().IsCancellationRequested)
        {
            Log("SessionHandler.EstablishConnection was suppressed because of the cancellation token", LogLevel.Warning);
            return null;
        }

        var discovered = await Discover(config);
        // Matches only a discovery that ran and brought no data. When discovery is off the result
        // is null, and the configured host is used below.
        if (discovered is { Data: null })
            return new Failure(FailureReasonFrom(discovered.WebRequestResult));

        connection.Init(config.Name, discovered?.Data.Server ?? config.Host, config.Port, config.IsEncrypted);
        var credentials = authTokenProvider.GameLoginCredentials;
        Log($"SessionHandler: Login credentials {credentials}");
        var (reply, exception) = await SendLogin(config, credentials);
        // SendLogin hands back a cancellation as an ordinary exception, so the session's end must
        // be told apart here, before it is taken for a broken connection.
        if (sessionToken().IsCancellationRequested)
        {
            Log($"{nameof(LoginRequest)} attempt was cancelled", LogLevel.Warning);
            return new Failure(Reason.Abort);
        }

        // No answer and no connection: the discovered address may be what is wrong, so the next
        // attempt should not rely on the cached one.
        if (reply is null && connectionState != PylonClient.State.Connected)
            ondrel?.ClearCache();
        if (reply is not LoginReply login)
            return HandleLoginFailure(credentials, reply, exception);

        // Handed over before the content loads, so the token is passed on even if loading then
        // fails.
        authTokenWriter.SetGuestAuthToken(login.AuthToken);
        if (await LoadContent(config, login) is { } failure)
            return failure;

        (IsConnected, lastValidMessageTime) = (true, Clock.UtcNow);
        // Reached only with the content loaded. Logins that fail earlier never count as a session,
        // so their pauses go on growing.
        pacing.NoteSessionStart();
        OnConnectionEstablished?.Invoke();
        OnExecutionDone?.Invoke(this);
        return null;
    }

    /// <summary>Null when discovery is off.</summary>
    private async Task<OndrelRequestResult?> Discover(ConnectionConfig config)
    {
        if (!config.UseOndrel)
        {
            ondrel = null;
            return null;
        }

        // Replaced only when the address differs, since a new instance would lose the cache.
        if (ondrel?.Url != config.OndrelUrl)
            ondrel = new Ondrel(config.OndrelUrl, ApplicationVersion.GetCurrent());
        var result = await ondrel.Fetch(sessionToken(), config.ConnectionTimeout);
        if (result is { Data: null, WebRequestResult: var web })
        {
            var outcome = web.Completed ? $"Failed with result {web.Result}; message: {web.Content}" : "Aborted";
            Log($"Connection to Ondrel {outcome}", LogLevel.Warning);
        }

        return result;
    }

    private async Task<(IMessage? Reply, Exception? Exception)> SendLogin(ConnectionConfig config, AuthProviderData? credentials)
    {
        using var timeout = TimeLimit(config.ConnectionTimeout);
        try
        {
            return (await connection.SendRequestAsync(BuildLoginRequest(credentials), timeout.Token), null);
        }
        catch (Exception failure)
        {
            // Every exception becomes a value, the time limit included, so that the caller can
            // weigh it together with the connection's state.
            return (null, failure);
        }
    }

    /// <summary>
    /// Null means that no retry is due, and the caller ends the series without raising
    /// OnConnectionFailed.
    /// </summary>
    private Failure? HandleLoginFailure(AuthProviderData? credentials, IMessage? reply, Exception? exception)
    {
        switch (reply)
        {
            // Must stand first, or an illegal token that speaks for itself would also change the
            // credentials and restart.
            case ServerError error when errorSettings.SpeaksForItself(error.ErrorCode):
                return null;
            case ServerError { ErrorCode: Code.IllegalToken or Code.PlayerWasDeleted } when credentials is { IsGuest: true }:
                // Falling back to the guest would send the refused token again; the next session opens with the login panel.
                authTokenWriter.ResetAuthProviderData();
                lifecycleManager.DestroyAndRestartLifeCycleTask();
                return null;
            // Reached with a login other than the guest's, or with none. The guest is tried in the
            // next session; if that token is refused too, the case above resets the credentials.
            case ServerError { ErrorCode: Code.IllegalToken or Code.PlayerWasDeleted }:
                authTokenWriter.SetAuthCredentials(AuthProviderData.Guest(authTokenProvider.GuestAuthToken));
                lifecycleManager.DestroyAndRestartLifeCycleTask();
                return null;
            case null when exception is null && connectionState != PylonClient.State.Error:
                Log($"{nameof(LoginRequest)} attempt failed. The connection was closed for this session.", LogLevel.Warning);
                return null;
            // An exception, such as the time limit, or a connection in the Error state; this
            // failure can be retried.
            case null:
                Log($"{nameof(LoginRequest)} attempt failed. {exception}", LogLevel.Warning);
                return new Failure(Reason.ConnectionError);
            default:
                // Also covers a reply of an unexpected type, named by its descriptor. The code
                // must not be null, since IsWorthRetrying gives up on a server error without one.
                var refusal = reply is ServerError { ErrorCode: var code } ? $"{code}" : reply.Descriptor.Name;
                Log($"{nameof(LoginRequest)} attempt was refused: {refusal}", LogLevel.Warning);
                return new Failure(Reason.ServerError, refusal);
        }
    }

    private async Task<Failure?> LoadContent(ConnectionConfig config, LoginReply login)
    {
        using var timeout = TimeLimit(config.ContentLoadTimeout);
        string problem;
        try
        {
            // The session may have ended while the last content came in; such a success must not
            // be announced.
            if (await contentLoader.LoadContent(connection, config, login, ondrel, timeout.Token))
                return sessionToken().IsCancellationRequested ? new Failure(Reason.Abort) : null;
            // Turns a false that came with the session's end into the cancellation caught below,
            // so it is not logged as a content error.
            sessionToken().ThrowIfCancellationRequested();
            problem = "Load content failed";
        }
        catch (OperationCanceledException)
        {
            Log("Connection succeeded, but loading the content was interrupted because the operation was cancelled", LogLevel.Warning);
            return new Failure(Reason.Abort);
        }
        catch (Exception failure)
        {
            problem = failure.Log();
        }

        Log("Connection succeeded, but loading the content failed: " + problem, LogLevel.Error);
        // When time ran out or the line broke, the content is not to blame. Both reasons are
        // retried, but they give the player different texts once the series gives up.
        if (timeout.IsCancellationRequested || connectionState == PylonClient.State.Error)
            return new Failure(Reason.ConnectionError);

        // Modules that are still waiting must not wake up in the middle of the next attempt.
        timeout.Cancel();
        return new Failure(Reason.CannotLoadContent, ErrorCodeContent);
    }

    /// <summary>
    /// Whoever gets false need not report anything: each path that returns it has raised
    /// OnConnectionFailed already.
    /// </summary>
    private bool IsWorthRetrying(Failure failure)
    {
        Log("SessionHandler.RetryConnectionAttempt");
        // Comes before the reason, as without a network any failure ends the series at once, even
        // inside the window.
        if (!Device.Current.HasNetwork())
        {
            OnConnectionFailed?.Invoke(new(Reason.Unknown, ErrorCodeNoInternetConnection, NetworkReachable: false));
            return false;
        }

        switch (failure.Reason)
        {
            // Without a code the error came from discovery, such as an HTTP 500, and ends the
            // series. A refusal by the game server carries its code and is retried.
            case Reason.ServerError when failure.ErrorCode is null:
                Log("Server Error during connection attempt!", LogLevel.Error);
                OnConnectionFailed?.Invoke(new(Reason.ServerError, ErrorCodeServerError));
                return false;
            case Reason.Abort:
                OnConnectionFailed?.Invoke(new(Reason.Abort));
                return false;
            case Reason.CannotLoadContent:
                Log("Content Loading Failed during connection attempt!", LogLevel.Error);
                return true;
            default:
                return true;
        }
    }

    private async Task GiveUp(ConnectionConfig config, Failure failure)
    {
        if (config.CheckForMaintenance)
            await maintenanceHandler.AwaitForMaintenanceCheck(config);

        // No failure is raised during maintenance, because the maintenance panel tells the player.
        if (maintenanceHandler.IsMaintenance)
            Log("Game is under maintenance!", LogLevel.Warning);
        else
            OnConnectionFailed?.Invoke(new(failure.Reason, failure.ErrorCode, MaxConnectionTimeExpired: true));
    }

    /// <summary>
    /// Cancelled by the time limit or by the session's end, whichever is first. Callers that must
    /// know which one it was ask sessionToken as well, and they dispose of the source.
    /// </summary>
    private CancellationTokenSource TimeLimit(float seconds) => Wait.Limit(TimeSpan.FromSeconds(seconds), sessionToken());

    /// <param name="ErrorCode">What the game server answered; discovery has none.</param>
    private sealed record Failure(Reason Reason, string? ErrorCode = null);
}
