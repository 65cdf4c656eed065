/*
 * AddSurface and AddOutline take a shape apart into corners and hand them to Add, which fills the
 * shared Vertices and Indices and reuses the number of an equal vertex. Both first look up which
 * triangles meet at a place, to blend their normals. One baker therefore stands for one mesh, and
 * the shapes added to it share one limit of 65,535 vertices.
 */
namespace Tidecall.Content;

/// <summary>Turns shapes into the corners and triangles of one mesh: creased normals, baked shade, and the outline's second skin.</summary>
internal sealed class MeshBaker
{
    /// <summary>
    /// Full shade multiplies the paint by this. Blue is kept most, so white in half shade becomes
    /// (0.69, 0.68, 0.79).
    /// </summary>
    private static readonly Vector3 Violet = new(0.38f, 0.36f, 0.58f);

    private readonly Dictionary<Vertex, ushort> numbers = [];

    public List<Vertex> Vertices { get; } = [];

    public List<ushort> Indices { get; } = [];

    public void AddSurface(Shape shape, int part, Daylight? daylight, float shade)
    {
        // Kept at their own lengths for the sums below, so that large triangles pull a shared
        // normal harder than slivers.
        var areas = shape.Triangles().Select(shape.AreaAt).ToArray();
        var normals = Array.ConvertAll(areas, Vector3.Normalize);
        var meeting = TrianglesByPlace(shape);
        // The slack lets a triangle pass the test against itself at a crease of 0, even if
        // rounding leaves the dot product just under 1.
        var crease = MathF.Cos(shape.Crease * Sculpting.Degree) - 1e-4f;
        // The normal is part of the key because the two sides of a crease share a point but face
        // different parts of the sky.
        var hidden = new Dictionary<(Vector3, Vector3), float>();
        for (var triangle = 0; triangle < areas.Length; triangle++)
        {
            // Game space is left-handed: the winding is reversed once, here.
            foreach (var index in (ReadOnlySpan<int>)[triangle * 3, triangle * 3 + 2, triangle * 3 + 1])
            {
                var (point, corner) = (shape.PointAt(index), shape.Corners[index]);
                var sum = Vector3.Zero;
                foreach (var other in meeting[Place(point)])
                {
                    if (Vector3.Dot(normals[other], normals[triangle]) >= crease) sum += areas[other];
                }

                var normal = sum.LengthSquared() > 1e-14f ? Vector3.Normalize(sum) : normals[triangle];
                var paint = corner.Paint;
                if (daylight is not null && corner.Glow < 0.5f)
                {
                    if (!hidden.TryGetValue((point, normal), out var share))
                        hidden[(point, normal)] = share = daylight.HiddenAt(point, normal);
                    paint *= Vector3.Lerp(Vector3.One, Violet, share * shade * shape.Shade);
                }
                Add(Vertex.Surface(point, normal, paint, part, corner.Glow, shape.Gloss, shape.Sway, corner.Fade));
            }
        }
    }

    /// <summary>The same triangles inside out, their corners joined by place so that the swollen skin has no gaps.</summary>
    public void AddOutline(Shape shape, int part)
    {
        var meeting = TrianglesByPlace(shape);
        var joined = new Dictionary<Vector3, Vertex>();
        foreach (var corner in shape.Corners)
        {
            var point = shape.Points[corner.Point];
            if (!joined.TryGetValue(Place(point), out var vertex))
            {
                // Unit normals make the triangles count alike whatever their size; where they
                // cancel out, the skin swells upwards.
                var sum = meeting[Place(point)].Select(triangle => Vector3.Normalize(shape.AreaAt(triangle * 3))).Aggregate(Vector3.Add);
                var normal = sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : Vector3.UnitY;
                // The first corner found at a place decides the paint for the others there.
                joined[Place(point)] = vertex = Vertex.Outline(point, normal, corner.Paint, part, shape.OutlineWidth, shape.Sway);
            }
            // Corners go in unreversed, while AddSurface swaps two of each triangle; that is what
            // turns this skin inside out.
            Add(vertex);
        }
    }

    /// <summary>
    /// Rounds to half a millimetre: 0.1 and 0.10012 both give 200. Adding zero turns -0 into 0.
    /// </summary>
    private static Vector3 Place(Vector3 point) => Vector3.Round(point * 2000) + Vector3.Zero;

    private static ILookup<Vector3, int> TrianglesByPlace(Shape shape) =>
        Enumerable.Range(0, shape.Corners.Count).ToLookup(corner => Place(shape.PointAt(corner)), corner => corner / 3);

    private void Add(Vertex vertex)
    {
        if (numbers.TryAdd(vertex, (ushort)Vertices.Count)) Vertices.Add(vertex);
        // Throws at vertex 65,536, before a later number could wrap round in its ushort.
        if (Vertices.Count > ushort.MaxValue) throw new InvalidOperationException("The model has too many corners for one mesh.");
        Indices.Add(numbers[vertex]);
    }
}
