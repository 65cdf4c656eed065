/*
 * Keeps the canvases sorted by Order and, in the Input, Layout and Meshes phases, fits them,
 * settles their layout and refreshes the meshes of their graphics. HitTest goes through the same
 * list backwards, and through each tree from the last child to the first and children before
 * parents, so it meets the topmost graphic first. Enabled echoes register in Echoes, where
 * IsLifted looks up whether an object is left out at its own place.
 */
namespace Tidecall.Engine;

/// <summary>The interface of one host: its outermost canvases, back to front, and what a frame does to them.</summary>
public sealed class UiSystem
{
    private readonly List<Canvas> canvases = [];

    public UiSystem()
    {
        Host.Current.On(Phase.Input, () => ForEachCanvas(static canvas => canvas.Fit()));
        Host.Current.On(Phase.Layout, () => ForEachCanvas(static canvas => Layout.Settle(canvas.Object)));
        Host.Current.On(Phase.Meshes, () => ForEachCanvas(static canvas => RefreshMeshes(canvas.Object)));
    }

    public static UiSystem Current => Host.Current.Get<UiSystem>();

    internal List<Canvas> Canvases => canvases;

    internal List<UiEcho> Echoes { get; } = [];

    /// <summary>The topmost graphic that takes taps at this pixel.</summary>
    public Graphic? HitTest(Vector2 point)
    {
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            if (Hit(canvases[i].Object, point) is { } graphic)
                return graphic;
        }

        return null;
    }

    /// <summary>
    /// Goes in behind the last canvas of the same or a lower order, so among equals the newest is
    /// on top: adding order 1 to 0, 1, 2 puts it at index 2. Without such a canvas, -1 + 1 puts it
    /// first.
    /// </summary>
    internal void Add(Canvas canvas) => canvases.Insert(canvases.FindLastIndex(other => other.Order <= canvas.Order) + 1, canvas);

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal bool IsLifted(SceneObject item)
    {
        foreach (var echo in Echoes)
        {
            if (echo.HidesSource && echo.Source == item)
                return true;
        }

        return false;
    }

    private void ForEachCanvas(Action<Canvas> action)
    {
        // Counts by index because foreach would throw if an action added or removed a canvas.
        for (var i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].Exists())
                Host.Guard(canvases[i], action);
        }
    }

    private static void RefreshMeshes(SceneObject item)
    {
        foreach (var component in item.ComponentSpan)
        {
            if (component is Graphic { Enabled: true } graphic)
                Host.Guard(graphic, static graphic => graphic.RefreshMesh());
        }

        foreach (var child in item.ChildSpan)
        {
            if (child.Active)
                RefreshMeshes(child);
        }
    }

    private static Graphic? Hit(SceneObject item, Vector2 point)
    {
        if (!Layout.TakesPart(item))
            return null;

        var parts = new UiParts(item);
        // These patterns don't match null, so an object without a canvas or group goes on. A match
        // shuts out everything below the object too.
        if (parts.Canvas is { Enabled: false } or { TakesTaps: false } || parts.Group is { BlocksInput: false } or { Alpha: <= 0 })
            return null;

        // The mask limits only the children; the object's own graphic is still tested outside it.
        if (parts.Mask is not { } mask || Covers(mask.UiRect, mask.LocalArea, 0, point))
        {
            for (var i = item.Children.Count - 1; i >= 0; i--)
            {
                if (Hit(item.Children[i], point) is { } found)
                    return found;
            }
        }

        return parts.Graphic is { TakesTaps: true } graphic && Covers(graphic.UiRect, graphic.UiRect.Rect, graphic.TapMargin, point)
            ? graphic
            : null;
    }

    private static bool Covers(UiRect rect, Rect area, float margin, Vector2 point)
    {
        // A rectangle scaled to nothing has no inverse and can't be hit.
        if (area.Width <= 0 || area.Height <= 0 || !Matrix3x2.Invert(rect.ToScreen(), out var toLocal))
            return false;

        // How far the point lies outside each edge, negative inside. The margin is thus in the
        // rectangle's own units: 56 from the centre of a width of 100 is 6 beyond, a hit with
        // margin 8.
        var beyond = Vector2.Abs(Vector2.Transform(point, toLocal) - area.Center) - area.Size / 2;
        return beyond.X <= margin && beyond.Y <= margin;
    }
}
