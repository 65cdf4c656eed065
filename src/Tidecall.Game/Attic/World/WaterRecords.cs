/*
 * These types hold values and have no behaviour. `WaterGeneratorSettings` gathers the
 * `LoDSettings`, while `Wave` and `BasicWaves` stand apart.
 */
namespace Tidecall.Game.Attic;

// Records that describe how a water look was authored. The running game reads none of them.

public readonly record struct Wave(float Amplitude, float Direction, float Wavelength);

/// <summary>
/// As a class it is compared by reference, so two with the same numbers are not equal, unlike two
/// `Wave` values.
/// </summary>
public sealed class BasicWaves : IData
{
    public int NumWaves { get; init; } = 6;

    public float Amplitude { get; init; }

    public float Direction { get; init; }

    public float Wavelength { get; init; }
}

public sealed class LoDSettings : IData
{
    public float ScreenRelativeTransitionHeight { get; init; } = 0.5f;

    public float DivisionsPerMeter { get; init; }
}

public sealed class WaterGeneratorSettings : Asset
{
    /// <summary>
    /// Empty by default, so it can be looped over without a null check.
    /// </summary>
    public LoDSettings[] LodSettings { get; init; } = [];

    public Material? Material { get; init; }

    public string WaterLayer { get; init; } = "";

    public int NumberOfPatches { get; init; } = 5;

    public float RiverWidth { get; init; } = 40;

    public Curve WidthInterpolation { get; init; } = new();
}
