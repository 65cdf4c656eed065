/*
 * Builds the page that shows a sea's map with the player's pin above a panel of progress and
 * income. The map lies in a masked frame and is moved by MapZoom, while the header and the panel
 * stay outside that frame. The page view receives an empty container for the map layout, a dot
 * template, a hidden container for spare dots and the pin. The map area takes its size from
 * RegionMaps, whose layouts are built to the same measure.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

public sealed class MapScreen : IContentModule
{
    /// <summary>
    /// The map's sheet ends at 1500, so the panel overlaps its last 96 units. What lies on the
    /// panel has its own page coordinates, such as 1507 for the experience bar, and must be changed
    /// along with this.
    /// </summary>
    private const float PanelTop = 1404;

    public void Build(ContentWriter content)
    {
        var page = new PageFrame("Map", "", backdrop: "chart-background");
        var sheet = At(0, 0, RegionMaps.Width, RegionMaps.Height);

        // In a wide window the map lies on the chart table, in a rim.
        page.Body.Panel(sheet.Inset(-20, -80).Tall);
        // The mask sits on the frame and the zoom on its child, so the map can grow or shift while
        // the window onto it stays put.
        var frame = page.Body.Area("Frame", sheet.Tall);
        frame.Add(new RectMask());
        var map = frame.Area("Map", sheet.Middle);
        map.Add(new MapZoom { Frame = frame });
        // Created before the pin, so that a layout put in here is drawn beneath it.
        var layouts = map.Area("Layout");
        var (pin, portrait) = Pin(map);

        // Reaches 20 units past the screen on both sides, which keeps the panel's side edges out
        // of view.
        var panel = page.Body.Panel(At(-20, PanelTop, ScreenWidth + 40, 600).Bottom);
        // One bar serves two fields: the porthole receives the bar itself, and ExperienceText is
        // the label on it.
        var experience = panel.Bar(At(248, 1507, 788, 48), "exp");
        var income = panel.Row(At(248, 1572, 620, 62), spacing: 10, align: 0);
        var number = page.Header.Plaque(Around(540, 164, 222, 56)).Label(TextRole.SailHeading.OnNavy.Sized(28));
        content.Page(SMItem.SMScreen.MapProgressionPage, page.Root.Add(new MapProgressionPage
        {
            BackButton = page.BackButton,
            MapLayoutContainer = layouts,
            PooledDotsContainer = map.Area("Spare dots").Hidden(),
            DotTemplate = Dot(),
            PlayerPin = pin,
            PinPortrait = portrait,
            RegionTitle = page.Header.Ribbon("", Centered(30, 700, 136), "ribbon-navy"),
            RegionNumber = number,
            CharacterSummaryView = panel.HeroPorthole(Around(132, 1540, 178), experience: experience),
            PlayerRegion = panel.Label(TextRole.SailHeading.Left, At(248, 1448, 340, 52)),
            OvertakenPlayers = panel.Label(TextRole.Note.Right.Sized(26) with { Fit = TextFit.Shrink }, At(596, 1452, 440, 44)),
            ExperienceText = experience.BarLabel(),
            LevelUpTimerText = panel.Label(TextRole.Note.Right, At(876, 1568, 160, 70)),
            ProductivityPanel = income.Add(new ProductivityPanel
            {
                ExpectedSoftCurrencyIncome = Income(income, "icon-coin"),
                ExpectedExperienceIncome = Income(income, "icon-exp"),
            }),
        }));
    }

    private static Label Income(UiRect row, string icon)
    {
        var well = row.Well(Size(0, 62)).AsRow(spacing: 6, new Padding(8, 0, 16, 0));
        well.Picture(icon, Size(46));
        return well.Label(TextRole.CardTitle.Amount.Condensed.Sized(25));
    }

    /// <summary>
    /// The portrait reuses CharacterSummaryView; its class icon and level are created but hidden,
    /// as the pin shows the face alone. The pivot lies 0.08 × 230 = 18.4 units above the lower
    /// edge, so placing the pin puts that point, not its middle, on the course.
    /// </summary>
    private static (UberUiComponent Pin, CharacterSummaryView Portrait) Pin(UiRect map)
    {
        var pin = map.Area("Pin", Around(RegionMaps.Width / 2, RegionMaps.Height / 2, 184, 230).Middle).Faced("map-pin");
        var box = pin.Box();
        var glass = pin.Area("Glass", Around(box.MiddleX, box.Y + 90, 92));
        // Half of the glass's 92 units, which makes the mask a circle.
        glass.Add(new RectMask { CornerRadius = 46 });
        var portrait = pin.Add(new CharacterSummaryView
        {
            PortraitImage = glass.Picture(null),
            ClassIcon = glass.Picture(null).Hidden(),
            Level = glass.Label(TextRole.Caption).Hidden(),
        });
        var button = pin.Tappable(pressedScale: 0.92f);

        // The tip is what stands on the course.
        pin.Pivot = new Vector2(0.5f, 0.08f);
        return (button, portrait);
    }

    /// <summary>
    /// A single template with a mark for each state, all around the middle of the 110 square. The
    /// last mark is 136 wide and so stands out 13 units on each side.
    /// </summary>
    private static MapProgressionDot Dot()
    {
        var dot = Piece("Dot", 110, 110);
        return dot.Add(new MapProgressionDot
        {
            StateCommon = Mark("map-mark-open", 86),
            StateFinished = Mark("map-mark-done", 86),
            StateLast = Mark("map-mark-last", 136),
            Button = dot.Tappable(pressedScale: 0.9f),
        });

        SceneObject Mark(string sprite, float size) => dot.Picture(sprite, Around(55, 55, size)).Object;
    }
}
