/*
 * Turns the configured purchases into a list once the engine services report ready, and runs the
 * buying of one. Entries that cannot be parsed, or that hold items unknown to the model, are
 * logged and left out, and both sellers are then set up with the same list. A purchase with a
 * store id goes to the in-app seller and any other to the in-game seller. Before the ready message
 * arrives the list is empty, so lookups find nothing. A counter for each purchase id, kept in
 * client storage, records completed purchases.
 */
using System.Text.Json;
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Meta;

public interface IPurchaseService
{
    /// <summary>Given all purchases, keeps those that it sells.</summary>
    void Setup(IReadOnlyList<Purchase> purchases);

    /// <summary>True when the purchase went through. Its goods arrive as a pending reward.</summary>
    Task<bool> Buy(Purchase purchase, object? metadata);
}

/// <summary>What can be bought, and the flow of buying it, whether it costs items or money.</summary>
public sealed class ShopService(
    InappPurchaseService storeService,
    InGamePurchaseService inGameService,
    Logger logger,
    JsonParserService json,
    Model model,
    CompositeBlockerWithThrobber blocker,
    InventoryService inventory,
    IMessageHub messageHub,
    IClientDataStorage storage,
    AudioService audio)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.EngineServicesInitialized>
{
    private readonly List<Purchase> purchases = [];

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public IReadOnlyList<Purchase> RetrieveAll() => purchases;

    /// <summary>
    /// A purchase without an offer yields null here, which matches no section, so the sort can
    /// count on the offer being there.
    /// </summary>
    public List<Purchase> RetrieveOffers(ShopOfferEntry.Section section) =>
        [.. purchases.Where(offer => offer.ShopOfferEntry?.ShopSection == section).OrderBy(offer => offer.ShopOfferEntry!.Order)];

    /// <summary>The smallest conversion that makes up for what the character lacks of the item, if any does.</summary>
    public Purchase? RetrieveConversionPurchase(StackableInventoryItem needed)
    {
        // With 500 needed and 320 owned the shortfall is 180; of conversions that yield 100, 200
        // and 500, the one for 200 is returned. Nothing is returned when the character has enough
        // or no single conversion covers the gap.
        var shortfall = needed.Quantity - inventory.GetQuantity(needed.ModelId);
        if (shortfall <= 0)
            return null;
        return purchases
            .Where(purchase => purchase.PurchaseEntry.Tag == model.Settings.PurchaseConversionTag && purchase.PurchaseCost.Items.Count > 0)
            .Where(purchase => Yield(purchase) >= shortfall)
            .MinBy(Yield);

        // Looks at the first reward item alone. The 0 for other goods drops out above, as the
        // shortfall there is at least 1.
        long Yield(Purchase purchase) =>
            purchase.PurchaseReward.Items is [StackableInventoryItem goods, ..] && goods.ModelId == needed.ModelId ? goods.Quantity : 0;
    }

    public int GetPurchaseHistoryCount(Purchase purchase) => storage.GetInt(HistoryKey(purchase));

    public void IncreasePurchaseHistoryCount(Purchase purchase) =>
        storage.SetInt(HistoryKey(purchase), GetPurchaseHistoryCount(purchase) + 1);

    /// <summary>The metadata comes back to the caller in the not-enough-items event.</summary>
    /// <returns>False if the player, asked once more, would rather not.</returns>
    public async Task<bool> Purchase(Purchase purchase, object? metadata = null)
    {
        // Asked before the blocker is taken and the flow is logged, so a refusal leaves no trace.
        if (purchase.IsInApp && !await storeService.IsWanted(purchase))
            return false;

        logger.LogRelease(LogLevel.Log, $"{nameof(ShopService)}: starting purchase flow for {purchase.PurchaseEntry.Id}");
        using var hold = blocker.DoLock(new object());
        try
        {
            IPurchaseService seller = purchase.IsInApp ? storeService : inGameService;
            // True is returned even when the seller reports no purchase: the result tells whether
            // the player went ahead, not whether goods were bought.
            if (!await seller.Buy(purchase, metadata))
                return true;
            // Counted before the sound, so a failure to play it cannot lose the count.
            IncreasePurchaseHistoryCount(purchase);
            if (purchase.PurchaseReward.Sound is { Length: > 0 } sound)
                audio.Play(sound);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Failures end here and the caller still gets true; a cancellation passes through to
            // the caller.
            logger.LogRelease(LogLevel.Error, failure.Message);
        }

        return true;
    }

    public MessageAction OnMessageReceived(Message.State.EngineServicesInitialized message, bool consumed)
    {
        // A repeated message would otherwise add every purchase a second time.
        if (purchases.Count > 0)
            return MessageAction.Consumed;
        // The list has to be filled before the sellers pick from it.
        model.GetAll<PurchaseEntry>().ForEach(Add);
        storeService.Setup(purchases);
        inGameService.Setup(purchases);
        return MessageAction.Consumed;
    }

    private static string HistoryKey(Purchase purchase) => $"pph_{purchase.PurchaseEntry.Id}";

    private void Add(PurchaseEntry entry)
    {
        try
        {
            // The constructor parses price and reward, so malformed JSON throws here and costs
            // this one entry, not the rest.
            var purchase = new Purchase(entry, model, json);
            if (purchase.IsKnown(model))
                purchases.Add(purchase);
            else
                logger.LogRelease(
                    LogLevel.Warning, $"{nameof(ShopService)}: purchase '{entry.Id}' has things that this version doesn't know.");
        }
        catch (JsonException failure)
        {
            logger.LogRelease(LogLevel.Error, $"{nameof(ShopService)}: purchase '{entry.Id}' cannot be read: {failure.Message}");
        }
    }
}
