namespace Tidecall.Game.World;

/// <summary>A blend whose field of view follows a curve of its own, which may overshoot either end.</summary>
public sealed class CustomCameraBlend(VirtualCamera? a, VirtualCamera b, Curve? transformCurve, Curve? fovCurve, float duration, float t)
    : CameraBlend(a, b, transformCurve, duration, t)
{
    public Curve? FOVBlendCurve { get; set; } = fovCurve;

    public override CameraState State => base.State with { FieldOfView = CalculateFOV() };

    public float CalculateFOV() => float.Lerp(Start.FieldOfView, To.State.FieldOfView, ShareBy(FOVBlendCurve));
}
