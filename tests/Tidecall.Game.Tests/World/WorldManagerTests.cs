/*
 * Tests how the world moves its strip of tiles, obeys speed orders, hides, and changes from one
 * sea to another, including late, missing and broken scenery. The test class subscribes itself to
 * RegionChangeFinished and counts the messages, which many tests use as the signal that a change
 * is over. Regions are entered and battles begun or ended through the practice voyage, whose shelf
 * of environments decides whether loading succeeds. The water's name, the tiles' names and the
 * count of held environments then show which sea is in place and whether the other was let go.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.World;

public sealed class WorldManagerTests : SeaFixture, IMessageReceiver<Message.World.RegionChangeFinished>
{
    private int finishedChanges;

    /// <summary>
    /// The base constructor has set Voyage by now. xUnit makes a new instance for each test, so the
    /// count starts at 0.
    /// </summary>
    public WorldManagerTests() => Voyage.Hub.Subscribe(this);

    /// <summary>
    /// The plain environments name their water after themselves, so this tells which sea is
    /// showing.
    /// </summary>
    private static string WaterName => Scenes.Find<SeaRenderer>()!.SharedMaterials[0].Name;

    /// <summary>
    /// The distance that the shaders see. It wraps around at 200 instead of growing with the
    /// voyage.
    /// </summary>
    private static float ShaderDistance => RenderWorld.Current.Globals.GetVector(Shaders.Globals.PlayerPosition).Z;

    public MessageAction OnMessageReceived(Message.World.RegionChangeFinished message, bool consumed)
    {
        finishedChanges++;
        return MessageAction.Ignored;
    }

    [Fact]
    public void TheStripIsFilledInSequenceAndThenReusesItsTilesWithoutGaps()
    {
        Launch();
        // Twelve tiles of length 100 start at -30, so the last one begins at 1070, and their
        // letters repeat A, B, C.
        Assert.Equal(
            Enumerable.Range(0, 12).Select(i => ("ABC"[i % 3], i * 100f - 30)), Tiles.Select(tile => (tile.Name[^1], tile.Position.Z)));
        Assert.True(Voyage.GameAvailability.Value);

        Host.Run(300, step: 0.1f);

        // Inactive tiles count here as well. At most 15 after five minutes shows that passed tiles
        // are reused, not made anew.
        Assert.InRange(World.TileContainer.Children.Count, 12, 15);
        // The first tile may lie up to one tile length further back than at the start before it is
        // taken away.
        Assert.InRange(Tiles[0].Position.Z, -130, -30);
        Assert.All(Tiles.Zip(Tiles.Skip(1)), pair => Assert.Equal(100, pair.Second.Position.Z - pair.First.Position.Z, 0.05f));
    }

    [Fact]
    public void TheWorldStopsAfterTheDistanceAskedForAndTheLastOrderWins()
    {
        Launch();
        var spot = Host.Add(new SceneObject("Spot") { LocalPosition = new Vector3(1, 2, 20) });
        World.RegisterMovableObject(spot);

        World.ChangeSpeedInTime(30, 100);
        // Replaces the slow rise to speed 30. The spot starts at Z 20 and must end near 0, with X
        // and Y untouched.
        World.StopAtDistance(20);
        Host.Run(5);
        Assert.Equal(0, World.CurrentSpeed);
        Assert.True(Vector3.Distance(new Vector3(1, 2, 0), spot.Position) < 0.2f);

        var speeds = new List<float>();
        // Subscribed after the stop, so the list holds only what the next three orders cause.
        World.OnSpeedChanged += speeds.Add;
        World.StopAtDistance(5);
        World.ChangeSpeedInTime(0, 0);
        // The rise takes two frames, which gives 3 and then 6. The leading 0 comes from the order
        // before it, and StopAtDistance must not add to the list.
        World.ChangeSpeedInTime(6, 2 * TestHost.FrameSeconds);
        Host.Frames(5);
        Assert.Equal([0, 3, 6, 6], speeds);
    }

    [Fact]
    public void AHiddenWorldMovesOnButTravelsNoDistance()
    {
        Launch();
        Host.Run(45, step: 0.5f);
        // 45 s at speed 10 make 450 units, which wrap to 450 - 2 * 200 = 50.
        Assert.Equal(50, ShaderDistance, 0.01f);

        Voyage.Hub.PublishMessage(new Message.Ui.MainGameVisibilityChange(false));
        // Holds on to the tile object itself, so its movement can be followed even if its place in
        // the list changes.
        var (tile, before) = (Tiles[3], Tiles[3].Position.Z);
        Host.Run(1);
        // While hidden there is no main camera and the total stays at 450, though the tile below
        // still moves by 10 in the second.
        Assert.Equal((null, 450), (Camera.Main, MathF.Round(World.TotalDistanceTravelled)));
        Assert.Equal(before - 10, tile.Position.Z, 0.01f);

        // Showing the world again starts the travelled distance from 0.
        Voyage.Hub.PublishMessage(new Message.Ui.MainGameVisibilityChange(true));
        Assert.Equal((true, 0), (Camera.Main is not null, World.TotalDistanceTravelled));
    }

    [Fact]
    public void ARegionChangeWaitsForTheBattleAndSwapsTheSeasBehindAWhiteScreen()
    {
        Launch();
        Voyage.Hub.PublishMessage(new Message.Battle.BattleStarted(PracticeVoyage.BattleOf(BattleType.Mobs)));
        Voyage.EnterRegion(Sea.All[1]);
        // Asked for while the first change is still waiting. The test expects a single change, to
        // Sea.All[1].
        Voyage.EnterRegion(Sea.All[2]);
        var portal = Scenes.Find<PortalController>()!.Portal;
        // Ten seconds with a battle under way must not bring up the portal; the end of the battle
        // must do so within 1.1 s.
        Host.Run(10);
        Assert.False(portal.Active);

        Voyage.Hub.PublishMessage(new Message.Battle.BattleEnded(PracticeVoyage.BattleOf(BattleType.Mobs)));
        Host.RunUntil(() => portal.Active, 1.1f);
        Host.RunUntil(() => Voyage.Tint is { Object.Active: true, Alpha: 1 });
        Assert.InRange(portal.Position.Z, 5, 6);
        Host.RunUntil(() => WaterName == Sea.All[1].EnvironmentId);
        // The water has just changed, so the screen must be fully white, and it must also take
        // taps while the seas are swapped.
        Assert.True(Voyage.Tint is { Alpha: 1, TakesTaps: true });

        Host.RunUntil(() => !World.IsInRegionTransition);
        // The first Ready comes from the launch; the rest is the order of the change. StartBattles
        // is left out because its place is not under test.
        Assert.Equal(["Ready", "Switch", "Dispose", "Ready"], Voyage.Calls.Where(call => call != "StartBattles"));
        Assert.All(World.TileContainer.Children, tile => Assert.StartsWith(Sea.All[1].EnvironmentId, tile.Name));
        // One environment still held means that the old sea was released.
        Assert.Equal((1, 1, false), (finishedChanges, Voyage.EnvironmentShelf.Holders.Count, Voyage.Tint.Object.Active));
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void ARegionThatIsReachedWhileTheWorldIsBeingBuiltOrIsOutOfSightIsSailedToAfterwards()
    {
        // Enters the next region in the middle of the first lookup, while the world is being
        // built. Find is replaced before that, so the trap springs only once and later lookups get
        // plain environments.
        Voyage.EnvironmentShelf.Find = name =>
        {
            Voyage.EnvironmentShelf.Find = PlainEnvironment;
            Voyage.EnterRegion(Sea.All[1]);
            return PlainEnvironment(name);
        };
        Launch();
        Host.RunUntil(() => finishedChanges == 1);
        Assert.Equal(Sea.All[1].EnvironmentId, WaterName);

        Voyage.Hub.PublishMessage(new Message.Ui.MainGameVisibilityChange(false));
        // With the world out of sight the change must be kept back, not dropped: nothing happens
        // for 30 s, and it runs once the world is shown again.
        Voyage.EnterRegion(Sea.All[2]);
        Host.Run(30, step: 0.1f);
        Assert.Equal((false, Sea.All[1].EnvironmentId), (World.IsInRegionTransition, WaterName));

        Voyage.Hub.PublishMessage(new Message.Ui.MainGameVisibilityChange(true));
        Host.RunUntil(() => finishedChanges == 2);
        Assert.Equal((Sea.All[2].EnvironmentId, 2), (WaterName, Voyage.Calls.Count(call => call == "AnnounceRegion")));
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void ARegionThatSharesTheSceneryOfTheLastOneIsANewSeaAllTheSame()
    {
        Launch();
        // A new entry with the environment already in place. The change must not be skipped for
        // that reason: the portal appears and the region is announced.
        Voyage.EnterRegion(new RegionEntry { Environment = Voyage.CurrentEnvironment });
        Host.RunUntil(() => Scenes.Find<PortalController>()!.Portal.Active);
        Host.RunUntil(() => finishedChanges == 1);
        Assert.Single(Voyage.Calls, "AnnounceRegion");
        Assert.Empty(Host.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFailedRegionChangeLeavesTheFleetSailingWhereItWas(bool behindTheWhiteScreen)
    {
        Launch();
        // The change fails in one of two places: here, when no environment is found, or later,
        // when a tile breaks after the screen has turned white.
        Voyage.EnvironmentShelf.Find = name => behindTheWhiteScreen ? PlainEnvironment(name) : null;
        Voyage.EnterRegion(Sea.All[1]);
        if (behindTheWhiteScreen)
        {
            var register = World.Settings.RegisterTile;
            World.Settings.RegisterTile = _ =>
            {
                // Puts the old function back before throwing, so only one tile fails and the way
                // back to the old sea can register its tiles.
                World.Settings.RegisterTile = register;
                throw new InvalidOperationException("A tile broke.");
            };
        }

        // A failed change must report its end too, or whoever waits for the message would wait
        // forever.
        Host.RunUntil(() => finishedChanges == 1);
        Host.Run(20, step: 0.1f);

        Assert.Single(Host.Problems);
        Assert.True(World is { IsInRegionTransition: false, IsCurrentRegionEnvironmentLoaded: true } && !Voyage.Tint.Object.Active);
        Assert.Equal(Sea.All[0].EnvironmentId, WaterName);
        Assert.All(World.TileContainer.Children, tile => Assert.StartsWith(Sea.All[0].EnvironmentId, tile.Name));
        // One environment and one sky show that nothing of the failed sea was left beside the old
        // one.
        Assert.Equal((1, 1), (Voyage.EnvironmentShelf.Holders.Count, Scenes.FindAll<Sky>().Count));
        // The far end of the strip must still reach as far as after a launch, so the old sea went
        // on being extended.
        Assert.InRange(Tiles[^1].Position.Z, 900, 1100);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SceneryThatComesLateIsSailedToAfterTheNextFight(bool isHostSilent)
    {
        var shelf = Voyage.EnvironmentShelf;
        // Fails before Launch, so the voyage begins without tiles. The two cases are a lookup that
        // gives null and a shelf that is silent.
        Fail();
        Launch();
        Host.Run(10);
        Assert.Empty(Tiles);
        Recover();
        // Scenery that can be had again is not sailed to by itself, even after 20 s. The end of a
        // fight is what starts the change.
        Host.Run(20);
        Assert.Equal(0, finishedChanges);
        EndFight();
        Host.RunUntil(() => Scenes.Find<PortalController>()!.Portal.Active);
        Host.RunUntil(() => finishedChanges == 1);
        Assert.All(World.TileContainer.Children, tile => Assert.StartsWith(Sea.All[0].EnvironmentId, tile.Name));
        // The region is the one the team was already in, so it is not announced as new.
        Assert.DoesNotContain("AnnounceRegion", Voyage.Calls);

        Fail();
        Voyage.EnterRegion(Sea.All[1]);
        // The second round fails during a real region change. It must give up within 12 s, and a
        // fight that ends while the scenery is still missing must not count as another finished
        // change.
        Host.RunUntil(() => finishedChanges == 2, seconds: 12);
        EndFight();
        Host.Run(10);
        Assert.Equal((2, Sea.All[0].EnvironmentId), (finishedChanges, WaterName));
        Recover();
        Host.Run(20);
        EndFight();
        Host.RunUntil(() => finishedChanges == 3);
        // This time the region is new, and despite the failed attempt it is announced exactly
        // once.
        Assert.Equal((Sea.All[1].EnvironmentId, 1), (WaterName, Voyage.Calls.Count(call => call == "AnnounceRegion")));
        Assert.Equal((1, 1), (shelf.Holders.Count, Scenes.FindAll<Sky>().Count));

        void Fail() => (shelf.IsSilent, shelf.Find) = (isHostSilent, name => isHostSilent ? PlainEnvironment(name) : null);

        void Recover() => (shelf.IsSilent, shelf.Find) = (false, PlainEnvironment);

        void EndFight() => Voyage.Hub.PublishMessage(new Message.Battle.BattleEndTime(PracticeVoyage.BattleOf(BattleType.Mobs)));
    }

    [Fact]
    public void AnEnvironmentThatCannotBeHadCostsTheSceneryAndNotTheVoyage()
    {
        Voyage.EnvironmentShelf.Find = _ => null;
        Launch();
        Host.Run(1);

        // After one second at a speed of 10 the distance must be near 10, so the world sails on
        // without scenery.
        Assert.True(World.IsInitialized && World.TotalDistanceTravelled > 9);
        Assert.Single(Host.Problems);
    }

    [Fact]
    public void ATileThatIsMissingOrHasNoLengthCostsItselfAndALine()
    {
        var environment = PlainEnvironment(Sea.All[0].EnvironmentId);
        // The list becomes A, null, Flat, B, C: five entries, three of them usable. A tile of no
        // length would never fill the strip.
        environment.AvailableTiles.InsertRange(1, [null!, new SceneObject("Flat").Add(new Tile { Length = 0 })]);
        Voyage.EnvironmentShelf.Find = _ => environment;
        Launch();
        Host.Run(60, step: 0.5f);

        // The distinct last letters are joined, so a tile named Flat in the strip would add a t.
        Assert.Equal("ABC", string.Concat(Tiles.Select(tile => tile.Name[^1]).Distinct().Order()));
        Assert.InRange(Tiles[^1].Position.Z, 900, 1100);
        Assert.Single(Host.Log, line => line.Text.Contains("3 usable tiles of 5"));
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void TenHoursAndAHundredRegionChangesLeaveNothingBehindAndTheWaterSteady()
    {
        Launch();
        // Tiles are left out because their number varies with the pool.
        int Objects() => Scenes.Objects().Count(item => item.Parent != World.TileContainer);
        Host.Run(1);
        var objects = Objects();

        // 102 changes of 353 s make 36006 s, just over ten hours. As 102 is divisible by 3, the
        // voyage ends in Sea.All[0], where it began, so the object counts can be compared.
        for (var change = 1; change <= 102; change++)
        {
            Voyage.EnterRegion(Sea.All[change % 3]);
            Host.Run(353, step: 1);
        }

        var before = ShaderDistance;
        Host.Frames();
        // Adding 200 allows for a wrap between the two readings: from 199.95 to 0.1 gives -199.85
        // + 200 = 0.15. The narrow tolerance shows that the distance is kept small, since a float
        // in the hundreds of thousands could not hold such steps.
        Assert.Equal(World.NormalSpeed * TestHost.FrameSeconds, (ShaderDistance - before + 200) % 200, 1e-4f);
        Assert.Equal((102, objects, 1), (finishedChanges, Objects(), Voyage.EnvironmentShelf.Holders.Count));
        Assert.InRange(World.TileContainer.Children.Count, 11, 15);

        // Unloading the scene must release the environment and the models, withdraw the game's
        // availability and leave no object behind.
        Host.Finish(Scenes.Unload(PracticeVoyage.SceneName));
        Host.Frames(2);
        Assert.Equal(
            (0, 0, false), (Voyage.EnvironmentShelf.Holders.Count, Voyage.EntityShelf.Holders.Count, Voyage.GameAvailability.Value));
        Assert.Empty(Scenes.Objects());
        Assert.Empty(Host.Problems);
    }
}
