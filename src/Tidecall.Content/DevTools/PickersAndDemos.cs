/*
 * Builds two configuration pickers, a demo of a virtual scrolling list and a test popup. The
 * pickers share one method and the same tile, and differ only in the component that receives the
 * grid.
 */
using Tidecall.Content.UI;
using Tidecall.Game.DevTools;
using Tidecall.Game.Navigation;
using static Tidecall.Content.DevTools.ToolKit;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.DevTools;

public sealed class PickersAndDemos : IContentModule
{
    public void Build(ContentWriter content)
    {
        Picker(content, grid => new ConnectionConfigurationGrid { Grid = grid, ItemTemplate = Tile(), MaxColumns = 2 });
        Picker(content, grid => new AssetBundleConfigurationGrid { Grid = grid, ItemTemplate = Tile(), MaxColumns = 2 });
        content.Resource(Folder + nameof(OptimizedScrollViewDemo), ScrollDemo());
        content.Popup(SMItem.SMPopup.ConversionTestPopup, TestPopup());
    }

    /// <summary>
    /// The caller makes the component because it needs the grid, which exists only once the screen
    /// is laid out. The type argument also names the resource, so ConnectionConfigurationGrid is
    /// stored under "DevTools/ConnectionConfigurationGrid".
    /// </summary>
    private static void Picker<T>(ContentWriter content, Func<GridLayout, T> make) where T : Component
    {
        var screen = Screen("Picker");
        screen.Ground(Palette.NavyDeep);
        // Two cells of 500 fit side by side in the width of 1032 and leave 32 for the gap, in
        // keeping with MaxColumns = 2.
        screen.Add(make(screen.Grid(Centered(80, 1032, 640), new Vector2(500, 600)).Require<GridLayout>()));
        content.Resource(Folder + typeof(T).Name, screen);
    }

    private static UrlSelector Tile()
    {
        var tile = Piece("Configuration", 500, 624);
        var background = tile.Ground(Palette.Navy);
        var view = tile.Area("Values", At(16, 84, 452, 524).Wide.Tall);
        // Clips the values that scroll out of the view; without it they would be drawn over the
        // tile's heading.
        view.Add(new RectMask());
        // Lies beside the view with the same top and height, so the scroll bar matches the visible
        // part of the list.
        var track = tile.Tint(Palette.Ink, At(476, 84, 10, 524).Right.Tall).UiRect;
        var list = view.Add(new FluidVerticalList { ScrollBarBg = track, ScrollBarContent = track.Tint(Palette.Gold).UiRect });

        // Template for one value. Its anchors lie on the top edge from left to right, and a
        // SizeDelta of 0 across makes it as wide as its parent, with a fixed height of 44.
        var row = Piece("Value", 452, 44);
        var text = row.Label(Light.Sized(24));
        // Values are shown as they are, so angle brackets in one are not read as formatting.
        text.ReadsTags = false;
        (row.AnchorMin, row.AnchorMax, row.SizeDelta) = (Vector2.UnitY, Vector2.One, new Vector2(0, 44));
        return tile.Add(new UrlSelector
        {
            Background = background,
            SelectedColor = Palette.NavyLight,
            UnselectedColor = Palette.Navy,
            UrlValue = tile.Label(TextRole.Heading.Left, At(16, 12, 400, 60).Wide),
            Selected = tile.Picture("check-on", At(428, 12, 60, 60).Right).Object,
            Viewer = tile.Add(
                new ObjectListViewer { VerticalList = list, StringEntryTemplate = row.Add(new StringEntry { MessageText = text }) }),
        });
    }

    private static UiRect ScrollDemo()
    {
        var screen = Screen("Scroll view demo");
        screen.Ground(Palette.NavyDeep);
        // As wide as the list below, 920, and outside the screen's tree, since the demo only uses
        // it as a template.
        var row = Line("Row", 920, 120).Faced("card-sail");
        screen.Add(new OptimizedScrollViewDemo
        {
            OptimizedScrollRect = screen.VirtualList(At(80, 80, 920, 1760).Tall),
            ViewTemplate = row.Add(new DemoView { IndexText = row.Label(TextRole.SailHeading) }),
        });
        return screen;
    }

    private static ConversionTestPopup TestPopup()
    {
        // The frame ends at 760 + 320 = 1080. The button starts at 1000 and is 112 high, so it
        // hangs over the lower edge by 32.
        var popup = new PopupFrame("Conversion test", top: 760, height: 320);
        popup.Panel.Label(TextRole.SailHeading, Centered(850, 800, 80), "A test popup");
        return popup.Root.Add(
            new ConversionTestPopup { CloseButton = popup.Root.ToolButton("Close", Tone.Gold, Centered(1000, 400, 112).Middle) });
    }
}
