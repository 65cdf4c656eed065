/*
 * Presses the back key in a running game and checks that one press removes one layer. The first
 * test works through popups, a panel and a tooltip on the pages in harbour, the second through the
 * screens that come before the sea. After a press the game runs on for a moment before the check
 * wherever closing takes time, and both tests end by requiring that no problems were recorded.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Screens;

/// <summary>The back key closes what lies on top, and nothing more.</summary>
public sealed class BackKeyTests
{
    [Fact]
    public void OnThePagesItClosesPopupsPanelsAndTooltipsFirst()
    {
        using var game = new TestGame().Start().ToSea().InHarbour();
        SMScreenItemName[] pages =
        [
            SMItem.SMScreen.InventoryPage, SMItem.SMScreen.EquipSlotsUpgradePage, SMItem.SMScreen.CharacterSkillsPage,
            SMItem.SMScreen.TeamManagementPage,
        ];
        foreach (var page in pages)
        {
            game.Visit(page);
            game.Tap(Scenes.FindAll<InfoButton>().First(button => button.IsActiveAndEnabled));
            game.AwaitFront(SMItem.SMPopup.InfoPopup);
            game.PressBack();
            game.AwaitFront(page, seconds: 2);
            // The extra second would expose a back key that closes the popup at once and the page
            // a little later.
            game.Run(1);
            Assert.True(game.IsInFront(page), $"{page} is left.");
        }

        game.Visit(SMItem.SMScreen.CharacterDetailsPage);
        var hero = Scenes.FindAll<CharacterView>().Single(view => view.StatsPanel is not null);
        game.Tap(hero.StatsButtons[0]);
        game.Run(1);
        game.Tap(hero.CharacterStatsView.AllStatViews[Battle.StatType.Tenacity]);
        game.Run(0.5f);
        const string Explanation = "Foes land fewer critical strikes.";
        Assert.True(game.Shows(Explanation));

        // Three layers lie on top of each other here: tooltip, stats panel and page. Each check
        // demands that the upper one is gone and the one below is still there.
        game.PressBack();
        game.Run(0.5f);
        Assert.True(!game.Shows(Explanation) && hero.StatsPanel!.Active);
        game.PressBack();
        game.Run(0.5f);
        Assert.True(!hero.StatsPanel!.Active && game.IsInFront(SMItem.SMScreen.CharacterDetailsPage));
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.BoatingScreen, seconds: 2);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void BeforeTheSeaItComesBackFromADocumentAndFromAnOpenCard()
    {
        using var game = new TestGame().Start();
        game.LoadUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));
        var consent = Scenes.Find<GdprPopup>()!;
        game.Tap(consent.TermsButton);
        Assert.True(game.Shows("No browser has opened. You can read it here:"));
        // The cover with the address lies over the consent popup, so this press may remove only
        // the cover and must leave the consent unanswered.
        game.PressBack();
        Assert.True(!consent.Cover.Object.Active && game.IsInFront(SMItem.SMPopup.GdprPopup));

        game.OpenClassCard(ClassType.Support1);
        game.Tap(game.Creation.GenderButtons.First(button => button.Interactable));
        // The key is pressed while the gender swap is still under way. The close button becoming
        // interactable marks its end, and only then can the test tell that the card has stayed
        // open.
        game.PressBack();
        game.RunUntil(() => game.Creation.CloseFullScreenButton.Interactable, seconds: 3);
        Assert.True(game.Shows("Name your hero"), "The back key left in the midst of the swap.");

        // With the swap over, the same key does close the card and the select button can be tapped
        // again.
        game.PressBack();
        game.RunUntil(() => game.Creation.SelectButton.Object.CanBeTapped(), seconds: 3);
        Assert.False(game.Shows("Name your hero"));
        Assert.Empty(game.Problems);
    }
}
