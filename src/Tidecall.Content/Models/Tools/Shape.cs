namespace Tidecall.Content;

/// <summary>
/// A few triangles under construction, made by a <see cref="ShapeMaker"/>. Every change returns the shape itself:
/// <c>Lathe(...).Taper(0.8f).Paint(dark, light).Move(0, 1, 0)</c>.
/// </summary>
public sealed partial class Shape
{
    private int faces;

    /// <summary>Faces that meet under this angle are shaded as one surface: 0 for rock and ice, 75 for flesh.</summary>
    public float Crease { get; private set; } = 42;

    public float OutlineWidth { get; private set; } = 1;

    public float Gloss { get; private set; }

    public float Sway { get; private set; }

    /// <summary>How much of the baked shade it takes.</summary>
    public float Shade { get; private set; } = 1;

    public Bounds Bounds => Points.Count == 0 ? default : Bounds.Between(Points.Aggregate(Vector3.Min), Points.Aggregate(Vector3.Max));

    internal List<Vector3> Points { get; } = [];

    /// <summary>Three for each triangle; (b - a) x (c - a) points outwards.</summary>
    internal List<Corner> Corners { get; } = [];

    public Shape Map(Func<Vector3, Vector3> change)
    {
        for (var i = 0; i < Points.Count; i++) Points[i] = change(Points[i]);
        return this;
    }

    public Shape Move(float x, float y, float z) => Move(new Vector3(x, y, z));

    public Shape Move(Vector3 by) => Map(point => point + by);

    public Shape Size(float factor) => Size(factor, factor, factor);

    /// <summary>A negative factor mirrors.</summary>
    public Shape Size(float x, float y, float z)
    {
        Map(point => point * new Vector3(x, y, z));
        return x * y * z < 0 ? Flip() : this;
    }

    /// <summary>Stays as it is on the right side (1), and is mirrored for the left (-1).</summary>
    public Shape OnSide(int side) => Size(side, 1, 1);

    /// <summary>Turns by degrees about x (leaning forward), then y (to the right), then z.</summary>
    public Shape Turn(float x, float y = 0, float z = 0)
    {
        var turn = Matrix4x4.CreateRotationX(x * Sculpting.Degree) * Matrix4x4.CreateRotationY(y * Sculpting.Degree)
            * Matrix4x4.CreateRotationZ(z * Sculpting.Degree);
        return Map(point => Vector3.Transform(point, turn));
    }

    /// <summary>Turns the shape so that what looked ahead looks this way, and stays upright.</summary>
    public Shape Face(Vector3 direction) =>
        Turn(-MathF.Asin(Vector3.Normalize(direction).Y) / Sculpting.Degree, MathF.Atan2(direction.X, direction.Z) / Sculpting.Degree);

    /// <summary>Turns the shape so that what pointed up points this way.</summary>
    public Shape Aim(Vector3 direction) => Turn(90).Face(direction);

    /// <summary>Scales x and z from 1 at the bottom to these factors at the top.</summary>
    public Shape Taper(float x, float? z = null)
    {
        var (bottom, height) = (Bounds.Min.Y, Bounds.Size.Y);
        return Map(point =>
        {
            var t = (point.Y - bottom) / height;
            return point * new Vector3(float.Lerp(1, x, t), 1, float.Lerp(1, z ?? x, t));
        });
    }

    /// <summary>Pushes the surface in and out by smooth noise: rock, sand, ice.</summary>
    public Shape Rough(float amount, float frequency, int seed = 1)
    {
        var normals = PointNormals();
        for (var i = 0; i < Points.Count; i++)
            Points[i] += normals[i] * amount * Sculpting.Noise(Points[i] * frequency + new Vector3(seed * 17.3f));
        return this;
    }

    /// <summary>Removes every triangle whose middle passes the test.</summary>
    public Shape Cut(Func<Vector3, bool> isGone)
    {
        for (var i = Corners.Count - 3; i >= 0; i -= 3)
        {
            if (isGone(MiddleAt(i))) Corners.RemoveRange(i, 3);
        }
        return this;
    }

    public Shape Flip()
    {
        for (var i = 0; i < Corners.Count; i += 3) (Corners[i + 1], Corners[i + 2]) = (Corners[i + 2], Corners[i + 1]);
        return this;
    }

    /// <summary>Makes an open surface the one that is seen from this direction.</summary>
    public Shape Facing(float x, float y, float z) =>
        Triangles().Sum(i => Vector3.Dot(AreaAt(i), new Vector3(x, y, z))) < 0 ? Flip() : this;

    /// <summary>Takes in the other's triangles with their paint; crease, outline and gloss stay this shape's.</summary>
    public Shape Join(Shape other)
    {
        Corners.AddRange(other.Corners.Select(corner => corner with { Point = corner.Point + Points.Count, Face = corner.Face + faces }));
        Points.AddRange(other.Points);
        faces += other.faces;
        return this;
    }

    public Shape Copy() => new Shape { Crease = Crease, OutlineWidth = OutlineWidth, Gloss = Gloss, Sway = Sway, Shade = Shade }.Join(this);

    internal IEnumerable<int> Triangles() => Enumerable.Range(0, Corners.Count / 3).Select(triangle => triangle * 3);

    internal Vector3 PointAt(int corner) => Points[Corners[corner].Point];

    /// <summary>The normal of the triangle that begins at this corner, twice as long as its area.</summary>
    internal Vector3 AreaAt(int first) => Vector3.Cross(PointAt(first + 1) - PointAt(first), PointAt(first + 2) - PointAt(first));

    /// <summary>Adds a flat face of three or more points, which is painted as one.</summary>
    internal void AddFace(params ReadOnlySpan<int> points)
    {
        faces++;
        for (var i = 2; i < points.Length; i++)
        {
            var (a, b, c) = (points[0], points[i - 1], points[i]);
            if (Vector3.Cross(Points[b] - Points[a], Points[c] - Points[a]).LengthSquared() < 1e-12f) continue;
            Corners.AddRange(new Corner(a, faces, Vector3.One), new Corner(b, faces, Vector3.One), new Corner(c, faces, Vector3.One));
        }
    }

    internal Shape TurnedOutward()
    {
        var middle = Points.Aggregate(Vector3.Add) / Points.Count;
        return Triangles().Sum(i => Vector3.Dot(PointAt(i) - middle, AreaAt(i))) < 0 ? Flip() : this;
    }

    internal Vector3[] PointNormals()
    {
        var normals = new Vector3[Points.Count];
        for (var i = 0; i < Corners.Count; i++) normals[Corners[i].Point] += AreaAt(i - i % 3);
        return Array.ConvertAll(normals, sum => sum == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(sum));
    }

    private Vector3 MiddleAt(int first) => (PointAt(first) + PointAt(first + 1) + PointAt(first + 2)) / 3;

    internal readonly record struct Corner(int Point, int Face, Vector3 Paint, float Glow = 0, float Fade = 0);
}
