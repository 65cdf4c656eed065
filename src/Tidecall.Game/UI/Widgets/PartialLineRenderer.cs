namespace Tidecall.Game.UI;

public enum JoinType { Bevel, Miter }

public enum BezierType { None, Quick, Basic, Improved, Catenary }

/// <summary>Where further points are put in: so many on each segment, or so many along the whole line.</summary>
public enum ResolutionMode { None, PerSegment, PerLine }

public readonly record struct LineSegment(Vector2 Start, Vector2 End);

/// <summary>A thick line through points, of which only the first part may be drawn.</summary>
public sealed class PartialLineRenderer : Graphic
{
    private const int MostVertices = 64000;

    private readonly List<LineSegment> drawnSegments = [];

    [Authored]
    public Vector2[] Points { get; set => Reshape(ref field, value); } = [];

    /// <summary>Several lines, drawn while there are no <see cref="Points"/>.</summary>
    [Authored]
    public List<Vector2[]> Segments { get; set => Reshape(ref field, value); } = [];

    [Authored]
    public float LineThickness { get; set => Reshape(ref field, value); } = 2;

    /// <summary>Points are shares of the rectangle, from its lower left; else they are units from the pivot.</summary>
    [Authored]
    public bool RelativeSize { get; set => Reshape(ref field, value); }

    /// <summary>Each pair of points is a line of its own.</summary>
    [Authored]
    public bool LineList { get; set => Reshape(ref field, value); }

    [Authored]
    public bool LineCaps { get; set => Reshape(ref field, value); }

    [Authored]
    public int BezierSegmentsPerCurve { get; set => Reshape(ref field, value); } = 10;

    /// <summary>The share of the points that is drawn.</summary>
    [Authored]
    public float VisiblePartFactor { get; set => Reshape(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public JoinType LineJoins { get; init; }

    public BezierType BezierMode { get; init; }

    /// <summary>Its left and right border are the caps; what lies between is repeated on every segment.</summary>
    public Sprite? Sprite { get; init; }

    public ResolutionMode ImproveResolution { get; init; }

    /// <summary>The number of pieces that <see cref="ImproveResolution"/> makes, and the slack of a catenary.</summary>
    public float Resolution { get; init; }

    /// <summary>With <see cref="ImproveResolution"/>: each piece is as long, and the line as thick, as the sprite.</summary>
    public bool UseNativeSize { get; init; }

    /// <summary>Those of the line that was drawn last, in units from the pivot.</summary>
    public IReadOnlyList<LineSegment> DrawnSegments => drawnSegments;

    private Vector2? NativeSize => UseNativeSize && ImproveResolution != ResolutionMode.None ? Sprite?.Size : null;

    /// <summary>The point between p1 and p2 that is nearest to p3.</summary>
    public static Vector2 GetClosestPoint(Vector2 p1, Vector2 p2, Vector2 p3) =>
        p1 == p2 ? p1 : Vector2.Lerp(p1, p2, Math.Clamp(Vector2.Dot(p3 - p1, p2 - p1) / Vector2.DistanceSquared(p1, p2), 0, 1));

    public void Redraw()
    {
        drawnSegments.Clear();
        MarkMesh();
    }

    public int GetSegmentPointCount() => Segments.Count == 0 ? Points.Length : Segments.Sum(line => line.Length);

    /// <summary>Both count from 1. Without a segment, the index runs on through all of them.</summary>
    public Vector2 GetPosition(int index, int segmentIndex = 0) =>
        segmentIndex > 0 ? Segments[segmentIndex - 1][index - 1]
        : Segments.Count == 0 ? Points[index - 1]
        : Segments.SelectMany(line => line).ElementAt(index - 1);

    /// <summary>The index counts from 1, the segment from 0.</summary>
    public Vector2 GetPositionBySegment(int index, int segment) => Segments[segment][index - 1];

    protected override void BuildMesh(UiMesh mesh, Rect rect)
    {
        var pen = new LinePen(mesh, Sprite, NativeSize?.Y ?? LineThickness, LineJoins, LineCaps);
        foreach (var line in Points.Length > 0 ? [Points] : Segments)
        {
            Draw(pen, line, RelativeSize ? rect.Size : Vector2.One);
            if (mesh.Vertices.Length <= MostVertices)
                continue;

            PlatformLog.Error($"The line has too many vertices ({mesh.Vertices.Length}, at most {MostVertices})");
            mesh.Clear();
        }
    }

    private void Draw(LinePen pen, Vector2[] line, Vector2 scale)
    {
        var curve = BezierMode switch
        {
            BezierType.Catenary => line.Length == 2 ? LineShapes.Cable(line[0], line[1], Resolution, BezierSegmentsPerCurve) : line,
            not BezierType.None when line.Length > 3 => LineShapes.Bezier(line, BezierSegmentsPerCurve),
            _ => line,
        };
        Vector2[] points = [.. curve.Select(point => (point - UiRect.Pivot) * scale)];
        if (ImproveResolution != ResolutionMode.None)
            points = LineShapes.Divide(points, ImproveResolution, length => length / NativeSize?.X ?? Resolution);

        drawnSegments.Clear();
        var count = (int)MathF.Round(VisiblePartFactor * points.Length);
        for (var i = 1; i < count; i += LineList ? 2 : 1)
        {
            drawnSegments.Add(new LineSegment(points[i - 1], points[i]));
            if (LineList)
                pen.Stroke([drawnSegments[^1]], joined: false);
        }

        if (!LineList)
            pen.Stroke(drawnSegments, joined: true);
    }
}
