namespace Tidecall.Engine;

/// <summary>Pose and lens: all that a virtual camera hands to the rendering one.</summary>
public readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView, float FarPlane)
{
    /// <summary>A share outside 0 to 1 overshoots.</summary>
    public static CameraState Blend(in CameraState from, in CameraState to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Normalize(Quaternion.Slerp(from.Rotation, to.Rotation, share)),
        float.Lerp(from.FieldOfView, to.FieldOfView, share),
        float.Lerp(from.FarPlane, to.FarPlane, share));
}
