/*
 * Links a guest's profile to a provider account in a whole TestGame that runs against a scripted
 * server, and checks what the game keeps afterwards. The constructor starts the game and scripts
 * the profile lookup. A test then adds its own answers, calls Link and reads the outcome from the
 * game's services. Link and Finish drive the game until a task is done, so a test body reads as
 * plain sequential steps.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Session;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Game.Session.AuthLinkingService;

namespace Tidecall.Game.Tests.Session;

public sealed class LinkingTests : IDisposable
{
    private static readonly AuthProviderData Account = new(AuthProviderType.GooglePlayServices, "angler", "code");
    private static readonly GetPlayerReply Profile = new() { PlayerId = "player", CharacterSlots = new() { FreeUnlockedSlotsCount = 2 } };

    private readonly ScriptedServer server = new();
    private readonly TestGame game;

    public LinkingTests()
    {
        game = new TestGame().StartAgainst(server);
        // The reply is worked out at each request: the account has no profile until a link request
        // has arrived, and has Profile from then on. So a lookup before the link finds no
        // conflict, and the two free slots can come only from one made after it.
        server.Answer<GetPlayerByAuthInfoRequest>(_ => server.Received<LinkSocialAccountRequest>().Any() ? Profile : new GetPlayerReply());
    }

    private AuthLinkingService Linking => game.Service<AuthLinkingService>();

    private IAuthTokenProvider Credentials => game.Service<IAuthTokenProvider>();

    private int RedDots => game.Service<RedDotService>().GetCount(RedDotCategory.Login_Reward);

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void ALinkKeepsTheGuestTokenAndEarnsOneReward()
    {
        var reward = game.Service<JsonParserService>().SerializeObject(new RewardData { Id = "gift" });
        server.Answer<LinkSocialAccountRequest>(
            new LinkSocialAccountReply { NewAccountLinkingRewardState = AccountLinkingRewardState.Claimable });
        server.Answer<ClaimAccountLinkingRewardRequest>(new ClaimAccountLinkingRewardReply { Reward = reward });

        Assert.Equal(ProfileLinkingResult.NoConflict, Link());
        Assert.Equal((Account, "guest token"), (Credentials.AuthCredentials, Credentials.GuestAuthToken));
        Assert.Equal([Account.Type], Linking.LinkedProviders);
        Assert.Equal((2, 1), (game.Service<PlayerState>().FreeUnlockedCharacterSlotsCount, RedDots));

        Finish(Linking.ClaimLinkingProfileReward(default));
        // The second claim must finish without another request; exactly one is counted below.
        Finish(Linking.ClaimLinkingProfileReward(default));
        Assert.Single(server.Received<ClaimAccountLinkingRewardRequest>());
        Assert.Equal(0, RedDots);
    }

    [Fact]
    public void ARefusedLinkChangesNothing()
    {
        server.Refuse<LinkSocialAccountRequest>(ServerError.Types.Code.UserProfileAlreadyLinkedToSnAccount);

        // A refusal gives the same result as a success here, so only the credentials and the
        // provider list tell them apart.
        Assert.Equal(ProfileLinkingResult.NoConflict, Link());
        Assert.True(Credentials.AuthCredentials!.IsGuest);
        Assert.Empty(Linking.LinkedProviders);
    }

    [Fact]
    public void ABlankProfileGivesWayToTheLinkedOneWithoutAQuestion()
    {
        server.Answer<GetPlayerByAuthInfoRequest>(Profile);
        // Held in a local because the property looks the service up anew at each use, and the
        // session ends during this test.
        var (credentials, ended) = (Credentials, false);
        game.Service<SessionHandler>().OnConnectionLost += () => ended = true;

        Assert.Equal(ProfileLinkingResult.ConflictUseRemote, Link());
        Assert.Equal(Account, credentials.GameLoginCredentials);
        game.RunUntil(() => ended);
    }

    private ProfileLinkingResult Link()
    {
        game.Frames();
        var linking = Linking.TryToLinkToAuthProvider(Account, default);
        Finish(linking);
        return game.Finish(linking);
    }

    private void Finish(Task task)
    {
        // IsCompleted is also true for a failed task, so the wait ends either way and the next
        // call takes the outcome.
        game.RunInRealTimeUntil(() => task.IsCompleted, seconds: 10);
        game.Finish(task);
    }
}
