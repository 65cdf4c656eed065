namespace Tidecall.Engine;

/// <summary>Which side of its box a text keeps to.</summary>
public enum TextAlignment { UpperLeft, UpperCenter, UpperRight, Left, Center, Right, LowerLeft, LowerCenter, LowerRight }

/// <summary>What a text does when it is too long for its box.</summary>
public enum TextFit
{
    /// <summary>Breaks lines between words, and inside a word only if that alone is too wide.</summary>
    Wrap,

    /// <summary>Runs over the box's sides.</summary>
    Overflow,

    /// <summary>Gets as small as it takes to keep its lines whole: names, numbers.</summary>
    Shrink,

    /// <summary>Gets smaller down to its least scale, and breaks lines beyond that: captions.</summary>
    ShrinkThenWrap,

    /// <summary>Breaks lines, and gets smaller down to its least scale if they are too high for the box: paragraphs.</summary>
    WrapThenShrink,
}

/// <summary>What is drawn around and into the letters. Lengths are in the units of the font size and shrink with the text.</summary>
public record struct TextLook
{
    public float Outline { get; set; }

    public Color OutlineColor { get; set; }

    /// <summary>With y up: a shadow below has a negative y.</summary>
    public Vector2 ShadowOffset { get; set; }

    public float ShadowSoftness { get; set; }

    public Color ShadowColor { get; set; }

    /// <summary>The colour at the baseline, from which the letters run into their own at the top. Unused while its alpha is 0.</summary>
    public Color GradientBottom { get; set; }
}
