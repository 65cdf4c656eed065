using System.Collections.Concurrent;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Content.Texts;

/// <summary>Gathers every text of the game into the document "en" of the connection settings, and writes the offline texts.</summary>
public sealed partial class English : IContentFinisher
{
    public const string Locale = "en";

    private static readonly ConcurrentDictionary<string, string> Texts = new();
    private static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Puts a text into the document and returns its key. Any module may call it, on any thread.</summary>
    public static string Add(string key, string text)
    {
        text = GapBeforeSeconds().Replace(text, "\u00A0");
        return Texts.GetOrAdd(key, text) is var known && known == text
            ? key
            : throw new InvalidOperationException($"\"{text}\" and \"{known}\" both have the key {key}.");
    }

    public void Finish(ContentWriter content)
    {
        IReadOnlyDictionary<string, string>[] sources =
            [CommonTexts.All, ScreenTexts.All, TeamTexts.All, OfflineTexts.All, ConfigurationDocument.Texts, FixedTexts.All];
        foreach (var (key, text) in sources.SelectMany(source => source))
            Add(key, text);

        var model = ConfigurationCheck.Parse(ConfigurationDocument.Json);
        var missing = KeysIn(model.GetAll<BaseModelItem>()).Where(key => key.Length > 0 && !Texts.ContainsKey(key)).Distinct().ToList();
        if (missing.Count > 0)
            throw new InvalidDataException($"The configuration names texts that do not exist: {string.Join(", ", missing)}");

        var document = JsonSerializer.Serialize(new SortedDictionary<string, string>(Texts, StringComparer.Ordinal), Readable);
        ConnectionSettings.Live.OverrideLocalizationJson[Locale] = new TextAsset { Name = Locale, Text = document };

        // An error may have to be shown before the document is there.
        foreach (var key in OfflineTexts.All.Keys.Union(KeysIn(model.GetAll<ErrorRuleEntry>()).Where(key => key.Length > 0)))
        {
            var byLocale = new Dictionary<string, string> { [Locale] = Texts[key] };
            content.Text(OfflineLocalizationHelper.Folder + key, JsonSerializer.Serialize(byLocale, Readable));
        }
    }

    // No line breaks there.
    [GeneratedRegex(@"(?<=[\d}]) (?=s\b)")]
    private static partial Regex GapBeforeSeconds();

    private static IEnumerable<string> KeysIn(IEnumerable<object> items) =>
        from item in items
        from property in item.GetType().GetProperties()
        let value = property.GetValue(item)
        from key in Attribute.IsDefined(property, typeof(TextKeyAttribute)) ? value as IEnumerable<string> ?? [(string)value] : KeysIn(PartsOf(value))
        select key;

    /// <summary>The nested objects; other records are looked at by themselves.</summary>
    private static IEnumerable<object> PartsOf(object? value) => value switch
    {
        BaseModelItem or Enum => [],
        IEnumerable<object> list => list.SelectMany(PartsOf),
        _ => value?.GetType().Assembly == typeof(Model).Assembly ? [value] : [],
    };
}
