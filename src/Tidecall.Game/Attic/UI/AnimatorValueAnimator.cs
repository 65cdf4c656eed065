/*
 * Feeds a value to an animator as parameters. SetValue writes the share of the maximum, and from
 * the second value on also the change since the last one, its direction and a trigger. Reset
 * forgets the last value, so the next one is shown without an effect.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Tells an animator of the value and of each change.</summary>
public sealed class AnimatorValueAnimator : AbstractValueAnimator
{
    private const double Tolerance = 1e-6f;

    private static readonly int DefaultState = Animator.Hash("Default"), ValueChanged = Animator.Hash("ValueChanged");
    private static readonly int Value = Animator.Hash("Value"), ValueDelta = Animator.Hash("ValueDelta");
    private static readonly int PositiveEffect = Animator.Hash("PositiveEffect"), NegativeEffect = Animator.Hash("NegativeEffect");

    private double? prevValue;

    public Animator Animator { get; init; } = null!;

    public override void Init() { }

    public override void Reset() => prevValue = null;

    public override void SetValue(double currentValue, double maxValue)
    {
        Animator.SetFloat(Value, maxValue == 0 ? 0 : (float)(currentValue / maxValue));
        if (prevValue is { } previous)
        {
            // A share of the maximum: going from 50 to 30 of 100 gives -0.2 and sets
            // NegativeEffect.
            var delta = maxValue == 0 ? 0 : (float)((currentValue - previous) / maxValue);
            var isSame = Math.Abs(delta) < Tolerance;
            // An unchanged value still has an effect at the ends: positive when full, negative
            // when empty.
            Animator.SetBool(PositiveEffect, delta > 0 || (isSame && currentValue >= maxValue));
            Animator.SetBool(NegativeEffect, delta < 0 || (isSame && currentValue <= 0));
            Animator.SetFloat(ValueDelta, delta);
            Animator.SetTrigger(ValueChanged);
        }

        prevValue = currentValue;
    }

    /// <summary>
    /// Any state but Default counts as animating, so the controller has to return there.
    /// </summary>
    public override bool IsAnimating() => Animator.GetCurrentState().ShortNameHash != DefaultState;
}
