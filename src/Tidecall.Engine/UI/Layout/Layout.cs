namespace Tidecall.Engine;

/// <summary>
/// Runs layout groups and fitters. Groups notice by themselves when their size or their children change; whatever else changes
/// a wish (a label's text) calls <see cref="Mark"/>. Only an object's own active flag counts, so hidden pages can be laid out.
/// </summary>
public static class Layout
{
    /// <summary>Asks for whatever depends on this rectangle's wishes to be laid out late in the frame.</summary>
    public static void Mark(SceneObject? item)
    {
        if (item == null)
            return;

        foreach (var component in item.ComponentSpan)
        {
            if (component is LayoutController controller)
                controller.IsStale = true;
        }

        if (item.Parent?.Get<LayoutGroup>() != null)
            Mark(item.Parent);
    }

    /// <summary>Lays out the rectangle and everything below it now: all widths first, then all heights.</summary>
    public static void Rebuild(UiRect rect)
    {
        Arrange(rect, Axis.Horizontal);
        Arrange(rect, Axis.Vertical);
    }

    /// <summary>
    /// The wishes of the rectangle's components, overruled by its <see cref="LayoutElement"/>; without any, its present size.
    /// </summary>
    public static LayoutSize Measure(UiRect rect, Axis axis)
    {
        LayoutSize? wish = null;
        foreach (var component in rect.ComponentSpan)
        {
            if (component is not (ILayoutElement element and Component { Enabled: true }))
                continue;

            var (own, other) = (element.Measure(axis), wish ?? default);
            wish = new LayoutSize(
                Math.Max(own.Min, other.Min), Math.Max(own.Preferred, other.Preferred), Math.Max(own.Flexible, other.Flexible));
        }

        var present = Math.Max(rect.Size[(int)axis], 0);
        return rect.Get<LayoutElement>() is { Enabled: true } overrule
            ? overrule.Apply(wish, present, axis)
            : wish ?? new LayoutSize(present, present, 0);
    }

    /// <summary>
    /// Rebuilds what is out of date. A change deep inside can move its surroundings, so it goes round until all is still.
    /// </summary>
    internal static void Settle(SceneObject root)
    {
        const int MostRounds = 4;
        for (var round = 0; round < MostRounds && MarkChanged(root); round++)
            RebuildStale(root);
    }

    internal static bool TakesPart(SceneObject item) => item is { Active: true, IsDestroyed: false };

    private static bool MarkChanged(SceneObject item)
    {
        var any = false;
        foreach (var component in item.ComponentSpan)
        {
            if (component is LayoutController { Enabled: true, NeedsRebuild: true })
            {
                Mark(item);
                any = true;
            }
        }

        foreach (var child in item.ChildSpan)
            any |= TakesPart(child) && MarkChanged(child);
        return any;
    }

    private static void RebuildStale(SceneObject item)
    {
        foreach (var component in item.ComponentSpan)
        {
            if (component is LayoutController { Enabled: true, IsStale: true } controller)
            {
                Rebuild(controller.UiRect);
                return;
            }
        }

        foreach (var child in item.ChildSpan)
        {
            if (TakesPart(child))
                RebuildStale(child);
        }
    }

    private static void Arrange(SceneObject item, Axis axis)
    {
        foreach (var component in item.ComponentSpan)
        {
            if (component is ISelfLayout fitter && component.Enabled)
                fitter.Fit(axis);
        }

        if (item.Get<LayoutGroup>() is { Enabled: true } group)
            group.Arrange(axis);

        foreach (var child in item.ChildSpan)
        {
            if (TakesPart(child))
                Arrange(child, axis);
        }

        if (axis == Axis.Horizontal)
            return;

        foreach (var component in item.ComponentSpan)
            (component as LayoutController)?.Remember();
    }
}
