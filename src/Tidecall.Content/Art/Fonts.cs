namespace Tidecall.Content;

/// <summary>The game's typefaces. Each is the same asset at every call.</summary>
public static class Fonts
{
    /// <summary>What texts can show through sprite tags: by the picture's name.</summary>
    private static readonly string[] InlinePrefixes = ["icon-", "stat-"];

    private static readonly Lazy<Font>[] Faces =
    [
        Face("OpenSans-ExtraBold", letterSpacing: -0.01f),
        Face("OpenSans-Bold"),
        Face("OpenSans-SemiBold"),
        Face("OpenSans_Condensed-Bold"),
    ];

    /// <summary>Titles, buttons, numbers.</summary>
    public static Font ExtraBold => Faces[0].Value;

    /// <summary>Titles of cards.</summary>
    public static Font Bold => Faces[1].Value;

    /// <summary>Running text and notes.</summary>
    public static Font SemiBold => Faces[2].Value;

    /// <summary>Narrow places.</summary>
    public static Font CondensedBold => Faces[3].Value;

    private static Lazy<Font> Face(string name, float letterSpacing = 0) => new(() =>
    {
        string[] sources = ["Art/FontBaker.cs", "Art/DistanceField.cs", "Art/AtlasPacking.cs", "../Tidecall.Engine/Text/Font.cs"];
        var font = ContentCache.Get($"Fonts/{name} {letterSpacing}", () => FontBaker.Bake(name, letterSpacing), sources);
        font.InlineSprites.AddRange(Art.Names.Where(picture => InlinePrefixes.Any(picture.StartsWith)).Select(Art.Sprite));
        return ContentWriter.Share($"Fonts/{name}", font);
    });
}
