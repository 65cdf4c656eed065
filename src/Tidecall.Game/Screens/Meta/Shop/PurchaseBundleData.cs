using Tidecall.Game.Screens;

namespace Tidecall.Game.Bundles;

/// <summary>The look of an offer in the shop.</summary>
public sealed class PurchaseBundleData : Asset
{
    public ShopPurchaseView PurchaseView { get; init; } = null!;
}
