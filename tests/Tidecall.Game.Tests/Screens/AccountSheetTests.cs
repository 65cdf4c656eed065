/*
 * Drives the account part of the settings page through a running game and a scripted server. The
 * constructor puts the game at sea with the settings page open, and each test then prepares server
 * replies, acts through taps or Link, and lets the game run until the page or the task has
 * reacted. Replies are set before the action that needs them, because linking asks for the
 * account's heroes before it goes further.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Game.Session.AuthLinkingService;

namespace Tidecall.Game.Tests.Screens;

public sealed class AccountSheetTests : MetaScreenRig
{
    private static readonly AuthProviderData Account = new(AuthProviderType.GooglePlayServices, "angler", "code");

    /// <summary>
    /// xUnit creates a new instance for each test, so each one starts from a freshly opened
    /// settings page and inherits no replies or balance set up by another test here.
    /// </summary>
    public AccountSheetTests()
    {
        Sail(stage: 1);
        Open(SMItem.SMScreen.SettingsPage);
    }

    [Fact]
    public void TheCardFollowsALevelGainedWhileItIsOpen()
    {
        var card = Scenes.Find<SettingsPageAccountSheet>()!.PlayerCharacterSummaryView;
        // One point beyond the need puts the hero barely into level 7, which is why the bar is
        // later expected in its lower half.
        var experience = Game.Service<CharacterService>().GetExpNeededForLevel(7) + 1;
        Game.Service<InventoryService>().AddItems([Model.Settings.ExperienceItem.ToInventoryItem(experience)]);
        Game.RunUntil(() => Game.Hero.Level == 7, seconds: 5);

        Assert.Equal("7", card.Level.Text);
        Assert.InRange(card.ExpBar!.FillAmount, 0, 0.5f);
    }

    [Fact]
    public void WithoutAGamesServiceNothingSpeaksOfSigningIn() =>
        Assert.False(Game.Shows("Sign in") || Game.Shows(SettingsPageTests.Invitation) || Game.Shows("Your account"));

    [Fact]
    public void LinkingBringsAGiftThatIsCollectedOnce()
    {
        var pearls = Model.Settings.HardCurrencyItem;
        // A reply without heroes lets linking finish without the conflict popup that Profile("Bo",
        // "Cy") brings up in the last test.
        Server.Answer<GetPlayerByAuthInfoRequest>(new GetPlayerReply());
        Server.Answer<LinkSocialAccountRequest>(
            new LinkSocialAccountReply { NewAccountLinkingRewardState = AccountLinkingRewardState.Claimable });
        Server.Answer<ClaimAccountLinkingRewardRequest>(
            new ClaimAccountLinkingRewardReply { Reward = Reward(RewardSource.AccountLinking, pearls, 100) });
        Server.Answer<RedeemRewardRequest>(new RedeemRewardReply());
        Assert.False(Game.Shows("Collect"));

        var linking = Link();
        Game.RunWithServerUntil(() => linking.IsCompleted);

        // The first tap is declined with the back key and the second is accepted; the single claim
        // request checked below proves that declining sent nothing.
        Game.TapElement(UiElementId.AccountPageRedeemLoginRewardButton);
        AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        Back(to: SMItem.SMScreen.SettingsPage);
        Game.TapElement(UiElementId.AccountPageRedeemLoginRewardButton).TapElement(UiElementId.ConfirmationPopupChoice1);
        AwaitFront(SMItem.SMPopup.AuthRewardPopup);
        Back(to: SMItem.SMScreen.SettingsPage);
        // The balance starts at 50, so any amount above it means that the gift has arrived: 50 +
        // 100 = 150.
        Game.RunWithServerUntil(() => Owned(pearls) > 50);
        Assert.Single(Server.Received<ClaimAccountLinkingRewardRequest>());
        Assert.Equal((150, false), (Owned(pearls), Game.Shows("Collect")));
    }

    [Fact]
    public void ARefusedLinkAndAGiftThatIsRefusedOrComesEmptyPayNothingAndLeaveThePageAlive()
    {
        var refusal = new ServerError { ErrorCode = ServerError.Types.Code.TeamNoLongerAvailable }; // A code that opens no error panel.
        Server.Answer<GetPlayerByAuthInfoRequest>(new GetPlayerReply());
        Server.Answer<LinkSocialAccountRequest>(refusal);
        var refused = Link();
        Game.RunWithServerUntil(() => refused.IsCompleted);
        Assert.True(Game.Service<IAuthTokenProvider>().AuthCredentials!.IsGuest);

        Server.Answer<LinkSocialAccountRequest>(
            new LinkSocialAccountReply { NewAccountLinkingRewardState = AccountLinkingRewardState.Claimable });
        // A held request stays open until Reply is called, so the loop can give each of the two
        // claims a different answer.
        Server.Hold<ClaimAccountLinkingRewardRequest>();
        var linking = Link();
        Game.RunWithServerUntil(() => linking.IsCompleted);

        // The second round taps the same button again, which also proves that the refusal in the
        // first round left it usable.
        foreach (var reply in new IMessage[] { refusal, new ClaimAccountLinkingRewardReply() })
        {
            Game.TapElement(UiElementId.AccountPageRedeemLoginRewardButton).TapElement(UiElementId.ConfirmationPopupChoice1).Run(2);
            Settle();
            Server.Reply<ClaimAccountLinkingRewardRequest>(reply);
            AwaitFront(SMItem.SMScreen.SettingsPage);
        }

        ExpectProblem("JSON");
        Assert.Equal((50, true), (Owned(Model.Settings.HardCurrencyItem), Game.Shows("Collect")));
        Back(to: SMItem.SMScreen.BoatingScreen);
    }

    [Theory]
    [InlineData("Stay here", ProfileLinkingResult.ConflictCancel)]
    [InlineData("Switch", ProfileLinkingResult.ConflictUseRemote)]
    public void AnAccountWithHeroesOfItsOwnLetsThePlayerChoose(string button, ProfileLinkingResult expected)
    {
        Server.Answer<GetPlayerByAuthInfoRequest>(Profile("Bo", "Cy"));
        var credentials = Game.Service<IAuthTokenProvider>();
        var linking = Link();
        AwaitFront(SMItem.SMPopup.ProfileConflictPopup);
        Assert.True(Game.Shows("Ann, level 1") && Game.Shows("Bo, level 1\nCy, level 1"));

        // Vector2(4) is the point (4, 4), near a corner. The popup must survive this tap, because
        // the next line still needs its button.
        Game.Tap(new Vector2(4));
        Game.Tap(button);
        Assert.Equal(expected, Game.Finish(linking));
        // Staying keeps the guest credentials and switching replaces them; in neither case may a
        // link request reach the server.
        Assert.Equal(expected == ProfileLinkingResult.ConflictCancel, credentials.AuthCredentials!.IsGuest);
        Assert.Empty(Server.Received<LinkSocialAccountRequest>());
    }

    /// <summary>
    /// The task is returned while still running, so that a test can step the game or answer a popup
    /// before it completes.
    /// </summary>
    private Task<ProfileLinkingResult> Link() => Game.Service<AuthLinkingService>().TryToLinkToAuthProvider(Account, default);
}
