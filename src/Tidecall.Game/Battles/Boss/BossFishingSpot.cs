using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The spot of a boss battle. It lends the picture to its presentation while that asks for it.</summary>
public sealed class BossFishingSpot : FishingSpotBase
{
    [Inject] private readonly CameraManager cameraManager = null!;

    public BossPresentationController BossPresentationController { get; init; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BossPresentationController.OnSwitchToPresentationCameraRequested += LendCamera;
        BossPresentationController.OnSwitchToMainCameraRequested += TakeCameraBack;
        BossPresentationController.OnPresentationFinished += EndPresentation;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        BossPresentationController.OnSwitchToPresentationCameraRequested -= LendCamera;
        BossPresentationController.OnSwitchToMainCameraRequested -= TakeCameraBack;
        BossPresentationController.OnPresentationFinished -= EndPresentation;

        // A battle that is stopped in the middle of the presentation must not take the picture with it.
        TakeCameraBack();
    }

    private void LendCamera() => SwitchTo(BossPresentationController.PresentationCamera);

    private void TakeCameraBack()
    {
        if (cameraManager.CurrentCamera == BossPresentationController.PresentationCamera)
            SwitchTo(cameraManager.MainCamera);
    }

    // Behind another page the world is not drawn, by whichever camera.
    private void SwitchTo(Camera camera)
    {
        var isDrawing = cameraManager.CurrentCamera.Enabled;
        cameraManager.OverrideCamera(camera);
        camera.Enabled = isDrawing;
    }

    private void EndPresentation() => BossPresentationController.Object.Active = false;
}
