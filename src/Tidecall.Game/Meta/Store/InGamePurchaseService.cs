using Tidecall.Game.Common;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Sells what is paid for with items. The server's reward carries both the price and the goods.</summary>
public sealed class InGamePurchaseService(IConnectionManager connection, InventoryService inventory, GetMainScopeCancellationToken getToken)
    : IPurchaseService
{
    private List<Purchase> sold = [];

    /// <summary>Gives the first item of the price that the character lacks, the purchase, and the caller's metadata.</summary>
    public event Action<StackableInventoryItem, Purchase, object?>? OnNotEnoughItemsForPurchase;

    public void Setup(IReadOnlyList<Purchase> purchases) => sold = [.. purchases.Where(purchase => !purchase.IsInApp)];

    /// <summary>The first item of the price of which the character has too little.</summary>
    public StackableInventoryItem? FindLacking(Purchase purchase) =>
        purchase.PurchaseCost.Items.OfType<StackableInventoryItem>()
            .FirstOrDefault(item => inventory.GetQuantity(item.ModelId) < item.Quantity);

    public async Task<bool> Buy(Purchase purchase, object? metadata)
    {
        if (!sold.Contains(purchase))
            return false;
        if (FindLacking(purchase) is { } lacking)
        {
            OnNotEnoughItemsForPurchase?.Invoke(lacking, purchase, metadata);
            return false;
        }

        var request = new PurchaseRequest { PurchaseId = purchase.PurchaseEntry.Id };
        return await connection.SendRequestAsync<BufferedRewardReply>(request, getToken()) is not null;
    }
}
