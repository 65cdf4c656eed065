namespace Tidecall.Content.UI;

/// <summary>
/// What screens are built from. Every part is added to the rectangle that it is called on, over what is there already, and
/// returns what a screen's component links to. See docs/screens.md.
/// </summary>
public static partial class Kit
{
    public const float ScreenWidth = 1080, ScreenHeight = 1920;

    private const float HudWidth = 1280;

    private static readonly Place WholeScreen = new(0, 0, ScreenWidth, ScreenHeight);

    public static Place At(float x, float y, float width, float height) => new(x, y, width, height);

    public static Place Around(float middleX, float middleY, float width, float height) =>
        new(middleX - width / 2, middleY - height / 2, width, height);

    public static Place Around(float middleX, float middleY, float size) => Around(middleX, middleY, size, size);

    /// <summary>In the middle of the screen's width.</summary>
    public static Place Centered(float y, float width, float height) => new((ScreenWidth - width) / 2, y, width, height);

    /// <summary>For a member of a row, column or grid. What is put into that member counts from its own upper left.</summary>
    public static Place Size(float width, float height) => new(0, 0, width, height);

    public static Place Size(float size) => Size(size, size);

    /// <summary>The root of a page, popup or overlay: it fills the window, whatever its shape.</summary>
    public static UiRect Screen(string name) => new UiRect(name).Stretch();

    /// <summary>The root of a small template, such as a list's cell. What is put into it counts from its upper left.</summary>
    public static UiRect Piece(string name, float width, float height) => new(name) { SizeDelta = new Vector2(width, height) };

    /// <summary>An empty rectangle, to hold other parts.</summary>
    public static UiRect Area(this UiRect parent, string name, Place place = default) => parent.Put(new UiRect(name), place);

    /// <summary>The frame that the HUD keeps to: as wide as the window, up to a limit. Pin its parts left or right.</summary>
    public static UiRect HudFrame(this UiRect screen)
    {
        var frame = screen.Area("HUD");
        frame.Add(new WidthLimit { MaxWidth = HudWidth });
        return frame;
    }

    /// <summary>Adds a rectangle that was made elsewhere.</summary>
    public static UiRect Put(this UiRect parent, UiRect child, Place place)
    {
        parent.Add(child);
        var group = parent.Get<LayoutGroup>();
        if (group == null && place == default)
            return child.Stretch();

        var outer = parent.Box();
        var (left, right) = Anchors(place.Horizontal);
        var (top, bottom) = Anchors(place.Vertical);
        (child.AnchorMin, child.AnchorMax) = (new Vector2(left, 1 - bottom), new Vector2(right, 1 - top));
        child.SetOffsets(
            new Vector2(place.X - outer.X - left * outer.Width, outer.Y + bottom * outer.Height - place.EndY),
            new Vector2(place.EndX - outer.X - right * outer.Width, outer.Y + top * outer.Height - place.Y));
        if (group != null && place != default)
            child.Add(Wishes(place, group));
        return child;
    }

    /// <summary>Where the rectangle stands in the design's coordinates.</summary>
    public static Place Box(this UiRect rect)
    {
        if (rect.Parent is not UiRect parent)
            return rect.AnchorMin == rect.AnchorMax ? Size(rect.SizeDelta.X, rect.SizeDelta.Y) : WholeScreen;

        var outer = parent.Box();
        var size = new Vector2(outer.Width, outer.Height);
        var (min, max) = (rect.AnchorMin * size + rect.OffsetMin, rect.AnchorMax * size + rect.OffsetMax);
        return new Place(outer.X + min.X, outer.EndY - max.Y, max.X - min.X, max.Y - min.Y);
    }

    /// <summary>Fills the parent but for a rim, whatever size that gets.</summary>
    public static UiRect Inset(this UiRect rect, Padding rim)
    {
        rect.Stretch().SetOffsets(new Vector2(rim.Left, rim.Bottom), -new Vector2(rim.Right, rim.Top));
        return rect;
    }

    /// <summary>Starts switched off. Takes a rectangle or any component on one.</summary>
    public static T Hidden<T>(this T part) where T : IDestroyable
    {
        ContainerExtensions.GetSceneObject(part)!.Active = false;
        return part;
    }

    public static T Named<T>(this T part, string name) where T : IDestroyable
    {
        ContainerExtensions.GetSceneObject(part)!.Name = name;
        return part;
    }

    private static (float Start, float End) Anchors(Pin pin) => pin switch
    {
        Pin.Start => (0, 0),
        Pin.Middle => (0.5f, 0.5f),
        Pin.End => (1, 1),
        _ => (0, 1),
    };

    private static LayoutElement Wishes(Place place, LayoutGroup group)
    {
        float? width = place.Width > 0 ? place.Width : null, height = place.Height > 0 ? place.Height : null;
        float? share = place.Share > 0 ? place.Share : null;
        var isRow = group is StackLayout { Direction: Axis.Horizontal };
        return new LayoutElement
        {
            IsIgnored = place.IsFloating,
            MinWidth = width,
            PreferredWidth = width,
            MinHeight = height,
            PreferredHeight = height,
            FlexibleWidth = isRow ? share : null,
            FlexibleHeight = isRow ? null : share,
        };
    }
}
