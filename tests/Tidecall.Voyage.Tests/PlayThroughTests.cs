/*
 * Drives one player through a whole game: sign-in, a new hero, the lessons, a shortage of coins
 * and play up to stage 30, then six outings to further pages and popups. The logbook listens on
 * the message hub and gathers screens, skies, beaten bosses and trouble, which the assertions
 * read, so it has to be subscribed before play begins. Each outing starts from the boating screen,
 * to which BackToSea returns by pressing back. Open and Peek make the single steps and wait for
 * the screen they expect before going on.
 */
using System.Reflection;
using Tidecall.Content.Tutorial;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Voyage.Tests;

/// <summary>One player's whole game against the mock server, by taps and keys.</summary>
public sealed class PlayThroughTests : IDisposable
{
    /// <summary>
    /// Compared for equality with the names that were not seen, so the list works both ways: a new
    /// page or popup that no step visits fails the test, and so does an entry here that gets shown
    /// after all.
    /// </summary>
    private static readonly string[] OutOfReach =
    [
        Page.BundlesDownloadPage, // The bundles lie beside the program.
        Popup.SkillDescriptionPopup, // The mock server grants no skills.
        Popup.ConversionTestPopup, // Nothing shows it.
    ];

    private readonly TestGame game = new() { WithTutorials = true };
    private readonly Newcomer player;
    private readonly Logbook logbook;

    /// <summary>
    /// The field initialiser has built the game before this runs, so both helpers share that one
    /// instance.
    /// </summary>
    public PlayThroughTests() => (player, logbook) = (new Newcomer(game), new Logbook(game));

    private int Stage => game.Service<MainStageService>().CurrentStage.StageNumber;

    public void Dispose() => game.Dispose();

    [Fact]
    public void From_the_title_through_every_lesson_to_the_last_stage_and_into_every_page_and_popup()
    {
        game.Start().ToTitle().Tap("Sign in");
        game.AwaitFront(Popup.LoginPopup);
        Settle(Page.InitialPage);
        game.CreateHero();
        game.Service<IMessageHub>().Subscribe(logbook);
        // Having learned the last lesson is not enough: play goes on until no lesson is running
        // either, or it would still be in the way of the taps below.
        player.PlayUntil(() => player.Learned.Count == Lessons.All.Count() && !player.IsBeingTaught);
        // Only the set of taps and their number count, not their order, since what was tapped is
        // sorted first. The expected highlights must therefore be sorted already.
        Assert.Equal(LessonTests.Highlights, player.Tapped.Order());
        RunOutOfCoins();
        // The limit is 10800 seconds, that is three hours.
        player.PlayUntil(() => Stage == 30, seconds: 3 * 3600);
        Assert.InRange(logbook.BossesBeaten, 28, 30);
        // Checked before the outings, while no line of trouble is excused yet. The later check
        // lets one kind of line pass.
        AssertNone(logbook.Trouble);

        // The switch of hero comes last because it leaves the running session for the character
        // selection.
        Action[] outings = [LookAfterTheGear, RunOutOfPearls, ClaimGoals, StudyTheMap, ChangeTheTeam, SignInAndSwitchHero];
        foreach (var outing in outings)
        {
            BackToSea();
            outing();
        }

        BackToSea();
        Assert.Equal(30, Stage);
        // After a change of team the mock server offers the running battle once more.
        AssertNone(logbook.Trouble.Where(line => !line.Contains("received the same battle")));
        Assert.Equal(3, logbook.Skies.Count);
        // Takes the names of all pages and popups, removes those in the logbook and expects
        // exactly the known exceptions to remain.
        Assert.Equal(OutOfReach.Order(), NamesIn(typeof(Page)).Concat(NamesIn(typeof(Popup))).Except(logbook.Screens).Order());
    }

    private static void AssertNone(IEnumerable<string> trouble) => Assert.True(!trouble.Any(), string.Join('\n', trouble));

    /// <summary>
    /// Yields the names of the fields, not their values. The comparison with the logbook works only
    /// as long as each constant holds its own name.
    /// </summary>
    private static IEnumerable<string> NamesIn(Type list) =>
        list.GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => field.Name);

    /// <summary>
    /// The exclamation mark only quiets the compiler. Call this once the screen is open, for
    /// without the component the result is null and its first use throws.
    /// </summary>
    private static T Find<T>() where T : Component => Scenes.Find<T>()!;

    // Honest play leaves the purse too full for this, so it is emptied behind the screens' back.
    private void RunOutOfCoins()
    {
        BackToSea();
        Open(UiElementId.CharacterButton, Page.CharacterDetailsPage);
        Open(UiElementId.EnhanceGearButton, Page.EquipSlotsUpgradePage);
        var (coins, inventory) = (game.Service<Model>().Settings.SoftCurrencyItem, game.Service<InventoryService>());
        // TakeWhile is lazy and asks the logbook again before each slot, so the loop ends as soon
        // as the conversion popup has been shown once.
        foreach (var slot in Find<EquipSlotsUpgradePage>().ListEquipSlots.TakeWhile(_ => !Saw(Popup.CurrencyConversionPopup)))
        {
            Settle(Page.EquipSlotsUpgradePage);
            // The server is charged first, by the amount that the client holds. After the removal
            // below the client would count zero, and the server would keep its coins.
            Env.MockServerDi!.Resolve<MockInventoryHandler>().Charge(coins.Id, inventory.GetQuantity(coins.Id));
            inventory.RemoveItems([coins.ToInventoryItem(inventory.GetQuantity(coins.Id))]);
            game.Tap(slot);
            // The second of running time lets the popup reach the logbook before the loop asks for
            // it.
            game.TapElement(UiElementId.EnhanceGearBuyButton).Run(1);
        }

        // Relies on the loop having stopped with the conversion popup still open, as this button
        // belongs to it.
        game.Tap("Trade");
    }

    private void LookAfterTheGear()
    {
        Open(UiElementId.CharacterButton, Page.CharacterDetailsPage);
        Peek(Find<CharacterView>().AllSlots[EquipmentSlotType.Weapon], Popup.EquipmentComparisonPopup, Page.CharacterDetailsPage);
        game.TapElement(UiElementId.CharacterPageQuickActionButton);
        Settle(Page.CharacterDetailsPage);
        Open(UiElementId.CharacterPageMenuSkillsButton, Page.CharacterSkillsPage);
        BackToSea();

        Open(UiElementId.InventoryButton, Page.InventoryPage);
        Peek(Find<InventoryPage>().InfoButton, Popup.InfoPopup, Page.InventoryPage);
        Peek(Find<InventoryPage>().InventoryView.VisibleItems[0], Popup.EquipmentPopup, Page.InventoryPage);
    }

    private void RunOutOfPearls()
    {
        Open(UiElementId.ShopButton, Page.ShopPage);
        // Both prices have to be on show, because the outing first buys for money and then spends
        // pearls on the other offer.
        game.RunWithServerUntil(() => game.Shows("$0.99") && game.Shows("60"));
        Settle(Page.ShopPage);
        game.Tap("$0.99");
        game.AwaitFront(Popup.ChoicePopup);
        game.Tap("Yes, please");
        game.AwaitFront(Popup.ObtainItemsPopup);
        // The condition is tested before Settle runs, so the popup that is looked for is not
        // closed by the next round. Five purchases are the most; if the pearls last longer, the
        // assertion below fails.
        for (var purchases = 0; purchases < 5 && !game.IsInFront(Popup.InsufficientMoneyPopup); purchases++)
        {
            Settle(Page.ShopPage);
            game.Tap("60");
            game.Run(1);
            // The confirmation is optional: without it the purchase simply goes on.
            if (game.IsInFront(Popup.ConfirmationPopup))
                game.Tap("Buy");
            game.Run(2);
        }

        Assert.True(game.IsInFront(Popup.InsufficientMoneyPopup));
    }

    private void ClaimGoals()
    {
        Open(UiElementId.GoalsButton, Page.DailyGoalsPage);
        // Without a live claim button there is nothing to claim, and the visit to the page is
        // enough.
        if (game.Service<UiElementsRegistry>().GetComponent(UiElementId.ClaimQuestButton) is { Object.IsLive: true } claim)
            game.Tap(claim);
        game.Run(2);
    }

    private void StudyTheMap()
    {
        Open(UiElementId.MapButton, Page.MapProgressionPage);
        game.Tap(Find<MapProgressionPage>().Dots[0]);
        game.AwaitFront(Popup.StageInfoPopup);
        Open(UiElementId.StageInfoBossIcon, Page.EnemyDisplayPage);
        // The page can be in front before its enemy is there, so the outing waits for the enemy
        // too.
        game.RunWithServerUntil(() => Find<EnemyDisplayWorldElement>().Enemy is not null);
    }

    private void ChangeTheTeam()
    {
        Open(UiElementId.TeamCharacterAvatar1, Popup.TeamDetailsPopup);
        BackToSea();
        Open(UiElementId.TeamButton, Page.TeamManagementPage);
        game.TapElement(UiElementId.TeamManagementMenuButtonFindPlayer).Run(1);
        Open(UiElementId.FindPlayerFirstMemberInviteButton, Popup.DynamicContentChoicePopup);
        Open(UiElementId.ConfirmationPopupChoice1, Popup.TeamChangePopup);
        game.Tap("Ahoy!");
        BackToSea();

        Open(UiElementId.TeamButton, Page.TeamManagementPage);
        game.TapElement(UiElementId.TeamManagementMenuButtonFindTeam).Run(1);
        Open(UiElementId.FindTeamFirstTeamJoinButton, Popup.ChoicePopup);
        Open(UiElementId.ConfirmationPopupChoice1, Popup.TeamChangePopup);
        game.Tap("Ahoy!");
    }

    private void SignInAndSwitchHero()
    {
        Open(UiElementId.SettingsButton, Page.SettingsPage);

        // With this key held, the mock server says that the account has a profile already.
        Input.Queue.PressKey(Key.LeftControl);
        game.Tap("Sign in");
        // The key stays down until the conflict is on screen, and is up again before the second
        // sign-in, which is meant to succeed.
        game.RunUntil(() => game.Service<ScreenManager>().IsForegroundItem(Popup.ProfileConflictPopup));
        Input.Queue.ReleaseKey(Key.LeftControl);
        Settle(Page.SettingsPage);

        game.Tap("Sign in");
        Open(UiElementId.AccountPageRedeemLoginRewardButton, Popup.ConfirmationPopup);
        game.Tap(Find<ConfirmationPopup>().ConfirmButton);
        game.AwaitFront(Popup.AuthRewardPopup);
        Settle(Page.SettingsPage);

        game.Tap("Switch hero");
        game.RunWithServerUntil(() => Scenes.Find<CharacterSelectionPage>() is not null && game.IsInFront(Page.CharacterSelectionPage));
        // Has to happen between leaving the hero and selecting him again: the server then finds
        // nine hours of absence, for which the welcome popup is awaited.
        Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.Voyage.LastSeen -= TimeSpan.FromHours(9);
        game.SelectHero();
        game.AwaitFront(Popup.AfkRewardsPopup);
    }

    private bool Saw(string screen) => logbook.Screens.Contains(screen);

    /// <summary>
    /// Needs the button to be on screen already. The extra half second lets the new screen come to
    /// rest before the next tap.
    /// </summary>
    private void Open(UiElementId button, string screen)
    {
        game.TapElement(button).RunWithServerUntil(() => game.IsInFront(screen));
        game.Run(0.5f);
    }

    private void Peek(Component target, string popup, string page)
    {
        game.Tap(target);
        game.AwaitFront(popup);
        Settle(page);
    }

    /// <summary>Closes whatever pops up, until the page has been left in peace for a moment.</summary>
    private void Settle(string page)
    {
        // One round lasts 0.6 seconds and calm falls back to zero at each disturbance, so the page
        // must be in front for three rounds running, about 1.8 seconds. A hundred rounds, about a
        // minute, are the limit.
        for (var (tries, calm) = (0, 0); calm < 3; tries++)
        {
            Assert.True(tries < 100, $"{game.Service<ScreenManager>().GetTopmostItemName()} stays in front of {page}.");
            game.Run(0.6f, step: 0.05f);
            calm = game.IsInFront(page) ? calm + 1 : 0;
            // A page that is topmost but not yet in front only needs time; pressing back then
            // would leave the page itself.
            if (calm == 0 && !game.Service<ScreenManager>().IsTopmostItem(page))
                game.PressBack();
        }
    }

    private void BackToSea() => Settle(Page.BoatingScreen);
}
