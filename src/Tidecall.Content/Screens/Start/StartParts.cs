using Tidecall.Content.UI;
using Tidecall.Game.Localization;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>What the screens on the way to the title have in common.</summary>
public static class StartParts
{
    /// <summary>The morning sea with the logo over the paper boat.</summary>
    public static void Seascape(this UiRect screen)
    {
        screen.Backdrop("start-background-empty");
        var aboveWater = screen.Area("Above the water", Centered(1000, 600, 356).Middle);
        aboveWater.Add(new RectMask());
        var boat = aboveWater.Picture("loading-boat", Around(540, 1204, 520, 376)).UiRect;
        screen.Picture("start-foam", Centered(1305, 600, 100).Middle);
        boat.AddAnimation(new ClipBuilder("Rock").Looping().Smooth().Roll("", (0, -2), (1.5f, 2), (3, -2)));
        var logo = screen.Picture("logo", Around(540, 480, 900, 720).Middle);
        logo.Object.AddAnimation(new ClipBuilder("Float").Looping().Smooth().Scale("", (0, 1), (2, 1.015f), (4, 1)));
    }

    /// <summary>A ring of pearls that turns by one pearl at a time.</summary>
    public static Image Throbber(this UiRect parent, Place place)
    {
        var ring = parent.Picture("throbber", place);
        var keys = Enumerable.Range(0, 8)
            .SelectMany(pearl => new[] { (pearl * 0.1f, pearl * -45f), (pearl * 0.1f + 0.099f, pearl * -45f) });
        ring.Object.AddAnimation(new ClipBuilder("Turn", 0.8f).Looping().Roll("", [.. keys]), ignoreTimeScale: true);
        return ring;
    }

    /// <summary>Gives a label a text that the program carries itself, for the time before the translations are loaded.</summary>
    public static Label Offline(this Label label, string key)
    {
        label.Object.Add(new OfflineLocalizationBinding { Key = key, Text = label });
        return label;
    }

    /// <summary>Fills its parent, is not seen, and stops taps.</summary>
    public static UiRect TapCatcher(this UiRect parent) =>
        parent.Area("Tap catcher").Add(new Image { Color = Color.Clear, TakesTaps = true }).UiRect;

    /// <summary>A canvas of the loader scene; it blocks nothing by itself.</summary>
    public static UiRect Layer(string name, int order) => Screen(name).Add(new Canvas { Order = order }).UiRect;
}
