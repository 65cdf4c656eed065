using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>
/// Turns keys into texts of the current locale. A text names its parameters in braces, with an optional format: "{gold:K}".
/// A key without a text yields a marker such as "##key##", never a failure.
/// </summary>
public interface ILocalizationService
{
    event Action? OnTranslationsChanged;

    /// <summary>The texts of the current locale are there.</summary>
    bool Ready { get; }

    string? CurrentLocaleCode { get; }

    IReadOnlyList<string> AvailableLocalesCodes { get; }

    /// <summary>Null while the service is not <see cref="Ready"/>.</summary>
    bool? HasTranslation(string keyName);

    /// <summary>Of two parameters with one name the later counts.</summary>
    string GetTranslation(string keyName, params ReadOnlySpan<(string Name, object? Value)> parameters);

    /// <summary>Looks the key up as soon as no locale is being loaded.</summary>
    Task<string> RequestTranslation(string keyName, params (string Name, object? Value)[] parameters);

    /// <summary>Ends when the load does, whatever its outcome.</summary>
    Task SwitchLocale(string localeCode, CancellationToken cancellationToken = default);

    void ResetFormatters();

    void RegisterFormatter(string format, LocalizationFormatter.FormatAction formatter);

    void RegisterFormatter(Regex format, LocalizationFormatter.FormatAction formatter);

    string Format(string? format, object? arg);

    string GetTranslation(string keyName, string name, object? value) => GetTranslation(keyName, (name, value));

    string GetTranslation(string keyName, string name1, object? value1, string name2, object? value2) =>
        GetTranslation(keyName, (name1, value1), (name2, value2));

    string GetTranslation(string keyName, string name1, object? value1, string name2, object? value2, string name3, object? value3) =>
        GetTranslation(keyName, (name1, value1), (name2, value2), (name3, value3));

    string GetTranslation(
        string keyName, string name1, object? value1, string name2, object? value2, string name3, object? value3,
        string name4, object? value4) => GetTranslation(keyName, (name1, value1), (name2, value2), (name3, value3), (name4, value4));

    string GetTranslation<T>(string keyName, IReadOnlyDictionary<string, T>? parameters) => GetTranslation(keyName, Pairs(parameters));

    Task<string> RequestTranslation(string keyName, string name, object? value) => RequestTranslation(keyName, (name, value));

    Task<string> RequestTranslation(string keyName, string name1, object? value1, string name2, object? value2) =>
        RequestTranslation(keyName, (name1, value1), (name2, value2));

    Task<string> RequestTranslation(
        string keyName, string name1, object? value1, string name2, object? value2, string name3, object? value3) =>
        RequestTranslation(keyName, (name1, value1), (name2, value2), (name3, value3));

    Task<string> RequestTranslation(
        string keyName, string name1, object? value1, string name2, object? value2, string name3, object? value3,
        string name4, object? value4) => RequestTranslation(keyName, (name1, value1), (name2, value2), (name3, value3), (name4, value4));

    Task<string> RequestTranslation<T>(string keyName, IReadOnlyDictionary<string, T>? parameters) =>
        RequestTranslation(keyName, Pairs(parameters));

    private static (string Name, object? Value)[] Pairs<T>(IReadOnlyDictionary<string, T>? parameters) =>
        parameters is null ? [] : [.. parameters.Select(parameter => (parameter.Key, (object?)parameter.Value))];
}
