namespace Tidecall.Engine;

/// <summary>Draws a mesh at its object's place: once for each of its materials.</summary>
public class MeshRenderer : Renderer
{
    public MeshRenderer() => SharedMaterials = [new Material()];

    [Authored]
    public Mesh Mesh { get; set; } = null!;

    /// <summary>A coarser mesh with the same parts, drawn from <see cref="FarDistance"/> on.</summary>
    public Mesh? FarMesh { get; init; }

    /// <summary>In metres at scale 1: what is twice as large stays fine twice as far.</summary>
    public float FarDistance { get; init; } = 75;

    public override Bounds Bounds
    {
        get
        {
            var bounds = Mesh.BoundsOf(0).Transformed(PartMatrix(0));
            for (var part = 1; part < Mesh.Pivots.Length; part++)
                bounds = bounds.Including(Mesh.BoundsOf(part).Transformed(PartMatrix(part)));
            return bounds;
        }
    }

    /// <summary>So many are drawn in a frame, at the most.</summary>
    internal long IndexCount => Math.Max(Mesh?.Indices.Length ?? 0, FarMesh?.Indices.Length ?? 0) * (long)SharedMaterials.Length;

    /// <summary>The object whose place and size decide whether the model is in view.</summary>
    protected virtual SceneObject Anchor => Object;

    public override void Draw(WorldDrawList list)
    {
        var world = Anchor.LocalToWorld;
        var scale = MathF.Sqrt(MathF.Max(world.X.LengthSquared(), MathF.Max(world.Y.LengthSquared(), world.Z.LengthSquared())));
        var isFar = Vector3.Distance(world.Translation, list.View.Position) > FarDistance * scale;
        var mesh = isFar ? FarMesh ?? Mesh : Mesh;
        var radius = (mesh.Radius + mesh.Pivots[0].Length()) * scale;
        if (scale == 0 || !list.View.Sees(world.Translation, radius))
            return;

        Span<Matrix4x4> parts = stackalloc Matrix4x4[mesh.Pivots.Length];
        for (var part = 0; part < parts.Length; part++)
            parts[part] = PartMatrix(part);
        foreach (var material in SharedMaterials)
            list.AddModel(this, mesh, material, parts, world.Translation, radius);
    }

    /// <summary>From the mesh's rest pose to the world.</summary>
    protected virtual Matrix4x4 PartMatrix(int part) => Object.LocalToWorld;
}
