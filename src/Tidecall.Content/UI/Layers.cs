/*
 * Registers what lies above the screens: an invisible tap catcher and the character menu as
 * overlays, and the canvases for click effects and tap ripples in the main scene. Build asks each
 * helper for a finished tree or component and passes it on. The two effect canvases take no taps,
 * so they don't keep touches from what is under them.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.UI;

/// <summary>What lies over the screens and belongs to none of them.</summary>
public sealed class Layers : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Overlay(SMItem.SMOverlay.TappableBlockerOverlay, TapCatcher(), OverlayLayer.Top, takesTaps: true);
        content.Overlay(SMItem.SMOverlay.CharacterPageMenuOverlay, CharacterMenu(), OverlayLayer.Menus, takesTaps: true);
        content.Scene(
            new ScenesList().Main,
            new UiRect("Click effects") { new Canvas { Order = CanvasOrder.TopOverlays + 1, TakesTaps = false }, new UiVfxCanvas() });
        content.Scene(new ScenesList().Main, Ripples());
    }

    /// <summary>A ring that spreads from every tap, as on water.</summary>
    public static UiRect Ripples()
    {
        var ripple = Piece("Ripple", 128, 128);
        ripple.Picture("tap-ripple").UiRect.Named("Ring");
        // The clip finds its target by the name Ring. Halfway, at 0.225 s, the ring has about 0.91
        // of its full size but still an alpha of 0.6: it spreads fast at first and fades late.
        ripple.AddTimeline(
            new ClipBuilder("Ripple").Eased(Ease.OutCubic).Scale("Ring", (0, 0.25f), (0.45f, 1))
                .Eased(Ease.InQuad).Alpha<Image>("Ring", image => image.Color, (0, 0.8f), (0.45f, 0)),
            playOnEnable: true);
        var item = ripple.Add(new TapFeedbackItem());
        return new UiRect("Tap feedback")
        {
            new Canvas { Order = CanvasOrder.TopOverlays + 2, TakesTaps = false },
            new TapFeedback { TapFeedbackItemTemplate = item },
        };
    }

    private static TappableBlockerOverlay TapCatcher()
    {
        var screen = Screen("Tap catcher");
        screen.Add(new Image { Color = Color.Clear, TakesTaps = true });
        return screen.Add(new TappableBlockerOverlay { Button = screen.Add(new Button()) });
    }

    /// <summary>Gear and skills: at the free end of the currency line each page shows the way to the other.</summary>
    private static SMMenuOverlay CharacterMenu()
    {
        var screen = Screen("Character menu");
        var menu = screen.Area("Menu");
        var gear = Entry("character-equip", UiElementId.CharacterPageMenuEquipButton, SMItem.SMScreen.CharacterDetailsPage);
        var skills = Entry("icon-skills", UiElementId.CharacterPageMenuSkillsButton, SMItem.SMScreen.CharacterSkillsPage);
        // DownLeft has its pointer at the bubble's upper right corner, so the bubble spreads to
        // the left, away from the edge of the screen.
        skills.Button.UnlockedBy(
            nameof(MechanicsAvailabilityService.Skills), nameof(Settings.SkillsUnlockCondition),
            FixedTexts.Key("Opens at stage {currentStage}"), TooltipOrientation.DownLeft);
        return screen.Add(new SMMenuOverlay { VisualHolder = menu, MenuElements = [gear, skills] });

        SMMenuElement Entry(string icon, UiElementId id, string page)
        {
            // Both entries stand on the same spot, so they have to take turns. The lower edge, 68
            // + 46 = 114, clears PageFrame's corner button, which begins at 180 - 54 = 126 when
            // the title line is lowered.
            var way = menu.Area(icon);
            return new TabParts(way.Porthole(icon, Around(994, 68, 92)).WithId(id), menu.Area($"At {icon}"), way).Opens(page);
        }
    }
}
