using static Tidecall.Content.Effects.Inks;

namespace Tidecall.Content.Effects;

/// <summary>The kinds of particles that effects are put together from. Sizes are half widths in metres.</summary>
internal static class Sparks
{
    private const float Instant = 0.01f;

    // Effects lie on a bright sea, where pure added light turns every colour white.
    private const float Shine = 0.25f;

    // Far enough before a figure that neither it, its neighbour nor the water cuts a burst.
    private const float InFront = 6;

    private static readonly Curve Pop = Curve.Smooth((0, 0.45f), (0.22f, 1), (1, 0));
    private static readonly Curve Widen = Curve.Smooth((0, 0.25f), (0.35f, 0.8f), (1, 1));
    private static readonly Curve Dwindle = Curve.Linear((0, 1), (0.5f, 0.85f), (1, 0));
    private static readonly Curve Swell = Curve.Smooth((0, 0.2f), (0.25f, 1), (0.75f, 0.9f), (1, 0));
    private static readonly Gradient Solid = Gradient.Of(White, White);

    /// <summary>One picture that pops up and shrinks away.</summary>
    public static ParticleSystem Flash(EffectShape shape, Color color, float size, float seconds = 0.28f, float delay = 0) => new()
    {
        Shape = shape, Duration = Instant, Delay = delay, Bursts = [new(1)], IsLocal = true, Lifetime = seconds, Size = size,
        SizeOverLife = Pop, Angle = (-25, 25), Color = color, ColorOverLife = Solid, Light = Shine, DepthBias = InFront,
    };

    /// <summary>A ring that widens and fades.</summary>
    public static ParticleSystem Ring(
        Color color, float size, float seconds = 0.36f, float delay = 0, Facing facing = Facing.Camera) => new()
    {
        Shape = EffectShape.Ring, Facing = facing, Duration = Instant, Delay = delay, Bursts = [new(1)], IsLocal = true, Lifetime = seconds,
        Size = size, SizeOverLife = Widen, Color = color, Light = Shine, DepthBias = facing == Facing.Flat ? 0 : InFront,
    };

    /// <summary>A crescent that sweeps round from an angle.</summary>
    public static ParticleSystem Sweep(Color color, float size, float angle, float spin) => new()
    {
        Shape = EffectShape.Slash, Duration = Instant, Bursts = [new(1)], IsLocal = true, Lifetime = 0.3f, Size = size, Growth = size,
        Angle = (angle - 12, angle + 12), Spin = spin, Color = color, Light = Shine, DepthBias = InFront,
    };

    /// <summary>Bits that fly apart and slow down.</summary>
    public static ParticleSystem Scatter(
        EffectShape shape, int count, Color color, float size, float speed,
        float seconds = 0.5f, float gravity = 0, float delay = 0) => new()
    {
        Shape = shape, Facing = shape == EffectShape.Streak ? Facing.Along : Facing.Camera, Stretch = 0.5f, Emitter = EmitterShape.Hoop,
        Duration = Instant, Delay = delay, Bursts = [new(count)], IsLocal = true, Extents = new(0.5f), Speed = (speed * 0.8f, speed * 1.6f),
        Drag = 5, Gravity = gravity, Lifetime = (seconds * 0.65f, seconds), Size = (size * 0.6f, size), SizeOverLife = Dwindle,
        Angle = (-30, 30), Spin = (-140, 140), Color = color, OtherColor = Color.Lerp(color, White, 0.45f), ColorOverLife = Solid,
        Light = LightOf(shape, color), DepthBias = InFront,
    };

    /// <summary>Water thrown up from a circle, at once or for a time.</summary>
    public static ParticleSystem Spray(EffectShape shape, int count, float size, float radius, float upward, float seconds = 0) => new()
    {
        Shape = shape, Emitter = EmitterShape.Circle, Duration = MathF.Max(seconds, Instant), Bursts = seconds > 0 ? [] : [new(count)],
        Rate = seconds > 0 ? count / seconds : 0, IsLocal = true, Extents = new(radius), Speed = (0.4f, 2.6f), Velocity = new(0, upward, 0),
        VelocityStray = new(0, upward * 0.4f, 0), Gravity = 22, Lifetime = (upward / 15, upward / 10), Size = (size * 0.5f, size),
        SizeOverLife = Dwindle, Angle = (0, 360), OtherColor = Foam, ColorOverLife = Solid, Light = Shine,
    };

    /// <summary>Things that rise (or fall) out of a level square, for a time or without end.</summary>
    public static ParticleSystem Drift(
        EffectShape shape, float rate, Color color, float size, float radius, float upward, float seconds = 0, float life = 0.8f) => new()
    {
        Shape = shape, Facing = shape == EffectShape.Streak ? Facing.Along : Facing.Camera, Emitter = EmitterShape.Box,
        IsLooping = seconds == 0, Duration = seconds == 0 ? 1 : seconds, Rate = rate, IsLocal = true, Extents = new(radius, 0.2f, radius),
        Velocity = new(0, upward, 0), VelocityStray = new(0.3f, MathF.Abs(upward) * 0.25f, 0.3f), Lifetime = (life * 0.7f, life),
        Size = (size * 0.6f, size), SizeOverLife = Swell, Angle = (-14, 14), Color = color, OtherColor = Color.Lerp(color, White, 0.35f),
        ColorOverLife = Solid, Light = LightOf(shape, color), DepthBias = 1.5f,
    };

    /// <summary>Bits that are drawn in from a level circle.</summary>
    public static ParticleSystem Gather(EffectShape shape, float rate, Color color, float size, float radius, float seconds) => new()
    {
        Shape = shape, Facing = shape == EffectShape.Streak ? Facing.Along : Facing.Camera, Emitter = EmitterShape.Circle,
        Duration = seconds,
        Rate = rate, IsLocal = true, Extents = new(radius), Speed = -radius / 0.35f, Lifetime = 0.33f, Size = (size * 0.6f, size),
        SizeOverLife = Swell, Color = color, OtherColor = Pale, ColorOverLife = Solid, Light = Shine, DepthBias = 2,
    };

    /// <summary>What a missile leaves behind, so many for each metre.</summary>
    public static ParticleSystem Wake(EffectShape shape, float density, Color color, float size, float gravity = 0) => new()
    {
        Shape = shape, IsLooping = true, RatePerMetre = density, Extents = new(0.2f), Speed = (0.2f, 1.4f), Gravity = gravity,
        Lifetime = (0.2f, 0.36f), Size = (size * 0.55f, size), SizeOverLife = Dwindle, Angle = (-25, 25), Color = color,
        OtherColor = Color.Lerp(color, White, 0.5f), ColorOverLife = Solid, MaxParticles = 40,
    };

    public static TrailRenderer Tail(Color color, float width, float seconds = 0.2f) =>
        new() { Color = color, Width = width, Lifetime = seconds, Widths = Curve.Linear((0, 1), (1, 0.1f)), Light = Shine };

    public static Flare Glow(Color color, float size) => new() { Color = color, Size = size, Light = 0.4f };

    public static Flare Sign(EffectShape shape, Color color, float size) => new() { Shape = shape, Color = color, Size = size, Light = 0 };

    // The shaded side of a white puff would look like smoke.
    private static float LightOf(EffectShape shape, Color color) => shape == EffectShape.Puff && color.G > 0.9f ? Shine : 0;
}
