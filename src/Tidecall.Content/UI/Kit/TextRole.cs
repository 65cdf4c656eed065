namespace Tidecall.Content.UI;

/// <summary>How a kind of text is set. Roles are centred; vary them where they are used: <c>TextRole.Body.Left.Sized(30)</c>.</summary>
public sealed record TextRole(Font Font, float Size, Color Color)
{
    public static TextRole Title => Outlined(56, outline: 5, drop: 5);

    /// <summary>On the scene or on a ribbon.</summary>
    public static TextRole Heading => Outlined(40, outline: 4, drop: 3);

    /// <summary>Under an icon.</summary>
    public static TextRole Caption => Outlined(25, outline: 3.5f, drop: 2);

    public static TextRole Hud => Outlined(28, outline: 3);

    public static TextRole Number => Outlined(34, outline: 3).Amount;

    public static TextRole Damage => Outlined(54, outline: 6, drop: 5).In(Color.White).Amount with { Fit = TextFit.Overflow };

    /// <summary>A heading on sailcloth.</summary>
    public static TextRole SailHeading => new(Fonts.ExtraBold, 38, Palette.Text);

    public static TextRole CardTitle => new(Fonts.Bold, 30, Palette.Text);

    public static TextRole Body => new TextRole(Fonts.SemiBold, 28, Palette.Text).Wrapping;

    public static TextRole Note => new TextRole(Fonts.SemiBold, 25, Palette.SecondText).Wrapping;

    public TextLook Look { get; init; }

    public TextAlignment Alignment { get; init; } = TextAlignment.Center;

    /// <summary>Unless it is <see cref="Wrapping"/>, a role keeps its lines whole and shrinks them into their box.</summary>
    public TextFit Fit { get; init; } = TextFit.Shrink;

    public bool GroupsDigits { get; init; }

    /// <summary>For what counts: large numbers get commas. Not for names, which may have digits of their own.</summary>
    public TextRole Amount => this with { GroupsDigits = true };

    public TextRole Left => this with { Alignment = TextAlignment.Left };

    public TextRole Right => this with { Alignment = TextAlignment.Right };

    public TextRole Top => this with { Alignment = TextAlignment.UpperCenter };

    public TextRole TopLeft => this with { Alignment = TextAlignment.UpperLeft };

    public TextRole Wrapping => this with { Fit = TextFit.WrapThenShrink };

    public TextRole Bold => this with { Font = Fonts.Bold };

    public TextRole ExtraBold => this with { Font = Fonts.ExtraBold };

    public TextRole Condensed => this with { Font = Fonts.CondensedBold };

    /// <summary>A sailcloth role in the colours for navy.</summary>
    public TextRole OnNavy => In(Color == Palette.SecondText ? Palette.SecondLightText : Palette.LightText);

    public static TextRole Outlined(float size, float outline, float drop = 0, Color? ink = null) =>
        new(Fonts.ExtraBold, size, Palette.LightText)
        {
            Look = new TextLook
            {
                Outline = outline,
                OutlineColor = ink ?? Palette.Ink,

                // The shadow is outlined too, which already takes it half the way.
                ShadowOffset = new Vector2(0, -drop / 2),
                ShadowColor = drop > 0 ? ink ?? Palette.Ink : Color.Clear,
            },
        };

    public TextRole Sized(float size) => this with { Size = size };

    public TextRole In(Color color) => this with { Color = color };

    public Label ToLabel(string text = "") =>
        new()
        {
            Text = text, Font = Font, FontSize = Size, Color = Color, Look = Look, Alignment = Alignment, Fit = Fit,
            GroupsDigits = GroupsDigits,
        };
}
