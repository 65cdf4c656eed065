using static Tidecall.Content.Sculpting;

namespace Tidecall.Content;

/// <summary>The ellipsoid of a head or a body, on which things are placed by degrees around from ahead and up from its middle.</summary>
public readonly record struct Blob(Vector3 Center, Vector3 Radii)
{
    public Vector3 At(float around, float up, float lift = 0) => Center + Toward(around, up) * Radii + NormalAt(around, up) * lift;

    public Vector3 NormalAt(float around, float up) => Vector3.Normalize(Toward(around, up) / Radii);

    /// <summary>Stands a shape that points up on the surface.</summary>
    public Shape Plant(Shape shape, float around, float up, float lift = 0) => shape.Aim(NormalAt(around, up)).Move(At(around, up, lift));

    /// <summary>Bends a flat shape that looks ahead onto the surface: its z becomes the height above it.</summary>
    public Shape Wrap(Shape shape, float around, float up, float lift = 0)
    {
        var blob = this;
        var width = Radii.X * MathF.Cos(up * Degree);
        return shape.Map(point => blob.At(around + point.X / width / Degree, up + point.Y / blob.Radii.Y / Degree, lift + point.Z));
    }
}
