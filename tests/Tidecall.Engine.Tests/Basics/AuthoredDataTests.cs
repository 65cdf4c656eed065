using System.Text;

namespace Tidecall.Engine.Tests;

public sealed class AuthoredDataTests
{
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
        Assert.Same(child, holder.Step!.Target);
        Assert.Same(holder.Step, holder.Step.Next);
        Assert.NotSame(original.Require<Holder>().Step, holder.Step);
        Assert.Same(Shared, holder.Asset);
        Assert.Equal([("mast", child)], holder.Named);
        Assert.Equal([1.5f, Color.Red, TimeBase.Real, "text", null], holder.Values["all"]);
        Assert.Equal((7, 0), (holder.Optional, holder.RunTimeState));
        Assert.Equal("inner", holder.OtherTemplate!.Object.Name);
    }

    [Fact]
    public void A_damaged_file_is_refused_or_read_but_never_crashes()
    {
        var sound = Store(Template());
        for (var i = 0; i < sound.Length; i++)
        {
            Assert.Throws<InvalidDataException>(() => ContentFile.Read(sound[..i], _ => Shared));
            var flipped = sound.ToArray();
            flipped[i] ^= 0xFF;
            Assert.True(Record.Exception(() => ContentFile.Read(flipped, _ => Shared)) is null or InvalidDataException);
        }
    }

    [Fact]
    public void A_file_cannot_make_a_type_that_is_no_data()
    {
        var forged = Encoding.Latin1.GetString(ContentFile.Write(new Step())).Replace("+Step", "+Bomb");
        Assert.Contains("no type of authored data",
            Assert.Throws<InvalidDataException>(() => ContentFile.Read(Encoding.Latin1.GetBytes(forged))).Message);
    }

    private static byte[] Store(SceneObject root) => ContentFile.Write(root, linked => linked == Shared ? "Shared" : null);

    private static SceneObject Template()
    {
        var child = new UiRect("child") { Active = false, AnchoredPosition = new Vector2(3, 4), SizeDelta = new Vector2(7, 8) };
        var step = new Step { Target = child };
        var inOther = new Holder();
        _ = new SceneObject("other") { new SceneObject("inner") { inOther } };
        return new SceneObject("root")
        {
            new Holder
            {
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

    private sealed class Step : IData
    {
        public SceneObject? Target { get; init; }

        public Step? Next { get; init; }
    }

    private sealed class Bomb;
}
