/*
 * Feeds hand-made damage events and bar messages to the feedback handler and the battle layer,
 * then reads the texts, bars, effects and sounds that result. The constructor brings a sea rig to
 * a quiet spell and gives the player's boat a known entity ID; xUnit repeats this for each test
 * case. Hits go straight to the handler's OnMessageReceived and bar commands through Send. Because
 * fades and bursts depend on time, the tests advance the game between messages, and the order of
 * those steps matters.
 */
using Tidecall.Battle;
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Battles;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Scripted;
using static Tidecall.Game.Battles.DamageTextPoolSettings.CombatTextStyle;
using static Tidecall.Game.Battles.DamageTextPoolSettings.CombatTextType;

namespace Tidecall.Game.Tests.Battles;

/// <summary>Texts, bars and life cycle of one boat, during a calm between two battles.</summary>
public sealed class FeedbackTests : IDisposable
{
    private const string Hero = "hero";

    private readonly SeaRig sea = new();
    private readonly DamageFeedbackHandler handler;
    private readonly BattleLayer layer;

    public FeedbackTests()
    {
        // Pushes back the request for the next battle, so that no real fight adds its own hits
        // while a test runs.
        sea.PlanFirst(new PlannedBattle { Lead = -1, Tamper = reply => reply.NextBattleRequestTime += 120_000 });
        sea.Until(() => sea.Ended.Count == 2);
        layer = Scenes.Find<BattleLayer>()!;
        handler = sea.World.Player.BoatPlayer.Object.Require<DamageFeedbackHandler>();
        // Events name their defender by ID; with this one the handler takes the Hit objects below
        // as its own.
        handler.EntityID = Hero;
        // Lets what the last battle left behind play out before the list is emptied, so the tests
        // count from zero.
        sea.Game.Run(2);
        sea.Texts.Clear();
    }

    public void Dispose() => sea.Dispose();

    [Fact]
    public void HitsAreClassifiedAndTheRestOfABurstSharesOneText()
    {
        Hit miss = new(0) { IsHit = false }, block = new(3) { IsBlocked = true };
        var critical = new Hit(9) { IsCriticalHit = true, IsBlocked = true };
        // The hit on another defender adds neither a text nor damage.
        Take(new(7), new(1) { DefenderID = "somebody else" });
        Take(critical);
        Take(block);
        Take(miss);
        // The first hit shows 7 at once and healing gets a text of its own, 4. The rest is added
        // up in one regular text: 5 + 3 blocked + 0 for the miss = 8.
        Take(new(7), new(5), block, miss, new(-4));
        // The miss comes first and gets its own text. The rest, 7 + 9 = 16, takes the critical
        // style because one of its hits is critical.
        Take(miss, new(7), critical);

        Assert.Equal(
            [(PlayerDamage, RegularText, 7), (PlayerDamage, CriticalText, 9), (Regular, BlockedText, 3), (Regular, EvadedText, null),
                (PlayerDamage, RegularText, 7), (PositiveEmphasis, HealText, 4), (PlayerDamage, RegularText, 8),
                (Regular, EvadedText, null), (PlayerDamage, CriticalText, 16)],
            sea.Texts.Select(text => (text.Style, text.TextType, (int?)text.Value)));

        // With the feature switched off a further critical hit adds nothing, and the count stays
        // at nine.
        sea.Game.Service<MechanicsAvailabilityService>().DamageFeedback.SetValue(false, priority: 99);
        Take(critical);
        Assert.Equal(9, sea.Texts.Count);

        void Take(params Hit[] hits)
        {
            // Sends the hits in the same frame, which makes them one burst. The half second
            // afterwards closes it, so the next call starts a new one.
            Array.ForEach(hits, hit => handler.OnMessageReceived(hit, consumed: false));
            sea.Game.Run(0.5f);
        }
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void ABlowIsSeenAndHeardUnlessItMisses(bool isHit, int times)
    {
        var blow = VisualActions.All.Single(graph => graph.Name == "action_attack_pinchard");
        sea.Game.Service<BattleActionManager>().StartGraph(blow, new() { Source = handler.Object, Target = handler.Object }).Forget();
        sea.Game.Run(0.38f);
        // The message arrives while the blow is already under way, 0.38 s after its start, and
        // decides whether the effect and the sound follow by 0.5 s.
        handler.OnMessageReceived(new Hit(1) { IsHit = isHit }, consumed: false);
        sea.Game.Run(0.12f);
        Assert.Equal(times, Scenes.FindAll<BattleActionAsset>().Count(effect => effect.Object.Name == "Pinch hit"));
        Assert.Equal(times, ((SilentOutput)AudioSystem.Current.Output).Voices.Count(voice => voice.Clip.Name == "hit-monster"));
    }

    [Fact]
    public void ABarShowsItselfAfterAHitAndStaysWhileItCarriesAStatus()
    {
        Send(new ShowHealthBarArgument(
            Hero, handler.Object, HealthBarController.UIBarTypeEnum.Player, ForceShow: false, HasSkillBar: false));
        var bar = layer.HealthBarController.GetBar(Hero)!;
        // Without ForceShow the bar exists but stays invisible until something happens to its
        // owner.
        Assert.Equal((0, false), (AlphaAfter(1), bar.SkillBar.Object.Active));

        Send(new UpdateHealthBarArgument(Hero, 0.5f));
        handler.OnMessageReceived(new Hit(12), consumed: false);
        Assert.Contains("12", Assert.Single(Scenes.FindAll<DamageTextWidget>()).TextComponent.Text);
        // Tuple items are evaluated from left to right, so these are successive moments: the bar
        // is still opaque 4.9 s after the hit and gone at 5.6 s.
        Assert.Equal((1, 0), (AlphaAfter(4.9f), AlphaAfter(0.7f)));
        Assert.Empty(Scenes.FindAll<DamageTextWidget>());

        var dizzy = new ShowStatusEffect(Hero, StatusCRC: 1, new BundleEntry("status_dizzy/status_dizzy"));
        // The status is sent twice with the same StatusCRC and must give one icon, as the Single
        // below checks.
        Send(new UpdateHealthBarArgument(Hero, 0.4f), dizzy, dizzy);
        Assert.Equal(1, AlphaAfter(8));
        Assert.NotNull(Assert.Single(bar.Object.GetAllBelow<StatusWidget>()).Icon.Sprite);
        Send(new HideStatusEffect(Hero, StatusCRC: 1));
        // The visible time counts from the end of the status, not from the last health update.
        Assert.Equal((1, 0), (AlphaAfter(4.9f), AlphaAfter(0.7f)));

        // Hides the bar while a status is still on it. A later hit still gets its text, but
        // neither the bar nor the icon may come back.
        Send(dizzy, new HideHealthBarArgument(Hero));
        handler.OnMessageReceived(new Hit(77), consumed: false);
        Assert.Contains("77", Assert.Single(Scenes.FindAll<DamageTextWidget>()).TextComponent.Text);
        sea.Game.Run(0.6f);
        Assert.Equal((false, 0), (bar.Object.Active, bar.StatusContainer.Children.Count(icon => icon.Active)));

        float AlphaAfter(float seconds)
        {
            sea.Game.Run(seconds);
            return bar.CanvasGroup.Alpha;
        }
    }

    [Fact]
    public void AGraphThatInterruptsAnotherPlaysToItsEnd()
    {
        handler.Revive();
        sea.Game.Run(0.9f);
        // Interrupts the revival after 0.9 s. When the replaced run ends, it must not clear the
        // playing flag that now belongs to the second graph.
        handler.Kill();
        sea.Game.Run(0.9f);
        Assert.True(handler.IsPlayingLifecycleAnim);

        sea.Game.Run(0.6f);
        Assert.False(handler.IsPlayingLifecycleAnim);
        Assert.True(sea.World.Player.BoatPlayer.Animator!.GetCurrentState().IsName("Afloat"));
    }

    [Fact]
    public void AnEnemyWithoutAModelIsShownAsTheFallback()
    {
        var known = sea.Game.Service<Model>().GetAll<MobEntry>().First();
        var enemy = new SceneObject().Add(new EnemyController()).Copy(resolver: Env.Di);
        // The bundle exists but the asset name does not, so loading gets as far as the model and
        // fails there.
        var unknown = new MobEntry { AssetBundle = known.AssetBundle, AssetName = "nobody", RpgEngineData = known.RpgEngineData };
        enemy.Setup(unknown).Forget();
        // Loading takes real time and not just game time, hence the wait with a limit of 10
        // seconds.
        sea.Game.RunInRealTimeUntil(() => enemy.Enemy is not null, seconds: 10);

        Assert.Equal("mob_brolly_ray", enemy.Enemy!.Name);
        Assert.Single(sea.Game.Problems, line => $"{line}".Contains("loading fallback 'manta_01' instead"));
    }

    /// <summary>
    /// Hands the messages to the layer one by one, in order and as if it were in the foreground.
    /// </summary>
    private void Send(params object[] messages) => Array.ForEach(messages, message => layer.Handle(message, isInForeground: true));

    /// <summary>
    /// A landed, plain hit on the hero unless an initializer says otherwise; negative damage stands
    /// for healing.
    /// </summary>
    private sealed class Hit(int damage) : IDamageEvent
    {
        public string? AttackerID => null;
        public string? DefenderID { get; init; } = Hero;
        public int DefenderHP => 1;
        public int Damage { get; set; } = damage;
        public int CriticalHitDamage { get; set; }
        public int BlockedDamage { get; set; }
        public bool IsHit { get; set; } = true;
        public bool IsCriticalHit { get; set; }
        public bool IsBlocked { get; set; }
        public DamageType DamageType { get; set; }
    }
}
