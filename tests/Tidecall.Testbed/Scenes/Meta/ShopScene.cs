/*
 * Follows a player through the offers in one continuous game, so each step starts from the screen
 * the last one left. Moving to stage 5 brings the promotion, a request for coins leads by way of
 * the conversion to the shop, and a gift of pearls at the end makes a purchase there affordable.
 * Waits for a named screen stand between the taps, since the labels tapped belong to the screen
 * awaited.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The pelican's visit, the shop, and what a player short of coins or pearls is offered.</summary>
public sealed class ShopScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToSea().ClosePopups();
        var model = game.Service<Model>();
        Step("reach the pelican's stage");
        game.Service<MainStageService>().MoveToStage(model.GetStage(5));
        game.AwaitFront(SMItem.SMPopup.PromoTriggerPopup);
        game.Run(0.5f);
        Picture("promotion");
        game.Tap("$4.99");
        game.AwaitFront(SMItem.SMPopup.ChoicePopup);
        game.Tap("Not now");
        // Declining leads back to the promotion, which then takes a back press and its own refusal
        // to leave.
        game.AwaitFront(SMItem.SMPopup.PromoTriggerPopup);
        game.PressBack();
        game.Tap("Let him go");

        Step("lack coins");
        game.ClosePopups().Service<MainStageService>().MoveToStage(model.GetStage(6));
        // Asks for 4000 coins directly through the linking service, so no real purchase has to
        // fall short first.
        game.Service<ScreenManagerLinkingService>().NotEnoughItems(model.Settings.SoftCurrencyItem.ToInventoryItem(4000), null, null, null);
        game.AwaitFront(SMItem.SMPopup.CurrencyConversionPopup);
        game.Run(0.5f);
        Picture("conversion");

        Step("lack the pearls for them");
        game.Tap("Trade");
        game.AwaitFront(SMItem.SMPopup.InsufficientMoneyPopup);
        Picture("not-enough");

        Step("go to the shop");
        game.Tap("To the pearls");
        game.AwaitFront(SMItem.SMScreen.ShopPage);
        // The offers are awaited by a price label, with the server running too, because the page
        // can be in front before they are listed.
        game.RunWithServerUntil(() => game.Shows("$19.99"));
        game.Run(0.5f);
        Picture("offers");
        game.Tap("$19.99");
        game.AwaitFront(SMItem.SMPopup.ChoicePopup);
        game.Run(0.5f);
        Picture("no-money-taken");
        game.Tap("Not now");
        game.AwaitFront(SMItem.SMScreen.ShopPage);
        game.TurnWheel(Scenes.Find<ShopScrollerView>()!, -30);
        game.Run(1);
        Picture("more-offers");
        // The pearls are given before the tap on the label 1200, so this path reaches the
        // confirmation and not the shortage popup.
        game.Give(model.Settings.HardCurrencyItem, 1200);
        game.Tap("1200");
        game.AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        game.Run(0.5f);
        Picture("question");
    }
}
