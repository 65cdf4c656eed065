/*
 * Fills a scene with one exhibit for each thing the renderer draws, takes a plain picture and then
 * one picture for each render feature. The small factory methods build the exhibits, and
 * ShowInInterface adds a second camera whose texture appears in the interface. All the later
 * pictures share the exhibits and the main camera: ShowFeature only swaps the camera's first
 * setup, so the exhibits must be in place before the first call.
 */
using Tidecall.Content.World;
using Tidecall.Game.Attic;
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Testbed;

/// <summary>One of everything that the 3D renderer draws, then each render feature in turn.</summary>
public sealed class DrawingScene : TestScene
{
    protected override void Play()
    {
        Step("sea, sky, models, effects, a label and a camera into a texture");
        // The list needs at least this one setup, because ShowFeature and the last line of Play
        // write to index 0.
        var camera = new Camera { FieldOfView = 40, Curvature = 0.00045f, Setups = [RenderSetups.Voyage()] };
        Host.Add(new SceneObject("Camera") { camera }.At(0, 14.5f, -31)).LookAt(new Vector3(0, 3.4f, 8));
        Host.Add(SeaLook.ParasolAtolls.Heaven());
        Host.Add(new SceneObject("Sea") { new SeaRenderer(), new TimeWater() });
        // The mark sits beside the swell and not inside it, so what the floater does to its own
        // object doesn't carry the mark along.
        Host.Add(new SceneObject("Afloat") { new SceneObject("Swell") { new Floater(), Buoy() }, Mark(SeaMarkKind.Hull, 2) }.At(-3, 0, 0));
        // The rock goes onto the terrain layer, which gives the terrain-depth step something to
        // work on.
        Host.Add(new SceneObject("Rock") { Buoy().Sized(4), Mark(SeaMarkKind.Shore, 9) }.At(8, 0, 45)).SetLayerOfTree(RenderLayers.Terrain);
        Host.Add(new SceneObject("Exhibits") { Bubble(), Fountain(), Bolt(), Sign(), Shapes(), Comet() });
        Host.Add(Enchanted(Shaders.Fresnel).At(-1, 0, 14));
        Host.Add(Enchanted(Shaders.Absorption).At(-5, 0, 14));
        Host.Add(Portal().At(-5, 2, 14));
        ShowInInterface();
        // Particles and trails start from nothing and need this time to fill out before the
        // picture.
        Host.Run(1.5f);
        Picture("plain");

        ShowFeature(camera, "cheap-bloom", RenderSetups.CheapBloom());
        ShowFeature(camera, "blur-opaque", RenderSetups.BlurOpaque(), RenderSetups.Soften(focus: 40));
        ShowFeature(camera, "cylindrical-blur", RenderSetups.CylindricalBlur());
        ShowFeature(camera, "fog", RenderSetups.Mist(Color.White, 30, 80));
        ShowFeature(camera, "terrain-depth", RenderSetups.TerrainDepth(), RenderSetups.Mist(Color.White, 30, 80));
        var rush = new FakeMotionBlurComponent { Intensity = 1, BlurIntensity = 1, DistortionIntensity = 0.6f };
        // Added just before the motion blur, so the pictures before it are taken without this
        // volume.
        Host.Add(new SceneObject("Rush") { new Volume { Settings = rush } });
        ShowFeature(camera, "motion-blur", RenderSetups.MotionBlur());
        var mipLevels = new Material { Shader = PassShaders.ModelMipLevel };
        // The complement of 0 has all bits set, so the mask takes in every layer.
        ShowFeature(camera, "mip-levels", new MipmapDebugRendererFeature { Material = mipLevels, LayerMask = ~0 });
        camera.Setups[0] = new RenderSetup();
    }

    private static SeaMark Mark(SeaMarkKind kind, float radius) => new() { Kind = kind, Radius = new Vector2(radius) };

    private static SceneObject Buoy()
    {
        var rig = new Rig(Fineness.CloseUp);
        // The pairs are radius and height, and the profile closes at the tip with radius 0. Faces
        // are coloured by the height of their middle: the bands around 0 and 1.2 turn coral, the
        // one around 0.6 and those above 1.5 cream. The profile has points at 0.3, 0.9 and 1.5, so
        // a change to one of these heights needs the same change in the test.
        rig.Put(rig.Lathe(16, (0.9f, -0.3f), (1.2f, 0.3f), (0.9f, 0.9f), (0.55f, 1.5f), (0.3f, 2.1f), (0, 2.2f))
            .PaintFaces((middle, _) => middle.Y is > 0.3f and < 0.9f or > 1.5f ? Cream : Coral).Wet(0.6f));
        rig.Part("Lamp", Rig.Root, V(0, 2.2f, 0)).Put(rig.Ball(0.35f).Move(0, 2.5f, 0).Paint(Lamp).Glow(1));
        return rig.ToFigure("Buoy");
    }

    private static SceneObject Enchanted(string keyword)
    {
        var buoy = Buoy();
        // Only the first material gets the keyword; a model with several would show the effect on
        // just one of them.
        buoy.Require<Renderer>().Materials[0].SetKeyword(keyword, true);
        buoy.Add(new FresnelGlowVFX { Animate = true, T = 1 });
        return buoy;
    }

    /// <summary>
    /// The rotation climbs in a straight line from 0 to 120 over the curve, so it stands at 60 in
    /// the middle.
    /// </summary>
    private static SceneObject Portal() => new("Portal")
    {
        new PortalPosition { Duration = 3, Amount = Curve.Linear(), Rotation = Curve.Linear((0, 0), (1, 120)) },
    };

    /// <summary>
    /// A trail needs movement. The comet sits 2 units off the centre of its parent, and turning the
    /// parent leads it round in a circle. The trail narrows from its full width to nothing.
    /// </summary>
    private static SceneObject Comet()
    {
        var trail = new TrailRenderer { Width = 0.8f, Lifetime = 0.5f, Widths = Curve.Linear((0, 1), (1, 0)), Color = Color.Hex(0xFF6FA0) };
        var orbit = new SceneObject("Orbit") { new SceneObject("Comet") { trail }.At(2, 0, 0) };
        orbit.Add(new AnimateTransformVFX { Rotate = true, RotationMultiplier = 360 });
        return orbit.At(3, 3, 0);
    }

    private static SceneObject Bubble()
    {
        var rig = new Rig(Fineness.CloseUp);
        rig.Put(rig.Ball(2, 6).Paint(Hex(0xC8FFF0)).Smooth().Ink(0));
        var glass = new Material { Shader = Shaders.Unlit, Values = { [Shaders.Rim] = 1f, [Shaders.Light] = 0.4f } };
        return rig.ToProp("Bubble", material: glass).At(-3, 1.2f, 0);
    }

    private static SceneObject Fountain() => new SceneObject("Fountain")
    {
        new ParticleSystem
        {
            // Apart from the random speed, a drop that leaves at 7 against a gravity of 13 rises
            // about 1.9 units (49 / 26) and is back at its starting height after about 1.1 seconds
            // (14 / 13).
            Shape = EffectShape.Drop, IsLooping = true, Rate = 80, Emitter = EmitterShape.Circle, Speed = (0.5f, 2),
            Velocity = new(0, 7, 0), Gravity = 13, Size = (0.07f, 0.2f), OtherColor = Color.Hex(0xB8F2FF),
        },
        Mark(SeaMarkKind.Glow, 4),
    }.At(3, 0, 0);

    /// <summary>
    /// The two ends are children of the bolt as well as its points, so they are placed relative to
    /// it. They lie about 8.9 units apart, which makes each of the 12 pieces roughly 0.75 long
    /// before the jitter.
    /// </summary>
    private static SceneObject Bolt()
    {
        var (from, to) = (new SceneObject("From").At(-4, 6, 12), new SceneObject("To").At(4, 2, 12));
        return new SceneObject("Bolt")
        {
            from, to, new LineRenderer { Points = [from, to], Pieces = 12, Jitter = 0.4f, Width = 0.45f, Color = Color.Hex(0xFFF3A0) },
        };
    }

    /// <summary>
    /// The sign is laid out in interface units and then scaled by 0.01, so its 900 by 200 become 9
    /// by 2 in the world.
    /// </summary>
    private static SceneObject Sign()
    {
        var label = new Label { Text = "Land ho!", Font = Fonts.ExtraBold, FontSize = 150 };
        var sign = new UiRect("Sign") { label, new WorldGraphic { Facing = Facing.Camera } };
        sign.SizeDelta = new Vector2(900, 200);
        var coin = new SpriteRenderer { Sprite = Art.Sprite("icon-coin"), Size = new Vector2(2), Facing = Facing.Camera };
        return new SceneObject("Signs") { sign.Sized(0.01f), new SceneObject("Coin") { coin }.At(-5, 0, 0) }.At(0, 9, 14);
    }

    /// <summary>
    /// Lays the shapes out in rows of eight. Seven steps of 1.1 span 7.7, and taking off half of
    /// that, 3.85, centres a full row. The division is between integers: shape 9 gets column 1 and
    /// row 1, so x = -2.75 and z = -7.
    /// </summary>
    private static SceneObject Shapes() => new("Shapes")
    {
        Enum.GetValues<EffectShape>().Select((shape, i) =>
            new SceneObject($"{shape}") { new Flare { Shape = shape, Size = 0.45f, Light = 0, Color = Color.Hex(0xFFD24A) } }
                .At(i % 8 * 1.1f - 3.85f, 1, -5 - i / 8 * 2)),
    };

    /// <summary>
    /// The showcase stands at the origin like much of the scene, so its tree moves to a layer of
    /// its own and its camera draws only that layer; otherwise the sea would get into the texture.
    /// The picture has the texture's 400 by 500, which keeps its proportions.
    /// </summary>
    private void ShowInInterface()
    {
        var texture = new RenderTexture { Width = 400, Height = 500 };
        var camera = new Camera { Target = texture, Background = Color.Clear, Layers = RenderLayers.Only(RenderLayers.Showcase) };
        var showcase = new SceneObject("Showcase") { Buoy(), new SceneObject("Camera") { camera }.At(0, 1.3f, -5) };
        Host.Add(showcase).SetLayerOfTree(RenderLayers.Showcase);

        var picture = new UiRect("Picture") { new RawImage { Texture = texture } };
        (picture.SizeDelta, picture.AnchoredPosition) = (new Vector2(400, 500), new Vector2(-330, 680));
        Show(null, picture);
    }

    /// <summary>
    /// Replaces the whole setup, so features don't pile up from step to step. Those that should
    /// work together, such as terrain depth and mist, have to be passed in one call.
    /// </summary>
    private void ShowFeature(Camera camera, string name, params RenderFeature[] features)
    {
        Step(name);
        camera.Setups[0] = new RenderSetup { Features = features };
        Picture(name);
    }
}
