using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Where a provider's button may be shown.</summary>
public enum AuthPlacement { Undefined, LoginPage, Settings, LoginPopup }

public sealed record LoginResult(bool Result, string Message, AuthProviderData AuthProviderData)
{
    public override string ToString() =>
        $"LoginResult: {AuthProviderData.Type}:{Result} ({Message}), "
        + $"UserId='{AuthProviderData.UserId}', Token='{AuthProviderData.MaskedToken}'";
}

public sealed record LogoutResult(bool Result, string Message, AuthProviderType Type);

/// <summary>One way of signing in. Its operations may finish before they return.</summary>
public interface IAuthProvider
{
    AuthProviderType ProviderType { get; }

    bool LoggedIn { get; }

    /// <summary>Of the last successful sign-in, as is <see cref="Token"/>.</summary>
    string? UserId { get; }

    string? Token { get; }

    IReadOnlySet<AuthPlacement> VisiblePlacements { get; }

    bool IsAvailable();

    void Setup(bool debug);

    Task<LoginResult> Login(bool silent);

    Task<LogoutResult> Logout();
}
