/*
 * Builds a still interface from sprites and labels, with fixed names and numbers in place of a
 * running game. Build returns the bare tree, so it can be used without the scene, and Play shows
 * that tree on a blue ground. The small helpers below take the middle of a piece, measured from
 * the top left of a 1080 by 1920 picture, and all of them end in At.
 */
namespace Tidecall.Testbed;

/// <summary>As many pictures and texts as the interface shows in a fight: the load that the bench draws.</summary>
public sealed class HudSampleScene : TestScene
{
    private static readonly Color Ink = Color.Hex(0x0A2038);

    public static UiRect Build()
    {
        var hud = new UiRect("Hud").Stretch();
        // The icon's middle is 100 to the left of the capsule's and the text's 30 to the right:
        // for the coins at 175 that is 75 and 205.
        foreach (var (x, icon, amount) in new[] { (175, "icon-coin", "48,250"), (466, "icon-pearl", "1,340") })
            hud.Add([Picture("capsule", x, 72, 250, 72), Picture(icon, x - 100, 72, 84), Text(amount, x + 30, 70, 34)]);
        hud.Add([Picture("porthole", 998, 80, 108), Picture("icon-settings", 998, 77, 64)]);
        // The buttons stand 176 apart, from 248 for Goals to 776 for Inventory. The name in lower
        // case is part of the sprite's name, so a new caption needs an icon to match.
        foreach (var (i, name) in new[] { "Goals", "Map", "Team", "Inventory" }.Index())
            hud.Add(Porthole("porthole", $"icon-{name.ToLowerInvariant()}", name, 998, 248 + 176 * i, 136));
        foreach (var (i, hero) in new[] { "shellguard", "stormcaller", "tidesinger" }.Index())
            hud.Add(Porthole("porthole-teal", $"emblem-{hero}", $"Lv {18 + i}", 86, 230 + 136 * i, 108));
        for (var i = 0; i < 7; i++)
        {
            // Four to a row, with every second one 50 lower: i = 5 gives x = 260 + 180 = 440 and y
            // = 640 + 300 + 50 = 990.
            var (x, y) = (260 + i % 4 * 180, 640 + i / 4 * 300 + i % 2 * 50);
            // The fill reaches from x - 58 to x + 22 in a frame from x - 62 to x + 62, so the bar
            // looks partly empty.
            hud.Add([Picture("bar-mini", x, y, 124, 24), Picture(i < 4 ? "bar-mini-enemy" : "bar-mini-health", x - 18, y, 80, 16)]);
            hud.Add(Text($"{392 + 25 * i}", x, y - 60, 54, outline: 6));
        }

        hud.Add([Picture("dot", 1045, 196, 48), Picture("panel-hud", 346, 1560, 628, 146)]);
        hud.Add(Porthole("porthole", "emblem-harpooner", "Lv 19", 106, 1552, 160));
        foreach (var (i, skill) in new[] { "sea-needle", "spring-tide", "long-leap", "encore" }.Index())
        {
            var picture = Picture($"skill-{skill}", 256 + 112 * i, 1556, 90);
            // Goes 0, 1, 0, 1, so the second and the fourth skill are grey.
            picture.Get<Image>()!.Grey = i % 2;
            hud.Add([picture, Picture("skill-ring", 256 + 112 * i, 1556, 110)]);
        }

        hud.Add(Porthole("porthole-teal", "icon-quick-battle", "Ready", 776, 1530, 172));
        hud.Add(Porthole("porthole-coral", "icon-boss", "Stage 14", 962, 1530, 172));
        var rail = Picture("menu-rail", 540, 1816, 1080, 208);
        // Replaces the sliced mode that Picture gives to its images.
        rail.Get<Image>()!.Mode = ImageMode.Tiled;
        hud.Add([rail, Picture("menu-tab", 540, 1795, 360, 250)]);
        foreach (var (i, tab) in new[] { "character", "explore", "shop" }.Index())
        {
            // The middles are 180, 540 and 900. The tab at 540 has the "menu-tab" picture behind
            // it, hence its larger icon.
            var x = 180 + 360 * i;
            hud.Add([Picture($"icon-{tab}", x, 1790, i == 1 ? 146 : 104), Text(tab.ToUpperInvariant(), x, 1876, 28)]);
        }

        return hud;
    }

    protected override void Play() => Show(Color.Hex(0x1590C8), Build());

    /// <summary>
    /// The height follows from the width as 144 to 136, in floats, so a width of 136 gives exactly
    /// 144. Icon and caption grow with the width too, but the caption's size stays 25.
    /// </summary>
    private static UiRect[] Porthole(string frame, string icon, string caption, float x, float y, float width) =>
        [Picture(frame, x, y, width, width * 144 / 136), Picture(icon, x, y - 4, width * 0.59f), Text(caption, x, y + width * 0.56f, 25)];

    private static UiRect Picture(string name, float x, float y, float width, float? height = null) =>
        At(x, y, new Vector2(width, height ?? width), new Image { Sprite = Art.Sprite(name), Mode = ImageMode.Sliced });

    private static UiRect Text(string text, float x, float y, float size, float outline = 3.5f) => At(x, y, new Vector2(300, 60), new Label
    {
        Text = text,
        Font = Fonts.ExtraBold,
        FontSize = size,
        Look = new TextLook { Outline = outline, OutlineColor = Ink, ShadowColor = Ink, ShadowOffset = new Vector2(0, -2) },
    });

    /// <summary>
    /// Moves the origin to the middle of the picture and turns y to grow upwards: (998, 80) becomes
    /// (458, 880).
    /// </summary>
    private static UiRect At(float x, float y, Vector2 size, Graphic graphic)
    {
        var rect = new UiRect { AnchoredPosition = new Vector2(x - 540, 960 - y), SizeDelta = size };
        rect.Add(graphic);
        return rect;
    }
}
