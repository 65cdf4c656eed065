/*
 * Answers the localization calls with fixed values and keeps no state, so locale switches,
 * formatters and event subscriptions have no effect.
 */
using System.Text.RegularExpressions;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Tests.Session;

/// <summary>The localization service as it is before any content has come.</summary>
public sealed class NoTranslations : ILocalizationService
{
    public event Action? OnTranslationsChanged { add { } remove { } }

    public bool Ready => false;

    public string CurrentLocaleCode => "de";

    public IReadOnlyList<string> AvailableLocalesCodes => ["de"];

    /// <summary>
    /// Null is neither yes nor no: whether the key exists is not known yet.
    /// </summary>
    public bool? HasTranslation(string keyName) => null;

    /// <summary>
    /// The parameters are dropped, so "title" gives "##title##" whatever is passed.
    /// </summary>
    public string GetTranslation(string keyName, params ReadOnlySpan<(string Name, object? Value)> parameters) => $"##{keyName}##";

    /// <summary>
    /// This task never completes, so code that awaits it stays suspended.
    /// </summary>
    public Task<string> RequestTranslation(string keyName, params (string Name, object? Value)[] parameters) =>
        new TaskCompletionSource<string>().Task;

    public Task SwitchLocale(string localeCode, CancellationToken cancellationToken = default) => Task.CompletedTask;

    public void ResetFormatters() { }

    public void RegisterFormatter(string format, FormatAction formatter) { }

    public void RegisterFormatter(Regex format, FormatAction formatter) { }

    public string Format(string format, object? arg) => $"{arg}";
}
