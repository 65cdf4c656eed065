namespace Tidecall.Engine;

/// <summary>The swell: four sines that the sea's shader and whatever floats agree on.</summary>
public static class SeaWaves
{
    /// <summary>Everything on the water repeats after so many metres and seconds, so that both may wrap without a jump.</summary>
    public const float Length = 200, Period = 60;

    private const float PerLength = MathF.Tau / Length, PerPeriod = MathF.Tau / Period;

    private static readonly Vector4[] sines =
    [
        new(0.32f, 13 * PerLength, 10 * PerPeriod, 0.15f),
        new(-0.55f, 10 * PerLength, 14 * PerPeriod, 0.09f),
        new(0.12f, -27 * PerLength, 18 * PerPeriod, 0.06f),
        new(0.9f, 18 * PerLength, 22 * PerPeriod, 0.035f),
    ];

    /// <summary>Each: radians a metre along x and along z, radians a second, height.</summary>
    public static ReadOnlySpan<Vector4> Sines => sines;

    public static float HeightAt(float x, float z, ShaderValues globals)
    {
        var travelled = globals.GetVector(Shaders.Globals.PlayerPosition).Z;
        var time = globals.GetFloat(Shaders.Globals.WaterTime);
        var height = 0f;
        foreach (var sine in sines)
            height += sine.W * MathF.Sin(sine.X * x + sine.Y * (z + travelled) + sine.Z * time);
        return height;
    }
}
