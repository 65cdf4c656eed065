/*
 * Builds the page on which skills are put in order and the popup that describes one. The page
 * shows the hero above a row of numbered places, each with a locked view, an unlocked view that
 * can be dragged, and an animator driven by the page's Shake and Zoom flags. The clips reach their
 * targets by the names given in SkillPlace, such as Zoom/Shake, Target and Glow, so names and
 * clips must change together. Both page and popup draw a skill's picture through Ringed.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The page on which skills are ordered, and the description of one.</summary>
public sealed class SkillScreens : IContentModule
{
    /// <summary>
    /// This sentence is also what FixedTexts turns into the key of the tooltip on a place's button.
    /// </summary>
    public const string WhyLocked = "No boss has taught you a skill for this place yet.";

    /// <summary>
    /// The row is sized for this number: four wells of 226 and three gaps of 14 take 946 of its
    /// 948.
    /// </summary>
    private const int Places = 4;
    private const float SettleSeconds = 0.1f;

    public void Build(ContentWriter content)
    {
        content.Page(SMItem.SMScreen.CharacterSkillsPage, Page());
        content.Popup(SMItem.SMPopup.SkillDescriptionPopup, Description());
    }

    private static CharacterSkillsPage Page()
    {
        var page = new PageFrame("Skills", "Skills", belowCurrencies: true);
        page.Root.Backdrop("harbour-background");
        var hero = CharacterScreen.HeroAfloat(page.Body.Area("Scene", At(0, 0, ScreenWidth, ScreenHeight).Middle), yaw: -30);
        var panel = page.Body.Panel(At(32, 1122, 1016, 526).Bottom);
        var row = panel.Row(At(66, 1216, 948, 358), spacing: 14);
        return page.Root.Add(new CharacterSkillsPage
        {
            BackButton = page.BackButton,
            InfoButton = page.InfoButton(),
            Presenter = hero,
            SkillsViews = [.. Enumerable.Range(1, Places).Select(number => SkillPlace(row.Well(Size(226, 358)), number))],
            DraggedSkillsContainer = page.Root.Area("Dragged"),
            SkillEquipSound = Tracks.Get("skill-equip"),
        });
    }

    /// <summary>
    /// Stacks one place from back to front. The ring sits 53 to 243 below the top edge; the name
    /// and the locked text both start 24 under it, since they belong to views that take turns.
    /// </summary>
    private static SkillItemView SkillPlace(UiRect root, int number)
    {
        var box = root.Box();
        var ring = Around(box.MiddleX, box.Y + 148, 190);
        // The gold card starts transparent and shows when the Zoomed state raises its alpha to 1.
        root.Card(surface: Surface.Gold).Named("Target").Require<Image>().Color = Color.White.WithAlpha(0);
        var locked = root.Picture("skill-locked", ring);
        locked.UiRect.Picture("icon-lock", ring.Inset(58));
        locked.UiRect.Text("Not learned yet", TextRole.Note.Top.Sized(26), At(box.X + 24, ring.EndY + 24, box.Width - 48, 76));

        // Two nested objects keep the motions apart: the outer one is scaled, the inner one
        // rolled. The locked view, the glow and the number stand outside them and keep still.
        var holder = root.Area("Zoom").Area("Shake");
        var look = holder.Area("Skill", box.Middle).Hidden();
        // A clear image over the whole place catches touches between the pictures too, for the
        // DragInputReader on the same object.
        look.Add(new Image { Color = Color.Clear, TakesTaps = true });
        // A negative inset enlarges: 50 on each side turns the ring's 190 into a shadow of 290.
        var shadow = look.Picture("glow", ring.Inset(-50).Moved(0, 36)).Hidden();
        shadow.Color = Palette.Ink.WithAlpha(0.7f);
        var icon = Ringed(look, ring).Hidden();
        var level = look.LevelTag(box.MiddleX, ring.EndY - 10);
        var name = look.Label(TextRole.CardTitle.Sized(28).Wrapping.Top, At(box.X + 8, ring.EndY + 24, box.Width - 16, 76));
        name.LineHeight = 1.15f;
        root.Picture("glow", ring.Inset(-90)).Named("Glow").Hidden();

        var order = root.Area("Number", Around(box.MiddleX, box.Y, 76));
        order.Ring();
        var button = root.Tappable(pressedScale: 1);
        button.Activity.InactivityTooltip = InformationTooltipData.ByLocalizationKey(
            FixedTexts.Key(WhyLocked), TooltipOrientation.Up);
        // The glow is shown for 0.45 seconds while its alpha falls from 1 to 0, so it has faded
        // out by the time it is hidden.
        var swap = new ClipBuilder("Swap").Show("Glow", 0, 0.45f).Alpha<Image>("Glow", glow => glow.Color, (0, 1), (0.45f, 0));
        // The properties are set from top to bottom, and some of them create objects. The vacant
        // ring is therefore added before the label, which keeps the number in front of it.
        return root.Add(new SkillItemView
        {
            Icon = icon,
            NameText = name,
            SkillLevelText = level,
            LockedView = locked.UiRect,
            UnlockedView = look,
            UnlockedViewContainer = holder,
            DragShadow = shadow.Object,
            DragInputReader = look.Add(new DragInputReader()),
            VacantRing = order.Ring("porthole-inactive").Object,
            OrderText = order.Label(TextRole.Number.Sized(32), initial: $"{number}"),
            Button = button,
            SwapVfx = root.Animated(swap),
            Animator = root.AddAnimator(Restlessness()),
        });
    }

    /// <summary>
    /// Shaking and size are on separate layers, so a place can be in both motions at once. Still
    /// holds the roll at 0, which gives the transition an upright pose to return to within 0.1
    /// seconds.
    /// </summary>
    private static ControllerBuilder Restlessness()
    {
        var shake = new ClipBuilder("Shaking").Smooth().Roll("Zoom/Shake", (0, 0), (0.07f, 2), (0.21f, -2), (0.28f, 0)).Looping();
        return new ControllerBuilder("Skill place").Bool(CharacterSkillsPage.Shake).Bool(CharacterSkillsPage.Zoom)
            .State(new ClipBuilder("Still").Roll("Zoom/Shake", (0, 0)))
            .State(shake)
            .Transition("Still", "Shaking", SettleSeconds, When.Set(CharacterSkillsPage.Shake))
            .Transition("Shaking", "Still", SettleSeconds, When.NotSet(CharacterSkillsPage.Shake))
            .Layer("Size")
            .State(Zoomed("Plain", scale: 1, gold: 0))
            .State(Zoomed("Zoomed", scale: 1.14f, gold: 1))
            .Transition("Plain", "Zoomed", SettleSeconds, When.Set(CharacterSkillsPage.Zoom))
            .Transition("Zoomed", "Plain", SettleSeconds, When.NotSet(CharacterSkillsPage.Zoom));

        // A clip with a single key holds a pose; the movement between the two sizes comes from the
        // transition.
        static ClipBuilder Zoomed(string name, float scale, float gold) =>
            new ClipBuilder(name).Scale("Zoom", (0, scale)).Alpha<Image>("Target", card => card.Color, (0, gold));
    }

    private static SkillDescriptionPopup Description()
    {
        var popup = new PopupFrame("Skill", top: 642, height: 396);
        popup.Behind.Picture("glow", Around(540, 462, 640));
        var picture = Ringed(popup.Behind, Around(540, 462, 280));
        var name = popup.Ribbon("", "ribbon-coral", width: 676);
        popup.CloseButton();
        return popup.Root.Add(new SkillDescriptionPopup
        {
            SkillImage = picture,
            SkillNameText = name,
            SkillLevelText = popup.Panel.Plaque(Centered(730, 204, 68)).Label(TextRole.SailHeading.OnNavy.Sized(32)),
            SkillDescriptionText = popup.Panel.Label(TextRole.Body.Sized(32), Centered(816, 820, 160)),
        });
    }

    /// <summary>
    /// Returns the picture, which has no sprite yet, and draws the ring over its rim. The inset is
    /// 12/136 of the ring's width on each side: a ring of 280 gives about 24.7, leaving a picture
    /// of about 230.6.
    /// </summary>
    private static Image Ringed(UiRect parent, Place ring)
    {
        var picture = parent.Picture(null, ring.Inset(ring.Width * 12 / 136));
        parent.Picture("skill-ring", ring);
        return picture;
    }
}
