/*
 * Decides how the game reacts when the server refuses something or ends the connection. Server
 * errors and disconnects each get a rule, configured or built in, which the factory turns into a
 * message; ProcessErrorMessage then raises a popup event, raises the upgrade event or enforces the
 * rule at once. Messages about a failing service or an unusable answer skip the rules and go
 * straight to a popup. The flag hasToldUnasked links the server errors to the failing-service
 * message. Initialize must run before any of these arrive.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Game.Session;

/// <summary>
/// Meets every server error and disconnect with a log line and then a panel, a logout, a restart or nothing. Of what the player has not
/// asked for, and need do nothing about, one panel in a session is enough.
/// </summary>
public sealed class NetworkErrorsHandler(
    Logger logger,
    IConnectionManager connection,
    IMessageHub messageHub,
    ErrorMessageFactory factory,
    IAuthTokenProvider authTokenProvider,
    SessionHandler session,
    LoginPacing pacing,
    AppConfigNetworkErrorsSettings lists) : IInitializable, IDisposable, IMessageReceiver<Message.Network.ServiceFailing>,
    IMessageReceiver<Message.Network.UnusableAnswer>
{
    private const string DefaultErrorTextKey = "error_content";
    private const string BannedTitleKey = "error_title_banned", BannedTextKey = "error_content_banned";

    /// <summary>
    /// Set by the first panel nobody asked for and not cleared again, so it lasts as long as this
    /// handler.
    /// </summary>
    private bool hasToldUnasked;

    public event Action<ErrorMessage>? RequestShowPopup;

    public event Action<ServerError>? RequestShowUpgradePopup;

    public void Initialize()
    {
        connection.RegisterMsgHandler<DisconnectedNotification>(HandleDisconnectedNotification, this);
        connection.OnMessageReceived += HandleServerError;
        messageHub.Subscribe(this);
    }

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.Network.ServiceFailing message, bool consumed)
    {
        // The flag is shared with HandleServerError, so an unasked error shown earlier also
        // silences this panel. The rule asks for neither restart nor logout, so closing the panel
        // leaves the session running.
        if (!hasToldUnasked)
            RequestShowPopup?.Invoke(factory.BuildMessage(new ErrorRuleEntry { Message = "error_service_failing" }));
        hasToldUnasked = true;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Network.UnusableAnswer message, bool consumed)
    {
        // This panel neither reads nor sets hasToldUnasked, so each unusable answer is shown.
        RequestShowPopup?.Invoke(factory.BuildMessage(new ErrorRuleEntry { Message = DefaultErrorTextKey }));
        return MessageAction.Ignored;
    }

    private static bool OnlyInforms(ErrorRuleEntry rule) => rule is { NeedRestart: false, NeedLogout: false };

    private static ErrorMessage Worded(ErrorMessage panel, Code code) =>
        code == Code.PlayerIsBanned ? panel with { TitleKey = BannedTitleKey, MessageKey = BannedTextKey } : panel;

    private static string GetErrorDebugInfo(ServerError error, bool multiline) =>
        $"{error.ErrorCode}:{error.CorrelationId}{(multiline ? "\n" : ":")}{error.RequestName}:{error.Message}";

    private void HandleServerError(IMessage message, Asker asker)
    {
        if (message is not ServerError error)
            return;
        // During connecting, an ordinary refusal is only logged. A code that speaks for itself
        // goes on to a reaction.
        if (!session.IsConnected && !lists.SpeaksForItself(error.ErrorCode))
        {
            logger.LogRelease(LogLevel.Warning, $"Refused while connecting: '{GetErrorDebugInfo(error, multiline: false)}'");
            return;
        }

        // Configured rules count only once the session is connected. Before that the built-in rule
        // applies, and it then always asks for a restart, so ReactionTo passes it on unchanged.
        var rule = (session.IsConnected ? ConfiguredRule(error.ErrorCode) : null) ?? BuiltInErrorRule(error.ErrorCode);
        rule = ReactionTo(error.ErrorCode, rule, asker);
        // Must follow ReactionTo, which reads the flag: set earlier, it would silence the very
        // first unasked error. Of two such errors with visible rules that only inform, the first
        // shows its panel and the second is just logged.
        hasToldUnasked |= asker == Asker.Nobody && rule.Visible;

        // The login is gone, and with it all that this session could still do.
        if (error.ErrorCode == Code.Unauthenticated)
            connection.Dispose();
        // The correlation id is the extra text, which the factory drops unless the rule has
        // ExtraInfoVisible.
        var panel = factory.BuildMessage(rule, GetErrorDebugInfo(error, multiline: true), error.CorrelationId);
        ProcessErrorMessage(Worded(panel, error.ErrorCode), GetErrorDebugInfo(error, multiline: false), error);
    }

    /// <summary>
    /// The order of the cases matters. A rule that restarts or logs out stands as it is; a lost
    /// login whose rule would only inform becomes a restart. After that, an error the player did
    /// not ask for keeps only its severity if the game asked for it, or if an unasked panel was
    /// already shown, unless its code speaks for itself.
    /// </summary>
    private ErrorRuleEntry ReactionTo(Code code, ErrorRuleEntry rule, Asker asker) => asker switch
    {
        _ when !OnlyInforms(rule) => rule,
        _ when code == Code.Unauthenticated => new() { Severity = LogLevel.Warning, NeedRestart = true },
        not Asker.Player when !lists.SpeaksForItself(code) && (hasToldUnasked || asker == Asker.Game) => new() { Severity = rule.Severity },
        _ => rule,
    };

    private void HandleDisconnectedNotification(DisconnectedNotification notification)
    {
        logger.LogRelease(LogLevel.Warning, $"HandleDisconnectedNotification: '{notification.Reason}'");
        connection.Dispose();

        // After a logout a guest has nothing to sign in with again.
        var canSignInAgain = authTokenProvider.AuthCredentials is { IsGuest: false };
        // FetchRule may return the "default" rule here, so the built-in one serves only when the
        // configuration has neither or is not loaded.
        var rule = ConfiguredRule(notification.Reason) ?? BuiltInDisconnectRule(logsOut: canSignInAgain);

        // The connection is closed for good: under a rule that only informs, the game would be left standing dead.
        var message = factory.BuildMessage(OnlyInforms(rule) ? BuiltInDisconnectRule(logsOut: false) : rule);
        // An informing rule made for this very reason still lends its words to the built-in
        // restart. With the message key "x", the panel says "x", and closing it restarts the game,
        // because the copy keeps the built-in rule and its closing action.
        if (OnlyInforms(rule) && rule is { Message.Length: > 0, Value: not ErrorMessageFactory.DefaultValue })
            message = message with { TitleKey = rule.Title, MessageKey = rule.Message };
        ProcessErrorMessage(Worded(message, notification.Reason), $"{notification.Reason}", error: null);
    }

    private void ProcessErrorMessage(ErrorMessage message, string description, ServerError? error)
    {
        logger.LogRelease(message.Rule.Severity, $"ProcessErrorMessage: '{description}'");
        message.OnErrorShown?.Invoke();
        // When pacing forbids another automatic restart, a silent restart becomes a panel, and the
        // restart waits until the player closes it. The rule for a lost login brings no message of
        // its own, hence the default text. A rule with a logout is not held back.
        if (message.Rule is { Visible: false, NeedRestart: true, NeedLogout: false } && !pacing.AllowsAutomaticRestart)
            RequestShowPopup?.Invoke(message.MessageKey.Length > 0 ? message : message with { MessageKey = DefaultErrorTextKey });
        else if (!message.Rule.Visible)
            factory.Enforce(message.Rule, "Server error auto restart");
        else if (error is not null && lists.NeedUpgradeClient(error.ErrorCode))
            RequestShowUpgradePopup?.Invoke(error);
        else
            RequestShowPopup?.Invoke(message);
    }

    /// <summary>
    /// A missing rule is normal here, as the callers have a built-in one, so neither the unloaded
    /// model nor the missing default is worth a warning.
    /// </summary>
    private ErrorRuleEntry? ConfiguredRule(Code code) => factory.IsReady ? factory.FetchRule(code, silent: true) : null;

    /// <summary>
    /// An automatic restart wins over a popup: a code on both lists gives NeedRestart without
    /// Visible, and ProcessErrorMessage then restarts without asking, if pacing allows.
    /// </summary>
    private ErrorRuleEntry BuiltInErrorRule(Code code) => new()
    {
        Message = DefaultErrorTextKey,
        Severity = LogLevel.Error,

        // What speaks for itself ends the attempts to connect, so they must begin anew, or the loader would say "Connecting" for good.
        NeedRestart = lists.NeedAutoRestart(code) || !session.IsConnected,
        Visible = !lists.NeedAutoRestart(code) && lists.NeedToShowErrorPopup(code),
        ExtraInfoVisible = true,
    };

    private static ErrorRuleEntry BuiltInDisconnectRule(bool logsOut) => new()
    {
        Title = "DisconnectPopup_Text_Title",
        Message = "DisconnectPopup_Text_Description",
        Severity = LogLevel.Warning,
        Visible = true,
        NeedLogout = logsOut,
        NeedRestart = !logsOut,
    };
}
