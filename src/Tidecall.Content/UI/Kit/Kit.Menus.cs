using Tidecall.Game.UI;

namespace Tidecall.Content.UI;

public static partial class Kit
{
    private const float TabHeight = 100, TabOverlap = 21, RailHeight = 208, OpenMenuTabHeight = 250;

    /// <summary>A tab that stands on the upper edge of a sheet. Add it after the sheet.</summary>
    public static TabParts Tab(this UiRect parent, string text, float x, float width, float sheetTop)
    {
        var place = At(x, sheetTop + TabOverlap - TabHeight, width, TabHeight);
        var root = parent.Area(text, place);
        var closed = root.Area("Closed");

        // A closed tab seems to go on behind the sheet.
        var back = closed.Picture("tab-off");
        (back.Fill, back.FillAmount) = (ImageFill.FromTop, 1 - TabOverlap / TabHeight);
        var textPlace = place.Inset(24, 20).Moved(0, 6);
        closed.Text(text, TextRole.CardTitle.OnNavy, textPlace);
        var open = root.Area("Open").Faced("tab-on").Hidden();
        open.Text(text, TextRole.CardTitle, textPlace);
        return new TabParts(root.Tappable(pressedScale: 1), open, closed);
    }

    /// <summary>Tabs of one width across a stretch of a sheet's upper edge, for a <see cref="MenuBar{TEnum}"/>.</summary>
    public static List<MenuElement<TEnum>> Tabs<TEnum>(
        this UiRect parent, float x, float width, float sheetTop, params (TEnum Key, string Text)[] tabs) where TEnum : struct, Enum
    {
        const float Gap = 8;
        var step = (width + Gap) / tabs.Length;
        return [.. tabs.Select((tab, index) =>
        {
            var (button, open, closed) = parent.Tab(tab.Text, x + index * step, step - Gap, sheetTop);
            return button.Object.Add(
                new MenuElement<TEnum> { ScreenType = tab.Key, Button = button, SelectedStateView = open, NotSelectedStateView = closed });
        })];
    }

    /// <summary>The rail of the bottom menu, through the whole window.</summary>
    public static UiRect MenuRail(this UiRect screen)
    {
        var rail = screen.Tiles("menu-rail", At(0, ScreenHeight - RailHeight, ScreenWidth, RailHeight).Wide.Bottom);
        rail.TakesTaps = true;
        return rail.UiRect;
    }

    /// <summary>One of so many tabs that share the rail. Its icon turns grey while its button is inactive.</summary>
    public static TabParts MenuTab(this UiRect rail, int index, string text, string icon, int count = 3)
    {
        var width = ScreenWidth / count;
        var place = At(index * width, ScreenHeight - RailHeight, width, RailHeight);
        var root = rail.Pressable(text, place);
        var middle = place.MiddleX;

        var closed = root.Area("Closed");
        var smallIcon = closed.Picture(icon, Around(middle, 1798, 104));
        closed.Text(text, TextRole.Hud.In(Color.Hex(0xCFE8F7)), Around(middle, 1873, width - 40, 44));

        var open = root.Area("Open", place with { Y = ScreenHeight - OpenMenuTabHeight, Height = Art.Sprite("menu-tab").Size.Y });
        open.Faced("menu-tab", takesTaps: true).Hidden();
        open.Picture(icon, Around(middle, 1764, 146));
        open.Text(text, TextRole.Hud.Sized(33), Around(middle, 1858, width - 50, 48));

        var button = Universal(root, (_, inactive) =>
            new ButtonLook { Content = closed, Icon = smallIcon, PressedScale = 0.92f, InactiveState = inactive });
        return new TabParts(button, open, closed);
    }

    /// <summary>Makes a tab an entry of a <see cref="SMMenuOverlay"/>.</summary>
    public static SMMenuElement Opens(this TabParts tab, string page) => tab.Button.Object.Add(new SMMenuElement
    {
        SmItem = new SmItemReference { Name = page }, Button = tab.Button, SelectedStateView = tab.Open, NotSelectedStateView = tab.Closed,
    });
}

public sealed record TabParts(UberUiComponent Button, UiRect Open, UiRect Closed);
