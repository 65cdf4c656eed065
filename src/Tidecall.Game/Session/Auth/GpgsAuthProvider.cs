/*
 * Adapts the games service to the common provider steps; the base class keeps the id and code that
 * DoLogin returns.
 */
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Signs in with the device's games service, whose server auth code becomes the token of the login.</summary>
public sealed class GpgsAuthProvider(IGamesService service) : BaseAuthProviderType
{
    public override AuthProviderType ProviderType => AuthProviderType.GooglePlayServices;

    /// <summary>
    /// Asks the service itself instead of checking the remembered token, so a session that ended in
    /// the service counts as signed out.
    /// </summary>
    public override bool LoggedIn => service.IsAuthenticated;

    public override bool IsAvailable() => service.IsAvailable;

    public override void Setup(bool debug) => service.Activate(debug);

    protected override async Task<LoginResult> DoLogin(bool silent)
    {
        var (success, message) = await service.Authenticate(silent);
        // Id and code are read only after Authenticate has finished.
        return new LoginResult(success, message, AuthProviderData.Authenticated(ProviderType, service.UserId, service.ServerAuthCode));
    }

    protected override Task DoLogout()
    {
        service.SignOut();
        return Task.CompletedTask;
    }
}
