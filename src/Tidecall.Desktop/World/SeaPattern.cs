/*
 * Builds a repeating texture by working out a colour from a formula at each position. Load bends
 * the position with noise, measures it against jittered cell centres and layers more noise for the
 * clouds. The randomness comes from Hash, whose lattice coordinates are wrapped first, so that
 * opposite edges meet without a seam.
 */
namespace Tidecall.Desktop;

/// <summary>The water's tiling pattern. Red: the net of light between cells, green: soft clouds, blue: a dot in each cell.</summary>
internal static class SeaPattern
{
    private const int Cells = 9;

    public static uint Load() => FormulaTexture.Load(256, repeats: true, at =>
    {
        // The last term keeps the coordinates well above zero, so that the int casts in
        // DistancesToCells round down and its remainders are never negative.
        var point = at * Cells + new Vector2(Noise(at, 6, 5), Noise(at, 6, 9)) * 0.5f + new Vector2(Cells);
        var (nearest, second) = DistancesToCells(point);
        // On a border between cells both distances are equal and this is 1. The clamp also spares
        // Pow a negative base, which would give NaN.
        var net = Math.Clamp(1 - (second - nearest) * (1.35f + 0.9f * Noise(at, 5, 3)), 0, 1);
        var clouds = 0.5f * Noise(at, 4, 0) + 0.25f * Noise(at, 8, 1) + 0.125f * Noise(at, 16, 2);
        return new Color(MathF.Pow(net, 2.2f), clouds * 0.5f + 0.5f, 1.15f - nearest * 1.8f);
    });

    private static (float Nearest, float Second) DistancesToCells(Vector2 point)
    {
        float nearest = Cells, second = Cells;
        for (var i = 0; i < 25; i++)
        {
            var (x, y) = ((int)point.X + i % 5 - 2, (int)point.Y + i / 5 - 2);
            var center = new Vector2(x + 0.5f + 0.35f * Hash(x % Cells, y % Cells, 11), y + 0.5f + 0.35f * Hash(x % Cells, y % Cells, 12));
            // With 0.5 and 0.9 so far, a distance of 0.3 leaves 0.3 and 0.5, and one of 0.7 leaves
            // 0.5 and 0.7.
            var distance = Vector2.Distance(center, point);
            (nearest, second) = (MathF.Min(nearest, distance), MathF.Min(second, MathF.Max(nearest, distance)));
        }

        return (nearest, second);
    }

    /// <summary>Smooth, from -1 to 1, with so many bumps across the texture, and tiling.</summary>
    private static float Noise(Vector2 at, int period, int seed)
    {
        at *= period;
        var (x, y) = ((int)at.X, (int)at.Y);
        var (u, v) = (FormulaTexture.Step(0, 1, at.X - x), FormulaTexture.Step(0, 1, at.Y - y));
        float Row(int row) => float.Lerp(Hash(x % period, row % period, seed), Hash((x + 1) % period, row % period, seed), u);
        return float.Lerp(Row(y), Row(y + 1), v);
    }

    private static float Hash(int x, int y, int seed)
    {
        var bits = (uint)(x * 374761393 + y * 668265263 + seed * 1274126177);
        bits = (bits ^ bits >> 13) * 1274126177;
        return ((bits ^ bits >> 16) & 0xFFFF) / 32767.5f - 1;
    }
}
