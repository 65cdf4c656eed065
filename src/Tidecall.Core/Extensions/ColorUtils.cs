/*
 * Builds opening colour tags, wraps text in them, and moves alpha up or down within its limit.
 * Tags come from a cache or are built anew, as the caller chooses.
 */
namespace Tidecall.Core;

/// <summary>Colour tags of rich text, and steps of alpha. The caches are for the main thread.</summary>
public static class ColorUtils
{
    /// <summary>
    /// The factory must bypass the cache, or it would ask for the same key again without end. The
    /// key includes alpha, so colours that differ in alpha alone get separate entries with equal
    /// text.
    /// </summary>
    private static readonly LazyCache<Color, string> OpaqueTags = new(color => color.ColorToColorTag(useCache: false));
    /// <summary>
    /// Nothing here removes entries, so caching suits a limited set of colours.
    /// </summary>
    private static readonly LazyCache<Color, string> Tags = new(GetOpeningTag);

    /// <summary>Six digits, without alpha.</summary>
    public static string ColorToColorTag(this Color color, bool useCache = true) =>
        useCache ? OpaqueTags[color] : $"<color=#{color.ToHex()}>";

    public static string WrapText(this Color color, string text, bool useCache = true) =>
        $"{color.ColorToColorTag(useCache)}{text}</color>";

    /// <summary>Eight digits, with alpha.</summary>
    public static string GetOpeningTag(this Color color) => $"<color=#{color.ToHexWithAlpha()}>";

    public static string GetOpeningColorTag(this Color color, bool cacheColor = false) => cacheColor ? Tags[color] : color.GetOpeningTag();

    public static string WithColor(this string text, Color color, bool cacheColor = false) =>
        $"{color.GetOpeningColorTag(cacheColor)}{text}</color>";

    /// <summary>
    /// Only the upper end is limited: 0.9 plus 0.3 gives 1.
    /// </summary>
    public static Color AddAlpha(this Color color, float amount) => color.WithAlpha(Math.Min(color.A + amount, 1));

    public static Color SubtractAlpha(this Color color, float amount) => color.WithAlpha(Math.Max(color.A - amount, 0));
}
