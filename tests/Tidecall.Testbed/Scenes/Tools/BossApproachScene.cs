/*
 * Stages a boss fight on a practice voyage and hands its camera manager, foes and speed lines to a
 * FirstBossApproachTesting component, which the space key drives. The first press must bring the
 * boss camera and the spray, releasing the key must end the spray, and a second press must return
 * to the sailing camera and hide the enemy.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>The space bar plays the camera's way to the first boss, and sprays while it is held.</summary>
public sealed class BossApproachScene : TestScene
{
    protected override void Play()
    {
        var host = Host;
        // The launch loads the scene that holds the camera manager, so it has to come before the
        // search for it.
        var foes = PracticeVoyage.Current.WithRealModels().Launch(host).BeginFight(host, BattleType.Boss);
        Host.Run(3);
        var cameras = Scenes.Find<CameraManager>()!;
        var enemy = Host.Add(new SceneObject("Boss") { new TriggerCameraShaking { Amplitude = 0.05f } });
        enemy.Add(foes);
        var enemies = Host.Add(new SceneObject("Enemies"));
        enemies.Add(enemy);
        // The spray doesn't start by itself, so emission during the approach shows that the key
        // set it off.
        var spray = new ParticleSystem { PlaysOnEnable = false, IsLooping = true, Rate = 40 };
        Host.Add(new SceneObject("Spray") { spray, new TestVFX() });
        var speedLines = Host.Add(new SceneObject("Speed lines"));
        enemies.Add(new FirstBossApproachTesting { CameraManager = cameras, EnemyContainer = enemies, SpeedLinesVFX = speedLines });
        Host.Run(2);

        Step("approach");
        // The key goes down and stays down through the run, because the check needs the spray
        // while it is held.
        Input.Queue.PressKey(Key.Space);
        Host.Run(2.5f);
        Check(
            "the camera has arrived", cameras.CurrentVirtualCamera == cameras.BossFirstApproachCamera && enemy.Active && spray.IsEmitting);
        Picture("approach");
        Input.Queue.ReleaseKey(Key.Space);
        Host.Frames(2);
        Check("the spray has stopped", !spray.IsEmitting);

        Step("reset");
        Host.PressKeys(Key.Space);
        Check("the fleet sails on alone", cameras.CurrentVirtualCamera == cameras.SailingCamera && !enemy.Active);
    }
}
