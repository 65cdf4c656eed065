namespace Tidecall.Engine;

// Space is left-handed: x right, y up, +z ahead. Whatever is derived is worked out when it is read.
public partial class SceneObject
{
    private Matrix4x4 localToWorld;
    private bool isMoved = true;

    public Vector3 LocalPosition
    {
        get => Offset + Origin;
        set => Offset = value - Origin;
    }

    [Authored]
    public Quaternion LocalRotation
    {
        get;
        set => Change(ref field, value);
    } = Quaternion.Identity;

    [Authored]
    public Vector3 LocalScale
    {
        get;
        set => Change(ref field, value);
    } = Vector3.One;

    /// <summary>Degrees, applied z, then x, then y; read back in [0, 360).</summary>
    public Vector3 LocalEuler
    {
        get => LocalRotation.ToEuler();
        set => LocalRotation = Rotations.Euler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent?.PointToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get => Parent is null ? LocalRotation : Parent.Rotation * LocalRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 Euler
    {
        get => Rotation.ToEuler();
        set => Rotation = Rotations.Euler(value);
    }

    /// <summary>The product of the scales from the root down; exact unless a turned child hangs under an uneven scale.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? LocalScale : Parent.WorldScale * LocalScale;
        set => LocalScale = Parent is null ? value : Divide(value, Parent.WorldScale);
    }

    public Vector3 Forward => DirectionToWorld(Vector3.UnitZ);

    public Vector3 Up => DirectionToWorld(Vector3.UnitY);

    public Vector3 Right => DirectionToWorld(Vector3.UnitX);

    /// <summary>For row vectors, as System.Numerics multiplies them.</summary>
    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (isMoved)
                UpdateMatrix();
            return ref localToWorld;
        }
    }

    /// <summary>The stored part of the local position: the way from <see cref="Origin"/>.</summary>
    [Authored]
    internal Vector3 Offset
    {
        get;
        set => Change(ref field, value);
    }

    private protected virtual Vector3 Origin => Vector3.Zero;

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 PointToLocal(Vector3 world) =>
        Divide((Parent?.PointToLocal(world) ?? world) - LocalPosition, LocalRotation, LocalScale);

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public void LookAt(Vector3 point, Vector3? up = null) => Rotation = Rotations.Look(point - Position, up);

    public void ResetPlacement() => (LocalPosition, LocalRotation, LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>Called when the parent, or its rectangle, is another.</summary>
    internal virtual void FitParent()
    {
    }

    private protected void MarkMoved()
    {
        if (isMoved)
            return;
        isMoved = true;
        foreach (var child in children)
            child.MarkMoved();
    }

    private static Vector3 Divide(Vector3 point, Quaternion rotation, Vector3 scale) =>
        Divide(Vector3.Transform(point, Quaternion.Inverse(rotation)), scale);

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private void Change<T>(ref T stored, T value) where T : IEquatable<T>
    {
        if (stored.Equals(value))
            return;
        stored = value;
        MarkMoved();
    }

    private void UpdateMatrix()
    {
        var local = Matrix4x4.CreateScale(LocalScale) * Matrix4x4.CreateFromQuaternion(LocalRotation);
        local.Translation = LocalPosition;
        localToWorld = Parent is null ? local : local * Parent.LocalToWorld;
        isMoved = false;
    }
}
