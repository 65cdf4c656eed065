using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>Fills the placeholders of a text. What is filled in is never searched for placeholders again.</summary>
public sealed class Placeholders(LocalizationService.Parameters settings, LocalizationFormatter formatter, Action<string>? logError)
{
    private readonly Regex pattern = new(settings.ParameterRegex);
    private readonly Dictionary<string, Placeholder[]> known = [];

    public string Inject(string text, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        if (!known.TryGetValue(text, out var placeholders))
        {
            if (!pattern.IsMatch(text))
                return text;
            known[text] = placeholders = [.. pattern.Matches(text).Select(Read)];
        }

        var result = new DefaultInterpolatedStringHandler(text.Length, placeholders.Length);
        var copied = 0;
        foreach (var placeholder in placeholders)
        {
            result.AppendFormatted(text.AsSpan(copied..placeholder.Start));
            result.AppendFormatted(Replacement(placeholder, parameters));
            copied = placeholder.End;
        }

        result.AppendFormatted(text.AsSpan(copied));
        return result.ToStringAndClear();
    }

    private Placeholder Read(Match match) => new(
        match.Index, match.Index + match.Length,
        Name: settings.ParameterRegexGroupName == "" ? match.Value : match.Groups[settings.ParameterRegexGroupName].Value,
        Format: match.Groups[settings.ParameterRegexGroupFormat].Value,
        IsConstant: match.Groups[settings.ParameterRegexGroupConst].Length > 0);

    private string Replacement(Placeholder placeholder, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var (name, format) = (placeholder.Name, placeholder.Format);
        if (name == "" || placeholder.IsConstant)
            return formatter.Format(format, name);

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
