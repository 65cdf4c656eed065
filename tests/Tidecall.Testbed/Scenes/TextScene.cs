/*
 * Builds one tall column of text rows that differ in font, size, outline, shadow, script, inline
 * tags, alignment and fit, and takes pictures of it. Play makes the rows through Row, with
 * Outlined supplying the look of the heavier ones, and shows them together. The last row starts
 * empty, and its typewriter is started only once the column is on screen, so the second half of
 * the scene can catch it in the middle of its work.
 */
namespace Tidecall.Testbed;

/// <summary>What a label can do.</summary>
public sealed class TextScene : TestScene
{
    /// <summary>
    /// The colour tag in the middle makes wrapping, shrinking and typing all deal with markup and
    /// not just with plain letters.
    /// </summary>
    private const string Paragraph = "Well, sailor! The tide is turning, and a <color=#FFC63D>grumblepuff</color> waits for nobody.";

    private static readonly Color Ink = Color.Hex(0x0A2038), Cream = Color.Hex(0xFFFBEF);

    protected override void Play()
    {
        Step("styles, tags and fits");
        var typed = Row(120, "", Fonts.SemiBold, 36, alignment: TextAlignment.UpperLeft);
        var typewriter = typed.Add(new Typewriter());
        // The fifteen rows ask for 1508 units of height and the 14 gaps of 12 add 168, so a new
        // row has to find room beyond 1676 units plus the padding.
        var column = new UiRect("Column")
        {
            new StackLayout { Direction = Axis.Vertical, Spacing = 12, Padding = 40, Stretches = true },
            Row(300, "Tide", Fonts.ExtraBold, 280, Outlined(20, 16) with { GradientBottom = Color.Hex(0xFBA922) }),
            Row(90, "Victory! AVATAR To 1,284", Fonts.ExtraBold, 60, Outlined(5, 5)),
            Row(90, "Морской бой: Ёж, щука, Їжак", Fonts.ExtraBold, 56, Outlined(5, 5)),
            Row(60, "Zażółć gęślą, Größe, ça, İı – 3 × 5 € …", Fonts.Bold, 40),
            Row(90, "A soft shadow", Fonts.Bold, 64, new() { ShadowColor = Ink, ShadowOffset = new(3, -6), ShadowSoftness = 14 }),
            Row(44, "Inventory  Goals  Team  Lv 19", Fonts.ExtraBold, 25, Outlined(3.5f, 2)),
            Row(44, "Nothing is smaller than this note of twenty-two.", Fonts.SemiBold, 22),
            Row(70, "Pay <sprite name=\"icon-coin\">1,200 or <sprite=\"kit\" name=\"icon-pearl\">15", Fonts.ExtraBold, 42, Outlined(4, 3)),
            Row(60, $"<color=#8BE86A>{RichText.Literal("<color=#FF0000>Mallory</color>")}</color> joined", Fonts.Bold, 36),
            Row(130, Paragraph, Fonts.SemiBold, 36, alignment: TextAlignment.Left),
            Row(130, Paragraph, Fonts.CondensedBold, 44, alignment: TextAlignment.LowerRight),
            Row(60, Paragraph, Fonts.Bold, 40, fit: TextFit.Shrink),
            Row(110, Paragraph, Fonts.Bold, 40, fit: TextFit.ShrinkThenWrap),
            Row(110, $"{Paragraph} {Paragraph}", Fonts.SemiBold, 32, fit: TextFit.WrapThenShrink),
            typed,
        };
        Show(Color.Hex(0x2F78B8), column.Stretch());

        Step("letter by letter");
        typewriter.Type(Paragraph, new TypewriterConfig());
        // One second must be too short for the whole paragraph, or the next check fails; the rest
        // gets up to three more.
        Host.Run(1);
        Check("it is still typing", typewriter.IsTyping);
        Picture("typing");
        Host.RunUntil(() => !typewriter.IsTyping, seconds: 3);
    }

    /// <summary>
    /// The drop is given as a positive distance downwards and negated here: Outlined(5, 5) puts the
    /// shadow at (0, -5).
    /// </summary>
    private static TextLook Outlined(float outline, float drop) =>
        new() { Outline = outline, OutlineColor = Ink, ShadowColor = Ink, ShadowOffset = new Vector2(0, -drop) };

    /// <summary>
    /// The height is both the minimum and the preferred one, so a row asks for the same space
    /// whatever its text does, and the fit has to cope within it.
    /// </summary>
    private static UiRect Row(
        float height, string text, Font font, float size, TextLook look = default, TextAlignment alignment = TextAlignment.Center,
        TextFit fit = TextFit.Wrap) => new("Row")
    {
        new Label { Text = text, Font = font, FontSize = size, Color = Cream, Look = look, Alignment = alignment, Fit = fit },
        new LayoutElement { MinHeight = height, PreferredHeight = height },
    };
}
