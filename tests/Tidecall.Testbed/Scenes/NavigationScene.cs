/*
 * Builds a tiny set of screens in code and moves through it by real taps, checking which item is
 * in front. SetStage wires a container, the stage and the screen manager, then registers two pages
 * and a popup made by Sheet and Link. The links carry auto buttons that tell the screen manager
 * where to go, so the scene itself calls it just for the first page. Names tie it together: a
 * link's target must match a registered page or popup, and Tap finds a link by its text.
 */
using Tidecall.Game.App;
using Tidecall.Game.Attic;
using Tidecall.Game.Navigation;

namespace Tidecall.Testbed;

/// <summary>Plain pages and a popup on the game's own stage, for judging the transitions.</summary>
public sealed class NavigationScene : TestScene
{
    protected override void Play()
    {
        var screens = SetStage();
        // The first page comes without a transition, and a frame passes before anything is tapped.
        screens.GoToState("Harbour", TransitionType.None);
        Host.Frames();

        Step("slide to the next page");
        Tap("To the reef", "page");
        Step("open a popup over it");
        Tap("Look closer", "popup");
        Check("the popup is in front", screens.IsForegroundItem("Catch"));

        Step("close it with a tap beside it");
        // A point near the corner, beside the 860 by 700 panel, so the tap lands outside the popup
        // and not on its Close link.
        Host.Tap(new Vector2(20, 20));
        Host.Run(0.5f);
        Picture("closed");

        Step("fade back under a picture of the reef");
        Tap("Fade back", "fade");
        Check("the harbour is in front", screens.IsForegroundItem("Harbour"));
    }

    /// <summary>
    /// Taps the one object with this name; Single throws if there is none or more than one, so link
    /// texts must be unique among the scene's objects. The picture comes three frames after the
    /// tap, while the transition is under way, and the run after it lets the transition finish
    /// before the next step.
    /// </summary>
    private void Tap(string button, string picture)
    {
        Host.Tap(Scenes.Objects().Single(item => item.Name == button));
        Host.Frames(3);
        Picture(picture);
        Host.Run(0.5f);
    }

    /// <summary>
    /// Makes the manager in order: the services first, because the stage is injected from them and
    /// the manager resolves its blocker there, then the pages and the popup, which must be
    /// registered before the first GoToState.
    /// </summary>
    private ScreenManager SetStage()
    {
        var services = new Container(null, builder =>
        {
            builder.Register<CompositeBlocker>();
            builder.RegisterInstance<IMessageHub>(new MessageHub());
        });
        Host.Add(services.ReturnInject(ScreenStage.Create()));
        var screens = ScreenManagerSetup.Create(() => services, services.Resolve<CompositeBlocker>())!;
        var content = new ContentWriter();
        screens.AddStatesData(
        [
            content.Page("Harbour", Sheet(
                0x2F78B8,
                Link("To the reef", 0, AutoButtonAction.GoToState, "Reef")).Stretch().Add(new SMPage())),
            content.Page("Reef", Sheet(
                0x1FA88C,
                Link("Look closer", 520, AutoButtonAction.ShowPopup, "Catch"),
                Link("Slide back", 320, AutoButtonAction.GoBack),
                Link("Fade back", -520, AutoButtonAction.GoBack, transition: Transition.MainByTexture)).Stretch().Add(new SMPage())),
        ]);

        var panel = Sheet(0xFFF1D2, Link("Close", 0, AutoButtonAction.HidePopup, "Catch"));
        // The pages are stretched, but the panel gets a fixed size, which leaves room beside it
        // for the closing tap.
        panel.SizeDelta = new Vector2(860, 700);
        screens.AddPopupsData([content.Popup("Catch", panel.Add(new SMPopup()))]);
        return screens;
    }

    /// <summary>
    /// A coloured background that takes taps itself, with the links as children.
    /// </summary>
    private static UiRect Sheet(uint color, params UiRect[] links) =>
        new() { new Image { Color = Color.Hex(color), TakesTaps = true }, links };

    /// <summary>
    /// Makes a button that acts through the screen manager. The text doubles as the object's name,
    /// by which Tap finds it. The transition is always custom and chosen by name, so a caller
    /// changes it by passing another name; y is the link's offset within its sheet.
    /// </summary>
    private static UiRect Link(string text, float y, AutoButtonAction action, string target = "", string transition = Transition.Standard)
    {
        var link = new UiRect(text)
        {
            new Image { Color = Color.Hex(0x123A5E), TakesTaps = true },
            new Button(),
            new ScreenManagerAutoButton
            {
                Action = action,
                TargetName = target,
                Transition = TransitionType.Custom,
                CustomTransitionName = transition,
            },
            new UiRect { new Label { Text = text, Font = Fonts.ExtraBold, FontSize = 56 } }.Stretch(),
        };
        (link.SizeDelta, link.AnchoredPosition) = (new Vector2(560, 140), new Vector2(0, y));
        return link;
    }
}
