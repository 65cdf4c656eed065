namespace Tidecall.Engine;

/// <summary>Stands in for a large shape of a model when its shadow is laid on the sea: an ellipsoid in the rest pose.</summary>
public readonly record struct ShadowBall(int Part, Vector3 Center, Vector3 Extents);

/// <summary>The triangles of a whole model. Each corner belongs to one rigid part, so a figure is one draw and needs no skinning.</summary>
public sealed class Mesh : Asset, IVerified
{
    public const int MaxParts = 24;

    private Bounds[]? partBounds;
    private float radius;

    public Vertex[] Vertices { get; init; } = [];

    /// <summary>
    /// The surface, then the outline. Seen from outside a surface triangle runs anticlockwise, so its corners a, b, c
    /// give the outward normal as (c - a) x (b - a); outline triangles run the other way.
    /// </summary>
    public ushort[] Indices { get; init; } = [];

    /// <summary>How many of the last <see cref="Indices"/> are the outline.</summary>
    public int OutlineIndexCount { get; init; }

    /// <summary>For each part, the point of the rest pose that it turns about.</summary>
    public Vector3[] Pivots { get; init; } = [Vector3.Zero];

    public ShadowBall[] Shadows { get; init; } = [];

    /// <summary>How far the rest pose reaches from the model's origin.</summary>
    public float Radius
    {
        get
        {
            Measure();
            return radius;
        }
    }

    public void Verify()
    {
        InvalidDataException.ThrowIf(Pivots.Length is 0 or > MaxParts);
        InvalidDataException.ThrowIf(OutlineIndexCount < 0 || OutlineIndexCount > Indices.Length);
        foreach (var vertex in Vertices)
            InvalidDataException.ThrowIf(vertex.Part >= Pivots.Length);
        foreach (var index in Indices)
            InvalidDataException.ThrowIf(index >= Vertices.Length);
    }

    /// <summary>The box around a part in the rest pose; a part without corners has no size.</summary>
    public Bounds BoundsOf(int part) => Measure()[part];

    private Bounds[] Measure()
    {
        if (partBounds is not null)
            return partBounds;

        var boxes = new Bounds?[Pivots.Length];
        foreach (var vertex in Vertices)
        {
            var point = new Bounds(vertex.Position, Vector3.Zero);
            boxes[vertex.Part] = boxes[vertex.Part]?.Including(point) ?? point;
            radius = MathF.Max(radius, vertex.Position.Length());
        }

        return partBounds = [.. boxes.Select((box, part) => box ?? new Bounds(Pivots[part], Vector3.Zero))];
    }
}
