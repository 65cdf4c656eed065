/*
 * Puts the automation objects and the frame-rate meter into the global scene and registers two
 * overlays in the top layer. The start-up information lets taps through, while the exception
 * overlay takes them.
 */
using Tidecall.Content.UI;
using Tidecall.Game.App;
using Tidecall.Game.DevTools;
using Tidecall.Game.Navigation;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.DevTools;

/// <summary>The automation endpoint, the frame-rate meter and the developers' overlays.</summary>
public sealed class Diagnostics : IContentModule
{
    public void Build(ContentWriter content)
    {
        // The collection initialiser puts all three components on one object, so whatever removes
        // that object removes the server and the framework together.
        var automation = new SceneObject("Automation")
        {
            new AutomationTestHttpServer(), new AutomationTestFrameworkTidecall(), new DestroyIfAutomationDisabled(),
        };
        content.Scene(GameProgram.GlobalScene, automation, Meter());
        content.Overlay(SMItem.SMOverlay.StartupCheatsOverlay, StartupInfo(), OverlayLayer.Top, takesTaps: false);
        content.Overlay(SMItem.SMOverlay.ExceptionOverlay, Exception(), OverlayLayer.Top, takesTaps: true);
    }

    private static UiRect Meter()
    {
        var screen = Screen("Frame-rate meter");
        screen.Add(new Canvas { Order = CanvasOrder.DeveloperTools, TakesTaps = false });
        // Two lines of 40 with a margin of 4 above and below give the height of 88. The labels are
        // placed in screen coordinates, hence 1204 and 1244 and not 4 and 44.
        var plate = screen.Tint(Palette.Backdrop, At(0, 1200, 250, 88).Left).UiRect;
        screen.Add(new FpsMeter
        {
            FpsText = plate.Label(TextRole.Hud.Left, At(14, 1204, 224, 40)),
            RamText = plate.Label(TextRole.Hud.Left, At(14, 1244, 224, 40)),
        });
        return screen;
    }

    private static StartupCheatsOverlay StartupInfo()
    {
        var screen = Screen("Start-up information");
        var panel = screen.HudPanel(Centered(1740, 720, 140).Bottom);
        // The panel is 720 wide and centred on 1080, so it starts at 180; a margin of 32 on both
        // sides gives 212 and 656. Text that is too long overflows the label and is not cut.
        var info = panel.Label(TextRole.Body.OnNavy.TopLeft with { Fit = TextFit.Overflow }, At(212, 1770, 656, 100));
        return screen.Add(new StartupCheatsOverlay { Panel = panel, Info = info });
    }

    private static ExceptionOverlay Exception()
    {
        var screen = Screen("Exception");
        // Covers the screen and takes taps, so nothing beneath can be pressed while the exception
        // shows.
        screen.Tint(Palette.Ink.WithAlpha(0.96f)).TakesTaps = true;
        // The description wraps inside a scrolling list, so a long stack trace can be read to its
        // end.
        var list = screen.ScrollList(At(40, 60, 1000, 1660).Wide.Tall);
        return screen.Add(new ExceptionOverlay
        {
            ExceptionDescription = list.Content.Label(TextRole.Body.OnNavy.TopLeft with { Fit = TextFit.Wrap }, Size(0, 0)),
            CloseButton = screen.PlainButton("Close", Tone.Coral, Centered(1760, 400, 112).Bottom),
        });
    }
}
