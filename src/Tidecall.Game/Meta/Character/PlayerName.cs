using System.Globalization;
using System.Text;

namespace Tidecall.Game.Meta;

/// <summary>Names that other players chose, as far as a server let them.</summary>
public static class PlayerName
{
    /// <summary>Several times what the game's own form allows.</summary>
    public const int MaxLetters = 50;

    /// <summary>On one line and not too long: without what breaks, hides or turns round the text about it.</summary>
    public static string Read(string? name)
    {
        name ??= "";
        var read = string.Concat(name.EnumerateRunes().Where(IsShown).Take(MaxLetters));
        if (read != name)
            PlatformLog.Warning($"A name of {name.Length} letters is shown as '{read}'.");
        return read;
    }

    private static bool IsShown(Rune letter) => Rune.GetUnicodeCategory(letter) is not
        (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}
