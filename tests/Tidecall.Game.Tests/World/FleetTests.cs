/*
 * Checks the boats, cameras, foam, jets and coins of the boating scene. Each test calls Launch on
 * the fixture first, then acts on the fleet by publishing battle messages on the voyage's hub, by
 * calling the world, a boat or the camera manager directly, or by a drag on the screen. The host
 * steps simulated time, and the test reads positions, scales and active flags back from the scene.
 * Teams and shelf lookups are replaced before Launch, because the boats and tiles are built from
 * them.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.World;
using Tidecall.Proto;
using static Tidecall.Testing.PracticeVoyage;

namespace Tidecall.Game.Tests.World;

public sealed class FleetTests : SeaFixture
{
    private Player Fleet => Voyage.Fleet;

    /// <summary>
    /// Looked up in the scene on each read, so it can only be used once Launch has put a camera
    /// manager there.
    /// </summary>
    private static CameraManager Cameras => Scenes.Find<CameraManager>()!;

    [Fact]
    public void ThePlayerGetsTheFirstBoatAndASmallTeamOrAMissingModelDoesNotStopTheFleet()
    {
        // The player is listed last yet must get the first boat. Three members on four boats also
        // leave the last boat without a member and inactive.
        Voyage.Team = [Member(HeroClasses.Shellguard), Member(HeroClasses.Tidesinger), Member(HeroClasses.Harpooner, isPlayer: true)];
        // One model lookup gives null. That must cost exactly one reported problem, while the
        // Tidesinger's boat stays active.
        Voyage.EntityShelf.Find = name => name.Contains("tidesinger") ? null : PlainModel(name);
        Launch();

        Assert.Equal(["Harpooner", "Shellguard", "Tidesinger", null], Fleet.ListAllBoats.Select(boat => boat.TeamMemberSummary?.Id));
        Assert.Equal([true, true, true, false], Fleet.ListAllBoats.Select(boat => boat.Object.Active));
        Assert.Contains("StartBattles", Voyage.Calls);
        Assert.Single(Host.Problems);
        Assert.True(Vector3.Distance(Fleet.BoatPlayer.RideRoot!.Find("Seat")!.Position, Fleet.BoatPlayer.CharacterRoot!.Position) < 1e-4f);
    }

    [Fact]
    public void OnlyTheLatestSetupPlacesItsModels()
    {
        Launch();
        var boat = Fleet.BoatPlayer;

        // Both setups are started before either is awaited, so they overlap. The later one,
        // Stormcaller, must win, and the earlier one must not leave a second character or ride
        // behind.
        Host.Finish(Task.WhenAll(boat.Setup(Member(HeroClasses.Shellguard)), boat.Setup(Member(HeroClasses.Stormcaller))));

        Assert.Contains("stormcaller", Assert.Single(boat.CharacterContainer.Children).Name);
        Assert.Single(boat.RideContainer.Children);
    }

    [Theory]
    [InlineData(BattleType.Mobs, CameraManager.Cameras.Fighting)]
    [InlineData(BattleType.BossAuto, CameraManager.Cameras.BossFighting)]
    public void ABattleTakesItsCameraAndStillsTheBoatsUntilItEnds(BattleType type, CameraManager.Cameras camera)
    {
        Launch();
        // Copies the positions into a new array, so that two moments can be compared after the
        // boats have moved.
        Vector3[] Places() => [.. Fleet.ListAllBoats.Select(boat => boat.Object.Position)];

        Voyage.Hub.PublishMessage(new Message.Battle.BattlePositioningStarted(BattleOf(type)));
        // Fifty simulated seconds let the boats come to rest. The ten after that must not move
        // them at all, since the comparison is exact.
        Host.Run(50, step: 0.1f);
        var places = Places();
        Host.Run(10, step: 0.1f);
        Assert.Equal(places, Places());
        Assert.Equal(Cameras.GetCamera(camera).State.Position, Cameras.MainCamera.Object.Position);

        Voyage.Hub.PublishMessage(new Message.Battle.BattleEnded(BattleOf(type)));
        Host.Run(2);
        Assert.All(places.Zip(Places()), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Same(Cameras.SailingCamera, Cameras.CurrentVirtualCamera);
    }

    [Fact]
    public void WanderingBoatsKeepApartAndInsideThePicture()
    {
        Launch();
        // 12000 steps of 0.05 s make ten simulated minutes. Checking after each step catches even
        // a brief approach or a short trip out of the picture.
        for (var step = 0; step < 12000; step++)
        {
            Host.Step(0.05f);
            foreach (var boat in Fleet.ListAllBoats)
            {
                Assert.True(boat.GetClosestDistanceToAnotherBoat() > 3.8f);
                Assert.True(Cameras.MainCamera.View.ToViewport(boat.Object.Position) is { X: > 0.07f and < 0.93f, Y: > 0.21f });
            }
        }
    }

    [Fact]
    public void FoamGrowsWithTheSpeedAndJetsLightOnlyIfItStaysHigh()
    {
        Launch();
        var boat = Fleet.BoatPlayer;

        // Half the normal speed must give the scale midway between the idle and the moving foam.
        World.ChangeSpeedInstantly(World.NormalSpeed / 2);
        Assert.True(Vector3.Distance((boat.FoamTrailSizeIdle + boat.FoamTrailSizeMoving) / 2, boat.FoamMesh.LocalScale) < 1e-4f);

        // The high speed is taken back before a frame has run, so the jets must still be dark 1.1
        // s later. Below, the same speed is held for 1.1 s and must light them.
        World.ChangeSpeedInstantly(World.QuickBattleSpeed);
        World.ChangeSpeedInstantly(World.NormalSpeed);
        Host.Run(1.1f);
        Assert.DoesNotContain(boat.JetSceneObjects, jet => jet.Active);

        World.ChangeSpeedInstantly(World.QuickBattleSpeed);
        Host.Run(1.1f);
        Assert.All(boat.JetSceneObjects, jet => Assert.True(jet.Active));
        Assert.Equal(boat.FoamTrailSizeQuickBattle, boat.FoamMesh.LocalScale);
    }

    [Fact]
    public void TwoBurstsOfCoinsAreAllCaughtEachWithItsSparkle()
    {
        Launch();
        Voyage.Hub.PublishMessage(new Message.Battle.ShowCoinsAnimation());
        Voyage.Hub.PublishMessage(new Message.Battle.ShowCoinsAnimation());
        // Both bursts are counted together, so 40 to 58 coins means 20 to 29 a burst on average.
        Assert.InRange(Scenes.FindAll<Coin>().Count, 40, 58);

        Host.RunUntil(() => Scenes.FindAll<Coin>().Count == 0, seconds: 10);

        Assert.True(Fleet.BoatPlayer.GrabbedCoinsPS.ListParticleSytems[0].IsEmitting);
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void ABlendOvershootsByItsOwnCurveCanBeCutShortByAnotherAndHandsOver()
    {
        Launch();
        var (main, quick) = (Cameras.MainCamera, Cameras.QuickBattleCamera);
        var start = main.FieldOfView;

        // The curve reaches 1.2 at half time. Half a second into this one-second blend the field
        // of view is therefore start + 1.2 * (target - start), which lies beyond the target.
        Cameras.SetActiveVirtualCamera(CameraManager.Cameras.QuickBattle, null, Curve.Linear((0, 0), (0.5f, 1.2f), (1, 1)), 1);
        Host.Run(0.5f);
        Assert.Equal(float.Lerp(start, quick.FieldOfView, 1.2f), main.FieldOfView, 0.01f);
        Assert.False(quick.Object.Active);

        var place = main.Object.Position;
        // The new blend must set out from wherever the interrupted one had brought the main
        // camera, so hardly any movement may show at first.
        Cameras.SetActiveVirtualCamera(CameraManager.Cameras.Fighting, Curve.EaseInOut(), null, 1);
        Host.Frames();
        Assert.True(Vector3.Distance(place, main.Object.Position) < 0.05f);

        Host.Run(1.1f);
        // The Fighting entry selects FishingCamera. Once the one-second blend is over, the blend
        // camera must be off and the main camera exactly at its target.
        Assert.True(Cameras.CurrentVirtualCamera == Cameras.FishingCamera && !Cameras.BlendCamera.Object.Active);
        Assert.Equal(Cameras.FishingCamera.State.Position, main.Object.Position);
    }

    [Fact]
    public void ASwipeTiltsTheFightsCameraWhichThenFindsItsWayBack()
    {
        Launch();
        Fleet.SetCurrentState(Player.State.Fighting);
        Host.Run(2);
        var rest = Cameras.MainCamera.Object.Position;

        Host.Drag(new Vector2(500, 1200), new Vector2(500, 900));
        Assert.True(Cameras.MainCamera.Object.Position.Y > rest.Y + 2);

        Host.Run(8);
        Assert.True(Vector3.Distance(rest, Cameras.MainCamera.Object.Position) < 0.01f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void FiveMinutesOfSailingPastRealSceneryAllocateNothing(int sea)
    {
        Voyage.EnvironmentShelf.Find = _ => Environments.Of(Sea.All[sea]);
        Launch();
        // Twenty seconds of sailing first keep the costs of loading and first use out of the
        // measurement.
        Host.Run(20);

        // The counter covers this thread only, and the difference must be exactly zero, so a
        // single small allocation per frame or per reused tile fails the test.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Run(300);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
