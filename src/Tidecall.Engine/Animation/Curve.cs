namespace Tidecall.Engine;

/// <summary>A point of a curve with the slopes at which the curve arrives and leaves. An infinite slope makes a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A value over time: cubic pieces between keys, the end values held outside them.</summary>
public sealed class Curve : IData
{
    public Curve()
    {
    }

    public Curve(params CurveKey[] keys) => Keys = keys;

    /// <summary>In order of time.</summary>
    public CurveKey[] Keys { get; init; } = [];

    /// <summary>The time of the last key.</summary>
    public float Duration => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>From (0, 0) to (1, 1) with flat ends: 3t² - 2t³.</summary>
    public static Curve EaseInOut() => Flat((0, 0), (1, 1));

    /// <summary>Comes to rest at every point.</summary>
    public static Curve Flat(params (float Time, float Value)[] points) => new([.. points.Select(p => new CurveKey(p.Time, p.Value))]);

    /// <summary>Holds each value until the next point.</summary>
    public static Curve Steps(params (float Time, float Value)[] points) =>
        new([.. points.Select(p => new CurveKey(p.Time, p.Value, float.PositiveInfinity, float.PositiveInfinity))]);

    /// <summary>Straight lines between the points; without points, from (0, 0) to (1, 1).</summary>
    public static Curve Linear(params (float Time, float Value)[] points) =>
        Through(points.Length == 0 ? [(0, 0), (1, 1)] : points, (before, after) => (before, after));

    /// <summary>Flows through the points without overshooting them, and rests at its ends and turning points.</summary>
    public static Curve Smooth(params (float Time, float Value)[] points) => Through(points, (before, after) =>
    {
        var slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        return (slope, slope);
    });

    public float Evaluate(float time)
    {
        var keys = Keys;
        if (keys.Length == 0) return 0;
        if (!(time > keys[0].Time)) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;

        int low = 0, high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }
        return Between(keys[low], keys[high], time);
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent)) return from.Value;

        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var rest = 1 - t;
        var slopes = span * t * rest * (from.OutTangent * rest - to.InTangent * t);
        return from.Value + (to.Value - from.Value) * t * t * (3 - 2 * t) + slopes;
    }

    private static Curve Through((float Time, float Value)[] points, Func<float, float, (float In, float Out)> tangents)
    {
        float Slope(int from) => from < 0 || from + 1 >= points.Length || points[from + 1].Time <= points[from].Time
            ? 0
            : (points[from + 1].Value - points[from].Value) / (points[from + 1].Time - points[from].Time);

        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var (arriving, leaving) = tangents(Slope(i - 1), Slope(i));
            keys[i] = new CurveKey(points[i].Time, points[i].Value, arriving, leaving);
        }
        return new Curve(keys);
    }
}
