namespace Tidecall.Engine;

/// <summary>A tiny random generator of an effect's own: the same seed gives the same pattern.</summary>
internal struct Dice(int seed)
{
    private uint state = (uint)seed;

    /// <summary>From 0 up to 1.</summary>
    public float Next()
    {
        state = state * 747796405 + 2891336453;
        var bits = (state >> (int)(state >> 28) + 4 ^ state) * 277803737;
        return ((bits >> 22 ^ bits) >> 8) / (float)(1 << 24);
    }

    public float Within(Spread spread) => float.Lerp(spread.Min, spread.Max, Next());

    /// <summary>Each coordinate from -1 to 1.</summary>
    public Vector3 InCube() => new Vector3(Next(), Next(), Next()) * 2 - Vector3.One;

    public Vector3 Direction()
    {
        var y = Next() * 2 - 1;
        var (sin, cos) = MathF.SinCos(Next() * MathF.Tau);
        var radius = MathF.Sqrt(1 - y * y);
        return new Vector3(sin * radius, y, cos * radius);
    }
}
