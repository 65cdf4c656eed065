/*
 * Checks what a world draw list gathers from the scene, along with the height of the swell and the
 * pace that trades picture quality for speed. The scene tests add objects to the host and then
 * call Fill, which refills one list from the current world as the camera sees it. The constructor
 * puts that camera into the scene before a test body runs. The swell and pace tests need neither
 * list nor camera.
 */
namespace Tidecall.Engine.Tests.Rendering;

public sealed class DrawListTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly WorldDrawList list = new();
    private readonly Camera camera = new();

    public DrawListTests() => host.Add(new SceneObject("Camera") { camera }).Position = new Vector3(0, 2, -10);

    public void Dispose() => host.Dispose();

    [Fact]
    public void AFigureIsOneDrawWhosePartsTurnAboutTheirPivots()
    {
        var figure = host.Add(Figure());
        figure.Position = new Vector3(1, 0, 0);
        figure.Find("Arm")!.LocalEuler = new Vector3(0, 0, 90);

        // Fill runs before list.Solids is read, because the receiver is evaluated before the
        // arguments. A part takes three rows, so the arm, part 1, has rows 3 to 5. The hand lies
        // (1, 0, 0) from its pivot; a quarter turn makes that (0, 1, 0), and adding pivot and
        // figure position gives (2, 2, 0).
        var rows = Fill().RowsOf(Assert.Single(list.Solids));

        var hand = new Vector4(2, 1, 0, 1);
        Near(new Vector3(2, 2, 0), new Vector3(Vector4.Dot(rows[3], hand), Vector4.Dot(rows[4], hand), Vector4.Dot(rows[5], hand)));
        Near(new Vector3(2, 2, 0), figure.Require<Renderer>().Bounds.Max);
    }

    [Theory]
    [InlineData(0, 0, RenderLayers.Default, true)]
    [InlineData(0, -20, RenderLayers.Default, false)]
    [InlineData(12, 0, RenderLayers.Default, false)]
    [InlineData(0, 300, RenderLayers.Default, false)]
    [InlineData(0, 0, RenderLayers.Showcase, false)]
    public void OnlyWhatTheCameraCanSeeIsDrawn(float x, float z, int layer, bool isDrawn)
    {
        var figure = host.Add(Figure());
        (figure.Position, figure.Layer) = (new Vector3(x, 0, z), layer);

        Assert.Equal(isDrawn, Fill().Solids.Count == 1);
    }

    [Fact]
    public void ARenderersOwnMaterialAndValuesLeaveTheOtherCopiesAlone()
    {
        var template = Figure();
        var (tinted, flashed, plain) = (template.Copy(), template.Copy(), template.Copy());
        (flashed.Position, plain.Position) = (Vector3.UnitZ, Vector3.UnitZ * 2);
        tinted.Require<Renderer>().Materials[0].Values.SetColor(Shaders.Tint, Color.Red);
        flashed.Require<Renderer>().Values.SetColor(Shaders.Flash, Color.White);

        var (red, white, none) = (Color.Red.ToVector4(), Vector4.One, Vector4.Zero);
        // The copies stand at z 0, 1 and 2 before a camera at z -10, so nearest first and order of
        // copying give the same sequence.
        Assert.Equal([(red, none), (white, white), (white, none)], Fill().Solids.Select(model => (model.Tint, model.Flash)));
    }

    [Fact]
    public void ABrokenModelCostsItselfAndOneLogLine()
    {
        host.Add(new SceneObject("No mesh") { new MeshRenderer() });
        host.Add(Figure());

        // Filled twice on purpose: the missing mesh may be logged once, not once per fill.
        Fill();

        Assert.Single(Fill().Solids);
        Assert.Single(host.Problems);
    }

    [Fact]
    public void FillingAllocatesNothing()
    {
        host.Add(Figure());
        host.Add(new SceneObject("Sparks") { new ParticleSystem { Rate = 60, IsLooping = true }, new SeaMark(), new Flare() });
        host.Run(2);
        // Buffers grow and code is compiled on first use, so one fill has to come before the count
        // is taken.
        Fill();

        var before = GC.GetAllocatedBytesForCurrentThread();
        host.Frames();
        Fill();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void TheSwellDoesNotJumpWhereTimeAndDistanceWrap()
    {
        var wrapped = new ShaderValues
        {
            [Shaders.Globals.WaterTime] = SeaWaves.Period,
            [Shaders.Globals.PlayerPosition] = new Vector4(0, 0, SeaWaves.Length, 0),
        };

        Assert.Equal(SeaWaves.HeightAt(3, 7, new ShaderValues()), SeaWaves.HeightAt(3, 7, wrapped), 1e-4f);
    }

    [Fact]
    public void ThePaceStepsDownUnderLoadAndTriesItsWayUpEverMoreRarely()
    {
        var pace = RenderPace.ForTheSea(hasGraphicsCard: false);
        var slowFrames = 0;
        // Ten minutes of frames. Bloom makes a frame take 22 ms instead of 16.7, so it must go,
        // and the retries together may cost at most 360 frames, one in a hundred.
        for (var frame = 0; frame < 36000; frame++)
        {
            slowFrames += pace.Quality.HasBloom ? 1 : 0;
            pace.Frame(pace.Quality.HasBloom ? 0.022f : 1 / 60f, 1 / 60f);
        }

        Assert.Equal(new RenderQuality(1, HasBloom: false, SoftensEdges: true), pace.Quality);
        Assert.InRange(slowFrames, 40, 360);
    }

    [Fact]
    public void ThePaceIsBackAtItsBestSoonAfterALongBusySpell()
    {
        var pace = RenderPace.ForTheSea(hasGraphicsCard: true);
        // Twenty minutes in which any scale above a half is too slow, followed below by 80 seconds
        // in which nothing is.
        for (var frame = 0; frame < 72000; frame++)
            pace.Frame(pace.Quality.Scale > 0.5f ? 0.04f : 1 / 60f, 1 / 60f);
        Assert.InRange(pace.Quality.Scale, 0.5f, 0.6f);

        for (var frame = 0; frame < 80 * 60; frame++)
            pace.Frame(1 / 60f, 1 / 60f);
        Assert.Equal(RenderPace.Finest, pace.Quality);
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual}");

    /// <summary>
    /// One vertex for each part, the second bound to part 1. The arm rests exactly at its pivot, so
    /// an unturned figure keeps its vertices where the mesh has them. Parts must follow the order
    /// of Pivots.
    /// </summary>
    private static SceneObject Figure()
    {
        var mesh = new Mesh
        {
            Pivots = [Vector3.Zero, new Vector3(1, 1, 0)],
            Vertices = [Vertex.Surface(Vector3.Zero, Vector3.UnitY, Vector3.One),
                Vertex.Surface(new(2, 1, 0), Vector3.UnitY, Vector3.One, 1)],
        };
        var (figure, arm) = (new SceneObject("Figure"), new SceneObject("Arm") { LocalPosition = mesh.Pivots[1] });
        figure.Add(arm);
        figure.Add(new FigureRenderer { Mesh = mesh, Parts = [figure, arm] });
        return figure;
    }

    private WorldDrawList Fill()
    {
        list.Fill(RenderWorld.Current, camera, 9 / 16f);
        return list;
    }
}
