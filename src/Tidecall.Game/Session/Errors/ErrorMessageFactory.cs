using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>Finds the configuration's rule for an error and makes the message that carries the rule out.</summary>
public sealed class ErrorMessageFactory(
    Model model,
    Logger logger,
    IMessageHub messageHub,
    AuthService authService,
    IAuthTokenProvider authTokenProvider,
    GetMainScopeCancellationToken sessionToken,
    IConnectionManager connection,
    IApplicationConnectedLifecycleManager lifecycleManager)
{
    /// <summary>Of the rule for all errors that have none of their own.</summary>
    public const string DefaultValue = "default";

    public bool IsReady => model.IsReady;

    /// <summary>The first rule of the value's enumeration that gives its name or number, else the first "default" rule.</summary>
    public ErrorRuleEntry? FetchRule(Enum value, bool silent = false)
    {
        if (!IsReady)
        {
            logger.LogRelease(LogLevel.Warning, $"Attempting to fire error {value} before model is loaded!");
            return null;
        }

        var rules = model.GetAll<ErrorRuleEntry>().Where(rule => rule.Type == value.GetType().FullName).ToList();
        var found = rules.Find(rule => rule.Value == value.ToString() || rule.Value == value.ToString("D"))
            ?? rules.Find(rule => rule.Value == DefaultValue);
        if (found is null && !silent)
            logger.LogRelease(LogLevel.Warning, $"No default rule was found for error {value}!");
        return found;
    }

    public ErrorMessage BuildMessage(
        ErrorRuleEntry rule, string debugText = "", string extraText = "", Action? onClosed = null) => new(rule)
    {
        TitleKey = rule.Title,
        MessageKey = rule.Message,
        DebugText = debugText,
        ExtraText = rule.ExtraInfoVisible ? extraText : "",
        OnErrorShown = rule.NeedLogout ? connection.Dispose : null,
        OnErrorClosed = () =>
        {
            onClosed?.Invoke();
            Enforce(rule, "Server error");
        },
    };

    /// <summary>Logs out or restarts, if the rule asks for either.</summary>
    public void Enforce(ErrorRuleEntry rule, string restartReason)
    {
        if (rule.NeedLogout)
            Logout().Forget();
        else if (rule.NeedRestart)
            RestartApplication(restartReason);
    }

    public void RestartApplication(string reason)
    {
        messageHub.PublishMessage(new Message.Network.Reconnection(reason));
        lifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    private async Task Logout()
    {
        if (authTokenProvider.AuthCredentials is { Type: var type } && authService.IsLoggedIn(type))
            await authService.Logout(type, sessionToken());
        authService.AfterLogout(null);
    }
}
