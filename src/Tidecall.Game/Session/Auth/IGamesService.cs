namespace Tidecall.Game.Session;

/// <summary>The account service of a device's platform.</summary>
public interface IGamesService
{
    /// <summary>The device has one.</summary>
    bool IsAvailable { get; }

    bool IsAuthenticated { get; }

    string? UserId { get; }

    /// <summary>Proves the current sign-in to the game server.</summary>
    string? ServerAuthCode { get; }

    void Activate(bool debugLog);

    /// <param name="silent">Fail rather than show the service's own sign-in screen.</param>
    Task<(bool Success, string Message)> Authenticate(bool silent);

    void SignOut();
}
