/*
 * Builds the camera tree for the sea and registers it with one CameraManager. Lens makes a virtual
 * camera from an offset and a look point, both tied to a target: the fleet's middle, the arena or
 * the boss's place. Shot wraps that camera in a switched-off object of its own, and Make then
 * switches on the sailing one. The portal's camera sits on the object passed in, so the returned
 * tree leaves it out. The fight and quick battle cameras also get a swipe tilt and a rush of wind.
 */
using Tidecall.Game.World;

namespace Tidecall.Content.World;

/// <summary>The sea's cameras. Those of a fight stand still and hold every place of both formations, x ±3.8 and z -8.2 to 9.5.</summary>
internal static class CameraRig
{
    public const float Curvature = 0.00045f, FarPlane = 350, BossFieldOfView = 50;

    /// <summary>From a boss's place to the camera that introduces him, and to what it looks at.</summary>
    public static readonly Vector3 BeforeBoss = new(0, 6.5f, -23.5f), BossMiddle = new(0, 2.7f, 0);

    /// <param name="portal">Is switched on while a portal stands, and so gets the portal's camera.</param>
    public static SceneObject Make(SceneObject portal)
    {
        // The main camera and the rendering manager share this one instance. Single below throws
        // unless its features hold exactly one CheapBloom.
        var look = RenderSetups.Voyage();
        var main = new Camera { Curvature = Curvature, NarrowestAspect = 9 / 16f, Setups = [look] };
        var group = new CameraTargetGroup { Targets = new SceneObject?[4], Damping = 1.3f, Radius = 1.8f, Frame = new(5.2f, 0, 5.9f) };
        // The target group rides on the fleet's object, while the arena is a bare object at the
        // origin, which keeps the fight shots still.
        var (fleet, arena) = (new SceneObject("Fleet middle") { group }.At(0, 0, -2), new SceneObject("Arena"));
        var boss = new SceneObject("Boss's place")
        {
            new BattleEntityPositionMimic { MimicryMode = BattleEntityPositionMimic.MimicryModeType.Boss },
        };
        var blend = new CustomBlendSourceVirtualCamera();

        var manager = new CameraManager
        {
            MainCamera = main,
            BlendCamera = blend,
            TargetGroup = group,
            SailingCamera = Shot("Sailing", fleet, from: new(0, 13.5f, -25.5f), at: new(0, 1.7f, 3.2f), fieldOfView: 42),
            FishingCamera = Shot("Fighting", arena, from: new(0, 14, -28), at: new(0, 0.2f, 0.4f), fieldOfView: 43),
            BossCamera = Shot("Boss", arena, from: new(0, 13, -29.5f), at: new(0, 1.7f, 0), fieldOfView: 44),
            QuickBattleCamera = Shot("Quick battle", fleet, from: new(0, 10, -24.5f), at: new(0, 1.8f, 3.5f), fieldOfView: 52),
            PortalCamera = portal.Add(Lens(fleet, from: new(0, 9.5f, -26), at: new(0, 3.2f, 5), fieldOfView: 48)),
            BossFirstApproachCamera = Shot("Boss first approach", boss, BeforeBoss, BossMiddle, BossFieldOfView),
        };
        // Shot leaves its cameras switched off, so without this line none of them would be on at
        // the start.
        manager.SailingCamera.Object.Active = true;
        // The other cameras keep the default priority, so this one can outrank a shot that is
        // still on when the portal appears.
        manager.PortalCamera.Priority = 1;
        AddTilt(manager.FishingCamera.Object);
        AddRush(manager.QuickBattleCamera.Object);

        return new SceneObject("Cameras")
        {
            manager,
            new RenderingManager { PostProfile = look, BloomFeature = look.Features.OfType<CheapBloom>().Single() },
            new SceneObject("Main camera") { main, new CameraBrain { BlendDuration = 1.1f } },
            new SceneObject("Blend") { blend }.Hidden(),
            fleet,
            arena,
            boss,
            manager.SailingCamera.Object,
            manager.FishingCamera.Object,
            manager.BossCamera.Object,
            manager.QuickBattleCamera.Object,
            manager.BossFirstApproachCamera.Object,
        };
    }

    /// <summary>
    /// Hidden has to come before Add, because Add hands back the camera and not the object.
    /// </summary>
    private static VirtualCamera Shot(string name, SceneObject target, Vector3 from, Vector3 at, float fieldOfView) =>
        new SceneObject(name).Hidden().Add(Lens(target, from, at, fieldOfView));

    private static VirtualCamera Lens(SceneObject target, Vector3 from, Vector3 at, float fieldOfView) => new()
    {
        Body = new CameraFollow { Target = target, Offset = from }, LookAt = target, LookOffset = at, FieldOfView = fieldOfView,
        FarPlane = FarPlane,
    };

    /// <summary>A swipe over the sea, under all pages, tilts the camera.</summary>
    private static void AddTilt(SceneObject camera)
    {
        // The axis name ties this tilt to the swipe widget below; both must use the same one.
        camera.Add(new VerticalCameraTilt
        {
            Sens = -22, Smoothing = 3, Limit = new(-13, 14), WaitTime = 2, RecenteringTime = 12, DecelerationTime = 8,
        });
        var swipe = new VirtualInputWidget { YAxisName = VerticalCameraTilt.AxisName };
        // The image is clear but takes taps, which gives the swipe a surface to land on without
        // showing anything.
        var area = new UiRect("Area") { new Image { Color = Color.Clear, TakesTaps = true }, swipe };
        camera.Add(new UiRect("Swipe") { new Canvas { Order = CanvasOrder.Pages - 1 }, area.Stretch() });
    }

    /// <summary>Streaks of wind and a blur toward the picture's rim.</summary>
    private static void AddRush(SceneObject camera)
    {
        var blur = new FakeMotionBlurComponent { Intensity = 1, BlurIntensity = 0.7f, DistortionIntensity = 0.25f };
        // A streak covers 48 × 0.8 = 38.4 units in its life, so one born 20 ahead ends behind the
        // camera. At 40 a second, about 32 are alive at once.
        var wind = new ParticleSystem
        {
            Shape = EffectShape.Streak, Facing = Facing.Along, Stretch = 0.9f, IsLooping = true, Rate = 40, Lifetime = 0.8f, Size = 0.07f,
            Emitter = EmitterShape.Box, Extents = new(11, 3, 6), Velocity = new(0, 0, -48), Color = Color.Hex(0xC0EBFF), Light = 0.8f,
        };
        var rush = new SceneObject("Rush") { new Volume { Settings = blur, Weight = 0 }, wind }.At(0, 4, 20);
        // The volume starts at weight 0 and reaches 1 after 1.2 seconds, so the blur builds up
        // instead of snapping on.
        rush.AddAnimation(new ClipBuilder("Gather").Value<Volume>("", volume => volume.Weight, (0, 0), (1.2f, 1)));
        camera.Add(rush);
    }
}
