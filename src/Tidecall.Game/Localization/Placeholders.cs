using System.Text;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>Fills the placeholders of a text. What is filled in is never searched for placeholders again.</summary>
public sealed class Placeholders(LocalizationService.Parameters settings, LocalizationFormatter formatter, Action<string>? logError)
{
    private readonly Regex pattern = new(settings.ParameterRegex);

    public string Inject(string text, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var placeholder = pattern.Match(text);
        if (!placeholder.Success)
            return text;

        var result = new StringBuilder();
        var copied = 0;
        for (; placeholder.Success; placeholder = placeholder.NextMatch())
        {
            result.Append(text, copied, placeholder.Index - copied).Append(Replacement(placeholder, parameters));
            copied = placeholder.Index + placeholder.Length;
        }

        return result.Append(text, copied, text.Length - copied).ToString();
    }

    private string Replacement(Match placeholder, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var name = settings.ParameterRegexGroupName == "" ? placeholder.Value : placeholder.Groups[settings.ParameterRegexGroupName].Value;
        var format = placeholder.Groups[settings.ParameterRegexGroupFormat].Value;
        if (name == "" || placeholder.Groups[settings.ParameterRegexGroupConst].Length > 0)
            return formatter.Format(format, name);

        for (var i = parameters.Length - 1; i >= 0; i--)
        {
            if (parameters[i].Name == name)
                return formatter.Format(format, parameters[i].Value);
        }

        logError?.Invoke($"Parameter '{name}' was not specified");
        return "";
    }
}
