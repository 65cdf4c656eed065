/*
 * Tests that ContentFile and Clone keep an object tree with its links, and that reading refuses
 * damaged, forged or greedy data with InvalidDataException. Template builds a tree with the
 * difficult cases: a link to a child, a link to itself, a shared asset and a link into another
 * tree. The other helpers build bytes that are short but ask for much memory, which one test reads
 * while counting what the thread allocates.
 */
using System.Text;

namespace Tidecall.Engine.Tests;

public sealed class AuthoredDataTests
{
    /// <summary>
    /// Not stored with the tree: Store writes its name, and the callback given to Read turns that
    /// name back into this very object.
    /// </summary>
    private static readonly TextAsset Shared = new() { Text = "shared" };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Copying_and_storing_keep_values_and_links(bool throughFile)
    {
        var original = Template();
        var copy = throughFile ? (SceneObject)ContentFile.Read(Store(original), _ => Shared) : original.Clone();

        var holder = copy.Require<Holder>();
        var child = Assert.IsType<UiRect>(Assert.Single(copy.Children));
        Assert.Equal((false, new Vector2(3, 4), new Vector2(7, 8)), (child.Active, child.AnchoredPosition, child.Size));
        // Links within the tree must lead to the copied child and not back to the original's.
        Assert.Same(child, holder.Step!.Target);
        Assert.Same(holder.Step, holder.Step.Next);
        Assert.NotSame(original.Require<Holder>().Step, holder.Step);
        Assert.Same(Shared, holder.Asset);
        Assert.Equal([("mast", child)], holder.Named);
        Assert.Equal([1.5f, Color.Red, TimeBase.Real, "text", null], holder.Values["all"]);
        // The template sets RunTimeState to 9, yet the copy has 0: it is the one property of
        // Holder with a set instead of an init accessor, and it is not carried over.
        Assert.Equal((7, 0), (holder.Optional, holder.RunTimeState));
        Assert.Equal("inner", holder.OtherTemplate!.Object.Name);
    }

    [Fact]
    public void A_damaged_file_is_refused_or_read_but_never_crashes()
    {
        var sound = Store(Template());
        for (var i = 0; i < sound.Length; i++)
        {
            // Every shorter beginning, the empty one included, must be refused with this
            // exception.
            Assert.Throws<InvalidDataException>(() => ContentFile.Read(sound[..i], _ => Shared));
            var flipped = sound.ToArray();
            flipped[i] ^= 0xFF;
            // A flipped byte may still give readable data, such as another number, so success is
            // allowed here, but no other kind of exception.
            Assert.True(Record.Exception(() => ContentFile.Read(flipped, _ => Shared)) is null or InvalidDataException);
        }
    }

    /// <summary>Keys that can be anything can also be what takes long to compare.</summary>
    [Theory]
    [InlineData("+Step", "+Bomb")]
    [InlineData(nameof(Single), nameof(Object))]
    public void A_file_cannot_make_a_type_that_is_no_data(string sound, string unsound)
    {
        // The type names in this file are what the test forges: the key type Single and the value
        // type Step.
        var file = ContentFile.Write(new Dictionary<float, Step> { [1] = new() });
        // Latin-1 maps each byte to one character and back, so the rest stays untouched. Old and
        // new names are equally long, which keeps the stored lengths valid.
        var forged = Encoding.Latin1.GetString(file).Replace(sound, unsound);
        Assert.Contains("no type of authored data",
            Assert.Throws<InvalidDataException>(() => ContentFile.Read(Encoding.Latin1.GetBytes(forged))).Message);
    }

    public static TheoryData<string, byte[], bool> GreedyFiles()
    {
        var tree = WideTree();
        var doubled = new Step();
        // Thirty levels that each link twice to the one below: 31 objects, but 2^30 ways down for
        // a reader that follows every link anew.
        for (var i = 0; i < 30; i++)
            doubled = new Step { Next = doubled, Other = doubled };
        var figure = new MeshRenderer { Mesh = new Mesh { Vertices = new Vertex[1], Indices = new ushort[30_000] } };
        // The mesh has one vertex but 30,000 indices, and 2000 materials come on top: little data
        // that could become much work when multiplied.
        figure.SharedMaterials = [.. Enumerable.Range(0, 2000).Select(_ => new Material())];
        // Each entry has a name, the bytes and whether they must be readable. The keys that share
        // a hash are built with equal upper and lower halves; .NET combines the halves of a long
        // with xor, so all 10,000 hash to 0.
        return new()
        {
            { "links into a tree", ContentFile.Write(tree.Children.ToArray<object>(), linked => linked == tree ? "Shared" : null), true },
            { "arrays in arrays", ArraysInArrays(depth: 90, length: 1_000_000), false },
            { "data that is linked to twice, again and again", ContentFile.Write(doubled), false },
            { "a figure that is drawn with many materials", ContentFile.Write(new SceneObject { figure }), false },
            { "ever new types", EverNewTypes(500), false },
            { "keys that share one hash", ContentFile.Write(Enumerable.Range(0, 10_000).ToDictionary(i => i * 0x1_0000_0001L, _ => "")), false },
            { "large structures, all null", ContentFile.Write(new (Matrix4x4, Matrix4x4, Matrix4x4, string)?[200_000]), false },
            { "a swarm of particle systems", ContentFile.Write(Swarm(50)), false },
            { "a table of many numbers", ContentFile.Write(Enumerable.Range(0, 2000).ToDictionary(i => i, i => $"{i}")), true },
        };
    }

    [Theory]
    [MemberData(nameof(GreedyFiles), DisableDiscoveryEnumeration = true)]
    public void What_a_file_repeats_nests_or_links_to_costs_no_more_than_its_length_allows(string _, byte[] file, bool isSound)
    {
        // The tuple is filled from left to right, so the tree is built before the count starts and
        // is not charged to the reader.
        var (tree, before) = (WideTree(), GC.GetAllocatedBytesForCurrentThread());
        var failure = Record.Exception(() => ContentFile.Read(file, _ => tree));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 30_000_000);
        // Sound data must be read without any exception, so a limit that is too strict fails as
        // well.
        Assert.Equal(isSound ? null : typeof(InvalidDataException), failure?.GetType());
    }

    private static SceneObject WideTree()
    {
        var tree = new SceneObject();
        for (var i = 0; i < 2000; i++)
            tree.Add(new SceneObject());
        return tree;
    }

    /// <summary>
    /// Fifty small objects that together ask for room for 500,000 particles.
    /// </summary>
    private static SceneObject Swarm(int count) =>
        new() { Enumerable.Range(0, count).Select(_ => new SceneObject { new ParticleSystem { MaxParticles = 10_000 } }) };

    /// <summary>A list of empty lists, each of another kind of pair.</summary>
    private static byte[] EverNewTypes(int count)
    {
        // Eight types in four places give 4096 different pairs, more than the 500 that are taken.
        Type[] plain = [typeof(bool), typeof(char), typeof(byte), typeof(short), typeof(int), typeof(long), typeof(float), typeof(double)];
        var kinds =
            from a in plain from b in plain from c in plain from d in plain select typeof(ValueTuple<,,,>).MakeGenericType(a, b, c, d);
        return ContentFile.Write(kinds.Take(count).Select(kind => Activator.CreateInstance(typeof(List<>).MakeGenericType(kind))).ToArray());
    }

    /// <summary>Each begins with the next and claims to fill the rest of the file.</summary>
    private static byte[] ArraysInArrays(int depth, int length)
    {
        const byte Value = 3;
        using var file = new MemoryStream();
        using var output = new BinaryWriter(file);
        // Borrows the first four bytes of a valid file, so that reading gets past them to the
        // forged arrays.
        output.Write(ContentFile.Write(0).AsSpan(0, sizeof(uint)));
        for (var i = 0; i < depth; i++)
        {
            output.Write(Value);
            // The outermost array brings its type along; the inner ones refer back to it by
            // number.
            output.Write7BitEncodedInt(i == 0 ? 0 : 2);
            if (i == 0)
            {
                // A new type, by a new name: an array of what another new name says.
                output.Write7BitEncodedInt(0);
                output.Write("[]");
                output.Write7BitEncodedInt(0);
                output.Write7BitEncodedInt(0);
                output.Write(nameof(Object));
            }

            // The zeros written at the end are enough to make each claim believable by itself, but
            // 90 arrays of 999,000 elements would come to about 90 million from a file of 1 MB.
            output.Write7BitEncodedInt(length - 1000);
        }

        output.Write(new byte[length]);
        return file.ToArray();
    }

    private static byte[] Store(SceneObject root) => ContentFile.Write(root, linked => linked == Shared ? "Shared" : null);

    private static SceneObject Template()
    {
        var child = new UiRect("child") { Active = false, AnchoredPosition = new Vector2(3, 4), SizeDelta = new Vector2(7, 8) };
        var step = new Step { Target = child };
        var inOther = new Holder();
        // Gives inOther an owner in a second tree, so that the template links to something outside
        // itself.
        _ = new SceneObject("other") { new SceneObject("inner") { inOther } };
        return new SceneObject("root")
        {
            new Holder
            {
                // Next can only be set while a Step is being made, so With is used to link the
                // step to itself.
                Step = step.With(nameof(Step.Next), step), Asset = Shared, Named = [("mast", child)], Optional = 7, RunTimeState = 9,
                Values = { ["all"] = [1.5f, Color.Red, TimeBase.Real, "text", null] }, OtherTemplate = inOther,
            },
            child,
        };
    }

    private sealed class Holder : Component
    {
        public Step? Step { get; init; }

        public Asset? Asset { get; init; }

        public Holder? OtherTemplate { get; init; }

        public IReadOnlyList<(string, UiRect)> Named { get; init; } = [];

        public Dictionary<string, List<object?>> Values { get; init; } = [];

        public int? Optional { get; init; }

        public int RunTimeState { get; set; }
    }

    /// <summary>
    /// Implements IData, which Bomb does not; reading accepts the one and refuses the other.
    /// </summary>
    private sealed class Step : IData
    {
        public SceneObject? Target { get; init; }

        public Step? Next { get; init; }

        public Step? Other { get; init; }
    }

    /// <summary>
    /// Its name must stay as long as that of Step, since the forged file swaps one for the other in
    /// place.
    /// </summary>
    private sealed class Bomb;
}
