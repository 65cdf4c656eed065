/*
 * Keeps the settings page's login panel in line with the linked providers. A sign-in goes to
 * AuthLinkingService, whose AuthLinkingChanged message then comes back here and triggers a
 * refresh.
 */
using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>The login panel of the settings page: signing in links the profile, signing out starts a new session.</summary>
public sealed class SettingsPageLoginPanelWrapper : ComponentSubscriber, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    [Inject] private readonly AuthLinkingService linking = null!;
    [Inject] private readonly AuthService authService = null!;
    [Inject] private readonly GetMainScopeCancellationToken sessionToken = null!;

    public LoginPanel Panel { get; init; } = null!;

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

    /// <summary>
    /// The panel copies the linked providers, so it has to be initialized again after each change
    /// to show the right views.
    /// </summary>
    private void Refresh() => Panel.Initialize(AuthPlacement.Settings, Link, authService.AfterLogout, linking.LinkedProviders);

    /// <summary>
    /// The outcome is not needed here, since a successful link announces itself by message.
    /// </summary>
    private void Link(LoginResult login) => linking.TryToLinkToAuthProvider(login.AuthProviderData, sessionToken()).Forget();
}
