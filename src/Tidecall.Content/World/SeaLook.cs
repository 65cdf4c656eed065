/*
 * Describes how each sea looks and turns that into scene objects. The static looks are built once,
 * so users of a look share its water material, and a change to that material reaches them all.
 * Heaven builds a new tree on each call from the atmosphere, the cloud tint and the snow flag.
 */
using static Tidecall.Core.Color;

namespace Tidecall.Content.World;

/// <summary>The light, sky, water and weather of one sea.</summary>
public sealed record SeaLook(Atmosphere Air, Material Water, Color Clouds)
{
    public static SeaLook LullabyBay { get; } = new(
        new Atmosphere
        {
            Sun = new(-0.58f, 0.62f, -0.42f),
            Sunlight = new(1.13f, 1.03f, 0.92f),
            Shade = new(0.70f, 0.65f, 0.86f),
            Bounce = new(0.07f, 0.16f, 0.16f),
            Rim = new(0.95f, 0.80f, 0.66f),
            Haze = Hex(0xFFF3D8),
            HazeStart = 78,
            HazeEnd = 232,
            SunGlow = Hex(0xFFE0A0),
            LowSky = Hex(0xFFCEAC),
            HighSky = Hex(0x86B0FF),
        },
        WaterOf(deep: 0x0A7CCA, mid: 0x1CB6DE, shallow: 0x62F8DA, foam: 0xFFFCF2, sheen: 0xB4F8F0),
        Clouds: Hex(0xFFF0EA));

    /// <summary>
    /// Sets only the haze distances and leaves the rest to the defaults of Atmosphere, so changing
    /// those defaults changes this sea.
    /// </summary>
    public static SeaLook ParasolAtolls { get; } = new(
        new Atmosphere { HazeStart = 70, HazeEnd = 228 },
        WaterOf(deep: 0x0C6FC4, mid: 0x17A3E0, shallow: 0x4FF0DC, foam: 0xF6FFFD, sheen: 0x9CE6FA),
        Clouds: White);

    public static SeaLook LanternFloes { get; } = new(
        new Atmosphere
        {
            Sun = new(0.55f, 0.55f, -0.45f),
            Sunlight = new(1.12f, 0.94f, 0.90f),
            Shade = new(0.50f, 0.50f, 0.88f),
            Bounce = new(0.10f, 0.12f, 0.26f),
            Rim = new(1.0f, 0.66f, 0.80f),
            Haze = Hex(0xF7B4CF),
            HazeStart = 62,
            HazeEnd = 224,
            SunGlow = Hex(0xFFD9A0),
            LowSky = Hex(0xA77BE0),
            HighSky = Hex(0x3B2F9E),
            Aurora = Hex(0x59FFCC, 0.7f),
        },
        WaterOf(deep: 0x2B3CA0, mid: 0x4870DC, shallow: 0x7CE9FF, foam: 0xFFF6FF, sheen: 0xDCB0F5),
        Clouds: White) { HasSnow = true };

    /// <summary>
    /// False unless an initialiser sets it, as LanternFloes does.
    /// </summary>
    public bool HasSnow { get; init; }

    /// <summary>The sky with its clouds, and the weather over the fleet.</summary>
    public SceneObject Heaven()
    {
        var heaven = new SceneObject("Heaven") { new Sky { Atmosphere = Air }, CloudBank.Make(Clouds) };
        if (HasSnow)
            heaven.Add(Snowfall());
        return heaven;
    }

    /// <summary>
    /// Takes colours as plain hex numbers and files each under the key that the sea shader reads.
    /// </summary>
    private static Material WaterOf(uint deep, uint mid, uint shallow, uint foam, uint sheen) => new()
    {
        Shader = Shaders.Sea,
        Values =
        {
            [Shaders.Deep] = Hex(deep), [Shaders.Mid] = Hex(mid), [Shaders.Shallow] = Hex(shallow),
            [Shaders.Foam] = Hex(foam), [Shaders.Sheen] = Hex(sheen),
        },
    };

    private static SceneObject Snowfall() => new SceneObject("Snow")
    {
        new ParticleSystem
        {
            // About 30 × 5 = 150 flakes are alive at once. In its life a flake falls about 6 units
            // and drifts 11 toward negative z, so one from the middle of the box ends near y 2, z
            // -3.
            Shape = EffectShape.Drop, IsLooping = true, Rate = 30, Lifetime = 5, Size = (0.035f, 0.08f),
            Emitter = EmitterShape.Box, Extents = new(13, 4, 19), Velocity = new(0, -1.2f, -2.2f), VelocityStray = new(0.5f, 0.2f, 0.4f),
        },
    }.At(0, 8, 8);
}
