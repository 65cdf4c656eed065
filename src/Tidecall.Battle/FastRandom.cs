namespace Tidecall.Battle;

/// <summary>A 128-bit xorshift generator: the only source of chance in a battle.</summary>
public sealed class FastRandom
{
    private const uint Y = 842502087, Z = 3579807591, W = 273326509;
    private const double UnitScale = 1.0 / (1L << 31);

    private uint x, y, z, w;

    public FastRandom(int seed) => Reinitialise(seed);

    public void Reinitialise(int seed) => (x, y, z, w) = ((uint)seed, Y, Z, W);

    public double NextDouble()
    {
        var t = x ^ (x << 11);
        (x, y, z) = (y, z, w);
        w = w ^ (w >> 19) ^ t ^ (t >> 8);
        return (w & int.MaxValue) * UnitScale;
    }
}
