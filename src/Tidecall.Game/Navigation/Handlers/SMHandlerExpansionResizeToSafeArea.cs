/*
 * Records the template offsets of an element's rectangles when the handler makes it, then adds the
 * safe area's margins to them. The offsets are taken before the first fit and never overwritten,
 * so repeated fits don't add up. On late update a changed screen leads to a new fit, and a record
 * goes when its element is destroyed.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Fits pages, popups and their marked rectangles into the safe area, always starting from the template's offsets.</summary>
public sealed class SMHandlerExpansionResizeToSafeArea : SMHandlerExpansion
{
    private readonly List<Fitted> fitted = [];

    /// <summary>For the element's own rectangle.</summary>
    [Authored]
    public EdgeInsets RootInsets { get; set; }

    public bool UpdateWhenScreenChanged { get; init; } = true;

    private static (Rect SafeArea, Vector2 ScreenSize) Screen => (Device.Current.SafeArea, Device.Current.ScreenSize);

    protected override void HandleElementInstantiated(SMElement element)
    {
        if (element is not SMCanvasElement || element.Object.GetAbove<Canvas>() is not { } canvas)
            return;

        var marked = element.Object.GetAllBelow<SMSafeAreaInsets>().Select(marker => marker.UiRect);
        // The element's own rectangle is fitted even without a marker; Distinct keeps it from
        // being fitted twice if it has one.
        foreach (var rect in marked.Prepend(element.UiRect).Distinct())
        {
            fitted.Add(new Fitted(element, rect, canvas, rect.OffsetMin, rect.OffsetMax));
            Resize(fitted[^1]);
        }
    }

    protected override void HandleElementWillBeDestroyed(SMElement element) => fitted.RemoveAll(each => each.Element == element);

    protected override void OnLateUpdate()
    {
        foreach (var item in fitted)
        {
            if (UpdateWhenScreenChanged && item.Screen != Screen && item.Rect.Exists())
                Resize(item);
        }
    }

    private void Resize(Fitted item)
    {
        // A marker on the rectangle wins over RootInsets.
        var insets = item.Rect.Get<SMSafeAreaInsets>()?.EdgeInsets ?? RootInsets;
        // The screen is noted even if nothing moves below, which keeps OnLateUpdate from coming
        // back each frame.
        var (safe, screen) = item.Screen = Screen;
        var scale = item.Canvas.ScaleFactor;
        // Screen pixels become canvas units: a bottom margin of 60 at scale 2 with inset 1 lifts
        // the lower edge by 30. The upper margin is negative, as it is measured back from the
        // screen's far corner.
        var min = safe.Min * new Vector2(insets.Left, insets.Bottom) / scale;
        var max = (safe.Max - screen) * new Vector2(insets.Right, insets.Top) / scale;

        // Where there are no margins, a rectangle keeps whatever place its own code or its layout has given it.
        if ((min, max) == item.Applied)
            return;

        item.Applied = (min, max);
        item.Canvas.Root.Fit();
        item.Rect.SetOffsets(item.OffsetMin + min, item.OffsetMax + max);
        FixNegativeSize(item.Rect);
    }

    private static void FixNegativeSize(UiRect rect)
    {
        // Only negative sizes count: a size of (-20, 50) lacks (-20, 0).
        var lack = Vector2.Min(rect.Size, Vector2.Zero);
        if (lack == Vector2.Zero)
            return;

        PlatformLog.Warning($"SM:: '{rect}' falls short of the safe area by {lack}; an offset was applied. Please make it bigger.", rect);
        // The edges move apart until the size is zero. A lack of -20 with a share of 0.5 moves the
        // lower edge by -10 and the upper by +10.
        var share = new Vector2(LowerShare(rect, lack.X, 0), LowerShare(rect, lack.Y, 1));
        rect.SetOffsets(rect.OffsetMin + lack * share, rect.OffsetMax - lack * (Vector2.One - share));
    }

    /// <summary>The part of the growth that the lower edge takes: a rectangle grows away from the edge it is anchored to.</summary>
    private static float LowerShare(UiRect rect, float lack, int axis)
    {
        // Anchors at 0 give a share of 0, so only the upper edge moves; anchors at 1 give 1, so
        // only the lower one does. Others split evenly, with an error logged if this axis is short
        // and is neither centred nor stretched.
        var anchors = (Min: rect.AnchorMin[axis], Max: rect.AnchorMax[axis]);
        if (anchors is (0, 0) or (1, 1))
            return anchors.Max;

        if (lack < 0 && anchors is not ((0.5f, 0.5f) or (0, 1)))
            PlatformLog.Error($"SM:: '{rect}' was resized incorrectly: its anchors fit no edge.", rect);
        return 0.5f;
    }

    private sealed record Fitted(SMElement Element, UiRect Rect, Canvas Canvas, Vector2 OffsetMin, Vector2 OffsetMax)
    {
        public (Rect SafeArea, Vector2 ScreenSize) Screen { get; set; }
        public (Vector2 Min, Vector2 Max) Applied { get; set; }
    }
}
