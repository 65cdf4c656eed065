/*
 * Builds the developers' page for asset bundles and stores it as a resource. Build lays a bar of
 * buttons above a scrolling list and hands the widgets to AssetBundleDebugPage, with one Row as
 * the template for a bundle. Row adds two state panels, small counters and a block of hidden
 * controls, and passes on the colours by state. Places are measured from the corner of the whole
 * screen or row, not from the direct parent, so nested parts repeat the offset of what they lie
 * in.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Bundles;
using Tidecall.Game.DevTools;
using static Tidecall.Content.DevTools.ToolKit;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.DevTools;

public sealed class BundleDebugScreen : IContentModule
{
    /// <summary>
    /// Shared by the priority, storing and loading tables in Row, so that one colour has a similar
    /// meaning in all three; changing one here changes them together.
    /// </summary>
    private static readonly Color Idle = Palette.Inactive, Busy = Palette.Gold, Done = Palette.Uncommon, Leaving = Palette.Coral;

    private static TextRole Small => TextRole.CardTitle.Sized(23);

    public void Build(ContentWriter content)
    {
        // The "Bundles" button is added to the screen and the rest to the panel, which starts
        // hidden. The button thus stays visible to open the panel.
        var screen = Screen("Bundle debug page");
        var panel = screen.Area("Panel");
        var background = panel.Ground(Palette.Ink.WithAlpha(0.33f));
        // Two rows of buttons, from 24 to 112 and from 128 to 216, with a margin of 16 below them
        // give the height of 232. The list starts 16 further down, at 248.
        panel.Tint(Palette.NavyDeep, At(0, 0, 1080, 232).Wide);
        // Made ahead of the page because the page needs both the button and its caption.
        var pause = panel.ToolButton("Pause", Tone.Blue, At(24, 128, 246, 88));
        var list = panel.ScrollList(At(16, 248, 1048, 1656).Tall, spacing: 8);
        screen.Add(new AssetBundleDebugPage
        {
            ShowButton = screen.ToolButton("Bundles", Tone.Gold, At(24, 24, 200, 88)),
            PrevButton = panel.ToolButton("Previous", Tone.Sail, At(240, 24, 190, 88)),
            AssetBundleManagerTitleText = panel.Label(TextRole.Heading, At(440, 24, 416, 88)),
            NextButton = panel.ToolButton("Next", Tone.Sail, At(866, 24, 190, 88)),
            PauseButton = pause,
            PauseText = pause.Caption(),
            LowMemoryButton = panel.ToolButton("Low memory", Tone.Blue, At(286, 128, 246, 88)),
            UnloadButton = panel.ToolButton("Unload once", Tone.Blue, At(548, 128, 246, 88)),
            InteractableButton = panel.ToolButton("See through", Tone.Blue, At(810, 128, 246, 88)),
            ScrollerRoot = panel.Hidden(),
            BackgroundImage = background,
            Scroller = list,
            GridCanvasGroup = list.Object.Add(new UiGroup()),
            BundleItemTemplate = Row(),
        });
        // The resource is named after the type, so renaming the type also renames the resource.
        content.Resource(Folder + nameof(AssetBundleDebugPage), screen);
    }

    /// <summary>
    /// The columns are the priority from 0 to 56, the names from 68 to 456, the storing state from
    /// 464 to 740 and the loading state from 748 to 1024, the full width.
    /// </summary>
    private static UIAssetBundleStateDebug Row()
    {
        var row = Line("Bundle", 1024, 104);
        row.Tint(Palette.Sailcloth);
        var priority = row.Tint(Idle, At(0, 0, 56, 104));
        // The cache text at 476 and the counters at 760 and 812 are added to the row itself but
        // lie within these two panels, in the space that StatePanel leaves free at the lower left.
        var (storing, loading) = (StatePanel(row, 464), StatePanel(row, 748));

        // Laid out as a column, so the buttons and the two listings below follow each other in the
        // order in which they are added.
        var controls = row.Area("Controls", At(0, 0, 1024, 200)).AsColumn(spacing: 6, new Padding(24, 12));
        controls.Add(new Image { Color = Palette.Navy });
        var buttons = controls.Row(Size(0, 80), spacing: 16, align: 0);
        return row.Add(new UIAssetBundleStateDebug
        {
            PriorityPanelBackground = priority,
            PriorityGradeText = row.Label(Small, At(0, 12, 56, 40)),
            PriorityModifiedText = row.Label(Small, At(0, 52, 56, 40), "mod"),
            BundleNameText = row.Label(Plain.Sized(27), At(68, 8, 388, 44)),
            ManagedAndDependencyText = row.Label(Small.Left.In(Palette.SecondText), At(68, 56, 280, 36)),
            BundleVariantText = row.Label(Small.Right.Sized(18), At(348, 50, 108, 50)),
            Storing = storing,
            CacheCriteriaText = row.Label(Small.Left, At(476, 56, 100, 40)),
            Loading = loading,
            InRamByDefaultCheck = Counter(row, At(760, 58, 44, 36), "D").Background,
            RequestorCount = Counter(row, At(812, 58, 44, 36)),
            LoadingStateControlPanel = controls.Hidden(),
            PanelInRamByDefaultCheck = buttons.Tint(Idle, Size(44)),
            InRamByDefaultButton = buttons.ToolButton("In RAM by default", Tone.Blue, Size(340, 80)),
            AddFakeRequestorButton = buttons.ToolButton("Add a holder", Tone.Teal, Size(300, 80)),
            RequestorsListContent = Listing(controls, "Holders"),
            DependantBundlesListContent = Listing(controls, "Needed by"),
            UserTemplate = User(),
            PriorityColors = new() { [PriorityLayer.Low] = Idle, [PriorityLayer.Standard] = Palette.Rare, [PriorityLayer.High] = Busy },
            StoringStatesColors = new()
            {
                [StoringState.NotPresent] = Idle, [StoringState.Downloading] = Busy,
                [StoringState.InCache] = Done, [StoringState.Clearing] = Leaving,
            },
            LoadingStateToColors = new()
            {
                [LoadingState.NotLoaded] = Idle, [LoadingState.Loading] = Busy, [LoadingState.InRam] = Palette.Teal,
                [LoadingState.WaitForUnloading] = Palette.Seam, [LoadingState.Unloading] = Leaving,
            },
        });
    }

    /// <summary>
    /// The column starts with no height and no children; it is returned so that the row's component
    /// can fill it.
    /// </summary>
    private static UiRect Listing(UiRect controls, string title)
    {
        controls.Label(Light.In(Palette.Gold), Size(0, 44), title);
        return controls.Column(Size(0, 0), spacing: 4);
    }

    /// <summary>
    /// x is the panel's left edge within the row. With x = 464 the title starts at 476, and the two
    /// counters span 684 to 728, 12 short of the panel's right edge at 740.
    /// </summary>
    private static BundleStatePanel StatePanel(UiRect row, float x)
    {
        var ground = row.Ground(Idle, At(x, 0, 276, 104));
        // The children and the button go on the object of the background itself, so the coloured
        // area is also what is pressed.
        var panel = ground.UiRect;
        var errors = Counter(panel, At(x + 220, 10, 44, 36));
        // Counter paints its background Idle, so the error colour has to be set afterwards.
        errors.Background.Color = Palette.Worse;
        return panel.Add(new BundleStatePanel
        {
            Button = panel.Add(new Engine.Button()),
            Background = ground,
            TitleText = panel.Label(Plain.Sized(26), At(x + 12, 8, 204, 44)),
            VariantText = panel.Label(Small, At(x + 116, 56, 96, 40)),
            Errors = errors,
            Dependents = Counter(panel, At(x + 220, 58, 44, 36)),
        });
    }

    /// <summary>
    /// An ink rectangle with a smaller one on top, which leaves a rim 2 wide: a place of 44 by 36
    /// has a fill of 40 by 32. Both use the same coordinates, although the fill is a child of the
    /// rim.
    /// </summary>
    private static BundleCounter Counter(UiRect parent, Place place, string text = "")
    {
        var rim = parent.Tint(Palette.Ink, place).UiRect;
        return rim.Add(new BundleCounter { Background = rim.Tint(Idle, place.Inset(2)), Text = rim.Label(TextRole.Caption, place, text) });
    }

    private static BundleUserDebug User()
    {
        // 976 is the row's width of 1024 less the padding of 24 on either side of the controls
        // column.
        var line = Line("User", 976, 68);
        return line.Add(new BundleUserDebug
        {
            NameText = line.Label(Light.Sized(24), At(0, 0, 790, 68).Left),
            RemoveButton = line.ToolButton("Release", Tone.Coral, At(800, 0, 176, 68).Right),
        });
    }
}
