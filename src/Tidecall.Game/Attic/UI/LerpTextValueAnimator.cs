/*
 * Passes each new value to a gauge, whose readings come back through Show and are written with the
 * latest maximum.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>A text that counts to its new value.</summary>
public sealed class LerpTextValueAnimator : TextValueAnimator
{
    private (double Value, double Max)? written;
    private double max;

    public ValueGaugeAnimationSettings Settings { get; init; } = new();

    public override void SetValue(double currentValue, double maxValue)
    {
        max = maxValue;
        Gauge?.SetValue(maxValue == 0 ? 0 : currentValue);
    }

    protected override ValueGaugeAnimation MakeGauge()
    {
        // A new gauge must write its first reading, even one equal to the last text.
        written = null;
        return new(Settings, Show);
    }

    private void Show(double value)
    {
        // Skips rewriting an unchanged pair.
        if (written != (value, max))
            Write(value, max);
        written = (value, max);
    }
}
