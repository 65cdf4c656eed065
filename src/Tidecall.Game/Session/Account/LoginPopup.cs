/*
 * Hosts a LoginPanel in a popup and links the profile after a successful sign-in. The panel is set
 * up again with each argument, so it gets the providers linked at that moment.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Offers a guest the providers to link the profile to.</summary>
public sealed class LoginPopup : StandardFlowPopup
{
    [Inject] private readonly AuthLinkingService linking = null!;
    [Inject] private readonly Logger logger = null!;

    public LoginPanel Panel { get; init; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        Panel.Initialize(AuthPlacement.LoginPopup, result => HandleLogin(result).Forget(), HandleLogout, linking.LinkedProviders);
    }

    private async Task HandleLogin(LoginResult login)
    {
        var outcome = await linking.TryToLinkToAuthProvider(login.AuthProviderData, GetMainScopeCancellationToken());
        // A refused link also ends as NoConflict and closes the popup. After ConflictCancel it
        // stays open, so another provider can be tried; after ConflictUseRemote the session
        // restarts anyway.
        if (outcome == AuthLinkingService.ProfileLinkingResult.NoConflict)
            HandleBackPressed();
    }

    private void HandleLogout(LogoutResult logout)
    {
        logger.LogRelease(LogLevel.Assert, "HandleLogout is not supposed to be called from LoginPopup");
        HandleBackPressed();
    }
}
