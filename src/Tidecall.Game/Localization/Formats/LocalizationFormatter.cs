/*
 * Turns a value into text by a format's name. Format asks Find for the first registered action
 * that matches and, if there is none, lets FormatAsPattern pass the format to the value's own
 * ToString. A null result or an exception from either ends in the log and the plain value.
 */
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>The formats that a placeholder can name. One that nobody registered is tried as a pattern of the value's own.</summary>
public sealed class LocalizationFormatter(Action<string>? logError)
{
    private const int MaxDecimals = 99;

    private readonly List<(Predicate<string> Matches, FormatAction Action)> customFormatters = [];
    /// <summary>
    /// Remembers the action found for each format. Registrations are only appended and the first
    /// match wins, so an entry stays right until Clear empties both collections; misses are not
    /// kept, so a format registered later is still found.
    /// </summary>
    private readonly Dictionary<string, FormatAction> chosen = [];

    public delegate string FormatAction(string format, object arg);

    public void RegisterFormatter(string format, FormatAction action) => customFormatters.Add((format.Equals, action));

    public void RegisterFormatter(Regex format, FormatAction action) => customFormatters.Add((format.IsMatch, action));

    public void Clear()
    {
        customFormatters.Clear();
        chosen.Clear();
    }

    /// <summary>Never fails: what can't be formatted is logged and shown as it is.</summary>
    public string Format(string? format, object? arg)
    {
        if (string.IsNullOrEmpty(format) || arg is null)
            return arg?.ToString() ?? "";

        try
        {
            if ((Find(format) is { } action ? action(format, arg) : FormatAsPattern(format, arg)) is { } text)
                return text;
            logError?.Invoke($"Format '{format}' is not supported for value '{arg}'");
        }
        catch (Exception failure)
        {
            logError?.Invoke($"Could not format '{arg}' because of exception: {failure}");
        }

        return arg.ToString() ?? "";
    }

    private static string? FormatAsPattern(string pattern, object arg)
    {
        // A letter and a number is how many digits are wanted, and two billion would be made.
        if (char.IsAsciiLetter(pattern[0]) && int.TryParse(pattern.AsSpan(1), out var decimals) && decimals > MaxDecimals)
            return null;

        // Other types, strings among them, are read back from their text: "12" with "D5" becomes
        // the number 12 and then "00012".
        var value = arg is int or uint or long or ulong or float or double or TimeSpan or DateTime
            ? (IFormattable)arg
            : Read(arg.ToString());
        try
        {
            return value?.ToString(pattern, null);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private static IFormattable? Read(string? text)
    {
        // Numbers come first because TimeSpan would read "5" as five days, and whole ones before
        // fractions because patterns such as "D5" accept only integers.
        if (long.TryParse(text, out var whole))
            return whole;
        if (double.TryParse(text, out var number))
            return number;
        if (TimeSpan.TryParse(text, out var duration))
            return duration;
        return DateTime.TryParse(text, out var moment) ? moment : null;
    }

    private FormatAction? Find(string format)
    {
        if (chosen.TryGetValue(format, out var known))
            return known;
        foreach (var (matches, action) in customFormatters)
        {
            if (matches(format))
                return chosen[format] = action;
        }

        return null;
    }
}
