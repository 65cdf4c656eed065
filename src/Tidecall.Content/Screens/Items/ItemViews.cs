/*
 * Fills the settings from which item views are made: templates for each listed context, looks for
 * rarities and enemy sizes, and icons for stats. Build puts these together from two colour tables
 * and a few helpers. Plain makes a goods and a gear template for display, while Tappable makes one
 * composite gear template with a button, a selection mark and a smelting animation. Cell sizes
 * them all through ItemKit.CellOf, so a template matches the cell of a grid that asks for the same
 * context.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The templates that the item grids of each context are filled with.</summary>
public sealed class ItemViews : IContentModule
{
    private static readonly (EquipmentRarity Rarity, Color Color)[] Rarities =
    [
        (EquipmentRarity.Common, Palette.Common), (EquipmentRarity.Uncommon, Palette.Uncommon), (EquipmentRarity.Rare, Palette.Rare),
        (EquipmentRarity.Epic, Palette.Epic), (EquipmentRarity.Legendary, Palette.Legendary),
    ];

    /// <summary>
    /// Every size becomes two entries in Build, without and with skills, so three rows give six.
    /// </summary>
    private static readonly (MobSize Size, Color Color)[] EnemySizes =
        [(MobSize.Small, Color.Hex(0x5AD9B4)), (MobSize.Medium, Color.Hex(0x5AB0F2)), (MobSize.Huge, Color.Hex(0xB67CF0))];

    /// <summary>
    /// StatIcons is keyed by stat, so a stat listed twice in StatKit.Stats would throw here.
    /// </summary>
    public void Build(ContentWriter content) => content.Settings(new ItemVisualFactorySettings
    {
        ItemViewData =
        [
            Tappable(ItemContext.Inventory),
            Tappable(ItemContext.EquipmentComparisonPopup),
            Plain(ItemContext.BossFightReward),
            new()
            {
                Context = ItemContext.BossFightSkillReward,
                ItemViews = [Battles.BattlePopups.SkillReward(Cell("Skill", ItemContext.BossFightSkillReward))],
            },
            Plain(ItemContext.AfkReward),
            Plain(ItemContext.ObtainItemReward),
            Plain(ItemContext.ConversionPopup),
            Plain(ItemContext.PromoPopup),
        ],
        RarityData = [.. Rarities.Select(row => Rarity(row.Rarity, row.Color))],
        EnemySizeData = [.. EnemySizes.SelectMany(row => new[] { Enemy(row.Size, row.Color, false), Enemy(row.Size, row.Color, true) })],
        EquipUpgradeArrowContexts = [ItemContext.Inventory, ItemContext.EquipmentPopup, ItemContext.EquipmentComparisonPopup],
        EquipDowngradeArrowContexts = [ItemContext.EquipmentPopup],
        RandomItem = Art.Sprite("goal-random-item"),
        StatIcons = StatKit.Stats.ToDictionary(stat => stat, stat => Art.Sprite(StatKit.IconOf(stat))),
    });

    /// <summary>
    /// A name label appears where the cell is taller than wide: AfkReward is 164 × 216 and gets
    /// one, while PromoPopup falls to the default 150 × 150 and its NameText stays null.
    /// </summary>
    private static ItemViewData Plain(ItemContext context) =>
        new() { Context = context, ItemViews = [Cell("Goods", context).AsSimpleItem(), Cell("Gear", context).AsGearItem()] };

    /// <summary>
    /// The clip finds its targets by name, so "Gear", "Heat" and "Dust" must match the names of the
    /// cell's children. "Gear" is the name that GearItem gives its area.
    /// </summary>
    private static ItemViewData Tappable(ItemContext context)
    {
        var cell = Cell("Gear", context);
        var box = cell.Box();
        // A negative inset makes the mark larger than the cell, in proportion to it: about 20
        // units on each side at 170, about 19 at 158.
        var mark = cell.Picture("slot-chosen", box.Inset(-box.Width * 20 / 168)).Hidden().Object;
        var gear = cell.GearItem(default);
        // The clip fades the gear as a whole through this group's Alpha.
        gear.Object.Add(new UiGroup());
        cell.Picture("glow", box.Inset(-30)).Named("Heat").Hidden().Color = Palette.Coral;
        cell.Picture("icon-dust", box.Inset(box.Width * 0.2f)).Named("Dust").Hidden();
        // The gear swells until 0.12, then shrinks to a fifth and is gone at 0.4. Dust appears at
        // 0.3, so the two overlap by a tenth and the cell is not bare in between.
        var smelt = new ClipBuilder("Smelt").Smooth()
            .Scale("Gear", (0, 1), (0.12f, 1.1f), (0.4f, 0.2f))
            .Value<UiGroup>("Gear", group => group.Alpha, (0.2f, 1), (0.4f, 0))
            .Show("Heat", 0.02f, 0.6f)
            .Alpha<Image>("Heat", heat => heat.Color, (0, 0), (0.2f, 1), (0.6f, 0))
            .Show("Dust", 0.3f, 0.8f)
            .Scale("Dust", (0.3f, 0.3f), (0.48f, 1.1f), (0.8f, 0.8f))
            .Alpha<Image>("Dust", dust => dust.Color, (0.6f, 1), (0.8f, 0));

        var view = cell.Add(new CompositeItemView
        {
            ItemView = gear,
            ClickableItemView = cell.Add(new ClickableItemView { Button = cell.Tappable() }),
            AnimatedView = cell.Animated(smelt),
            SelectionMark = mark,
        });
        return new ItemViewData { Context = context, CompositeViews = [view] };
    }

    private static UiRect Cell(string name, ItemContext context) => Piece(name, ItemKit.CellOf(context).X, ItemKit.CellOf(context).Y);

    /// <summary>
    /// Sprite names come from the enum member: Rare gives "slot-rare" and "rarity-ribbon-rare".
    /// Renaming a member or adding a row needs sprites to match.
    /// </summary>
    private static EquipmentRarityData Rarity(EquipmentRarity rarity, Color color)
    {
        var name = rarity.ToString().ToLowerInvariant();
        return new EquipmentRarityData
        {
            Key = rarity,
            BackgroundSprite = Art.Sprite($"slot-{name}"),
            GoalBgSprite = Art.Sprite($"slot-{name}"),
            RibbonSprite = Art.Sprite($"rarity-ribbon-{name}"),
            BackgroundColor = color,
            ForegroundColor = Palette.LightText,
        };
    }

    private static EnemyInformationItemData Enemy(MobSize size, Color color, bool hasSkills) => new()
    {
        Key = size,
        HasSkills = hasSkills,
        FrameSprite = Art.Sprite(hasSkills ? "enemy-frame-skilled" : "enemy-frame"),
        BackgroundColor = color,
    };
}
