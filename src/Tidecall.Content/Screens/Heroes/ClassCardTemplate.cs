/*
 * Makes the carousel card on which a hero class is presented, with its picture, frame and ribbon
 * left to be filled for the class. Make lays out the card, calls Stage for the small 3D scene
 * shown through its window, and puts the parts into a ClassSelectionView. Stage builds the figures
 * as nested pivots, adds their clips and returns the image together with the stage that controls
 * them. ClassRibbon is public, so the same title ribbon can be used elsewhere.
 */
using Tidecall.Content.UI;
using Tidecall.Content.World;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The card of the creation page's carousel; its scenery and figures come with the class.</summary>
internal static class ClassCardTemplate
{
    /// <summary>
    /// The content is 1196 high and centred at 710, which leaves 112 free above and below it in the
    /// cell.
    /// </summary>
    public const float CellHeight = 1420;

    private const float Width = 844, Height = 1196;

    public static ClassSelectionView Make()
    {
        var cell = Piece("Class card", ScreenWidth, CellHeight);
        var content = cell.Area("Content", Around(540, CellHeight / 2, Width, Height).Middle);
        var box = content.Box();
        var window = content.Area("Window").Inset(12);
        window.Add(new RectMask { CornerRadius = 46 });
        // The picture is 1440 high and as wide as the screen, larger than the card, and the
        // window's mask cuts it to the rounded shape. Frame and ribbon go into Trim, outside the
        // window, so they are not clipped.
        var (picture, stage) = Stage(window, Around(box.MiddleX, box.MiddleY, ScreenWidth, 1440).Middle);

        var trim = content.Area("Trim");
        trim.Picture("card-frame");
        var (title, emblem) = trim.ClassRibbon(Centered(box.EndY - 58, 672, 136));
        return cell.Add(new ClassSelectionView
        {
            Content = content,
            CardBackgroundContainer = window,
            CharactersRawImage = picture,
            Stage = stage,
            Trim = trim.Add(new UiGroup()),
            ClassTypeText = title,
            ClassIcon = emblem,
            RescaleFactor = 0.135f,
            EaseCardCurve = Curve.EaseInOut(),
            FtueDuration = 0.55f,
            FtueSideCardDelay = 0.4f,
            FtueCharacterDelay = 0.3f,
            FtueCharacterDuration = 0.45f,
        });
    }

    /// <summary>A coral ribbon with a class's emblem before its title.</summary>
    public static (Label Title, Image Emblem) ClassRibbon(this UiRect parent, Place place, float emblemSize = 84)
    {
        var ribbon = parent.Area("Ribbon", place).Faced("ribbon-coral");
        var row = ribbon.Area("Line").Inset(new Padding(76, 0, 76, 26)).AsRow(spacing: 10);
        // The emblem is added to the row before the label and so stands in front of the title,
        // although the tuple names the title first.
        var emblem = row.Picture(null, Size(emblemSize));
        return (row.Label(TextRole.Title.Sized(52)), emblem);
    }

    private static (RawImage, ClassCardStage) Stage(UiRect window, Place place)
    {
        // The nesting gives each movement its own level: Spin turns and lifts everything, Near and
        // Far set the depths, and the pivots turn hero and ride. Merging two levels would let one
        // movement overwrite another.
        var (front, back) = (new SceneObject("Front hero"), new SceneObject("Back hero"));
        var wash = HeroParts.Wash(Color.White);
        var ride = new SceneObject("Ride") { wash.Object };
        var (heroPivot, ridePivot) = (new SceneObject("Hero pivot") { front, back }, new SceneObject("Ride pivot") { ride });
        var (near, far) = (new SceneObject("Near") { heroPivot }, new SceneObject("Far") { ridePivot });
        var spin = new SceneObject("Spin") { near, far };
        var root = new SceneObject("Figures") { spin };

        // The looping clips end where they began, at zero, so the repeat does not jump. They find
        // their targets by name, so renaming "Ride pivot" or "Spin" above means changing the clip
        // as well.
        var sway = new ClipBuilder("Card").Move("Ride pivot", (0, 0, 0, 0), (1.6f, 0, 0.07f, 0), (3.2f, 0, 0, 0)).Looping();
        var swell = new ClipBuilder("Fullscreen").Move("Spin", (0, 0, 0, 0), (1.4f, 0, 0.06f, 0), (2.8f, 0, 0, 0)).Looping();
        // Minus 720 degrees is two full turns, so the figures end up facing as they did before.
        // The empty path is Spin itself, on which the timeline is placed below.
        var swap = new ClipBuilder("Swap").Eased(Ease.InOutCubic).Turn("", (0, 0, 0, 0), (0.7f, 0, -720, 0));
        var idle = root.AddAnimator(new ControllerBuilder("Class card").Triggered(sway, fade: 0.3f).Triggered(swell, fade: 0.3f));

        // The showcase has to come before the stage, which needs its camera. The ground lies 320
        // below the middle of the place, at 710 + 320 = 1030.
        var showcase = window.Showcase(place, new Shot(205, place.MiddleY + 320, Pitch: 14), [root], [RenderSetups.CardSpin()]);
        return (showcase.Object.Require<RawImage>(), root.Add(new ClassCardStage
        {
            Camera = showcase.Camera,
            FrontDepth = near,
            BackDepth = far,
            InitialContentPosition = -0.6f,
            EaseFrontCurve = Curve.EaseInOut(),
            CharacterRotationContainers = [heroPivot, ridePivot],
            FrontCharacterContainer = front,
            BackCharacterContainer = back,
            RideContainer = ride,
            BackFullscreenPosition = new Vector3(1.6f, 1, -6),
            FogSprite = wash,
            IdleAnimator = idle,
            GenderSwapDirector = spin.AddTimeline(swap),
        }));
    }
}
