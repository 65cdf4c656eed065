/*
 * Builds the two popups that show gear up close and registers them with the writer: one for a
 * single piece, one that sets two pieces beside each other above a grid. Build calls one method
 * per popup, and both get their close-up from CloseUp, which is handed the places and adds three
 * stat lines through Stat. The comparison makes its two halves with Side. Names and pictures are
 * left blank here; the views carry the references through which they can be filled.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The popups in which gear is looked at closely.</summary>
public sealed class EquipmentPopups : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.EquipmentPopup, Single());
        content.Popup(SMItem.SMPopup.EquipmentComparisonPopup, Comparison());
    }

    private static EquipmentPopup Single()
    {
        var popup = new PopupFrame("Gear", top: 622, height: 572);
        // The last two arguments place the first stat line and set the step to the next. With
        // height 70 and step 90 the lines start at 786, 876 and 966, and the last ends at 1036,
        // inside the panel, which runs from 622 to 1194.
        var view = CloseUp(
            popup.Panel.Area("Gear"), ribbon: Centered(562, 612, 136), rarity: At(490, 738, 470, 40), picture: At(120, 742, 332, 332),
            At(490, 786, 470, 70), 90);
        popup.CloseButton();
        return popup.Root.Add(new EquipmentPopup
        {
            EquipmentItemView = view,
            SmeltButton = popup.LeftButton("Smelt", Tone.Coral, "character-smelt").WithId(UiElementId.GearSmeltButton),
            EquipButton = popup.RightButton("Equip").WithId(UiElementId.GearEquipButton),
        });
    }

    private static EquipmentComparisonPopup Comparison()
    {
        var popup = new PopupFrame("Comparison", top: 228, height: 1362, width: 1000);
        var panel = popup.Panel;
        // The cards take 84 to 500 and 580 to 996, so the gap between them is centred on 540,
        // where the arrow stands. The equipped side's note is dropped and keeps the text given
        // here; the chosen side's note is kept, as the popup needs it for GridHint.
        var (equipped, _) = Side(panel, 84, Surface.Sail, "Equipped", "Nothing equipped here yet");
        var (selected, hint) = Side(panel, 580, Surface.Gold, "Chosen", "Tap an item below to compare it");
        var arrow = panel.Area("Arrow", Around(540, 640, 96));
        arrow.Ring("porthole-teal");
        arrow.Picture("icon-arrow-right", arrow.Box().Inset(22));

        var well = panel.Well(At(84, 1036, 912, 476));
        var list = well.ScrollGrid(At(106, 1042, 884, 464), ItemKit.CellOf(ItemContext.EquipmentComparisonPopup), spacing: 12);
        list.Content.Require<GridLayout>().Padding = new Padding(0, 22);
        var info = panel.Porthole("icon-info", Around(72, 240, 104));
        popup.CloseButton();
        // SlotSigns gets an entry per type in SlotHelper.Types, so a type added there also needs a
        // sprite named "gear-" plus its PictureName.
        return popup.Root.Add(new EquipmentComparisonPopup
        {
            Equipped = equipped,
            Selected = selected,
            SlotSigns = SlotHelper.Types.ToDictionary(type => type, type => Art.Sprite($"gear-{type.PictureName()}")),
            InventoryView = well.Add(new ComplexInventoryView { ScrollerContent = list.Content }),
            GridHint = hint.Object,
            EmptyState = well.Text("Nothing else fits here yet", TextRole.Note.Sized(30), Centered(1244, 700, 60)).Object,
            EquipButton = popup.MainButton("Equip", width: 420).WithId(UiElementId.GearEquipButton),
            InfoButton = info.Object.Add(new InfoButton { Button = info }),
        });
    }

    /// <summary>
    /// Builds both states of one side on the same place: the empty card, which starts visible, and
    /// the full card, which starts hidden. Whoever shows one must hide the other.
    /// </summary>
    private static (ComparedItem Item, Label WhenEmpty) Side(UiRect panel, float x, Surface surface, string caption, string whenEmpty)
    {
        var place = At(x, 334, 416, 640);
        var picture = Around(place.MiddleX, 548, 196);
        var empty = panel.Card(place).Named("Empty");
        empty.Picture("slot-empty", picture).Color = Color.White.WithAlpha(0.85f);
        var note = empty.Text(whenEmpty, TextRole.Note.Top.Sized(27), At(x + 40, 682, 336, 120));

        var full = panel.Card(place, surface).Hidden();
        full.Text(caption, TextRole.Note.Bold, Around(place.MiddleX, 930, 360, 40));
        // The close-up and the empty sign share one picture place, so the picture does not jump
        // when the state changes. The stat lines start at 664, 738 and 812 and end at 876, which
        // leaves room for the caption around 930.
        var item = new ComparedItem
        {
            View = CloseUp(full, Around(place.MiddleX, 358, 380, 112), Around(place.MiddleX, 426, 380, 36), picture, At(x + 24, 664, 368, 64), 74),
            Empty = empty,
            EmptySign = empty.Picture(null, picture.Inset(44)),
        };
        return (item, note);
    }

    /// <summary>Name, rarity, picture, level and the three stats, of which the first stands at <paramref name="line"/>.</summary>
    private static EquipmentItemView CloseUp(UiRect root, Place ribbon, Place rarity, Place picture, Place line, float lineStep)
    {
        var slot = root.Slot(picture);
        slot.Amount.Hidden();
        // The badge grows with the picture but keeps a base of 44, so it stays readable on small
        // ones: a width of 332 gives about 117, one of 196 about 87.
        var badge = 44 + picture.Width * 0.22f;
        var name = root.Ribbon("", ribbon, "rarity-ribbon-common");
        // The ribbon's image is reached through the parent of its label, so this depends on the
        // label sitting directly under the object that has the Image.
        return root.Add(new EquipmentItemView
        {
            NameText = name,
            Icon = slot.Picture.Hidden(),
            RarityBackground = slot.Frame,
            RarityText = root.Label(TextRole.Note.Bold.Sized(rarity.Height * 0.7f), rarity),
            RarityRibbon = name.Object.Parent!.Require<Image>(),
            LevelText = root.LevelBadge(Around(picture.X + badge * 0.32f, picture.EndY - badge * 0.6f, badge)),
            IncreaseArrow = slot.Root.CornerArrow("character-better"),
            DecreaseArrow = slot.Root.CornerArrow("character-worse"),
            MainStat = Stat(root, line),
            SecondaryStat = Stat(root, line.Moved(0, lineStep)),
            TertiaryStat = Stat(root, line.Moved(0, 2 * lineStep)),
        });
    }

    private static EquipmentStatView Stat(UiRect parent, Place place)
    {
        // The line is a row from StatKit, so the arrows need a size but no position and follow the
        // value. Neither is hidden here; the view gets both, with the colour for each direction.
        var line = parent.StatLine(place, textSize: place.Height * 0.42f);
        return line.Object.Add(new EquipmentStatView
        {
            Root = line.Object,
            StatView = line,
            IncreaseArrow = line.UiRect.Picture("character-better", Size(32)).Object,
            DecreaseArrow = line.UiRect.Picture("character-worse", Size(32)).Object,
            IncreaseTextColor = Palette.Better,
            DecreaseTextColor = Palette.Worse,
        });
    }
}
