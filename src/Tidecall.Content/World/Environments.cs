using Tidecall.Content.Scenery;
using Tidecall.Content.Sound;
using Tidecall.Content.Tables;
using Tidecall.Game.Bundles;
using Tidecall.Game.World;

namespace Tidecall.Content.World;

/// <summary>The bundle of each sea: its scenery and water, and a scene with its sky.</summary>
public sealed class Environments : IContentModule
{
    public const string Group = "environments";

    public void Build(ContentWriter content)
    {
        foreach (var sea in Sea.All)
        {
            content.Bundled(Group, sea.EnvironmentId, sea.EnvironmentId, Of(sea));
            content.Scene(SceneOf(sea), SeaLook.Of(sea).Heaven());
        }
    }

    private static string SceneOf(Sea sea) => $"{sea.EnvironmentId}_sky";

    public static EnvironmentBundleData Of(Sea sea) => Of(sea, SeaScenery.Tiles(sea));

    private static EnvironmentBundleData Of(Sea sea, List<Tile> tiles) => new()
    {
        AvailableTiles = tiles,
        TileSpawnMode = EnvironmentBundleData.SpawnMode.Sequence,
        WaterMaterial = SeaLook.Of(sea).Water,
        EnvironmentScene = SceneOf(sea),
        AmbientTrack = Tracks.Get(new[] { "ambient-lullaby", "ambient-parasol", "ambient-lantern" }[sea.Number - 1]),
        EnemyDisplayTile = Backdrop(tiles[1], SeaLook.Of(sea)),
    };

    /// <summary>A pool of light in which an enemy faces the camera, before a stretch of the sea's scenery.</summary>
    private static EnemyDisplayTile Backdrop(Tile scenery, SeaLook look)
    {
        var stand = new SceneObject("Stand") { LocalEuler = new(0, 180, 0) };
        var glow = new SeaMark { Kind = SeaMarkKind.Glow, Radius = new(7), Strength = 0.3f };
        return new SceneObject("Backdrop") { glow, stand, CloudBank.Make(look.Clouds) }.Add(
            new EnemyDisplayTile { EnemyDisplayTransform = stand, Scenery = scenery.Object, SceneryDistance = 22 });
    }
}
