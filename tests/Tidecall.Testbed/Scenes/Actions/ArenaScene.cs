/*
 * Gives derived scenes a crew at sea, foes to place and a way to wait for visual actions. LineUp
 * has to come first, because it launches the voyage that Crew reads and the Actions that Settle
 * watches; both are null before. A scene then adds foes with Put, may switch the camera with Film,
 * and ends each run with Settle.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.World;
using Tidecall.Game.Bundles;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>The crew lined up on the sea, for scenes that play visual actions.</summary>
public abstract class ArenaScene : TestScene
{
    protected static readonly Vector3 BossPlace = new(0, 0, 9.5f), NearPlace = new(-2.8f, 0, 3);

    private PracticeVoyage voyage = null!;

    protected PracticeActions Actions { get; private set; } = null!;

    /// <summary>The Harpooner, the Shellguard, the Stormcaller and the Tidesinger.</summary>
    protected SceneObject[] Crew => [.. voyage.Fleet.ListAllBoats.Select(boat => boat.Object)];

    protected void LineUp(BattleType type)
    {
        var host = Host;
        voyage = PracticeVoyage.Current.WithRealModels().Launch(host);
        Actions = PracticeActions.Current.Launch(host);
        Host.Run(0.5f);
        voyage.BeginFight(Host, type).Destroy();
        Host.Run(2.5f);
    }

    protected void Film(CameraManager.Cameras camera)
    {
        Scenes.Find<CameraManager>()!.SetActiveVirtualCamera(camera);
        Host.Run(1.2f);
    }

    protected SceneObject Put(Monster monster, Vector3 place) => Put(Figures.Of(monster), place);

    protected SceneObject Put(Boss boss) => Put(Figures.Of(boss), BossPlace);

    /// <summary>Lets everything play out.</summary>
    protected void Settle(params Task[] runs)
    {
        // Finished tasks are not enough: an instance still out of its pool would be counted by the
        // next step's checks of Spawned, so the pools have to be quiet too.
        Host.RunUntil(() => runs.All(run => run.IsCompleted) && Actions.Spawned.Count == 0, seconds: 6);
        Check("no step fails", !Host.Problems.Any());
    }

    private SceneObject Put(EntityBundleData model, Vector3 place)
    {
        var foe = new SceneObject($"{model.EntityTemplate.Name} at {place}") { model.EntityTemplate }.At(place);
        // Half a turn about the vertical axis.
        foe.LocalEuler = new Vector3(0, 180, 0);
        return Host.Add(foe);
    }
}
