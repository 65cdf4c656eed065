using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The parts with which screens show items, prices and equipment slots.</summary>
public static class ItemKit
{
    private const float NameHeight = 52;

    /// <summary>The room that one item of a context's grid takes.</summary>
    public static Vector2 CellOf(ItemContext context) => context switch
    {
        ItemContext.Inventory => new(170),
        ItemContext.BossFightSkillReward => new(412, 168),
        ItemContext.EquipmentComparisonPopup => new(158),
        ItemContext.AfkReward => new(164, 164 + NameHeight),
        ItemContext.ObtainItemReward or ItemContext.ConversionPopup => new(180, 180 + NameHeight),
        _ => new(150),
    };

    /// <summary>A grid for the templates of a context, filled from the top and around the middle.</summary>
    public static SimpleInventoryView ItemGrid(this UiRect parent, ItemContext context, Place place, float spacing = 22)
    {
        // The view moves its content back to the origin, so the content hangs by its corner in a parent that carries the place.
        var root = parent.Area("Items", place).AsColumn(spacing: 0);
        var grid = root.Grid(default, CellOf(context), spacing, centersLastLine: true);
        grid.Pivot = Vector2.UnitY;
        return root.Add(new SimpleInventoryView { ScrollerContent = grid });
    }

    /// <summary>A counted item in a frame as wide as the place. What the place has below that square holds the item's name.</summary>
    public static SimpleItemView SimpleItem(this UiRect parent, Place place) => parent.Area("Item", place).AsSimpleItem();

    public static SimpleItemView AsSimpleItem(this UiRect root)
    {
        var slot = root.Slot(Square(root));
        return root.Add(new SimpleItemView
        {
            Icon = slot.Picture.Hidden(),
            QuantityText = slot.Amount,
            NameText = NameBelow(root),
            Frame = slot.Frame,
            PlainFrame = slot.Frame.Sprite,
            Frames = { [Goods.Pearls.Id] = Art.Sprite("slot-rare"), [Goods.TideDust.Id] = Art.Sprite("slot-uncommon") },
        });
    }

    /// <summary>The same for gear, with its rarity, level and arrows.</summary>
    public static EquipmentItemView GearItem(this UiRect parent, Place place) => parent.Area("Gear", place).AsGearItem();

    public static EquipmentItemView AsGearItem(this UiRect root)
    {
        var slot = root.Slot(Square(root));
        return root.Add(new EquipmentItemView
        {
            Icon = slot.Picture.Hidden(),
            RarityBackground = slot.Frame,
            LevelText = slot.Amount,
            NameText = NameBelow(root),
            IncreaseArrow = slot.Root.CornerArrow("character-better"),
            DecreaseArrow = slot.Root.CornerArrow("character-worse"),
        });
    }

    /// <summary>An arrow over a slot's upper right corner, switched off.</summary>
    public static UiRect CornerArrow(this UiRect slot, string sprite)
    {
        var box = slot.Box();
        var size = Math.Min(box.Width * 0.34f, 88);
        return slot.Picture(sprite, Around(box.EndX - size * 0.38f, box.Y + size * 0.34f, size)).Hidden().UiRect;
    }

    /// <summary>An icon and an amount in a row. On a plaque, unless a role for the amount is given.</summary>
    public static PricePanel Price(this UiRect parent, Place place, TextRole? role = null)
    {
        var row = (role is null ? parent.Plaque(place) : parent.Row(place, spacing: 10)).Named("Price");
        role ??= TextRole.SailHeading.OnNavy.Sized(place.Height * 0.42f);
        return row.Add(new PricePanel
        {
            Icon = row.Picture(null, Size(role.Size * 1.5f)),
            Count = row.Label(role.Amount),
            IsFreeState = row.Text("Free", role.In(Palette.BetterOnNavy)).Hidden().Object,
        });
    }

    /// <summary>An equipment slot in a square place.</summary>
    public static EquipmentSlotView GearSlot(this UiRect parent, EquipmentSlotType type, Place place)
    {
        var root = parent.Area($"{type} slot", place);
        var box = root.Box();
        root.Picture("glow", box.Inset(-box.Width * 0.45f)).Named("Glow").Hidden();
        var holder = root.Area("Holder");
        var fake = SlotState(holder.Area("Before"), type).Hidden();
        var real = SlotState(holder.Area("Now"), type);
        root.Picture("character-upgrade", box.Inset(box.Width * 0.28f)).Named("Rise").Hidden();

        var equip = new ClipBuilder("Equip").Smooth()
            .Scale("Holder/Now", (0, 1.5f), (0.22f, 0.9f), (0.34f, 1.06f), (0.45f, 1))
            .Value<UiGroup>("Holder/Now", group => group.Alpha, (0, 0), (0.16f, 1))
            .Show("Glow", 0.18f, 0.55f)
            .Alpha<Image>("Glow", glow => glow.Color, (0.18f, 1), (0.55f, 0));
        var enhance = new ClipBuilder("Enhance").Smooth()
            .Scale("Holder", (0, 1), (0.1f, 0.9f), (0.25f, 1.12f), (0.45f, 1))
            .Show("Glow", 0.1f, 0.6f)
            .Alpha<Image>("Glow", glow => glow.Color, (0.1f, 1), (0.6f, 0))
            .Show("Rise", 0.1f, 0.6f)
            .Slide("Rise", (0.1f, 0, -box.Width / 2), (0.6f, 0, box.Width * 0.1f))
            .Alpha<Image>("Rise", arrow => arrow.Color, (0.4f, 1), (0.6f, 0));

        return root.Add(new EquipmentSlotView
        {
            ItemSlotStateView = real,
            FakeItemSlotStateView = fake,
            ClickableItemView = root.Add(new ClickableItemView { Button = root.Tappable() }),
            EquipAnimatedView = root.Animated(equip),
            EnhanceAnimatedView = root.Animated(enhance),
        });
    }

    /// <summary>Gives the rectangle a timeline to be played by code.</summary>
    public static AnimatedView Animated(this UiRect root, ClipBuilder clip) =>
        root.Add(new AnimatedView { TimelineDirector = root.AddTimeline(clip) });

    /// <summary>The name by which pictures know a slot.</summary>
    public static string PictureName(this EquipmentSlotType type) => type.ToString().ToLowerInvariant();

    private static SlotStateView SlotState(UiRect root, EquipmentSlotType type)
    {
        var box = root.Box();
        root.Add(new UiGroup());
        var empty = root.Area("Empty").Faced("slot-empty");
        empty.Picture($"gear-{type.PictureName()}", box.Inset(box.Width * 0.22f)).Color = Color.White.WithAlpha(0.45f);
        var full = root.GearItem(default).Hidden();
        return root.Add(new SlotStateView
        {
            ItemView = full,
            FullSlot = full.Object,
            EmptySlot = empty,
            EmptySlotAdd = empty.Picture("character-add", box.Inset(box.Width * 0.3f)).Hidden().Object,
            EmptySlotLock = empty.Picture("icon-lock", box.Inset(box.Width * 0.31f)).Object,
        });
    }

    private static Place Square(UiRect root) => root.Box() with { Height = root.Box().Width };

    private static Label? NameBelow(UiRect root)
    {
        var box = root.Box();
        return box.Height > box.Width
            ? root.Label(TextRole.CardTitle.Sized(25), At(box.X - 8, box.Y + box.Width + 2, box.Width + 16, 40))
            : null;
    }
}
