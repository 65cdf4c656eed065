namespace Tidecall.Game.Meta;

/// <summary>A shop that takes money for consumable products. It delivers a paid purchase again and again until it is confirmed.</summary>
public interface IStore
{
    IReadOnlyList<StoreProduct> Products { get; }

    void Initialize(IReadOnlyList<Purchase.Cost> catalogue, IStoreListener listener);

    /// <summary>False if the player would rather not. A store that asks on a sheet of its own, once the purchase is under way, says yes.</summary>
    Task<bool> IsWanted(StoreProduct product) => Task.FromResult(true);

    void InitiatePurchase(string productId, string payload);

    void ConfirmPendingPurchase(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized();

    void OnInitializeFailed(string reason);

    void ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason);
}
