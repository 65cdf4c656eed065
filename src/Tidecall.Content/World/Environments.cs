/*
 * Writes a bundle and a sky scene for each sea. The bundle names its scene through SceneOf, the
 * same method that names the written scene, so the two can't drift apart. One coast supplies both
 * the tiles and the backdrop for enemies.
 */
using Tidecall.Content.Scenery;
using Tidecall.Content.Sound;
using Tidecall.Content.Tables;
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
            content.Scene(SceneOf(sea), sea.Look.Heaven());
        }
    }

    private static string SceneOf(Sea sea) => $"{sea.EnvironmentId}_sky";

    public static EnvironmentBundleData Of(Sea sea) => Of(sea, SeaScenery.Of(sea));

    /// <summary>
    /// A sea numbered n sits at index n - 1, so n - 2 is the sea before it: sea 2 takes the
    /// lighthouse of index 0. This needs Sea.All in number order. The first sea has no predecessor
    /// and gets no portal.
    /// </summary>
    private static EnvironmentBundleData Of(Sea sea, SeaScenery.Coast coast) => new()
    {
        AvailableTiles = coast.Tiles,
        TileSpawnMode = EnvironmentBundleData.SpawnMode.Sequence,
        WaterMaterial = sea.Look.Water,
        Portal = sea.Number > 1 ? SeaPortal.Make(SeaScenery.Of(Sea.All[sea.Number - 2]).Lighthouse) : null,
        EnvironmentScene = SceneOf(sea),
        AmbientTrack = Tracks.Get(sea.Weather),
        SailingMusic = Tracks.SailingMusicOf(sea),
        EnemyDisplayTile = Backdrop(coast.Backdrop, sea.Look),
    };

    /// <summary>A pool of light in which an enemy faces the camera, before the sea's scenery.</summary>
    private static EnemyDisplayTile Backdrop(SceneObject scenery, SeaLook look)
    {
        // The half turn makes an enemy placed here face the camera.
        var stand = new SceneObject("Stand") { LocalEuler = new(0, 180, 0) };
        var glow = new SeaMark { Kind = SeaMarkKind.Glow, Radius = new(7), Strength = 0.3f };
        return new SceneObject("Backdrop") { glow, stand, scenery, CloudBank.Make(look.Clouds) }
            .Add(new EnemyDisplayTile { EnemyDisplayTransform = stand });
    }
}
