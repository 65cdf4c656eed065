/*
 * Holds the texts of one locale and answers lookups from them, with parameters filled in by
 * Placeholders and formatted by LocalizationFormatter. Initialize sets up both, then calls
 * SwitchLocale, which runs Load under a token that a newer switch cancels. Load empties the texts,
 * publishes and saves the locale, then awaits the delegate that fetches new ones. GetTranslation
 * answers at once from what is there, while RequestTranslation first waits until no load is
 * active.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>Delivers the texts of a locale by key; null when there are none.</summary>
public delegate Task<IReadOnlyDictionary<string, string>?> RequestTranslations(string localeCode, CancellationToken cancellationToken);

/// <summary>Chooses and remembers the locale, keeps its texts and answers lookups. Its host fetches the texts.</summary>
public sealed class LocalizationService : ILocalizationService
{
    public const string SavedLanguageKey = "game.saved.language";

    private readonly LatestRun loads = new();
    private Parameters settings = new();
    /// <summary>
    /// Built around settings and formatter, so it must be made anew when either is replaced, as
    /// Initialize does.
    /// </summary>
    private Placeholders placeholders;
    private LocalizationFormatter formatter = new(LogToPlatform);
    private RequestTranslations requestTranslations = null!;
    private Action<string> setCurrentLanguage = SaveLanguage;
    /// <summary>
    /// Null until texts arrive, and again from the start of the next load; Ready and HasTranslation
    /// read that state.
    /// </summary>
    private IReadOnlyDictionary<string, string>? translations;
    private TaskCompletionSource pendingLoad = new();

    public LocalizationService()
    {
        placeholders = new Placeholders(settings, formatter, LogToPlatform);
        Host.Current.Get<Latest>().Service = this;
    }

    public event Action? OnTranslationsChanged;

    /// <summary>The service that was made last, for bindings that no scope injects.</summary>
    public static ILocalizationService? Default => Host.Current.Get<Latest>().Service;

    public bool Ready => translations is not null;

    public string? CurrentLocaleCode { get; private set; }

    public IReadOnlyList<string> AvailableLocalesCodes => settings.AvailableLocalesCodes;

    /// <summary>Forgets all formats and starts to load the saved locale, or else the one that suits the device.</summary>
    public void Initialize(
        Parameters parameters,
        RequestTranslations requestTranslations,
        Func<string?>? getCurrentLanguage = null,
        Action<string>? setCurrentLanguage = null,
        EngineLoggerAdapter? logger = null,
        CancellationToken cancellationToken = default)
    {
        Action<string> logError = logger is null ? LogToPlatform : text => logger.Log(LogKind.Error, text);
        settings = parameters;
        formatter = new LocalizationFormatter(logError);
        placeholders = new Placeholders(parameters, formatter, logError);
        this.requestTranslations = requestTranslations;
        this.setCurrentLanguage = setCurrentLanguage ?? SaveLanguage;

        // A given getCurrentLanguage replaces the saved preference altogether, even when it
        // returns null.
        var saved = getCurrentLanguage is null ? Preferences.GetString(SavedLanguageKey) : getCurrentLanguage();
        // Runs without waiting up to the fetch itself, so CurrentLocaleCode is already set when
        // Initialize returns.
        SwitchLocale(saved ?? "", cancellationToken).Forget();
    }

    public async Task SwitchLocale(string localeCode, CancellationToken cancellationToken = default)
    {
        // Announced before the load before it is cancelled, so that no request slips through between the two.
        var ended = pendingLoad = new TaskCompletionSource();
        using (var load = loads.Start(cancellationToken))
            await Load(AvailableLocalesCodes.Contains(localeCode) ? localeCode : AssumeDefaultLanguage(), load.Token);
        // Completes the source of this call, since pendingLoad may by now belong to a newer one.
        // It comes after load is disposed because a waiter checks loads.IsActive as soon as it
        // wakes.
        ended.SetResult();
    }

    /// <summary>Replaces all texts.</summary>
    public void SetJsonLocalization(IReadOnlyDictionary<string, string>? texts)
    {
        // Null is allowed and makes the service not Ready; listeners are told either way.
        translations = texts;
        OnTranslationsChanged?.Invoke();
    }

    public bool? HasTranslation(string keyName) => translations?.ContainsKey(keyName);

    public string GetTranslation(string keyName, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        if (translations?.GetValueOrDefault(keyName) is { } text)
            return placeholders.Inject(text, parameters);
        if (parameters.IsEmpty)
            return string.Format(CultureInfo.InvariantCulture, settings.MissingTranslationPattern, keyName);

        // A missing key "gold" with amount = 5 yields "##gold @ amount=5##" under the default
        // pattern.
        var listed = string.Join(';', parameters.ToArray().Select(parameter => $"{parameter.Name}={parameter.Value}"));
        return string.Format(CultureInfo.InvariantCulture, settings.MissingTranslationWithParametersPattern, keyName, listed);
    }

    public async Task<string> RequestTranslation(string keyName, params (string Name, object? Value)[] parameters)
    {
        // A loop, because another switch may have begun by the time the awaited one ended. A
        // failed load also ends the wait, and the lookup then yields the marker.
        while (loads.IsActive)
            await pendingLoad.Task.Shared();
        return GetTranslation(keyName, parameters);
    }

    public void ResetFormatters() => formatter.Clear();

    public void RegisterFormatter(string format, LocalizationFormatter.FormatAction formatter) =>
        this.formatter.RegisterFormatter(format, formatter);

    public void RegisterFormatter(Regex format, LocalizationFormatter.FormatAction formatter) =>
        this.formatter.RegisterFormatter(format, formatter);

    public string Format(string? format, object? arg) => formatter.Format(format, arg);

    private static void LogToPlatform(string problem) => PlatformLog.Error(problem);

    private static void SaveLanguage(string localeCode)
    {
        Preferences.SetString(SavedLanguageKey, localeCode);
        Preferences.Save();
    }

    private async Task Load(string locale, CancellationToken token)
    {
        try
        {
            // The old texts go first, so that lookups during the load don't show the former
            // locale. This raises the event while CurrentLocaleCode is still unchanged; the second
            // event below comes once it is set.
            SetJsonLocalization(null);
            CurrentLocaleCode = locale;
            // Saved before the fetch, so the choice is kept even if the load fails.
            setCurrentLanguage(locale);
            OnTranslationsChanged?.Invoke();

            var loaded = await requestTranslations(locale, token);
            // The delegate may return despite cancellation, and its late texts would overwrite
            // those of the newer locale.
            if (!token.IsCancellationRequested)
                SetJsonLocalization(loaded);
        }
        catch (OperationCanceledException)
        {
            // The session has ended, or another locale is wanted.
        }
        catch (Exception failure)
        {
            PlatformLog.Error($"Error while trying to load locale: {failure.Message}");
        }
    }

    private string AssumeDefaultLanguage()
    {
        var culture = Device.Current.Culture;
        // For a device set to "de-AT" this tries "de-AT", then "de", then falls back to
        // DefaultLocaleCode.
        string[] wanted = [culture.Name, culture.TwoLetterISOLanguageName];
        return wanted.FirstOrDefault(AvailableLocalesCodes.Contains) ?? settings.DefaultLocaleCode;
    }

    public sealed class Parameters : IData
    {
        public List<string> AvailableLocalesCodes { get; init; } = ["en"];

        public string DefaultLocaleCode { get; init; } = "en";

        /// <summary>A placeholder: "{name}", "{name:format}", or "{{name}}" for the bare name.</summary>
        public string ParameterRegex { get; init; } = "(?<const>{)?{(?<name>[a-zA-Z0-9_]*)(?>:(?<format>[^}]+))?}(?(const)}|)";

        /// <summary>
        /// This and the next two must name groups of ParameterRegex and change along with it.
        /// </summary>
        public string ParameterRegexGroupName { get; init; } = "name";

        public string ParameterRegexGroupFormat { get; init; } = "format";

        public string ParameterRegexGroupConst { get; init; } = "const";

        public string MissingTranslationPattern { get; init; } = "##{0}##";

        public string MissingTranslationWithParametersPattern { get; init; } = "##{0} @ {1}##";
    }

    /// <summary>
    /// Kept in Host.Current and not in a static field, so Default follows the current host.
    /// </summary>
    private sealed class Latest
    {
        public ILocalizationService? Service { get; set; }
    }
}
