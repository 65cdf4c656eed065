/*
 * Builds the hero's page in the harbour: the hero on the ride, four gear slots, a stats panel that
 * opens over the scene, and the buttons for gear. Build makes the parts first, then gathers them
 * in a CharacterView, which it hands to the CharacterDetailsPage it registers. Slot makes a gear
 * slot from one entry of the Slots table and ties it to that entry's red dot category. HeroAfloat
 * is public, so other screens can show the same stage with another yaw.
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

/// <summary>The page of the hero in the harbour.</summary>
public sealed class CharacterScreen : IContentModule
{
    /// <summary>
    /// With this size the slots in the table span 40 to 252, 300 to 512, 568 to 780 and 828 to
    /// 1040, which is symmetrical about 540. A larger size needs new X values, as the gaps are just
    /// 48 and 56.
    /// </summary>
    private const float SlotSize = 212;

    // Of several slots that have something to put on, the tutorial points at the last.
    private static readonly (EquipmentSlotType Type, float X, float Y, RedDotCategory Better)[] Slots =
    [
        (EquipmentSlotType.Accessory, 568, 1172, RedDotCategory.EquipGear_Accessory),
        (EquipmentSlotType.Weapon, 40, 1098, RedDotCategory.EquipGear_Weapon),
        (EquipmentSlotType.Ride, 828, 1098, RedDotCategory.EquipGear_Ride),
        (EquipmentSlotType.Armor, 300, 1172, RedDotCategory.EquipGear_Armor),
    ];

    /// <summary>The hero on the ride, afloat before the harbour's picture. A drag turns them.</summary>
    public static Character3DUIScreenElement HeroAfloat(UiRect parent, float yaw) => parent.HeroStage(
        At(0, 260, ScreenWidth, 1060), new Shot(PixelsPerMetre: 190, GroundY: 1060, Pitch: 12), turnsByDrag: true,
        slots: [(Vector3.Zero, yaw)], wash: Color.Hex(0x1592BE));

    public void Build(ContentWriter content)
    {
        var screen = Screen("Character");
        screen.Backdrop("harbour-background");
        // Scene and body are anchored differently, Middle and Tall. The slots and the stats belong
        // with the hero in the scene, the heading and the buttons in the body; a part moved across
        // follows the other anchor.
        var scene = screen.Area("Scene", At(0, 0, ScreenWidth, ScreenHeight).Middle);
        var body = screen.Area("Body", At(0, 0, ScreenWidth, ScreenHeight).Tall);

        var heroArea = scene.Area("Hero");
        var hero = HeroAfloat(heroArea, yaw: 24);
        // ToDictionary builds the slots at once, in the table's order, and throws if a slot type
        // stands there twice.
        var slots = Slots.ToDictionary(
            slot => slot.Type, slot => Slot(scene, slot.Type, At(slot.X, slot.Y, SlotSize, SlotSize), slot.Better));

        var open = scene.Porthole("character-stats", At(926, 294, 116, 116), "Stats", "porthole-teal");
        var stats = scene.Area("Stats", At(588, 290, 540, 776)).Panel(surface: Surface.Navy).Hidden();
        stats.Add(new UiGroup());
        // The closing button is a child of the hidden panel, so it comes and goes with it. It sits
        // on the panel's upper left corner and also answers the back key.
        var close = stats.Porthole("character-stats", Around(568, 316, 116), ring: "porthole-teal").ByBackKey();

        // The attack button is added to the hero's own object, so the same figure takes both
        // presses and the drag that turns it.
        var view = screen.Add(new CharacterView
        {
            CharacterArea = heroArea,
            PerformCharacterAttackButton = hero.Object.Add(new PressReleaseButton()),
            AllSlots = slots,
            StatsPanel = stats,
            StatsButtons = [open, close],
            CharacterStatsView = stats.StatLines(At(622, 340, 440, 680), columns: 1, Surface.Navy, textSize: 28),
            CharacterInfoPanel = body.HeroHeading(At(40, 140, 730, 134)),
            PowerScoreText = body.PowerPlaque(At(788, 154, 256, 94)),
            EquipAnimationSound = Tracks.Get("equip"),
            EnhanceAnimationSound = Tracks.Get("enhance"),
        });

        // Both quick buttons use this one place, so just one of them can usefully be shown at a
        // time. Neither is hidden here; the page receives both, each with its red dot.
        var quick = At(446, 1474, 594, 128).Bottom;
        var equip = body.Button("Equip best", Tone.Gold, quick, "character-equip").WithId(UiElementId.QuickEquipGearButton);
        var upgrade = body.Button("Upgrade all", Tone.Gold, quick, "character-better").WithId(UiElementId.QuickEnhanceButton);
        content.Page(SMItem.SMScreen.CharacterDetailsPage, screen.Add(new CharacterDetailsPage
        {
            CharacterView = view,
            Presenter = hero,
            EnhanceButton = body.Button("Workshop", Tone.Blue, At(40, 1474, 382, 128).Bottom, "character-upgrade")
                .WithId(UiElementId.EnhanceGearButton),
            AutoEquipButton = equip,
            AutoEquipButtonRedDot = equip.UiRect.RedDot().Content,
            AutoUpgradeButton = upgrade,
            AutoUpgradeButtonRedDot = upgrade.UiRect.RedDot().Content,
        }));
    }

    private static EquipmentSlotView Slot(UiRect parent, EquipmentSlotType type, Place place, RedDotCategory better)
    {
        var slot = parent.GearSlot(type, place);
        parent.Label(TextRole.Caption, Around(place.MiddleX, place.EndY + 12, place.Width, 36)).Translated(type.ToString());

        // On a worn piece the red dot is an arrow: there is a better one in the bag.
        var worn = ((UiRect)slot.ItemSlotStateView.FullSlot).Area("Better");
        // The arrow lies under FullSlot, so it can be seen only while that is shown, even if the
        // category has something to report.
        var arrow = worn.Add(new RedDotView { Container = worn.CornerArrow("character-better") });
        slot.ClickableItemView.Button.Modules.Add(new UberUiComponentModuleRedDot { Categories = [better], RedDot = arrow });
        return slot;
    }
}
