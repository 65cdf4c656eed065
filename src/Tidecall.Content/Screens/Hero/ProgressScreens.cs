/*
 * Builds the level-up popup and the banner for a change of power, and registers both. LevelUp puts
 * light and hero behind the panel and fills the panel with a cell per stat, which Gain turns into
 * a view of the value and its difference. PowerBanner makes the parts for a rise and for a fall in
 * the same places, so that the overlay can pick one set. That overlay takes taps, since it has an
 * exit button.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>What tells the player that the hero has grown: the level-up popup and the power banner.</summary>
public sealed class ProgressScreens : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.LevelUpPopup, LevelUp());
        content.Overlay(SMItem.SMOverlay.PowerChangedOverlay, PowerBanner(), OverlayLayer.Top, takesTaps: true);
    }

    private static LevelUpPopup LevelUp()
    {
        var popup = new PopupFrame("Level up", top: 852, height: 816);
        var light = popup.Behind.Area("Light", Around(540, 580, 1300));
        light.Rays(default);
        light.Picture("glow", light.Box().Inset(260));
        // The light grows to full size in 0.35 seconds, rests until 1, swells to 1.2 and is back
        // at 1 by 1.8. The opacity follows the same beat, and its track finds the picture by the
        // name "glow", which comes from the sprite since no other name is given.
        var burst = new ClipBuilder("Burst").Smooth()
            .Scale("", (0, 0.3f), (0.35f, 1), (1, 1), (1.2f, 1.2f), (1.8f, 1))
            .Alpha<Image>("glow", glow => glow.Color, (0, 0.5f), (1, 0.5f), (1.2f, 1), (1.8f, 0.6f));
        var hero = popup.Behind.HeroStage(At(40, 0, 1000, 880), new Shot(PixelsPerMetre: 235, GroundY: 930));
        var level = popup.Ribbon("", "ribbon-gold", width: 700);
        popup.CloseButton();

        var power = popup.Panel.Amount("icon-power", TextRole.SailHeading.Sized(64), Centered(932, 800, 88), iconSize: 88);
        // Ten stats in two columns make five rows. A cell is (876 + 16) / 2 - 16 = 430 wide and
        // (546 + 16) / 5 - 16 = 96.4 high, and the fixed offsets in Gain are laid out for about
        // that size.
        var cells = StatKit.Cells(At(102, 1052, 876, 546), columns: 2, gap: new Vector2(16));
        // Zip pairs stats and cells by position. Cells yields as many places as there are stats,
        // so none is left out.
        return popup.Root.Add(new LevelUpPopup
        {
            LevelText = level,
            Character3DUI = hero,
            PowerText = power.Label,
            PowerIncreaseText = power.Root.Label(TextRole.SailHeading.Amount.Sized(42).In(Palette.Better)),
            AllStatViews = StatKit.Stats.Zip(cells).ToDictionary(pair => pair.First, pair => Gain(popup.Panel.Well(pair.Second))),
            VfxPlayable = light.AddTimeline(burst),
            Sound = Tracks.Get("level-up"),
        });
    }

    private static LevelUpStatView Gain(UiRect well)
    {
        var box = well.Box();
        var stat = well.Add(new StatView
        {
            Icon = well.Picture(null, Around(box.X + 42, box.MiddleY, 52)),
            StatText = well.Label(TextRole.CardTitle.Left.Sized(26).Wrapping, At(box.X + 78, box.Y + 10, 176, box.Height - 20)),
            StatValueText = well.Label(TextRole.SailHeading.Amount.Right.Sized(32), At(box.EndX - 180, box.Y + 10, 122, 44)),
        });
        // The difference stands below the value in the same right-aligned column, which ends 58
        // before the cell's edge. That leaves room for the arrow, centred 34 from the edge.
        return well.Add(new LevelUpStatView
        {
            StatView = stat,
            DifferenceText = well.Label(TextRole.SailHeading.Amount.Right.Sized(24), At(box.EndX - 180, box.Y + 48, 122, 34)),
            StatIncreaseIndicator = well.Picture("character-better", Around(box.EndX - 34, box.MiddleY, 34)).Object,
            IncreaseColor = Palette.Better,
            PlainColor = Palette.SecondText,
        });
    }

    private static PowerChangedOverlay PowerBanner()
    {
        var screen = Screen("Power");
        // Over the hero's name, between the purse and the hero's power, which change at that moment.
        var banner = screen.Area("Banner", At(0, 98, 780, 196));
        var strips = banner.Area("Strips");
        var (increase, decrease) = (strips.Picture("power-strip-increase"), strips.Picture("power-strip-decrease"));
        // Without their aspect the strips fill the whole area, which the clip then opens from zero
        // width to full in 0.2 seconds.
        increase.KeepsAspect = decrease.KeepsAspect = false;
        var amount = banner.Amount("icon-power", TextRole.Title.Sized(80), At(0, 142, 780, 108), iconSize: 90);
        // Both arrows join the number's row, and neither is hidden here, nor are the strips. The
        // overlay gets the four objects separately, to show those for one direction.
        var (up, down) = (amount.Root.Picture("character-better", Size(68)), amount.Root.Picture("character-worse", Size(68)));
        var rise = new ClipBuilder("Rise").Smooth()
            .Stretch("Strips", (0, 0, 1, 1), (0.2f, 1, 1, 1))
            .Scale("Amount", (0, 0.6f), (0.25f, 1.18f), (0.45f, 1));
        // The exit covers 140 to 640 of the banner's 780 width. A pressed scale of 1 means that it
        // does not shrink under the finger.
        return screen.Add(new PowerChangedOverlay
        {
            IncreaseStrips = increase.Object,
            DecreaseStrips = decrease.Object,
            IncreaseIcon = up.Object,
            DecreaseIcon = down.Object,
            Text = amount.Label,
            Director = banner.Animated(rise),
            // Its faint ends leave the page's own buttons free.
            ExitButton = banner.Area("Exit", At(140, 120, 500, 152)).Tappable(pressedScale: 1),
            IncreaseSound = Tracks.Get("power-up"),
        });
    }
}
