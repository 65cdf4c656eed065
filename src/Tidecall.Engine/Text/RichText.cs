namespace Tidecall.Engine;

/// <summary>The tags that labels read: colours, line breaks and inline pictures. Anything else between angle brackets is text.</summary>
public static class RichText
{
    /// <summary>Takes no room and is never drawn.</summary>
    internal const char Invisible = '\u200B';

    internal enum TagKind { None, Color, ColorEnd, Break, Sprite }

    /// <summary>Makes a text that came from outside, such as a player's name, safe to insert into one with tags.</summary>
    public static string Literal(string text) => text.Replace("<", $"<{Invisible}");

    /// <summary>Reads the tag at the start of the text. A sprite's sheet is left aside: names are unique over all sheets.</summary>
    internal static TagKind ReadTag(ReadOnlySpan<char> text, out int length, out Color color, out ReadOnlySpan<char> spriteName)
    {
        const string ColorStart = "<color=#", NameStart = " name=\"";
        length = text.IndexOf('>') + 1;
        color = default;
        spriteName = default;
        var tag = text[..length];
        if (tag is "</color>")
            return TagKind.ColorEnd;
        if (tag is "<br>")
            return TagKind.Break;
        if (tag.StartsWith(ColorStart))
            return Color.TryParse(tag[ColorStart.Length..^1], out color) ? TagKind.Color : TagKind.None;

        var name = tag.IndexOf(NameStart) + NameStart.Length;
        if (!tag.StartsWith("<sprite") || name < NameStart.Length || !tag[name..].EndsWith("\">"))
            return TagKind.None;

        spriteName = tag[name..^2];
        return TagKind.Sprite;
    }
}
