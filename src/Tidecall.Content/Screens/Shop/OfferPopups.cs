/*
 * Builds three popups, for a promotion, a currency conversion and a lack of money, and registers
 * them under their keys. The frames supply the panel, the close button and the main button;
 * titles, messages and prices are blank labels handed to the popup's component, which is added to
 * the root last. The promotion holds two cards of the same layout, made by Bundle.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Audio;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The pelican's bundles, and the two popups for a player who lacks something.</summary>
public sealed class OfferPopups : IContentModule
{
    public void Build(ContentWriter content)
    {
        // The frame's own closing by a tap outside is off because Promotion lays a tap catcher of
        // its own and hands it over as Outside.
        content.Popup(SMItem.SMPopup.PromoTriggerPopup, Promotion(), closesOnTapOutside: false);
        content.Popup(SMItem.SMPopup.CurrencyConversionPopup, Conversion());
        content.Popup(SMItem.SMPopup.InsufficientMoneyPopup, NotEnough());
    }

    private static PromoTriggerPopup Promotion()
    {
        var popup = new PopupFrame("Promotion", top: 644, height: 944, width: 1000, Surface.Navy);
        var outside = popup.Root.TapCatcher();
        // The catcher fills the root and takes taps. It has to be the first sibling to lie behind
        // the panel, or it would cover the cards and swallow the taps meant for their buttons.
        outside.SetAsFirstSibling();
        popup.Behind.Rays(Around(540, 400, 1100));
        popup.Behind.Picture("merchant-pelican", Around(540, 366, 576, 600));
        popup.Root.Add(new PlayAudioComponent { Track = Tracks.Get("reward-open") });
        var title = popup.Ribbon("", "ribbon-coral", width: 852);
        popup.CloseButton();
        popup.Body.Text("Tap outside to leave", TextRole.CardTitle.OnNavy.Sized(28), Centered(1600, 600, 44));
        return popup.Root.Add(new PromoTriggerPopup
        {
            Outside = outside.Add(new Button()),
            TitleText = title,
            MessageText = popup.Panel.Label(TextRole.Body.OnNavy.Sized(30), Centered(724, 700, 92)),
            PromoPanel = Bundle(popup.Panel, 92, Surface.Sail, "ribbon-teal", "Everything for a fresh start"),
            PromoPanel2 = Bundle(popup.Panel, 568, Surface.Gold, "ribbon-gold", "For the rough seas ahead"),
        });
    }

    /// <summary>
    /// Lays out one card from its left edge x. The popup spans 40 to 1040, so cards 420 wide at 92
    /// and 568 leave 52 at either side and 56 between them. The ribbon is 24 wider than the card
    /// and starts 12 to its left, so it overhangs equally.
    /// </summary>
    private static PromoPanel Bundle(UiRect panel, float x, Surface surface, string ribbon, string slogan)
    {
        var card = panel.Card(At(x, 880, 420, 656), surface);
        var button = card.Button("", Tone.Gold, At(x + 36, 1384, 348, 122));
        card.Text(slogan, TextRole.Body.Sized(25), At(x + 20, 1318, 380, 48));
        return card.Add(new PromoPanel
        {
            DescriptionText = card.Ribbon("", At(x - 12, 830, 444, 104), ribbon),
            InventoryView = card.ItemGrid(ItemContext.PromoPopup, At(x + 20, 960, 380, 330)),
            Separator = card.Divider(At(x + 40, 1306, 340, 3)).Object,
            Button = button,
            PriceText = button.Caption(),
        });
    }

    /// <summary>
    /// Puts the cost on the left, the goods on the right and an arrow between them. The cost column
    /// ends at 406 and the arrow, 112 wide around 484, begins at 428.
    /// </summary>
    private static CurrencyConversionPopup Conversion()
    {
        var popup = new PopupFrame("Conversion", top: 660, height: 600);
        var title = popup.Ribbon("");
        popup.CloseButton();
        var well = popup.Panel.Well(Centered(816, 840, 324));
        var heading = TextRole.CardTitle.Sized(26).In(Palette.SecondText);
        well.Text("You pay", heading, At(226, 836, 180, 40));
        well.Picture("arrow-change", Around(484, 972, 112));
        well.Text("You get", heading, At(536, 836, 420, 40));
        var button = popup.MainButton("", width: 420);
        // The cost item takes its height from the cell of the conversion grid, and both start at y
        // 884, so the cost lines up with the first row of goods.
        return popup.Root.Add(new CurrencyConversionPopup
        {
            TitleText = title,
            MessageText = popup.Panel.Label(TextRole.Body.Sized(32), Centered(748, 820, 56)),
            CostItem = well.SimpleItem(At(226, 884, 180, ItemKit.CellOf(ItemContext.ConversionPopup).Y)),
            InventoryView = well.ItemGrid(ItemContext.ConversionPopup, At(536, 884, 420, 240)),
            ConfirmButton = button,
            ButtonText = button.Caption(),
        });
    }

    private static InsufficientMoneyPopup NotEnough()
    {
        var popup = new PopupFrame("Not enough", top: 820, height: 432, width: 872);
        // The picture is 352 high around y 736 and so spans 560 to 912. It rises 260 above the
        // panel's top at 820 and ends 28 before the title at 940.
        popup.Panel.Picture("spot-empty-chest", Around(520, 736, 470, 352));
        popup.CloseButton();
        var button = popup.MainButton("");
        return popup.Root.Add(new InsufficientMoneyPopup
        {
            TitleText = popup.Panel.Label(TextRole.SailHeading.Sized(46), Centered(940, 740, 68)),
            MessageText = popup.Panel.Label(TextRole.Body.Sized(32), Centered(1016, 740, 112)),
            ConfirmButton = button,
            ButtonText = button.Caption(),
        });
    }
}
