using System.IO.Enumeration;

namespace Tidecall.Content;

/// <summary>How each picture is sliced, stored and how finely it is drawn. In every table the first matching pattern holds.</summary>
internal static class ArtRules
{
    /// <summary>Only a wide window shows them, and on a screen of usual size none is much higher than a thousand pixels.</summary>
    public const float PixelsPerUnitOfSides = 0.5f;

    private const float LargestInAtlas = 256 * 256;

    private static readonly (string Pattern, Vector4 Border)[] Borders =
    [
        ("panel-hud", Nine(32)), ("panel-*", Nine(88)),
        ("card-frame", Nine(64)), ("card-*", Nine(40)),
        ("well-*", Nine(32)), ("field", Nine(32)), ("tooltip", Nine(32)),
        ("button-highlight", Nine(72)), ("button-small-*", Nine(34)), ("button-*", Nine(56)),
        ("plaque", Three(28)), ("capsule", Three(40)), ("label", Three(30)), ("*ribbon-*", Three(120)),
        ("bar-frame", Three(24)), ("bar-fill-*", Three(16)), ("bar-lag", Three(16)), ("bar-large", Three(40)),
        ("bar-mini", Three(12)), ("bar-mini-*", Three(8)),
        ("slider-track", Three(16)), ("slider-fill", Three(12)), ("scroll-*", new(0, 8, 0, 8)),
        ("highlight-square", Nine(56)), ("highlight-frame", Nine(88)),
        ("tab-*", new(44, 0, 44, 50)), ("menu-tab", new(60, 0, 60, 60)),
        ("map-course*", Three(30)),
    ];

    private static readonly string[] WithMargin = ["panel-sail", "panel-navy", "button-highlight"];

    /// <summary>Not the seas' maps: the popup of a new sea shows them too, and one upload of them takes longer than a frame.</summary>
    private static readonly string[] InBundles = ["item-*", "map-cloud-*", "map-course*", "map-mark-*", "map-pin", "skill-*"];

    /// <summary>Shown well above the size they are drawn at.</summary>
    private static readonly string[] Enlarged = ["icon-*", "gear-*", "emblem-*", "skill-*", "character-slot-*"];

    public static Vector4 Border(string name) => Array.Find(Borders, rule => Matches(rule.Pattern, name)).Border;

    public static float Margin(string name) => WithMargin.Contains(name) ? 24 : 0;

    public static bool TravelsInBundle(string name) => InBundles.Any(pattern => Matches(pattern, name));

    /// <summary>Null for a picture with a texture of its own.</summary>
    public static string? Atlas(bool isKit, Vector2 size) => size.X * size.Y > LargestInAtlas ? null : isKit ? "kit" : "small-pictures";

    public static float PixelsPerUnit(string name, Vector2 size) =>
        Enlarged.Any(pattern => Matches(pattern, name)) ? 2 : size.X * size.Y < 500 * 500 ? 1.5f : 1;

    private static bool Matches(string pattern, string name) => FileSystemName.MatchesSimpleExpression(pattern, name);

    private static Vector4 Nine(float border) => new(border);

    private static Vector4 Three(float border) => new(border, 0, border, 0);
}
