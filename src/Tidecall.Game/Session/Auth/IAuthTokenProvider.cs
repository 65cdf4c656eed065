namespace Tidecall.Game.Session;

public interface IAuthTokenProvider
{
    /// <summary>Raised with <see cref="Ready"/> whenever the credentials are set.</summary>
    event Action<bool>? OnReadyChange;

    /// <summary>The provider that the player last signed in with; null before the first sign-in.</summary>
    AuthProviderData? AuthCredentials { get; }

    /// <summary>Empty when there is none.</summary>
    string GuestAuthToken { get; }

    /// <summary>What the login sends: the guest token as long as there is one, also for a linked profile.</summary>
    AuthProviderData? GameLoginCredentials { get; }

    /// <summary>The login may start: a guest at once, anybody else after signing in during this run.</summary>
    bool Ready { get; }
}

/// <summary>A guest token that goes is kept under another name, from where the profile can be recovered.</summary>
public interface IAuthTokenWriter
{
    /// <summary>Forgets the credentials and the guest token.</summary>
    void ResetAuthProviderData();

    /// <summary>The guest token goes when the user changes.</summary>
    void SetAuthCredentials(AuthProviderData? data);

    /// <summary>An empty token changes nothing.</summary>
    void SetGuestAuthToken(string? token);
}
