namespace Tidecall.Game.Attic;

/// <summary>Keeps the stencil value that says on which side of a portal the camera is.</summary>
public sealed class PortalVFX : Component
{
    private const int RestingStage = 2;

    public Material? PortalStencil { get; init; }

    public Material CameraStencil { get; init; } = null!;

    public int FirstStage { get; init; } = 1;

    public int NextStage { get; init; } = 2;

    public void SetCameraStencilToSecond() => SetStage(NextStage);

    protected override void OnStarted() => SetStage(RestingStage);

    protected override void OnDisabled() => SetStage(RestingStage);

    private void SetStage(int stage) => CameraStencil.Values.SetInt("_StencilBuffer", stage);
}
