/*
 * Make cuts each face into divisions * divisions triangles, pushes their points out to the unit
 * sphere and stretches the result to the radii. Its local function Point numbers a point on first
 * use and gives the same number from then on, so that neighbouring faces share the points on their
 * edge.
 */
namespace Tidecall.Content;

/// <summary>Balls made by dividing the faces of an icosahedron.</summary>
internal static class Geodesic
{
    /// <summary>
    /// The golden ratio makes the edges between neighbouring Tips equally long, at 2.
    /// </summary>
    private const float Golden = 1.618034f;

    private static readonly Vector3[] Tips =
    [
        new(-1, Golden, 0), new(1, Golden, 0), new(-1, -Golden, 0), new(1, -Golden, 0),
        new(0, -1, Golden), new(0, 1, Golden), new(0, -1, -Golden), new(0, 1, -Golden),
        new(Golden, 0, -1), new(Golden, 0, 1), new(-Golden, 0, -1), new(-Golden, 0, 1),
    ];

    private static readonly (int A, int B, int C)[] Faces =
    [
        (0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4), (11, 10, 2), (10, 7, 6), (7, 1, 8),
        (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8), (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10), (8, 6, 7), (9, 8, 1),
    ];

    public static Shape Make(int divisions, Vector3 radii)
    {
        var ball = new Shape().Smooth(80);
        var numbers = new Dictionary<Vector3, int>();
        foreach (var (a, b, c) in Faces)
        {
            for (var i = 0; i < divisions; i++)
            {
                for (var j = 0; j < divisions - i; j++)
                {
                    ball.AddFace(Point(i, j), Point(i + 1, j), Point(i, j + 1));
                    // Fills the gap beside an upright triangle. The last one in a row has none, as
                    // the far corner would lie past the face's edge: 2 divisions give 3 upright
                    // and 1 inverted.
                    if (i + j < divisions - 1) ball.AddFace(Point(i + 1, j), Point(i + 1, j + 1), Point(i, j + 1));
                }
            }

            int Point(int i, int j)
            {
                // Neighbouring faces add the same two products along their edge, and so meet in exactly the same points.
                var direction = Tips[a] * (divisions - i - j) + Tips[b] * i + Tips[c] * j;
                // Count is read before the point is added, so it is the index the point will get.
                if (numbers.TryAdd(direction, ball.Points.Count)) ball.Points.Add(Vector3.Normalize(direction));
                return numbers[direction];
            }
        }
        return ball.TurnedOutward().Size(radii.X, radii.Y, radii.Z);
    }
}
