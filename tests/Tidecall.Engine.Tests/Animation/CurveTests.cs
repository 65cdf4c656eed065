/*
 * Checks easing functions at single points, and curves before, between and after their keys.
 */
namespace Tidecall.Engine.Tests;

public sealed class CurveTests
{
    /// <summary>
    /// The casts pin the numbers of the eases as well as their shapes. Unset at 0.5 gives 1 - 0.5 *
    /// 0.5 = 0.75.
    /// </summary>
    [Theory]
    [InlineData(Ease.Unset, 0.5f, 0.75f)]
    [InlineData((Ease)1, 0.3f, 0.3f)]
    [InlineData((Ease)2, 0.5f, 0.29289f)]
    [InlineData((Ease)9, 0.5f, 0.875f)]
    [InlineData((Ease)13, 0.75f, 0.96875f)]
    [InlineData((Ease)17, 0.5f, 0.03125f)]
    [InlineData((Ease)21, 0.5f, 0.86603f)]
    [InlineData((Ease)24, 0.15f, 1.35355f)]
    [InlineData((Ease)27, 0.5f, 1.0877f)]
    [InlineData((Ease)28, 0.25f, -0.09968f)]
    [InlineData((Ease)30, 0.5f, 0.76563f)]
    public void Eases_are_the_standard_ones_by_number(Ease ease, float t, float expected) =>
        Assert.Equal(expected, ease.Evaluate(t), 1e-4f);

    [Fact]
    public void Curves_follow_their_tangents_and_hold_their_ends()
    {
        // The first and last time lie outside the keys, where the end values hold. EaseInOut at
        // 0.25 is 3 * 0.0625 - 2 * 0.015625 = 0.15625.
        float[] times = [-1, 0.25f, 0.5f, 3];
        Assert.Equal([0, 0.15625f, 0.5f, 1], times.Select(Curve.EaseInOut().Evaluate));
        Assert.Equal([2, 3, 4, 0], times.Select(Curve.Linear((0, 2), (0.5f, 4), (2, 0)).Evaluate));
        Assert.Equal([1, 1, 5, 5], times.Select(Curve.Steps((0, 1), (0.5f, 5)).Evaluate));

        // Uneven keys tempt a smooth curve to swing past them; it must stay within 0 and 11.
        var smooth = Curve.Smooth((0, 0), (0.1f, 10), (2, 11));
        Assert.All(Enumerable.Range(0, 40), i => Assert.InRange(smooth.Evaluate(i * 0.05f), 0, 11));
    }
}
