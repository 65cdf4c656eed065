/*
 * Switches between a login and a logout button according to the stored credentials. Refresh runs
 * on subscribing and again on each AuthLinkingChanged message, so the buttons follow a link made
 * elsewhere. Login only opens a popup, while logout runs here and hands its result to AuthService,
 * which restarts the session.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Offers a guest the login popup, if that has anything to offer, and anybody else a sign-out.</summary>
public sealed class LoginLogoutPanel : ComponentSubscriber, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly IAuthTokenProvider authTokenProvider = null!;
    [Inject] private readonly AuthService authService = null!;
    [Inject] private readonly CompositeBlockerWithThrobber blocker = null!;
    [Inject] private readonly GetMainScopeCancellationToken sessionToken = null!;

    public PressReleaseButton LoginButton { get; init; } = null!;

    public PressReleaseButton LogoutButton { get; init; } = null!;

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    protected override void OnCreated()
    {
        LoginButton.OnClick += () => screenManager.EnqueueShowPopup(SMItem.SMPopup.LoginPopup);
        LogoutButton.OnClick += () => Logout().Forget();
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    private void Refresh()
    {
        // Missing credentials count as not logged in, just like a guest's. The two buttons are
        // never shown together, but both are hidden for a guest when no account provider is
        // visible in the popup.
        var loggedIn = authTokenProvider.AuthCredentials is { IsGuest: false };
        (LogoutButton.Object.Active, LoginButton.Object.Active) = (loggedIn, !loggedIn && authService.OffersAccounts(AuthPlacement.LoginPopup));
    }

    private async Task Logout()
    {
        using var block = blocker.DoLock(this);
        // AfterLogout stops only on a failed result; a null one, from an unavailable provider,
        // still resets the credentials and restarts.
        if (authTokenProvider.AuthCredentials is { Type: var type })
            authService.AfterLogout(await authService.Logout(type, sessionToken()));
    }
}
