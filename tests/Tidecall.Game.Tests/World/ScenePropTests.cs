/*
 * Tests the small components on scenery and effects, mostly on bare objects made by Place and Add,
 * without the boating scene. A test attaches components, lets the host run some frames, and then
 * reads transforms, materials or the global shader values that the components write. Only the test
 * of markers and floats launches the voyage, because its components take injected services and
 * react to battles.
 */
using Tidecall.Content.Scenery;
using Tidecall.Content.Tables;
using Tidecall.Game.Attic;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.World;

/// <summary>The small components that scenery and effects carry.</summary>
public sealed class ScenePropTests : SeaFixture
{
    /// <summary>
    /// Tiles of one sea are told apart by object name, so two different tiles with the same name
    /// would be mixed up.
    /// </summary>
    [Fact]
    public void NoStretchOfASeaSharesItsPoolWithAnother() =>
        Assert.All(Sea.All, sea => Assert.Distinct(SeaScenery.Of(sea).Tiles.Select(tile => tile.Object.Name)));

    [Fact]
    public void AimedEffectsReachTheirTargetAndFollowIt()
    {
        var (caster, target) = (Place(0, 0, 0), Place(0, 0, 10));
        var (disc, arcEnd, shield, shadow) = (Place(0, 0, 0), Place(0, 0, 0), Place(0, 0, 0), Place(0, 0, 0));
        var arc = Add(new ElectrocuteVFX { MovingGO = disc, ParentBone = new(), TargetBone = arcEnd, Offset = 2, HighT = 1, T = 1 });
        var path = Place(3, 0, 0).Add(new SplineController());
        arc.Init(target, caster, [1f]);
        Add(new ShieldUpVFX { InitBone = new(), FinalBone = new(), Shield = shield, Offset = 4 }).Init(target, caster, null);
        Add(new ShadowAbyssAttack { MovingGO = shadow, Spline = path, Update = true, T = 1 }).Init(target.Position, Vector3.Zero, null);

        // The target moves after Init. The arc's end and the shield are expected at x = 1 and so
        // follow it, while the disc and the shadow end at x = 0, where the target stood when Init
        // ran.
        target.Position += Vector3.UnitX;
        Host.Frames();

        Assert.Equal<Vector3>(
            [new(0, 3, 10), new(1, 0, 10), new(1, 2, 10), new(0, 0, 10)],
                [disc.Position, arcEnd.Position, shield.Position, shadow.Position]);
        // The same call with an int in place of the float must be refused.
        Assert.Throws<ArgumentException>(() => arc.Init(target, caster, [1]));
    }

    [Fact]
    public void EachPropDoesItsOneThingWithinASecond()
    {
        // Both triggers switch on at 200. The object at 100 must end up active and the one at
        // exactly 200 inactive, so the limit itself lies outside.
        var (near, far, doomed, kept, sparks) = (Place(0, 0, 100), Place(0, 0, 200), Place(0, 0, 0), Place(0, 0, 0), Place(0, 0, 0));
        var (portal, stencil, visitor) = (new Material(), new Material(), Place(50, 0, 0));
        Add(new TriggerEnvironmentVFX { Obj = near, PositionToTurnOff = -30, PositionToTurnOn = 200 });
        Add(new TriggerEnvironmentVFX { Obj = far, PositionToTurnOff = -30, PositionToTurnOn = 200 });
        doomed.Add(new SelfDestruct { Lifetime = 0.5f });
        // A lifetime of 0 means that the object is kept; the one with 0.5 must be gone within the
        // second.
        kept.Add(new SelfDestruct { Lifetime = 0 });
        var shake = Add(new TriggerCameraShaking { ShakingDuration = 0.5f, AmplitudeCurve = Curve.Linear() });
        shake.StartCameraShaking();
        // At 90 degrees a second, the two half-second runs below turn the wheel by about 90
        // degrees.
        var wheel = Add(new AnimateTransformVFX { Rotate = true, RotationMultiplier = 90, Scale = true, ScaleMultiplier = 2 }).Object;
        Add(new PortalCameraAngle { Camera = Place(7, 0, 5), PortalMat = portal });
        Add(new PortalVFX { CameraStencil = stencil });
        // Shares its material with PortalVFX above: one component writes the stencil value, the
        // other the render queue, and neither may undo the other.
        Add(new RenderQueueText { Materials = [stencil] });
        Add(new PlayerShadowColor { CharacterRimColor = Color.Red });
        Add(new GradientGenerator());
        Add(new TimeWorkaroundVFX());
        Add(new FresnelGlowVFX { Animate = true, T = 0.5f });
        // Five particles a second that live for 9 s leave about five alive after one second, hence
        // the 4 to 6 filled sizes expected below.
        var bubbles = Add(new ParticleSystem { Rate = 5, Lifetime = 9, Size = 2 });
        bubbles.Object.Add(new GetParticlesPositions());
        bubbles.Play();
        // The visitor starts 50 units away. After half a second the sparks must be off, and they
        // come on only once the visitor, matched by its name, stands in the trigger.
        Add(new BoxCollider { IsTrigger = true }).Object.Add(new DetectPlayer { ParticlesObject = sparks, RigidBodyName = visitor.Name });
        visitor.Add(new BoxCollider());

        Host.Run(0.5f);
        Assert.False(sparks.Active);
        visitor.Position = Vector3.Zero;
        Host.Run(0.5f);

        var globals = RenderWorld.Current.Globals;
        Assert.Equal((true, false, true, false, true), (near.Active, far.Active, doomed.IsDestroyed, kept.IsDestroyed, sparks.Active));
        Assert.Equal((1, 2), (shake.Amplitude, wheel.LocalScale.X));
        Assert.Equal(90, wheel.LocalEuler.Z, 2f);
        Assert.Equal(MathF.PI / 2, portal.Values.GetFloat("_CameraAngle"), 0.001f);
        Assert.Equal((2, 3010), (stencil.Values.GetInt("_StencilBuffer"), stencil.Queue));
        Assert.Equal((Color.Red, 0.5f), (globals.GetColor("_PlayerRimColor"), globals.GetFloat("_GlowT")));
        Assert.Equal((64, 2), (globals.GetTexture("G_CelRamp")!.Width, globals.GetTexture("G_CelRamp")!.Height));
        Assert.Equal(1, globals.GetFloat("_Time2"), 0.05f);
        Assert.InRange(bubbles.Values.GetArray("_sizeArray").ToArray().Count(size => size.X > 0), 4, 6);
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void ImagesBorrowAMaterialAndGetTheirOwnBack()
    {
        var (own, lent) = (new Material(), new Material());
        var image = Host.Add(new UiRect("Image") { new Image { Material = own } }).Require<Image>();
        var (lender, swapper) = (new AnimateUITVFX { Targets = [image], Material = lent, Animate = true, Time = 0.5f }, new AnimateTVFX());
        image.Object.Add(lender);
        image.Object.Add(swapper).Material = lent;
        Host.Frames();
        Assert.Equal((lent, 0.5f), (image.Material, lent.Values.GetFloat("_T")));
        // Disabling the component must give the image its own material back at once, as no frame
        // runs before the check.
        lender.Enabled = false;
        Assert.Same(own, image.Material);

        // This component borrows only on request: GetMaterials and RestoreMaterials form a pair.
        // The other lender must have returned the material first, or the loan would be remembered
        // as the image's own.
        swapper.GetMaterials();
        (swapper.Animate, swapper.T) = (true, 2);
        Host.Frames();
        Assert.Equal((lent, 2), (image.Material, lent.Values.GetFloat("_T")));
        swapper.RestoreMaterials();
        Assert.Same(own, image.Material);
    }

    [Fact]
    public void MarkersFollowTheRearmostBoatOrTheBossAndFloatsAreCalmerInABossFight()
    {
        Launch();
        var (boat, boss, cork) = (Place(7, 7, 7), Place(0, 0, 0), Place(0, 9, 0));
        var floats = new BuoyantManager { Objects = [cork], WaterLevelOffset = 1, HeightDampening = 1, BossHeightDampening = 3 };
        // The mask lets only Z follow the boats, so X stays at 7.
        boat.Add(Injected(new BattleEntityPositionMimic { Mask = new(0, 0, 1) }));
        boss.Add(Injected(new BattleEntityPositionMimic { MimicryMode = BattleEntityPositionMimic.MimicryModeType.Boss }));
        // The expected heights fit offset + height / (1 + dampening): 1 + 4 / (1 + 1) = 3 when
        // sailing, and 1 + 4 / (1 + 3) = 2 in a boss fight.
        Add(Injected(floats)).Heights[0].Y = 4;
        Voyage.Boss = Place(1, 2, 3);
        Host.Frames();
        Assert.Equal((7, Voyage.Boss.Position, 3), (boat.Position.X, boss.Position, cork.Position.Y));
        // The rearmost boat is the one with the smallest Z. The tolerance allows for boats that
        // drift within the frame.
        Assert.Equal(Voyage.Fleet.ListAllBoats.Min(each => each.Object.Position.Z), boat.Position.Z, 0.1f);

        Voyage.Hub.PublishMessage(new Message.Battle.BattleStarted(PracticeVoyage.BattleOf(BattleType.Boss)));
        Host.Frames();
        Assert.Equal(2, cork.Position.Y);

        // Fills the component's dependencies before it joins an object. It needs the scope that
        // Launch opens, so it must not be called earlier.
        static T Injected<T>(T component) where T : Component
        {
            Scope.Innermost!.Inject(component);
            return component;
        }
    }

    private SceneObject Place(float x, float y, float z) => Host.Add(new SceneObject($"At {x}") { LocalPosition = new(x, y, z) });

    /// <summary>
    /// Each component gets an object of its own at the origin, so that the props cannot disturb
    /// each other's transforms.
    /// </summary>
    private T Add<T>(T component) where T : Component => Place(0, 0, 0).Add(component);
}
