namespace Tidecall.Core;

/// <summary>The one shared random generator of the main thread. Battles have their own.</summary>
public static class Rng
{
    private const int Steps = 1 << 24;
    private static Random source = new();

    /// <summary>From 0 to 1, both ends included.</summary>
    public static float Value => source.Next(Steps + 1) / (float)Steps;

    public static void Seed(int seed) => source = new Random(seed);

    /// <summary>From min up to, but not including, max; min when the range is empty.</summary>
    public static int Range(int min, int max) => max <= min ? min : source.Next(min, max);

    public static float Range(float min, float max) => min + (max - min) * Value;
}
