/*
 * Checks purchases with game currency and through the store, above all that a paid receipt leads
 * to its goods once, whatever becomes of the server's answer. A store purchase is announced to the
 * server, paid in the store, and its receipt is then sent for verification; tests cut this chain
 * at different points and carry on by passing time or calling Play again. The simulated store pays
 * by itself, while MoodyStore leaves each purchase open until the test delivers or fails it. Input
 * stays blocked while a purchase runs, which the tests use to tell whether it has ended.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class ShopTests : ScriptedRig
{
    /// <summary>
    /// Set before Play to replace the simulated store, since it is read when the session is built.
    /// Null keeps the simulated one.
    /// </summary>
    private IStore? store;

    /// <summary>
    /// The payload ends up inside the receipt, where a test looks for it.
    /// </summary>
    public ShopTests() => Server.Answer<PurchaseWithIAPRequest>(new PurchaseWithIAPReply { Payload = "order-7" });

    private ShopService Shop => Get<ShopService>();

    /// <summary>
    /// Looked up at each use, so it comes from the current session and carries the current store
    /// price.
    /// </summary>
    private Purchase Shell => Offer("pearl_shell");

    /// <summary>
    /// The hero owns 100 coins: needing 100 leaves no shortfall, 1,100 leaves 1,000, which the
    /// pocket money just covers, and 1,101 leaves one coin more, which takes the sack. No offer
    /// covers nine million, so the answer is null.
    /// </summary>
    [Theory]
    [InlineData(100, null)]
    [InlineData(1100, "purchase_pocket_money")]
    [InlineData(1101, "purchase_sack_of_coins")]
    [InlineData(9_000_000, null)]
    public void TheSmallestConversionThatCoversTheShortfallIsOffered(long needed, string? expected)
    {
        Play();
        Assert.Equal(expected, Shop.RetrieveConversionPurchase(Stack(Coins, needed))?.PurchaseEntry.Id);
    }

    [Fact]
    public void AnUnreadablePurchaseAndOneForAnUnknownPriceDoNotEmptyTheShop()
    {
        StartSession();
        // One price is broken JSON and the other is well formed with an unknown item type. Only
        // the valid shell may remain for sale.
        var (model, novelty) = (new Model(), new PurchaseEntry { RawPrice = """{"items":[{"type":"Pet"}]}""", RawReward = "{}" });
        model.Init(
            [new Settings(), .. Model.GetAll<SimpleItemEntry>(), new PurchaseEntry { RawPrice = "{" }, novelty, Shell.PurchaseEntry]);
        using var other = new Container(Get<IResolver>(), builder => builder.Register<ShopService>().WithArgument(model));
        // This extra shop is not registered as an entry point, so the start message is handed to
        // it directly.
        other.Resolve<ShopService>().OnMessageReceived(new Message.State.EngineServicesInitialized(), consumed: false);
        Assert.Equal(Shell.PurchaseEntry, Assert.Single(other.Resolve<ShopService>().RetrieveAll()).PurchaseEntry);
        // One text means exactly one problem: the broken price is logged, while the unknown type
        // is left out without a problem.
        ExpectProblems("cannot be read");
    }

    [Fact]
    public void WhatCannotBePaidForOrIsRefusedIsNotCounted()
    {
        Play();
        var lacking = new List<StackableInventoryItem>();
        Get<InGamePurchaseService>().OnNotEnoughItemsForPurchase += (item, _, _) => lacking.Add(item);
        // The sack is stopped in the client for want of pearls. The pocket money gets as far as
        // the server, which has no answer scripted for it, so one request is received in all.
        Await(Shop.Purchase(Offer("sack_of_coins")));
        Await(Shop.Purchase(Offer("pocket_money")));
        Assert.Equal([Stack(Pearls, 60)], lacking);
        Assert.Single(Server.Received<PurchaseRequest>());
        Assert.Equal((0, false), (Shop.RetrieveAll().Sum(Shop.GetPurchaseHistoryCount), IsInputBlocked));
    }

    [Fact]
    public void AStorePurchaseThatTheServerRefusesToBeginIsNeverPaid()
    {
        Refuse<PurchaseWithIAPRequest>();
        Play();
        Await(Shop.Purchase(Shell));
        Await(Shop.Purchase(Shell));
        // A restart is when unfinished purchases are taken up again, so it would reveal a payment
        // that had been made after all.
        Play();
        Assert.Equal([499, 499], Server.Received<PurchaseWithIAPRequest>().Select(request => request.Price));
        Assert.Empty(Server.Received<VerifyIAPPurchaseRequest>());
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("unanswered")]
    [InlineData("unreadable")]
    public void APaidPurchaseThatIsCutOffIsFinishedOnceAtTheNextStart(string cut)
    {
        Server.Answer<VerifyIAPPurchaseRequest>(
            _ => cut switch { "refused" => new ServerError(), "unreadable" => Verified("{"), _ => null });
        Play();
        var purchase = Shop.Purchase(Shell);
        Settle();
        // A refusal or an unreadable reward ends the purchase and frees the input. Silence leaves
        // it running with the input blocked.
        Assert.Equal((cut != "unanswered", cut == "unanswered"), (purchase.IsCompleted, IsInputBlocked));
        Assert.Empty(Rewards.Rewards);
        if (cut == "unreadable")
            ExpectProblems("Json");

        // Replaced while the cut session is still up, so the restart below meets a working server.
        Server.Answer<VerifyIAPPurchaseRequest>(Verified(ToJson(Reward("r", RewardSource.InAppPurchase, Stack(Pearls, 500)))));
        Play();
        Assert.True(Rewards.HasReward("r"));
        // The third start has to find nothing left to verify. The two receipts below are thus the
        // cut attempt and its one successful repeat.
        Play();
        var receipts = Server.Received<VerifyIAPPurchaseRequest>().Select(request => request.Receipt).ToList();
        Assert.Equal([receipts[0], receipts[0]], receipts);
        Assert.Contains("order-7", receipts[0]);
    }

    [Fact]
    public void AStoreThatFailsIsTriedAgainAfterTheTimeOutAndSellsOneThingAtATime()
    {
        var moody = new MoodyStore();
        store = moody;
        Play();
        ExpectProblems("Initialization failed");
        var failures = Listen<Message.State.PurchaseFailed>();
        // The store is not ready after its failed start, so this purchase ends at once with
        // StoreNotReady.
        Await(Shop.Purchase(Shell));
        Skip(50);
        Assert.Equal((1, "---"), (moody.Starts, Shell.StorePrice));
        // 50 seconds were too few for a new start and 61 are enough; only then do prices appear.
        Skip(11);
        Assert.Equal((2, "5 shells"), (moody.Starts, Shell.StorePrice));

        var first = Shop.Purchase(Shell);
        // The second purchase is turned away immediately, but it must not release the input that
        // the first still blocks.
        Await(Shop.Purchase(Shell));
        Settle();
        Assert.True(IsInputBlocked);
        moody.Fail(Shell);
        Await(first);
        Assert.Equal(["StoreNotReady", "AlreadyRunning", "StoreFailed"], failures.Select(failure => $"{failure.FailureReason}"));
        Assert.False(IsInputBlocked);
    }

    [Fact]
    public void AReceiptIsCheckedForItsOwnPurchase()
    {
        var moody = PlayWithMoodyStore();
        // The refusal leaves a paid receipt that the client will try again later.
        Refuse<VerifyIAPPurchaseRequest>();
        var (paid, cancelled) = (Shop.Purchase(Shell), Offer("handful_of_pearls"));
        Settle();
        moody.Deliver(Shell);
        Await(paid);

        var next = Shop.Purchase(cancelled);
        Settle();
        Server.Answer<VerifyIAPPurchaseRequest>(Verified(ToJson(Reward("r", RewardSource.InAppPurchase, Stack(Pearls, 500)))));
        Skip(5);
        // The old receipt is accepted during the next purchase. Its reward must arrive without
        // ending that purchase, which still blocks the input, or being counted for it.
        Assert.True(Rewards.HasReward("r") && IsInputBlocked);
        moody.Fail(cancelled);
        Await(next);
        Assert.Equal(0, Shop.GetPurchaseHistoryCount(cancelled));
    }

    [Fact]
    public void WhatCameWithALostAnswerIsSeenWithinHalfAMinuteAndOnce()
    {
        // The server's copy of the hero gets the pearls, but the client is not told: the next
        // verification brings no reward.
        BuyAndLoseTheAnswer(() => Stored.Backpack.Items.Add(Stack(Pearls, 500)));
        PassTime(seconds: 18);

        // Bought before, and its card is still open.
        Rewards.AddReward(Reward("card", RewardSource.InGamePurchase, Stack(Pearls, 3)), usingRewardBuffer: false);
        // The server already has the card's three pearls, while the client has yet to take them.
        // Its total is 50 + 500 + 3 = 553, and the client must credit the lost purchase with 500,
        // not 503.
        Stored.Backpack.Items.Add(Stack(Pearls, 3));
        // 18 and 8 seconds make 26, within the promised half minute.
        PassTime(seconds: 8);
        Assert.Equal([3, 500], Rewards.Rewards.Select(reward => Rewards.GetRewardItems(reward)[0].Count()));
        Rewards.ConsumeAllRewards();
        Assert.Equal(553, Owned(Pearls));

        Play();
        // After the restart the hero comes from the server with the pearls included, so no reward
        // may be made up a second time.
        Assert.Equal((553, 0), (Owned(Pearls), Rewards.Rewards.Count));
    }

    [Fact]
    public void WhatTheServerHoldsBackUntilItIsTakenComesAlsoAfterALostAnswer()
    {
        // Here the goods wait as an unredeemed reward instead of lying in the bag, so taking them
        // must also redeem them under their own id.
        BuyAndLoseTheAnswer(() => Stored.Backpack.Rewards.Add(Reward("held", RewardSource.InAppPurchase, Stack(Pearls, 500))));
        PassTime(seconds: 26);
        Rewards.ConsumeAllRewards();
        Settle();
        Assert.Equal((550, "held"), (Owned(Pearls), Assert.Single(Server.Received<RedeemRewardRequest>()).RewardId));
    }

    [Fact]
    public void AReceiptThatIsRefusedForGoodIsClosedInTheStoreAndToldOnce()
    {
        Server.Answer<VerifyIAPPurchaseRequest>(_ => null);
        Play();
        Shop.Purchase(Shell).Forget();
        Settle();

        // InvalidArgument is final for a receipt, unlike the internal error, which is tried again.
        Server.Refuse<VerifyIAPPurchaseRequest>(ServerError.Types.Code.InvalidArgument);
        var told = new List<Message.State.PurchaseFailed.Reason>();
        for (var start = 0; start < 2; start++)
        {
            var selection = BeginSelection();
            // Every start has a new message hub, so the listener must be attached after the
            // session exists and before the selection sets off the verification.
            var failures = Listen<Message.State.PurchaseFailed>();
            Await(selection);
            Settle();
            Skip(40);
            told.AddRange(failures.Select(failure => failure.FailureReason));
        }

        Assert.Equal([Message.State.PurchaseFailed.Reason.InvalidReceipt], told);
        Await(Shop.Purchase(Shell));
        // The first receipt was sent twice, once unanswered and once refused, and not at the
        // second start. The new purchase has a receipt of its own, sent once.
        Assert.Equal([2, 1], Server.Received<VerifyIAPPurchaseRequest>().CountBy(request => request.Receipt).Select(pair => pair.Value));
    }

    [Fact]
    public void AnOldReceiptHoldsUpNoPurchaseAndEndsNone()
    {
        var moody = PlayWithMoodyStore();
        Server.Answer<VerifyIAPPurchaseRequest>(_ => null);
        // A receipt that no purchase of this session asked for, and whose verification stays
        // unanswered.
        moody.Deliver(Shell);
        Settle();

        var pearls = Offer("handful_of_pearls");
        var purchase = Shop.Purchase(pearls);
        Settle();
        // A failure reported for the old product must not end the purchase of the pearls; only
        // their own failure does.
        moody.Fail(Shell);
        Assert.True(IsInputBlocked);
        moody.Fail(pearls);
        Await(purchase);
        Assert.False(IsInputBlocked);
    }

    protected override void RegisterServer(ScopeBuilder builder)
    {
        base.RegisterServer(builder);
        // Registered after the base has run, so it wins over the simulated store.
        if (store is not null)
            builder.RegisterInstance(store);
    }

    private MoodyStore PlayWithMoodyStore()
    {
        var moody = new MoodyStore();
        store = moody;
        Play();
        ExpectProblems("Initialization failed");
        // Passes the time-out after the failed first start, so the store is ready when the caller
        // gets it.
        Skip(61);
        return moody;
    }

    /// <summary>The next one arrives, but has no reward.</summary>
    private void BuyAndLoseTheAnswer(Action pay)
    {
        // The goods are booked when the request arrives and the reply is withheld. The answer is
        // replaced after Settle, so that a repeated receipt is not paid again.
        Server.Answer<VerifyIAPPurchaseRequest>(_ =>
        {
            pay();
            return null;
        });
        Play();
        Shop.Purchase(Shell).Forget();
        Settle();
        Server.Answer<VerifyIAPPurchaseRequest>(Verified(""));
    }

    /// <summary>
    /// Throws for an unknown key, so a misspelt offer fails at once.
    /// </summary>
    private Purchase Offer(string key) => Shop.RetrieveAll().Single(purchase => purchase.PurchaseEntry.Id == $"purchase_{key}");

    /// <summary>
    /// The result is always for the shell, whose store id is read from the running shop, so a
    /// session is needed.
    /// </summary>
    private VerifyIAPPurchaseReply Verified(string reward) => new()
    {
        Results = { new VerifyIAPPurchaseReply.Types.IAPVerificationResult { StoreId = Shell.PurchaseCost.StoreId, Reward = reward } },
    };

    /// <summary>Fails its first start, and leaves every purchase open.</summary>
    private sealed class MoodyStore : IStore
    {
        /// <summary>
        /// Set by the first delivery and never cleared; confirming a purchase before that fails the
        /// test.
        /// </summary>
        private bool isPaid;

        public int Starts { get; private set; }

        public IStoreListener Listener { get; private set; } = null!;

        public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

        public void Initialize(IReadOnlyList<Purchase.Cost> catalogue, IStoreListener listener)
        {
            Listener = listener;
            var product = new StoreProduct("") { AvailableToPurchase = true, LocalizedPriceString = "5 shells" };
            // The products are there even when the start fails, so a price that is still hidden
            // shows that the shop waits for OnInitialized.
            Products = [.. catalogue.Select(cost => product with { Id = cost.StoreId! })];
            if (++Starts == 1)
                listener.OnInitializeFailed("closed");
            else
                listener.OnInitialized();
        }

        /// <summary>
        /// Does nothing on purpose: the purchase hangs until Deliver or Fail reports on it.
        /// </summary>
        public void InitiatePurchase(string productId, string payload)
        {
        }

        /// <summary>
        /// Works without a purchase in progress too, which is how a test makes an old receipt turn
        /// up. Needs a store that has been initialised, as does Fail.
        /// </summary>
        public void Deliver(Purchase purchase)
        {
            isPaid = true;
            Listener.ProcessPurchase(ProductOf(purchase) with { Receipt = "paid" });
        }

        public void Fail(Purchase purchase) => Listener.OnPurchaseFailed(ProductOf(purchase), StoreFailureReason.UserCancelled);

        public void ConfirmPendingPurchase(StoreProduct product) => Assert.True(isPaid);

        private StoreProduct ProductOf(Purchase purchase) => Products.Single(product => product.Id == purchase.PurchaseCost.StoreId);
    }
}
