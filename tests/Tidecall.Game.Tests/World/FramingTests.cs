/*
 * Checks that fight formations, figure heights, camera views and scenery agree with each other.
 * Places runs battles through the fight engine to learn where fighters start and end, Film
 * switches the camera and returns the resulting view, and the framing test projects those places
 * into it. The scenery test needs no launched scene, as it reads mesh corners straight from the
 * tiles.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.Scenery;
using Tidecall.Content.Tables;
using Tidecall.Game.World;

namespace Tidecall.Game.Tests.World;

/// <summary>Formations, models, scenery and cameras are made apart, and must fit each other.</summary>
public sealed class FramingTests : SeaFixture
{
    // The shares of the picture's height between the skill row and the currencies.
    private const float Bottom = 0.24f, Top = 0.92f;

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(720, 1600)]
    [InlineData(1920, 1080)]
    public void EveryFighterStandsClearOfTheInterfaceAndTheCrewFillsTheWidth(int width, int height)
    {
        // Set before Launch, so that the scene starts with this screen shape.
        Device.Current.ScreenSize = new Vector2(width, height);
        Launch();

        var view = Film(CameraManager.Cameras.Fighting);
        Assert.All(Stages.All.SelectMany(stage => Places(stage.Team)), place => AssertSeen(place, height: 4));
        Assert.All(Stages.All.SelectMany(stage => Places(stage.Team, isFought: true)), place => AssertSeen(place, height: 4));
        // Negative Z picks out the crew's side of the formation, and the viewport share times the
        // width gives pixels.
        var crew = Places(Stages.All[0].Team).Where(place => place.Z < 0).Select(place => view.ToViewport(place).X * width).ToList();
        // The crew is measured against a column of at most 9:16. At 1920 x 1080 that column is
        // 607.5 pixels wide, so the crew must span about 334 to 486 pixels; at 720 x 1600 it is
        // the full 720.
        Assert.InRange((crew.Max() - crew.Min()) / MathF.Min(width, height * 9 / 16f), 0.55f, 0.8f);

        view = Film(CameraManager.Cameras.BossFighting);
        // Stages with the same boss are checked once, by the first of them.
        Assert.All(Stages.All.DistinctBy(stage => stage.BossTeam.Boss), stage =>
        {
            var places = Places(stage.BossTeam).ToList();
            var bar = Figures.Of(stage.BossTeam.Boss!).EntityTemplate.Find(Attachment.Overhead)!;
            Assert.All(places.Concat(Places(stage.BossTeam, isFought: true)), place => AssertSeen(place, height: 4));
            // The place farthest along Z is checked up to the height of the boss's overhead
            // attachment instead of the usual 4.
            AssertSeen(places.MaxBy(place => place.Z), bar.Position.Y);
        });

        // Reads the captured view, so it judges by whichever camera was filmed last. A fighter
        // takes 1.3 units to each side, and the point one unit nearer along Z must still clear the
        // bottom limit.
        void AssertSeen(Vector3 place, float height)
        {
            Assert.InRange(view.ToViewport(place - Vector3.UnitX * 1.3f).X, 0, 1);
            Assert.InRange(view.ToViewport(place + Vector3.UnitX * 1.3f).X, 0, 1);
            Assert.InRange(view.ToViewport(place - Vector3.UnitZ).Y, Bottom, Top);
            Assert.InRange(view.ToViewport(place + Vector3.UnitY * height).Y, Bottom, Top);
        }
    }

    [Fact]
    public void NoSceneryStandsInTheFleetsWay()
    {
        // Corners are moved into world space, and one strictly inside the lane, 7.2 units to each
        // side and up to 4 high, is enough to block. A corner at height 0 exactly does not count.
        var blocking =
            from tile in Sea.All.SelectMany(sea => SeaScenery.Of(sea).Tiles)
            from model in tile.Object.GetAllBelow<MeshRenderer>(includeInactive: true)
            where model.Mesh.Vertices.Any(corner =>
                Vector3.Transform(corner.Position, model.Object.LocalToWorld) is { X: > -7.2f and < 7.2f, Y: > 0 and < 4 })
            select $"{model.Object.Name} in {tile.Object.Name}";

        Assert.Empty(blocking);
    }

    /// <summary>Where everybody starts or ends, whichever class the player has.</summary>
    private static IEnumerable<Vector3> Places(EnemyTeam foes, bool isFought = false) => HeroClasses.All.SelectMany(own =>
    {
        var crew = new[] { own, HeroClasses.Shellguard, HeroClasses.Harpooner, HeroClasses.Tidesinger }
            .Select((hero, i) => hero.Body.ToEntity($"{i}", hero.Archetype, foes.StatsOf(Monsters.Grumblepuff), []));
        // The fixed seed makes each run yield the same fight and so the same places.
        var battle = Skills.Battle(crew, foes, seed: 1);
        var engine = new Fight(battle, isFought).Engine;
        return battle.PlayerTeamData.Entities!.Concat(battle.EnemyTeamData.Entities!)
            .Select(entity => engine.GetEntityPosition(entity.ID!)).Select(place => new Vector3((float)place.X, 0, (float)place.Y));
    });

    private CameraView Film(CameraManager.Cameras camera)
    {
        // The wait lets the camera change finish before the view is read.
        Scenes.Find<CameraManager>()!.SetActiveVirtualCamera(camera);
        Host.Run(1.5f);
        return Camera.Main!.View;
    }
}
