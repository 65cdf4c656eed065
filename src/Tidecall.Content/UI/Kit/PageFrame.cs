using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.UI;

/// <summary>What most pages have: a title between the back button and the information button, and a sheet above the menu.</summary>
public sealed class PageFrame
{
    /// <summary>Where sheets end, above the bottom menu.</summary>
    public const float SheetBottom = 1648;

    private const float ButtonSize = 108, Margin = 32;

    private readonly float titleMiddle;

    /// <param name="title">A fixed English text, or empty for one that the page's code sets.</param>
    /// <param name="backdrop">A picture behind it all; without one, the sea shows through.</param>
    /// <param name="belowCurrencies">The title line stands lower, to leave the top to the currency bar.</param>
    public PageFrame(string name, string title, string? backdrop = null, bool belowCurrencies = false)
    {
        titleMiddle = belowCurrencies ? 180 : 94;
        Root = Screen(name);
        if (backdrop != null)
            Root.Backdrop(backdrop);
        Body = Root.Area("Body", At(0, 0, ScreenWidth, ScreenHeight).Tall);
        Header = Root.Area("Header", At(0, 0, ScreenWidth, ScreenHeight));
        Title = Header.Text(title, TextRole.Title.Sized(60), Around(ScreenWidth / 2, titleMiddle + 4, 760, 90));
        BackButton = Header.PlainPorthole("icon-back", Around(Margin + ButtonSize / 2, titleMiddle, ButtonSize)).Named("Back");
    }

    /// <summary>Fills the window. The page's component goes here.</summary>
    public UiRect Root { get; }

    /// <summary>The middle 1080 of the window, at its full height.</summary>
    public UiRect Body { get; }

    /// <summary>Lies over the body.</summary>
    public UiRect Header { get; }

    public Label Title { get; }

    public PressReleaseButton BackButton { get; }

    /// <summary>The porthole at the right end of the title line.</summary>
    public UberUiComponent CornerButton(string icon) =>
        Header.Porthole(icon, Around(ScreenWidth - Margin - ButtonSize / 2, titleMiddle, ButtonSize));

    /// <summary>The corner button that opens the information popup; the page's code gives it its entry.</summary>
    public InfoButton InfoButton()
    {
        var button = CornerButton("icon-info");
        return button.Object.Add(new InfoButton { Button = button });
    }

    /// <summary>The big panel. It grows with a taller window, so pin what is in it with <c>.Tall</c> and <c>.Bottom</c>.</summary>
    public UiRect Sheet(float top, float bottom = SheetBottom, Surface surface = Surface.Sail) =>
        Body.Panel(At(Margin, top, ScreenWidth - 2 * Margin, bottom - top).Tall, surface).Named("Sheet");
}
