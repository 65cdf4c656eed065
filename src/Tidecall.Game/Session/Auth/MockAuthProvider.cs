/*
 * Invents a sign-in without asking any service: both hooks only wait half a second, under the
 * session's cancellation token, and DoLogin then succeeds with made-up credentials.
 */
using Tidecall.Game.Common;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Makes credentials up, for work in an editor; players are never offered it.</summary>
public sealed class MockAuthProvider(IAuthTokenProvider authTokenProvider, GetMainScopeCancellationToken sessionToken)
    : BaseAuthProviderType
{
    private const double DelaySeconds = 0.5;

    public override AuthProviderType ProviderType => AuthProviderType.EditorMock;

    public override bool IsAvailable() => Fake.IsEditor;

    protected override async Task<LoginResult> DoLogin(bool silent)
    {
        // While mock credentials are held, a further login repeats their user id and counts as the
        // same user. Otherwise a new GUID makes a new user.
        var userId = authTokenProvider.AuthCredentials is { Type: AuthProviderType.EditorMock } known ? known.UserId : $"{Guid.NewGuid()}";
        await Wait.Seconds(DelaySeconds, sessionToken());
        return new LoginResult(true, "Mock login", AuthProviderData.Authenticated(ProviderType, userId, $"{Guid.NewGuid()}"));
    }

    protected override Task DoLogout() => Wait.Seconds(DelaySeconds, sessionToken());
}
