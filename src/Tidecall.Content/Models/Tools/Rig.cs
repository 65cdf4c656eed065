using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Tidecall.Content;

/// <summary>
/// A model of named rigid parts. Shapes are built where they stand in the rest pose and put into the part that is open;
/// a part turns about its pivot and carries its children. A model is an heir whose constructor builds it, or a plain rig.
/// </summary>
public class Rig(Fineness fineness) : ShapeMaker(fineness)
{
    public const string Root = "Root";

    private const int ShadowBalls = 14;

    private readonly List<Joint> parts = [new(Root, -1, Vector3.Zero)];
    private readonly List<Joint> markers = [];
    private readonly List<(Shape Shape, int Part)> shapes = [];
    private int open;

    /// <summary>Opens a new part.</summary>
    public Rig Part(string name, string parent, Vector3 pivot)
    {
        if (parts.Count == Mesh.MaxParts || parts.Exists(part => part.Name == name))
            throw new InvalidOperationException($"The part '{name}' is there already, or is one too many.");

        parts.Add(new Joint(name, IndexOf(parent), pivot));
        return At(name);
    }

    /// <summary>Returns to a part.</summary>
    public Rig At(string name)
    {
        open = IndexOf(name);
        return this;
    }

    public Rig Put(params IEnumerable<Shape> added)
    {
        shapes.AddRange(added.Where(shape => shape.Bounds.Size.Length() > Fineness.SmallestShape).Select(shape => (shape, open)));
        return this;
    }

    /// <summary>The shapes and their mirror images on the other side.</summary>
    public Rig Pair(params IEnumerable<Shape> added) => Put(added.SelectMany(shape => new[] { shape, shape.Copy().OnSide(-1) }));

    /// <summary>An empty object that moves with the open part: a place for effects.</summary>
    public Rig Marker(string name, Vector3 place)
    {
        markers.Add(new Joint(name, open, place));
        return this;
    }

    /// <summary>Changes the size of everything built so far, about the origin.</summary>
    public Rig Enlarge(float factor)
    {
        foreach (var (shape, _) in shapes) shape.Size(factor);
        foreach (var joints in new[] { parts, markers })
        {
            for (var i = 0; i < joints.Count; i++) joints[i] = joints[i] with { Pivot = joints[i].Pivot * factor };
        }
        return this;
    }

    /// <summary>Changes the size of a part and of all that it carries, about its pivot.</summary>
    public Rig Enlarge(string name, float factor)
    {
        var (top, pivot) = (IndexOf(name), parts[IndexOf(name)].Pivot);
        bool IsCarried(int part) => part == top || (part > top && IsCarried(parts[part].Parent));

        foreach (var (shape, _) in shapes.Where(shape => IsCarried(shape.Part))) shape.Move(-pivot).Size(factor).Move(pivot);
        foreach (var joints in new[] { parts, markers })
        {
            for (var i = 0; i < joints.Count; i++)
                joints[i] = IsCarried(joints[i].Parent) ? joints[i] with { Pivot = pivot + (joints[i].Pivot - pivot) * factor } : joints[i];
        }
        return this;
    }

    /// <summary>One mesh of everything. Shade is the strength of the baked daylight: 0 for what is unlit.</summary>
    public Mesh Bake(string name, float shade = 0.75f, bool castsShadow = true) =>
        ContentCache.Get($"Mesh {name} {shade} {castsShadow} {Fingerprint()}", () => MakeMesh(name, shade, castsShadow), "Models/Tools");

    /// <summary>One object that draws the whole model in its rest pose.</summary>
    public SceneObject ToProp(string name, Rig? far = null, Material? material = null) =>
        Dress(new SceneObject(name), new MeshRenderer { Mesh = Bake(name), FarMesh = far?.Bake(name) }, material);

    /// <summary>An object with a child for every part and marker. The same model at a lower fineness takes over in the distance.</summary>
    public SceneObject ToFigure(string name, Rig? far = null, float farDistance = 75, Material? material = null)
    {
        var figure = new SceneObject(name);
        var objects = new List<SceneObject>();
        foreach (var joint in parts.Concat(markers))
        {
            var (parent, origin) = joint.Parent < 0 ? (figure, Vector3.Zero) : (objects[joint.Parent], parts[joint.Parent].Pivot);
            objects.Add(new SceneObject(joint.Name) { LocalPosition = joint.Pivot - origin });
            parent.Add(objects[^1]);
        }

        return Dress(figure, new FigureRenderer
        {
            Mesh = Bake(name), FarMesh = far?.Bake(name), FarDistance = farDistance, Parts = [.. objects.Take(parts.Count)],
        }, material);
    }

    private static SceneObject Dress(SceneObject model, MeshRenderer renderer, Material? material)
    {
        if (material is not null) renderer.SharedMaterials = [material];
        model.Add(renderer);
        return model;
    }

    private int IndexOf(string name) => parts.FindIndex(part => part.Name == name) is >= 0 and var index
        ? index
        : throw new InvalidOperationException($"{GetType().Name} has no part '{name}'.");

    private Mesh MakeMesh(string name, float shade, bool castsShadow)
    {
        var baker = new MeshBaker();
        var daylight = shade > 0 && shapes.Count > 0 ? new Daylight([.. shapes.Select(entry => entry.Shape)]) : null;
        foreach (var (shape, part) in shapes) baker.AddSurface(shape, part, daylight, shade);

        var surface = baker.Indices.Count;
        foreach (var (shape, part) in shapes)
        {
            if (shape.OutlineWidth > 0 && shape.Bounds.Size.Length() > Fineness.SmallestOutlined) baker.AddOutline(shape, part);
        }

        return new Mesh
        {
            Name = name,
            Vertices = [.. baker.Vertices],
            Indices = [.. baker.Indices],
            OutlineIndexCount = baker.Indices.Count - surface,
            Pivots = [.. parts.Select(part => part.Pivot)],
            Shadows = castsShadow ? [.. LargestShapes()] : [],
        };
    }

    private IEnumerable<ShadowBall> LargestShapes() => shapes
        .Select(entry => new ShadowBall(entry.Part, entry.Shape.Bounds.Center, entry.Shape.Bounds.Extents))
        .OrderByDescending(ball => Vector3.Dot(ball.Extents, new Vector3(ball.Extents.Y, ball.Extents.Z, ball.Extents.X)))
        .Take(ShadowBalls);

    private string Fingerprint()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Add<float>([Fineness.Share]);
        Add<Vector3>([.. parts.Select(part => part.Pivot)]);
        foreach (var (shape, part) in shapes)
        {
            Add<float>([part, shape.Crease, shape.OutlineWidth, shape.Gloss, shape.Sway, shape.Shade]);
            Add<Vector3>(CollectionsMarshal.AsSpan(shape.Points));
            Add<Shape.Corner>(CollectionsMarshal.AsSpan(shape.Corners));
        }
        return Convert.ToHexString(hash.GetCurrentHash());

        void Add<T>(ReadOnlySpan<T> values) where T : struct => hash.AppendData(MemoryMarshal.AsBytes(values));
    }

    private readonly record struct Joint(string Name, int Parent, Vector3 Pivot);
}
