/*
 * The constructor marks the grid cells that the shapes' triangles touch, and HiddenAt then walks
 * rays through them to weigh how much is blocked near a point. The grid holds surfaces, not
 * insides, and stays as it is once built. Points given to HiddenAt must lie within the shapes'
 * bounds, as IndexOf does not check its range.
 */
namespace Tidecall.Content;

/// <summary>How much of the sky over a point the model itself hides, found by short rays through a coarse grid of it.</summary>
internal sealed class Daylight
{
    /// <summary>
    /// A ray ends at most 1.1 + 10 = 11.1 cells from its point, so 14 spare cells on each side keep
    /// its index in range.
    /// </summary>
    private const int RayLength = 11, Margin = RayLength + 3;

    private static readonly Vector3[] Rays = [.. Sculpting.Scatter(40)];

    private readonly bool[] solid;
    private readonly Vector3 origin;
    private readonly float cell;
    private readonly int width, height;

    public Daylight(IReadOnlyList<Shape> shapes)
    {
        // Aggregate has no seed here, so an empty list throws.
        var bounds = shapes.Select(shape => shape.Bounds).Aggregate((all, next) => all.Including(next));
        var size = bounds.Size;
        // Larger models get larger cells: 3 x 2 x 4 m gives 2.88 / 42 = 0.069 m. This must be set
        // before origin and Cells, which use it.
        cell = MathF.Max(MathF.Max(0.03f, size.Length() / 300), MathF.Cbrt(size.X * size.Y * size.Z) / 42);
        origin = bounds.Min - new Vector3(Margin * cell);
        (width, height) = (Cells(size.X), Cells(size.Y));
        solid = new bool[width * height * Cells(size.Z)];
        foreach (var shape in shapes)
        {
            foreach (var first in shape.Triangles()) Fill(shape.PointAt(first), shape.PointAt(first + 1), shape.PointAt(first + 2));
        }
    }

    /// <summary>0 under the open sky, 1 in a corner.</summary>
    public float HiddenAt(Vector3 point, Vector3 normal)
    {
        float hidden = 0, all = 0;
        var start = point + normal * cell * 1.1f;
        foreach (var ray in Rays)
        {
            var weight = Vector3.Dot(ray, normal);
            if (weight < 0.15f) continue;

            weight *= 0.6f + 0.4f * MathF.Max(0, ray.Y + 0.3f);
            all += weight;
            // Starting at 2 keeps a surface from hiding itself.
            var reach = 2;
            while (reach < RayLength && !solid[IndexOf(start + ray * (cell * reach))]) reach++;
            // A hit at 2 counts for 0.86 of the ray's weight, one at 10 for only 0.29.
            if (reach < RayLength) hidden += weight * (1 - reach / 14f);
        }
        return all > 0 ? MathF.Min(1, hidden / all * 1.25f) : 0;
    }

    private int Cells(float metres) => (int)(metres / cell) + 2 * Margin + 1;

    private int IndexOf(Vector3 point)
    {
        var place = (point - origin) / cell;
        return (int)place.X + width * ((int)place.Y + height * (int)place.Z);
    }

    private void Fill(Vector3 a, Vector3 b, Vector3 c)
    {
        // Keeps samples at most 1 / 1.4 = 0.71 cells apart along ab and ac, until the cap of 60
        // steps.
        var steps = Math.Clamp((int)(MathF.Max(Vector3.Distance(a, b), Vector3.Distance(a, c)) / cell * 1.4f) + 1, 1, 60);
        Vector3 towardB = (b - a) / steps, towardC = (c - a) / steps;
        for (var i = 0; i <= steps; i++)
        {
            for (var j = 0; j <= steps - i; j++) solid[IndexOf(a + towardB * i + towardC * j)] = true;
        }
    }
}
