/*
 * Turns a vector outline into bytes that tell how far a texel lies from the edge, and on which
 * side. The constructor flattens the outline once into straight pieces, scaled to texels; FillRow
 * then only reads them, so rows can be filled in any order.
 */
using SkiaSharp;

namespace Tidecall.Content;

/// <summary>The signed distance to an outline, measured against short straight pieces of it.</summary>
internal sealed class DistanceField
{
    private const int PiecesPerCurve = 4;

    private readonly List<(Vector2 From, Vector2 To)> pieces = [];
    private readonly float spread;

    public DistanceField(SKPath outline, float scale, float spread)
    {
        this.spread = spread;

        // Letters are made of overlapping strokes, whose inner edges must not count.
        using var merged = outline.Simplify() ?? new SKPath(outline);
        // Closing open contours matters for the inside test, which counts crossings and would go
        // wrong at a gap.
        using var segments = merged.CreateIterator(forceClose: true);
        var points = new SKPoint[4];
        for (var verb = segments.Next(points); verb != SKPathVerb.Done; verb = segments.Next(points))
        {
            // Counts include the point where the segment starts. Moves and closes give 0 and add
            // no piece.
            var count = verb switch { SKPathVerb.Line => 2, SKPathVerb.Quad or SKPathVerb.Conic => 3, SKPathVerb.Cubic => 4, _ => 0 };
            var controls = points[..count].Select(point => new Vector2(point.X, point.Y) * scale).ToArray();
            var steps = count switch { 0 => 0, 2 => 1, _ => PiecesPerCurve };
            for (var i = 0; i < steps; i++)
                pieces.Add((Bezier(controls, (float)i / steps), Bezier(controls, (i + 1f) / steps)));
        }
    }

    /// <summary>Writes texels one unit apart: 255 at the spread inside, 0 as far outside.</summary>
    public void FillRow(Span<byte> row, Vector2 start)
    {
        // Pieces farther above or below than the spread can neither lower the capped distance nor
        // cross this row.
        var near = pieces.FindAll(p => start.Y > MathF.Min(p.From.Y, p.To.Y) - spread && start.Y < MathF.Max(p.From.Y, p.To.Y) + spread);
        for (var x = 0; x < row.Length; x++)
        {
            var point = start + new Vector2(x, 0);
            // Starting at the squared spread caps the distance, which keeps the result within 0 to
            // 255.
            var (nearest, isInside) = (spread * spread, false);
            foreach (var (from, to) in near)
            {
                var (along, offset) = (to - from, point - from);
                // The tiny addend avoids dividing zero by zero for a piece without length.
                var t = Math.Clamp(Vector2.Dot(offset, along) / (along.LengthSquared() + 1e-9f), 0, 1);
                nearest = MathF.Min(nearest, (offset - along * t).LengthSquared());
                // Each crossing to the right of the point flips the side. Comparing both ends with
                // the same strict test counts a shared corner once and rules out level pieces
                // before the division by along.Y.
                isInside ^= from.Y > point.Y != to.Y > point.Y && offset.X < along.X * offset.Y / along.Y;
            }

            // With a spread of 8, a distance of 2 gives 159 inside and 96 outside.
            row[x] = (byte)MathF.Round(127.5f + 127.5f * MathF.Sqrt(nearest) / (isInside ? spread : -spread));
        }
    }

    /// <summary>
    /// Blends neighbouring points until one is left, so the same code serves lines, quadratics and
    /// cubics.
    /// </summary>
    private static Vector2 Bezier(Vector2[] controls, float t) =>
        controls.Length == 1 ? controls[0] : Bezier([.. controls.Zip(controls[1..], (a, b) => a * (1 - t) + b * t)], t);
}
