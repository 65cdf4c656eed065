/*
 * Builds the page on which a player chooses among their heroes. A live model stands before a
 * portal in the upper part; below it a sideways scroller holds the hero cards and, after them, the
 * panel for adding a hero. Build lays down the background first, then the portal, then the
 * scroller and buttons, and gives them to CharacterSelectionPage along with a card template to
 * fill the row from.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Game.World;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

public sealed class SelectionScreen : IContentModule
{
    private const float CardWidth = 240, CardHeight = 308, CardGap = 20;

    public void Build(ContentWriter content)
    {
        var page = Screen("Hero selection");
        Background(page);
        var portal = Portal(page);

        var parts = page.Scroller(At(0, 1250, ScreenWidth, 420).Wide.Bottom, Axis.Horizontal);
        parts.Content.AsRow(CardGap, new Padding(32, 0));
        // The minimum width lets the content span the screen even when a few cards of 240 would
        // not fill it.
        parts.Content.Add(new LayoutElement { MinWidth = ScreenWidth });
        // Heroes get a row of their own, so the page can fill it without disturbing the add panel,
        // which is made later and so stands after them.
        var heroes = parts.Content.Row(spacing: CardGap);
        content.Page(SMItem.SMScreen.CharacterSelectionPage, page.Add(new CharacterSelectionPage
        {
            CharacterPortalSelection = portal,
            ItemsContainer = heroes,
            ItemTemplate = HeroCard(),
            AddSlotsPanel = AddPanel(parts.Content),
            LayoutScrollRect = parts.Attach(
                new ScrollView { Content = parts.Content, Viewport = parts.Viewport, Horizontal = true, Vertical = false }),
            EnterButton = page.Button("Set sail", Tone.Gold, Centered(1692, 560, 144).Bottom)
                .WithId(UiElementId.CharacterSelectionPageEnter),
            ExitEditModeButton = page.Button("Back", Tone.Blue, Centered(1700, 380, 128).Bottom, "icon-back")
                .WithId(UiElementId.CharacterSelectionPageExitEditMode),
        }));
    }

    // The hero stands before the gate, so a taller window doesn't enlarge it: dark water goes on below.
    private static void Background(UiRect page)
    {
        var deep = Color.Hex(0x0B3E62);
        page.Add(new Image { Color = deep, TakesTaps = true });
        page.Area("Gate", At(0, 0, ScreenWidth, ScreenHeight).Wide).Backdrop("portal-background");
        // One colour runs through at rising opacity: 0 at 1080, 0.8 at 1374, full from 1836. In a
        // taller window the page's plain fill goes on in the same colour, so no seam shows.
        page.Area("Dusk", At(0, 1080, ScreenWidth, 840).Wide).Add(new Image
        {
            Sprite = Gradients.Upright((0, deep.WithAlpha(0)), (0.35f, deep.WithAlpha(0.8f)), (0.9f, deep), (1, deep)),
        });
    }

    private static CharacterPortalSelection Portal(UiRect page)
    {
        var glow = page.Picture("glow", Around(540, 565, 620));
        (glow.IsAdditive, glow.Color) = (true, Color.Hex(0x9CFFF0));
        glow.Object.Add(new Pulse { Period = 2.6f, LowAlpha = 0.1f, HighAlpha = 0.45f });

        // At 176 units a metre, the 860 units between the top at 180 and the feet at 1040 give
        // about 4.9 m, more than the 3.5 m HeroStage asks for.
        var presenter = page.HeroStage(
            At(60, 180, 960, 1080), new Shot(176, 1040, Pitch: 10), turnsByDrag: true, wash: Color.Hex(0x1A74B0), isPortal: true);
        // The whirl hangs on the stage, the turntable's parent, so turning the hero leaves it in
        // place. The camera stands on the +z side, so a z of -1.5 puts it behind the hero.
        var whirl = new SceneObject("Portal") { LocalPosition = new Vector3(0, 2.8f, -1.5f) };
        presenter.ContainersParent.Parent!.Add(whirl);
        var (title, emblem) = page.ClassRibbon(Centered(1108, 680, 136), emblemSize: 108);
        return page.Add(new CharacterPortalSelection
        {
            Character3DUI = presenter,
            ClassRibbonText = title,
            ClassRibbonIcon = emblem,
            PortalScript = whirl.Add(new PortalPosition
            {
                Duration = 0.45f,
                DelayAfterAbsorptionInMS = 120,
                Amount = Curve.EaseInOut(),
                Rotation = Curve.Flat((0, 0), (1, 320)),
                RotationOffset = Curve.Flat((0, 0), (1, 30)),
            }),
        });
    }

    private static CharacterSelectionPageItem HeroCard()
    {
        var card = Piece("Hero", CardWidth, CardHeight).Faced("card-sail");
        var selected = Selection(card, "card-gold");
        var frame = card.Area("Frame", At(30, 22, 180, 184));
        frame.Add(new RectMask { CornerRadius = 32 });
        frame.Tint(Palette.Ink);
        // The corner radius shrinks by the inset, from 32 to 27, so the ink border stays 5 wide
        // around the corners too.
        var glass = frame.Area("Glass").Inset(5);
        glass.Add(new RectMask { CornerRadius = 27 });
        var portrait = glass.Picture(null);
        portrait.KeepsAspect = false;
        // The class icon reaches 8 units past the card's left edge, so it belongs to the card and
        // not to the frame, whose mask would cut it.
        var summary = card.Add(new CharacterSummaryView
        {
            PortraitImage = portrait,
            ClassIcon = card.Picture(null, Around(34, 26, 84)),
            Level = card.LevelTag(CardWidth / 2, 206, scale: 1.05f),
            CharacterName = card.Label(TextRole.CardTitle.Sized(32), At(14, 234, CardWidth - 28, 48)),
        });
        return card.Add(new CharacterSelectionPageItem
        {
            Button = card.Tappable(), SelectedPanel = selected, CharacterSummaryView = summary,
        });
    }

    /// <summary>
    /// Call this before adding a card's contents, or the face covers them. Negative insets make it
    /// larger than the card, and the glow 6 units larger still, so that a rim shows around the
    /// face.
    /// </summary>
    private static UiRect Selection(UiRect card, string face)
    {
        var selected = card.Area("Selected").Inset(new Padding(-4, -12, -4, -4)).Hidden();
        var glow = selected.Picture("button-highlight");
        glow.UiRect.Inset(-6);
        glow.Color = Color.Hex(0xFFD23E);
        selected.Picture(face);
        return selected;
    }

    private static CharacterSelectionAddSlotView AddPanel(UiRect row)
    {
        // The width of 0 is just a start: the row takes its width from the view that is active,
        // Closed with 240 or Open with 484.
        var panel = row.Card(Size(0, CardHeight), Surface.Navy).AsRow();
        var selected = Selection(panel, "card-navy");
        // Without this the row would lay the selection out beside the two views instead of leaving
        // it behind them.
        selected.Add(new LayoutElement { IsIgnored = true });

        var closed = panel.Area("Closed", Size(CardWidth, CardHeight));
        closed.Picture("character-add", Around(120, 108, 108));
        var shortCount = closed.Label(TextRole.CardTitle.OnNavy.Sized(27).Wrapping, At(20, 184, 200, 88));

        var open = panel.Area("Open", Size(484, CardHeight)).Hidden();
        // The add sign and the lock share one place and neither is hidden here, so the view has to
        // choose which one shows.
        var unlocked = open.Picture("character-add", Around(92, 92, 104));
        var locked = open.Picture("icon-lock", Around(92, 92, 104));
        open.Text("New hero", TextRole.SailHeading.OnNavy.Left.Sized(35), At(170, 42, 290, 52));
        var count = open.Label(TextRole.Note.OnNavy.Left.Sized(27), At(170, 92, 290, 40));
        var create = open.Button("Create", Tone.Gold, At(36, 174, 412, 108));
        return panel.Add(new CharacterSelectionAddSlotView
        {
            Button = panel.Tappable(0.98f).WithId(UiElementId.CharacterSelectionPageAddSlot),
            CreateGroup = create.Object.Add(new UiGroup()),
            ButtonCreate = create.WithId(UiElementId.CharacterSelectionPageAddSlotCreate),
            SelectedPanel = selected,
            Info = [shortCount, count],
            DefaultModeView = closed,
            EditModeView = open,
            EditModeLockedView = locked.Object,
            EditModeUnlockedView = unlocked.Object,
        });
    }
}
