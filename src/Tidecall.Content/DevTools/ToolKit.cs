using Tidecall.Content.UI;
using Tidecall.Game.UI;

namespace Tidecall.Content.DevTools;

/// <summary>Parts for the developers' screens. Their texts are not translated, so they work in any scene.</summary>
internal static class ToolKit
{
    public const string Folder = "DevTools/";

    public static TextRole Plain => TextRole.CardTitle.Left;

    public static TextRole Light => Plain.OnNavy;

    public static PressReleaseButton ToolButton(this UiRect parent, string caption, Tone tone, Place place)
    {
        var button = parent.PlainButton("", tone, place, textSize: 30);
        (button.Caption().Text, button.Object.Name) = (caption, caption.Length > 0 ? caption : "Button");
        return button;
    }

    public static Image Ground(this UiRect parent, Color color, Place place = default)
    {
        var ground = parent.Tint(color, place);
        ground.TakesTaps = true;
        return ground;
    }

    /// <summary>A piece that a column gives its width and leaves its height.</summary>
    public static UiRect Line(string name, float width, float height)
    {
        var line = Kit.Piece(name, width, height);
        line.Add(new LayoutElement { PreferredHeight = height });
        return line;
    }
}
