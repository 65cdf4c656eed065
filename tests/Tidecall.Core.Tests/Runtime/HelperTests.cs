/*
 * Checks the text, random, container and command line helpers by small inputs with exact results.
 * The cases stress the edges: text that does not fit, entries that cannot be parsed, draws at the
 * ends of the range and options without a value. Options is the target that the command line
 * parser fills by property name.
 */
using System.Globalization;
using Tidecall.Core.Attic;

namespace Tidecall.Core.Tests;

public sealed class HelperTests
{
    /// <summary>
    /// The width gives way where no break is allowed: "enormous" is not split at 4, and "hit
    /// &lt;b&gt;9&lt;/b&gt;" stays whole at 11 with its 12 characters. The space inside &lt;b c&gt;
    /// is no place to break, so the line ends after the tag.
    /// </summary>
    [Theory]
    [InlineData("aaa bbb ccc", 7, "aaa bbb\nccc")]
    [InlineData("enormous a", 4, "\nenormous\na")]
    [InlineData("hit <color=red>for 10</color>", 40, "hit <color=red>for 10</color>")]
    [InlineData("hit <b c>for 10", 9, "hit <b c>\nfor 10")]
    [InlineData("hit <b>9</b>, so", 12, "hit <b>9</b>,\nso")]
    [InlineData("hit <b>9</b>", 11, "hit <b>9</b>")]
    public void WrapsBetweenWordsAndNeverInsideATag(string text, int width, string expected) =>
        Assert.Equal(expected, text.SplitIntoLines(width));

    /// <summary>
    /// Rounding can reach the next unit, as 9,999,999 gives 10M. The decimal separator follows the
    /// current culture and is turned into a dot before comparing.
    /// </summary>
    [Theory]
    [InlineData(99, "99.00")]
    [InlineData(9_999, "9,999")]
    [InlineData(10_000, "10K")]
    [InlineData(12_345, "12.3K")]
    [InlineData(9_999_999, "10M")]
    [InlineData(1_234_567_890, "1.2B")]
    [InlineData(12_345_678_901, "12B")]
    public void AbbreviatesCounts(long number, string expected) =>
        Assert.Equal(expected, number.AbbreviateXP().Replace(CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator, "."));

    [Fact]
    public void ReadsAndRendersSmallTexts()
    {
        // A blank entry is trimmed and kept, an empty one is dropped.
        Assert.Equal(["a", "", "b", "c"], "a, ,b,,c".GetStringsFromCSV());
        Assert.Equal([1, 3], "1, x,3".GetIntsFromCSV());
        // The first a wins, the parts 2 and 3 of b are joined to 23, and c is dropped for lack of
        // a colon.
        Assert.Equal("a: [1]; b: [23]", "a:1;b:2:3;a:3;c".GetStringDictionaryFromCNCSV().Log());
        Assert.Equal(("abcd********", "******"), ("abcdefghijkl".Mask(), "secret".Mask()));
        // Red 2 is clamped to FF; 0.5 and 0.25 round to 80 and 40 in hex.
        Assert.Equal("<color=#FF800040>a</color>", "a".WithColor(new Color(2, 0.5f, 0, 0.25f)));
        Assert.Equal("Dictionary<String,List<Int32>>", typeof(Dictionary<string, List<int>>).GetGeneratedName());
    }

    /// <summary>
    /// The weights 0, 0 and 5 add up to 5. A draw of 0 is already met by the first item despite its
    /// zero weight, 0.5 asks for 2.5 and lands on heavy, and 1.1 asks for 5.5, beyond the total,
    /// which gives null.
    /// </summary>
    [Theory]
    [InlineData(0, "first")]
    [InlineData(0.5f, "heavy")]
    [InlineData(1, "heavy")]
    [InlineData(1.1f, null)]
    public void PicksByWeight(float draw, string? expected) =>
        Assert.Equal(expected, new[] { "first", "second", "heavy" }.RandomOrDefault(name => name == "heavy" ? 5 : 0, () => draw));

    [Fact]
    public void ASeededShuffleMovesEveryItem()
    {
        var items = Enumerable.Range(0, 20).ToList();
        items.Shuffle(7);
        Assert.Equal(Enumerable.Range(0, 20), items.Order());
        Assert.DoesNotContain(items.Index(), each => each.Index == each.Item);
    }

    [Fact]
    public void ContainersKeepTheirShape()
    {
        var tree = new SimpleTree<char>();
        var head = tree.Add('a', null);
        tree.Add('d', tree.Add('b', head));
        tree.Add('c', head);
        // The tree is read level by level: d, a child of b, comes after c although it was added
        // earlier.
        Assert.Equal("abcd", string.Concat(tree));

        var map = new BiDirectionalDictionary<int, string>();
        map.Add(1, "cod");
        Assert.Throws<ArgumentException>(() => map.Add(2, "cod"));
        // A refused value must not leave its key behind in one direction.
        Assert.False(map.ContainsKey(2));

        var lists = new Dictionary<int, List<string>> { [1] = ["a", "b", "a"] };
        // Removes just one of the two a's. Taking out the last element later removes the key as
        // well.
        lists.RemoveElement(1, "a");
        Assert.Equal(("a", "b"), (lists.DequeueElement(1), lists.DequeueElement(1)));
        Assert.Empty(lists);
    }

    /// <summary>
    /// The word after -token is its value even with a dash in front. Names are case-sensitive, and
    /// the unknown -Token is skipped without an error. A bad value is reported, but parsing goes
    /// on, so the later port 5 still counts.
    /// </summary>
    [Theory]
    [InlineData("game -token -abc --fresh", "-abc True 0", null)]
    [InlineData("game -Token fresh", " True 0", null)]
    [InlineData("game -port x port 5", " False 5", "x")]
    [InlineData("game -token", " False 0", "-token")]
    public void ParsesTheCommandLineAsFarAsItGoes(string line, string expected, string? culprit)
    {
        var errors = new List<string>();
        var parsed = CommandLineArgumentsParser.TryParse<Options>(out var options, line.Split(' '), errors.Add);
        Assert.Equal(expected, $"{options.token} {options.fresh} {options.port}");
        Assert.Equal(culprit is null, parsed);
        Assert.Equal(culprit, errors.SingleOrDefault()?.Split('\'')[1]);
    }

    private sealed class Options
    {
        public string? token { get; set; }
        public bool fresh { get; set; }
        public int port { get; set; }
    }
}
