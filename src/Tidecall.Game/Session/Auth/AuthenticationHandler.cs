/*
 * Runs as a loader step that ends only when valid credentials are stored. Saved credentials lead
 * to a new sign-in with the same provider; if that fails or yields another user, they are reset
 * and the login panel is requested. Both ways meet in Finish, which stores the result and then
 * reports the step as done.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>Makes the credentials ready for the login: signs in again as last time, or else asks for the login panel.</summary>
public sealed class AuthenticationHandler(
    Logger logger,
    AuthService authService,
    IAuthTokenProvider authTokenProvider,
    IAuthTokenWriter authTokenWriter,
    GetMainScopeCancellationToken sessionToken,
    CompositeBlockerWithThrobber blocker) : ILoaderModule
{
    public event Action<LoaderLoginPanelWrapper.Argument>? RequestShowLoginPanel;

    public event Action<ILoaderModule>? OnExecutionDone;

    public void StartExecution() => Authenticate().Forget();

    public void OnAllExecutionsFinished()
    {
    }

    private async Task Authenticate()
    {
        Log($"StartExecution: AuthCredentials='{authTokenProvider.AuthCredentials}'");
        using var block = blocker.DoLock(this);
        if (authTokenProvider.AuthCredentials is not { } saved)
        {
            Log("missing credentials, show login panel");
            ShowLoginPanel();
            return;
        }

        // Success alone is not enough: the device may now be signed in to another account, which
        // would open a different profile than last time.
        if (await authService.Login(saved.Type, sessionToken()) is { Result: true } result && result.AuthProviderData.HasUserIdOf(saved))
        {
            Log("credentials are found and valid");
            Finish(result);
            return;
        }

        Log("wrong credentials, show login panel");
        authTokenWriter.ResetAuthProviderData();
        // The sign-in may have succeeded for the wrong user, so the provider is signed out before
        // the panel offers a fresh choice.
        if (authService.IsLoggedIn(saved.Type))
            await authService.Logout(saved.Type, sessionToken());
        ShowLoginPanel();
    }

    private void ShowLoginPanel()
    {
        Log("ShowLoginPanel()");
        RequestShowLoginPanel?.Invoke(new LoaderLoginPanelWrapper.Argument(result =>
        {
            Log($"LoginPanel: authenticated with '{result}'");
            Finish(result);
        }));
    }

    private void Finish(LoginResult result)
    {
        // Stored before the event, so whoever continues the loading finds the new credentials.
        authTokenWriter.SetAuthCredentials(result.AuthProviderData);
        OnExecutionDone?.Invoke(this);
    }

    private void Log(string text) => logger.LogRelease(LogLevel.Log, $"AuthenticationHandler: {text}");
}
