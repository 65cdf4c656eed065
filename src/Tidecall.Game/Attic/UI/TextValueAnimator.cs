/*
 * Writes a value and its maximum into a label, either at once or counting towards it. In the
 * counting version Init makes a gauge, SetValue gives it a target, OnLateUpdate moves it on, and
 * its readings reach the label through Show and Write.
 */
using System.Globalization;
using System.Text;
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

public class TextValueAnimator : AbstractValueAnimator
{
    private const int LongestText = 256;

    /// <summary>
    /// Parsed at the first write and then reused.
    /// </summary>
    private CompositeFormat? format;

    public Label ValueText { get; init; } = null!;

    /// <summary>{0} is the value, {1} the maximum.</summary>
    public string ValueTextFormat { get; init; } = "{0:0}/{1:0}";

    public override void Init() { }

    public override void Reset() { }

    public override void SetValue(float currentValue, float maxValue) => Write(currentValue, maxValue);

    public override bool IsAnimating() => false;

    protected void Write(float value, float maxValue)
    {
        Span<char> text = stackalloc char[LongestText];
        // 30 of 100 gives "30/100" by default, in any culture. A text longer than the buffer fails
        // to fit, leaves length at 0 and empties the label.
        text.TryWrite(CultureInfo.InvariantCulture, format ??= CompositeFormat.Parse(ValueTextFormat), out var length, value, maxValue);
        ValueText.SetText(text[..length]);
    }
}

/// <summary>A text that counts to its new value.</summary>
public sealed class LerpTextValueAnimator : TextValueAnimator
{
    private ValueGaugeAnimation? gauge;
    private (float Value, float Max)? written;
    private float max;

    public ValueGaugeAnimationSettings Settings { get; init; } = new();

    public override void Init()
    {
        // Disposes of an earlier gauge and forgets the written pair, so the new gauge's first
        // reading is written.
        Reset();
        gauge = new ValueGaugeAnimation(Settings, Show);
    }

    public override void Reset()
    {
        gauge?.Dispose();
        (gauge, written) = (null, null);
    }

    public override void SetValue(float currentValue, float maxValue)
    {
        // Stored first, because Show pairs the gauge's readings with it. Without a gauge this is
        // all that happens.
        max = maxValue;
        gauge?.SetValue(maxValue == 0 ? 0 : currentValue);
    }

    public override bool IsAnimating() => gauge is { IsAnimating: true };

    protected override void OnLateUpdate() => gauge?.Update();

    protected override void OnDestroyed() => Reset();

    private void Show(float value)
    {
        if (written != (value, max))
            Write(value, max);
        written = (value, max);
    }
}
