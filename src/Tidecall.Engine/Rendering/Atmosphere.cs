namespace Tidecall.Engine;

/// <summary>The light and the air of a place. The defaults are a clear noon.</summary>
public sealed class Atmosphere : Asset
{
    /// <summary>From the ground to the sun.</summary>
    public Vector3 Sun { get; init; } = new(-0.45f, 0.80f, -0.38f);

    /// <summary>What a colour is multiplied by in the sun.</summary>
    public Color Sunlight { get; init; } = new(1.10f, 1.04f, 0.94f);

    /// <summary>What a colour is multiplied by in the shade.</summary>
    public Color Shade { get; init; } = new(0.68f, 0.66f, 0.88f);

    /// <summary>Light from the water on faces that look down.</summary>
    public Color Bounce { get; init; } = new(0.06f, 0.16f, 0.18f);

    public Color Rim { get; init; } = new(0.75f, 0.85f, 0.80f);

    /// <summary>The colour of the horizon, which far things take on.</summary>
    public Color Haze { get; init; } = Color.Hex(0xA9E6FA);

    public float HazeStart { get; init; } = 55;

    public float HazeEnd { get; init; } = 235;

    public Color SunGlow { get; init; } = Color.Hex(0xFFF2C8);

    public Color LowSky { get; init; } = Color.Hex(0x7CCBFA);

    public Color HighSky { get; init; } = Color.Hex(0x2F8DEB);

    /// <summary>Its alpha is its strength.</summary>
    public Color Aurora { get; init; }
}
