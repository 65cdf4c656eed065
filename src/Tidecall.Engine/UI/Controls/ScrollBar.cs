/*
 * Links a thumb and a ScrollView in both directions: presses and drags set the view's normalised
 * position, and each late update places the thumb from it, whoever moved the view. Positions along
 * the bar are shares of its length from 0 to 1.
 */
namespace Tidecall.Engine;

/// <summary>Shows and sets where a scroll view stands. It needs a group on its object, which hides it while everything fits.</summary>
public sealed class ScrollBar : Component, IPressHandler, IDragHandler
{
    /// <summary>
    /// Where on the thumb the pointer holds it, as a share of the bar.
    /// </summary>
    private float grip;

    public ScrollView View { get; init; } = null!;

    /// <summary>A child, stretched along the bar by its anchors.</summary>
    public UiRect Thumb { get; init; } = null!;

    public Axis Direction { get; init; } = Axis.Vertical;

    public float ShortestThumb { get; init; } = 64;

    private float Position
    {
        get => Math.Clamp(View.NormalizedPosition[(int)Direction], 0, 1);
        set => View.NormalizedPosition = View.NormalizedPosition.WithElement((int)Direction, Math.Clamp(value, 0, 1));
    }

    /// <summary>
    /// A viewport of 400 with a range of 1200 gives 0.25, but on a bar of 200 the shortest thumb of
    /// 64 raises that to 0.32.
    /// </summary>
    private float ThumbShare
    {
        get
        {
            var shown = View.Viewport.Size[(int)Direction];
            var share = shown / Math.Max(shown + View.Range[(int)Direction], 1);
            return Math.Min(1, Math.Max(share, ShortestThumb / Math.Max(UiRect.Size[(int)Direction], 1)));
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        var onThumb = Along(pointer) - Position * (1 - ThumbShare);
        // A press beside the thumb takes it by its middle, so the drag below centres it on the
        // pointer as far as the ends allow.
        grip = onThumb >= 0 && onThumb <= ThumbShare ? onThumb : ThumbShare / 2;
        OnDrag(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnDrag(PointerEvent pointer)
    {
        // The thumb's start travels only over what its length leaves free; a thumb that fills the
        // bar would divide by zero.
        if (ThumbShare < 1 && View.Enabled)
            Position = (Along(pointer) - grip) / (1 - ThumbShare);
    }

    protected internal override void OnLateUpdate()
    {
        var (i, share) = ((int)Direction, ThumbShare);
        var start = Position * (1 - share);
        Object.Get<UiGroup>()?.Alpha = View.Range[i] > 1 ? 1 : 0;
        Thumb.AnchorMin = Thumb.AnchorMin.WithElement(i, start);
        Thumb.AnchorMax = Thumb.AnchorMax.WithElement(i, start + share);
    }

    private float Along(PointerEvent pointer) => ((UiRect.ScreenToLocal(pointer.Position) - UiRect.Rect.Min) / UiRect.Size)[(int)Direction];
}
