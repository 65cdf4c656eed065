/*
 * Describes what the shop sells and how it is shown. An offer puts a purchase into a section, a
 * shopkeeper is set for a section, and a promo trigger ties purchases to stages. Offers and
 * triggers refer to the same PurchaseEntry type, so a change to a purchase reaches both.
 */
namespace Tidecall.Game.Config;

/// <summary>Price and reward are JSON payloads.</summary>
public sealed class PurchaseEntry : BaseModelItem
{
    public string RawPrice { get; init; } = "";
    public string RawReward { get; init; } = "";
    public string Tag { get; init; } = "";
}

public sealed class ShopOfferEntry : BaseModelItem, IBundleEntry
{
    public enum Section { Main, Promo }

    public PurchaseEntry Purchase { get; init; } = null!;
    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";

    /// <summary>The title.</summary>
    [TextKey]
    public string Tag { get; init; } = "";

    /// <summary>
    /// The nested enum already takes the name Section, which a member of the same class can't
    /// share, so the attribute supplies the column name.
    /// </summary>
    [ModelProperty("section")]
    public Section ShopSection { get; init; }

    public int Order { get; init; }

    /// <summary>
    /// Null for an offer without extra data, so check it before reading Tags.
    /// </summary>
    [ModelProperty("extraData", ClassFormat = ClassFormat.Json)]
    public ExtraData? Extra { get; init; }

    public sealed class ExtraData
    {
        [ModelProperty(ClassFormat = ClassFormat.Json)]
        public List<Tag> Tags { get; init; } = [];

        /// <summary>A text, and the label of the offer's view that shows it.</summary>
        public sealed class Tag
        {
            public string Label { get; init; } = "";

            /// <summary>
            /// A member can't bear the name of its enclosing class, Tag, hence the different name
            /// and the explicit key.
            /// </summary>
            [ModelProperty("tag"), TextKey]
            public string Text { get; init; } = "";
        }
    }
}

public sealed class ShopkeeperEntry : BaseModelItem
{
    public ShopOfferEntry.Section Section { get; init; }
    public string AssetName { get; init; } = "";

    [TextKey]
    public List<string> Tags { get; init; } = [];
}

public sealed class PromoTriggerEntry : BaseModelItem
{
    public List<PurchaseEntry> Purchases { get; init; } = [];
    public List<int> Stages { get; init; } = [];
}
