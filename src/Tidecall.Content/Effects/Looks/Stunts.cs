/*
 * Builds the set pieces once, as static assets, each from a tree of scene objects and a clip that
 * animates it. Clip tracks find their objects by name, so a renamed object needs its tracks
 * renamed too; an empty name means the root. Bolt, Lid, Boomerang, Leap and Ribbon also carry a
 * component on the root that is given the objects to place between caster and target, and some
 * clips drive its T. The rest move by their clips alone.
 */
using Tidecall.Content.World;
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;

namespace Tidecall.Content.Effects;

/// <summary>The set pieces of skills. Each lands <see cref="Lead"/> after it is spawned, unless it has a lead of its own.</summary>
internal static class Stunts
{
    /// <summary>
    /// Spawn an effect this long before the impact: for a blow at 1 s, Lead means 0.7 s and
    /// LongLead 0.4 s. Clips mix these with plain key times that must stay in order, such as 0.35
    /// before LongLead in Claw and 0.7 after Lead in Ribbon.
    /// </summary>
    public const float Lead = 0.3f, LongLead = 0.6f;

    /// <summary>The seconds from one foe to the next on a boomerang's way.</summary>
    public const float Leg = 0.2f;

    /// <summary>
    /// Tide's clip moves this object itself. In Lid, Boomerang and Leap the component moves it, so
    /// their clips touch only what hangs below it or the component's T.
    /// </summary>
    private const string Head = "Head";

    /// <summary>Stands over the spot that it hits.</summary>
    public static readonly BattleActionAsset Hammer = Effect.Timed(new SceneObject("Big hammer") { Props.Hammer().At(2.8f, 1.3f, 0) },
        new ClipBuilder("Swing").Scale("Hammer", (0, 0.2f), (0.1f, 1.1f), (Lead + 0.2f, 1), (Lead + 0.32f, 0))
            .Eased(Ease.InCubic).Roll("Hammer", (0, 10), (0.12f, -25), (Lead, 88), (Lead + 0.12f, 72)));

    /// <summary>
    /// Rises from 5 below, opens to 32 degrees a side by 0.35 s and snaps shut at LongLead. It
    /// holds for 0.2 s, then sinks. The halves mirror each other, so their angles need opposite
    /// signs.
    /// </summary>
    public static readonly BattleActionAsset Claw = Effect.Timed(
        new SceneObject("Water claw") { new SceneObject("Claw") { Props.Pincer(-1), Props.Pincer(1) }.At(0, 0, -0.8f) },
        new ClipBuilder("Pinch")
            .Move("Claw", (0, 0, -5, 0), (0.28f, 0, 0.3f, 0), (LongLead + 0.2f, 0, 0, 0), (LongLead + 0.5f, 0, -5.5f, 0))
            .Eased(Ease.InCubic).Roll("Left", (0, 10), (0.35f, 32), (LongLead, -10)).Roll("Right", (0, -10), (0.35f, -32), (LongLead, 10)));

    /// <summary>Starts at the boss and reaches the middle of the crew.</summary>
    public static readonly BattleActionAsset Tide = Effect.Timed(
        new SceneObject("Tide")
        {
            new SceneObject(Head)
            {
                // Breaker and spume share one parent, so a single move carries both. Spume stops
                // coming at 0.85 s and lives at most 0.4 s, so the last is gone by 1.25 s, just
                // after the breaker is flat at 1.2 s.
                Props.Breaker(),
                Effect.Piece("Spume", new ParticleSystem
                {
                    Shape = EffectShape.Puff, Emitter = EmitterShape.Box, Extents = new(8.5f, 0.3f, 0.4f), Duration = 0.85f, Rate = 70,
                    Velocity = new(0, 4, -4), Gravity = 16, Lifetime = (0.25f, 0.4f), Size = (0.35f, 0.7f), Angle = (0, 360),
                    OtherColor = Foam,
                }).At(0, 2.3f, 0),
            },
        },
        new ClipBuilder("Roll").Stretch("Breaker", (0, 0.4f, 0.1f, 1), (0.3f, 0.9f, 1.1f, 1), (0.8f, 1, 1, 1), (1.2f, 1.1f, 0, 1))
            .Eased(Ease.Linear).Move(Head, (0, 0, 0, -2.5f), (LongLead, 0, 0, -11.5f), (1.2f, 0, 0, -20)));

    public static readonly BattleActionAsset Sandwich = Snack("Sandwich", Props.Sandwich()), Fish = Snack("Fish", Props.Fish());

    /// <summary>Is there at once: from where it is spawned to the object that it is aimed at.</summary>
    public static readonly BattleActionAsset Bolt = MakeBolt();

    /// <summary>Stands on the water under its cloud.</summary>
    public static readonly BattleActionAsset Thunder = MakeThunder();

    public static readonly BattleActionAsset Lid = MakeLid(), Boomerang = MakeBoomerang(), Leap = MakeLeap(), Ribbon = MakeRibbon();

    /// <summary>
    /// The tracks look for "Snack", not for the name given here, so the food must bring an object
    /// of that name. The bite falls at Lead, together with the crumbs. Those live up to 0.5 s,
    /// hence an end at 0.8 s although the last key is at 0.58 s.
    /// </summary>
    private static BattleActionAsset Snack(string name, SceneObject food) => Effect.Timed(
        new SceneObject(name) { food, Scatter(EffectShape.Drop, 9, Amber, 0.14f, 6, 0.5f, gravity: 14, delay: Lead) },
        new ClipBuilder("Gulp")
            .Scale("Snack", (0, 0), (0.12f, 1.15f), (Lead, 1), (Lead + 0.08f, 0.6f), (Lead + 0.2f, 0.55f), (Lead + 0.28f, 0))
            .Move("Snack", (0, 0, 1.2f, 0), (Lead, 0, 0.3f, 0), (Lead + 0.28f, 0, -0.3f, 0)).Until(Lead + 0.5f));

    /// <summary>
    /// A narrow pale core over a wide violet glow, both strung between the same two objects.
    /// Thunder's clip shows and hides it by the name "Lightning".
    /// </summary>
    private static SceneObject Lightning(SceneObject from, SceneObject to) => Effect.Piece("Lightning",
        new LineRenderer { Points = [from, to], Pieces = 9, Jitter = 0.6f, Width = 1.3f, Color = Violet, Light = 0.2f },
        new LineRenderer { Points = [from, to], Pieces = 9, Jitter = 0.6f, Width = 0.5f, Color = Pale, Light = 0.2f });

    private static BattleActionAsset MakeBolt()
    {
        // Bolt has nothing that travels, so the empty disc fills the component's moving and parent
        // slots. Only the far end is handed over as a target.
        var (from, to, spare) = (Effect.Piece("From", Glow(Violet, 1.6f)), new SceneObject("To"), new SceneObject("Disc"));
        var aim = new ElectrocuteVFX { MovingGO = spare, ParentBone = spare, TargetBone = to };
        return Effect.Timed(new SceneObject("Bolt") { aim, from, to, spare, Lightning(from, to) }, new ClipBuilder("Strike", 0.3f));
    }

    private static BattleActionAsset MakeThunder()
    {
        var (from, to) = (new SceneObject("From").At(0, 7, 0), new SceneObject("To").At(0, 1, -1));
        // The flash shows from 0.28 to 0.52 s, while the cloud draws in until Lead and then
        // bulges. The cloud sits just above the upper end of the lightning.
        return Effect.Timed(new SceneObject("Thunder") { from, to, Lightning(from, to), Props.Cloud().At(0, 7.2f, 0) },
            new ClipBuilder("Clap").Show("Lightning", Lead - 0.02f, Lead + 0.22f)
                .Scale("Cloud", (0, 0), (0.18f, 1.2f), (Lead, 0.9f), (Lead + 0.08f, 1.3f), (Lead + 0.35f, 1), (Lead + 0.5f, 0)));
    }

    private static BattleActionAsset MakeLid()
    {
        var (head, rest, foe) = (new SceneObject(Head) { Props.Lid() }, new SceneObject("Rest"), new SceneObject("Foe"));
        var aim = new ElectrocuteVFX { MovingGO = head, ParentBone = rest, TargetBone = foe, Offset = 0.6f, HighT = 1 };
        // Widths scales Width along the line, so the beam goes from about 2.5 at the resting place
        // to 4.3 at the foe.
        var dark =
            new LineRenderer { Points = [rest, foe], Width = 3.6f, Widths = Curve.Linear((0, 0.7f), (1, 1.2f)), Color = Ink, Light = 0 };
        return Effect.Timed(new SceneObject("Dark lantern") { aim, head, rest, foe, Effect.Piece("Dark", dark) },
            new ClipBuilder("Snuff").Show("Dark", Lead, Lead + 0.5f).Scale("Lid", (0, 0.3f), (Lead, 1), (Lead + 0.5f, 1), (Lead + 0.65f, 0))
                .Eased(Ease.OutQuad).Value<ElectrocuteVFX>("", effect => effect.T, (0, 0), (Lead, 1)));
    }

    private static BattleActionAsset MakeBoomerang()
    {
        var head =
            new SceneObject(Head) { Tail(Red, 1.1f, 0.3f), Glow(Gold, 1.4f), new SceneObject("Spin") { Props.Harpoon().At(0, 0, 0.6f) } };
        // FixedLegs and the 4 in the clip belong together: T runs evenly from 0 to 1 in 4 * Leg =
        // 0.8 s, so each leg takes 0.2 s and one full turn of the 1440 degrees.
        var aim = new BoomerangVFX { MovingGO = head, VerticalOffset = 1.6f, Update = true, FixedLegs = 4 };
        return Effect.Timed(new SceneObject("Boomerang") { aim, head }, new ClipBuilder("Round").Eased(Ease.Linear)
            .Value<BoomerangVFX>("", effect => effect.T, (0, 0), (4 * Leg, 1)).Turn("Spin", (0, 0, 0, 0), (4 * Leg, 0, 1440, 0)));
    }

    private static BattleActionAsset MakeLeap()
    {
        var head = new SceneObject(Head) { Tail(Gold, 1.5f, 0.25f), Glow(Gold, 1.8f), Props.Harpoon().Sized(1.7f) };
        var (high, root) = (new SceneObject("High").At(0, 7, 3), new SceneObject("Leap"));
        var aim = new PrecisionStrikeVFX
        {
            MovingGO = head, HighPosition = high, HighT = 0.25f, ChargeT = 0.48f, HitT = LongLead, RecoveryT = 1000, Move = true,
            HighCurveZ = Curve.Smooth((0, 0), (0.5f, 0.8f), (1, 1)),
        };
        root.Add([head, high]);
        root.Add(aim);
        // The component needs the timeline's player, which exists only once the timeline is added,
        // so it is connected last. T runs from 0 to 0.8 in 0.8 s and thus equals the clip's
        // seconds: HighT, ChargeT and HitT are times, and RecoveryT is never reached.
        aim.With(nameof(aim.Director), root.AddTimeline(new ClipBuilder("Leap")
            .Turn("Harpoon", (0, -70, 0, 0), (0.25f, -40, 0, 0), (0.45f, 45, 0, 0))
            .Scale("Harpoon", (LongLead + 0.1f, 1), (LongLead + 0.2f, 0))
            .Eased(Ease.Linear).Value<PrecisionStrikeVFX>("", effect => effect.T, (0, 0), (LongLead + 0.2f, LongLead + 0.2f))));
        return Effect.Of(root);
    }

    private static BattleActionAsset MakeRibbon()
    {
        var (from, to, shield) = (new SceneObject("From"), new SceneObject("To"), Effect.Piece("Shield", Glow(Gold, 2.4f)));
        var light = new LineRenderer { Points = [from, to], Pieces = 10, Sag = -2, Width = 0.7f, Color = Gold, Light = 0.25f };
        // The line sits on the root itself so that the track with the empty name finds it. That
        // track sets its width while the clip plays, peaking at 0.8 at Lead.
        return Effect.Timed(
            new SceneObject("Ribbon")
            {
                new ShieldUpVFX { InitBone = from, FinalBone = to, Shield = shield, Offset = 1 }, light, from, to, shield,
            },
            new ClipBuilder("Lend").Scale("Shield", (0, 0), (Lead, 1), (0.7f, 0))
                .Value<LineRenderer>("", line => line.Width, (0, 0), (Lead, 0.8f), (0.7f, 0)));
    }
}
