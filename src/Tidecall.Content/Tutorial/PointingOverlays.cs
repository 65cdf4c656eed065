/*
 * Builds the templates of three tutorial overlays, and a tapping hand that the third can play on
 * an element. Each builder makes a screen, adds a canvas component that holds references to the
 * parts it will move or show, and returns the root, to which Build attaches the overlay component
 * before publishing it. The highlight and the tap animation share the Hand helper, whose nested
 * parts let code place the hand while a clip moves it.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Tutorial.HighlightCanvas;

namespace Tidecall.Content.Tutorial;

/// <summary>The three ways to point at an element: a hole in the dark, a bounce, and an animation.</summary>
public sealed class PointingOverlays : IContentModule
{
    /// <summary>
    /// Names both the template's root and its clip.
    /// </summary>
    public const string TapAnimation = "Tap";

    // The ring's picture is 400 wide, and the hole's edge is its circle of 162.
    private const float RingOverhang = (200 / 162f - 1) / 2;

    /// <summary>
    /// Shared by the four sides around the hole and the corner pictures that shape it, so that no
    /// seam shows between them.
    /// </summary>
    private static readonly Color Darkness = Color.Black.WithAlpha(0.83f);

    public void Build(ContentWriter content)
    {
        Publish(SMItem.SMOverlay.HighlightOverlay, Highlight().Add(new HighlightOverlay()), takesTaps: true);
        Publish(SMItem.SMOverlay.EmphasizeElementOverlay, Emphasis().Add(new EmphasizeElementOverlay()), takesTaps: true);
        Publish(SMItem.SMOverlay.AnimateOnElementOverlay, Animation().Add(new AnimateOnElementOverlay()), takesTaps: false);
        // The tap template travels in the settings and not in the overlay, whose container starts
        // empty.
        content.Settings(new AnimateOnElementSettings { Templates = [Tap()] });

        // No transition is set, as the highlight has a fader of its own that starts at alpha 0.
        void Publish(SMOverlayItemName name, SMUIOverlay template, bool takesTaps) =>
            content.Overlay(name, template, OverlayLayer.Tutorial, takesTaps, transition: TransitionType.None);
    }

    private static UiRect Highlight()
    {
        var screen = Screen("Highlight");
        var stage = screen.Area("Stage").Hidden();
        // These sides only darken. Taps are caught by a second, transparent frame, the Blockers
        // below, so the two can be laid out separately. Neither has a piece for the middle.
        var darkness = Frame(stage, Darkness, takesTaps: false);
        var center = stage.Area("Center");

        var circle = Corners(center, "highlight-circle");
        // The ring is anchored in proportion to the hole, from about -0.117 to 1.117, so its edge
        // stays on the hole's edge at any size: a hole 324 wide gets a ring 400 wide.
        var ring = circle.Picture("highlight-ring");
        (ring.KeepsAspect, ring.UiRect.AnchorMin, ring.UiRect.AnchorMax) = (false, new(-RingOverhang), new(1 + RingOverhang));
        var square = Corners(center, "highlight-square");
        // The negative inset lets the frame reach 32 beyond the hole on each side, whatever the
        // hole's size.
        square.Picture("highlight-frame").UiRect.Inset(-32);

        var hand = Hand(stage);
        // The first and last keys are both -24, so the loop has no jump. The finger touches at 0.3
        // seconds.
        hand.AddAnimation(new ClipBuilder("Point").Looping().Slide("Reach", (0, 0, -24), (0.3f, 0, 0), (0.6f, 0, -24)));
        screen.Add(new HighlightCanvas
        {
            Stage = stage,
            Fader = stage.Add(new UiGroup { Alpha = 0 }),
            Darkness = darkness,
            Center = center,
            CenterShapes = { [HighlightingCenterType.Circle] = circle, [HighlightingCenterType.RoundedSquare] = square },
            Hand = hand,
            Blockers = Frame(stage, Color.Clear, takesTaps: true),
            Margin = 24,
            AnimationSize = 12,
        });
        return screen;
    }

    /// <summary>
    /// Works like the highlight but without a hole frame for the dark: one tint covers the stage,
    /// and the echo lies above it.
    /// </summary>
    private static UiRect Emphasis()
    {
        var screen = Screen("Emphasis");
        var stage = screen.Area("Stage").Hidden();
        screen.Add(new EmphasizeElementCanvas
        {
            Stage = stage,
            Black = stage.Tint(Palette.TutorialDarkness),
            Echo = stage.Area("Echo").Add(new UiEcho()),
            Blockers = Frame(stage, Color.Clear, takesTaps: true),
        });
        return screen;
    }

    /// <summary>
    /// Has no blockers and is published without taking taps, so the player can use the screen
    /// beneath while it plays.
    /// </summary>
    private static UiRect Animation()
    {
        var screen = Screen("Animation on element");
        screen.Add(new AnimateOnElementCanvas { Black = screen.Tint(Color.Black.WithAlpha(0.5f)), Container = screen.Area("Container") });
        return screen;
    }

    /// <summary>The hand taps twice, and a ring spreads from its finger.</summary>
    private static AnimatedView Tap()
    {
        var root = Piece(TapAnimation, 0, 0);
        // The clip's empty path means the root itself, whose alpha it animates through this group.
        root.Add(new UiGroup());
        root.Picture("highlight-ring", Around(0, 0, 300)).Named("Ripple");
        // The pivot is the finger tip, so the turn leaves the tip where it is, and the slide of
        // Reach inside it follows the turned finger.
        Hand(root).LocalRotation = Roll(-150);
        // The finger lands at 0.35 and 0.95 seconds, where Reach is at 0, and the ripple restarts
        // at scale 0.3 at the same moments. The keys a hundredth of a second earlier, at 0.34 and
        // 0.94, turn each restart into a jump and not a slow shrinking. When moving a touch, move
        // the keys of all three tracks together.
        var clip = new ClipBuilder(TapAnimation)
            .Value<UiGroup>("", group => group.Alpha, (0, 0), (0.15f, 1), (1.45f, 1), (1.6f, 0))
            .Slide("Reach", (0, 0, -70), (0.35f, 0, 0), (0.65f, 0, -48), (0.95f, 0, 0), (1.6f, 0, -70))
            .Eased(Ease.Linear)
            .Scale("Ripple", (0, 0), (0.34f, 0), (0.35f, 0.3f), (0.94f, 1), (0.95f, 0.3f), (1.55f, 1))
            .Alpha<Image>("Ripple", image => image.Color, (0, 1), (0.6f, 1), (0.94f, 0), (0.95f, 1), (1.2f, 1), (1.55f, 0));
        return root.Add(new AnimatedView { TimelineDirector = root.AddTimeline(clip) });
    }

    /// <summary>Turned and placed so that the finger tip is at the pivot and points up.</summary>
    private static UiRect Hand(UiRect parent)
    {
        var picture = Piece("Picture", 372, 409).Faced("hand-pointer");
        (picture.Pivot, picture.LocalRotation) = (new Vector2(0.2f, 0.87f), Roll(-36));
        // Three levels keep three movements apart: Hand is placed or turned from outside, Reach is
        // slid by clips, and Picture keeps the fixed turn that sets the finger upright. The clips
        // find Reach by its name.
        var hand = new UiRect("Hand") { new UiRect("Reach") { picture } };
        parent.Add(hand);
        return hand;
    }

    private static Quaternion Roll(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));

    private static UiRect Corners(UiRect center, string sprite)
    {
        // Both shapes start hidden, and the canvas gets them keyed by HighlightingCenterType.
        // Aspect isn't kept, so the picture fills the hole's whole rectangle.
        var corners = center.Picture(sprite).Hidden();
        (corners.Color, corners.KeepsAspect) = (Darkness, false);
        return corners.UiRect;
    }

    private static HoleFrame Frame(UiRect stage, Color color, bool takesTaps)
    {
        return new HoleFrame { Left = Side("Left"), Right = Side("Right"), Down = Side("Down"), Up = Side("Up") };

        Image Side(string name) => stage.Area(name).Add(new Image { Color = color, TakesTaps = takesTaps });
    }
}
