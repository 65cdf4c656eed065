namespace Tidecall.Core;

/// <summary>Colour tags of rich text, and steps of alpha. The caches are for the main thread.</summary>
public static class ColorUtils
{
    private static readonly LazyCache<Color, string> OpaqueTags = new(color => color.ColorToColorTag(useCache: false));
    private static readonly LazyCache<Color, string> Tags = new(GetOpeningTag);

    /// <summary>Six digits, without alpha.</summary>
    public static string ColorToColorTag(this Color color, bool useCache = true) =>
        useCache ? OpaqueTags[color] : $"<color=#{Digits(color)}>";

    public static string WrapText(this Color color, string text, bool useCache = true) =>
        $"{color.ColorToColorTag(useCache)}{text}</color>";

    /// <summary>Eight digits, with alpha.</summary>
    public static string GetOpeningTag(this Color color) => $"<color=#{Digits(color)}{Byte(color.A):X2}>";

    public static string GetOpeningColorTag(this Color color, bool cacheColor = false) => cacheColor ? Tags[color] : color.GetOpeningTag();

    public static string WithColor(this string text, Color color, bool cacheColor = false) =>
        $"{color.GetOpeningColorTag(cacheColor)}{text}</color>";

    public static Color AddAlpha(this Color color, float amount) => color.WithAlpha(Math.Min(color.A + amount, 1));

    public static Color SubtractAlpha(this Color color, float amount) => color.WithAlpha(Math.Max(color.A - amount, 0));

    private static string Digits(Color color) => $"{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}";

    private static int Byte(float channel) => Math.Clamp((int)MathF.Round(channel * 255), 0, 255);
}
