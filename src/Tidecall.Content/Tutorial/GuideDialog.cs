/*
 * Builds the tutorial's dialog overlay: a dimmed layer that takes the taps, and above it three
 * alternative layouts with a guide figure, a title ribbon, a message and icons for going on. Build
 * makes the shared frame, calls Tall once and Low twice for the layouts, and registers the result
 * with its entry and exit animations. Tall and Low only place things; both hand their root to
 * Speech, which adds the text parts and returns the item that TutorialDialogOverlay receives.
 * Layouts, figures and icons all start hidden, so showing the right ones is left to the run time.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Tutorial;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Tutorial.TutorialDialogOverlay;

namespace Tidecall.Content.Tutorial;

/// <summary>Oriska and her speech panel. Only the layer behind them takes taps.</summary>
public sealed class GuideDialog : IContentModule
{
    /// <summary>
    /// Shared by the fade in and out, the wait before typing and the still start of the hop, so
    /// these stay in step when it changes.
    /// </summary>
    private const float FadeSeconds = 0.2f;

    /// <summary>
    /// One object serves all three layouts. At 55 letters per second, a message of 110 letters
    /// takes two seconds.
    /// </summary>
    private readonly TypewriterConfig typing = new() { Name = "Oriska", LettersPerSecond = 55 };

    public void Build(ContentWriter content)
    {
        var screen = Screen("Tutorial dialog");
        var body = screen.Area("Body");
        // The clips below animate the alpha of this group, so the backdrop and the panels fade as
        // one.
        body.Add(new UiGroup());
        var layer = body.Tint(Palette.Backdrop.WithAlpha(0.5f));
        // The backdrop and its button must catch the taps, since the panels above are meant to let
        // them through.
        layer.TakesTaps = true;
        layer.Object.Add(new Button());
        var panels = body.Area("Content");
        // Sits inside the faded body but moves by itself: the clips shift this area while the
        // backdrop stays in place. Its name must match the one in the clips.
        var slide = panels.Area("Slide");
        var overlay = screen.Add(new TutorialDialogOverlay
        {
            Overlay = layer.Object,
            Content = panels,
            Layouts = [Tall(slide), Low(slide, LayoutType.Top, down: 0), Low(slide, LayoutType.AlmostTop, down: 400)],
        });

        // Each slide step is a time followed by an x and y offset: the panels start 80 units off
        // at y -80 and arrive at 0 after 0.2 seconds.
        var entry = new ClipBuilder("Entry").Value<UiGroup>("Body", group => group.Alpha, (0, 0), (FadeSeconds, 1))
            .Eased(Ease.OutBack).Slide("Slide", (0, 0, -80), (FadeSeconds, 0, 0));
        // Leaves by only 40 units, half the way of the entry, in the same time.
        var exit = new ClipBuilder("Exit").Value<UiGroup>("Body", group => group.Alpha, (0, 1), (FadeSeconds, 0))
            .Slide("Slide", (0, 0, 0), (FadeSeconds, 0, -40));
        screen.AddAnimator(new ControllerBuilder("Tutorial dialog").State(entry).State(exit));
        content.Overlay(
            SMItem.SMOverlay.TutorialDialogOverlay, overlay, OverlayLayer.Tutorial, takesTaps: true, transition: TransitionType.Animator);
    }

    /// <summary>She stands behind the panel, at the foot of the screen.</summary>
    private TutorialDialogOverlayItem Tall(UiRect parent)
    {
        var root = parent.Area(nameof(LayoutType.BottomLeft), At(0, 0, ScreenWidth, ScreenHeight).Bottom).Hidden();
        // Made before the panel so that the panel is drawn over her. Her picture ends at 742 + 929
        // = 1671, the panel begins at 1500, so the lowest 171 units are behind it.
        var poses = Poses(root, At(-10, 742, 826, 929));
        root.Area("Panel", At(32, 1500, 1016, 360)).Faced("panel-sail");
        return Speech(root, LayoutType.BottomLeft, poses, At(52, 1446, 616, 136), At(92, 1587, 896, 200), 36, Around(982, 1802, 76));
    }

    /// <summary>She looks out of the panel, and leaves the screen free for what she points at.</summary>
    private TutorialDialogOverlayItem Low(UiRect parent, LayoutType type, float down)
    {
        // Both low layouts share these measures, and each y below adds the same offset. With down
        // 400 the panel runs from 552 to 878 instead of 152 to 478.
        var root = parent.Area(type.ToString(), At(0, 0, ScreenWidth, ScreenHeight)).Hidden();
        root.Area("Panel", At(32, 152 + down, 1016, 326)).Faced("panel-sail");
        var window = root.Area("Window", At(560, down, 520, 463));
        // Cuts the figure off at the window's edge. With down 0 her picture would reach 62 + 513 =
        // 575, but the window ends at 463, just above the panel's lower edge at 478.
        window.Add(new RectMask());
        var poses = Poses(window, At(590, 62 + down, 456, 513));
        return Speech(root, type, poses, At(52, 98 + down, 556, 136), At(92, 236 + down, 520, 160), 34, Around(586, 426 + down, 60));
    }

    /// <summary>
    /// Adds what the layouts have in common to a root that already holds figure and panel, so the
    /// texts and icons come later and lie on top. The three places use the same measures as the
    /// caller's panel, and must move with it.
    /// </summary>
    private TutorialDialogOverlayItem Speech(
        UiRect root, LayoutType type, Dictionary<CharacterType, SceneObject> poses, Place ribbon, Place text, float textSize, Place icon)
    {
        // Title and message start without their words; the typewriters attached to them write
        // these at run time.
        var title = root.Ribbon("", ribbon, "ribbon-coral");
        title.FontSize = 42;
        // The ribbon's image is on the parent of the title's text. If it took taps, a tap on the
        // ribbon would not reach the button on the layer behind.
        title.Object.Parent!.Require<Image>().TakesTaps = false;
        // Typing waits until the fade is over. The icon dictionary has no entry for None, so a
        // lookup must leave that value out; each other shape gets its own hidden icon in the same
        // place.
        return root.Add(new TutorialDialogOverlayItem
        {
            LayoutType = type,
            TitleTypewriter = title.Object.Add(new Typewriter()),
            MessageTypewriter = root.Label(TextRole.Body.TopLeft.Sized(textSize), text).Object.Add(new Typewriter()),
            TypewriterConfig = typing,
            TypeWriterDelay = FadeSeconds,
            ViewByCharacterType = poses,
            ContinuationIcons = Enum.GetValues<ContinuationIconType>()
                .Where(shape => shape != ContinuationIconType.None)
                .ToDictionary(shape => shape, shape => Icon(root, shape.ToString().ToLowerInvariant(), icon)),
        });
    }

    /// <summary>
    /// Makes one hidden picture for each CharacterType, all in the same place, so a lookup by any
    /// declared value finds one. A new value needs a picture of the matching name.
    /// </summary>
    private static Dictionary<CharacterType, SceneObject> Poses(UiRect parent, Place place)
    {
        // She stays still during the 0.2 second fade, is 12 units up at 0.275 seconds and back at
        // 0.35.
        AnimationClip hop = new ClipBuilder("Hop").Slide("", (0, 0, 0), (FadeSeconds, 0, 0), (0.275f, 0, 12), (0.35f, 0, 0));
        return Enum.GetValues<CharacterType>().ToDictionary(pose => pose, pose =>
        {
            // The picture's name comes from the enum name: a value called OriskaWave would give
            // "oriska-wave".
            var picture = parent.Picture(pose.ToString().Replace("Oriska", "oriska-").ToLowerInvariant(), place).Hidden().Object;
            picture.AddAnimation(hop);
            return picture;
        });
    }

    /// <summary>
    /// Lays a fill picture into a frame and lets a slider drive it from the bottom up. The slider
    /// is only a display, so the player can't drag it.
    /// </summary>
    private static Slider Icon(UiRect parent, string shape, Place place)
    {
        var frame = parent.Picture($"continue-{shape}-frame", place).Hidden().UiRect;
        var fill = frame.Picture($"continue-{shape}-fill");
        fill.Fill = ImageFill.FromBottom;
        return frame.Add(new Slider { Fill = fill, Interactable = false });
    }
}
