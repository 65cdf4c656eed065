using System.Text.Json;

namespace Tidecall.Game.Localization;

public static class LocalizationUtils
{
    /// <summary>Some screens full. A label that must lay out a hundred times as many takes half a second for it.</summary>
    private const int MaxLetters = 10_000;

    public static async Task<string> GetTranslationContent<T>(this ILocalizationService service, LocalizationTextData<T> text)
        where T : LocalizationTextDataParameter =>
        await service.RequestTranslation(text.KeyName, await service.GetParameters(text.Parameters));

    public static async Task<Dictionary<string, object?>> GetParameters(
        this ILocalizationService service, IEnumerable<LocalizationTextDataParameter> parameters)
    {
        var values = new Dictionary<string, object?>();
        foreach (var parameter in parameters)
        {
            values[parameter.Name] = parameter is LocalizationTextDataParameterComplex { ComplexValue: { } nested }
                ? await service.GetTranslationContent(nested)
                : parameter.Value;
        }

        return values;
    }

    /// <exception cref="JsonException">The document is not an object whose members are texts.</exception>
    public static Dictionary<string, string> ParseTexts(string json)
    {
        var texts = JsonSerializer.Deserialize<Dictionary<string, string>>(json) ?? throw new JsonException("The document holds no texts.");
        foreach (var (key, text) in texts.Where(text => text.Value?.Length > MaxLetters).ToList())
        {
            PlatformLog.Warning($"The text '{key}' is cut: it has {text.Length} letters.");
            texts[key] = Shorten(text);
        }

        return texts;
    }

    public static string Shorten(string text) => text.Length > MaxLetters ? text[..MaxLetters] : text;
}
