/*
 * Builds the page on which equipment slots are enhanced: four tiles on a bench, an enhance panel
 * below them that starts hidden, and a background that takes taps beside them. A table drives the
 * tiles, tying each slot type to its element id and red dot category. Tiles and panel take their
 * pictures through the same name function, so a slot looks alike in both. The page component
 * receives all the parts and does the selecting and filling.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The page on which the equipment slots are enhanced.</summary>
public sealed class WorkshopScreen : IContentModule
{
    /// <summary>
    /// The order here is the order on the screen. Tiles are 254 apart from 40 on, so they start at
    /// 40, 294, 548 and 802, and the last ends at 1040. A fifth entry would start at 1056 and needs
    /// a new spacing.
    /// </summary>
    private static readonly (EquipmentSlotType Type, UiElementId Id, RedDotCategory Affordable)[] Tiles =
    [
        (EquipmentSlotType.Weapon, UiElementId.EnhanceGearSlotWeapon, RedDotCategory.Enhance_Weapon),
        (EquipmentSlotType.Armor, UiElementId.EnhanceGearSlotArmor, RedDotCategory.Enhance_Armor),
        (EquipmentSlotType.Accessory, UiElementId.EnhanceGearSlotAccessory, RedDotCategory.Enhance_Accessory),
        (EquipmentSlotType.Ride, UiElementId.EnhanceGearSlotRide, RedDotCategory.Enhance_Ride),
    ];

    public void Build(ContentWriter content)
    {
        var page = new PageFrame("Workshop", "", belowCurrencies: true);
        page.Root.Backdrop("workshop-background");
        // A scale of 1 keeps the whole background from shrinking under a finger.
        var background = page.Root.Area("Background").Tappable(pressedScale: 1);
        // The background is created after the body and would lie over it, taking the taps meant
        // for the tiles. Taking the body's index moves it behind.
        background.Object.SiblingIndex = page.Body.SiblingIndex;
        var bench = page.Body.Area("Bench", At(0, 0, ScreenWidth, ScreenHeight).Middle);
        bench.Text("Tap a slot to make it stronger", TextRole.Heading.Sized(36), Centered(1300, 880, 64));
        content.Page(SMItem.SMScreen.EquipSlotsUpgradePage, page.Root.Add(new EquipSlotsUpgradePage
        {
            BackButton = page.BackButton,
            InfoButton = page.InfoButton(),
            BackgroundButton = background,
            CharacterInfoPanel = page.Header.HeroHeading(At(168, 124, 740, 118)),
            ListEquipSlots = [.. Tiles.Select((tile, index) => Tile(bench, At(40 + index * 254, 804, 238, 288), tile))],
            EnhanceArea = Panel(bench),
            EnhanceSound = Tracks.Get("enhance"),
        }));
    }

    private static string PictureOf(EquipmentSlotType type) => $"character-slot-{type.PictureName()}";

    private static EquipSlotVisual Tile(
        UiRect parent, Place place, (EquipmentSlotType Type, UiElementId Id, RedDotCategory Affordable) tile)
    {
        // The button and the animation sit on the root, the two looks in a child of their own. The
        // animation can thus scale the looks without scaling the glow, which is their sibling.
        var root = parent.Area(tile.Type.ToString(), place);
        var looks = root.Area("Looks");
        var plain = looks.Card(place, Surface.Navy);
        // Larger than the plain card by 2 on either side, 20 above and 12 below: with a top of 804
        // and a height of 288 it reaches from 784 to 1104, against 804 to 1092.
        var raised = At(place.X - 2, place.Y - 20, place.Width + 4, place.Height + 32);
        var selected = looks.Area("Selected", raised).Hidden();
        selected.Picture("button-highlight", raised.Inset(-8)).Color = Color.Hex(0xFFD23E);
        selected.Card(surface: Surface.Gold);
        root.Picture("glow", Around(place.MiddleX, place.Y + 96, 420)).Named("Glow").Hidden();

        // The clip finds its targets by the names "Looks" and "Glow", so these must match the
        // areas above. The looks dip to 0.93, swell to 1.1 and are back at 1 by 0.4, so the tile
        // ends at its normal size, and the glow fades to nothing just as it is hidden at 0.5.
        var upgrade = new ClipBuilder("Upgrade").Smooth()
            .Scale("Looks", (0, 1), (0.08f, 0.93f), (0.22f, 1.1f), (0.4f, 1))
            .Show("Glow", 0.06f, 0.5f)
            .Alpha<Image>("Glow", glow => glow.Color, (0.06f, 1), (0.5f, 0));
        // Each look has its own level number, so both labels are handed over and have to be kept
        // equal.
        return root.Add(new EquipSlotVisual
        {
            EquipmentSlotType = tile.Type,
            BackgroundNotSelected = plain,
            BackgroundSelected = selected,
            LevelTexts = [Face(plain, 140, isNavy: true), Face(selected, 160, isNavy: false)],
            Button = root.Tappable().WithId(tile.Id).WithRedDot(tile.Affordable),
            UpgradeAnimation = root.Animated(upgrade),
        });

        // Draws picture, caption and number on one look and returns the number alone, as the
        // caption is fixed by its key. It measures from the tile's place even on the raised card,
        // so nothing jumps when the look changes; the picture just grows from 140 to 160 about the
        // same middle.
        Label Face(UiRect card, float pictureSize, bool isNavy)
        {
            var (note, number) = (TextRole.Note.Sized(26), TextRole.SailHeading.Sized(36));
            card.Picture(PictureOf(tile.Type), Around(place.MiddleX, place.Y + 94, pictureSize));
            card.Label(isNavy ? note.OnNavy : note, Around(place.MiddleX, place.Y + 184, 200, 38)).Translated("EquipSlotVisual_Text_Level");
            return card.Label(isNavy ? number.OnNavy : number, Around(place.MiddleX, place.Y + 222, 200, 50));
        }
    }

    private static EnhanceArea Panel(UiRect parent)
    {
        var panel = parent.Panel(At(32, 1152, 1016, 476)).Hidden();
        // Parts that exclude each other share a place: the price and the last level note, and
        // likewise the two warnings. The slot icon starts without a picture, and the dictionary
        // supplies one for each type in SlotHelper.Types. The three stat lines start at 1284, 1376
        // and 1468.
        return panel.Add(new EnhanceArea
        {
            SlotIcon = panel.Picture(null, Around(128, 1228, 76)),
            SlotIcons = SlotHelper.Types.ToDictionary(type => type, type => Art.Sprite(PictureOf(type))),
            Title = panel.Label(TextRole.SailHeading.Left.Sized(44), At(182, 1196, 700, 62)),
            ListStats = [.. Enumerable.Range(0, 3).Select(index => Line(panel.Well(At(82, 1284 + index * 92, 550, 78))))],
            EmptySlotNote = Note("Wear something here first."),
            LevelCapNote = Note("No slot can pass your hero's level."),
            LastLevelNote = panel.Text("As strong as it gets", TextRole.CardTitle.In(Palette.Better), At(668, 1284, 312, 102)).Object,
            PricePanel = panel.Price(At(668, 1284, 312, 102)),
            EnhanceButton = panel.Button("Enhance", Tone.Gold, At(660, 1410, 328, 142), textSize: 46)
                .WithId(UiElementId.EnhanceGearBuyButton),
        });

        SceneObject Note(string text) => panel.Text(text, TextRole.Note.Bold.Right.In(Palette.Worse), At(440, 1204, 540, 48)).Object;
    }

    private static EnhanceAreaStat Line(UiRect well)
    {
        // Both labels get the same rectangle and, despite their names, stand side by side: one is
        // aligned left, the other right. A long text on one side can therefore run into the other.
        var inside = well.Box().Inset(26, 10);
        return well.Add(new EnhanceAreaStat
        {
            LabelUp = well.Label(TextRole.CardTitle.Left, inside),
            LabelDown = well.Label(TextRole.SailHeading.Right.Sized(32), inside),
            IncreaseColor = Palette.Better,
        });
    }
}
