using System.Globalization;

namespace Tidecall.Engine;

/// <summary>A text in a rectangle. See <see cref="RichText"/> for its tags.</summary>
public sealed class Label : Graphic, ILayoutElement
{
    private const int LongestAmount = 64;

    private readonly TextLayout layout = new();
    private char[] letters = [];
    private int length;
    private string? text = "";
    private bool isParsed;

    [Authored]
    public string Text
    {
        get => text ??= new string(letters, 0, length);
        set
        {
            SetText(value);
            text = value ?? "";
        }
    }

    [Authored]
    public Font Font { get; set => Resize(ref field, value); } = null!;

    /// <summary>The height of an em, in canvas units.</summary>
    [Authored]
    public float FontSize { get; set => Resize(ref field, value); } = 28;

    /// <summary>From baseline to baseline, in em.</summary>
    [Authored]
    public float LineHeight { get; set => Resize(ref field, value); } = 1.35f;

    [Authored]
    public TextAlignment Alignment { get; set => Reshape(ref field, value); } = TextAlignment.Center;

    [Authored]
    public TextFit Fit { get; set => Resize(ref field, value); } = TextFit.Wrap;

    /// <summary>How small the fits that shrink and wrap may make it.</summary>
    [Authored]
    public float LeastScale { get; set => Resize(ref field, value); } = 0.8f;

    /// <summary>False shows the whole text literally. For a literal part of a text, see <see cref="RichText.Literal"/>.</summary>
    [Authored]
    public bool ReadsTags { get; set => Resize(ref field, value); } = true;

    /// <summary>Sets commas between the thousands of the numbers that it shows. <see cref="Text"/> stays as it was given.</summary>
    [Authored]
    public bool GroupsDigits { get; set => Resize(ref field, value); }

    /// <summary>Outline, shadow and gradient.</summary>
    [Authored]
    public TextLook Look { get; set => Reshape(ref field, value); }

    /// <summary>Only so many letters and inline pictures are drawn; the others keep their room.</summary>
    public int VisibleCount { get; set => Reshape(ref field, value); } = int.MaxValue;

    /// <summary>What it takes at full size with no line broken.</summary>
    public Vector2 PreferredSize => Font is null ? Vector2.Zero : Parsed.Measure(FontSize);

    /// <summary>The letters and inline pictures, without tags.</summary>
    public ReadOnlySpan<TextPiece> Pieces => Font is null ? [] : Parsed.Pieces;

    protected internal override bool TintsMesh => false;

    private TextLayout Parsed
    {
        get
        {
            if (!isParsed)
                Parse(letters.AsSpan(0, length));
            (isParsed, layout.LineHeight) = (true, LineHeight);
            return layout;
        }
    }

    /// <summary>Sets the text without making a string.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(letters.AsSpan(0, length)))
            return;

        if (value.Length > letters.Length)
            letters = new char[Math.Max(value.Length, 2 * letters.Length)];
        value.CopyTo(letters);
        (length, text) = (value.Length, null);
        OnWishesChanged();
    }

    /// <summary>Sets the text without making a string; "N0" groups the digits.</summary>
    public void SetNumber<T>(T number, ReadOnlySpan<char> format = default)
        where T : ISpanFormattable
    {
        Span<char> digits = stackalloc char[64];
        number.TryFormat(digits, out var written, format, CultureInfo.InvariantCulture);
        SetText(digits[..written]);
    }

    /// <summary>Makes room now for a text of so many letters, so that nothing has to grow when it is shown.</summary>
    public void Reserve(int count)
    {
        layout.Reserve(count);
        TextMesh.Reserve(Mesh, count, Look);
    }

    public float PreferredHeight(float width)
    {
        if (Font is null)
            return 0;

        var size = Parsed.FittingSize(FontSize, new Vector2(width, float.PositiveInfinity), Fit, LeastScale);
        var oneLine = length > 0 ? FontSize * LineHeight : 0;
        return TextLayout.Wraps(Fit) ? MathF.Max(layout.Measure(size, width).Y, oneLine) : PreferredSize.Y;
    }

    /// <summary>The text as it stands in the rectangle now, in units from the pivot.</summary>
    public TextLayout Arrange()
    {
        Parsed.Arrange(FontSize, UiRect.Rect.Min, UiRect.Rect.Max, Alignment, Fit, LeastScale);
        return layout;
    }

    LayoutSize ILayoutElement.Measure(Axis axis) => new(0, axis == Axis.Horizontal ? PreferredSize.X : PreferredHeight(UiRect.Size.X), 0);

    protected override void BuildMesh(UiMesh mesh, Rect rect)
    {
        if (Font is not null)
            TextMesh.Write(mesh, Arrange(), Color.WithAlpha(1), Look, VisibleCount);
    }

    private void Parse(ReadOnlySpan<char> plain)
    {
        Span<char> grouped = GroupsDigits && plain.Length <= LongestAmount ? stackalloc char[2 * LongestAmount] : [];
        layout.SetText(grouped.IsEmpty ? plain : grouped[..DigitGroups.Write(plain, grouped)], Font, ReadsTags);
    }

    private void Resize<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        OnWishesChanged();
    }

    private void OnWishesChanged()
    {
        isParsed = false;
        MarkMesh();
        Layout.Mark(Object);
    }
}
