using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.UI;

/// <summary>A popup's panel, and the things that stand on its edges. All of it stays in the middle of a larger window.</summary>
public sealed class PopupFrame
{
    private const float ButtonHeight = 128, RibbonHeight = 136, RibbonRise = 60, CloseSize = 92;

    public PopupFrame(string name, float top, float height, float width = 952, Surface surface = Surface.Sail)
    {
        Root = Screen(name);
        Body = Root.Area("Body", At(0, 0, ScreenWidth, ScreenHeight).Middle);
        Behind = Body.Area("Behind");
        Panel = Body.Panel(Centered(top, width, height), surface);
    }

    /// <summary>Fills the window. The popup's component goes here.</summary>
    public UiRect Root { get; }

    /// <summary>The design's whole screen; what is added here lies over the panel.</summary>
    public UiRect Body { get; }

    /// <summary>The same under the panel: for a picture that rises behind the ribbon.</summary>
    public UiRect Behind { get; }

    public UiRect Panel { get; }

    /// <summary>Makes the panel a column that is as high as what is added to it. Call it before adding anything.</summary>
    /// <param name="keep">The point that stays put, from 0 for the top to 1 for the bottom.</param>
    public PopupFrame Flowing(float top = 96, float bottom = 104, float spacing = 20, float sides = 56, float keep = 0.5f)
    {
        Panel.AsColumn(spacing, new Padding(sides, top, sides, bottom), stretch: false).FitHeight(keep);
        return this;
    }

    /// <param name="title">A fixed English text, or empty for one that the popup's code sets.</param>
    public Label Ribbon(string title, string sprite = "ribbon-teal", float width = 772) =>
        Panel.Ribbon(title, Centered(Panel.Box().Y - RibbonRise, width, RibbonHeight).Floating, sprite);

    /// <summary>The cross on the upper right corner. It closes the popup as the back key would, unless the popup's code wants it.</summary>
    public UberUiComponent CloseButton(bool closesByItself = true)
    {
        var box = Panel.Box();
        var button =
            Panel.Button(null, Tone.Coral, Around(box.EndX - 34, box.Y + 8, CloseSize).Right.Floating, "icon-close").Named("Close");
        return closesByItself ? button.Closing() : button;
    }

    /// <summary>A button half over the lower edge.</summary>
    public UberUiComponent MainButton(string text, Tone tone = Tone.Gold, string? icon = null, float width = 480) =>
        EdgeButton(text, tone, icon, ScreenWidth / 2, width);

    /// <summary>The left one of two buttons on the lower edge.</summary>
    public UberUiComponent LeftButton(string text, Tone tone = Tone.Sail, string? icon = null, float width = 384) =>
        EdgeButton(text, tone, icon, (ScreenWidth - width) / 2 - 16, width);

    public UberUiComponent RightButton(string text, Tone tone = Tone.Gold, string? icon = null, float width = 384) =>
        EdgeButton(text, tone, icon, (ScreenWidth + width) / 2 + 16, width);

    private UberUiComponent EdgeButton(string text, Tone tone, string? icon, float middle, float width) =>
        Panel.Button(text, tone, Around(middle, Panel.Box().EndY, width, ButtonHeight).Bottom.Floating, icon);
}
