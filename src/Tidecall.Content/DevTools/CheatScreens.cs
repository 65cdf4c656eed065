/*
 * Builds the cheat panel twice, once as a resource of its own and once inside the debug screen
 * that the debug controller holds. Panel puts together the frame, the hidden list of choices and
 * the templates for tabs, groups and entries; the containers it hands to CheatPanelCanvas start
 * empty. The template methods return a new piece on each call, so no two owners share one.
 */
using Tidecall.Content.UI;
using Tidecall.Game.DevTools;
using static Tidecall.Content.DevTools.ToolKit;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.DevTools;

/// <summary>The cheat panel and the debug screen that holds one. No scene of the game has them: copy them under a canvas.</summary>
public sealed class CheatScreens : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Resource(Folder + nameof(CheatPanelCanvas), Panel().Object);
        content.Resource(Folder + nameof(DebugController), Controller());
    }

    private static CheatPanelCanvas Panel()
    {
        var screen = Screen("Cheat panel");
        screen.Ground(Palette.NavyDeep);
        screen.Label(TextRole.Title.Left, At(40, 28, 600, 80).Left, "Cheats");
        var close = screen.ToolButton("Close", Tone.Coral, At(840, 24, 200, 88).Right);
        var tabs = screen.Row(At(40, 132, 1000, 84).Wide, equal: true);
        // The list's content, not the list, becomes the groups' container, so that added groups
        // scroll.
        var groups = screen.ScrollList(At(40, 240, 1000, 1640).Wide.Tall);
        return screen.Add(new CheatPanelCanvas
        {
            CloseButton = close,
            CategoriesContainer = tabs,
            GroupsContainer = groups.Content,
            SelectValueItemsCanvas = Choices(screen.Area("Choices")).Hidden(),
            CategoryTemplate = Choice(),
            GroupTemplate = Group(),
            EntryTemplate = Entry(),
        });
    }

    /// <summary>
    /// The dark ground takes taps, which keeps them from the cheats beneath while a value is being
    /// chosen.
    /// </summary>
    private static CheatPanelSelectValueCanvas Choices(UiRect root)
    {
        root.Ground(Palette.TutorialDarkness);
        // The panel spans 360 to 1560; the list fills 420 to 1360 and the cancel button 1392 to
        // 1488, so a taller list would run into the button.
        root.Panel(Centered(360, 840, 1200).Middle, Surface.Navy);
        return root.Add(new CheatPanelSelectValueCanvas
        {
            ItemsContainer = root.ScrollList(Centered(420, 720, 940).Middle, spacing: 10).Content,
            ItemTemplate = Choice(),
            CloseButton = root.ToolButton("Cancel", Tone.Sail, Centered(1392, 320, 96).Middle),
        });
    }

    /// <summary>
    /// Serves both as a category tab and as a line in the list of values.
    /// </summary>
    private static CheatPanelChoice Choice()
    {
        var line = Line("Choice", 240, 84);
        var button = line.ToolButton("", Tone.Blue, line.Box().Wide);
        // The bar is an object of its own, so the selection can be shown without touching the
        // button. It is centred in the width of 240: 24 + 192 + 24.
        var mark = line.Tint(Palette.Gold, At(24, 66, 192, 8).Wide);
        return line.Add(new CheatPanelChoice { Button = button, Label = button.Caption(), SelectedView = mark.Object });
    }

    private static CheatPanelGroup Group()
    {
        // The padding of 28 on either side leaves 944 of the width of 1000, which is the width of
        // an Entry.
        var block = Piece("Group", 1000, 200).Faced("card-sail").AsColumn(spacing: 8, new Padding(28, 24));
        return block.Add(new CheatPanelGroup
        {
            Label = block.Label(TextRole.SailHeading.Left, Size(0, 52)),
            Description = block.Label(TextRole.Note.Left, Size(0, 40)),
            ItemsContainer = block.Column(Size(0, 0), spacing: 8),
        });
    }

    /// <summary>
    /// One template for all kinds of cheat: the field, the information list, the toggle and both
    /// buttons are built into the same half of the row and handed to CheatPanelEntry separately.
    /// </summary>
    private static CheatPanelEntry Entry()
    {
        // Two halves of 464 with a gap of 16 make up the 944.
        var row = Line("Entry", 944, 96).AsRow(spacing: 16, equal: true);
        row.Require<StackLayout>().With(nameof(StackLayout.Stretches), true);
        var words = row.Column(Size(464, 96), spacing: 0, align: 0.5f);
        var controls = row.Area("Controls", Size(464, 96));
        var box = controls.Box();
        // Leaves 4 above and below, so a control is 88 high in a row of 96. The toggle is placed
        // by itself: 12 + 72 + 12 = 96.
        var control = box.Inset(0, 4).Wide.Middle;
        // The captions are empty here, so ToolButton names both objects "Button"; the caption
        // objects are passed on so that the entry can set their texts.
        var (button, select) = (controls.ToolButton("", Tone.Teal, control), controls.ToolButton("", Tone.Sail, control));
        var info = controls.ScrollList(box.Wide.Tall);
        return row.Add(new CheatPanelEntry
        {
            LayoutElement = row.Require<LayoutElement>(),
            Words = words,
            Label = words.Label(Plain, Size(0, 44)),
            Description = words.Label(TextRole.Note.Left with { Fit = TextFit.Shrink }, Size(0, 36)),
            Controls = controls.Add(new UiGroup()),
            ValueText = controls.Field(control),
            InfoTextContainer = info.Object,
            InfoText = info.Content.Label(TextRole.Body.TopLeft with { Fit = TextFit.Wrap }, Size(0, 0)),
            Toggle = controls.Toggle(At(box.EndX - 136, box.Y + 12, 136, 72).Right.Middle),
            SelectValueButton = select,
            SelectValueText = select.Caption(),
            Button = button,
            ButtonLabel = button.Caption(),
        });
    }

    private static UiRect Controller()
    {
        var root = Screen("Debug controller");
        var hint = root.Area("Hint");
        var strip = hint.Tint(Palette.Backdrop, At(0, 860, 216, 200).Left.Middle).UiRect;
        // The pivot moves to the middle of the left edge while the strip stays where it is, so
        // scaling or turning it keeps that edge in place.
        strip.SetPivotInPlace(new Vector2(0, 0.5f));
        var text = strip.Label(TextRole.Body.OnNavy, strip.Box(), "Swipe from\nthis edge\nto debug");
        var screen = Screen("Debug screen");
        // A second panel, apart from the one that Build stores, because this one becomes a child
        // of the debug screen.
        var cheats = Panel();
        screen.Add(cheats.Object);
        // The debug screen and the services object are not added under the root. The controller
        // only refers to them as templates, next to the empty areas "Screen" and "Services".
        root.Add(new DebugController
        {
            DebugHintShower = hint.Hidden().Add(new DebugHintShower { HintBackground = strip, HintText = text.UiRect }),
            DebugScreenContainer = root.Area("Screen"),
            DebugServicesHolder = root.Area("Services"),
            DebugScreenTemplate = screen.Add(new DebugScreen { Cheats = cheats }),
            DebugServicesTemplate = new SceneObject("Debug services").Add(new DebugServices()),
        });
        return root;
    }
}
