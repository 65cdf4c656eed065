/*
 * Shows a fill share by resizing a sprite along one axis; a size of (4, 1) at share 0.25 becomes
 * (1, 1) horizontally.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

public sealed class UiSliderValueAnimator : SliderValueAnimator;

public sealed class SpriteSliderValueAnimator : FillValueAnimator
{
    private Vector2? originalSize;

    public SpriteRenderer Slider { get; init; } = null!;

    public Axis Direction { get; init; }

    public override void Init()
    {
        // Kept from the first Init, since Show overwrites Slider.Size.
        originalSize ??= Slider.Size;
        base.Init();
    }

    protected override void Show(float share) =>
        Slider.Size = originalSize!.Value * (Direction == Axis.Horizontal ? new Vector2(share, 1) : new Vector2(1, share));
}
