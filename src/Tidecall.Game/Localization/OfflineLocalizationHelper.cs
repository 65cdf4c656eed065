using System.Text.Json;

namespace Tidecall.Game.Localization;

/// <summary>The texts that the program carries itself, for what must be said before any content is there.</summary>
public sealed class OfflineLocalizationHelper(ILocalizationService localizationService)
{
    public const string Folder = "ResourcesAssets/OfflineTranslations/";

    private const string FallbackLocale = "en";

    public string? GetTranslation(string? key)
    {
        // Keys also come from the server, and must not name any other resource.
        if (string.IsNullOrEmpty(key) || key.AsSpan().ContainsAny('/', '\\') || Resources.LoadText(Folder + key) is not { } raw)
            return null;
        return GetTranslationFromRawFile(raw);
    }

    /// <summary>Picks from a JSON object of texts by locale. Null when it is no such object, or has no text that suits.</summary>
    public string? GetTranslationFromRawFile(string raw)
    {
        try
        {
            var texts = LocalizationUtils.ParseTexts(raw);
            return texts.GetValueOrDefault(localizationService.CurrentLocaleCode ?? FallbackLocale)
                ?? texts.GetValueOrDefault(FallbackLocale);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
