/*
 * Make stacks copies of the outline as rings from back to front, joins neighbouring rings with
 * walls and closes both ends with the triangles from Ears. It first makes the outline run
 * counterclockwise, because Inset takes the left of an edge as inside and Ears takes a left turn
 * as convex. The bevel must stay within half the depth, or the two middle rings would change
 * places.
 */
namespace Tidecall.Content;

/// <summary>Gives flat outlines, hollow ones too, a depth.</summary>
internal static class Plates
{
    public static Shape Make(Vector2[] outline, float depth, float bevel)
    {
        var count = outline.Length;
        // The sum is twice the signed area, which is negative for a clockwise outline.
        if (outline.Select((point, i) => Turn(Vector2.Zero, point, outline[(i + 1) % count])).Sum() < 0)
            outline = [.. Enumerable.Reverse(outline)];

        var half = depth / 2;
        var inner = bevel > 0 ? Inset(outline, bevel) : outline;
        (Vector2[] Points, float Z)[] rings = bevel > 0
            ? [(inner, -half), (outline, bevel - half), (outline, half - bevel), (inner, half)]
            : [(outline, -half), (outline, half)];

        var plate = new Shape().Smooth(30);
        plate.Points.AddRange(rings.SelectMany(ring => ring.Points.Select(point => new Vector3(point, ring.Z))));
        var front = (rings.Length - 1) * count;
        for (var a = 0; a < front; a++)
        {
            // The next point of the same ring, back to its first at the end: with count 5, a = 9
            // gives b = 5.
            var b = a - a % count + (a + 1) % count;
            plate.AddFace(a, b, b + count, a + count);
        }
        foreach (var (a, b, c) in Ears(inner))
        {
            // The back runs the other way round, so that it faces away from the front.
            plate.AddFace(a, c, b);
            plate.AddFace(front + a, front + b, front + c);
        }
        return plate;
    }

    private static Vector2[] Inset(Vector2[] outline, float by) => [.. outline.Select((point, i) =>
    {
        var along = Vector2.Normalize(point - outline[(i + outline.Length - 1) % outline.Length])
            + Vector2.Normalize(outline[(i + 1) % outline.Length] - point);
        var length = along.Length();
        // At a square corner length is 1.41, so the point moves 1.41 times the inset and both
        // edges move by exactly the inset. The 1.6 holds back sharp corners, and a path that
        // doubles back keeps its point.
        return length < 0.1f ? point : point + new Vector2(-along.Y, along.X) / length * by * MathF.Min(1.6f, 2 / length);
    })];

    /// <summary>Cuts off one convex corner after another that has no other point in it.</summary>
    private static IEnumerable<(int A, int B, int C)> Ears(Vector2[] points)
    {
        var left = Enumerable.Range(0, points.Length).ToList();
        while (left.Count >= 3)
        {
            // One ear at a time, as each cut changes the neighbours; ToArray ends the query before
            // left is changed.
            var ears = left.Select((b, i) => (A: left[(i + left.Count - 1) % left.Count], B: b, C: left[(i + 1) % left.Count]))
                .Where(ear => IsFree(points[ear.A], points[ear.B], points[ear.C])).Take(1).ToArray();
            if (ears is not [var found]) yield break;

            left.Remove(found.B);
            yield return found;
        }

        // The strict comparisons let points on an ear's edges pass, its own corners among them,
        // which would otherwise block it.
        bool IsFree(Vector2 a, Vector2 b, Vector2 c) =>
            Turn(a, b, c) > 1e-9f && !left.Any(k => Turn(a, b, points[k]) > 0 && Turn(b, c, points[k]) > 0 && Turn(c, a, points[k]) > 0);
    }

    private static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
