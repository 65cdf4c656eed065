/*
 * Shows one of two buttons, depending on the credentials held. The click handlers are attached
 * once, on creation, while Refresh chooses the button on subscribing and on each
 * AuthLinkingChanged message. Login only queues the popup; logout runs here, behind the blocker.
 */
using Tidecall.Game.App;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Offers a guest the login popup, and anybody else a sign-out.</summary>
public sealed class LoginLogoutPanel : ComponentSubscriber, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    public PressReleaseButton LoginButton { get; init; } = null!;

    public PressReleaseButton LogoutButton { get; init; } = null!;

    [Inject]
    private ScreenManager ScreenManager { get; set; } = null!;

    [Inject]
    private IAuthTokenProvider AuthTokenProvider { get; set; } = null!;

    [Inject]
    private AuthService AuthService { get; set; } = null!;

    [Inject]
    private CompositeBlockerWithThrobber Blocker { get; set; } = null!;

    [Inject]
    private GetMainScopeCancellationToken SessionToken { get; set; } = null!;

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    protected override void OnCreated()
    {
        LoginButton.OnClick += () => ScreenManager.EnqueueShowPopup(SMItem.SMPopup.LoginPopup);
        LogoutButton.OnClick += () => Logout().Forget();
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    private void Refresh()
    {
        // Missing credentials count as not logged in, like a guest's, so exactly one button is
        // active.
        var loggedIn = AuthTokenProvider.AuthCredentials is { IsGuest: false };
        (LogoutButton.Object.Active, LoginButton.Object.Active) = (loggedIn, !loggedIn);
    }

    private async Task Logout()
    {
        // The lock is held until the method ends, also when the logout throws, so the screen
        // cannot stay blocked.
        using var block = Blocker.DoLock(this);
        // The type is taken before the wait and stays usable if the credentials change meanwhile.
        // AfterLogout runs only once Logout has returned a result; an exception or cancellation
        // skips it.
        if (AuthTokenProvider.AuthCredentials is { Type: var type })
            AuthService.AfterLogout(await AuthService.Logout(type, SessionToken()));
    }
}
