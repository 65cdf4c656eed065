/*
 * Builds the page on which a player picks a hero class, opens its card to the full screen, and
 * names the hero. Build lays the parts down from back to front: background, carousel, failure
 * notice, opened card, its controls, and the intro comic on top. It then hands them to
 * CharacterCreationPage, which gets two animators that trade the carousel's Chrome for the full
 * screen's Controls. Their clips find these layers by name, so a renamed area needs its clips
 * changed too.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

public sealed class CreationScreen : IContentModule
{
    private const float CardMiddle = 750, Fade = 0.25f;

    public void Build(ContentWriter content)
    {
        var page = Screen("Hero creation");
        var background = Background(page);
        var carousel = page.Area("Carousel");
        var (gallery, select) = Gallery(carousel);
        var back = page.PlainButton(null, Tone.Blue, At(32, 28, 112, 108).Left, "icon-back").Named("Back");
        var failure = page.Area("Failure", Centered(640, 800, 640).Middle).Hidden();
        failure.Picture("spot-no-connection", Centered(640, 400, 320));
        failure.Text("The heroes are still ashore.", TextRole.Heading, Centered(990, 800, 60));
        var retry = failure.PlainButton("Try again", Tone.Gold, Centered(1100, 480, 128));

        // The container comes before the full-screen controls, so that an opened card lies beneath
        // them.
        var cardContainer = page.Area("Open card");
        var open = page.Area("Full screen");
        // Controls starts hidden and carries a UiGroup because the clips from Appear and Vanish
        // switch it on and animate that group's alpha.
        var controls = open.Area("Controls").Hidden();
        controls.Add(new UiGroup());
        // An invisible picture catches the drags that turn the hero. It goes in before the
        // buttons, which therefore lie above it and get their own taps.
        var drag = controls.Tint(Color.Clear).Named("Drag area");
        drag.TakesTaps = true;
        var (title, emblem) = controls.ClassRibbon(Centered(38, 660, 136));
        var hint = controls.Row(Centered(192, 400, 52), spacing: 12);
        hint.Picture("icon-turn", Size(52));
        hint.Text("Drag to turn", TextRole.Hud);
        var close = controls.PlainButton(null, Tone.Blue, At(32, 40, 128, 128).Left, "icon-back").Named("Close").ByBackKey();
        var info = controls.Button(null, Tone.Blue, At(920, 40, 128, 128).Right, "icon-info");
        ButtonGender[] genders = [GenderButton(controls, Gender.Male, 1076), GenderButton(controls, Gender.Female, 1256)];
        var attack = controls.Porthole("stat-attack", Around(972, 1240, 152).Bottom, "Attack", ring: "porthole-coral");
        var form = NameForm(controls);
        var (comic, skip) = IntroComic.Add(page);

        // Both animators answer the same triggers with opposite clips: FullScreenView fades Chrome
        // out and Controls in, and CarouselView does the reverse. IntroTransition has no clip for
        // Controls, which are hidden from the start.
        content.Page(SMItem.SMScreen.CharacterCreationPage, page.Add(new CharacterCreationPage
        {
            BackButton = back,
            GalleryView = gallery,
            FtueDirector = comic,
            SkipIntroButton = skip,
            FullScreenModeCardContainer = cardContainer,
            SelectButton = select,
            CloseFullScreenButton = close,
            CharacterAttackButton = attack.ButtonAlternative!,
            FullScreenInfoButton = info,
            NameForm = form,
            FullScreenClassNameText = title,
            FullScreenClassIcon = emblem,
            CarouselViewAnimator = carousel.AddAnimator(new ControllerBuilder("Carousel").State("Hidden")
                .Triggered(Appear("IntroTransition", "Chrome")).Triggered(Appear("CarouselView", "Chrome"))
                .Triggered(Vanish("FullScreenView", "Chrome"))),
            FullScreenViewAnimator = open.AddAnimator(new ControllerBuilder("Full screen").State("Hidden")
                .Triggered(Appear("FullScreenView", "Controls")).Triggered(Vanish("CarouselView", "Controls"))),
            GenderButtons = genders,
            CharacterRotationController = page.Add(new DraggableRotationController
            {
                DragRotationInput = drag.Object.Add(new DragInputReader()), SwipeToRotationRatio = 360 / ScreenWidth,
            }),
            CarouselViewBackground = background,
            LoadFailedView = failure,
            RetryButton = retry,
            CreationFailedKey = FixedTexts.Key("Your hero didn't make it aboard. Please try again."),
            TransitionDuration = 0.55f,
            TransitionEase = Ease.InOutCubic,
        }));
    }

    /// <summary>
    /// The clip's name is also the trigger that starts it, and the layer names a child that has a
    /// UiGroup. The layer is switched on at 0, as its alpha starts to climb to 1 over 0.25 seconds.
    /// </summary>
    private static ClipBuilder Appear(string trigger, string layer) =>
        new ClipBuilder(trigger).Switch(layer, (0, true)).Value<UiGroup>(layer, group => group.Alpha, (0, 0), (Fade, 1));

    /// <summary>
    /// The layer stays shown until the fade is over; switched off at once, it would disappear
    /// without one.
    /// </summary>
    private static ClipBuilder Vanish(string trigger, string layer) =>
        new ClipBuilder(trigger).Show(layer, 0, Fade).Value<UiGroup>(layer, group => group.Alpha, (0, 1), (Fade, 0));

    private static UiRect Background(UiRect page)
    {
        var background = page.Area("Background");
        var depths = Gradients.Upright((0, Color.Hex(0x1E6FA8)), (0.5f, Color.Hex(0x0F4478)), (1, Color.Hex(0x0A2C58)));
        // Taking taps here stops those that miss a control from reaching whatever lies behind the
        // page.
        background.Add(new Image { Sprite = depths, TakesTaps = true });
        background.Tiles("wave-lines", At(0, 1450, ScreenWidth, 400).Wide.Bottom).Alpha = 0.2f;
        return background;
    }

    /// <summary>
    /// The view gets the select button's UiGroup but not the button, which is returned beside it
    /// for the page.
    /// </summary>
    private static (ClassSelectionGalleryView, PressReleaseButton) Gallery(UiRect carousel)
    {
        var wiggle = Curve.Smooth((0, 0), (0.2f, 0.035f), (0.45f, -0.035f), (0.65f, 0));
        var list = carousel.Carousel(Around(540, CardMiddle, ScreenWidth, ClassCardTemplate.CellHeight).Wide.Middle, wiggle);
        // The list stays outside Chrome, so fading the texts, dots and button leaves the cards in
        // sight; they have a UiGroup of their own.
        var chrome = carousel.Area("Chrome").Hidden();
        chrome.Add(new UiGroup());
        chrome.Text("Choose your hero", TextRole.Title.Sized(60), Around(540, 84, 740, 90));
        var description = chrome.Label(TextRole.Body.OnNavy.Sized(32), Around(540, 1488, 800, 100).Middle);
        var dots = chrome.Row(Around(540, 1592, 600, 40).Middle, spacing: 16);
        var select = chrome.PlainButton("Select", Tone.Gold, Centered(1668, 496, 140).Middle);

        // The lit picture is a child over the unlit face, so DotTransform can change without
        // moving the dot in its row.
        var dot = Piece("Dot", 40, 40).Faced("page-dot-off");
        return (carousel.Add(new ClassSelectionGalleryView
        {
            OptimizedScrollRect = list,
            PaginationController = dots.Add(new GalleryPaginationController
            {
                DotsContainer = dots,
                DotTemplate = dot.Add(new GalleryPaginationDotController { DotTransform = dot.Picture("page-dot-on").UiRect }),
            }),
            ClassSelectionTemplate = ClassCardTemplate.Make(),
            ContentLayoutGroup = list.Content.Require<LayoutGroup>(),
            ClassDescriptionText = description,
            SelectButtonCanvasGroup = select.Object.Add(new UiGroup()),
            ViewportCanvasGroup = list.Object.Add(new UiGroup()),
            SideCardVisibilityPercentage = 0.06f,
        }), select);
    }

    private static ButtonGender GenderButton(UiRect parent, Gender gender, float middleY)
    {
        var root = parent.Area(gender.ToString(), Around(112, middleY, 152).Bottom);
        root.Add(new Image { Color = Color.Clear, TakesTaps = true });
        var face = root.Area("Face");
        var box = face.Box();
        // The inset of -56 widens the glow from 152 to 264; the portrait, added after it, covers
        // the middle and leaves a halo.
        var selected = face.Picture("glow", box.Inset(-56));
        selected.Color = Color.Hex(0xFFD23E);
        var portrait = face.Portrait(box);
        // The shade lies over the portrait but under the gender icon, which stays bright. Neither
        // shade nor glow is hidden here, so which one shows is up to ButtonGender.
        var shade = face.Area("Shade").Inset(4);
        shade.Add(new RectMask { CornerRadius = box.Width });
        shade.Tint(Palette.NavyDeep.WithAlpha(0.45f));
        face.Picture(gender == Gender.Male ? "icon-male" : "icon-female", Around(box.EndX - 24, box.EndY - 26, 64));
        return root.Add(new ButtonGender
        {
            Gender = gender, Button = root.Add(new ShrinkAnimatedButton()), Portrait = portrait,
            SelectedObject = selected.Object, NotSelectedObject = shade,
        });
    }

    private static HeroNameForm NameForm(UiRect parent)
    {
        var panel = parent.Panel(At(40, 1420, 1000, 460).Bottom);
        // Heading and error share this line. The error starts hidden, since showing both would
        // print one over the other.
        var line = Centered(1454, 880, 64);
        var heading = panel.Text("Name your hero", TextRole.SailHeading.Sized(40), line);
        // The field runs from 112 to 968 and keeps its last 90 units, from 878 on, clear of typed
        // text, because the right-aligned counter ends at 936 within them.
        var field = panel.Field(At(112, 1540, 856, 108), "Tap to type a name", spareRight: 90);
        return panel.Add(new HeroNameForm
        {
            Heading = heading.Object,
            ErrorMessage = panel.Label(TextRole.CardTitle.Sized(34).In(Palette.Worse), line).Hidden(),
            Field = field,
            Counter = panel.Label(TextRole.Note.Right.Sized(26), At(636, 1570, 300, 48)),
            UnknownLetterKey = FixedTexts.Key("Our sign painter can't write that letter."),
            LengthKey = FixedTexts.Key("{min} to {max} letters"),
            CreateButton = panel.PlainButton("Create", Tone.Gold, Centered(1680, 540, 140)),
        });
    }
}
