using System.Globalization;
using System.Text;

namespace Tidecall.Game.UI;

public class TextValueAnimator : AbstractValueAnimator
{
    private const int LongestText = 256;

    private CompositeFormat? parsedFormat;

    public Label ValueText { get; init; } = null!;

    /// <summary>{0} is the value, {1} the maximum.</summary>
    public string ValueTextFormat { get; init; } = "{0:0}/{1:0}";

    /// <summary>Writes the value in place of that format.</summary>
    public Func<double, string>? Format { get; set; }

    public override void SetValue(double currentValue, double maxValue) => Write(currentValue, maxValue);

    protected void Write(double value, double maxValue)
    {
        if (Format is not null)
        {
            ValueText.Text = Format(value);
            return;
        }

        Span<char> text = stackalloc char[LongestText];
        text.TryWrite(CultureInfo.InvariantCulture, parsedFormat ??= CompositeFormat.Parse(ValueTextFormat), out var length, value, maxValue);
        ValueText.SetText(text[..length]);
    }
}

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
        written = null;
        return new(Settings, Show);
    }

    private void Show(double value)
    {
        if (written != (value, max))
            Write(value, max);
        written = (value, max);
    }
}
