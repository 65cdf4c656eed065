/*
 * Gives providers a common sign-in and sign-out that remembers the user id and token of the last
 * success. Login and Logout are the fixed outer steps, and subclasses supply DoLogin and, if
 * needed, DoLogout.
 */
using Tidecall.Proto;

namespace Tidecall.Game.Session;

public abstract class BaseAuthProviderType : IAuthProvider
{
    private static readonly HashSet<AuthPlacement> DefaultPlacements =
        [AuthPlacement.Settings, AuthPlacement.LoginPage, AuthPlacement.LoginPopup];

    public abstract AuthProviderType ProviderType { get; }

    public virtual bool LoggedIn => Token is not null;

    public string? UserId { get; private set; }

    public string? Token { get; private set; }

    public virtual IReadOnlySet<AuthPlacement> VisiblePlacements => DefaultPlacements;

    public virtual bool IsAvailable() => true;

    public virtual void Setup(bool debug)
    {
    }

    public async Task<LoginResult> Login(bool silent)
    {
        var result = await DoLogin(silent);
        // A failed attempt leaves the earlier id and token in place.
        if (result.Result)
            (UserId, Token) = (result.AuthProviderData.UserId, result.AuthProviderData.Token);
        return result;
    }

    public async Task<LogoutResult> Logout()
    {
        // Signing out twice is harmless: the second call reports success without reaching
        // DoLogout.
        if (!LoggedIn)
            return new LogoutResult(true, "Not logged in", ProviderType);

        await DoLogout();
        (UserId, Token) = (null, null);
        return new LogoutResult(true, "Logged out successfully", ProviderType);
    }

    protected abstract Task<LoginResult> DoLogin(bool silent);

    protected virtual Task DoLogout() => Task.CompletedTask;
}
