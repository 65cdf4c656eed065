/*
 * Builds the enemy cards and the row that scrolls them. Card makes a single card with all its
 * parts wired to an EnemyInformationItem, and EnemyRow hands one to the list as its template.
 * Nearly all measures derive from the card's size, so a card can be made for any screen.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

internal static class EnemyCards
{
    /// <summary>
    /// Space below the square for the size plaque, which ends 70 below it.
    /// </summary>
    private const float PlaqueRoom = 72;

    /// <summary>Cards side by side, around the middle; the row scrolls when they are too many.</summary>
    public static (ScrollView View, EnemyList List) EnemyRow(this UiRect parent, Place place, float size, float spacing)
    {
        var parts = parent.Scroller(place, Axis.Horizontal);
        // The minimum width keeps the content at least as wide as the viewport; without it a few
        // cards could not sit in the middle.
        parts.Content.AsRow(spacing, new Padding(28, 0)).Add(new LayoutElement { MinWidth = place.Width });
        var view = parts.Attach(new ScrollView { Content = parts.Content, Viewport = parts.Viewport, Horizontal = true, Vertical = false });
        return (view, parts.Content.Add(new EnemyList { ItemTemplate = Card(size) }));
    }

    /// <summary>
    /// The root is taller than the square by PlaqueRoom. The layout element repeats that size,
    /// since the row arranges cards by it.
    /// </summary>
    public static EnemyInformationItem Card(float size)
    {
        var root = Piece("Enemy", size, size + PlaqueRoom);
        root.Add(new LayoutElement { MinWidth = size, PreferredWidth = size, MinHeight = size + PlaqueRoom });
        var square = At(0, 0, size, size);
        // The negative inset lets the glow stand out around the tile, by 4.75 at size 190. It is
        // added first so that it lies behind, and stays hidden until selection.
        var glow = root.Picture("button-highlight", square.Inset(-size / 40)).Hidden();
        glow.Color = Palette.Gold;
        var tile = root.Area("Tile", square);
        var back = tile.Picture("enemy-back");
        var icon = tile.Picture(null, square.Inset(size * 0.11f));
        var frame = tile.Picture("enemy-frame");

        // Above the frame's opening, since a boss is known by what he wears on his head.
        var boss = BossBadge(tile, Around(size / 2, size * 0.01f, size * 0.72f, size * 0.405f));
        var level = root.LevelBadge(Around(size * 0.92f, size * 0.9f, 72, 80));
        // The width is capped at 196 but otherwise leaves 6 free on each side: 178 for a card of
        // 190.
        var plaque = root.Plaque(Around(size / 2, size + 42, Math.Min(size - 12, 196), 56));
        return root.Add(new EnemyInformationItem
        {
            Button = tile.Tappable(),
            Background = back,
            EnemyIconImage = icon,
            Frame = frame,
            BossIndicator = boss,
            SelectionHighlight = glow.Object,
            LevelIndicatorText = level,
            LevelButton = ((UiRect)level.Object.Parent!).Tappable(),
            SizeIndicatorText = plaque.Label(TextRole.SailHeading.OnNavy.Sized(26)),
            SizeButton = plaque.Tappable(),
        });
    }

    /// <summary>
    /// Lettering scales with the badge's width, so the small one on a card and the codex's 200 wide
    /// one look alike.
    /// </summary>
    public static UiRect BossBadge(this UiRect parent, Place place)
    {
        var badge = parent.Area("Boss", place).Faced("enemy-boss-badge");
        badge.Text("BOSS", TextRole.Hud.Sized(place.Width * 0.185f)).UiRect.Inset(new Padding(8, 0, 8, place.Height * 0.02f));
        return badge;
    }
}
