using System.Globalization;

namespace Tidecall.Core;

public static class JsonText
{
    private const int EscapeLength = 6;

    /// <summary>
    /// Puts the replacement character in place of every half of a surrogate pair. Common writers leave one where they cut a text in
    /// the midst of an emoji, and no reader takes it.
    /// </summary>
    public static string WithoutHalfPairs(string json)
    {
        if (!json.Contains(@"\ud", StringComparison.OrdinalIgnoreCase))
            return json;

        var mended = json.ToCharArray();
        for (var rest = mended.AsSpan(); rest.IndexOf('\\') is >= 0 and var start;)
        {
            rest = rest[start..];
            var (first, second) = (Escaped(rest), Escaped(rest[Math.Min(EscapeLength, rest.Length)..]));
            var isPair = char.IsSurrogatePair(first, second);
            if (!isPair && char.IsSurrogate(first))
                @"\ufffd".CopyTo(rest);

            // An escaped backslash begins no escape of its own.
            rest = rest[Math.Min(isPair ? 2 * EscapeLength : 2, rest.Length)..];
        }

        return new string(mended);
    }

    /// <summary>The character that a text begins with as "\u1234"; zero when it begins otherwise.</summary>
    private static char Escaped(ReadOnlySpan<char> json) =>
        json is ['\\', 'u', _, _, _, _, ..]
        && ushort.TryParse(json[2..EscapeLength], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code)
            ? (char)code
            : '\0';
}
