/*
 * Writes a value and its maximum into a label at once, without a gauge. 49.6 of 100 reads "50/100"
 * in the default format.
 */
using System.Globalization;
using System.Text;

namespace Tidecall.Game.UI;

public class TextValueAnimator : AbstractValueAnimator
{
    /// <summary>
    /// The whole text must fit: a longer one yields length 0 and empties the label.
    /// </summary>
    private const int LongestText = 256;

    /// <summary>
    /// Parsed at the first write; ValueTextFormat is init-only, so it stays valid.
    /// </summary>
    private CompositeFormat? format;

    public Label ValueText { get; init; } = null!;

    /// <summary>{0} is the value, {1} the maximum.</summary>
    public string ValueTextFormat { get; init; } = "{0:0}/{1:0}";

    public override void SetValue(double currentValue, double maxValue) => Write(currentValue, maxValue);

    protected void Write(double value, double maxValue)
    {
        Span<char> text = stackalloc char[LongestText];
        text.TryWrite(CultureInfo.InvariantCulture, format ??= CompositeFormat.Parse(ValueTextFormat), out var length, value, maxValue);
        ValueText.SetText(text[..length]);
    }
}
