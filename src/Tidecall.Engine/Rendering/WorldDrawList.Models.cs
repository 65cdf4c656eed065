using System.Runtime.InteropServices;

namespace Tidecall.Engine;

public enum ModelShading
{
    Toon,
    Whirl,
    Unlit,
}

/// <summary>One draw call of a mesh.</summary>
public readonly record struct ModelDraw(Mesh Mesh, ModelShading Shading, int FirstRow, int Layer, int Queue, float Depth)
{
    public bool HasOutline { get; init; }

    /// <summary>Sway along x and z, the outline's width, haze.</summary>
    public Vector4 Look { get; init; }

    public Vector4 Flash { get; init; }

    public Vector4 Tint { get; init; }

    /// <summary>For toon shading the colour and strength of the shining rim; for unlit shading light and rim.</summary>
    public Vector4 Glow { get; init; }
}

// What is the same for a whole model is worked out here and not at every corner: sink and slope of the curved world, sway,
// outline width and haze.
public sealed partial class WorldDrawList
{
    private const float ShadowRange = 120, RigidOutlineRange = 85, OutlineRange = 100, WidestOutline = 0.09f;

    private static readonly Vector4 defaultGlow = new(1, 0.85f, 0.45f, 1);
    private readonly List<Vector4> rows = [];
    private float outlineWeight;

    /// <summary>Near things first: they hide pixels of the far ones.</summary>
    public List<ModelDraw> Solids { get; } = [];

    /// <summary>By queue, then far things first.</summary>
    public List<ModelDraw> SeeThrough { get; } = [];

    /// <summary>For each part of the model the three rows of its matrix.</summary>
    public ReadOnlySpan<Vector4> RowsOf(in ModelDraw model) =>
        CollectionsMarshal.AsSpan(rows).Slice(model.FirstRow, model.Mesh.Pivots.Length * 3);

    public void AddModel(Renderer owner, Mesh mesh, Material material, ReadOnlySpan<Matrix4x4> parts, Vector3 center, float radius)
    {
        var haze = owner.ValueOf(material, Shaders.Haze, Vector4.One).X;
        var depth = View.DepthOf(center);
        if (depth - radius > (haze < 1 ? View.Far : MathF.Min(View.Far, Atmosphere.HazeEnd * 0.92f)))
            return;

        var shading =
            material.Shader switch { Shaders.Unlit => ModelShading.Unlit, Shaders.Whirl => ModelShading.Whirl, _ => ModelShading.Toon };
        var isToon = shading == ModelShading.Toon;
        var castsShadow = isToon && depth < ShadowRange && material.IsPassEnabled(Shaders.ShadowPass);
        var firstRow = rows.Count;
        AddRows(mesh, parts, center, material.HasKeyword(Shaders.Absorption), castsShadow);

        var outline = isToon && material.IsPassEnabled(Shaders.OutlinePass) ? OutlineWidth(center, depth, parts.Length) : 0;
        var sway = 0.35f * MathF.Sin(globals.GetFloat(Shaders.Globals.WaterTime) * (16 * MathF.Tau / SeaWaves.Period) + center.X * 0.3f);
        var tint = owner.ValueOf(material, Shaders.Tint, Vector4.One);
        if (material.HasKeyword(Shaders.Crown))
            tint.W *= globals.GetFloat(Shaders.Globals.CrownOpacity);
        if (shading == ModelShading.Unlit && tint.W <= 0)
            return;

        var (models, usualQueue) = shading == ModelShading.Unlit ? (SeeThrough, Material.TransparentQueue) : (Solids, Material.OpaqueQueue);
        var queue = material.Queue != 0 ? material.Queue : usualQueue;
        models.Add(new ModelDraw(mesh, shading, firstRow, owner.Object.Layer, queue, depth - radius / 2)
        {
            HasOutline = outline > 0,
            Look = new Vector4(sway, sway * 0.6f, outline, HazeAt(center) * haze),
            Flash = owner.ValueOf(material, Shaders.Flash),
            Tint = tint,
            Glow = isToon
                ? RimGlow(owner, material)
                : new Vector4(owner.ValueOf(material, Shaders.Light).X, owner.ValueOf(material, Shaders.Rim).X, 0, 0),
        });
    }

    private void AddRows(Mesh mesh, ReadOnlySpan<Matrix4x4> parts, Vector3 center, bool isAbsorbed, bool castsShadow)
    {
        var away = (center - View.Position) with { Y = 0 };
        var beyond = MathF.Max(0, away.Length() - CameraView.FlatRange);
        var slope = away * (2 * View.Curvature * beyond / (beyond + CameraView.FlatRange));
        for (var part = 0; part < parts.Length; part++)
        {
            var placed = isAbsorbed ? Absorb(parts[part], mesh.Pivots[part]) : parts[part];
            foreach (var ball in castsShadow ? mesh.Shadows : [])
            {
                if (ball.Part == part)
                    AddShadow(ball, placed);
            }

            var matrix = Matrix4x4.Transpose(placed);
            var (x, z) = (matrix.X - Vector4.UnitW * center.X, matrix.Z - Vector4.UnitW * center.Z);
            rows.AddRange(matrix.X, matrix.Y - x * slope.X - z * slope.Z - Vector4.UnitW * View.SinkAt(center), matrix.Z);
        }
    }

    private float OutlineWidth(Vector3 center, float depth, int partCount)
    {
        if (partCount == 1 && depth >= RigidOutlineRange)
            return 0;

        var distance = Vector3.Distance(center, View.Position);
        return 2 * MathF.Min(outlineWeight * View.Spread.Y * distance, WidestOutline) * Math.Clamp((OutlineRange - distance) * 0.03f, 0, 1);
    }

    private Vector4 RimGlow(Renderer owner, Material material) => material.HasKeyword(Shaders.Fresnel)
        ? owner.ValueOf(material, Shaders.GlowColor, defaultGlow) with { W = globals.GetFloat(Shaders.Globals.Glow) }
        : Vector4.Zero;

    /// <summary>Shrinks a part into the portal and whirls it round the line of sight, the farther from the middle the more.</summary>
    private Matrix4x4 Absorb(in Matrix4x4 part, Vector3 pivot)
    {
        var portal = globals.GetVector(Shaders.Globals.PortalPosition).AsVector3();
        var distance = Vector3.Distance(Vector3.Transform(pivot, part), portal);
        var degrees = globals.GetFloat(Shaders.Globals.PortalRotation) + globals.GetFloat(Shaders.Globals.PortalRotationOffset) * distance;
        var left = Math.Clamp(1 - globals.GetFloat(Shaders.Globals.PortalAmount), 0, 1);
        return part * Matrix4x4.CreateTranslation(-portal) * Matrix4x4.CreateScale(left) *
            Matrix4x4.CreateFromAxisAngle(View.Forward, float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(portal);
    }

    /// <summary>
    /// The ball's three half axes slide along the sunlight down to the water. Any two vectors whose outer products add up to
    /// the same as theirs span the ellipse of the shadow.
    /// </summary>
    private void AddShadow(in ShadowBall ball, in Matrix4x4 part)
    {
        const float SoftRim = 1.2f;
        var center = Vector3.Transform(ball.Center, part);
        if (center.Y < -0.5f)
            return;

        float xx = 0, xz = 0, zz = 0;
        for (var i = 0; i < 3; i++)
        {
            var axis = OnWater(part[i].AsVector3() * ball.Extents[i]);
            (xx, xz, zz) = (xx + axis.X * axis.X, xz + axis.X * axis.Z, zz + axis.Z * axis.Z);
        }

        if (xx < 1e-6f)
            return;

        var side = new Vector3(xx, 0, xz) / MathF.Sqrt(xx);
        var ahead = new Vector3(0, 0, MathF.Sqrt(MathF.Max(0, zz - side.Z * side.Z)));
        AddMark(SeaMarkKind.Shadow, 1, OnWater(center with { Y = MathF.Max(0, center.Y) }), side * SoftRim, ahead * SoftRim);
    }

    private Vector3 OnWater(Vector3 point) => point - Sun * (point.Y / Sun.Y);
}
