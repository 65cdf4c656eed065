namespace Tidecall.Game.Screens;

/// <summary>The look of an offer in the shop.</summary>
public sealed class PurchaseBundleData : Asset
{
    public ShopPurchaseView PurchaseView { get; init; } = null!;
}
