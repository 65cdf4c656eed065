/*
 * Runs the shop screen: it sets up a shopkeeper and the list of offers, and takes a tapped offer
 * to its purchase. OnArgument builds the content if the scroller has none, and OnWaiting tears it
 * down so that the next visit starts afresh. A tap either goes straight to the shop service or
 * first through a confirmation. The argument decides whether a completed purchase sends the player
 * back to where they came from.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The shopkeeper and the offers of the main section, built anew for every visit.</summary>
public sealed class ShopPage : StandardFlowPage<ShopPage.Argument>, IMessageReceiver<Message.State.PurchaseCompleted>
{
    [Inject] private ShopService shopService = null!;
    [Inject] private InGamePurchaseService inGameService = null!;
    [Inject] private ILocalizationService localization = null!;
    [Inject] private Model model = null!;
    [Inject] private GetMainScopeCancellationToken getToken = null!;

    public ShopScrollerView ScrollerView { get; init; } = null!;

    public ShopkeeperController ShopkeeperController { get; init; } = null!;

    /// <summary>
    /// False without an argument too, so a plain visit to the shop stays open after a purchase.
    /// </summary>
    private bool GoesBack => CurrentArgument is { GoBackAfterPurchase: true };

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // The scroller already counts as initialized while offers are loading, so a second
        // argument during that time doesn't start another build.
        if (!ScrollerView.IsInitialized)
            InitializeShop(ShopOfferEntry.Section.Main).Forget();

        BackButton?.Object.Active = GoesBack;
    }

    /// <summary>Somebody looks for these goods.</summary>
    public override void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent)
    {
        // Other messages are passed over. The search covers only offers that have arrived already.
        if (message is StackableInventoryItem goods)
            ScrollerView.ScrollToOfferOf(goods);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        // Cancels loads that are still running as well, so no offer turns up on a page that is
        // waiting.
        ScrollerView.Clear();
        ShopkeeperController.Clear();
    }

    public MessageAction OnMessageReceived(Message.State.PurchaseCompleted message, bool consumed)
    {
        // The message isn't examined: any completed purchase ends a visit that was made for one.
        if (GoesBack)
            HandleBackPressed();

        return MessageAction.Ignored;
    }

    protected override void HandleBackPressed()
    {
        // Leaving by hand follows the same rule as leaving after a purchase; an ordinary visit
        // ends on the boating screen.
        if (GoesBack)
            ScreenManager.EnqueueGoBack(TransitionType.Default);
        else
            ScreenManager.EnqueueGoToState(SMItem.SMScreen.BoatingScreen, TransitionType.Default);
    }

    private Task InitializeShop(ShopOfferEntry.Section section)
    {
        ShopkeeperController.Setup(section);
        var offers = shopService.RetrieveOffers(section);
        return ScrollerView.Setup(offers, (_, purchase) => HandlePurchaseClicked(purchase), getToken());
    }

    // The store asks before it takes money, and whoever can't pay is told so at once.
    private void HandlePurchaseClicked(Purchase purchase)
    {
        // Only an affordable offer priced in items needs a question here. At a price of 50 coins,
        // a player with 60 is asked first, while one with 40 goes directly to the shop service,
        // which reports the shortage.
        if (purchase.IsInApp || inGameService.FindLacking(purchase) is not null)
            shopService.Purchase(purchase).Forget();
        else
            AskFor(purchase);
    }

    private void AskFor(Purchase purchase)
    {
        var goods = purchase.PurchaseReward.Items.GetGoodsText(localization, model);
        var price = purchase.PurchaseCost.Items.GetGoodsText(localization, model);
        // Declining yields a completed task, so both answers end in the same Forget and only a yes
        // reaches the shop service.
        var question = new ConfirmationPopup.Argument(
            localization.GetTranslation(purchase.ShopOfferEntry!.Tag),
            localization.GetTranslation("ShopPage_Question", ("goods", goods), ("price", price)),
            localization.GetTranslation("ShopPage_Question_Buy"),
            confirmed => (confirmed ? shopService.Purchase(purchase) : Task.CompletedTask).Forget());
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.ConfirmationPopup, question, TransitionType.Default);
    }

    /// <param name="GoBackAfterPurchase">The player came for one purchase, and returns to where they were.</param>
    public sealed record Argument(bool GoBackAfterPurchase);
}
