namespace Tidecall.Game.Attic;

/// <summary>Tells a portal's material how far the camera stands from the portal's up, in radians about the world's x axis.</summary>
public sealed class PortalCameraAngle : Component
{
    public SceneObject Camera { get; init; } = null!;

    public Material PortalMat { get; init; } = null!;

    protected override void OnUpdate()
    {
        var (up, toCamera) = (Object.Up with { X = 0 }, (Camera.Position - Object.Position) with { X = 0 });
        PortalMat.Values.SetFloat("_CameraAngle", MathF.Atan2(Vector3.Cross(up, toCamera).X, Vector3.Dot(up, toCamera)));
    }
}
