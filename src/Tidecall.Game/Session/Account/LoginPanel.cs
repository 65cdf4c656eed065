/*
 * Shows the provider buttons that fit a placement and turns each click into a sign-in or a
 * sign-out through AuthService. The host passes its callbacks and the set of logged-in providers
 * to Initialize, and HandleClick reads these fields at the time of the click. Callbacks run only
 * after success; a failure or an unavailable provider is dropped, apart from the log.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>A button for each provider that belongs at a placement. What a sign-in or sign-out means is up to its host.</summary>
public sealed class LoginPanel : Component
{
    [Inject] private readonly AuthService authService = null!;
    [Inject] private readonly CompositeBlockerWithThrobber blocker = null!;
    [Inject] private readonly GetMainScopeCancellationToken sessionToken = null!;
    [Inject] private readonly Logger logger = null!;

    private List<LoginPanelItem>? items;
    private HashSet<AuthProviderType> loggedInProviders = [];
    private Action<LoginResult>? onLogin;
    private Action<LogoutResult>? onLogout;

    /// <summary>The parent of the items.</summary>
    public SceneObject Content { get; init; } = null!;

    /// <summary>May be called again at any time. A click on one of the <paramref name="loggedIn"/> providers signs out.</summary>
    public void Initialize(
        AuthPlacement placement, Action<LoginResult> onLogin, Action<LogoutResult>? onLogout = null,
        IEnumerable<AuthProviderType>? loggedIn = null)
    {
        (this.onLogin, this.onLogout, loggedInProviders) = (onLogin, onLogout, [.. loggedIn ?? []]);
        // The items are collected once and then reused. Collecting them on each call would add
        // another click handler every time, and one click would start several operations.
        foreach (var item in items ??= CollectItems())
        {
            item.Object.Active = authService.IsVisible(item.Type, placement);
            item.Initialize(loggedInProviders.Contains(item.Type));
        }
    }

    private List<LoginPanelItem> CollectItems()
    {
        // Inactive items are included because a later call with another placement may show them.
        var found = Content.GetAllBelow<LoginPanelItem>(includeInactive: true);
        foreach (var item in found)
            item.Button.OnClick += () => HandleClick(item.Type).Forget();
        return found;
    }

    private async Task HandleClick(AuthProviderType type)
    {
        using var block = blocker.DoLock(this);
        // Decided by the set the host passed in, not by the provider's own state, so the host must
        // call Initialize again after that set changes.
        var isLoggedIn = loggedInProviders.Contains(type);
        logger.LogRelease(LogLevel.Log, $"LoginPanel: clicked login method '{type}', isLoggedIn={isLoggedIn}");
        if (isLoggedIn)
        {
            // The callback runs while the lock is still held, at least up to its first unfinished
            // await.
            if (await authService.Logout(type, sessionToken()) is { Result: true } logout)
                onLogout?.Invoke(logout);
            return;
        }

        var login = await authService.Login(type, sessionToken());
        logger.LogRelease(LogLevel.Log, $"LoginPanel: login result '{login}'");
        if (login is { Result: true })
            onLogin?.Invoke(login);
    }
}
