/*
 * Carries an item's optional sprite and a colour, white by default.
 */
namespace Tidecall.Game.Bundles;

public sealed class ItemBundleData : Asset
{
    public Sprite? Sprite { get; init; }

    public Color ColorCode { get; init; } = Color.White;
}
