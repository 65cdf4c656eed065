using System.Collections.Concurrent;
using System.Text.Encodings.Web;
using System.Text.Json;
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Content.Texts;

/// <summary>Gathers every text of the game into the document "en" of the connection settings, and writes the offline texts.</summary>
public sealed class English : IContentFinisher
{
    public const string Locale = "en";

    private static readonly ConcurrentDictionary<string, string> Texts = new();
    private static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Puts a text into the document and returns its key. Any module may call it, on any thread.</summary>
    public static string Add(string key, string text) => Texts.GetOrAdd(key, text) is var known && known == text
        ? key
        : throw new InvalidOperationException($"\"{text}\" and \"{known}\" both have the key {key}.");

    public void Finish(ContentWriter content)
    {
        IReadOnlyDictionary<string, string>[] sources =
            [CommonTexts.All, ScreenTexts.All, TeamTexts.All, OfflineTexts.All, ConfigurationDocument.Texts, FixedTexts.All];
        foreach (var (key, text) in sources.SelectMany(source => source))
            Add(key, text);

        var model = ConfigurationCheck.Parse(ConfigurationDocument.Json);
        var missing = KeysNamedBy(model).Where(key => key.Length > 0 && !Texts.ContainsKey(key)).Distinct().ToList();
        if (missing.Count > 0)
            throw new InvalidDataException($"The configuration names texts that do not exist: {string.Join(", ", missing)}");

        var document = JsonSerializer.Serialize(new SortedDictionary<string, string>(Texts, StringComparer.Ordinal), Readable);
        ConnectionSettings.Live.OverrideLocalizationJson[Locale] = new TextAsset { Name = Locale, Text = document };

        // An error may have to be shown before the document is there.
        foreach (var key in OfflineTexts.All.Keys.Union(ErrorKeys(model).Where(key => key.Length > 0)))
        {
            var byLocale = new Dictionary<string, string> { [Locale] = Texts[key] };
            content.Text(OfflineLocalizationHelper.Folder + key, JsonSerializer.Serialize(byLocale, Readable));
        }
    }

    private static IEnumerable<string> ErrorKeys(Model model) => Of<ErrorRuleEntry>(model, rule => [rule.Title, rule.Message]);

    private static IEnumerable<string> KeysNamedBy(Model model) =>
    [
        .. ErrorKeys(model),
        .. Of<BaseItemEntry>(model, item => [item.Name, item.Description]),
        .. Of<BossSkillVisualEntry>(model, skill => [skill.Name, skill.Description]),
        .. Of<CharacterClassAssetsEntry>(model, hero => [hero.Title, hero.Description]),
        .. Of<RegionEntry>(model, region => [region.Title, region.Description]),
        .. Of<DailyGoalEntry>(model, goal => [goal.DescriptionTag]),
        .. Of<InfoPopupEntry>(model, info => [info.Title, .. info.Items.SelectMany(item => new[] { item.Title, item.Message })]),
        .. Of<ShopOfferEntry>(model, offer => [offer.Tag, .. offer.Extra?.Tags.Select(tag => tag.Text) ?? []]),
        .. Of<ShopkeeperEntry>(model, keeper => keeper.Tags),
    ];

    private static IEnumerable<string> Of<T>(Model model, Func<T, IEnumerable<string>> keys) => model.GetAll<T>().SelectMany(keys);
}
