/*
 * Turns localization data into the plain forms that translation needs. GetTranslationContent and
 * GetParameters call each other, so a nested text is translated before the text that holds it.
 * ParseTexts reads a JSON object into a dictionary and passes each text through Shorten, which
 * Placeholders uses as well on its filled texts.
 */
using System.Text.Json;

namespace Tidecall.Game.Localization;

public static class LocalizationUtils
{
    /// <summary>Some screens full. A label that must lay out a hundred times as many takes half a second for it.</summary>
    private const int MaxLetters = 10_000;

    private const string NoTexts = "The document holds no texts.";

    public static async Task<string> GetTranslationContent<T>(this ILocalizationService service, LocalizationTextData<T> text)
        where T : LocalizationTextDataParameter =>
        await service.RequestTranslation(text.KeyName, await service.GetParameters(text.Parameters));

    public static async Task<Dictionary<string, object?>> GetParameters(
        this ILocalizationService service, IEnumerable<LocalizationTextDataParameter> parameters)
    {
        var values = new Dictionary<string, object?>();
        foreach (var parameter in parameters)
        {
            // The indexer lets a later parameter replace an earlier one of the same name, where
            // Add would throw. Nested texts are awaited one by one, in list order.
            values[parameter.Name] = parameter is LocalizationTextDataParameterComplex { ComplexValue: { } nested }
                ? await service.GetTranslationContent(nested)
                : parameter.Value;
        }

        return values;
    }

    /// <summary>What is no text is left out.</summary>
    /// <exception cref="JsonException">The document is no JSON object, or has no text in it.</exception>
    public static Dictionary<string, string> ParseTexts(string json)
    {
        using var document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new JsonException(NoTexts);

        var texts = new Dictionary<string, string>();
        foreach (var member in document.RootElement.EnumerateObject())
        {
            if (member.Value.ValueKind != JsonValueKind.String)
            {
                PlatformLog.Warning($"The text '{member.Name}' is left out: it is a {member.Value.ValueKind}.");
                continue;
            }

            var text = member.Value.GetString()!;
            if (text.Length > MaxLetters)
                PlatformLog.Warning($"The text '{member.Name}' is cut: it has {text.Length} letters.");
            // A key that occurs twice in the document keeps its last text.
            texts[member.Name] = Shorten(text);
        }

        // An object that is empty, or has only members of other kinds, fails like a document that
        // is no object, so callers handle one exception type.
        return texts.Count > 0 ? texts : throw new JsonException(NoTexts);
    }

    /// <summary>
    /// A text of 10,000 letters stays whole; one of 10,001 loses its last.
    /// </summary>
    public static string Shorten(string text) => text.Length > MaxLetters ? text[..MaxLetters] : text;
}
