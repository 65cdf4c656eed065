/*
 * Turns the shop's offers into tiles and writes each as a bundle under the offer's id. Build picks
 * the wide or the half-width layout; that layout places picture, title, rewards and button on a
 * card and passes them to Tile. Tile adds what both layouts share, the two forms of the price and
 * the sign, and ties the parts together in a ShopPurchaseView. Positions are relative to the card,
 * not to the screen.
 */
using Tidecall.Content.Models;
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Bundles;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The shop's tiles, each in a bundle of its own. Two stand in a line; the best value has one to itself.</summary>
public sealed class OfferTiles : IContentModule
{
    /// <summary>
    /// ShopScreen's flow layout uses the same value. Two plain tiles of (948 - 16) / 2 = 466 and
    /// one gap make 948, the width of the best value tile.
    /// </summary>
    public const float Spacing = 16;

    private const float LineWidth = 948;

    public void Build(ContentWriter content)
    {
        foreach (var offer in Offer.InShop)
        {
            var tile = offer.IsBestValue ? Featured(offer) : Plain(offer);
            content.Bundled(BundleGroups.Purchases, offer.Id, offer.Id, new PurchaseBundleData { PurchaseView = tile });
        }
    }

    /// <summary>
    /// The exact title selects the picture. An offer that is renamed or added without a case here
    /// stops the build with an exception instead of getting a tile without a picture.
    /// </summary>
    private static Sprite PictureOf(Offer offer) => offer.Title switch
    {
        "Captain's Hoard" => Treasure.PearlChest,
        "Pearl Shell" => Treasure.PearlShell,
        "Handful of Pearls" => Treasure.FewPearls,
        "Chest of Coins" => Treasure.CoinChest,
        "Sack of Coins" => Treasure.CoinSack,
        "Pocket Money" => Treasure.FewCoins,
        "Barrel of Coins" => Treasure.CoinBarrel,
        "Jar of Tide Dust" => Treasure.DustJar,
        _ => throw new InvalidOperationException($"The offer '{offer.Title}' has no picture."),
    };

    /// <summary>
    /// A price in dollars gives a gold button; with zero dollars it is teal.
    /// </summary>
    private static Tone ToneOf(Offer offer) => offer.Dollars > 0 ? Tone.Gold : Tone.Teal;

    /// <summary>
    /// Shows one reward, the first in Gives, so the offer needs at least one.
    /// </summary>
    private static ShopPurchaseView Featured(Offer offer)
    {
        var card = Piece(offer.Title, LineWidth, 252).Faced("card-gold");
        card.Picture(null, Around(166, 126, 236)).Sprite = PictureOf(offer);
        return Tile(
            card,
            title: card.Label(TextRole.SailHeading.Sized(44).Left, At(330, 26, 580, 64)),
            rewards: [card.Amount(Goods.Of(offer.Gives[0]).Icon, TextRole.Title.Left, At(326, 104, 300, 84), iconSize: 76).Label],
            button: card.PlainButton("", ToneOf(offer), At(636, 100, 286, 120)),
            signTop: -6);
    }

    private static ShopPurchaseView Plain(Offer offer)
    {
        const float Width = (LineWidth - Spacing) / 2, LineHeight = 72;
        // Centres the reward lines on y 144, the middle of the picture. One line starts at 144 -
        // 36 = 108; two start at 72 and end at 216, just above the button at 230.
        var top = 144 - offer.Gives.Length * LineHeight / 2;
        var card = Piece(offer.Title, Width, 332).Faced("card-sail");
        card.Picture(null, Around(116, 144, 164)).Sprite = PictureOf(offer);
        return Tile(
            card,
            title: card.Label(TextRole.CardTitle, At(24, 16, Width - 48, 48)),
            rewards: [.. offer.Gives.Select((goods, line) =>
                card.Amount(Goods.Of(goods).Icon, TextRole.Heading, At(206, top + line * LineHeight, 244, LineHeight), iconSize: 58).Label)],
            button: card.PlainButton("", ToneOf(offer), At(26, 230, Width - 52, 80), textSize: 34),
            signTop: 60);
    }

    private static ShopPurchaseView Tile(UiRect card, Label title, Label[] rewards, PressReleaseButton button, float signTop)
    {
        var storePrice = button.Caption();
        // The pearl price copies size and look from the button's caption, so that both forms of
        // the price match on either layout, whatever text size the button has.
        var role = TextRole.Number.Sized(storePrice.FontSize) with { Look = storePrice.Look };
        var itemPrice = button.Content().Amount("icon-pearl", role);
        var sign = card.Area("Sign", At(0, signTop, 196, 60)).Faced("label");
        var signText = sign.Label(TextRole.Caption.Sized(26), sign.Box().Inset(22, 8).Moved(-8, -4));
        // The caption and the pearl price share one button and are handed over as separate roots,
        // so the view can show either. The first reward has a field of its own and the rest go
        // into an array, which is empty for a single reward; an empty rewards array would fail
        // here.
        return card.Add(new ShopPurchaseView
        {
            Button = button,
            TitleText = title,
            RewardText = rewards[0],
            FurtherRewardTexts = [.. rewards[1..]],
            PriceText = storePrice,
            InappRoot = storePrice.Object,
            IngameRoot = itemPrice.Root,
            PriceItemView = itemPrice.Root.Add(new SimpleItemView { Icon = itemPrice.Icon, QuantityText = itemPrice.Label }),
            Labels = [new() { Label = Offer.BestValueLabel, Objects = [sign], TextField = signText }],
        });
    }
}
