using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>A letter or an inline picture of a laid-out text.</summary>
public struct TextPiece
{
    public char Letter;
    public Glyph Glyph;
    public Sprite? Sprite;

    /// <summary>Set by a tag; otherwise the label's own holds.</summary>
    public Color? Color;

    /// <summary>In em, with the letter spacing.</summary>
    public float Advance;

    /// <summary>The pen's place on the baseline.</summary>
    public Vector2 Position;
}

/// <summary>Turns a text into placed letters, for labels in the UI and in the world alike. Once warm it allocates nothing.</summary>
public sealed class TextLayout
{
    /// <summary>The height of an inline picture, in em.</summary>
    public const float SpriteHeight = 1.2f;

    private const float SpriteGap = 0.06f, ShrinkStep = 0.025f;

    /// <summary>Keeps rounding from breaking a text that was given exactly its own width.</summary>
    private const float Slack = 0.001f;

    private readonly List<TextPiece> pieces = [];
    private readonly List<Line> lines = [];
    private readonly Stack<Color> colors = [];

    public Font Font { get; private set; } = null!;

    /// <summary>From baseline to baseline, in em.</summary>
    public float LineHeight { get; set; } = 1.35f;

    public ReadOnlySpan<TextPiece> Pieces => CollectionsMarshal.AsSpan(pieces);

    /// <summary>The font size that the last <see cref="Arrange"/> ended with.</summary>
    public float Size { get; private set; }

    /// <summary>The font size that it was asked for.</summary>
    public float FullSize { get; private set; }

    public void Reserve(int letters) => pieces.EnsureCapacity(letters);

    public void SetText(ReadOnlySpan<char> text, Font font, bool readsTags = true)
    {
        Font = font;
        pieces.Clear();
        colors.Clear();
        while (!text.IsEmpty)
        {
            var tagLength = readsTags && text[0] == '<' ? ApplyTag(text) : 0;
            if (tagLength == 0)
                AddLetter(text[0]);
            text = text[Math.Max(tagLength, 1)..];
        }
    }

    /// <summary>The room that the text takes when its lines may be this wide.</summary>
    public Vector2 Measure(float size, float width = float.PositiveInfinity) =>
        new Vector2(BreakLines(width / size), lines.Count * LineHeight) * size;

    /// <summary>The font size at which the text is shown in a box of this extent.</summary>
    public float FittingSize(float size, Vector2 box, TextFit fit, float leastScale)
    {
        if (fit is TextFit.Shrink or TextFit.ShrinkThenWrap)
        {
            var least = fit == TextFit.Shrink ? ShrinkStep : leastScale;
            return size * Math.Clamp(box.X / MathF.Max(Measure(size).X, Slack), least, 1);
        }

        var scale = 1f;
        while (fit == TextFit.WrapThenShrink && scale > leastScale && Measure(size * scale, box.X).Y > box.Y + Slack && lines.Count > 1)
            scale = MathF.Max(scale - ShrinkStep, leastScale);
        return size * scale;
    }

    /// <summary>Places the pieces in the box between two corners, y up.</summary>
    public void Arrange(float size, Vector2 min, Vector2 max, TextAlignment alignment, TextFit fit, float leastScale = 1)
    {
        var box = max - min;
        (FullSize, Size) = (size, FittingSize(size, box, fit, leastScale));
        var height = Measure(Size, Wraps(fit) ? box.X : float.PositiveInfinity).Y;
        var (across, down) = ((int)alignment % 3 / 2f, (int)alignment / 3 / 2f);
        var baseline = max.Y - (box.Y - height) * down - (LineHeight + Font.Ascent - Font.Descent) / 2 * Size;
        var all = CollectionsMarshal.AsSpan(pieces);
        foreach (var line in lines)
        {
            var x = min.X + (box.X - line.Width * Size) * across;
            foreach (ref var piece in all[line.Start..line.End])
            {
                piece.Position = new Vector2(x, baseline);
                x += piece.Advance * Size;
            }

            baseline -= LineHeight * Size;
        }
    }

    public static bool Wraps(TextFit fit) => fit is not (TextFit.Overflow or TextFit.Shrink);

    /// <summary>Returns the width of the widest line; all in em. Blanks at a line's end hang over it.</summary>
    private float BreakLines(float limit)
    {
        lines.Clear();
        var widest = 0f;
        for (var start = 0; start < pieces.Count; start = lines[^1].End)
        {
            lines.Add(LineFrom(start, limit + Slack));
            widest = MathF.Max(widest, lines[^1].Width);
        }

        if (pieces.Count > 0 && pieces[^1].Letter == '\n')
            lines.Add(new Line(pieces.Count, pieces.Count, 0));
        return widest;
    }

    private Line LineFrom(int start, float limit)
    {
        var all = Pieces;
        var (pen, width) = (0f, 0f);
        Line? atLastGap = null;
        for (var i = start; i < all.Length; i++)
        {
            var letter = all[i].Letter;
            if (letter == '\n')
                return new Line(start, i + 1, width);

            pen += all[i].Advance;
            if (letter != ' ' && pen > limit && i > start)
                return atLastGap ?? new Line(start, i, width);
            if (letter != ' ')
                width = pen;
            if (letter == ' ' || letter == '-' && i > start && char.IsLetter(all[i - 1].Letter))
                atLastGap = new Line(start, i + 1, width);
        }

        return new Line(start, all.Length, width);
    }

    /// <summary>Returns how many characters the tag has, 0 if it is none.</summary>
    private int ApplyTag(ReadOnlySpan<char> text)
    {
        switch (RichText.ReadTag(text, out var length, out var color, out var spriteName))
        {
            case RichText.TagKind.Color:
                colors.Push(color);
                return length;
            case RichText.TagKind.ColorEnd:
                colors.TryPop(out _);
                return length;
            case RichText.TagKind.Break:
                AddLetter('\n');
                return length;
            case RichText.TagKind.Sprite when FindSprite(spriteName) is { } sprite:
                pieces.Add(new TextPiece { Sprite = sprite, Advance = SpriteHeight * sprite.Size.X / sprite.Size.Y + 2 * SpriteGap });
                return length;
            default:
                return 0;
        }
    }

    private Sprite? FindSprite(ReadOnlySpan<char> name)
    {
        foreach (var sprite in Font.InlineSprites)
        {
            if (name.SequenceEqual(sprite.Name))
                return sprite;
        }

        return null;
    }

    private void AddLetter(char letter)
    {
        letter = letter == '\t' ? ' ' : letter;
        if (letter == RichText.Invisible || char.IsLowSurrogate(letter) || char.IsControl(letter) && letter != '\n')
            return;

        var glyph = letter == '\n' ? default : Font.GlyphOf(letter);
        pieces.Add(new TextPiece
        {
            Letter = letter,
            Glyph = glyph,
            Color = colors.Count > 0 ? colors.Peek() : null,
            Advance = glyph.Advance + Font.LetterSpacing,
        });
    }

    private readonly record struct Line(int Start, int End, float Width);
}
