namespace Tidecall.Game.Bundles;

/// <summary>The look of an offer in the shop.</summary>
public sealed class PurchaseBundleData : Asset;
