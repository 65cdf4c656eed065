/*
 * Paints small scenes and judges them by their pixels. The constructor sets up a camera, a sea and
 * a sky; a test then adds objects, render features or shader globals, paints with the Painter and
 * either looks up single pixels through Snapshot or compares whole pictures with Difference. xUnit
 * makes a new instance for each test, so a changed camera setup does not reach the next one.
 */
using Tidecall.Content.World;
using Tidecall.Game.World;

namespace Tidecall.Desktop.Tests;

[Collection(nameof(OnScreen))]
public sealed class WorldPictureTests : IDisposable
{
    private static readonly RenderQuality Plain = new(1, HasBloom: false);

    /// <summary>
    /// Field initialisers run from top to bottom, so window and host exist before the constructor
    /// turns to Device.Current.
    /// </summary>
    private readonly GameWindow window = new("Test");
    private readonly TestHost host = new();
    private readonly Painter painter;
    private readonly Camera camera = new() { Curvature = 0.00045f, Setups = [new RenderSetup()] };

    public WorldPictureTests()
    {
        // The pixel positions in the tests rest on this size, and it is set before the painter is
        // made.
        Device.Current.ScreenSize = new Vector2(180, 320);
        painter = new Painter();
        host.Add(new SceneObject("Camera") { camera }.At(0, 12, -30)).LookAt(new Vector3(0, 3, 10));
        host.Add(new SceneObject("Sea") { new SeaRenderer(), new Sky { Atmosphere = new Atmosphere() } });
    }

    /// <summary>
    /// The window was opened first and is closed last, after the painter has let go of its
    /// resources.
    /// </summary>
    public void Dispose()
    {
        host.Dispose();
        painter.Dispose();
        window.Dispose();
    }

    [Fact]
    public void A_model_is_drawn_where_the_camera_says_it_is_also_on_the_far_curve_of_the_sea()
    {
        var ball = host.Add(Ball(Color.Red).At(5, 6, 25));
        var pixel = camera.WorldToScreen(ball.Position);

        // The middle is at x 90, so this rules out a position that ignores the ball's place to the
        // right.
        Assert.True(pixel.X > 120);
        new Snapshot(painter.Paint(Plain)).Shows((int)pixel.X, (int)pixel.Y, 0xFF0000);
    }

    [Fact]
    public void A_cameras_texture_is_upright_and_clear_around_the_model_from_its_first_frame()
    {
        // The texture has half the screen's width and height, so stretching it over the screen
        // keeps its proportions.
        var texture = new RenderTexture { Width = 90, Height = 160 };
        var lens = new Camera { Target = texture, Background = Color.Clear, Layers = RenderLayers.Only(RenderLayers.Showcase) };
        host.Add(new SceneObject("Showcase") { lens, Ball(Color.Red).At(0, 2, 10) }).SetLayerOfTree(RenderLayers.Showcase);
        var (ground, image) = (new UiRect { new Image { Color = Color.Green } }, new UiRect { new RawImage { Texture = texture } });
        host.Add(new UiRect { new Canvas(), ground.Stretch(), image.Stretch() });
        host.Frames();

        var picture = new Snapshot(painter.Paint(Plain));

        // The ball hangs 2 units above the lens axis and must show 90 pixels above the middle of
        // 160. An upside-down texture would put it at 70, where the clear background has to let
        // the green image through.
        picture.Shows(90, 250, 0xFF0000);
        picture.Shows(90, 70, 0x00FF00);
    }

    [Fact]
    public void Softened_edges_come_closer_to_the_finest_picture_than_plain_ones()
    {
        var lens = new Camera { Target = new RenderTexture { Width = 300, Height = 300 }, Background = Color.Black };
        lens.Layers = RenderLayers.Only(RenderLayers.Showcase);
        host.Add(new SceneObject("Showcase") { lens, Ball(Color.White).At(0, 0, 4) }).SetLayerOfTree(RenderLayers.Showcase);
        var (finest, plain, softened) = (Take(RenderPace.Finest), Take(Plain), Take(Plain with { SoftensEdges = true }));

        // Softening must bring the picture at least a tenth nearer to the finest one than plain
        // drawing does.
        Assert.InRange(Difference(finest, softened), 0, 0.9 * Difference(finest, plain));

        byte[] Take(RenderQuality quality)
        {
            // The painted screen is ignored; painting also fills the lens's target, which is read
            // instead.
            painter.Paint(quality);
            return painter.Textures.SurfaceOf(lens.Target).ReadPixels();
        }
    }

    [Fact]
    public void The_water_looks_the_same_on_both_sides_of_its_wraps()
    {
        var before = Pixels();
        // A whole period in time and a whole wave length in distance must bring back the same
        // water, but for a mean difference of 0.05 per byte.
        RenderWorld.Current.Globals[Shaders.Globals.WaterTime] = SeaWaves.Period;
        RenderWorld.Current.Globals[Shaders.Globals.PlayerPosition] = Vector4.UnitZ * SeaWaves.Length;
        Assert.InRange(Difference(before, Pixels()), 0, 0.05);

        // Counter-check: a move of one unit, which is no whole length, must be visible, or the
        // comparison above would prove nothing.
        RenderWorld.Current.Globals[Shaders.Globals.PlayerPosition] = Vector4.UnitZ;
        Assert.True(Difference(before, Pixels()) > 0.5);
    }

    [Fact]
    public void Every_render_feature_changes_the_picture_and_keeps_its_targets_only_while_the_size_stays()
    {
        host.Add(Ball(Color.White).At(0, 4, 20).Sized(4)).Layer = RenderLayers.Terrain;
        host.Add(new SceneObject { new Volume { Settings = new FakeMotionBlurComponent { Intensity = 1, BlurIntensity = 1 } } });
        // The tuple is filled from left to right, so the resources are counted after the plain
        // picture has created its own.
        var (plain, resources) = (Pixels(), painter.World.ResourceCount);
        // Each call makes a new feature, because the loop below switches features off and a shared
        // one would still be off in the next chain.
        RenderFeature Mist() => RenderSetups.Mist(Color.Black, 20, 60);

        // Two of them only publish a texture, so another must follow that reads it.
        RenderFeature[][] chains =
        [
            [RenderSetups.CheapBloom()], [RenderSetups.CylindricalBlur()], [Mist()], [RenderSetups.MotionBlur()],
            [RenderSetups.TerrainDepth(), Mist()], [RenderSetups.BlurOpaque(), RenderSetups.Soften(10)],
        ];
        Assert.All(chains, chain =>
        {
            camera.Setups[0] = new RenderSetup { Features = chain };
            var on = Pixels();
            // In a chain of two, the second feature alone must still change the picture, yet
            // differently from both together. In a chain of one, the first is also the last, so
            // the picture is already plain here and the next step changes nothing.
            chain[0].IsActive = false;
            Assert.True(Difference(on, Pixels()) > 0.3 && Difference(on, plain) > 0.3);
            chain[^1].IsActive = false;
            // With all features off, the picture must match the plain one byte for byte.
            Assert.Equal(plain, Pixels());
        });

        var kept = painter.World.ResourceCount;
        for (var frame = 0; frame < 5; frame++)
            painter.Paint(Plain);
        Assert.Equal(kept, painter.World.ResourceCount);
        // Going to another size and back must drop the targets that the features left behind. As
        // they are all off by now, only what the plain picture needs may remain.
        painter.Paint(Plain with { Scale = 2 });
        painter.Paint(Plain);
        Assert.Equal(resources, painter.World.ResourceCount);
    }

    [Fact]
    public void Drawing_the_world_takes_no_memory()
    {
        camera.Setups[0] = RenderSetups.Voyage();
        host.Add(Ball(Color.Red)).Add(new Flare());
        // The first frames create what is made on first use; only the five after them are
        // measured.
        PaintFrames();

        var before = GC.GetAllocatedBytesForCurrentThread();
        PaintFrames();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void PaintFrames()
        {
            for (var frame = 0; frame < 5; frame++)
                painter.Paint(RenderPace.Finest);
        }
    }

    /// <summary>
    /// The haze value of 0 belongs to this material alone, so that a distant ball can be looked up
    /// by its pure colour.
    /// </summary>
    private static SceneObject Ball(Color color)
    {
        var rig = new Rig(Fineness.Game);
        rig.Put(rig.Ball(1).Paint(color.ToVector3()).Glow(1));
        return rig.ToProp("Ball", material: new Material { Values = { [Shaders.Haze] = 0f } });
    }

    /// <summary>
    /// Mean distance per byte, on a scale of 0 to 255. Bytes are subtracted as int, so 10 - 20
    /// counts as 10 and does not wrap around.
    /// </summary>
    private static double Difference(byte[] a, byte[] b) => a.Zip(b, (x, y) => Math.Abs(x - y)).Average();

    private byte[] Pixels() => painter.Paint(Plain).ReadPixels();
}
