/*
 * Keeps track of the virtual camera in use and switches between them through Activate. A plain
 * change activates the target at once; a change with curves activates BlendCamera, and OnUpdate
 * moves on to the target when the blend is complete. Which real camera renders is a separate
 * matter, handled by OverrideCamera.
 */
namespace Tidecall.Game.World;

/// <summary>One virtual camera for each state of the fleet, and the ways from one to another.</summary>
public sealed class CameraManager : Component
{
    [Inject] private readonly Logger logger = null!;

    public enum Cameras { Sailing, Fighting, BossFighting, QuickBattle, BossFirstApproach }

    public Camera MainCamera { get; init; } = null!;

    public CustomBlendSourceVirtualCamera BlendCamera { get; init; } = null!;

    public VirtualCamera SailingCamera { get; init; } = null!;

    public VirtualCamera BossCamera { get; init; } = null!;

    public VirtualCamera FishingCamera { get; init; } = null!;

    public VirtualCamera QuickBattleCamera { get; init; } = null!;

    public VirtualCamera PortalCamera { get; init; } = null!;

    public VirtualCamera BossFirstApproachCamera { get; init; } = null!;

    public CameraTargetGroup TargetGroup { get; init; } = null!;

    /// <summary>The camera that renders now.</summary>
    public Camera CurrentCamera { get => field.Exists() ? field : MainCamera; private set; }

    public VirtualCamera? CurrentVirtualCamera { get; private set; }

    /// <summary>
    /// The cameras a blend may end on, and those that SetFarPlane reaches. BlendCamera is not among
    /// them.
    /// </summary>
    private VirtualCamera[] Rig => [SailingCamera, BossCamera, FishingCamera, QuickBattleCamera, PortalCamera, BossFirstApproachCamera];

    public VirtualCamera GetCamera(Cameras camera) => camera switch
    {
        Cameras.Fighting => FishingCamera,
        Cameras.BossFighting => BossCamera,
        Cameras.QuickBattle => QuickBattleCamera,
        Cameras.BossFirstApproach => BossFirstApproachCamera,
        _ => SailingCamera,
    };

    /// <summary>
    /// The cast goes by number, so Cameras and Player.State have to keep matching values. A number
    /// without a case of its own ends at SailingCamera.
    /// </summary>
    public void SetCurrentState(Player.State state) => SetActiveVirtualCamera((Cameras)state);

    public void SetActiveVirtualCamera(Cameras camera) => Activate(GetCamera(camera));

    /// <summary>The target camera stays inactive until the blend has ended.</summary>
    public void SetActiveVirtualCamera(Cameras targetCamera, Curve? transformCurve, Curve? fovCurve, float time)
    {
        // Has to run before Activate, which replaces CurrentVirtualCamera, the start of the blend.
        BlendCamera.Init(new CustomCameraBlend(CurrentVirtualCamera, GetCamera(targetCamera), transformCurve, fovCurve, time, 0));
        Activate(BlendCamera);
    }

    public void SetFarPlane(float value) => Array.ForEach(Rig, camera => camera.FarPlane = value);

    public void SetTargetGroup(SceneObject[] targets)
    {
        // Slots beyond the given targets are emptied, and targets beyond the slots are dropped:
        // two targets for three slots clear the third.
        for (var slot = 0; slot < TargetGroup.Targets.Length; slot++)
            TargetGroup.Targets[slot] = targets.ElementAtOrDefault(slot);
    }

    /// <summary>Renders with another camera; the virtual ones go on switching underneath.</summary>
    public void OverrideCamera(Camera camera)
    {
        // Off before on, so that choosing the current camera again leaves it enabled. If an
        // earlier override was destroyed, this getter yields MainCamera.
        CurrentCamera.Enabled = false;
        CurrentCamera = camera;
        camera.Enabled = true;
    }

    public void SetDefaultCamera() => OverrideCamera(MainCamera);

    protected override void OnUpdate()
    {
        // Activating another camera switches BlendCamera off, so a finished blend is handled only
        // once.
        if (BlendCamera is not { Object.Active: true, Blend: { IsComplete: true, To: var target } })
            return;

        if (Rig.Contains(target))
        {
            Activate(target);
            return;
        }

        // Reached when the blend was given a target outside Rig; GetCamera returns none such.
        SetActiveVirtualCamera(Cameras.Sailing);
        logger.LogRelease(
            LogLevel.Error, $"CameraManager cannot manage camera {target.Object.Name}. Do not bypass the manager!", "CameraManager");
    }

    private void Activate(VirtualCamera camera)
    {
        // The scene opens with the sailing camera on, so that there is a picture before the fleet has started.
        (CurrentVirtualCamera ?? SailingCamera).Object.Active = false;
        camera.Object.Active = true;
        CurrentVirtualCamera = camera;
    }
}
