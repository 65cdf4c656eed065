/*
 * Tests the translation service on its own: filling and formatting placeholders, choosing and
 * loading a locale, and the offline texts. Formatting tests go through Translate, which hands the
 * texts over directly. Loading tests go through Initialize, whose loader returns unfinished tasks
 * that the test completes or fails when it wants to. The service, the host and the recorded loads
 * are new for each test, as the framework creates an instance per test.
 */
using System.Globalization;
using Tidecall.Game.Localization;
using Texts = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Tidecall.Game.Tests.Localization;

public sealed class LocalizationTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly LocalizationService service = new();
    /// <summary>
    /// One pending load per locale code. The keys also show which locales the service has asked
    /// for.
    /// </summary>
    private readonly Dictionary<string, TaskCompletionSource<Texts?>> loads = [];

    /// <summary>
    /// Doubled braces give the name itself, so {{v}} becomes "v", and a value that looks like a
    /// placeholder is not filled again. With % the number already is a percentage, while %%
    /// multiplies it: 0.125 gives 0.1% and 12.5%. Short amounts are cut, so 2,569,000 is 2.56M. The
    /// $ form leaves 1050 whole, and -5000 is not shortened.
    /// </summary>
    public static TheoryData<string, object?, string> Formats => new()
    {
        { "{v} and {v}", 3, "3 and 3" },
        { "{{v}} {{v:upper}} {} {{v} { v}", 3, "v V  {3 { v}" },
        { "{v}", "{v}", "{v}" },
        { "{v:+} {v:x} {v:round} {v:ceil} {v:floor}", 2.5, "+2 x2 2 3 2" },
        { "{v:+} {v:x}", -3, "-3 -3" },
        { "{v:%1} {v:%%} {v:%%2}", 0.125, "0.1% 12% 12.5%" },
        { "{v:%%}", "1.12", "112%" },
        { "{v:title} {v:phrase} {v:lower}", "sEA", "SEA Sea sea" },
        { "{v:days}|{v:time}|{v:time3}|{v:time4}", new TimeSpan(2, 5, 30, 10), "2d|2d 5h|2d 5h 30m|2d 5h 30m 10s" },
        { "{v:days}|{v:time}|{v:time3}|{v:time4}", new TimeSpan(0, 30, 10), "0d|30m 10s|0h 30m 10s|0d 0h 30m 10s" },
        { "{v:time}", "01:00:00", "1h 0m" },
        { "{v:%m}", TimeSpan.FromMinutes(45), "45" },
        { "{v:k} {v:k0} {v:$}", 1050, "1.05K 1K 1050" },
        { "{v:k} {v:K1} {v:$}", 2_569_000L, "2569K 2.5M 2.56M" },
        { "{v:K}", -5000, "-5000" },
        { "{v:diff}", 4, "+4" },
        { "{v:N0}", "1234", "1,234" },
        { "{v:icon}", "coin", "<sprite name=\"coin\">" },
        { "{v:image}", "kit@coin", "<sprite=\"kit\" name=\"coin\">" },
        { "[{v:upper}]", null, "[]" },
    };

    public void Dispose() => host.Dispose();

    [Theory]
    [MemberData(nameof(Formats))]
    public void Placeholders_are_filled_and_formatted(string text, object? value, string expected)
    {
        Assert.Equal(expected, Translate(text, value));
        Assert.Empty(host.Problems);
    }

    /// <summary>
    /// A value that cannot be formatted appears as it is, and a missing parameter leaves nothing.
    /// In both cases exactly one problem is logged.
    /// </summary>
    [Theory]
    [InlineData("[{other}]", 1, "[]", "Parameter 'other' was not specified")]
    [InlineData("{v:%}", 7, "7", "Expected to be of type float")]
    [InlineData("{v:shout}", "ahoy", "ahoy", "Format 'shout' is not supported for value 'ahoy'")]
    [InlineData("{v:icon}", "@", "@", "Could not format '@'")]
    [InlineData("{v:+}", double.NaN, "NaN", "Could not format 'NaN'")]
    public void What_cannot_be_formatted_is_logged_and_still_shown(string text, object value, string expected, string problem)
    {
        Assert.Equal(expected, Translate(text, value));
        Assert.Contains(problem, Assert.Single(host.Problems).Text);
    }

    /// <summary>
    /// A number and a null among the texts are dropped by themselves; the valid entry beside them
    /// survives.
    /// </summary>
    [Fact]
    public void What_is_no_text_costs_no_other_one() =>
        Assert.Equal(["fish"], LocalizationUtils.ParseTexts("""{"boat": 7, "crew": null, "fish": "Cod"}""").Keys);

    /// <summary>
    /// The offered locales are en, de and de-CH. An exact match comes before the bare language, so
    /// de-CH stays while de-AT becomes de; Turkish has no match and gets en. A saved code that is
    /// not offered counts as none.
    /// </summary>
    [Theory]
    [InlineData("tr-TR", null, "en")]
    [InlineData("de-AT", null, "de")]
    [InlineData("de-CH", null, "de-CH")]
    [InlineData("de-CH", "en", "en")]
    [InlineData("de-AT", "gone", "de")]
    public void The_locale_is_the_saved_one_or_else_the_closest_to_the_device(string culture, string? saved, string expected)
    {
        Device.Current.Culture = new CultureInfo(culture);
        // Has to be stored before Initialize, which reads it and afterwards leaves the chosen
        // locale there.
        if (saved is not null)
            Preferences.SetString(LocalizationService.SavedLanguageKey, saved);
        Initialize();
        Assert.Equal([expected], loads.Keys);
        Assert.Equal(expected, Preferences.GetString(LocalizationService.SavedLanguageKey));
    }

    [Fact]
    public void Requests_and_labels_wait_through_a_superseded_load_and_get_the_last_locale()
    {
        Initialize();
        var label = new Label();
        var name = new LocalizationTextDataParameterComplex { Name = "who", ComplexValue = new() { KeyName = "crew" } };
        host.Add(new UiRect("Text")
        {
            label, new LocalizationBindingTextUi { TextComponent = label, Data = new() { KeyName = "hello", Parameters = [name] } },
        });
        var request = service.RequestTranslation("crew");

        // Starts a second load while the first is still pending, which makes the English one
        // obsolete.
        service.SwitchLocale("de").Forget();
        loads["en"].SetResult(new Dictionary<string, string> { ["crew"] = "crew" });
        // Gives the late English result a chance to be taken up by mistake; the request must still
        // be waiting afterwards.
        host.Frames();
        Assert.False(request.IsCompleted || service.Ready);

        loads["de"].SetResult(new Dictionary<string, string> { ["hello"] = "Moin, {who}", ["crew"] = "Leute" });
        Assert.Equal("Leute", host.Finish(request));
        // The parameter "who" is a text of its own: its key "crew" is translated first and then
        // put into the greeting.
        Assert.Equal("Moin, Leute", label.Text);
    }

    [Fact]
    public void After_a_failed_load_requests_go_on_with_markers()
    {
        Initialize();
        var request = service.RequestTranslation("gold", ("count", 3), ("name", null));
        loads["en"].SetException(new IOException("torn"));

        // The marker lists the parameters after the key, with nothing for a null value. Without
        // parameters it is just the key between the signs.
        Assert.Equal("##gold @ count=3;name=##", host.Finish(request));
        Assert.Equal("##gold##", service.GetTranslation("gold"));
        // With no texts loaded the answer is neither true nor false.
        Assert.Null(service.HasTranslation("gold"));
        Assert.Equal("Error while trying to load locale: torn", Assert.Single(host.Problems).Text);
    }

    [Fact]
    public void Offline_texts_fall_back_to_English_and_name_no_other_resource()
    {
        Device.Current.Culture = new CultureInfo("de");
        // The German load is never completed here, so the offline texts have to do without loaded
        // ones.
        Initialize();
        var offline = new OfflineLocalizationHelper(service);
        // Places a resource where a pasted key would lead. Without it, a null for "../secret"
        // would prove nothing.
        Resources.Override(OfflineLocalizationHelper.Folder + "../secret", new TextAsset { Text = """{"en": "secret"}""" });

        // This text comes in English although the device is German, whereas the raw file below has
        // a German entry and uses it.
        Assert.Equal("No connection", offline.GetTranslation("no_connection_title"));
        Assert.Equal("Pause", offline.GetTranslationFromRawFile("""{"en": "Break", "de": "Pause"}"""));
        Assert.All(["../secret", "unknown", ""], key => Assert.Null(offline.GetTranslation(key)));
        Assert.Null(offline.GetTranslationFromRawFile("<html>"));
    }

    /// <summary>
    /// The loader records a new unfinished task under the locale's code and returns it, so no load
    /// ends until the test says so.
    /// </summary>
    private void Initialize() =>
        service.Initialize(new() { AvailableLocalesCodes = ["en", "de", "de-CH"] }, (locale, _) => (loads[locale] = new()).Task);

    private string Translate(string text, object? value)
    {
        service.RegisterGameFormats(new EngineLogger());
        // The formats take their units and suffixes from these texts: "2d" needs "days", and 1.05K
        // needs "Numbers_Short_P3".
        service.SetJsonLocalization(new Dictionary<string, string>
        {
            ["text"] = text, ["days"] = "d", ["hours"] = "h", ["minutes"] = "m", ["seconds"] = "s",
            ["Numbers_Short_P3"] = "K", ["Numbers_Short_P6"] = "M", ["Stat_Text_DiffPositive"] = "+{value}",
        });
        // The name is given twice on purpose: the later value must win, so "overruled" may not
        // appear in a result.
        return service.GetTranslation("text", ("v", "overruled"), ("v", value));
    }
}
