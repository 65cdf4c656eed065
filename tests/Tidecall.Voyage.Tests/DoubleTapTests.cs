/*
 * Checks that a hasty second tap on a button that opens a card has the same outcome as a single
 * tap. Each button of a page is first tapped once, and Effect records the card in front, the
 * pearls spent and the gear lost. If a card came up, the same place is tapped twice with three
 * different pauses, and each outcome must equal the first. Return brings the page back before each
 * try, so that the tries start alike.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Scripted;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Voyage.Tests;

/// <summary>Whoever taps twice where once is enough gets what one tap gives.</summary>
public sealed class DoubleTapTests : IDisposable
{
    private readonly Harbour harbour = new();

    private TestGame Game => harbour.Game;

    private ScreenManager Screens => Game.Service<ScreenManager>();

    public void Dispose() => harbour.Dispose();

    [Theory]
    [InlineData(nameof(Page.BoatingScreen), null, nameof(Popup.QuickBattleInitialization))]
    [InlineData(nameof(Page.InventoryPage), null, nameof(Popup.EquipmentPopup))]
    [InlineData(nameof(Page.ShopPage), null, nameof(Popup.ChoicePopup))]
    [InlineData(nameof(Page.TeamManagementPage), "Find crew", nameof(Popup.ChoicePopup))]
    public void ADoubleTapOnWhateverOpensACardTouchesNothingOnTheCard(string name, string? tab, string worstCard)
    {
        Game.Service<MechanicsAvailabilityService>().QuickBattle.SetValue(true, priority: 1000);
        // Pearls and gear give a stray tap something to spend or lose, which Effect would then
        // show.
        Game.Give(harbour.Settings.HardCurrencyItem, 5000);
        Game.GiveGear(60);
        // Single throws if the name in the test data matches no page, so a misspelt case cannot
        // pass.
        var page = TestGame.MetaPages.Append(Page.BoatingScreen).Single(page => page == name);
        Return();

        // Buttons at the same height that open the same card count as one, so of a row of items
        // just the first gets the double taps.
        var cards = new HashSet<(string Name, float Y)>();
        foreach (var place in Buttons())
        {
            var single = Effect(() => Game.Tap(place));
            // Evaluated after the single tap, while its card is still up; a button that opens no
            // popup gets no pauses and is passed over.
            var pauses = Screens.IsAnyPopupVisible() && cards.Add((single.Card, place.Y)) ? new[] { 0.2f, 0.35f, 0.5f } : [];
            foreach (var pause in pauses)
            {
                Return();
                Assert.Equal(single, Effect(() =>
                {
                    Game.Tap(place);
                    Game.Run(pause, step: 0.05f);
                    // A little beside the first tap, as a hand would land.
                    Game.Tap(place + new Vector2(9, -7));
                }));
            }

            Return();
        }

        // Proves that the card named in the test data was really opened and tried; otherwise a
        // page without cards would pass.
        Assert.Contains(cards, card => card.Name == worstCard);

        void Return()
        {
            harbour.Settle(null);
            if (!Game.IsInFront(page))
                Game.Open(page, Game.ArgumentFor(page));
            if (tab is not null)
                Game.Tap(tab);
            Game.Run(0.7f, step: 0.05f);
        }
    }

    /// <summary>Where the buttons of the page in front are.</summary>
    private static List<Vector2> Buttons() =>
    [
        .. Scenes.FindAll<IPressHandler>().Cast<Component>().Select(handler => handler.Object).OfType<UiRect>()
            .Where(target => target.CanBeTapped() && target.GetAbove<SMPage>() is not null).Select(target => target.WorldRect.Center),
    ];

    /// <summary>
    /// Measures by difference: with 5000 pearls before and 4900 after, 100 were spent. The run
    /// after the taps gives cards time to open and purchases time to count.
    /// </summary>
    private (string Card, long PearlsSpent, int GearLost) Effect(Action taps)
    {
        var (pearls, gear) = (Pearls(), harbour.GearCount);
        taps();
        Game.Run(1.2f, step: 0.05f);
        return (Screens.GetTopmostItemName()!, pearls - Pearls(), gear - harbour.GearCount);

        long Pearls() => Game.Hero.GetItemQuantity(harbour.Settings.HardCurrencyItem.Id);
    }
}
