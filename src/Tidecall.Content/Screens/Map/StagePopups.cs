/*
 * Builds two popups: one describes a stage with its enemies and income, the other announces a
 * newly unlocked sea. Each builder lays out its controls and hands them to a view on the popup's
 * root; titles, amounts and names start without text. The sea popup prepares a hidden picture for
 * every sea in advance, keyed by the sea's id, so its view can pick one by key. Coordinates inside
 * the panels are those of the page, not offsets from the panel.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The popups that tell of a stage and of a new sea.</summary>
public sealed class StagePopups : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.StageInfoPopup, Stage());
        content.Popup(SMItem.SMPopup.RegionUnlockedPopup, Region());
    }

    private static StageInfoPopup Stage()
    {
        var popup = new PopupFrame("Stage", top: 562, height: 838);
        var title = popup.Ribbon("", width: 676);
        popup.CloseButton();
        var (view, enemies) = popup.Panel.EnemyRow(Centered(884, 880, 360), size: 224, spacing: 50);
        var next = popup.Panel.Button("", Tone.Blue, At(698, 1252, 270, 112), "icon-arrow-right", textSize: 35).Named("Next");
        // Moves the arrow behind the caption, so that it points outward on the right; the previous
        // button keeps its arrow in front.
        next.Icon().Object.SetAsLastSibling();
        var previous = popup.Panel.Button("", Tone.Blue, At(112, 1252, 270, 112), "icon-arrow-left", textSize: 35).Named("Previous");
        // Minimum and preferred width are set together, so the row's layout neither squeezes the
        // arrow below 52 nor asks for more.
        foreach (var arrow in new[] { previous, next }.Select(button => button.Icon().Object.Require<LayoutElement>()))
            arrow.MinWidth = arrow.PreferredWidth = 52;

        return popup.Root.Add(new StageInfoPopup
        {
            Title = title,
            ProductivityPanel = Incomes(popup.Panel.Area("Income")),
            EnemyScrollView = view,
            Enemies = enemies,
            PreviousButton = previous,
            NextButton = next,
        });
    }

    private static StageInfoProductivityPanel Incomes(UiRect panel) => panel.Add(new StageInfoProductivityPanel
    {
        Heading = panel.Label(TextRole.CardTitle.In(Palette.SecondText), Centered(660, 840, 50)),
        SoftCurrency = Income(panel, 120, "icon-coin", "coins a minute"),
        Experience = Income(panel, 548, "icon-exp", "experience a minute"),
    });

    /// <summary>
    /// The line is laid out from its left edge x. Lines at 120 and 548, each 412 wide, leave a gap
    /// of 16 around the page's middle at 540. Texts end at x + 336 and the marker begins at x +
    /// 340. Up and Down share that marker's place, so they are meant to be shown one at a time.
    /// </summary>
    private static StageInfoProductivityPanel.Line Income(UiRect panel, float x, string icon, string unit)
    {
        var well = panel.Well(At(x, 718, 412, 108));
        well.Picture(icon, Around(x + 58, 772, 76));
        well.Text(unit, TextRole.Note.Left.Condensed, At(x + 112, 774, 224, 38));
        var marker = Around(x + 368, 772, 56);
        return new()
        {
            Amount = well.Label(TextRole.SailHeading.Amount.Left, At(x + 112, 728, 224, 52)),
            Up = well.Picture("character-better", marker).Object,
            Down = well.Picture("character-worse", marker).Object,
        };
    }

    /// <summary>
    /// The order behind the popup matters: rays first, then the masked sea pictures, then the
    /// window, whose rim covers the edge of the glass.
    /// </summary>
    private static RegionUnlockedPopup Region()
    {
        // Sizes both the grid's cells and the card template, so they can't drift apart. Three
        // cards take 3 × 190 + 2 × 30 = 630 of the grid's 720 units; a fourth doesn't fit.
        const float CardSize = 190;
        var popup = new PopupFrame("New sea", top: 904, height: 604);
        var window = Around(540, 474, 656);
        popup.Behind.Rays(window.Inset(-420));
        var glass = popup.Behind.Area("Glass", window.Inset(40));
        glass.Add(new RectMask { CornerRadius = ScreenWidth });
        // ToDictionary throws if two seas share an id.
        var views = Sea.All.ToDictionary(sea => sea.Id, sea => View(glass, sea));
        popup.Behind.Picture("region-window", window);
        var name = popup.Body.Ribbon("", Centered(704, 860, 150), "ribbon-coral");
        var number = popup.Body.Plaque(Centered(642, 280, 74)).Label(TextRole.SailHeading.OnNavy.Sized(34));

        var panel = popup.Panel.AsColumn(spacing: 14, new Padding(56, 36, 56, 96), stretch: false).FitHeight();
        var description = panel.Label(TextRole.CardTitle.Sized(33).In(Palette.SecondText), Size(840, 52));
        var grid = panel.Grid(Size(720, 0), new Vector2(CardSize), spacing: 30, centersLastLine: true);
        popup.MainButton("Set sail", width: 460).Closing();
        return popup.Root.Add(new RegionUnlockedPopup
        {
            TextRegionNumber = number,
            TextRegionName = name,
            TextDescription = description,
            Views = views,
            Grid = grid.Add(new EnemyList { ItemTemplate = EnemyCards.Card(CardSize) }),
            AppearSound = Tracks.Get("region-unlocked"),
        });
    }

    /// <summary>The sea's map, with its prettiest corner in the window.</summary>
    private static SceneObject View(UiRect glass, Sea sea)
    {
        // Uses the sprite's own size, so Sight is a point in the picture's units. Subtracting it
        // from the glass's middle brings that point to the centre: with the middle at (540, 474),
        // a Sight of (300, 200) puts the picture's corner at (240, 274).
        var (size, box) = (Art.Sprite(sea.Map).Size, glass.Box());
        return glass.Picture(sea.Map, At(box.MiddleX - sea.Sight.X, box.MiddleY - sea.Sight.Y, size.X, size.Y)).Hidden().Object;
    }
}
