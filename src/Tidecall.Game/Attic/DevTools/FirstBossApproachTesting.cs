/*
 * Toggles between two states on each press of the space bar. Reset gives the sailing camera with
 * enemies and speed lines hidden, and RunSequence shows the first enemy, triggers its animation
 * and blends to the boss camera. OnStarted calls Reset, so the first press plays the sequence.
 */
using Tidecall.Game.World;

namespace Tidecall.Game.Attic;

/// <summary>For tuning the camera's way to the first boss: the space bar plays it, and takes it back.</summary>
public sealed class FirstBossApproachTesting : Component
{
    private bool played;

    public CameraManager CameraManager { get; init; } = null!;

    public SceneObject EnemyContainer { get; init; } = null!;

    public SceneObject SpeedLinesVFX { get; init; } = null!;

    public float BlendDuration { get; init; } = 2;

    public Curve? TransformationCurve { get; init; }

    public Curve? FovCorrectionCurve { get; init; }

    /// <summary>
    /// The container must have a child, as OnUpdate reads this every frame; only the first one
    /// takes part in the sequence.
    /// </summary>
    private SceneObject Enemy => EnemyContainer.Children[0];

    protected override void OnStarted() => Reset();

    protected override void OnUpdate()
    {
        if (Input.WentDown(Key.Space))
        {
            played = !played;
            if (played)
                RunSequence();
            else
                Reset();
        }

        // Copied every frame, so that the camera follows an amplitude that changes while the enemy
        // moves. An enemy without the component gives 0, which means no shaking.
        CameraManager.BossFirstApproachCamera.NoiseAmplitude = Enemy.Get<TriggerCameraShaking>()?.Amplitude ?? 0;
    }

    private void Reset()
    {
        PlatformLog.Info("RESET");
        // Hides all children, though RunSequence shows just the first, so others left active in
        // the scene vanish too.
        foreach (var enemy in EnemyContainer)
            enemy.Active = false;
        CameraManager.SetActiveVirtualCamera(CameraManager.Cameras.Sailing);
        SpeedLinesVFX.Active = false;
    }

    private void RunSequence()
    {
        Enemy.Active = true;
        Enemy.Get<Animator>()?.SetBool("FirstApproach", true);
        Enemy.Get<Animator>()?.SetTrigger("Appear");
        SpeedLinesVFX.Active = true;
        CameraManager.SetActiveVirtualCamera(
            CameraManager.Cameras.BossFirstApproach, TransformationCurve, FovCorrectionCurve, BlendDuration);
    }
}
