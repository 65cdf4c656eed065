/*
 * Holds the interface's colours as shared read-only values, chosen by what they lie on: dark text
 * for sailcloth, light text for navy and the scene. TextRole takes its text, outline and shadow
 * colours from here. Its OnNavy recognises the secondary text by comparing values, so Text and
 * SecondText must stay different.
 */
namespace Tidecall.Content.UI;

public static class Palette
{
    public static readonly Color Ink = Color.Hex(0x0A2038);
    public static readonly Color Navy = Color.Hex(0x174470), NavyLight = Color.Hex(0x28679C), NavyDeep = Color.Hex(0x0E2D50);
    public static readonly Color Sailcloth = Color.Hex(0xFFF9EA), Seam = Color.Hex(0xCDA76C), CardEdge = Color.Hex(0xB98B4E);
    public static readonly Color Gold = Color.Hex(0xFFC63D), Teal = Color.Hex(0x27C4C0), Coral = Color.Hex(0xFF7460);
    public static readonly Color Blue = Color.Hex(0x2F78B8), Inactive = Color.Hex(0x9DADBA);

    /// <summary>On sailcloth.</summary>
    public static readonly Color Text = Color.Hex(0x17324F), SecondText = Color.Hex(0x75603F);

    /// <summary>On navy and on the scene.</summary>
    public static readonly Color LightText = Color.Hex(0xFFFBEF), SecondLightText = Color.Hex(0xA9D3EC);

    public static readonly Color Better = Color.Hex(0x23893F), Worse = Color.Hex(0xC8343F);
    public static readonly Color BetterOnNavy = Color.Hex(0x8BE86A), WorseOnNavy = Color.Hex(0xFF9180);
    /// <summary>
    /// TutorialDarkness is derived from Backdrop and has to stand after it, because static fields
    /// are initialised in the order in which they are written.
    /// </summary>
    public static readonly Color Backdrop = Color.Hex(0x061A30, 0.66f), TutorialDarkness = Backdrop.WithAlpha(0.83f);

    public static readonly Color Common = Color.Hex(0xA9BAC7), Uncommon = Color.Hex(0x58C95F), Rare = Color.Hex(0x3FA6F5);
    public static readonly Color Epic = Color.Hex(0xB46CF5), Legendary = Color.Hex(0xFFB726);
}
