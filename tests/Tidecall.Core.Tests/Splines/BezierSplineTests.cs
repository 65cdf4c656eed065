/*
 * Checks a spline of cubic curves joined at shared anchors: evaluation, splitting and deleting,
 * handle modes and the search for the closest point. The tests start from one curve that rises
 * from (0, 0) and comes down at (4, 0), and most of them add a second. Control points 0, 3 and 6
 * are then the anchors, with the handles between them.
 */
namespace Tidecall.Core.Tests.Splines;

public sealed class BezierSplineTests
{
    private readonly BezierSpline spline = new(Vector3.Zero, new(0, 2, 0), new(4, 2, 0), new(4, 0, 0)) { Generator = new Shifted() };

    [Theory]
    [InlineData(-1, 0, 0)]
    [InlineData(0.25f, 2, 1.5f)]
    [InlineData(0.5f, 4, 0)]
    [InlineData(0.75f, 7, 0)]
    [InlineData(1.5f, 10, 0)]
    public void EachCurveHasAnEqualShareAndTheGeneratorMapsIt(float t, float x, float y)
    {
        // With two curves, t = 0.25 is the middle of the first: x = (3·4 + 4) / 8 = 2 and y = (3·2
        // + 3·2) / 8 = 1.5. Values outside 0 to 1 give the end points, and z is 1 because of
        // Shifted.
        spline.AddCurve(new(6, 0, 0), new(8, 0, 0), new(10, 0, 0));

        Assert.Equal(new Vector3(x, y, 1), spline.GetPoint(t));
    }

    [Fact]
    public void SplittingKeepsTheShapeAndDeletingTakesTheNewAnchorOutAgain()
    {
        var samples = new[] { 0.2f, 0.5f, 0.9f }.ToDictionary(t => t, spline.GetPoint);

        // Splits the curve at its middle, so that the old t values still give the same points.
        spline.AddCurve(0);
        Assert.All(samples, sample => Assert.True(Vector3.Distance(sample.Value, spline.GetPoint(sample.Key)) < 1e-5f));
        Assert.Equal(BezierControlPointMode.Aligned, spline.GetControlPointMode(2));

        // Takes away the last curve. What is left ends at the anchor of the split, where the whole
        // curve had t = 0.5, and has one mode for each of its two anchors.
        spline.DeleteCurve(6);
        Assert.Equal((1, 2, samples[0.5f]), (spline.CurveCount, spline.Modes.Count, spline.GetPoint(1)));
    }

    [Theory]
    [InlineData(BezierControlPointMode.Free, 7, 0)]
    [InlineData(BezierControlPointMode.Aligned, 4, -3)]
    [InlineData(BezierControlPointMode.Mirrored, 4, -2)]
    public void AnAnchorsModeTurnsItsOtherHandleAndMovingItTakesBothAlong(BezierControlPointMode mode, float x, float y)
    {
        spline.AddCurve(new(7, 0, 0), new(8, 0, 0), new(10, 0, 0));

        // Handle 2 stays, 2 above the anchor, and handle 4 gives way. Aligned turns it to the
        // opposite side at its old distance of 3, giving y = -3; Mirrored also takes over the
        // distance of 2.
        spline.SetControlPointMode(3, mode);
        spline.SetControlPoint(3, new Vector3(4, 0, 5));

        Assert.Equal((new Vector3(4, 2, 5), new Vector3(x, y, 5)), (spline.GetControlPoint(2), spline.GetControlPoint(4)));
    }

    [Theory]
    [InlineData(0.413f, 0.001f)]
    [InlineData(1, 0)]
    public void TheClosestPointOfAPointOnTheSplineIsThatPoint(float t, float error) =>
        Assert.Equal(t, spline.GetClosestT2Point(spline.GetPoint(t), error), 0.002f);

    private sealed class Shifted : IPointSpace
    {
        public Vector3 PointToWorld(Vector3 local) => local + Vector3.UnitZ;
    }
}
