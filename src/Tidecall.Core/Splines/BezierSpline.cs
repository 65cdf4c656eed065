/*
 * Stores a chain of curves as a flat list of points and evaluates or edits it. Readers turn t into
 * a curve and a local t with Locate, then leave the arithmetic to Bezier. Editors change Points
 * and Modes together, because n curves need 3n + 1 points and n + 1 modes, and most then call
 * EnforceMode to bring the opposite handle into line. Only GetPoint, and GetClosestT2Point through
 * it, goes to world space and so needs Generator.
 */
namespace Tidecall.Core;

/// <summary>
/// Cubic curves end to end: curve k runs from anchor 3k by two handles to anchor 3k + 3, and each has an equal share of t
/// whatever its length.
/// </summary>
public sealed class BezierSpline : IData
{
    private const int CoarseSteps = 25;

    public BezierSpline() : this(Vector3.Zero, new Vector3(-0.5f, 0.8f, 0), new Vector3(0, 1.2f, 0), new Vector3(-0.5f, 2, 0))
    {
    }

    public BezierSpline(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) => Points = [new(p0), new(p1), new(p2), new(p3)];

    /// <summary>
    /// Points are copied one by one, so editing the copy leaves the source alone, while Generator
    /// is shared and Id is not taken over. Scale is set separately because this SplinePoint
    /// constructor zeroes it.
    /// </summary>
    public BezierSpline(BezierSpline spline)
    {
        (Name, CurveColor, Size, Generator, Offset) =
            (spline.Name + "Copy", spline.CurveColor, spline.Size, spline.Generator, spline.Offset);
        Points = [.. spline.Points.Select(point => new SplinePoint(point.Position, point.Radius) { Scale = point.Scale })];
        Modes = [.. spline.Modes];
    }

    public string Name { get; init; } = "";

    public Color CurveColor { get; init; } = Color.Black;

    public float Size { get; init; }

    public int Id { get; init; }

    /// <summary>Maps the spline's space into the world.</summary>
    [Authored]
    public IPointSpace? Generator { get; set; }

    [Authored]
    public Vector3 Offset { get; set; }

    public List<SplinePoint> Points { get; init; }

    /// <summary>One for each anchor, shared with the handles on either side of it.</summary>
    public List<BezierControlPointMode> Modes { get; init; } = [BezierControlPointMode.Free, BezierControlPointMode.Free];

    public int ControlPointCount => Points.Count;

    public int CurveCount => (Points.Count - 1) / 3;

    public int ActualPointCount => CurveCount + 1;

    public Vector3 GetControlPoint(int index) => Points[index].Position;

    public float GetRadiusControlPoint(int index) => Points[index].Radius;

    /// <summary>The spline's direction at the point's own share of t.</summary>
    public Vector3 GetDirectionControlPoint(int index) => GetDirection(index / (Points.Count - 1f));

    public void SetRadius(int index, float radius) => Points[index].Radius = radius;

    /// <summary>
    /// Adding 1 before dividing groups an anchor with its two handles: indexes 2, 3 and 4 all give
    /// mode 1.
    /// </summary>
    public BezierControlPointMode GetControlPointMode(int index) => Modes[(index + 1) / 3];

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        Modes[(index + 1) / 3] = mode;
        EnforceMode(index);
    }

    /// <summary>An anchor takes its handles along.</summary>
    public void SetControlPoint(int index, Vector3 point)
    {
        // Taken before the anchor moves; afterwards the old position is gone and the handles could
        // not follow by the same amount.
        var shift = point - Points[index].Position;
        if (index % 3 == 0 && index > 0)
            Points[index - 1].Position += shift;
        if (index % 3 == 0 && index + 1 < Points.Count)
            Points[index + 1].Position += shift;
        Points[index].Position = point;
        EnforceMode(index);
    }

    /// <summary>In the world.</summary>
    public Vector3 GetPoint(float t)
    {
        var space = Generator ?? throw new InvalidOperationException($"The spline '{Name}' has no generator.");
        var (i, local) = Locate(t);
        return space.PointToWorld(
            Bezier.GetPoint(Points[i].Position, Points[i + 1].Position, Points[i + 2].Position, Points[i + 3].Position, local));
    }

    public float GetRadius(float t)
    {
        var (i, local) = Locate(t);
        return Bezier.GetRadius(Points[i], Points[i + 3], local);
    }

    public Vector3 GetSize(float t)
    {
        var (i, local) = Locate(t);
        return Bezier.GetSize(Points[i], Points[i + 3], local);
    }

    /// <summary>In the spline's own space.</summary>
    public Vector3 GetVelocity(float t)
    {
        var (i, local) = Locate(t);
        return Bezier.GetFirstDerivative(Points[i].Position, Points[i + 1].Position, Points[i + 2].Position, Points[i + 3].Position, local);
    }

    public Vector3 GetDirection(float t) => GetVelocity(t).Normalized();

    public float GetClosestT2Point(Vector3 point, float error)
    {
        float Miss(float t) => Vector3.DistanceSquared(point, GetPoint(t));

        // A coarse scan finds the right stretch, since the distance can have several minima. Step
        // 26 lies past the end and is clamped to it; reversed order lets it win the tie with step
        // 25, so the range shrinks to 1 and the end is returned exactly. Step 10 would leave 0.36
        // to 0.44 to search.
        var nearest = Enumerable.Range(0, CoarseSteps + 2).Reverse().MinBy(step => Miss(step / (float)CoarseSteps));
        var (min, max) = (MathF.Max((nearest - 1f) / CoarseSteps, 0), MathF.Min((nearest + 1f) / CoarseSteps, 1));

        // An error below what a float can tell apart would never be reached.
        error = MathF.Max(error, 1e-6f);
        var middle = (min + max) / 2;
        // Halves the range by probing just either side of the middle and keeping the half on the
        // nearer side.
        while (max - min > error)
        {
            middle = (min + max) / 2;
            (min, max) = Miss(middle - error) < Miss(middle + error) ? (min, middle) : (middle, max);
        }

        return middle;
    }

    public void AddCurve(Vector3 p1, Vector3 p2, Vector3 p3)
    {
        Points.AddRange(new SplinePoint(p1), new SplinePoint(p2), new SplinePoint(p3));
        Modes.Add(Modes[^1]);
        // This is the former end anchor, now an inner joint: with 4 points grown to 7 it is index
        // 3. Unless its mode is Free, the new first handle is moved to match the old curve's last
        // one.
        EnforceMode(Points.Count - 4);
    }

    public void AddCurve()
    {
        var last = Points[^1].Position;
        AddCurve(last + new Vector3(0, 0.25f, 0), last + new Vector3(0, 0.5f, 0), last + new Vector3(-0.5f, 0.75f, 0));
    }

    /// <summary>Splits the curve that starts at this anchor in the middle, keeping its shape.</summary>
    public void AddCurve(int selectedIndex)
    {
        // Must be the index of an anchor with a curve after it. Repeated midpoints give the two
        // halves: on one axis, 0, 0, 8, 8 becomes 0, 0, 2, 4, 6, 8, 8, where the 4 is the new
        // anchor.
        var i = selectedIndex;
        var (a, b, c, d) = (Points[i], Points[i + 1], Points[i + 2], Points[i + 3]);
        var (ab, bc, cd) = ((a.Position + b.Position) / 2, (b.Position + c.Position) / 2, (c.Position + d.Position) / 2);
        var (abc, bcd) = ((ab + bc) / 2, (bc + cd) / 2);

        Points.InsertRange(
            i + 1, new SplinePoint(ab), new SplinePoint(abc), new SplinePoint((abc + bcd) / 2) { Radius = (a.Radius + d.Radius) / 2 });
        (b.Position, c.Position) = (bcd, cd);
        Modes.Insert(i / 3 + 1, BezierControlPointMode.Aligned);
        // The start anchor's outgoing handle is now half as long, so the handle before that anchor
        // is made to follow it.
        EnforceMode(i + 1);
    }

    public void DeleteCurve(int selectedIndex)
    {
        // Expects an anchor. An inner one goes with its outgoing handle and the next incoming one,
        // so its neighbours are joined: deleting 3 of 0 to 6 leaves 0, 1, 2, 6. The last anchor
        // has nothing after it, so the two handles before it go instead.
        var isLast = selectedIndex == Points.Count - 1;
        Points.RemoveRange(isLast ? selectedIndex - 2 : selectedIndex, 3);
        Modes.RemoveAt((selectedIndex + 1) / 3);
    }

    private (int First, float Local) Locate(float t)
    {
        // The end belongs to the last curve; the arithmetic below would point to a curve beyond
        // it.
        if (t >= 1)
            return (Points.Count - 4, 1);

        // The whole part picks the curve and the fraction is the local t: with two curves, 0.75
        // becomes 1.5, which gives first point 3 and local 0.5.
        t = MathF.Max(t, 0) * CurveCount;
        return ((int)t * 3, t - (int)t);
    }

    private void EnforceMode(int index)
    {
        var joint = (index + 1) / 3;
        if (Modes[joint] == BezierControlPointMode.Free || joint == 0 || joint == Modes.Count - 1)
            return;

        // The edited side leads and the other follows: for joint 1, index 2 or 3 moves point 4,
        // and index 4 moves point 2. An anchor counts with its incoming handle.
        var side = index <= joint * 3 ? 1 : -1;
        var (anchor, follower) = (Points[joint * 3].Position, Points[joint * 3 + side]);
        var tangent = anchor - Points[joint * 3 - side].Position;
        // Aligned keeps the follower's own distance from the anchor; Mirrored also takes over the
        // leader's length.
        if (Modes[joint] == BezierControlPointMode.Aligned)
            tangent = tangent.Normalized() * Vector3.Distance(anchor, follower.Position);
        follower.Position = anchor + tangent;
    }
}
