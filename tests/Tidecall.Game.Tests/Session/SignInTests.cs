/*
 * Follows a player's credentials through sign-in, storage, restart and refusal, on the session
 * that SessionRig sets up. Tests script the server's login replies or the games service, tap a
 * login item or call Restart, and then compare Credentials with what Secrets holds. Several play
 * more than one session: what is stored carries over, while the model must be loaded anew for
 * each. Tokens that are no longer in use are looked up in FormerTokens.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Session;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Game.Tests.Session;

public sealed class SignInTests : SessionRig
{
    private const AuthProviderType Provider = AuthProviderType.GooglePlayServices;

    /// <summary>
    /// Null as long as no token has been set aside; otherwise one token to a line, the newest
    /// first.
    /// </summary>
    private static string? FormerTokens => Secrets.Get(PreferencesAuthTokenProvider.PrefFormerAuthTokens);

    private bool IsAskedToSignIn => Panel<LoginPanel>().Object.Active;

    /// <summary>
    /// The last six characters are hidden and what stands before them is shown: ten characters show
    /// four, seven show one, six show none.
    /// </summary>
    [Theory]
    [InlineData("0123456789", "0123******")]
    [InlineData("0123456", "0******")]
    [InlineData("012345", "******")]
    [InlineData("", "")]
    public void TokensAreMasked(string token, string shown) =>
        Assert.Equal($"AuthProviderData: Type=Guest, UserId='', Token='{shown}'", $"{AuthProviderData.Guest(token)}");

    [Fact]
    public void CredentialsStandNowhereInTheClear()
    {
        LoadModel();
        SignIn(Provider);
        Until(() => IsLoaded);
        Restart();
        LoadModel();
        Until(() => IsLoaded);

        // The first session logs in with the provider's code, the second with the token the server
        // gave in reply. The stored provider data below keeps type and user but an empty token.
        Assert.Equal(["provider-secret-1", GuestToken], Server.Received<LoginRequest>().Select(login => login.AuthInfo.Token));
        Assert.Equal("""{"Type":2,"UserId":"angler","Token":""}""", Secrets.Get(PreferencesAuthTokenProvider.PrefAuthProviderData));
        var files = Directory.GetFiles(Host.Options.DataFolder, "*", SearchOption.AllDirectories).Select(File.ReadAllText).ToList();
        // Makes sure the search looks in the right place: without a file that names the stored
        // key, the check that follows would pass on an empty folder as well.
        Assert.Contains(files, text => text.Contains(PreferencesAuthTokenProvider.PrefAuthToken));
        Assert.All(files.Concat(Host.Log.Select(line => line.Text)), text => Assert.DoesNotMatch($"provider-secret|{GuestToken}", text));
    }

    /// <summary>
    /// The stored account is "angler", so only a successful sign-in with that same account may go
    /// on silently. Another account or a failed sign-in leads to the question.
    /// </summary>
    [Theory]
    [InlineData("angler", true, false)]
    [InlineData("somebody else", true, true)]
    [InlineData("angler", false, true)]
    public void TheNextStartSignsInAgainOrAsks(string account, bool succeeds, bool asks)
    {
        Get<IAuthTokenWriter>().SetAuthCredentials(AuthProviderData.Authenticated(Provider, "angler", "old code"));
        Get<IAuthTokenWriter>().SetGuestAuthToken(GuestToken);
        (Games.Account, Games.Outcome) = (account, Task.FromResult(succeeds));
        Restart();
        // Nothing has been read yet, because the new session starts with the next frame.
        Assert.False(Credentials.Ready);
        Host.Frames(2);

        // With somebody else's account the sign-in itself succeeds, so IsAuthenticated can be
        // false at the end only if the game has signed that account out again.
        Assert.Equal((asks, !asks, !asks), (IsAskedToSignIn, Credentials.Ready, Games.IsAuthenticated));
        Assert.Equal(asks ? "" : GuestToken, Credentials.GuestAuthToken);
    }

    [Theory]
    [InlineData("{ broken", "", true)]
    [InlineData("""{"Type":1,"UserId":"editor","Token":""}""", "", true)]
    [InlineData("{ broken", GuestToken, false)]
    public void UnusableStoredCredentialsCountAsNone(string stored, string guestToken, bool asks)
    {
        // Written past the services straight into the store; the Restart makes a session that has
        // to read it. Unusable provider data leads to the question only if there is no guest token
        // to fall back on.
        Secrets.Set(PreferencesAuthTokenProvider.PrefAuthProviderData, stored);
        Secrets.Set(PreferencesAuthTokenProvider.PrefAuthToken, guestToken);
        Restart();
        Host.Frames(2);

        Assert.Equal(asks, IsAskedToSignIn);
        Assert.Equal(asks ? null : AuthProviderData.Guest(GuestToken), Credentials.GameLoginCredentials);
        if (asks)
            Assert.False(LoginItem(AuthProviderType.EditorMock).Object.Active);
    }

    [Theory]
    [InlineData(Code.IllegalToken)]
    [InlineData(Code.PlayerWasDeleted)]
    public void AGuestWhoIsNoLongerKnownIsAskedAndCanBeginAnew(Code refusal)
    {
        Connect();
        // Refuses the known token but lets an empty one in, as a new guest would send it.
        Server.Answer<LoginRequest>(login =>
            login.AuthInfo.Token == "" ? new LoginReply { AuthToken = "new" } : new ServerError { ErrorCode = refusal });
        Restart();
        // The game only asks for a restart here; the rig counts the request and the next line
        // carries it out.
        Until(() => Restarts > 0);
        Restart();
        Host.Frames(2);
        Assert.True(IsAskedToSignIn);

        Connect();
        Assert.Equal("new", Credentials.GuestAuthToken);
        Assert.Equal(GuestToken, FormerTokens);
    }

    [Fact]
    public void NothingEverDeletesAGuestsKeyToTheProfile()
    {
        var logout = new ErrorRuleEntry { Type = "Tidecall.Proto.ServerError+Types+Code", Value = "default", NeedLogout = true };
        Connect();
        // An empty token in the reply leaves the stored one in place. A different one replaces it,
        // and the replaced token is set aside.
        foreach (var (given, kept, aside) in new[] { ("", GuestToken, null), ("another", "another", GuestToken) })
        {
            Server.Answer<LoginRequest>(new LoginReply { AuthToken = given });
            Restart();
            LoadModel(logout);
            Until(() => IsLoaded);
            Assert.Equal((kept, aside), (Credentials.GuestAuthToken, FormerTokens));
        }

        // The logout empties the current token, but it joins the former ones, ahead of the guest
        // token set aside before.
        Server.Push(new DisconnectedNotification { Reason = Code.LoggedInOnAnotherDevice });
        Until(() => Restarts > 0);
        Assert.Equal(("", $"another\n{GuestToken}"), (Credentials.GuestAuthToken, FormerTokens));
    }

    [Fact]
    public void ARefusedProviderFallsBackToTheGuest()
    {
        Server.Refuse<LoginRequest>(Code.IllegalToken);
        SignIn(Provider);

        // The server refuses every login here, so the test waits for the credentials to change and
        // not for a finished load.
        Until(() => Credentials.AuthCredentials is { IsGuest: true });
        Assert.Empty(Failures);
    }

    [Fact]
    public void CallersShareASignInThatIsUnderWay()
    {
        Host.Frames();
        var screen = new TaskCompletionSource<bool>();
        using var impatience = new CancellationTokenSource();
        Games.Outcome = screen.Task;
        var auth = Get<AuthService>();
        // Both calls begin while the screen is open. Cancelling the first must end only that
        // caller's wait: the second still gets the code of sign-in number one.
        var (first, second) = (auth.Login(Provider, impatience.Token), auth.Login(Provider, default));

        impatience.Cancel();
        screen.SetResult(true);

        Assert.True(first.IsCanceled);
        Assert.Equal("provider-secret-1", Host.Finish(second)!.AuthProviderData.Token);
        // A finished sign-in is not handed out again, so a later call starts number two.
        Assert.Equal("provider-secret-2", Host.Finish(auth.Login(Provider, default))!.AuthProviderData.Token);
    }
}
