/*
 * Stands in for a device store by writing a receipt to the preferences and handing it to the
 * listener at once. The receipt stays until the purchase is confirmed, and until then it is
 * delivered again at the next initialization or purchase of that product. Initialize has to come
 * first, since it sets the listener and the products that purchases are looked up in.
 */
using System.Globalization;
using System.Text.Json;

namespace Tidecall.Game.Meta;

/// <summary>Sells everything at its configured price and takes no money. Unconfirmed receipts outlast a restart.</summary>
public sealed class SimulatedStore(Logger logger) : IStore
{
    private IStoreListener? listener;

    public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

    public void Initialize(IReadOnlyList<Purchase.Cost> catalogue, IStoreListener listener)
    {
        this.listener = listener;
        // The first cost with a given store id wins, which keeps ids unique for the Single lookup
        // when buying.
        Products = [.. catalogue.DistinctBy(cost => cost.StoreId).Select(ToProduct)];
        listener.OnInitialized();
        // Leftover receipts follow the ready signal, so the listener hears of initialization
        // before any purchase.
        Products.Where(product => Preferences.HasKey(ReceiptKey(product))).ForEach(Deliver);
    }

    public void InitiatePurchase(string productId, string payload)
    {
        // Throws for an id outside the catalogue.
        var product = Products.Single(product => product.Id == productId);
        // An unfinished purchase of the product is finished instead of being made again.
        if (!Preferences.HasKey(ReceiptKey(product)))
        {
            logger.Log(LogLevel.Log, $"{nameof(SimulatedStore)}: '{productId}' is handed out; this store takes no money");
            var receipt = JsonSerializer.Serialize(new { productId, payload, transactionId = Guid.NewGuid() });
            // Saved before delivery, so that an interruption while the goods are handed over
            // leaves a receipt to resume from.
            Preferences.SetString(ReceiptKey(product), receipt);
            Preferences.Save();
        }

        Deliver(product);
    }

    public void ConfirmPendingPurchase(StoreProduct product)
    {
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

    private static string ReceiptKey(StoreProduct product) => $"store_receipt_{product.Id}";

    private void Deliver(StoreProduct product) =>
        listener?.ProcessPurchase(product with { Receipt = Preferences.GetString(ReceiptKey(product)) });
}
