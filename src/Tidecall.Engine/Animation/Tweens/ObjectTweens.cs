/*
 * Builds tweens for common placement properties by handing Tween a target, a getter, a setter, an
 * end value and a duration. The getter and setter are closures over the target, so they reach its
 * live property whenever the tween calls them, not a value copied when the method was called.
 */
namespace Tidecall.Engine;

/// <summary>Ready tweens of an object's placement.</summary>
public static class ObjectTweens
{
    public static Tween<Vector3> TweenPosition(this SceneObject target, Vector3 end, float duration) =>
        Tween.To(target, () => target.Position, value => target.Position = value, end, duration);

    public static Tween<Vector3> TweenLocalPosition(this SceneObject target, Vector3 end, float duration) =>
        Tween.To(target, () => target.LocalPosition, value => target.LocalPosition = value, end, duration);

    public static Tween<Quaternion> TweenRotation(this SceneObject target, Quaternion end, float duration) =>
        Tween.To(target, () => target.Rotation, value => target.Rotation = value, end, duration);

    public static Tween<Quaternion> TweenLocalRotation(this SceneObject target, Quaternion end, float duration) =>
        Tween.To(target, () => target.LocalRotation, value => target.LocalRotation = value, end, duration);

    public static Tween<Vector3> TweenScale(this SceneObject target, Vector3 end, float duration) =>
        Tween.To(target, () => target.LocalScale, value => target.LocalScale = value, end, duration);

    /// <summary>
    /// Scales evenly by using the number for all three axes: an end of 2 becomes (2, 2, 2).
    /// </summary>
    public static Tween<Vector3> TweenScale(this SceneObject target, float end, float duration) =>
        target.TweenScale(new Vector3(end), duration);

    public static Tween<Vector2> TweenAnchoredPosition(this UiRect target, Vector2 end, float duration) =>
        Tween.To(target, () => target.AnchoredPosition, value => target.AnchoredPosition = value, end, duration);

    public static Tween<Vector2> TweenSizeDelta(this UiRect target, Vector2 end, float duration) =>
        Tween.To(target, () => target.SizeDelta, value => target.SizeDelta = value, end, duration);

    /// <summary>
    /// Takes a strength and a number of swings in place of an end value, and returns the plain
    /// Tween instead of a typed one.
    /// </summary>
    public static Tween ShakeAnchoredPosition(this UiRect target, Vector2 strength, int swings, float duration) =>
        Tween.Shake(target, () => target.AnchoredPosition, value => target.AnchoredPosition = value, strength, swings, duration);
}
