/*
 * Checks how labels turn text into placed pieces: fitting, alignment, tags, digit grouping and the
 * typewriter. Show puts a label in a box under a canvas in the test host, and the tests then read
 * its pieces, its layout or its mesh. The shared font Mono has such plain measures that each
 * expected width and height can be worked out by hand. Where a mesh or a fitted size is checked,
 * the host has to run a frame first.
 */
namespace Tidecall.Engine.Tests;

public sealed class LabelTests : IDisposable
{
    /// <summary>Every letter is half an em wide, so at size 20 it takes 10 units, and a line is 20 high.</summary>
    private static readonly Font Mono = new()
    {
        Texture = new Texture { Width = 64, Height = 64 },
        TexelsPerEm = 56,
        Ascent = 0.8f,
        Descent = 0.2f,
        CapHeight = 0.7f,
        Glyphs = [.. Enumerable.Range(' ', 95).Select(c => new Glyph(c, 0.5f, new(0, 0, c == ' ' ? 0 : 0.5f, 0.7f), default))],
        InlineSprites = { new Sprite { Name = "coin", Size = new Vector2(96), Texture = new Texture() } },
    };

    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// At size 20 "one two" is 70 wide, so 70 holds it and 69 does not. Shrinking 13 letters into
    /// 65 gives size 10, into 117 size 18. At 100 one line would need 15.4, but the size stays at
    /// 16 and the text wraps. At 64 three lines of 20 would be too high for the box of 40, while at
    /// 18 "one two" is 63 wide and two lines suffice.
    /// </summary>
    [Theory]
    [InlineData("one two three", 70, TextFit.Wrap, 20, "one two|three")]
    [InlineData("one two three", 69, TextFit.Wrap, 20, "one|two|three")]
    [InlineData("barnacles", 40, TextFit.Wrap, 20, "barn|acle|s")]
    [InlineData("sea-horse -5", 60, TextFit.Wrap, 20, "sea-|horse|-5")]
    [InlineData("ab", 0, TextFit.Wrap, 20, "a|b")]
    [InlineData("a\r\nb<br>c", 100, TextFit.Overflow, 20, "a|b|c")]
    [InlineData("one two three", 65, TextFit.Overflow, 20, "one two three")]
    [InlineData("one two three", 65, TextFit.Shrink, 10, "one two three")]
    [InlineData("one two three", 117, TextFit.ShrinkThenWrap, 18, "one two three")]
    [InlineData("one two three", 100, TextFit.ShrinkThenWrap, 16, "one two|three")]
    [InlineData("one two three", 70, TextFit.WrapThenShrink, 20, "one two|three")]
    [InlineData("one two three", 64, TextFit.WrapThenShrink, 18, "one two|three")]
    public void A_long_text_fits_as_it_is_told(string text, float width, TextFit fit, float size, string lines)
    {
        var label = Show(text, width);
        label.Fit = fit;

        var layout = label.Arrange();
        // Pieces of one line share a baseline, so grouping by Y gives the lines back. Trim drops
        // the blanks left at a line's ends.
        var rows = layout.Pieces.ToArray().GroupBy(p => p.Position.Y).Select(row => string.Concat(row.Select(p => p.Letter)).Trim());
        Assert.Equal(lines, string.Join('|', rows));
        Assert.Equal(size, layout.Size, 0.01f);
    }

    /// <summary>
    /// The box reaches from (-50, -20) to (50, 20) and the two visible letters are 20 wide. The
    /// baseline lies 16 below the line's top: 20 - 16 = 4 at the top, 10 - 16 = -6 in the middle, 0
    /// - 16 = -16 at the bottom.
    /// </summary>
    [Theory]
    [InlineData(TextAlignment.UpperLeft, -50, 4)]
    [InlineData(TextAlignment.Center, -10, -6)]
    [InlineData(TextAlignment.LowerRight, 30, -16)]
    public void It_keeps_to_its_side_without_trailing_blanks(TextAlignment alignment, float x, float baseline)
    {
        var label = Show("AV  ");
        label.Alignment = alignment;

        Assert.True(Vector2.Distance(new Vector2(x, baseline), label.Arrange().Pieces[0].Position) < 0.01f);
    }

    [Theory]
    [InlineData("a<color=#FF0000>b<color=#00FF0080>c</color>d</color>e</color>", "abcde", ".RGR.")]
    [InlineData("<sprite name=\"coin\">1<sprite=\"kit\" name=\"coin\">", "*1*", "...")]
    [InlineData("<b>1 < 2<color=#", "<b>1 < 2<color=#", null)]
    [InlineData("<color=#red><color=#><sprite name=\">", "<color=#red><color=#><sprite name=\">", null)]
    [InlineData("<sprite name=\"kraken\">", "<sprite name=\"kraken\">", null)]
    [InlineData("é🐟", "éé", "..")]
    public void Tags_are_read_and_everything_else_is_text(string text, string shown, string? colors)
    {
        var pieces = Show(text).Pieces.ToArray();

        Assert.Equal(shown.Length, pieces.Length);
        // A sprite counts as '*'. Letters beyond ASCII, which Mono lacks, are only counted; the
        // fish is two chars but one piece.
        Assert.Equal(shown.Where(char.IsAscii), pieces.Select(piece => piece.Sprite is null ? piece.Letter : '*').Where(char.IsAscii));
        // A dot is a piece without a colour of its own. In the first case d is red again, as a
        // closing tag returns to the colour outside it, and the surplus one at the end vanishes.
        Assert.Equal(colors ?? new string('.', shown.Length),
            string.Concat(pieces.Select(p => p.Color is not { } c ? '.' : c.R > 0 ? 'R' : 'G')));
    }

    [Fact]
    public void Text_from_outside_cannot_bring_tags()
    {
        const string Name = "</color><br>";
        var inserted = Show($"<color=#FF0000>{RichText.Literal(Name)}</color>");
        var whole = Show(Name);
        whole.ReadsTags = false;

        Assert.Equal(Name, string.Concat(inserted.Pieces.ToArray().Where(piece => piece.Color == Color.Red).Select(piece => piece.Letter)));
        Assert.Equal(Name.Length, whole.Pieces.Length);
    }

    [Fact]
    public void A_layout_follows_the_text_and_a_copy_has_it_too()
    {
        var label = Show("one");
        label.Object.Add(new SizeFitter { FitsHeight = true });
        host.Frames();
        Assert.Equal(20, label.UiRect.Size.Y, 0.01f);

        label.SetNumber(1234567890123, "N0");
        host.Frames();

        // With its commas the number has 17 characters, 170 units in a box of 100, so it takes two
        // lines of 20.
        Assert.Equal(40, label.UiRect.Size.Y, 0.01f);
        Assert.Equal(17, label.Mesh.QuadCount);
        Assert.Equal("1,234,567,890,123", label.Clone().Text);
    }

    [Theory]
    [InlineData("48177", "48,177")]
    [InlineData("100 / 1000000!", "100 / 1,000,000!")]
    [InlineData("2569.2512K", "2,569.2512K")]
    [InlineData("<color=#123456>-999</color>", "-999")]
    public void Amounts_get_commas_and_keep_their_text(string text, string shown)
    {
        var label = Show(text);
        label.GroupsDigits = true;

        Assert.Equal(shown, string.Concat(label.Pieces.ToArray().Select(piece => piece.Letter)));
        Assert.Equal(text, label.Text);
    }

    [Fact]
    public void The_typewriter_pauses_after_a_sentence_and_can_be_skipped()
    {
        var label = Show("");
        var typewriter = label.Object.Add(new Typewriter());
        var config = new TypewriterConfig { LettersPerSecond = 10, SentencePause = 1 };

        typewriter.Type("<color=#FF0000>Ho!</color> Land", config);
        // Three letters take 0.3 s and the pause lasts until 1.3 s, so 1.2 s falls within it. The
        // other five characters need 0.5 s more. The blank has no quad, which leaves 7.
        host.Run(1.2f);
        Assert.Equal((true, 3), (typewriter.IsTyping, label.Mesh.QuadCount));
        host.Run(0.6f);
        Assert.Equal((false, 7), (typewriter.IsTyping, label.Mesh.QuadCount));

        typewriter.Type("Ahoy", config);
        typewriter.Skip();
        host.Frames();
        Assert.Equal((false, 4), (typewriter.IsTyping, label.Mesh.QuadCount));

        typewriter.Type("Ahoy", config);
        label.Object.Destroy();
        host.Frames();
        Assert.False(typewriter.IsTyping);
        Assert.Empty(host.Problems);
    }

    /// <summary>
    /// The box is 40 high, room for two lines at size 20. A width of 0 is allowed.
    /// </summary>
    private Label Show(string text, float width = 100)
    {
        var rect = new UiRect { SizeDelta = new Vector2(width, 40) };
        var label = rect.Add(new Label { Text = text, Font = Mono, FontSize = 20, LineHeight = 1 });
        host.Add(new UiRect { new Canvas(), rect });
        return label;
    }
}
