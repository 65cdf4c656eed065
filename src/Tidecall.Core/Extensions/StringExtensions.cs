/*
 * Checks, cases, splits and wraps text through stateless extension methods. The separated-list
 * readers rest on GetStringsFromCSV, which treats null as empty: the number readers send its
 * pieces through ParseEach, and the dictionary reader cuts each piece once more into key and
 * value. SplitIntoLines walks rich text piece by piece with the tag and white space patterns at
 * the end of the class.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.RegularExpressions;

namespace Tidecall.Core;

public static partial class StringExtensions
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    public static bool NotNullOrEmpty([NotNullWhen(true)] this string? text) => !string.IsNullOrEmpty(text);

    /// <summary>
    /// Changes the first character only, by invariant rules, so the result doesn't depend on the
    /// user's language.
    /// </summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Capitalize(this string? text) => text.IsNullOrEmpty() ? text : char.ToUpperInvariant(text[0]) + text[1..];

    [return: NotNullIfNotNull(nameof(text))]
    public static string? Uncapitalize(this string? text) => text.IsNullOrEmpty() ? text : char.ToLowerInvariant(text[0]) + text[1..];

    public static int CountChars(this string? text, params char[] characters) => text?.Count(characters.Contains) ?? 0;

    /// <summary>The position of the n-th occurrence, or -1.</summary>
    public static int N_IndexOf(this string text, char character, int n)
    {
        // An n of 1 or less gives the first occurrence. For the second '-' in "a-b-c" the search
        // finds 1, goes on from 2 and returns 3.
        var index = text.IndexOf(character);
        for (; n > 1 && index >= 0; n--)
            index = text.IndexOf(character, index + 1);
        return index;
    }

    /// <summary>
    /// Empty pieces are removed before trimming, so "a,,b" gives two pieces, but "a, ,b" gives
    /// three with an empty one in the middle.
    /// </summary>
    public static List<string> GetStringsFromCSV(this string? text, char separator = ',', bool trimSpaces = true) =>
        [.. (text ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(piece => trimSpaces ? piece.Trim() : piece)];

    public static List<int> GetIntsFromCSV(this string? text, char separator = ',') => ParseEach<int>(text, separator);

    public static List<float> GetFloatsFromCSV(this string? text, char separator = ',') => ParseEach<float>(text, separator);

    /// <summary>Reads "a:1;b:2". A key keeps its first value.</summary>
    public static Dictionary<string, string> GetStringDictionaryFromCNCSV(
        this string? text, char keyValueSeparator = ':', char entrySeparator = ';')
    {
        var map = new Dictionary<string, string>();
        foreach (var entry in text.GetStringsFromCSV(entrySeparator, trimSpaces: false))
        {
            // An entry without a separator is skipped. Keys aren't trimmed, so "a:1; b:2" has the
            // key " b".
            if (entry.Split(keyValueSeparator) is { Length: > 1 } parts)
                map.TryAdd(parts[0], parts.SubArrayToString(1));
        }

        return map;
    }

    /// <summary>
    /// Null stays null, and an empty text becomes the value alone, so that no list begins with a
    /// separator.
    /// </summary>
    public static string? AddCSVValue(this string? text, object? value, char separator = ',') => text switch
    {
        null => null,
        "" => $"{value}",
        _ => $"{text}{separator}{value}",
    };

    /// <summary>
    /// Throws if the text doesn't parse as a value of the enum.
    /// </summary>
    public static T ToEnum<T>(this string text) where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);

    public static string NoCache(this string url) => $"{url}?p={Rng.Range(0, 800_000_000)}";

    /// <summary>
    /// Every capital gets a space of its own, so "MaxHP" becomes "Max H P"; trimming removes the
    /// one before the first word.
    /// </summary>
    public static string SplitCamelCase(this string text) => CapitalLetter().Replace(text, " $0").Trim();

    /// <summary>Shows at most the first few characters of a secret, and stars for the rest.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Mask(this string? text, int visibleCharsCount = 4, int minHiddenCharacters = 6) =>
        text?[..Math.Max(Math.Min(visibleCharsCount, text.Length - minHiddenCharacters), 0)].PadRight(text.Length, '*');

    /// <summary>Wraps rich text between words and never inside a tag. Tags count towards the length of a line.</summary>
    public static string SplitIntoLines(this string text, int maxLineLength)
    {
        var output = new StringBuilder();
        // The line start is the place in the output just after the last break. The flag outlives a
        // piece, because a word can go on behind a tag.
        var (lineStart, isBetweenWords) = (0, true);
        foreach (var (position, piece) in RichTextTag().Split(text).Index())
        {
            // Splitting keeps the tags, at the odd positions.
            if (position % 2 == 1)
            {
                output.Append(piece);
                continue;
            }

            foreach (var (index, word) in WhiteSpace().Split(piece).Index())
            {
                // A tag may stand within a word.
                isBetweenWords |= index > 0;
                // With a limit of 8, "one two" stays together (3 + 3), while "three" (7 + 5) goes
                // to a new line, the break taking the place of the space.
                var lineLength = output.Length - lineStart;
                if (isBetweenWords && word.Length > 0 && lineLength + word.Length > maxLineLength)
                    lineStart = output.Append('\n').Length;
                else if (lineLength > 0 && index > 0)
                    output.Append(' ');
                output.Append(word);
                // An empty word comes from white space at the edge of a piece and keeps a break
                // possible after the next tag. After a real word none is, so "rd" in "<b>wo</b>rd"
                // stays with "wo".
                isBetweenWords &= word.Length == 0;
            }
        }

        return output.ToString();
    }

    /// <summary>A text from outside, which is UTF-8 unless it begins with the byte order mark that some editors write.</summary>
    public static string ToText(this byte[] bytes)
    {
        using var reader = new StreamReader(new MemoryStream(bytes));
        return reader.ReadToEnd();
    }

    private static List<T> ParseEach<T>(string? text, char separator) where T : IParsable<T>
    {
        var numbers = new List<T>();
        foreach (var piece in text.GetStringsFromCSV(separator))
        {
            // What doesn't parse is left out, so "1,x,3" gives 1 and 3, and positions in the list
            // needn't match those in the text.
            if (T.TryParse(piece, null, out var number))
                numbers.Add(number);
        }

        return numbers;
    }

    [GeneratedRegex("[A-Z]")]
    private static partial Regex CapitalLetter();

    /// <summary>
    /// The parentheses make Split return the tags as well; without them SplitIntoLines would lose
    /// the tags and take every second piece of text for one.
    /// </summary>
    [GeneratedRegex("(<[^>]+>)")]
    private static partial Regex RichTextTag();

    [GeneratedRegex(@"\s+")]
    private static partial Regex WhiteSpace();
}
