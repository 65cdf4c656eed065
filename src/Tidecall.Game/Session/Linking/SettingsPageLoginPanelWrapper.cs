/*
 * Keeps the settings page's login panel in step with the linked providers. Refresh sets the whole
 * panel up again, on subscribing and on each AuthLinkingChanged message, because the panel is
 * handed the providers only at that point.
 */
using Tidecall.Game.App;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>The login panel of the settings page: signing in links the profile, signing out starts a new session.</summary>
public sealed class SettingsPageLoginPanelWrapper : ComponentSubscriber, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    public LoginPanel Panel { get; init; } = null!;

    [Inject]
    private AuthLinkingService Linking { get; set; } = null!;

    [Inject]
    private AuthService AuthService { get; set; } = null!;

    [Inject]
    private GetMainScopeCancellationToken SessionToken { get; set; } = null!;

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    private void Refresh() => Panel.Initialize(AuthPlacement.Settings, Link, AuthService.AfterLogout, Linking.LinkedProviders);

    /// <summary>
    /// The outcome is not looked at here, so a link shows on the panel only with the next Refresh.
    /// </summary>
    private void Link(LoginResult login) => Linking.TryToLinkToAuthProvider(login.AuthProviderData, SessionToken()).Forget();
}
