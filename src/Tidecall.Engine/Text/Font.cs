namespace Tidecall.Engine;

/// <summary>One letter of a <see cref="Font"/>. Lengths are in em.</summary>
/// <param name="Box">The letter's own extent around the pen, y up: left, bottom, right, top. Empty for a blank.</param>
/// <param name="Uv">Where the box lies in the texture: left, top, right, bottom. The distance field goes on around it.</param>
public record struct Glyph(int Code, float Advance, Vector4 Box, Vector4 Uv);

/// <summary>
/// A typeface as a distance field, so that one texture serves every size: a texel holds 0.5 on a letter's edge, 1 at
/// <see cref="Spread"/> inside it and 0 as far outside.
/// </summary>
public sealed class Font : Asset
{
    /// <summary>How far the field reaches from an edge.</summary>
    public const int SpreadTexels = 12;

    private const char Replacement = '?';

    private Dictionary<int, Glyph> ByCode => field ??= Glyphs.ToDictionary(glyph => glyph.Code);

    public Texture Texture { get; init; } = null!;

    public float TexelsPerEm { get; init; }

    /// <summary>In em. An outline and the softness of a shadow together can't reach further.</summary>
    public float Spread => SpreadTexels / TexelsPerEm;

    public float Ascent { get; init; }

    public float Descent { get; init; }

    public float CapHeight { get; init; }

    /// <summary>Added to every advance, in em.</summary>
    public float LetterSpacing { get; init; }

    public Glyph[] Glyphs { get; init; } = [];

    /// <summary>The pictures that sprite tags find by name in every text of this font.</summary>
    public List<Sprite> InlineSprites { get; init; } = [];

    /// <summary>A letter that the font lacks shows as a question mark.</summary>
    public Glyph GlyphOf(char letter) =>
        ByCode.TryGetValue(letter, out var glyph) ? glyph : ByCode.GetValueOrDefault(Replacement);

    public bool Has(char letter) => ByCode.ContainsKey(letter);
}
