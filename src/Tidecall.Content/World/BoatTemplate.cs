/*
 * Builds a boat's object tree in code, with empty containers for the character and the ride. Make
 * creates the parts first, then hands the same instances both to the tree and to the fields of the
 * Boat component, which it returns; the caller reaches the whole tree through that component's
 * Object. What belongs to the boat hangs under Motion and rocks with it, while foam, wake and
 * spray hang beside it and stay level. Animations find their targets by object name, so a renamed
 * part needs its clip changed too.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.World;

/// <summary>A boat without its models: what carries them, and what it does to the water.</summary>
internal static class BoatTemplate
{
    private static readonly Color Gleam = Color.Hex(0xFFD24A), PaleGleam = Color.Hex(0xFFF7C8);
    private static readonly Color Spume = Color.Hex(0xB8F2FF), Ember = Color.Hex(0xFF8A1E);

    public static Boat Make(string name, float x, float z, bool isOwn)
    {
        var (character, ride) = (new SceneObject("Character"), new SceneObject("Ride"));
        var (pointer, bloom, coins, upgrade) = (Pointer(), Bloom(), CoinBurst(), StatUpgrade());
        pointer.Active = isOwn;
        // Put into an array at once, because the jets are used three times below: in the tree, as
        // objects and for their particle systems. A lazy query would build new jets each time it
        // is read.
        SceneObject[] jets = [.. Sides.Select(Jet)];
        var body = new SceneObject("Motion") { character, ride, pointer, bloom, jets, coins.Object, upgrade.Object };

        // The wake is one unit long behind the boat's middle; the sizes of the foam trail stretch it.
        var wake = new SceneObject("Wake") { new SeaMark { Kind = SeaMarkKind.Wake, Radius = new(2.7f, 1) } };
        // Stretching the foam also stretches this offset: at a trail length of 5 the wake's middle
        // lies 5 behind the boat's, and at 9.5 it lies 9.5 behind. So the trail lengthens
        // backwards.
        var foam = new SceneObject("Foam") { wake.At(0, 0, -1) };
        var boat = new Boat
        {
            CharacterContainer = character,
            RideContainer = ride,
            PlayerPointer = pointer,
            CharacterBloom = bloom,
            GrabbedCoinsPS = coins,
            StatUpgradeTimeline = upgrade,
            DefaultDelayMagnetize = 0.06f,
            RotationSpeedDEG = 40,
            ResumeBoatingRotationSpeed = 45,
            FoamMesh = foam,
            FoamTrailSizeIdle = new(0.5f, 1, 0.6f),
            FoamTrailSizeMoving = new(1, 1, 5),
            FoamTrailSizeQuickBattle = new(1.3f, 1, 9.5f),
            JetSceneObjects = jets,
            JetParticleSystems = [.. jets.SelectMany(jet => jet.GetAllBelow<ParticleSystem>())],
        };
        var hull = new SceneObject("Hull foam") { new SeaMark { Radius = new(1.9f, 2.8f), Strength = 0.85f } }.At(0, 0, 0.1f);
        // The floater sits on the outer object and the rocking moves the inner one, so each has a
        // transform of its own.
        var swell = new SceneObject("Swell") { new Floater(), body };
        new SceneObject(name) { boat, new DamageFeedbackHandler { IsPlayer = true }, Rocking(body), swell, hull, foam,
            Sides.Select(Spray) }.At(x, 0, z);
        return boat;
    }

    /// <summary>
    /// Each curve ends on the value it starts with, and the pitch also on the same slope, so that
    /// the motion can repeat without a jerk. The pitch is -2 halfway up the rise, about 0 at the
    /// crest and 2 halfway down.
    /// </summary>
    private static BoatWaveMotion Rocking(SceneObject body) => new()
    {
        MotionRoot = body,
        WaveLength = 19,
        WaveSpeed = 5,
        PositionYCurve = Curve.Flat((0, 0.02f), (0.5f, 0.12f), (1, 0.02f)),
        PositionZCurve = Curve.Flat((0, 0.1f), (0.5f, -0.1f), (1, 0.1f)),
        PitchCurve = new Curve(new(0, 0, -12, -12), new(0.25f, -2), new(0.75f, 2), new(1, 0, -12, -12)),
    };

    private static SceneObject Spray(int side) => new SceneObject("Spray")
    {
        new ParticleSystem
        {
            // No rate is set here; BowSpray carries it. Without the stray, a drop thrown up at 2.2
            // from a height of 0.2 is back at water level after about 0.57 s, so even the longest
            // lifetime, 0.55 s, ends just before that.
            Shape = EffectShape.Drop, IsLooping = true, Lifetime = (0.3f, 0.55f), Size = (0.06f, 0.13f), OtherColor = Spume,
            Velocity = new(side * 1.3f, 2.2f, -3.5f), VelocityStray = new(0.9f, 0.9f, 1), Gravity = 9,
        },
        new BowSpray { Rate = 14 },
    }.At(side * 1.05f, 0.2f, 1.5f);

    /// <summary>A flame that licks back over the wake, white where it leaves the stern.</summary>
    private static SceneObject Jet(int side)
    {
        var flame = Flame();
        var sparks = new ParticleSystem
        {
            Shape = EffectShape.Star, IsLooping = true, Rate = 16, Lifetime = (0.25f, 0.5f), Size = (0.1f, 0.22f), Growth = -0.3f,
            Velocity = new(side * 0.6f, 2.2f, -10), VelocityStray = new(1.2f, 1.2f, 2), Gravity = 7, Color = Gleam, OtherColor = Ember,
            Light = 0.6f,
        };
        var jet = new SceneObject("Jet") { flame, sparks, new Flare { Size = 1.3f, Color = Ember.WithAlpha(0.5f) } };
        // Only the flame flickers; sparks and flare keep still. It gets longer as it gets
        // narrower, and the last key repeats the first, which hides the seam of the loop.
        jet.AddAnimation(new ClipBuilder("Flicker").Looping().Smooth().Stretch(
            "Flame", (0, 1, 1, 1), (0.05f, 0.9f, 1, 1.2f), (0.11f, 1.08f, 1, 0.9f), (0.16f, 0.94f, 1, 1.12f), (0.22f, 1, 1, 1)));
        return jet.At(side * 0.62f, 0.5f, -1.75f).Hidden();
    }

    /// <summary>Three tongues, one over the other, as a draughtsman would put them down.</summary>
    private static SceneObject Flame()
    {
        var rig = new Rig(Fineness.Game);
        // From the outside in, each tongue is narrower, shorter and higher than the one before, so
        // the paler ones show on top and the orange is left as a rim.
        rig.Put(Tongue(0.42f, 3.2f, 0, 0xFF7A1A), Tongue(0.3f, 2.7f, 0.16f, 0xFFC02E), Tongue(0.17f, 2.1f, 0.3f, 0xFFFBE6));
        return rig.ToProp("Flame", material: new Material { Shader = Shaders.Unlit, Values = { [Shaders.Light] = 0.1f } });

        // The tongue lies from z = 0 back to -length, so the fade value runs from -0.9 at the
        // stern through 0 at six tenths of the length to 0.6 at the tip. Dividing by the length
        // gives all three tongues the same course.
        static Shape Tongue(float width, float length, float height, uint color) =>
            ShapeMaker.Turned(10, (0.6f, 0), (1, 0.2f), (0.92f, 0.42f), (0.5f, 0.72f), (0, 1)).Turn(-90)
                .Size(width, width / 2, length).Move(0, height, 0)
                .Paint(Hex(color)).Fade(place => -1.5f * place.Z / length - 0.9f).Smooth().Ink(0).Lit(0);
    }

    private static SceneObject Pointer()
    {
        var rig = new Rig(Fineness.CloseUp);
        rig.Put(ShapeMaker.Turned(4, (0, -0.34f), (0.24f, 0.06f), (0, 0.18f)).Paint(Hex(0xFF9A1E), Hex(0xFFF0A0)).Glow(0.35f).Flat());
        var pointer = new SceneObject("Pointer") { rig.ToProp("Gem", material: new Material { DisabledPasses = [Shaders.ShadowPass] }) };
        // The gem has four equal sides, so a quarter turn per loop ends on the look it began with.
        // The turn is linear to keep an even pace across the seam, while the hover is eased.
        pointer.AddAnimation(new ClipBuilder("Hover").Looping()
            .Move("Gem", (0, 0, 0, 0), (0.8f, 0, 0.16f, 0), (1.6f, 0, 0, 0))
            .Eased(Ease.Linear).Turn("Gem", (0, 0, 0, 0), (1.6f, 0, 90, 0)));
        return pointer.At(0, 3.75f, 0);
    }

    private static SceneObject Bloom() =>
        new SceneObject("Bloom") { new Flare { Size = 2.1f, Color = Gleam.WithAlpha(0.7f) } }.At(0, 1.7f, 0).Hidden();

    private static ParticleSystemHolder CoinBurst()
    {
        // Doesn't play when enabled, so the four stars wait until they are played through the
        // holder.
        var stars = new ParticleSystem
        {
            Shape = EffectShape.Star, PlaysOnEnable = false, Duration = 0.1f, Bursts = [new(4)], Lifetime = (0.3f, 0.5f),
            Extents = new(0.5f), Speed = (1.5f, 3.5f), Size = (0.2f, 0.38f), Growth = -0.3f, Spin = (-120, 120),
            Color = Gleam, OtherColor = PaleGleam, Light = 0.3f,
        };
        var holder = new ParticleSystemHolder { ListParticleSytems = [stars] };
        new SceneObject("Coins caught") { stars, holder }.At(0, 1.5f, 0.6f);
        return holder;
    }

    private static TimelinePlayer StatUpgrade()
    {
        var rings = new ParticleSystem
        {
            Shape = EffectShape.Ring, Facing = Facing.Flat, Duration = 0.7f, Bursts = [new(1), new(1, 0.25f), new(1, 0.5f)], IsLocal = true,
            Lifetime = 0.9f, Size = 2, Growth = -1.2f, Velocity = new(0, 3.6f, 0), Color = Gleam, Light = 0.4f,
        };
        var rays = new ParticleSystem
        {
            Shape = EffectShape.Streak, Facing = Facing.Along, Duration = 0.9f, Rate = 45, IsLocal = true, Emitter = EmitterShape.Circle,
            Extents = new(1.3f), Lifetime = 0.55f, Size = (0.1f, 0.17f), Velocity = new(0, 6.5f, 0), Color = Gleam, OtherColor = PaleGleam,
            Light = 0.5f,
        };
        var halo = new SceneObject("Halo") { new Flare { Size = 2.6f, Color = Gleam } };
        var glow = new SceneObject("Glow") { rings, rays, halo.At(0, 1.3f, 0) };
        // Glow stays on for 1.6 s so that nothing is cut off: the last ring starts at 0.5 s and is
        // gone at 1.4 s, the last rays at 0.9 + 0.55 = 1.45 s, and the halo has faded by 1.4 s.
        // Longer effects need a longer Show.
        return new SceneObject("Stat upgrade") { glow.At(0, 0.3f, 0).Hidden() }.AddTimeline(new ClipBuilder("Stat upgrade")
            .Show("Glow", 0, 1.6f)
            .Alpha<Flare>("Halo", flare => flare.Color, (0, 0), (0.3f, 0.7f), (1.4f, 0)));
    }
}
