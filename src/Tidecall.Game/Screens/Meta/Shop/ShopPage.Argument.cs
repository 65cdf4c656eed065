/*
 * Tells the shop page whether to go back after a purchase.
 */
namespace Tidecall.Game.Screens;

public sealed partial class ShopPage
{
    public sealed record Argument(bool GoBackAfterPurchase);
}
