namespace Tidecall.Game.UI;

/// <summary>Feeds one value to several animators.</summary>
public class ValueAnimatorsGroup : AbstractValueAnimator
{
    private double? current, max;

    public AbstractValueAnimator[] Animators { get; init; } = [];

    public override void Init() => Array.ForEach(Animators, animator => animator.Init());

    public override void Reset()
    {
        Array.ForEach(Animators, animator => animator.Reset());
        (current, max) = (null, null);
    }

    /// <summary>Until a maximum is known, the value is taken for it.</summary>
    public void SetValue(double value)
    {
        current = value;
        max ??= value;
        foreach (var animator in Animators)
            animator.SetValue(value, max.Value);
    }

    public override void SetValue(double currentValue, double maxValue)
    {
        max = maxValue;
        SetValue(currentValue);
    }

    public override bool IsAnimating() => Array.Exists(Animators, animator => animator.IsAnimating());

    // With cheats on, Shift+H and Shift+D try the animation out.
    protected override void OnUpdate()
    {
        if (!Fake.CheatsEnabled || current is not { } value || !Input.IsHeld(Key.LeftShift))
            return;

        if (Input.WasReleased(Key.H))
            SetValue(Math.Min(Math.Max(Math.Ceiling(value * 1.1), 1), max!.Value));
        else if (Input.WasReleased(Key.D))
            SetValue(Math.Max(Math.Min(Math.Floor(value * 0.9), value - 1), 0));
    }
}
