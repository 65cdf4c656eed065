/*
 * Puts the battles into the boating scene and supplies the settings for enemies and for feedback
 * on damage. Build first makes the fishing spots, controllers and speed lines, because the same
 * instances appear twice: as references in a manager or controller, and as objects in the scene's
 * tree. Normal battles have a spot for monsters and one for bosses, quick battles have a spot of
 * their own. SpeedLines, StageText and Splash build the visible extras.
 */
using Tidecall.Content.App;
using Tidecall.Content.Effects;
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Content.World;
using Tidecall.Game.Battles;

namespace Tidecall.Content.Battles;

/// <summary>What shows the battles in the boating scene, and its settings.</summary>
public sealed class BattleScene : IContentModule
{
    public void Build(ContentWriter content)
    {
        // Made once and kept, since the controllers below and the scene's tree must share the same
        // spots. A second call would give the controller a spot that stands in no scene.
        var (spot, bossSpot, quickSpot) = (FishingSpots.ForMobs(), FishingSpots.ForBosses(), FishingSpots.ForWaves());
        var normal = new NormalBattleController { FishingSpot = spot, BossFishingSpot = bossSpot, ForceShowEnemyHealthBars = true };
        var quick = new QuickBattleController { FishingSpot = quickSpot };
        var speedLines = SpeedLines();
        content.Scene(AppScenes.Names.Boating, new SceneObject("Battles")
        {
            new MainBattleManager { NormalBattleController = normal, QuickBattleController = quick },
            new SceneObject("Normal battles") { normal, spot.Object, bossSpot.Object },
            new SceneObject("Quick battles")
            {
                quick,
                new QuickBattleAnimationManager { EffectsContainer = speedLines, RewardGraph = LifeGraphs.QuickBattleReward },
                quickSpot.Object,
                speedLines,
            },
            StageText(),
        });

        // The template is not part of the scene above; it is handed over with the settings, for a
        // pool of six.
        content.Settings(new EnemyPoolSettings { Template = new SceneObject("Enemy").Add(new EnemyController()), PoolSize = 6 });
        // The delay between feedbacks is in milliseconds, so 200 is a fifth of a second, unlike
        // the delays in seconds in StageText.
        content.Settings(new DamageFeedbackSettings
        {
            HealthBarOffset = new(0, 3.3f, 0),
            MinDelayBetweenFeedbacksMS = 200,
            DamageTextOffset = new(0, 40, 0),
            SecondTextOffset = new(125, 0, 0),
            SkillTextOffset = new(0, -210, 0),
            BlockedSound = Tracks.Get("block"),
            EvadedSound = Tracks.Get("miss"),
            PlayerDeathEffect = LifeGraphs.PlayerDeathEffect,
            PlayerSpawnEffect = LifeGraphs.PlayerSpawnEffect,
            PlayerCheerEffect = LifeGraphs.PlayerCheerEffect,
            EnemyGloatEffect = LifeGraphs.EnemyGloatEffect,
            EnemyDeathEffect = LifeGraphs.EnemyDeathEffect,
            EnemySpawnEffect = LifeGraphs.EnemySpawnEffect,
            BattleWinEnemyUnspawn = LifeGraphs.BattleWinEnemyUnspawn,
            BattleLoseEnemyUnspawn = LifeGraphs.BattleLoseEnemyUnspawn,
            BossDeathEffect = LifeGraphs.BossDeathEffect,
            BossSpawnEffect = LifeGraphs.BossSpawnEffect,
            BattleWinBossUnspawn = LifeGraphs.BattleWinBossUnspawn,
            BattleLoseBossUnspawn = LifeGraphs.BattleLoseBossUnspawn,
            BossIntroEffect = LifeGraphs.BossIntroEffect,
            CoinMagnetEffect = LifeGraphs.CoinMagnetEffect,
        });
    }

    /// <summary>Between the sea and the interface, flickering between a picture and its mirror image.</summary>
    private static UiRect SpeedLines()
    {
        var lines = new UiRect("Lines") { new Image { Sprite = Art.Sprite("speed-lines") } }.Stretch();
        // The horizontal scale stays at 1 until 0.049 s and at -1 from 0.0491 s to 0.1 s. The gap
        // of 0.0001 s makes the flip look instant, where a longer one would show the picture
        // squeezed thin. Linear easing keeps the holds still.
        lines.AddAnimation(new ClipBuilder("Flicker").Looping().Eased(Ease.Linear)
            .Stretch("", (0, 1, 1, 1), (0.049f, 1, 1, 1), (0.0491f, -1, 1, 1), (0.1f, -1, 1, 1)));
        // The canvas order lies two below that of the pages. The outer object is the one hidden
        // and handed to the quick battle's manager, while the flicker runs on the inner one.
        return Kit.Hidden(new UiRect("Speed lines") { new Canvas { Order = CanvasOrder.Pages - 2 }, lines });
    }

    private static SceneObject StageText()
    {
        // Overflow lets a long text run past its box.
        var label = (TextRole.Outlined(100, outline: 10, drop: 10).In(Palette.Gold) with { Fit = TextFit.Overflow }).ToLabel();
        // The scale brings lettering made for the interface down to the scene: a size of 100
        // becomes about 2.2 units.
        var text = new UiRect("Text") { label, new WorldGraphic { Facing = Facing.Camera } }.Sized(0.022f).Hidden();
        // The splashes stand beside Leap and not under it, so they stay where they are when Leap
        // is moved or switched off.
        var splashes = new SceneObject("Splashes");
        // The text climbs from -1.5 to 2.2, which is 3.7 units in height, starting below its
        // reference point.
        var controller = new StageProgressionTextController
        {
            Text = label,
            SplashVfxContainer = splashes,
            SplashVfxTemplate = Splash(),
            Sound = Tracks.Get("stage-splash"),
            DisplayTextDelay = 0.3f,
            DisplayTextAnimationTime = 0.55f,
            DisplayTextAnimationDuration = 0.9f,
            HideTextAnimationTime = 0.55f,
            AnimationStartBoatOffsetZ = 23,
            AnimationStartPointOffsetY = -1.5f,
            AnimationEndPointOffsetY = 2.2f,
            SplashVfxAppearDelay = 0.03f,
            SplashVfxDisappearDelay = 0.5f,
        };
        return new SceneObject("Stage number") { new SceneObject("Leap") { controller, text }, splashes };
    }

    private static SceneObject Splash() => new("Splash")
    {
        new ParticleSystem
        {
            // With 8 upwards against a gravity of 18, a middling drop turns after about 0.44 s and
            // falls again. The last drop is gone after at most 0.1 + 1 = 1.1 s, so the object's
            // lifetime of 1.2 s cuts nothing off.
            Shape = EffectShape.Drop, Duration = 0.1f, Bursts = [new(70)], Emitter = EmitterShape.Box, Extents = new(4.5f, 0, 0.5f),
            Lifetime = (0.6f, 1), Size = (0.15f, 0.4f), Velocity = new(0, 8, -10), VelocityStray = new(2.5f, 4, 2), Gravity = 18,
            OtherColor = Color.Hex(0xB8F2FF),
        },
        new Game.World.SelfDestruct { Lifetime = 1.2f },
    };
}
