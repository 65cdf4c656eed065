/*
 * Checks visual effects by setting their time or letting the host run, and then reading positions,
 * active flags or material values. Add puts a component and its helper objects under one new scene
 * object and hands the component back. Several effects have a settable T, so a test can jump to a
 * moment and needs just a frame or two for it to take hold. xUnit makes a new instance, and with
 * it a new host, for each test. RecordedPasses stands in for the renderer and notes the widths of
 * the textures requested.
 */
using Tidecall.Content.World;
using Tidecall.Game.Attic;
using Tidecall.Game.World;

namespace Tidecall.Game.Tests.World;

public sealed class EffectTests : IDisposable
{
    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void ALifeTimeEndsOnlyByItsLatestScheduleAndNotAfterItsTokenIsCancelled()
    {
        var (life, ends) = (Add(new LifeTime { AutoRelease = true }), 0);
        // Both callbacks count into the same variable, so a first schedule that still fired would
        // show. At the first check 2.9 seconds have passed since the first call but only 1.9 since
        // the second.
        life.Play(_ => ends++, CancellationToken.None);
        host.Run(1);
        life.Play(_ => ends++, CancellationToken.None);
        host.Run(1.9f);
        Assert.Equal(0, ends);
        host.Run(3);
        Assert.Equal(1, ends);

        using var owner = new CancellationTokenSource();
        life.Play(_ => ends++, owner.Token);
        owner.Cancel();
        host.Run(3);
        Assert.Equal(1, ends);
    }

    /// <summary>
    /// Two targets make three legs of equal time: out, across and back. At 1/3 the blade is over
    /// the first target, raised by 2, and at 0.5 halfway to the second. With four fixed legs, 0.25
    /// ends the first leg, and 0.8 * 4 = 3.2 is already past the third, so the blade is back at its
    /// start plus the final offset.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 1, null)]
    [InlineData(1 / 3f, 4, 2, 0, null)]
    [InlineData(0.5f, 4, 2, 3, null)]
    [InlineData(1, 1, 1, 1, null)]
    [InlineData(0.25f, 4, 2, 0, 4)]
    [InlineData(0.8f, 1, 1, 1, 4)]
    public void ABoomerangPassesEveryTargetWhereverItsObjectStands(float t, float x, float y, float z, int? legs)
    {
        var blade = new SceneObject("Blade");
        var effect =
            new BoomerangVFX { MovingGO = blade, VerticalOffset = 2, FinalOffset = Vector3.UnitY, Update = true, T = t, FixedLegs = legs };
        var boomerang = Add(effect, blade);
        (boomerang.Object.Position, boomerang.Object.Euler) = (new Vector3(1, 0, 1), new Vector3(0, 70, 0));

        boomerang.Init([new Vector3(4, 0, 0), new Vector3(4, 0, 6)], Vector3.Zero);
        host.Frames();

        Assert.True(Vector3.Distance(new Vector3(x, y, z), blade.Position) < 1e-3f, $"{blade.Position}");
        Assert.Throws<NotSupportedException>(() => boomerang.Init(Vector3.Zero, Vector3.Zero, null));
    }

    [Fact]
    public void APrecisionStrikeRisesHoldsHitsAndReturns()
    {
        var (diver, top) = (new SceneObject("Diver"), new SceneObject("Top") { LocalPosition = new Vector3(0, 8, 0) });
        var director = new TimelinePlayer { Timeline = new Timeline { Clip = new AnimationClip { Length = 1 } } };
        var strike = Add(
            new PrecisionStrikeVFX { MovingGO = diver, HighPosition = top, HighT = 1, ChargeT = 2, HitT = 3, RecoveryT = 4, Move = true,
                Director = director },
            diver, top, new SceneObject("Director") { director });
        strike.Init(new Vector3(0, 0, 10), Vector3.Zero, null);

        // Evaluated lazily: the effect is stepped through these times when the assertion reads the
        // sequence, in this order.
        var way = new[] { 0.5f, 1, 1.5f, 2.5f, 3, 5 }.Select(t =>
        {
            strike.T = t;
            host.Frames();
            return (diver.Position.Y, diver.Position.Z);
        });

        // Pairs of height and depth. The diver is halfway up at 0.5, waits at 8 until 2, is midway
        // to the target at 2.5, hits at 3 and is back after 4.
        Assert.Equal([(4, 0), (8, 0), (8, 0), (4, 5), (0, 10), (0, 0)], way);
    }

    /// <summary>
    /// The segments outnumber the targets from three on, where the lightning has to fork. The last
    /// column is the index of the bone that ends at the last target.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2)]
    [InlineData(2, 2, 4)]
    [InlineData(3, 4, 7)]
    [InlineData(4, 5, 9)]
    public void LightningForksToItsTargets(int targets, int segments, int lastTip)
    {
        SceneObject[] Parts(int count) =>
            [.. Enumerable.Range(0, count).Select(_ => new SceneObject { LocalPosition = Vector3.UnitY * 3 })];
        var (submeshes, bones) = (Parts(5), Parts(10));
        var lightning = Add(new SkillLightningController { Submeshes = submeshes, Bones = bones }, [.. submeshes, .. bones]);

        lightning.SetPositions([.. Enumerable.Range(1, targets).Select(i => new Vector3(i, 0, -i))]);

        Assert.Equal(segments, submeshes.Count(segment => segment.Active));
        // The bone takes x and z from the target while the 3 of its own height remains.
        Assert.Equal(new Vector3(targets, 3, -targets), bones[lastTip].Position);
    }

    [Fact]
    public void EveryPushMovesTheBoat()
    {
        var timeline = new TimelinePlayer { Timeline = new Timeline { Clip = new AnimationClip { Length = 1 } } };
        var push = Add(
            new MoveBoatVFX { PushVFX = timeline, Smoothing = 0, XPos = Curve.Constant(3), WaterCircleVFX = new SceneObject("Ring") },
            new SceneObject("Timeline") { timeline });
        for (var round = 0; round < 2; round++)
        {
            push.Object.LocalPosition = Vector3.Zero;
            push.Play();
            // The curve named XPos moves the boat along z, and Play already applies its first
            // value before any frame has run.
            Assert.Equal(3, push.Object.LocalPosition.Z);
            // Twice the clip's length, so that the push is over before the next round begins.
            push.T = 2;
            host.Frames(2);
        }
    }

    [Theory]
    [InlineData(false, 0, -0.25f)]
    [InlineData(true, 0.25f, 0.75f)]
    public void TheFlipbookEndsOneCellBeyondTheSheetOrStartsAgain(bool loop, float x, float y)
    {
        var image = new Image();
        host.Add(new UiRect("Flipbook") { image, new TiledMaterialFrameUpdater { Loop = loop, FrameSpeed = 0.2f } });

        // A step of 0.25 is longer than the 0.2 a cell lasts, and 18 steps are enough to pass 16
        // cells. Offsets of 0.25 mean four lines of four: (0, -0.25) lies just below the sheet,
        // and (0.25, 0.75) is the second cell of the top line.
        host.Run(18 * 0.25f, step: 0.25f);

        Assert.Equal(new Vector4(x, y, 0, 0), image.Material!.Values.GetVector("_Offset"));
    }

    [Fact]
    public void AFlashKeepsTheTintsColourAndEndsHidden()
    {
        var hub = new MessageHub();
        var handler = ScreenTint.Overlay().TintScreenHandler;
        host.Add(new UiRect("Canvas") { new Canvas(), handler.Object });
        // Has to come before the flash, since the service reaches the handler through the hub
        // alone.
        hub.Subscribe<Message.Ui.TintScreen>(handler);
        handler.TargetImage.Color = Color.Red.WithAlpha(0);

        var flash = new ScreenService(hub).FlashScreen(CancellationToken.None);
        // The flash raises just the alpha: the red set beforehand has to be reached in full and
        // kept when it fades.
        host.RunUntil(() => handler.TargetImage.Color == Color.Red, seconds: 0.25f);
        host.Finish(flash, seconds: 0.25f);

        Assert.Equal((Color.Red.WithAlpha(0), false), (handler.TargetImage.Color, handler.TargetImage.Object.Active));
    }

    [Fact]
    public void TheMotionBlurFadesWithItsVolumesAndIsNotNeededWithoutThem()
    {
        var (blur, camera) = (RenderSetups.MotionBlur(), new Camera());
        var volume = Add(new Volume { Settings = new FakeMotionBlurComponent { Intensity = 2 }, Weight = 0 });
        Assert.False(blur.IsNeeded(camera));

        volume.Weight = 0.5f;
        var passes = new RecordedPasses();
        blur.Execute(passes);

        Assert.True(blur.IsNeeded(camera));
        // Equals the weight and not 2 * 0.5 = 1, so the intensity above one does not make the blur
        // stronger here.
        Assert.Equal(0.5f, blur.Material.Values.GetFloat("_Intensity"));
        // One texture at full width, then halves rounded down, 1081 to 540, 270 and 135, and a
        // last one of 135. The odd width brings out the rounding.
        Assert.Equal([1081, 540, 270, 135, 135], passes.Widths);
    }

    /// <summary>
    /// The component is read back from the object that the host returns, so a test works with the
    /// one in the scene.
    /// </summary>
    private T Add<T>(T component, params SceneObject[] children) where T : Component =>
        host.Add(new SceneObject("Effect") { component, children }).Require<T>();

    private sealed class RecordedPasses : IRenderPasses
    {
        public List<int> Widths { get; } = [];

        public int Width => 1081;

        public int Height => 1920;

        public void RequestTexture(int id, PassTexture description) => Widths.Add(description.Width);

        public void Blit(int source, int target, Material? material = null, int pass = 0) { }

        public void GenerateMips(int id) { }

        public void SetGlobalTexture(string name, int id) { }

        public void DrawModels(int target, int layers, int lastQueue, Material material) { }
    }
}
