using static Tidecall.Content.Sculpting;

namespace Tidecall.Content;

/// <summary>Makes shapes at one fineness. Counts of sides and steps are those of a close-up, unless a maker says otherwise.</summary>
public class ShapeMaker(Fineness fineness)
{
    public Fineness Fineness => fineness;

    public int Fine(int closeUp, int least) => fineness.Cells(closeUp, least);

    /// <summary>A surface of exactly so many cells: u runs across or around it, v along it, both from 0 to 1.</summary>
    public static Shape Grid(
        int across, int along, bool wrap, Func<float, float, Vector3> place, bool capStart = false, bool capEnd = false)
    {
        var shape = new Shape();
        var columns = wrap ? across : across + 1;
        for (var row = 0; row <= along; row++)
        {
            for (var column = 0; column < columns; column++) shape.Points.Add(place(column / (float)across, row / (float)along));
        }
        foreach (var (a, b, c, d) in Cells(across, along, columns)) shape.AddFace(a, b, c, d);
        if (capStart) Cap(shape, [.. Enumerable.Range(0, columns).Reverse()]);
        if (capEnd) Cap(shape, [.. Enumerable.Range(along * columns, columns)]);
        return shape.TurnedOutward();
    }

    /// <summary>A turned shape, from pairs of radius and height that run from its bottom to its top.</summary>
    public Shape Lathe(int sides, params (float Radius, float Y)[] profile) =>
        Turned(Math.Max(3, Fine(sides, sides > 12 ? 11 : sides > 8 ? 8 : 5)), profile);

    /// <summary>A lathe of exactly so many sides, for stripes that follow them.</summary>
    public static Shape Turned(int sides, params (float Radius, float Y)[] profile) => Grid(sides, profile.Length - 1, true, (u, v) =>
    {
        var (radius, y) = profile[(int)MathF.Round(v * (profile.Length - 1))];
        return Toward(u * 360) * radius + V(0, y, 0);
    }, profile[0].Radius > 0.001f, profile[^1].Radius > 0.001f);

    /// <summary>Stands on the origin and points up.</summary>
    public Shape Cone(float radius, float height, int sides = 6) => Lathe(sides, (radius, 0), (0, height)).Smooth(80);

    /// <summary>A level ring around the origin.</summary>
    public Shape Ring(float radius, float thickness, int steps = 16, int sides = 6) => Grid(Fine(steps, 8), Fine(sides, 4), true, (u, v) =>
        Toward(u * 360) * (radius + thickness * MathF.Cos(v * MathF.Tau)) + V(0, thickness * MathF.Sin(v * MathF.Tau), 0)).Smooth(100);

    /// <summary>A tube along a smooth path, whose radius runs through the list. A flatness below 1 squeezes it across its "up".</summary>
    public Shape Tube(Vector3[] path, float[] radii, int sides = 8, int steps = 10, float flat = 1, Vector3? up = null, bool caps = true)
    {
        sides = Math.Max(3, Fine(sides, sides > 6 ? 6 : 4));
        steps = Fine(steps, path.Length > 2 ? 3 : 1);
        var middles = Enumerable.Range(0, steps + 1).Select(i => Along(path, i / (float)steps)).ToArray();
        var aheads = middles.Select((_, i) => Vector3.Normalize(middles[Math.Min(i + 1, steps)] - middles[Math.Max(i - 1, 0)])).ToArray();
        var carried = up ?? (MathF.Abs(aheads[0].Y) > 0.8f ? Vector3.UnitZ : Vector3.UnitY);
        var ups = Array.ConvertAll(aheads, ahead => carried = Vector3.Normalize(carried - ahead * Vector3.Dot(carried, ahead)));
        return Grid(sides, steps, true, (u, v) =>
        {
            var i = (int)MathF.Round(v * steps);
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return middles[i] + (ups[i] * cos + Vector3.Cross(aheads[i], ups[i]) * sin * flat) * Along(radii, v);
        }, caps && radii[0] > 0.001f, caps && radii[^1] > 0.001f).Smooth(75);
    }

    /// <summary>A ribbed fin that spreads from the origin to the right, over so many degrees above and below.</summary>
    public Shape Fan(float reach, float spread, int ribs = 3, float thickness = 0.07f) => Sheet(ribs * 2, 1, (u, v) =>
    {
        var rib = MathF.Cos(u * ribs * MathF.Tau);
        var (sin, cos) = MathF.SinCos((2 * u - 1) * spread * Degree);
        return V(cos, sin, 0.04f * rib) * reach * (0.1f + v * (0.81f + 0.09f * rib));
    }, thickness).Smooth(25);

    public Shape Rod(Vector3 from, Vector3 to, float radius, int sides = 6) => Tube([from, to], [radius], sides, 1);

    public Shape Box(float width, float height, float depth, float round = 0)
    {
        var half = V(width, height, depth) / 2;
        round = MathF.Min(round, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.98f);
        if (fineness.IsCoarse && round < 0.07f) round = 0;

        var box = new Shape();
        for (var axis = 0; axis < 3; axis++)
        {
            foreach (var side in Sides) box.Join(BoxSide(half, round, axis, side));
        }
        return box;
    }

    public Shape Ball(float radius, int divisions = 2) => Ball(radius, radius, radius, divisions);

    /// <summary>A ball of even triangles, twenty times the square of its divisions.</summary>
    public Shape Ball(float x, float y, float z, int divisions = 4)
    {
        var isTiny = fineness.IsCoarse && divisions <= 3 && x + y + z < 0.48f;
        return Geodesic.Make(isTiny ? 1 : Fine(divisions, divisions > 3 ? 2 : 1), V(x, y, z));
    }

    public Shape Ball(Blob blob, int divisions = 4) => Ball(blob.Radii.X, blob.Radii.Y, blob.Radii.Z, divisions).Move(blob.Center);

    /// <summary>A low dome that lies in x and y and looks ahead: pupils, spots and buttons, which stay crisp at any fineness.</summary>
    public Shape Spot(float x, float y, float height) =>
        Lathe(12, (1, 0), (0.68f, 0.72f), (0, 1)).Cut(point => point.Y < 0.01f).Turn(90).Size(x, y, height).Smooth().Ink(0).Lit(0.3f);

    /// <summary>A flat outline in x and y, given a depth and a bevel.</summary>
    public Shape Plate(float depth, float bevel, params Vector2[] outline) => Plates.Make(outline, depth, fineness.IsCoarse ? 0 : bevel);

    /// <summary>A thin surface with two skins: capes, sails, leaves, fins. From 5 cm its rim is closed.</summary>
    public Shape Sheet(int across, int along, Func<float, float, Vector3> place, float thickness = 0.02f)
    {
        if (across < 6) along = Fine(along, 3);
        var middle = Grid(across, along, false, place);
        var normals = middle.PointNormals();
        var sheet = new Shape().Smooth(60).Lit(0.5f);
        foreach (var side in Sides) sheet.Points.AddRange(middle.Points.Select((point, i) => point - side * normals[i] * thickness / 2));

        // The grid may have been turned outward, and its normals with it.
        var cells = Cells(across, along, across + 1).ToArray();
        var points = middle.Points;
        var isTurned = cells.Sum(x => Vector3.Dot(Vector3.Cross(points[x.C] - points[x.A], points[x.D] - points[x.B]), normals[x.A])) < 0;
        var back = points.Count;
        foreach (var (a, b, c, d) in cells)
        {
            sheet.AddFace(a, b, c, d);
            sheet.AddFace(back + a, back + d, back + c, back + b);
        }
        if (thickness >= 0.05f)
        {
            var edges = cells.SelectMany(x => new[] { (x.A, x.B), (x.B, x.C), (x.C, x.D), (x.D, x.A) }).ToArray();
            var rim = edges.Except(edges.Select(edge => (edge.Item2, edge.Item1)));
            foreach (var (from, to) in rim) sheet.AddFace(from, back + from, back + to, to);
        }
        return isTurned ? sheet.Flip() : sheet;
    }

    private static IEnumerable<(int A, int B, int C, int D)> Cells(int across, int along, int columns) =>
        from row in Enumerable.Range(0, along)
        from column in Enumerable.Range(0, across)
        let a = row * columns + column
        let b = row * columns + (column + 1) % columns
        select (a, b, b + columns, a + columns);

    private static void Cap(Shape shape, int[] rim)
    {
        shape.Points.Add(rim.Select(point => shape.Points[point]).Aggregate(Vector3.Add) / rim.Length);
        for (var i = 0; i < rim.Length; i++) shape.AddFace(rim[i], rim[(i + 1) % rim.Length], shape.Points.Count - 1);
    }

    private static Shape BoxSide(Vector3 half, float round, int axis, int side)
    {
        var inner = half - new Vector3(round);
        var cells = round > 0 ? 3 : 1;
        var (first, second) = ((axis + 1) % 3, (axis + 2) % 3);
        float Line(int along, float t) => MathF.Sign(t - 0.5f) * (t is 0 or 1 ? half : inner)[along];

        var outward = Vector3.Zero;
        outward[axis] = side;
        return Grid(cells, cells, false, (u, v) =>
        {
            var point = outward * half;
            (point[first], point[second]) = (Line(first, u), Line(second, v));
            var core = Vector3.Clamp(point, -inner, inner);
            return round > 0 ? core + Vector3.Normalize(point - core) * round : point;
        }).Facing(outward.X, outward.Y, outward.Z);
    }
}
