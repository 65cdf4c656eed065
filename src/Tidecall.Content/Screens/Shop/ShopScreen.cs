/*
 * Builds the shop page and the shopkeeper who stands in it. The page is stacked from back to
 * front: sea, stall, counter, awning, then the body with treasure, speech bubble and the scrolling
 * sheet. The shopkeeper is not placed on the page directly: he is registered in the settings as a
 * template with an asset name, and the controller receives the empty container and the label for
 * his words. The list is likewise left empty, with its content handed over as the container for
 * offers.
 */
using Tidecall.Content.Models;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>Captain Ottavio's stall, over the sheet with his offers.</summary>
public sealed class ShopScreen : IContentModule
{
    /// <summary>
    /// The posts end at this height and the counter's strips are measured from it, so the stall
    /// moves as a whole.
    /// </summary>
    private const float CounterTop = 668;

    /// <summary>
    /// Gives both the container's place on the page and the size of the figure, so that the
    /// template fits its container.
    /// </summary>
    private static readonly Place Keeper = At(110, 196, 560, 583);
    private static readonly Color Timber = Color.Hex(0xC9803F), SunlitTimber = Color.Hex(0xEDB46E);

    public void Build(ContentWriter content)
    {
        content.Settings(new ShopkeeperSettings { Shopkeepers = [new() { AssetName = "captain_ottavio", Template = Ottavio() }] });
        content.Page(SMItem.SMScreen.ShopPage, Page());
    }

    private static ShopPage Page()
    {
        var screen = Screen("Shop");
        screen.Area("Sea", At(0, 150, ScreenWidth, ScreenHeight).Wide).Backdrop("open-sea-background");
        var stall = screen.Area("Stall", At(0, 0, ScreenWidth, ScreenHeight));
        Post(stall, 72);
        Post(stall, 960);
        var keeper = stall.Area("Shopkeeper", Keeper);
        // Added after the stall so that it covers the shopkeeper's lower edge. He ends at 196 +
        // 583 = 779, and the boards begin at 775.
        Counter(screen);
        screen.Tiles("awning", At(0, 0, ScreenWidth, Art.Sprite("awning").Size.Y).Wide);

        var body = screen.Area("Body", At(0, 0, ScreenWidth, ScreenHeight).Tall);
        body.Picture(null, Around(880, 590, 260)).Sprite = Treasure.CoinChest;
        body.Picture(null, Around(712, 664, 130)).Sprite = Treasure.FewPearls;
        var bubble = body.Area("Speech", At(676, 252, 378, 176)).Faced("tooltip");
        bubble.Picture("tooltip-pointer", Around(666, 338, 48, 32)).Object.LocalEuler = new Vector3(0, 0, -90);
        var line = bubble.Label(TextRole.CardTitle.Left.Wrapping, At(708, 270, 322, 132));

        body.Panel(At(20, 690, 1040, 1300).Tall).Named("Sheet");
        var list = body.Scroller(At(52, 728, 976, 984).Tall);
        list.Content.Add(new FlowLayout { Spacing = new(OfferTiles.Spacing), Padding = new Padding(0, 8, 0, 56) });
        list.Attach(new ScrollView { Content = list.Content, Viewport = list.Viewport });

        return screen.Add(new ShopPage
        {
            BackButton = body.PlainPorthole("icon-back", At(32, 128, 108, 108)).Named("Back"),
            ScrollerView = list.Root.Add(new ShopScrollerView { OffersContainer = list.Content }),
            ShopkeeperController = stall.Add(new ShopkeeperController { ShopkeeperContainer = keeper, DialogueText = line }),
        });
    }

    /// <summary>
    /// Three strips lie over each other, so their order matters: ink 50 wide, timber 40 wide that
    /// leaves 5 of ink at either side, and a narrow strip of light on top.
    /// </summary>
    private static void Post(UiRect stall, float x)
    {
        stall.Tint(Palette.Ink, At(x, 0, 50, CounterTop));
        stall.Tint(Timber, At(x + 5, 0, 40, CounterTop));
        stall.Tint(SunlitTimber, At(x + 9, 0, 10, CounterTop));
    }

    /// <summary>
    /// The ink spans 663 to 775, and light and timber together cover 668 to 770. What remains is an
    /// outline of 5 above and below, and the boards start right under it.
    /// </summary>
    private static void Counter(UiRect screen)
    {
        screen.Tiles("stall-boards", At(0, CounterTop + 107, ScreenWidth, ScreenHeight - CounterTop - 107).Wide.Tall).TakesTaps = true;
        screen.Tint(Palette.Ink, At(0, CounterTop - 5, ScreenWidth, 112).Wide);
        screen.Tint(SunlitTimber, At(0, CounterTop, ScreenWidth, 68).Wide);
        screen.Tint(Timber, At(0, CounterTop + 68, ScreenWidth, 34).Wide);
    }

    /// <summary>He sways, weighs a coin, peers through his glass and blinks.</summary>
    private static UiRect Ottavio()
    {
        var figure = Piece("Captain Ottavio", Keeper.Width, Keeper.Height);
        var body = figure.Area("Body");
        // The arms are added before the body's picture and so lie behind it, while the eyelids
        // come after and cover the eyes. The clip below finds these layers by name, so a layer and
        // its curve must be renamed together.
        Hinge(Layer("coin-arm", 50, 270), new Vector2(0.8f, 0.16f));
        Hinge(Layer("glass-arm", 540, 230), new Vector2(0.18f, 0.16f));
        body.Picture("shopkeeper");
        Layer("eyelids", 330, 395).Hidden();
        // The curves end at 7.2 seconds with the values they started with, so the loop has no
        // jump. The eyelids show for 0.12 to 0.14 seconds at a time, and are hidden beforehand to
        // match the clip's start.
        body.AddAnimation(new ClipBuilder("Haggle").Looping().Smooth()
            .Roll("", (0, -1.2f), (1.8f, 1.2f), (3.6f, -1.2f), (5.4f, 1.2f), (7.2f, -1.2f))
            .Roll("coin-arm", (0, 0), (0.5f, 7), (0.9f, -2), (1.3f, 7), (1.8f, 0), (4.5f, 3), (7.2f, 0))
            .Roll("glass-arm", (0, 0), (2.6f, -3), (3.6f, 8), (5.2f, 6), (6.2f, -2), (7.2f, 0))
            .Switch("eyelids", (0, false), (2.2f, true), (2.34f, false), (5.8f, true), (5.92f, false), (6.1f, true), (6.22f, false)));
        return figure;

        // The corner is given in the units of his picture.
        UiRect Layer(string name, float x, float y)
        {
            // Converts the picture's units into the figure's. If the picture were 1120 wide, the
            // scale would be 560 / 1120 = 0.5, and the corner 50, 270 would land at 25, 135.
            var scale = Keeper.Width / Art.Sprite("shopkeeper").Size.X;
            var size = Art.Sprite($"shopkeeper-{name}").Size * scale;
            return body.Picture($"shopkeeper-{name}", At(x * scale, y * scale, size.X, size.Y)).UiRect.Named(name);
        }

        static void Hinge(UiRect arm, Vector2 shoulder)
        {
            // Moves the turning point to the shoulder without moving the picture. A pivot going
            // from 0.5 to 0.8 on an arm 100 wide shifts the position by 30. This must come before
            // the pivot is set, because it reads the old one.
            arm.AnchoredPosition += (shoulder - arm.Pivot) * arm.SizeDelta;
            arm.Pivot = shoulder;
        }
    }
}
