/*
 * Builds the parts of the boating page that belong to a battle: health bars, combat texts, two
 * frenzy badges, and a boss's banner and title. AsBattleLayer calls one builder for each and hands
 * the results to a single BattleLayer. A builder makes a tree of named areas, writes clips that
 * move those areas, and then adds the game's widget with its animator. Clips find their targets by
 * name, so an area and the clips that mention it must be renamed together.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Battles;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Battles;

/// <summary>What the boating page shows of a battle.</summary>
public static class BattleLayers
{
    /// <summary>
    /// BossTitle makes this many rings in advance and hands them over as one list.
    /// </summary>
    private const int BossSkillSlots = 4;

    private static readonly Vector3 BelowBossBar = new(3.9f, -3, 0);

    /// <summary>It fills the screen and takes no taps.</summary>
    /// <param name="hud">What gives way to a boss's title.</param>
    /// <param name="overHud">Where the boss's banner goes, which crosses the buttons at the sides.</param>
    public static BattleLayer AsBattleLayer(this UiRect layer, UiRect hud, UiRect overHud)
    {
        // The initialisers run from top to bottom, so their order is also the order of the
        // children in the layer. Moving a line moves its part among its siblings.
        return layer.Add(new BattleLayer
        {
            HealthBarController = layer.Area("Health bars").Add(new HealthBarController
            {
                UiBarWidgetTemplatePlayer = HealthBars.Small("health"),
                UiBarWidgetTemplateEnemy = HealthBars.Small("enemy"),
                UiBarWidgetTemplateBoss = HealthBars.Boss(),
                BarPoolSize = 4,
            }),
            FrenzyPopupTimerWidget = FrenzyCountdown(layer),
            FrenzyPopupWidget = Frenzy(layer),
            DamageTextPoolManager = layer.Area("Combat texts").Add(new DamageTextPoolManager()),
            BossAppearNotification = BossBanner(overHud),
            BossIntroTitle = BossTitle(layer, hud),
        });
    }

    /// <summary>A boss's skill in its ring, with its name below.</summary>
    public static SkillInformationItem BossSkill(this UiRect parent, Place place)
    {
        var item = parent.Area("Boss skill", place);
        var box = item.Box();
        // The inset grows with the ring: at a width of 144 it is about 12.7. The picture is empty
        // until a skill supplies its icon.
        var icon = item.Picture(null, box.Inset(box.Width * 0.088f));
        return item.Add(new SkillInformationItem
        {
            SkillIcon = icon,
            FrameIcon = item.Picture("skill-ring"),
            SkillNameText = item.Label(TextRole.Caption, At(box.X - 30, box.EndY + 10, box.Width + 60, 36)),
            TooltipButton = item.Tappable(),
        });
    }

    private static BossAppearNotification BossBanner(UiRect layer)
    {
        var root = layer.Area("Boss banner");
        var banner = root.Area("Banner", At(-20, 236, 1120, 240).Wide).Faced("boss-banner");
        // The sprite must fill the whole band of 1120 by 240, whatever its own proportions are.
        banner.Require<Image>().KeepsAspect = false;
        // The words are a sibling of the banner and not its child, so the clip that stretches the
        // banner does not squash them.
        var words = banner.Area("Words", At(0, 236, 1080, 240));
        words.Picture("icon-boss", Around(216, 350, 156));
        words.Text("Boss ahead!", TextRole.Outlined(112, outline: 9, drop: 8), At(310, 280, 640, 140));
        // The empty path in the clips below means the root itself, so the group whose alpha they
        // change has to sit here.
        root.Add(new UiGroup());

        // Keys hold the time first and then the values. The banner opens from a tenth of its
        // height within 0.25 s, while the words come in from 700 to the right and arrive at 0.35
        // s.
        var show = new ClipBuilder("Show").Value<UiGroup>("", group => group.Alpha, (0, 0), (0.1f, 1))
            .Eased(Ease.OutBack).Stretch("Banner", (0, 1, 0.1f, 1), (0.25f, 1, 1, 1)).Slide("Words", (0, 700, 0), (0.35f, 0, 0));
        // The words are gone at 0.4 s and the fade ends at 0.45 s. The callback comes at that same
        // moment, since an earlier one could cut the fade short.
        var hide = new ClipBuilder("Hide").Value<UiGroup>("", group => group.Alpha, (0.25f, 1), (0.45f, 0))
            .Eased(Ease.InBack).Slide("Words", (0, 0, 0), (0.4f, -900, 0))
            .Call(0.45f, nameof(BossNotification.HideFinishedAnimationCallback));
        var animator = root.AddAnimator(new ControllerBuilder("Boss banner").Triggered(show).Triggered(hide));
        return root.Hidden().Add(new BossAppearNotification { Animator = animator, NotificationSound = Tracks.Get("boss-appears") });
    }

    private static BossIntroTitle BossTitle(UiRect layer, UiRect hud)
    {
        var root = layer.Area("Boss title");
        var deep = Palette.Ink.WithAlpha(0.85f);
        root.Area("Dusk", At(0, 0, 1080, 520).Wide)
            .Add(new Image { Sprite = Gradients.Upright((0, deep.WithAlpha(0.7f)), (1, deep.WithAlpha(0))) });
        // The shade ends at 1100 + 820 = 1920 and reaches its full strength at 30 percent of its
        // height, near 1346.
        root.Area("Shade", At(0, 1100, 1080, 820).Wide.Bottom)
            .Add(new Image { Sprite = Gradients.Upright((0, deep.WithAlpha(0)), (0.3f, deep), (1, deep)) });
        var lettering = TextRole.Outlined(108, outline: 9, drop: 8).In(Color.Hex(0xFFE9A6));
        // The lines stack without overlap: the name ends at 1250 + 140 = 1390, where the stage
        // begins, and the stage ends at 1442, above the row at 1460.
        var name = root.Label(lettering, Centered(1250, 980, 140).Bottom).Named("Name");
        var stage = root.Label(TextRole.Heading.Sized(36).In(Color.Hex(0xA9D4F2)), Centered(1390, 700, 52).Bottom);
        // Four rings of 144 and three gaps of 108 take 900 of the 1000 units. A name is 30 wider
        // than its ring on either side, so 48 stay free between two names.
        var row = root.Row(Centered(1460, 1000, 144).Bottom, spacing: 108).Named("Skills");
        // ToList builds the rings once, here. A lazy sequence would add new rings to the row
        // whenever someone walked through it.
        var skills = Enumerable.Range(0, BossSkillSlots).Select(_ => row.BossSkill(Size(144))).ToList();
        root.Add(new UiGroup { BlocksInput = false });

        // The title fades in by 0.15 s, stands until 2.3 s and is gone at 2.6 s, when the callback
        // follows. The name shrinks from twice its size first, and the skills grow once it has
        // landed at 0.3 s.
        var show = new ClipBuilder("Show").Value<UiGroup>("", group => group.Alpha, (0, 0), (0.15f, 1), (2.3f, 1), (2.6f, 0))
            .Eased(Ease.OutBack).Scale("Name", (0, 2), (0.3f, 1)).Scale("Skills", (0.3f, 0), (0.6f, 1))
            .Call(2.6f, nameof(BossIntroTitle.HideFinishedAnimationCallback));
        var animator = root.AddAnimator(new ControllerBuilder("Boss title").Integer("SkillNumber").Triggered(show));
        // The group goes onto the hud and not onto the title, which gives the title one handle on
        // everything in the hud.
        return root.Hidden().Add(new BossIntroTitle
        {
            Animator = animator, BossNameLabel = name, StageLabel = stage, SkillObjects = skills, Hud = hud.Add(new UiGroup()),
        });
    }

    private static FrenzyPopupTimerWidget FrenzyCountdown(UiRect layer)
    {
        var (root, face) = Badge("Frenzy countdown");
        var seconds = face.Label(TextRole.Outlined(64, outline: 5, drop: 4), Around(90, 88, 120));
        // The tick scales Face, while showing and hiding scale Body. Both can therefore run at
        // once, on separate layers, without writing to the same area.
        var tick = new ClipBuilder("Tick").Scale("Face", (0, 1), (0.08f, 1.25f), (0.3f, 1));
        var animator = root.AddAnimator(Popping().Layer("Tick").State("Still").Triggered(tick, then: "Still"));
        layer.Add(root);
        return root.Add(new FrenzyPopupTimerWidget
        {
            Animator = animator, CanvasGroup = root.Require<UiGroup>(), DisplayOffset = BelowBossBar, Text = seconds,
        });
    }

    private static BasePopUpWidget Frenzy(UiRect layer)
    {
        var (root, face) = Badge("Frenzy");
        face.Picture("stat-attack", Around(90, 90, 78));
        // Like the tick, this moves Face and leaves Body to the clips from Popping. It loops for
        // as long as its layer runs.
        var throb = new ClipBuilder("Throb").Looping().Scale("Face", (0, 1), (0.2f, 1.14f), (0.5f, 1));
        var animator = root.AddAnimator(Popping().Layer("Throb").State(throb));
        layer.Add(root);
        return root.Add(new BasePopUpWidget { Animator = animator, CanvasGroup = root.Require<UiGroup>(), DisplayOffset = BelowBossBar });
    }

    /// <summary>
    /// Face lies inside Body so that a beat and a popping motion multiply. The word hangs on Body,
    /// so it pops with the badge but does not beat. The group's alpha of 0 keeps the badge unseen
    /// until a clip raises it.
    /// </summary>
    private static (UiRect Root, UiRect Face) Badge(string name)
    {
        var root = Piece(name, 180, 180);
        root.Add(new UiGroup { Alpha = 0 });
        var body = root.Area("Body");
        var face = body.Area("Face").Faced("frenzy-countdown");
        body.Text("Frenzy", TextRole.Caption.Sized(30), At(0, 158, 180, 40));
        return (root, face);
    }

    /// <summary>
    /// Gives a new builder at every call, because the two callers add different layers to it.
    /// Hidden and Shown are clips of a single key that hold the alpha at 0 or 1 between the
    /// motions.
    /// </summary>
    private static ControllerBuilder Popping()
    {
        static ClipBuilder Fading(string name, params (float, float)[] alpha) =>
            new ClipBuilder(name).Value<UiGroup>("", group => group.Alpha, alpha);

        return new ControllerBuilder("Badge")
            .State(Fading("Hidden", (0, 0)))
            .State(Fading("Shown", (0, 1)))
            .Triggered(Fading("Show", (0, 0), (0.1f, 1)).Eased(Ease.OutBack).Scale("Body", (0, 0.3f), (0.3f, 1)))
            .Triggered(Fading("Hide", (0, 1), (0.2f, 0)).Scale("Body", (0, 1), (0.2f, 1.4f)));
    }
}
