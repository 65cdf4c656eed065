using Tidecall.Game.UI;

namespace Tidecall.Content.UI;

public static partial class Kit
{
    /// <summary>A list of any length that scrolls up and down. Its cells are pieces, which keep their height and get its width.</summary>
    public static OptimizedScrollRect VirtualList(this UiRect parent, Place place, float spacing = 16, Padding padding = default) =>
        parent.Scroller(place).Virtual(padding, new StackLayout { Direction = Axis.Vertical, Spacing = spacing, Stretches = true });

    /// <summary>A grid of any length, with as many cells to a row as fit.</summary>
    public static OptimizedScrollRect VirtualGrid(
        this UiRect parent, Place place, Vector2 cell, float spacing = 16, Padding padding = default) =>
        parent.Scroller(place).Virtual(padding, Shelves(cell, spacing));

    /// <summary>A row that snaps to its cells, which keep their width and get its height. An ordinary swipe turns one over.</summary>
    public static SnappableOptimizedScrollRect Carousel(this UiRect parent, Place place, Curve? hint = null)
    {
        var parts = parent.Scroller(place, Axis.Horizontal);
        var (before, entries, after) = parts.Expanders(Axis.Horizontal, default, new StackLayout { Stretches = true });
        return parts.Attach(new SnappableOptimizedScrollRect
        {
            Content = parts.Content, Viewport = parts.Viewport, Horizontal = true, Vertical = false,
            StartingExpander = before, EntriesContentContainer = entries, EndingExpander = after, CardHint = hint ?? Curve.Constant(0),
            MinVelocityToTriggerSnap = 200, Deceleration = 0.01f,
        });
    }

    private static GridLayout Shelves(Vector2 cell, float spacing) =>
        new() { CellSize = cell, Spacing = new(spacing), Alignment = new(0.5f, 0), KeepsEmptyPlaces = true };

    private static OptimizedScrollRect Virtual(this ScrollParts parts, Padding padding, LayoutGroup cells)
    {
        var (before, entries, after) = parts.Expanders(Axis.Vertical, padding, cells);
        return parts.Attach(new OptimizedScrollRect
        {
            Content = parts.Content, Viewport = parts.Viewport,
            StartingExpander = before, EntriesContentContainer = entries, EndingExpander = after,
        });
    }

    private static (LayoutElement, UiRect, LayoutElement) Expanders(this ScrollParts parts, Axis axis, Padding padding, LayoutGroup cells)
    {
        parts.Content.Add(new StackLayout { Direction = axis, Padding = padding, Stretches = true });
        var before = Expander("Before");
        var entries = parts.Content.Area("Entries");
        entries.Add(cells);
        return (before, entries, Expander("After"));

        LayoutElement Expander(string name) =>
            parts.Content.Area(name).Add(new LayoutElement { MinWidth = 0, MinHeight = 0, PreferredWidth = 0, PreferredHeight = 0 });
    }
}
