/*
 * Runs purchases for money and listens to the store itself. Setup starts attempts to initialize
 * the store, repeated from Tick until one succeeds and FinishInitialization sets IsReady. Buy gets
 * a payload from the server, starts the store's purchase and waits on a Transaction that the
 * callbacks complete: a receipt goes through Verify, the server's answer through
 * HandleVerification and Deliver, and failures through Fail or Close. The field transaction is the
 * purchase that Buy waits for, while paid holds the receipts under check; one Transaction can
 * stand in both.
 */
using Google.Protobuf;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;
using Reason = Message.State.PurchaseFailed.Reason;

namespace Tidecall.Game.Meta;

/// <summary>
/// Sells what is paid for with money, one transaction at a time: the server gives a payload, the store a receipt, the server the
/// reward. The store is told last, so whatever is cut off on the way is delivered again.
/// </summary>
public sealed class InappPurchaseService(
    IStore store,
    Logger logger,
    IConnectionManager connection,
    RewardsService rewardsService,
    IMessageHub messageHub,
    TimeEventService timeEvents,
    Model model,
    GetMainScopeCancellationToken getToken)
    : IPurchaseService, IStoreListener, IInitializable, ITickable, IDisposable
{
    // By product, those whose receipt is being checked. One from an earlier run holds up nothing that the player buys now.
    private readonly Dictionary<string, Transaction> paid = [];
    private List<Purchase> sold = [];
    /// <summary>
    /// Null until Setup, so Tick has nothing to do before that.
    /// </summary>
    private EventSynchronizer? attempts;
    /// <summary>
    /// Set only while a Buy is under way; this is what keeps purchases to one at a time.
    /// </summary>
    private Transaction? transaction;

    public bool IsReady { get; private set; }

    public void Initialize()
    {
        connection.RegisterMsgHandler<VerifyIAPPurchaseReply>(HandleVerification, this);
    }

    public void Tick() => attempts?.OnUpdate();

    public void Dispose()
    {
        connection.UnregisterAllHandlers(this);
        // A Buy that still waits for the store ends with false instead of waiting on.
        transaction?.TrySetResult(false);
    }

    public void Setup(IReadOnlyList<Purchase> purchases)
    {
        // Once the store is ready, a later call changes nothing, not even the list of what is
        // sold.
        if (IsReady)
            return;
        sold = [.. purchases.Where(purchase => purchase.IsInApp)];
        attempts = new EventSynchronizer();
        // Takes part in each attempt for the length of the timeout and then reports success, so a
        // store that fails at once is tried again only after that time.
        TimeOutEvent.Pace(attempts, timeEvents, model.Settings.StoreResponseTimeout);
        attempts.EventStarted += () =>
        {
            // Must come before Initialize: a store may answer within the call, and its end has to
            // find the start already marked.
            attempts.ToggleStartEvent(this);
            store.Initialize(sold.ConvertAll(purchase => purchase.PurchaseCost), this);
        };
        attempts.Start();
    }

    public IReadOnlyList<StoreProduct> GetProducts() => store.Products;

    public StoreProduct? GetProduct(string? storeId) => store.Products.FirstOrDefault(product => product.Id == storeId);

    public string? GetStoreProductPrice(string? storeId) => GetProduct(storeId)?.LocalizedPriceString;

    /// <summary>Asks before the purchase blocks the screen.</summary>
    public Task<bool> IsWanted(Purchase purchase) =>
        GetProduct(purchase.PurchaseCost.StoreId) is { } product ? store.IsWanted(product) : Task.FromResult(true);

    /// <summary>
    /// True only once the goods have been delivered. False covers a refusal, a missing reply, a
    /// failure in the store and a first check without success, even though Verify may go on asking
    /// after that.
    /// </summary>
    public async Task<bool> Buy(Purchase purchase, object? metadata)
    {
        var product = GetProduct(purchase.PurchaseCost.StoreId);
        if (FindRefusal(purchase, product) is { } refusal)
        {
            messageHub.PublishMessage(refusal);
            return false;
        }

        // Set before the first await, so that a second Buy is refused as AlreadyRunning.
        // FindRefusal has already ruled out a null product.
        var own = transaction = new Transaction(product!.Id);
        try
        {
            // The price goes out in hundredths, with any smaller fraction cut off: 2.50 becomes
            // 250.
            var request = new PurchaseWithIAPRequest
            {
                PurchaseId = purchase.PurchaseEntry.Id,
                StoreId = product.Id,
                Currency = product.IsoCurrencyCode,
                Price = (int)(100 * product.LocalizedPrice),
            };
            // Without a reply there is no payload, and the store has not been asked for money yet.
            if (await connection.SendRequestAsync<PurchaseWithIAPReply>(request, getToken()) is not { } reply)
                return false;
            Log(LogLevel.Log, $"PurchaseWithIAPReply, Id: {product.Id}, payload: {reply.Payload}");
            store.InitiatePurchase(product.Id, reply.Payload);
            return await own.Task;
        }
        finally
        {
            // Cleared on exceptions and cancellation, too, or each later purchase would be
            // refused. A receipt that comes after this gets a Transaction of its own in Verify.
            transaction = null;
        }
    }

    void IStoreListener.OnInitialized() => FinishInitialization().Forget();

    void IStoreListener.OnInitializeFailed(string reason)
    {
        Log(LogLevel.Error, $"Initialization failed: '{reason}'");
        EndAttempt(success: false);
    }

    void IStoreListener.ProcessPurchase(StoreProduct product)
    {
        // Without a receipt the server has nothing to check, so the purchase fails here.
        if (product.HasReceipt)
            Verify(product).Forget();
        else
            Fail(product, Reason.InvalidReceipt);
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, StoreFailureReason reason) =>
        Fail(product, Reason.StoreFailed, reason);

    /// <summary>
    /// Gives the first reason that applies, or null if the purchase may go ahead. The product is
    /// tested for null before its availability is read.
    /// </summary>
    private Message.State.PurchaseFailed? FindRefusal(Purchase purchase, StoreProduct? product)
    {
        if (!IsReady)
            return new(Reason.StoreNotReady, purchase);
        if (!purchase.IsInApp)
            return new(Reason.InvalidId, purchase);
        if (transaction is not null)
            return new(Reason.AlreadyRunning, purchase);
        if (product is null)
            return new(Reason.InvalidId, purchase);
        return product.AvailableToPurchase ? null : new(Reason.ProductNotAvailable, product);
    }

    private async Task FinishInitialization()
    {
        Log(LogLevel.Log, "Store Initialized");
        // A product that the store doesn't list keeps the price it had.
        foreach (var purchase in sold)
            purchase.StorePrice = GetStoreProductPrice(purchase.PurchaseCost.StoreId) ?? purchase.StorePrice;
        // IsReady follows only after this request has ended, because receipts wait for IsReady and
        // the server should know the store before it checks one.
        await connection.SendInBackgroundAsync<SetIAPStoreReply>(new SetIAPStoreRequest { Store = IAPStore.Google }, getToken());
        IsReady = true;
        EndAttempt(success: true);
    }

    private void EndAttempt(bool success)
    {
        // Sent after a failed attempt as well, with the outcome in the message.
        messageHub.PublishMessage(new Message.State.StorePricesChanged(success));
        attempts?.ToggleEndEvent(this, success);
    }

    /// <summary>What is paid for is asked for until it comes or is refused for good, but the shop doesn't wait for it.</summary>
    private async Task Verify(StoreProduct product)
    {
        Log(LogLevel.Log, $"Successful purchase, product {product.Id}");
        // If Buy is waiting for this product, its own Transaction is entered, so that settling the
        // receipt also releases Buy. Otherwise a new one is entered that nobody awaits.
        var own = paid[product.Id] = FindRunning(product) ?? new Transaction(product.Id);
        // A receipt from an earlier run comes before the server knows the store, and before there is a character to give the goods to.
        if (!IsReady || !rewardsService.IsReady)
            await Wait.Until(() => IsReady && rewardsService.IsReady, getToken());

        var (pause, token, request) = (new RetryPause(messageHub), getToken(), new VerifyIAPPurchaseRequest { Receipt = product.Receipt });
        // Ends once the entry has been settled and removed, or when a later delivery of the
        // product has put another Transaction in its place.
        while (paid.GetValueOrDefault(product.Id) == own)
        {
            // The goods are handed out by the subscription, which hears of an answer that comes late, too.
            var answer = await connection.SendInBackgroundAsync<IMessage>(request, token);
            // The result for this product is left to HandleVerification, which knows whether the
            // delivery worked.
            if (answer is VerifyIAPPurchaseReply reply && reply.Results.Any(result => result.StoreId == product.Id))
                return;

            // Releases Buy after the first answer without success, while the loop may go on. In
            // later rounds this call has no effect.
            own.TrySetResult(false);
            // The server has answered but not for this product. It is not asked again here, and
            // the purchase stays unconfirmed, so the store delivers it again.
            if (answer is VerifyIAPPurchaseReply)
                return;
            // Only these two codes are final. Any other error, like no answer at all, leads to a
            // pause and another request.
            if (answer is ServerError { ErrorCode: Code.InvalidArgument or Code.IllegalOperation })
                Close(product);
            else
                await Wait.Delay(pause.Next(), token, TimeBase.Real);
        }
    }

    /// <summary>The server has refused the receipt for good. Until the store knows, it sells the product to nobody.</summary>
    private void Close(StoreProduct product)
    {
        // Only the call that removes the entry goes on, so a receipt already settled is neither
        // confirmed nor reported as failed.
        if (!paid.Remove(product.Id))
            return;
        store.ConfirmPendingPurchase(product);
        messageHub.PublishMessage(new Message.State.PurchaseFailed(Reason.InvalidReceipt, product));
    }

    private void HandleVerification(VerifyIAPPurchaseReply reply)
    {
        foreach (var result in reply.Results)
        {
            var isDelivered = false;
            // The flag is set after Deliver has returned, so an exception on the way leaves it
            // false and Buy reports no success.
            Host.Guard(() =>
            {
                Deliver(result);
                isDelivered = true;
            });
            // A result without an entry has been delivered all the same; there is just nobody to
            // tell.
            if (paid.Remove(result.StoreId, out var purchase))
                purchase.TrySetResult(isDelivered);
        }
    }

    private void Deliver(VerifyIAPPurchaseReply.Types.IAPVerificationResult result)
    {
        if (result.Reward.Length > 0)
        {
            rewardsService.AddReward(result.Reward, result.UsingBuffer);
        }
        else
        {
            // With no reward in the reply, the goods configured for this store id go to CatchUp
            // instead.
            Log(LogLevel.Warning, $"VerifyIAPPurchaseReply reward for id {result.StoreId} is empty");
            var goods = sold.Where(purchase => purchase.PurchaseCost.StoreId == result.StoreId)
                .SelectMany(purchase => purchase.PurchaseReward.Items);
            rewardsService.CatchUp(RewardSource.InAppPurchase, [.. goods]).Forget();
        }

        // The goods have been handed over by now, so this still counts as delivered; only the
        // confirmation and the message are left out.
        if (GetProduct(result.StoreId) is not { } product)
        {
            Log(LogLevel.Warning, $"VerifyIAPPurchaseReply cannot find product with id {result.StoreId}");
            return;
        }

        // Comes after the reward: if handing it over throws, the purchase stays unconfirmed and
        // the store delivers it again.
        store.ConfirmPendingPurchase(product);
        Log(LogLevel.Log, $"Success: ({product.Id})");
        messageHub.PublishMessage(new Message.State.PurchaseCompleted(product));
    }

    private void Fail(StoreProduct product, Reason reason, StoreFailureReason? storeReason = null)
    {
        messageHub.PublishMessage(new Message.State.PurchaseFailed(reason, product, storeReason));
        // Releases Buy only if the failure concerns the product being bought; a failure of another
        // product leaves it waiting.
        FindRunning(product)?.TrySetResult(false);
    }

    private Transaction? FindRunning(StoreProduct product) => transaction?.ProductId == product.Id ? transaction : null;

    private void Log(LogLevel level, string text) => logger.LogRelease(level, $"{nameof(InappPurchaseService)}: {text}");

    /// <summary>
    /// The store's failure, the verification and Dispose may each try to finish it. The first
    /// TrySetResult decides, and later ones change nothing.
    /// </summary>
    private sealed class Transaction(string productId) : TaskCompletionSource<bool>
    {
        public string ProductId => productId;
    }
}
