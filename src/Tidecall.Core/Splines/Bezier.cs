/*
 * Evaluates a single curve from two anchors and two handles, without keeping state. BezierSpline
 * finds the curve and its local t, then calls in here.
 */
namespace Tidecall.Core;

/// <summary>One cubic curve; t is clamped to 0 to 1.</summary>
public static class Bezier
{
    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        // The weights add up to 1; at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8.
        return rest * rest * rest * p0 + 3 * rest * rest * t * p1 + 3 * rest * t * t * p2 + t * t * t * p3;
    }

    public static Vector3 GetFirstDerivative(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return 3 * rest * rest * (p1 - p0) + 6 * rest * t * (p2 - p1) + 3 * t * t * (p3 - p2);
    }

    /// <summary>
    /// Linear between the two anchors; the radii of the handles have no part in it.
    /// </summary>
    public static float GetRadius(SplinePoint p0, SplinePoint p3, float t) => float.Lerp(p0.Radius, p3.Radius, Math.Clamp(t, 0, 1));

    public static Vector3 GetSize(SplinePoint p0, SplinePoint p3, float t) => Vector3.Lerp(p0.Scale, p3.Scale, Math.Clamp(t, 0, 1));
}
