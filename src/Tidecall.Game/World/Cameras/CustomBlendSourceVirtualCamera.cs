/*
 * Acts as a camera whose picture is the running blend: Init supplies it, OnUpdate advances it, and
 * State reports its result, or the base state without one.
 */
namespace Tidecall.Game.World;

/// <summary>A virtual camera that plays a blend between two others.</summary>
public sealed class CustomBlendSourceVirtualCamera : VirtualCamera
{
    public CustomCameraBlend? Blend { get; private set; }

    public string Description => Blend?.Description ?? "(null)";

    public override bool CutsIn => true;

    public override CameraState State => Blend?.State ?? base.State;

    public void Init(CustomCameraBlend blend) => (Blend, Priority) = (blend, int.MaxValue);

    protected override void OnUpdate() => Blend?.Tick(Clock.DeltaTime);
}
