/*
 * Stands in for a real store by granting purchases without payment. Initialize turns the catalogue
 * into products, reports readiness and delivers receipts that were never confirmed. A purchase
 * writes its receipt to the preferences before the listener hears of it, and
 * ConfirmPendingPurchase removes it. A crash between the two therefore costs the player nothing,
 * as the next Initialize delivers the receipt again.
 */
using System.Globalization;
using System.Text.Json;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Says so, hands everything out and takes no money. Unconfirmed receipts outlast a restart.</summary>
public sealed class SimulatedStore(Logger logger) : IStore
{
    private IStoreListener? listener;
    /// <summary>
    /// The latest question to the player; while it is open, IsWanted refuses further ones.
    /// </summary>
    private TaskCompletionSource<bool>? answer;

    public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

    public void Initialize(IReadOnlyList<Purchase.Cost> catalogue, IStoreListener listener)
    {
        this.listener = listener;
        // Several purchases may share a StoreId; the first cost with it defines the product and
        // its price.
        Products = [.. catalogue.DistinctBy(cost => cost.StoreId).Select(ToProduct)];
        listener.OnInitialized();
        // Follows OnInitialized, so the listener knows the store is ready before old receipts
        // reach it.
        Products.Where(product => Preferences.HasKey(ReceiptKey(product))).ForEach(Deliver);
    }

    /// <summary>Where there are no screens, nobody can be asked. A second tap on the price is no second wish.</summary>
    public Task<bool> IsWanted(StoreProduct product)
    {
        if (Env.Di.TryResolve<ScreenManager>() is not { } screens)
            return Task.FromResult(true);
        if (answer is { Task.IsCompleted: false })
            return Task.FromResult(false);

        answer = new TaskCompletionSource<bool>();
        // Only the yes carries a value. Choosing no, or closing the popup without a choice,
        // therefore answers false, and the waiting caller isn't left hanging.
        var question = new ChoicePopup.Argument(
            Text("Title"),
            Env.Loc.GetTranslation("SimulatedStore_Message", "price", product.LocalizedPriceString),
            [new(Text("Yes"), product), new(Text("No"))],
            (choice, _) => answer.TrySetResult(choice?.Value is not null));
        screens.EnqueueShowPopup(SMItem.SMPopup.ChoicePopup, question, TransitionType.Default);
        return answer.Task;

        string Text(string part) => Env.Loc.GetTranslation($"SimulatedStore_{part}");
    }

    public void InitiatePurchase(string productId, string payload)
    {
        // Throws for an id that isn't in the catalogue, and for any id before Initialize.
        var product = Products.Single(product => product.Id == productId);
        // An unfinished purchase of the product is finished instead of being made again.
        if (!Preferences.HasKey(ReceiptKey(product)))
        {
            logger.LogRelease(LogLevel.Log, $"{nameof(SimulatedStore)}: '{productId}' is handed out; this store takes no money");
            var receipt = JsonSerializer.Serialize(new { productId, payload, transactionId = Guid.NewGuid() });
            // Stored and saved before delivery, so an interruption after this point leaves a
            // receipt to resume from.
            Preferences.SetString(ReceiptKey(product), receipt);
            Preferences.Save();
        }

        // A receipt from an earlier attempt goes out as it was stored, with its own payload and
        // transactionId instead of those of this call.
        Deliver(product);
    }

    public void ConfirmPendingPurchase(StoreProduct product)
    {
        // From here on the product can be bought afresh; until then, a new purchase only repeats
        // the delivery.
        Preferences.DeleteKey(ReceiptKey(product));
        Preferences.Save();
    }

    private static StoreProduct ToProduct(Purchase.Cost cost) => new(cost.StoreId!)
    {
        AvailableToPurchase = true,
        IsoCurrencyCode = "USD",
        LocalizedPrice = cost.Price,
        LocalizedPriceString = "$" + cost.Price.ToString("0.00", CultureInfo.InvariantCulture),
    };

    /// <summary>
    /// One key per product, hence at most one unconfirmed receipt for each.
    /// </summary>
    private static string ReceiptKey(StoreProduct product) => $"store_receipt_{product.Id}";

    /// <summary>
    /// Attaches the stored receipt to a copy, so the entry in Products stays without one.
    /// </summary>
    private void Deliver(StoreProduct product) =>
        listener?.ProcessPurchase(product with { Receipt = Preferences.GetString(ReceiptKey(product)) });
}
