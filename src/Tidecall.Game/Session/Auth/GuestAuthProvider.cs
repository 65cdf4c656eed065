using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Signs in at once with the stored guest token, which is empty on a device that never logged in.</summary>
public sealed class GuestAuthProvider(IAuthTokenProvider authTokenProvider) : BaseAuthProviderType
{
    public override AuthProviderType ProviderType => AuthProviderType.Guest;

    public override IReadOnlySet<AuthPlacement> VisiblePlacements { get; } = new HashSet<AuthPlacement> { AuthPlacement.LoginPage };

    protected override Task<LoginResult> DoLogin(bool silent) =>
        Task.FromResult(new LoginResult(true, "Logged in successfully", AuthProviderData.Guest(authTokenProvider.GuestAuthToken)));
}
