/*
 * Checks the generated figures, portraits, meshes and animation clips against what battles need of
 * them. Templates are built once and shared, and tests that animate a figure work on a copy. After
 * plays a move on such a copy to its end and returns the bounds, while Ear notes when a strike is
 * announced. Other tests measure templates or freshly made shapes directly, by counting triangles,
 * comparing pixels or summing volumes.
 */
using Tidecall.Content;
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Models;

public sealed class FigureTests : IDisposable
{
    /// <summary>
    /// One template for each pairing of hero class and gender. The templates are static and serve
    /// several tests, so copy one before triggering moves or placing it.
    /// </summary>
    private static readonly SceneObject[] Sailors =
        [.. HeroClasses.All.SelectMany(hero => Enum.GetValues<Gender>().Select(gender => Figures.Of(hero, gender).EntityTemplate))];

    private static readonly SceneObject[] Rides = [.. HeroClasses.All.Select(hero => Figures.RideOf(hero).EntityTemplate)];
    private static readonly SceneObject[] SmallFoes = [.. Monsters.All.Select(monster => Figures.Of(monster).EntityTemplate)];
    private static readonly SceneObject[] BigFoes = [.. Bosses.All.Select(boss => Figures.Of(boss).EntityTemplate)];

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so each has its own host, which
    /// Dispose ends.
    /// </summary>
    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Everybody_strikes_on_time_even_when_hit_and_then_idles_without_allocating()
    {
        Assert.All([.. Sailors, .. SmallFoes, .. BigFoes], template =>
        {
            var figure = template.Copy();
            var (animator, ear) = (figure.Require<Animator>(), figure.Add(new Ear()));
            Assert.Same(figure.Find("Spine01"), animator.GetBone(HumanBone.Spine));
            Assert.NotNull(figure.Find(Attachment.Muzzle));

            animator.SetTrigger("Attack");
            host.Frames();
            // Time is taken one frame after the trigger, and the strike is measured from here.
            var start = Clock.Time;
            // The hit arrives while the attack is under way. It must neither delay nor swallow the
            // strike, nor cause a second one, which Assert.Single would catch.
            animator.SetTrigger("Hit");
            host.Run(1.2f);
            // With a start at 10, the strike has to fall between 10.395 and 10.425.
            Assert.Equal(0.41f, Assert.Single(ear.Times) - start, 0.015f);
            Assert.True(animator.GetCurrentState().IsName("Idle"));

            // On a busy machine the runtime itself now and then allocates in the midst of them.
            Assert.Contains(0, Enumerable.Range(0, 3).Select(_ => BytesOfIdling()));
            // Removes the figure, so that it does not run on during the measurement of the next
            // one.
            figure.DestroyNow();
        });

        // Counts the bytes that this thread allocates during 30 frames. Work on other threads does
        // not enter the figure.
        long BytesOfIdling()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            host.Frames(30);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void Each_boss_is_told_from_every_other_by_a_portrait_of_32_pixels()
    {
        const int Side = 32;
        // ToList is needed for the query below. Tuples compare their pixel arrays by reference, so
        // a lazy query would shrink the pictures again, and no face would ever equal itself.
        var faces = Bosses.All.Select(boss => (boss.Key, Pixels: Shrink(Figures.Of(boss).Avatar!.Texture))).ToList();
        Assert.Empty(
            from face in faces
            from other in faces.TakeWhile(other => other != face)
            where face.Pixels.Zip(other.Pixels, Vector4.Distance).Average() < 0.04f
            select $"{face.Key} looks like {other.Key}");

        // Averages the source pixels that fall into each cell of a 32 by 32 grid, with colours
        // weighted by their opacity.
        static Vector4[] Shrink(Texture picture)
        {
            var small = new Vector4[Side * Side];
            for (var pixel = 0; pixel < picture.Width * picture.Height; pixel++)
            {
                // Pixels lie row by row. In a picture 64 wide and 64 high, pixel 130 is column 2
                // of row 2 and goes to cell (1, 1). Multiplying before dividing keeps the integer
                // division from giving 0 throughout.
                var (x, y) = (pixel % picture.Width * Side / picture.Width, pixel / picture.Width * Side / picture.Height);
                var color = picture.Pixels.AsSpan(pixel * 4, 4);
                // Weighting by alpha keeps the hidden colour of transparent pixels out of the
                // comparison. The fourth part adds up the opacity itself.
                small[y * Side + x] += new Vector4(color[0], color[1], color[2], 255) * color[3];
            }
            // Dividing by 255 * 255 brings a full channel to 1, and the rest divides by the source
            // pixels per cell. At 64 by 64 an opaque white cell sums four pixels to 4, and 4 *
            // 1024 / 4096 gives 1.
            return Array.ConvertAll(small, sum => sum / (255 * 255) * small.Length / (picture.Width * picture.Height));
        }
    }

    [Fact]
    public void A_beaten_foe_is_gone_until_it_spawns_again()
    {
        Assert.All([.. SmallFoes, .. BigFoes], template =>
        {
            var figure = template.Copy();
            Assert.Equal(0, After(figure, Move.Death).Size.Length());
            // The same figure is used on purpose, since the spawn has to undo the state that death
            // left behind.
            Assert.InRange(After(figure, Move.Spawn).Max.Y, 1, 11);
            figure.DestroyNow();
        });
    }

    [Fact]
    public void Of_a_dunked_sailor_only_the_hat_is_above_the_water()
    {
        Assert.All(HeroClasses.All, hero =>
        {
            var sailor = Figures.Of(hero, hero.DefaultGender).EntityTemplate.Copy();
            // Sets the sailor where the ride carries him, so that heights can be measured from the
            // water at 0.
            sailor.Position = Figures.RideOf(hero).CharacterContainerOffset;
            After(sailor, Move.Dunk);
            Assert.InRange(sailor.Find("Hat")!.Position.Y, 0, 0.25f);
            Assert.InRange(sailor.Find("Head")!.Position.Y, -3, -1.2f);
            // After the return the lowest point must be back within 0.3 of the place where he
            // stands.
            Assert.Equal(sailor.Position.Y, After(sailor, Move.Return).Min.Y, 0.3f);
        });
    }

    [Fact]
    public void The_heaviest_battle_leaves_triangles_for_the_scenery()
    {
        // Three indices make a triangle. The far mesh is the one counted.
        static int AtSea(SceneObject template) => template.Require<FigureRenderer>().FarMesh!.Indices.Length / 3;

        // Takes the heaviest sailor and the heaviest ride four times, even if they belong to
        // different classes, so no fleet of four weighs more.
        var fleet = 4 * (Sailors.Max(AtSea) + Rides.Max(AtSea));
        // Template names must equal the ids of monsters and bosses, or the lookup below throws. So
        // does ToDictionary if two share a name.
        var byId = SmallFoes.Concat(BigFoes).ToDictionary(template => template.Name, AtSea);
        var foes = Stages.All.SelectMany(stage => new[] { stage.Team, stage.BossTeam })
            .Max(team => team.Monsters.Sum(monster => byId[monster.Id]) + (team.Boss is { } boss ? byId[boss.Id] : 0));
        // If the heaviest sailor had 3,000 triangles and the heaviest ride 2,000, the fleet would
        // take 20,000 and leave 30,000 for the foes.
        Assert.InRange(fleet + foes, 0, 50_000);
    }

    [Fact]
    public void Every_maker_gives_a_closed_surface_that_faces_outwards()
    {
        var maker = new ShapeMaker(Fineness.CloseUp);
        (Shape Shape, float Volume)[] cases =
        [
            (maker.Box(1, 2, 3), 6), (maker.Box(1, 2, 3, 0.1f).OnSide(-1), 5.9f), (maker.Ball(1, 8), 4.19f),
            (maker.Lathe(32, (1, 2), (1, 0)), 6.28f), (maker.Rod(Vector3.Zero, Vector3.UnitX, 1, 32), 3.14f),
            (maker.Plate(1, 0, new(0, 0), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 0)), 3),
            (maker.Sheet(6, 4, (u, v) => new Vector3(u, v, 0.1f * u * u), 0.1f), 0.1f),
            (maker.Sheet(6, 4, (u, v) => new Vector3(u, v, -0.1f * u * u), 0.1f), 0.1f),
        ];
        Assert.All(cases, test =>
        {
            // Far from the origin, any gap or reversed face spoils the sum.
            var mesh = new Rig(Fineness.CloseUp).Put(test.Shape.Ink(0).Move(5, 6, 7)).Bake("Test shape", shade: 0);
            // Each triangle spans a signed tetrahedron with the origin, and over a closed surface
            // the parts outside cancel. Corner 2 stands before corner 1 to match the winding of
            // the meshes; a surface turned inside out would give a negative volume.
            var volume = mesh.Indices.Select(index => mesh.Vertices[index].Position).Chunk(3)
                .Sum(corners => Vector3.Dot(corners[0], Vector3.Cross(corners[2], corners[1]))) / 6;
            Assert.Equal(test.Volume, volume, test.Volume * 0.03f);
        });
    }

    [Fact]
    public void The_build_refuses_dangling_names()
    {
        var lost = new ClipBuilder("Wave").Roll("Flag", (0, 0), (1, 10));
        Assert.Contains("Flag", Assert.Throws<InvalidOperationException>(() => new SceneObject("Mast").AddAnimation(lost)).Message);
        // State is called before Assert.Throws begins, so it has to accept the unknown name. The
        // refusal is expected from Build.
        Assert.Contains("Rest", Assert.Throws<InvalidOperationException>(new ControllerBuilder("Mast").State(lost, "Rest").Build).Message);
    }

    /// <summary>
    /// Triggers the move and runs the host for 3 in steps of 0.1, long enough for the move to end.
    /// The figure stays in the resulting pose, so calls can follow one another.
    /// </summary>
    private Bounds After(SceneObject figure, string move)
    {
        figure.Require<Animator>().SetTrigger(move);
        host.Run(3, 0.1f);
        return figure.Require<FigureRenderer>().Bounds;
    }

    /// <summary>
    /// Sits on a figure beside its animator and keeps the time of each strike event, ignoring
    /// events of other names.
    /// </summary>
    private sealed class Ear : Component
    {
        public List<float> Times { get; } = [];

        public void DispatchEvent(string name)
        {
            if (name == Move.StrikeEvent) Times.Add(Clock.Time);
        }
    }
}
