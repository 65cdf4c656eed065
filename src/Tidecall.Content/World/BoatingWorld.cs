/*
 * Puts together the boating scene: world manager, cameras, water, fleet, portals and coins under
 * one root, which Build adds to the scene. The empty tile container is both a child of the root
 * and the world manager's target. The portal object is likewise shared, between the camera rig and
 * the portal controller, so it is made once and passed to both.
 */
using Tidecall.Content.Scenery;
using Tidecall.Content.App;
using Tidecall.Game.World;

namespace Tidecall.Content.World;

/// <summary>The sea, the fleet and the cameras of the boating scene.</summary>
public sealed class BoatingWorld : IContentModule
{
    /// <summary>
    /// Used for the world's speed and for the portal's distance, which must agree.
    /// </summary>
    private const float NormalSpeed = 10;

    public static SceneObject Make()
    {
        var (tiles, portal, sea) = (new SceneObject("Tiles"), new SceneObject("Portal").Hidden(), new SeaRenderer());
        var water = new SceneObject("Water") { sea, new WaterController { WaterMeshes = [sea] }, new TimeWater(), new TimeWorkaroundVFX() };
        water.Layer = RenderLayers.Water;
        return new SceneObject("Sea")
        {
            new WorldManager { NormalSpeed = NormalSpeed, QuickBattleSpeed = 26, QuickBattleSpawnDistance = 60, TileContainer = tiles },
            CameraRig.Make(portal),
            water,
            tiles,
            Fleet(),
            Portals(portal),
            new SceneObject("Coins") { new CoinPoolManager() },
        };
    }

    public void Build(ContentWriter content) => content.Scene(AppScenes.Names.Boating, Make());

    private static SceneObject Fleet()
    {
        var own = BoatTemplate.Make("Own boat", -1.9f, 2, isOwn: true);
        Vector2[] places = [new(2.6f, 1), new(-3.7f, -4.5f), new(3.3f, -5.5f)];
        // Made into a list because it is read twice, for the Player and for the tree; a lazy query
        // would build a second set of boats.
        var friends = places.Select((place, i) => BoatTemplate.Make($"Friend {i + 1}", place.X, place.Y, isOwn: false)).ToList();
        return new SceneObject("Fleet")
        {
            new Player { BoatPlayer = own, ListBoatFriends = friends }, new PlayerPosition(), own.Object,
            friends.Select(friend => friend.Object),
        };
    }

    private static SceneObject Portals(SceneObject root)
    {
        // In seconds. The screen has turned white just before the foremost boat can reach the portal, however long it takes.
        const float Rise = 3, Approach = 3, Tint = 0.35f, Clearance = 5.5f;
        return new SceneObject("Portals")
        {
            new PortalController
            {
                // The offset is the way covered until the screen is tinted, plus the clearance: (3
                // + 3 + 0.35) * 10 + 5.5 = 69. Lengthening any of the times moves the portal
                // further out by itself.
                Portal = root, DefaultPortalTemplate = SeaPortal.Make(), DelayBeforeAnim = Rise, PortalAnimationDuration = Approach,
                TintScreenDuration = Tint, PortalAppearOffsetZ = (Rise + Approach + Tint) * NormalSpeed + Clearance,
            },
            root,
        };
    }
}
