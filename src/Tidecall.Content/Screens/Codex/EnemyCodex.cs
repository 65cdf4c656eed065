/*
 * Builds the codex page, where the player looks at enemies one by one. Build registers two halves
 * under one screen: Corner is the small 3D stage with its own camera, Page the interface over it.
 * Page first creates all its parts, back to front, then hands them to EnemyDisplayPage, which does
 * the work at run time. Enemy and backdrop are empty containers here, to be filled later.
 */
using Tidecall.Content.Battles;
using Tidecall.Content.UI;
using Tidecall.Content.World;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

public sealed class EnemyCodex : IContentModule
{
    /// <summary>
    /// Tops of the enemy sheet and of the open stats panel, in page units. The slot, the tabs and
    /// the hidden offset derive from them, so these are the values to change.
    /// </summary>
    private const float SheetTop = 1344, StatsTop = 914;

    public void Build(ContentWriter content) => content.Page(SMItem.SMScreen.EnemyDisplayPage, Page(), world: Corner());

    /// <summary>Far enough to the side of the voyage that nothing of the fleet is seen.</summary>
    private static EnemyDisplayWorldElement Corner()
    {
        var look = RenderSetups.Calm();
        var camera = new SceneObject("Camera")
        {
            new Camera { FieldOfView = 40, Curvature = CameraRig.Curvature, NarrowestAspect = 9 / 16f, Setups = [look] },
        }.At(0, 6.2f, -25);
        // The camera is aimed while it still stands near the origin. Tripod and corner carry it to
        // x 400 afterwards together with its target, so the angle holds.
        camera.LookAt(new Vector3(0, 0.05f, 0));
        var (tile, enemy) = (new SceneObject("Backdrop"), new SceneObject("Enemy") { new Floater() });
        var tripod = new SceneObject("Tripod") { camera };
        var corner = new SceneObject("Corner") { tripod, tile, enemy }.At(400, 0, 0);
        return new SceneObject("Codex") { corner }.Add(new EnemyDisplayWorldElement
        {
            TileContainer = tile, SpawnedEnemyContainer = enemy, Room = new(9.4f, 6.3f), Tripod = tripod, Duck = 0.9f,
        });
    }

    private static EnemyDisplayPage Page()
    {
        var page = new PageFrame("Codex", "");
        var drag = page.Root.Area("Drag");
        // The image is invisible but takes touches, which makes the whole page draggable. As first
        // sibling it lies behind the buttons, so they get their taps first.
        drag.Add(new Image { Color = Color.Clear, TakesTaps = true });
        drag.SetAsFirstSibling();

        var ribbon = Centered(32, 744, 136);
        page.Body.Picture("ribbon-navy", ribbon);
        // It covers the navy ribbon exactly and is listed in BannerBossElements with the badge, so
        // a boss changes the banner's colour.
        var bossRibbon = page.Body.Picture("ribbon-coral", ribbon);
        var name = page.Body.Label(TextRole.Title.Sized(52), Centered(44, 560, 84));

        var facts = page.Body.Column(At(32, 210, 228, 300), spacing: 18, stretch: false);
        var badge = facts.BossBadge(Size(200, 112));
        var (sizeButton, size) = Fact(facts, "Size");
        var (levelButton, level) = Fact(facts, "Level");

        var skills = page.Body.HudPanel(Centered(1120, 780, 172).Bottom).AsRow(spacing: 90, new Padding(80, 0, 80, 104)).FitWidth();
        // The skill is only a template for the list. It needs fixed layout sizes for the row, and
        // is detached from its helper parent so that it stands alone.
        var skill = Piece("Skill", 136, 136).BossSkill(At(0, 0, 136, 136));
        skill.Object.Add(new LayoutElement { MinWidth = 136, PreferredWidth = 136, MinHeight = 136 });
        skill.Object.SetParent(null);

        // The panel hides behind the sheet; its two tabs stay in sight, above the skills.
        var slot = page.Body.Area("Stats", At(0, StatsTop - 30, ScreenWidth, SheetTop - StatsTop + 50).Bottom);
        // The mask cuts off whatever slides below the slot, whose lower edge lies 20 under the
        // sheet's top.
        slot.Add(new RectMask());
        var sliding = slot.Area("Sliding");
        var panel = sliding.Panel(At(28, StatsTop, 1024, 420), Surface.Navy);
        // Stats and cells are paired by position, and Zip stops at the shorter list: a stat
        // without a cell would drop out silently.
        var lines = StatKit.Stats.Zip(StatKit.Cells(At(64, StatsTop + 44, 952, 344), columns: 2, gap: new Vector2(16, 8)))
            .ToDictionary(pair => pair.First, pair => panel.Well(pair.Second, Surface.Navy).StatLine(pair.Second, Surface.Navy));
        var stats = panel.Add(new CharacterStatsView { AllStatViews = lines });
        // The tabs have an area outside the masked slot, or they would be cut off, yet they slide
        // along with the panel through SlidingParts.
        var tabs = page.Body.Area("Tabs", At(0, 0, ScreenWidth, ScreenHeight).Bottom).Area("Sliding");
        var power = tabs.PowerPlaque(At(68, StatsTop - 46, 210, 72));
        var toggle = tabs.Button("Stats", Tone.Blue, At(800, StatsTop - 54, 212, 84));
        var arrow = toggle.Content().Area("Arrow", Size(44));
        // A quarter turn makes the right arrow point up, towards where the panel will open.
        arrow.Picture("icon-arrow-right").Object.LocalEuler = new Vector3(0, 0, 90);
        // Closed position: 460 down puts the panel's top at 1374, just past the slot's lower edge
        // at 1364. The tabs move only 128, so they remain visible above the skills at 1120.
        sliding.AnchoredPosition = new Vector2(0, StatsTop - SheetTop - 30);
        tabs.AnchoredPosition = new Vector2(0, -128);

        // The sheet is 64 wider than the screen on each side, which keeps its side edges out of
        // view. It comes after the body's parts and so covers them.
        page.Root.Panel(At(-64, SheetTop, ScreenWidth + 128, 480).Wide.Bottom);
        var (_, enemies) = page.Root.EnemyRow(Centered(SheetTop + 20, 1040, 320).Bottom, size: 190, spacing: 46);
        return page.Root.Add(new EnemyDisplayPage
        {
            BackButton = page.BackButton,
            Enemies = enemies,
            Skills = skills.Add(new BossSkillList { ItemTemplate = skill }),
            EnemyDragRotationController = drag.Add(
                new DraggableRotationController { DragRotationInput = drag.Add(new DragInputReader { UseRelativePositions = true }) }),
            EnemyStatsView = stats,
            SlidingParts = [sliding, tabs],
            ShowStatsButton = toggle,
            ExpandStatsArrow = arrow,
            PerformEnemyAttackButton = page.Body.Porthole("stat-attack", Around(980, 280, 136), "Attack", "porthole-coral"),
            SizeButton = sizeButton,
            SizeValueText = size,
            LevelButton = levelButton,
            LevelValueText = level,
            PowerScoreText = power,
            StageNumberText = page.Body.Plaque(Centered(138, 220, 58)).Label(TextRole.SailHeading.OnNavy.Sized(29)),
            EnemyNameText = name,
            BannerBossElements = [bossRibbon.Object, badge],
        });
    }

    /// <summary>
    /// The whole plaque is the button, not just its text. The name shrinks to fit, and the value
    /// takes the remaining width and stands at the right.
    /// </summary>
    private static (UberUiComponent Button, Label Value) Fact(UiRect column, string name)
    {
        var plaque = column.Plaque(Size(228, 74));
        plaque.Text(name, TextRole.Note.OnNavy.Bold with { Fit = TextFit.Shrink });
        return (plaque.Tappable(), plaque.Label(TextRole.SailHeading.OnNavy.Right.Sized(32), Size(1, 0).Growing));
    }
}
