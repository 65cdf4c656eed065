/*
 * Blends an object between a stored released pose and a pressed pose. SetTransform stores the
 * first; the base's press and release updates then pass through Share, which applies a curve, to
 * Show, which sets position, scale and rotation.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Moves, scales and turns an object while it is pressed.</summary>
public sealed class TransformAnimatedButton : AnimatedButton
{
    private SceneObject? animated;
    private Vector3 basePosition, baseScale, baseRotation;

    public SceneObject? TransformToAnimate { get; init; }

    /// <summary>In the world.</summary>
    public Vector3 PressedPositionOffset { get; init; }

    public Vector3 PressedScale { get; init; } = Vector3.One;

    public Vector3 PressedRotation { get; init; }

    public Curve PressLerpAnimationCurve { get; init; } = Curve.Linear();

    public Curve ReleaseLerpAnimationCurve { get; init; } = Curve.Linear();

    /// <summary>Animates this object from now on; its present pose is that of the released button.</summary>
    public void SetTransform(SceneObject transform) =>
        (animated, basePosition, baseScale, baseRotation) = (transform, transform.Position, transform.LocalScale, transform.LocalEuler);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (TransformToAnimate != null)
            SetTransform(TransformToAnimate);
    }

    protected override void OnPressAnimationUpdate(float normTime) => Show(Share(PressLerpAnimationCurve, normTime));

    /// <summary>
    /// Runs back from pressed to released: a curve value of 0.25 leaves 0.75 of the pressed pose.
    /// </summary>
    protected override void OnReleaseAnimationUpdate(float normTime) => Show(1 - Share(ReleaseLerpAnimationCurve, normTime));

    /// <summary>
    /// At the end the curve is passed over, so the final pose is exact whatever the curve's last
    /// value; overshoot before that is cut off.
    /// </summary>
    private static float Share(Curve curve, float time) => time >= 1 ? 1 : Math.Clamp(curve.Evaluate(time), 0, 1);

    private void Show(float pressed)
    {
        if (!animated.Exists())
            return;

        // Starts from the stored world position, so an object moved since SetTransform is put back
        // there.
        animated.Position = basePosition + PressedPositionOffset * pressed;
        animated.LocalScale = Vector3.Lerp(baseScale, PressedScale, pressed);
        // Blends each angle as a plain number: 350 to 10 turns back through 180, not across 0.
        animated.LocalEuler = Vector3.Lerp(baseRotation, PressedRotation, pressed);
    }
}
