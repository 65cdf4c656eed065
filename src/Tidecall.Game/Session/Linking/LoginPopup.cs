/*
 * Connects the login panel to AuthLinkingService. OnArgument sets the panel up with the providers
 * linked at that moment; a login result then goes to the linking service, and its outcome decides
 * whether the popup closes. A logout is not expected here.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Offers a guest the providers to link the profile to.</summary>
public sealed class LoginPopup : StandardFlowPopup
{
    public LoginPanel Panel { get; init; } = null!;

    [Inject]
    private AuthLinkingService Linking { get; set; } = null!;

    [Inject]
    private Logger Logger { get; set; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        Panel.Initialize(AuthPlacement.LoginPopup, result => HandleLogin(result).Forget(), HandleLogout, Linking.LinkedProviders);
    }

    private async Task HandleLogin(LoginResult login)
    {
        var outcome = await Linking.TryToLinkToAuthProvider(login.AuthProviderData, GetMainScopeCancellationToken());
        // Any other outcome leaves the popup open.
        if (outcome == AuthLinkingService.ProfileLinkingResult.NoConflict)
            HandleBackPressed();
    }

    private void HandleLogout(LogoutResult logout)
    {
        // Should it happen after all, it is logged as a failed assertion and the popup closes
        // without acting on the result.
        Logger.LogRelease(LogLevel.Assert, "HandleLogout is not supposed to be called from LoginPopup");
        HandleBackPressed();
    }
}
