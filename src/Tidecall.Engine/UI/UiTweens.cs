/*
 * Each extension hands Tween.To a getter and a setter for one property of the target, along with
 * the end value and the duration, so the values pass through the property's own accessors.
 */
namespace Tidecall.Engine;

/// <summary>Ready tweens of what the interface shows.</summary>
public static class UiTweens
{
    public static Tween<Color> TweenColor(this Graphic target, Color end, float duration) =>
        Tween.To(target, () => target.Color, value => target.Color = value, end, duration);

    public static Tween<float> TweenAlpha(this Graphic target, float end, float duration) =>
        Tween.To(target, () => target.Alpha, value => target.Alpha = value, end, duration);

    /// <summary>
    /// Group alpha multiplies down the tree, so this fades everything below as well, and at 0 the
    /// whole branch stops taking taps. The overload for a Graphic changes that graphic's own alpha.
    /// </summary>
    public static Tween<float> TweenAlpha(this UiGroup target, float end, float duration) =>
        Tween.To(target, () => target.Alpha, value => target.Alpha = value, end, duration);

    public static Tween<float> TweenValue(this Slider target, float end, float duration) =>
        Tween.To(target, () => target.Value, value => target.Value = value, end, duration);

    public static Tween<float> TweenHorizontalPosition(this ScrollView target, float end, float duration) =>
        Tween.To(target, () => target.HorizontalPosition, value => target.HorizontalPosition = value, end, duration);

    public static Tween<float> TweenVerticalPosition(this ScrollView target, float end, float duration) =>
        Tween.To(target, () => target.VerticalPosition, value => target.VerticalPosition = value, end, duration);
}
