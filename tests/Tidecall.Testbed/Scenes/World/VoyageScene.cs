/*
 * Plays a practice voyage through three seas, checking states and taking a picture at each point
 * of interest. Play launches the voyage into a field that the helpers share, so nothing else may
 * run before that. The order of the calls matters: LightTheLamp marks the stages of a sea as
 * beaten, and the PassPortal that follows expects a burning light beside the portal. Both fights
 * end with EndFight before the voyage goes on.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>The fleet sails each sea, stops, speeds up, takes each camera and passes the portals.</summary>
public sealed class VoyageScene : TestScene
{
    private PracticeVoyage voyage = null!;

    protected override void Play()
    {
        Step("set sail");
        var host = Host;
        voyage = PracticeVoyage.Current.WithRealModels().Launch(host);
        Host.Run(4);
        Picture("sailing");

        Step("coins");
        voyage.Hub.PublishMessage(new Message.Battle.ShowCoinsAnimation());
        voyage.Fleet.BoatPlayer.StatUpgradeTimeline.Play();
        Host.Run(0.6f);
        Picture("coins");
        Host.Run(3);

        Fight(BattleType.Mobs, "fight");
        LightTheLamp(Sea.All[0]);
        PassPortal(Sea.All[1]);
        QuickBattle();
        Fight(BattleType.Boss, "boss");
        LightTheLamp(Sea.All[1]);
        PassPortal(Sea.All[2]);
        LightTheLamp(Sea.All[2]);
    }

    private void Fight(BattleType type, string name)
    {
        Step(name);
        var foes = voyage.BeginFight(Host, type);
        Host.Run(3);
        // The speed must be exactly zero, so a world that is still slowing down after these three
        // seconds fails the scene.
        Check("the world stands", voyage.World.CurrentSpeed == 0);
        Picture(name);

        if (type == BattleType.Boss)
        {
            Step("the boss's first approach");
            Scenes.Find<CameraManager>()!.SetActiveVirtualCamera(CameraManager.Cameras.BossFirstApproach, Curve.EaseInOut(), null, 1.5f);
            Host.Run(2);
            Picture("approach");
        }

        voyage.EndFight(foes);
        Host.Run(2);
    }

    private void QuickBattle()
    {
        Step("quick battle");
        voyage.Hub.PublishMessage(new Message.Battle.StartedQuickBattleAnimation());
        voyage.World.ChangeSpeedInTime(voyage.World.QuickBattleSpeed, 1);
        Host.Run(3);
        Picture("quick");
        voyage.Hub.PublishMessage(new Message.Battle.FinishedQuickBattleAnimation());
        voyage.World.ChangeSpeedInTime(voyage.World.NormalSpeed, 1);
        Host.Run(2);
    }

    private void LightTheLamp(Sea sea)
    {
        Step($"the lighthouse of {sea.Name}");
        // Both bounds are exclusive: a tower at 50 or 60 doesn't count, one at 55 does. RunUntil
        // asks again before each frame, so a tower is caught as it comes into this range.
        Lighthouse? Near() => voyage.World.TileContainer.GetAllBelow<Lighthouse>().Find(tower => tower.Object.Position.Z is > 50 and < 60);
        Host.RunUntil(() => Near() is not null, seconds: 90);
        // The tower is kept in a variable, because after the 0.6 s below Near could find another
        // one or none.
        var lighthouse = Near()!;
        Check("it is dark", !lighthouse.Light.Active);
        voyage.StagesBeaten = sea.LastStage;
        Host.Run(0.6f);
        Check("it shines", lighthouse.Light.Active);
        Picture($"light-{sea.Number}");
    }

    private void PassPortal(Sea sea)
    {
        Step($"the portal to {sea.Name}");
        voyage.EnterRegion(sea);
        Host.Run(3);
        Check("it has its own camera", Scenes.Find<CameraBrain>()!.Live == Scenes.Find<CameraManager>()!.PortalCamera);
        Check("the light of the sea behind burns beside it", Scenes.Find<PortalController>()!.Portal.GetBelow<Lighthouse>()!.Light.Active);
        Picture($"portal-{sea.Number}");
        // This wait has RunUntil's default limit of 30 s of game time. The sky is compared only
        // after the transition, when the new sea's haze must be in place.
        Host.RunUntil(() => !voyage.World.IsInRegionTransition);
        Check("the new sea has its own sky", RenderWorld.Current.Atmosphere?.Haze == sea.Look.Air.Haze);
        Picture($"sea-{sea.Number}");
    }
}
