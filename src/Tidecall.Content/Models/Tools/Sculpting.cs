namespace Tidecall.Content;

/// <summary>
/// The small words of model code, for <c>using static</c>. Paint is a vector of red, green and blue, so it can be scaled.
/// </summary>
public static class Sculpting
{
    public const float Degree = MathF.PI / 180;

    public static readonly Vector3 White = Vector3.One, Gold = Hex(0xFFC23A), Cream = Hex(0xFFF1D6), Coral = Hex(0xF2495C);
    public static readonly Vector3 Oilskin = Hex(0xFFC62E), Navy = Hex(0x27346B), Wood = Hex(0xC98349), Lamp = Hex(0xFFD24A);
    public static readonly Vector3 Dark = Hex(0x1B1838);

    /// <summary>Left and right, as signs of x.</summary>
    public static IReadOnlyList<int> Sides { get; } = [-1, 1];

    public static Vector3 V(float x, float y, float z) => new(x, y, z);

    public static Vector3 Hex(uint rgb) => Color.Hex(rgb).ToVector3();

    public static Vector3 Mix(Vector3 from, Vector3 to, float t) => Vector3.Lerp(from, to, Math.Clamp(t, 0, 1));

    /// <summary>Which of so many equal slices around the upright axis a point lies in, counted from straight ahead.</summary>
    public static int Slice(Vector3 point, int slices) => (int)((MathF.Atan2(point.X, point.Z) / MathF.Tau + 1) * slices) % slices;

    /// <summary>The direction so many degrees to the right of ahead, and so many above the horizon.</summary>
    public static Vector3 Toward(float around, float up = 0)
    {
        var level = MathF.Cos(up * Degree);
        return V(MathF.Sin(around * Degree) * level, MathF.Sin(up * Degree), MathF.Cos(around * Degree) * level);
    }

    /// <summary>Directions spread evenly over a ball, from its top to its bottom.</summary>
    public static IEnumerable<Vector3> Scatter(int count) =>
        Enumerable.Range(0, count).Select(i => Toward(i * 137.508f, MathF.Asin(1 - 2 * (i + 0.5f) / count) / Degree));

    /// <summary>The place at t, from 0 to 1, on a smooth path through the points.</summary>
    public static Vector3 Along(Vector3[] path, float t)
    {
        var (i, f) = Stretch(path.Length, t);
        Vector3 b = path[i], c = path[i + 1];
        Vector3 a = i > 0 ? path[i - 1] : b * 2 - c, d = i + 2 < path.Length ? path[i + 2] : c * 2 - b;
        return 0.5f * (2 * b + (c - a) * f + (2 * a - 5 * b + 4 * c - d) * f * f + (3 * b - a - 3 * c + d) * f * f * f);
    }

    public static float Along(float[] values, float t)
    {
        if (values.Length == 1) return values[0];

        var (i, f) = Stretch(values.Length, t);
        return float.Lerp(values[i], values[i + 1], f);
    }

    /// <summary>Smooth noise from -1 to 1 that changes about once a unit.</summary>
    public static float Noise(Vector3 point)
    {
        int x = (int)MathF.Floor(point.X), y = (int)MathF.Floor(point.Y), z = (int)MathF.Floor(point.Z);
        var t = point - V(x, y, z);
        t = t * t * (new Vector3(3) - 2 * t);
        float Row(int atY, int atZ) => float.Lerp(Lattice(x, atY, atZ), Lattice(x + 1, atY, atZ), t.X);
        float Layer(int atZ) => float.Lerp(Row(y, atZ), Row(y + 1, atZ), t.Y);
        return float.Lerp(Layer(z), Layer(z + 1), t.Z);
    }

    private static float Lattice(int x, int y, int z)
    {
        var hash = (uint)(x * 374761393 + y * 668265263 + z * 1442695041);
        hash = (hash ^ hash >> 13) * 1274126177;
        return ((hash ^ hash >> 16) & 0xFFFF) / 32767.5f - 1;
    }

    private static (int Index, float Share) Stretch(int points, float t)
    {
        var place = Math.Clamp(t, 0, 1) * (points - 1);
        var index = Math.Min((int)place, points - 2);
        return (index, place - index);
    }
}
