namespace Tidecall.Content.UI;

// Alignments run from 0 (left, top) to 1 (right, bottom).
public static partial class Kit
{
    private const float ScrollBarWidth = 16, ScrollBarGap = 12;

    public static UiRect Row(this UiRect parent, Place place = default, float spacing = 8, float align = 0.5f, bool equal = false) =>
        parent.Area("Row", place).AsRow(spacing, default, align, equal);

    public static UiRect Column(this UiRect parent, Place place = default, float spacing = 16, float align = 0, bool stretch = true) =>
        parent.Area("Column", place).AsColumn(spacing, default, align, stretch);

    /// <summary>As many cells to a line as fit, from the top and around the middle.</summary>
    public static UiRect Grid(this UiRect parent, Place place, Vector2 cell, float spacing = 16, bool centersLastLine = false)
    {
        var grid = parent.Area("Grid", place);
        grid.Add(new GridLayout { CellSize = cell, Spacing = new(spacing), Alignment = new(0.5f, 0), AlignsLastLine = centersLastLine });
        return grid;
    }

    /// <summary>From now on, what is added stands side by side.</summary>
    /// <param name="equal">All members get the same width and fill the row.</param>
    public static UiRect AsRow(this UiRect rect, float spacing = 8, Padding padding = default, float align = 0.5f, bool equal = false)
    {
        rect.Add(new StackLayout { Spacing = spacing, Padding = padding, Alignment = new Vector2(align, 0.5f), SharesEqually = equal });
        return rect;
    }

    /// <summary>From now on, what is added stands one below the other.</summary>
    /// <param name="stretch">Members are as wide as the column; else they keep their width and are centred.</param>
    public static UiRect AsColumn(this UiRect rect, float spacing = 16, Padding padding = default, float align = 0, bool stretch = true)
    {
        rect.Add(new StackLayout
        {
            Direction = Axis.Vertical, Spacing = spacing, Padding = padding, Alignment = new Vector2(0.5f, align), Stretches = stretch,
        });
        return rect;
    }

    /// <summary>Empty room in a row or column; without a length, all that is left.</summary>
    public static UiRect Gap(this UiRect parent, float length = 0) => parent.Area("Gap", length <= 0 ? Size(0).Growing
        : parent.Get<StackLayout>() is { Direction: Axis.Horizontal } ? Size(length, 0) : Size(0, length));

    /// <summary>The rectangle is as wide as its content. <paramref name="keep"/> is the point that stays put.</summary>
    public static UiRect FitWidth(this UiRect rect, float keep = 0.5f, float? min = null, float? max = null)
    {
        var limits = Fit(rect, new SizeFitter { FitsWidth = true }, rect.Pivot with { X = keep });
        (limits.MinWidth, limits.PreferredWidth, limits.MaxWidth) = (min, null, max);
        return rect;
    }

    /// <summary>The rectangle is as high as its content. <paramref name="keep"/> is the point that stays put.</summary>
    public static UiRect FitHeight(this UiRect rect, float keep = 0, float? min = null, float? max = null)
    {
        var limits = Fit(rect, new SizeFitter { FitsHeight = true }, rect.Pivot with { Y = 1 - keep });
        (limits.MinHeight, limits.PreferredHeight, limits.MaxHeight) = (min, null, max);
        return rect;
    }

    /// <summary>A list that scrolls up and down; its cells go into the view's content. The place includes the scroll bar.</summary>
    public static ScrollView ScrollList(this UiRect parent, Place place, float spacing = 16) =>
        parent.Scroller(place).Finish(content => content.AsColumn(spacing));

    public static ScrollView ScrollGrid(this UiRect parent, Place place, Vector2 cell, float spacing = 16) =>
        parent.Scroller(place).Finish(content => content.Add(Shelves(cell, spacing)));

    /// <summary>
    /// The rectangles of a scroll view, for views of another class. The content follows the layout group that it is given.
    /// </summary>
    public static ScrollParts Scroller(this UiRect parent, Place place, Axis direction = Axis.Vertical, bool hasBar = true)
    {
        var root = parent.Area("Scroll view", place);
        root.Add(new Image { Color = Color.Clear, TakesTaps = true });
        var isVertical = direction == Axis.Vertical;
        var barRoom = hasBar && isVertical ? ScrollBarWidth + ScrollBarGap : 0;
        var corner = Vector2.UnitY;
        var viewport = new UiRect("Viewport") { Pivot = corner }.Inset(new Padding(0, 0, barRoom, 0));
        var content = new UiRect("Content")
        {
            Pivot = corner,
            AnchorMin = isVertical ? corner : Vector2.Zero,
            AnchorMax = isVertical ? Vector2.One : corner,
            SizeDelta = default,
        };
        content.Add(new SizeFitter { FitsHeight = isVertical, FitsWidth = !isVertical });
        viewport.Add(new RectMask());
        viewport.Add(content);
        root.Add(viewport);
        return new ScrollParts(root, viewport, content, barRoom > 0);
    }

    /// <summary>Puts the view, which links to the parts' content and viewport, on their root, and gives it its scroll bar.</summary>
    public static T Attach<T>(this ScrollParts parts, T view) where T : ScrollView
    {
        parts.Root.Add(view);
        if (!parts.HasBar)
            return view;

        var box = parts.Root.Box();
        var track = parts.Root.Area("Scroll bar", At(box.EndX - ScrollBarWidth, box.Y, ScrollBarWidth, box.Height).Right.Tall);
        track.Faced("scroll-track", takesTaps: true).Require<Image>().TapMargin = ScrollBarGap;
        track.Add(new UiGroup { Alpha = 0 });
        track.Add(new ScrollBar { View = view, Thumb = track.Picture("scroll-thumb").UiRect });
        return view;
    }

    private static ScrollView Finish(this ScrollParts parts, Action<UiRect> arrange)
    {
        arrange(parts.Content);
        return parts.Attach(new ScrollView { Content = parts.Content, Viewport = parts.Viewport });
    }

    /// <summary>From now on the rectangle grows and shrinks around this point.</summary>
    public static UiRect Hold(this UiRect rect, Vector2 pivot)
    {
        var (min, max) = (rect.OffsetMin, rect.OffsetMax);
        rect.Pivot = pivot;
        rect.SetOffsets(min, max);
        return rect;
    }

    private static LayoutElement Fit(UiRect rect, SizeFitter fitter, Vector2 pivot)
    {
        rect.Hold(pivot).Add(fitter);
        return rect.GetOrAdd<LayoutElement>();
    }
}

public sealed record ScrollParts(UiRect Root, UiRect Viewport, UiRect Content, bool HasBar);
