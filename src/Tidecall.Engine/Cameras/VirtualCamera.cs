namespace Tidecall.Engine;

/// <summary>Keeps a virtual camera at an offset from a target.</summary>
public sealed class CameraFollow : IData
{
    [Authored]
    public SceneObject Target { get; set; } = null!;

    /// <summary>Along the world's axes. It grows with the pullback of a target that is a <see cref="CameraTargetGroup"/>.</summary>
    [Authored]
    public Vector3 Offset { get; set; }
}

/// <summary>
/// A way to film the scene. Of those that are switched on, a <see cref="CameraBrain"/> shows the one of highest priority.
/// </summary>
public class VirtualCamera : Component
{
    [Authored]
    public int Priority { get; set; }

    [Authored]
    public float FieldOfView { get; set; } = 40;

    [Authored]
    public float FarPlane { get; set; } = 420;

    /// <summary>Without a body the camera stands where its object does.</summary>
    public CameraFollow? Body { get; init; }

    /// <summary>Without a target the camera looks where its object does.</summary>
    [Authored]
    public SceneObject? LookAt { get; set; }

    [Authored]
    public Vector3 LookOffset { get; set; }

    /// <summary>Whether the brain cuts to it at once, because it makes its own way from the camera before.</summary>
    public virtual bool CutsIn => false;

    /// <summary>How many metres the camera trembles by.</summary>
    public float NoiseAmplitude { get; set; }

    /// <summary>Worked out when asked, so it is right for a camera that is switched off too.</summary>
    public virtual CameraState State
    {
        get
        {
            var position = Body is not null && Body.Target.Exists() ? Beside(Body.Target, Body.Offset) : Object.Position;
            var rotation = LookAt.Exists() ? Rotations.Look(Beside(LookAt, LookOffset) - position) : Object.Rotation;
            if (NoiseAmplitude != 0)
                position += Vector3.Sin(new Vector3(37, 53, 29) * Clock.Time) * NoiseAmplitude;
            return new CameraState(position, rotation, FieldOfView, FarPlane);
        }
    }

    protected override void OnEnabled() => RenderWorld.Current.VirtualCameras.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.VirtualCameras.Remove(this);

    private static Vector3 Beside(SceneObject target, Vector3 offset) =>
        target.Position + offset * (target.Get<CameraTargetGroup>()?.Pullback ?? 1);
}
