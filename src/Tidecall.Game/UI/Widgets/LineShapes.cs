namespace Tidecall.Game.UI;

/// <summary>Turns the few points of an authored line into the many that are drawn.</summary>
internal static class LineShapes
{
    /// <summary>Every third point lies on the path; the two between are its handles.</summary>
    public static Vector2[] Bezier(Vector2[] controls, int samplesPerCurve)
    {
        List<Vector2> points = [controls[0]];
        for (var i = 0; i + 3 < controls.Length; i += 3)
        {
            for (var sample = 1; sample <= samplesPerCurve; sample++)
            {
                var t = (float)sample / samplesPerCurve;
                var u = 1 - t;
                points.Add(u * u * u * controls[i] + 3 * u * t * (u * controls[i + 1] + t * controls[i + 2]) + t * t * t * controls[i + 3]);
            }
        }

        return [.. points];
    }

    /// <summary>A hanging cable that is about <paramref name="slack"/> longer than the straight way.</summary>
    public static Vector2[] Cable(Vector2 start, Vector2 end, float slack, int steps)
    {
        var sag = MathF.Sqrt(3 * Vector2.Distance(start, end) * Math.Max(slack, 0) / 8);
        steps = Math.Max(steps, 1);
        return [.. Enumerable.Range(0, steps + 1).Select(step => (float)step / steps).Select(t =>
            Vector2.Lerp(start, end, t) - Vector2.UnitY * sag * (MathF.Cosh(1) - MathF.Cosh(2 * t - 1)) / (MathF.Cosh(1) - 1))];
    }

    /// <param name="piecesFor">Into how many pieces a segment, or the line, of a length is cut.</param>
    public static Vector2[] Divide(Vector2[] line, ResolutionMode mode, Func<float, float> piecesFor)
    {
        var total = line.Zip(line.Skip(1), Vector2.Distance).Sum();
        if (total == 0)
            return line;

        List<Vector2> points = [line[0]];
        foreach (var (start, end) in line.Zip(line.Skip(1)))
        {
            var length = Vector2.Distance(start, end);
            var share = mode == ResolutionMode.PerSegment ? piecesFor(length) : piecesFor(total) * length / total;
            var pieces = Math.Max(1, MathF.Round(share));
            for (var piece = 1; piece <= pieces; piece++)
                points.Add(Vector2.Lerp(start, end, piece / pieces));
        }

        return [.. points];
    }
}
