/*
 * Checks the shop page, the offers made when currency is lacking and the pelican's promotion
 * popup, all against a scripted server. The constructor prepares the replies for store purchases,
 * while tests that pay with pearls register their own reply or refusal. Tests sail to a stage,
 * reach the offers and tap prices as a player would, with AwaitOffers holding them back until the
 * shop has laid everything out. Outcomes are read from the screen in front, the items owned and
 * the requests the server received.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Screens;

public sealed class ShopPageTests : MetaScreenRig
{
    private static readonly BaseItemEntry Coins = Model.Settings.SoftCurrencyItem, Pearls = Model.Settings.HardCurrencyItem;

    /// <summary>
    /// Sorted by sibling index, so the result does not depend on the order in which the scene
    /// search finds the views. The query runs afresh at each enumeration and therefore shows the
    /// current scene.
    /// </summary>
    private static IEnumerable<string> Titles => Scenes.FindAll<ShopPurchaseView>()
        .OrderBy(view => view.Object.SiblingIndex).Select(view => view.TitleText.Text);

    public ShopPageTests()
    {
        Server.Answer<PurchaseWithIAPRequest>(new PurchaseWithIAPReply());
        // Built when the request comes in, because it repeats the store ID of the latest purchase
        // request. A verification without an earlier purchase would fail on the empty list.
        Server.Answer<VerifyIAPPurchaseRequest>(_ => new VerifyIAPPurchaseReply
        {
            Results =
            {
                new VerifyIAPPurchaseReply.Types.IAPVerificationResult
                {
                    StoreId = Server.Received<PurchaseWithIAPRequest>()[^1].StoreId,
                    Reward = Reward(RewardSource.InAppPurchase, Pearls, 80),
                },
            },
        });
    }

    [Fact]
    public void FromTheMenuTheShopStaysOpenAfterAPurchaseAndBackLeadsToTheSea()
    {
        Server.Answer<PurchaseRequest>(new BufferedRewardReply { JsonReward = Reward(RewardSource.InGamePurchase, Coins, 5000) });
        Sail(stage: 6);
        Game.TapElement(UiElementId.ShopButton);
        AwaitOffers();
        Assert.Single(Game.ShownLabels(), label => label.Text == "Best value");
        // Views at the same height form one line, and the highest comes first. The expected counts
        // add up to eight offers in five lines.
        var lines = Scenes.FindAll<ShopPurchaseView>().GroupBy(view => view.UiRect.AnchoredPosition.Y).OrderByDescending(line => line.Key);
        Assert.Equal([1, 2, 2, 2, 1], lines.Select(line => line.Count()));
        // Opened from the menu, the shop shows no back button of its own. The test about lacking
        // coins checks the opposite case.
        Assert.False(Scenes.Find<ShopPage>()!.BackButton!.Object.Active);

        // The dollar price is paid through the store and the plain number in pearls, and each has
        // its own wording in the confirmation. The shop must be in front again after both.
        foreach (var (price, answer) in new[] { ("$0.99", "Yes, please"), ("60", "Buy") })
        {
            Game.Tap(price);
            Answer(answer);
            AwaitFront(SMItem.SMPopup.ObtainItemsPopup);
            Back(to: SMItem.SMScreen.ShopPage);
        }

        // Only the pearl purchase uses this request, since the store purchase travels as
        // PurchaseWithIAPRequest.
        Assert.Equal("purchase_sack_of_coins", Assert.Single(Server.Received<PurchaseRequest>()).PurchaseId);
        // The player starts with 50 pearls and 100 coins, as the refused purchase below shows. The
        // scripted rewards add 80 and 5000, and the price of 60 pearls is not taken off here.
        Assert.Equal((130, 5100), (Owned(Pearls), Owned(Coins)));

        Game.TurnWheel(Scenes.Find<ShopScrollerView>()!, -30);
        Game.Run(1);
        // 1200 is more than the 130 pearls owned, so the tap leads to the way back to the pearl
        // offers instead of a confirmation.
        Game.Tap("1200");
        Game.Tap("To the pearls");
        AwaitFront(SMItem.SMScreen.ShopPage);
        Game.Run(1);
        Game.Tap("$19.99");
        Answer("Not now");

        // After a failed price update the offers sold through the store must be locked, while
        // those paid in pearls stay open.
        Game.Service<IMessageHub>().PublishMessage(new Message.State.StorePricesChanged(Success: false));
        Assert.All(Scenes.FindAll<ShopPurchaseView>(), view => Assert.Equal(!view.ShopPurchase.IsInApp, view.Button.Interactable));
        Back(to: SMItem.SMScreen.BoatingScreen);
    }

    [Fact]
    public void ARefusedPurchaseIsExplainedAndCostsNothing()
    {
        Server.Refuse<PurchaseRequest>(ServerError.Types.Code.Internal);
        Sail(stage: 6);
        Open(SMItem.SMScreen.ShopPage);
        AwaitOffers();
        Game.TurnWheel(Scenes.Find<ShopScrollerView>()!, -30);
        Game.Run(1);
        // The player owns 50 pearls, so 15 is affordable and the purchase really reaches the
        // server that refuses it.
        Game.Tap("15");
        AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        Assert.EndsWith("Coins for 15 Pearls", Scenes.Find<ConfirmationPopup>()!.MessageLabel.Text);
        Answer("Buy");
        Game.RunInRealTimeUntil(() => Game.Shows("Something sprang a leak"), seconds: 5);
        Assert.Equal((50, 100), (Owned(Pearls), Owned(Coins)));
        // The lock that a purchase puts on the input must be lifted after a refusal too, or the
        // player would be stuck.
        Assert.False(Game.Service<ThrobberService>().Locked);
    }

    [Fact]
    public void LackingCoinsAndThePearlsToTradeLeadsToTheShopAndAPurchaseLeadsBack()
    {
        Sail(stage: 6);
        var callbacks = 0;
        // With 100 coins and 50 pearls the player can neither pay 4000 coins nor trade for them,
        // so Trade leads on to the pearls. The counter shows that the callback has run once by the
        // time the shop is open.
        Game.Service<ScreenManagerLinkingService>().NotEnoughItems(Coins.ToInventoryItem(4000), () => callbacks++, null, null);
        Game.Tap("Trade");
        Game.Tap("To the pearls");
        AwaitOffers();
        Assert.Equal(1, callbacks);
        Assert.True(Scenes.Find<ShopPage>()!.BackButton!.Object.CanBeTapped());

        Game.Tap("$0.99");
        // Declining first shows that the offer can still be bought afterwards.
        Answer("Not now");
        Game.Tap("$0.99");
        Answer("Yes, please");
        AwaitFront(SMItem.SMPopup.ObtainItemsPopup);
        // This visit began with a lack of coins, so the purchase leads back to the sea and not to
        // the shop.
        Back(to: SMItem.SMScreen.BoatingScreen);
        Assert.Equal(130, Owned(Pearls));
        Assert.Empty(Server.Received<PurchaseRequest>());

        // A gap of millions is answered with advice to fight on and no way to the pearls.
        Game.Service<ScreenManagerLinkingService>().NotEnoughItems(Coins.ToInventoryItem(9_000_000), null, null, null);
        AwaitFront(SMItem.SMPopup.InsufficientMoneyPopup);
        Assert.True(Game.Shows("A few more battles will do it.") && !Game.Shows("To the pearls"));
    }

    [Fact]
    public void CoinsThatComeWhileTheyAreLackingEndTheOffer()
    {
        Sail(stage: 6);
        // One coin more than the 100 owned, so the single coin added below closes the gap and must
        // end the popup by itself.
        Game.Service<ScreenManagerLinkingService>().NotEnoughItems(Coins.ToInventoryItem(101), null, null, null);
        AwaitFront(SMItem.SMPopup.CurrencyConversionPopup);
        Game.Service<InventoryService>().AddItem(Coins.ToInventoryItem(1));
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Assert.Empty(Server.Received<PurchaseRequest>());
    }

    [Fact]
    public void OffersKeepTheirOrderAndComeOnceWhateverHasArrivedAndTheirBundlesAreLetGo()
    {
        Sail(stage: 6);
        var offers = Game.Service<ShopService>().RetrieveOffers(ShopOfferEntry.Section.Main);
        // Holds the fourth offer's bundle before the shop asks for it, to show that an offer whose
        // bundle is already there does not move ahead of the others.
        var early = new BundleLoader<PurchaseBundleData>(Game.Service<PurchasesBundleService>());
        Game.Finish(early.LoadBundle(offers[3].ShopOfferEntry!));
        var argument = new ShopPage.Argument(GoBackAfterPurchase: false);
        // Without transitions the first visit ends at once, perhaps while its offers are still
        // loading. They must not appear a second time in the next visit.
        Game.Service<ScreenManager>().EnqueueGoToState(SMItem.SMScreen.ShopPage, argument, TransitionType.None)
            .EnqueueGoBack(TransitionType.None).EnqueueGoToState(SMItem.SMScreen.ShopPage, argument, TransitionType.None);
        Game.Run(1);
        AwaitOffers();
        Assert.Equal(Offer.InShop.Select(offer => offer.Title), Titles);

        var shop = Scenes.Find<ShopScrollerView>()!;
        // The first setup is left running and overtaken by the second, which is the only one
        // awaited. Each title must still come once.
        shop.Setup(offers, (_, _) => { }, default).Forget();
        var second = shop.Setup(offers, (_, _) => { }, default);
        Game.RunWithServerUntil(() => second.IsCompleted);
        Assert.Equal(Offer.InShop.Select(offer => offer.Title), Titles);
        // Let go before the wait below, since a bundle still held here could keep the group from
        // emptying.
        early.Dispose();

        Back(to: SMItem.SMScreen.BoatingScreen);
        var group = AssetBundlesControl.GetManager<AsynchAssetBundleManager>(BundleGroups.Purchases)!;
        Game.RunUntil(() => group.GetInRamBundles().Count == 0, seconds: 120);
    }

    [Fact]
    public void ThePelicanComesBackForOneMoreLookAndSellsTheChosenBundle()
    {
        Sail(stage: 4);
        Reach(5);
        AwaitTurnOf(SMItem.SMPopup.PromoTriggerPopup);
        // A tap near the corner, beside the popup, asks for a farewell, and One more look takes it
        // back.
        Game.Tap(new Vector2(4));
        Game.Tap("One more look");
        AwaitFront(SMItem.SMPopup.PromoTriggerPopup);
        Assert.True(Game.Shows("8000") && Game.Shows("30000"));

        var goods = Scenes.Find<PromoTriggerPopup>()!.PromoPanel.InventoryView.ScrollerContent;
        // Remembered to show that the goods stand where they stood after another popup has covered
        // them.
        var place = goods.AnchoredPosition;
        var notice = new ConfirmationPopup.Argument("Notice", "It covers him.", "Fine", null);
        Game.Service<ScreenManager>().EnqueueShowPopup(SMItem.SMPopup.ConfirmationPopup, notice, TransitionType.Default);
        AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        Back(to: SMItem.SMPopup.PromoTriggerPopup);
        Assert.Equal(place, goods.AnchoredPosition);

        Game.Tap("$12.99");
        Answer("Yes, please");
        AwaitFront(SMItem.SMPopup.ObtainItemsPopup);
        Back(to: SMItem.SMScreen.BoatingScreen);
        Assert.Equal("purchase_storm_hoard_5", Assert.Single(Server.Received<PurchaseWithIAPRequest>()).PurchaseId);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ThePelicanStaysAwayOnceAnOfferWasBoughtOrHeWasLetGo(bool bought)
    {
        Sail(stage: 4);
        if (bought)
        {
            var shop = Game.Service<ShopService>();
            // Raises the count directly, so the offer counts as bought without any popup or server
            // reply.
            shop.IncreasePurchaseHistoryCount(shop.RetrieveAll().Single(sold => sold.PurchaseEntry.Id == "purchase_storm_hoard_5"));
        }
        else
        {
            Reach(5);
            AwaitTurnOf(SMItem.SMPopup.PromoTriggerPopup);
            Game.PressBack();
            Game.Tap("Let him go");
        }

        // In the second case the stage is already 5, so arriving there again must not bring him
        // back either.
        Reach(5);
        Game.Run(2);
        Assert.True(Game.IsInFront(SMItem.SMScreen.BoatingScreen));
    }

    private void Reach(int stage) => Game.Service<MainStageService>().MoveToStage(stage, NumberingType.Positive);

    /// <summary>
    /// Being in front is not enough, because offers arrive one by one. The comparison accepts too
    /// many, so a duplicate fails in the test's own check instead of in a timeout.
    /// </summary>
    private void AwaitOffers() =>
        Game.RunWithServerUntil(() => Game.IsInFront(SMItem.SMScreen.ShopPage) && Titles.Count() >= Offer.InShop.Count);
}
