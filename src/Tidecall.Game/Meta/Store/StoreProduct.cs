namespace Tidecall.Game.Meta;

/// <summary>Why the device's store did not complete a purchase.</summary>
public enum StoreFailureReason { Unknown, StoreUnavailable, ProductUnavailable, AlreadyPending, PaymentDeclined, UserCancelled }

/// <summary>A product as the device's store describes it.</summary>
public sealed record StoreProduct(string Id)
{
    public bool AvailableToPurchase { get; init; }

    public string? Receipt { get; init; }

    public bool HasReceipt => !string.IsNullOrEmpty(Receipt);

    public string LocalizedPriceString { get; init; } = "";

    public string IsoCurrencyCode { get; init; } = "";

    public decimal LocalizedPrice { get; init; }
}
