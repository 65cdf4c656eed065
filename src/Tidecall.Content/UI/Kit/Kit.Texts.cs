using Tidecall.Game.Localization;

namespace Tidecall.Content.UI;

public static partial class Kit
{
    /// <summary>A text that never changes. Give it in English: it gets its key and is shown in the player's language.</summary>
    public static Label Text(this UiRect parent, string english, TextRole role, Place place = default)
    {
        var label = parent.Label(role, place, english);
        return english == "" ? label : label.Translated(FixedTexts.Key(english));
    }

    /// <summary>Makes a label show the text of a key of the translation document.</summary>
    public static Label Translated(this Label label, string key)
    {
        label.Object.Add(new LocalizationBindingTextUi { Data = new() { KeyName = key }, TextComponent = label });
        return label.Named(key);
    }

    /// <summary>A text that the screen's code sets.</summary>
    public static Label Label(this UiRect parent, TextRole role, Place place = default, string initial = "") =>
        parent.Area("Label", place).Add(role.ToLabel(initial));

    /// <summary>An icon and a number side by side, standing in their box as the role is aligned: a price, a power.</summary>
    public static IconLabel Amount(this UiRect parent, string icon, TextRole role, Place place = default, float iconSize = 0)
    {
        var row = parent.Row(place, spacing: 8, align: (int)role.Alignment % 3 / 2f).Named("Amount");
        return new IconLabel(row, row.Picture(icon, Size(iconSize > 0 ? iconSize : role.Size * 1.4f)), row.Label(role.Amount));
    }
}

public sealed record IconLabel(UiRect Root, Image Icon, Label Label);
