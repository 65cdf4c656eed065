namespace Tidecall.Engine;

/// <summary>Sets commas between the thousands of whole numbers: 48177 reads 48,177. Decimals and tags stay as they are.</summary>
internal static class DigitGroups
{
    /// <param name="grouped">Needs twice the text's room.</param>
    /// <returns>How much of it was written.</returns>
    public static int Write(ReadOnlySpan<char> text, Span<char> grouped)
    {
        var (written, isInTag, isDecimal) = (0, false, false);
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            isInTag = letter == '<' || (isInTag && letter != '>');
            isDecimal = letter == '.' || (isDecimal && char.IsAsciiDigit(letter));
            grouped[written++] = letter;
            if (!isInTag && !isDecimal && char.IsAsciiDigit(letter) && DigitsAfter(text, i) is > 0 and var left && left % 3 == 0)
                grouped[written++] = ',';
        }

        return written;
    }

    private static int DigitsAfter(ReadOnlySpan<char> text, int index)
    {
        var end = index + 1;
        while (end < text.Length && char.IsAsciiDigit(text[end]))
            end++;
        return end - index - 1;
    }
}
