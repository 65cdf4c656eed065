/*
 * Replaces what the configured pattern matches in a text with formatted parameter values. Inject
 * finds the placeholders once per text and remembers them, Fill joins the text between them with
 * the values, and Replacement picks each value and has the formatter write it. Formatting may lead
 * back into Inject for a text within the text, so the nested calls share the depth and the count
 * of filled placeholders. Those are plain fields, so calls must not overlap on several threads.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>Fills the placeholders of a text. What is filled in is never searched for placeholders again.</summary>
public sealed class Placeholders(LocalizationService.Parameters settings, LocalizationFormatter formatter, Action<string>? logError)
{
    /// <summary>In one text, those of the texts within it included: a format's own words may have placeholders too.</summary>
    private const int MostPlaceholders = 200;

    private readonly Regex pattern = new(settings.ParameterRegex);
    /// <summary>
    /// Holds only texts that have a placeholder. Entries stay as long as this object, and their
    /// positions are valid for exactly the text that is their key.
    /// </summary>
    private readonly Dictionary<string, Placeholder[]> known = [];
    private int depth, filled;

    public string Inject(string text, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        if (!known.TryGetValue(text, out var placeholders))
        {
            if (!pattern.IsMatch(text))
                return text;
            known[text] = placeholders = [.. pattern.Matches(text).Select(Read)];
        }

        // Only the outermost call starts the count anew. If it has filled 3 when a nested text
        // begins, that one goes on from 3, so nesting can't get round the limit.
        filled = depth++ == 0 ? 0 : filled;
        try
        {
            return LocalizationUtils.Shorten(Fill(text, placeholders, parameters));
        }
        finally
        {
            // Restored even when formatting throws; otherwise no later call would count as
            // outermost and reset the count.
            depth--;
        }
    }

    private string Fill(string text, Placeholder[] placeholders, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var result = new DefaultInterpolatedStringHandler(text.Length, placeholders.Length);
        var copied = 0;
        foreach (var placeholder in placeholders)
        {
            // In a text of 7 letters with a placeholder from 3 to 6, this copies letters 0 to 2,
            // and the append after the loop copies the last one.
            result.AppendFormatted(text.AsSpan(copied..placeholder.Start));
            result.AppendFormatted(Replacement(placeholder, parameters));
            copied = placeholder.End;
        }

        result.AppendFormatted(text.AsSpan(copied));
        return result.ToStringAndClear();
    }

    /// <summary>
    /// Without a configured name group the whole match is the name. A group that matched nothing
    /// yields an empty string, so a missing format reaches the formatter as "".
    /// </summary>
    private Placeholder Read(Match match) => new(
        match.Index, match.Index + match.Length,
        Name: settings.ParameterRegexGroupName == "" ? match.Value : match.Groups[settings.ParameterRegexGroupName].Value,
        Format: match.Groups[settings.ParameterRegexGroupFormat].Value,
        IsConstant: match.Groups[settings.ParameterRegexGroupConst].Length > 0);

    private string Replacement(Placeholder placeholder, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var (name, format) = (placeholder.Name, placeholder.Format);
        if (++filled > MostPlaceholders)
        {
            // The 201st placeholder logs the error; the 202nd and later ones vanish silently,
            // which keeps the log to one line per outermost text.
            if (filled == MostPlaceholders + 1)
                logError?.Invoke($"Parameter '{name}' and those after it are left out: a text has no more than {MostPlaceholders}.");
            return "";
        }

        // A constant is its own value: the name is formatted and no parameter is looked up.
        if (name == "" || placeholder.IsConstant)
            return formatter.Format(format, name);

        // Searches from the end, so the last of several parameters with the same name wins.
        for (var i = parameters.Length - 1; i >= 0; i--)
        {
            if (parameters[i].Name == name)
                return formatter.Format(format, parameters[i].Value);
        }

        logError?.Invoke($"Parameter '{name}' was not specified");
        return "";
    }

    private readonly record struct Placeholder(int Start, int End, string Name, string Format, bool IsConstant);
}
