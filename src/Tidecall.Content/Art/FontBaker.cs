/*
 * Bakes a font file into one distance field texture and the glyphs that point into it. Bake makes
 * a Shape for each letter the font has, packs their cells, has DrawAtlas fill them and pairs
 * shapes with places by index, so the two arrays must keep the same order. Outlines are in units
 * of 2048 to the em, cells in texels of 56 to the em, and the finished metrics in ems.
 */
using System.Reflection;
using SkiaSharp;

namespace Tidecall.Content;

/// <summary>Turns a font file into a <see cref="Font"/> with Latin, Greek and Cyrillic letters.</summary>
internal static class FontBaker
{
    private const int TexelsPerEm = 56, SpreadTexels = Font.SpreadTexels, AtlasWidth = 2048;

    /// <summary>Outlines are taken at this size, where rounding no longer shows.</summary>
    private const float Em = 2048;

    /// <summary>
    /// Read one char at a time, so a character that takes two UTF-16 units can't be added here.
    /// </summary>
    private static readonly string Letters =
        Range(' ', '~') + Range('\u00A0', '\u017F') + Range('\u0386', '\u03CE') + Range('\u0400', '\u045F') + "ȘșȚțҐґ–—‘’‚“”„•…‹›€№™−≤≥∞";

    /// <summary>The project file notes where the package with the font files lies.</summary>
    private static string Folder =>
        typeof(FontBaker).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "FontFolder").Value!;

    public static Font Bake(string name, float letterSpacing)
    {
        var path = Path.Combine(Folder, name + ".ttf");
        using var typeface = SKTypeface.FromFile(path) ?? throw new FileNotFoundException($"The font '{name}' can't be read.", path);
        using var font = new SKFont(typeface, Em) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        // Letters that the font lacks are left out without an error. A space stays, with an empty
        // outline, because its advance is needed.
        var shapes = Letters.Where(letter => font.ContainsGlyph(letter)).Select(letter => new Shape(font, letter)).ToArray();
        // No padding is needed, as each cell already includes the spread around its letter.
        var packing = new AtlasPacking([.. shapes.Select(shape => shape.Cell.Size)], AtlasWidth, padding: 0, grid: 4);
        return new Font
        {
            Name = name,
            Texture = Pictures.ToTexture(name, DrawAtlas(shapes, packing), hasMipmaps: false),
            TexelsPerEm = TexelsPerEm,
            Ascent = -font.Metrics.Ascent / Em,
            Descent = font.Metrics.Descent / Em,
            CapHeight = font.Metrics.CapHeight / Em,
            LetterSpacing = letterSpacing,
            Glyphs = [.. shapes.Zip(packing.Places, (shape, place) => shape.ToGlyph(place, packing.Size))],
        };
    }

    private static SKBitmap DrawAtlas(Shape[] shapes, AtlasPacking packing)
    {
        var atlas = Pictures.Blank(packing.Size, SKColorType.Gray8);
        // Threads write to one bitmap without a lock, which works because packed cells don't
        // overlap.
        Parallel.For(0, shapes.Length, i =>
        {
            var (cell, place) = (shapes[i].Cell, packing.Places[i]);
            var field = new DistanceField(shapes[i].Outline, TexelsPerEm / Em, SpreadTexels);
            for (var y = 0; y < cell.Height; y++)
            {
                // The offset relies on one byte per texel and rows of AtlasWidth bytes, so it must
                // change along with the colour type. The span is fetched inside the lambda because
                // a lambda can't capture one.
                var row = atlas.GetPixelSpan().Slice((place.Top + y) * AtlasWidth + place.Left, cell.Width);
                // Half a texel is added to measure at texel centres.
                field.FillRow(row, new Vector2(cell.Left + 0.5f, cell.Top + y + 0.5f));
            }
        });
        return atlas;
    }

    private static string Range(char first, char last) =>
        string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));

    private sealed class Shape
    {
        private readonly char letter;
        private readonly float advance;
        private readonly SKRect texels;

        public Shape(SKFont font, char letter)
        {
            this.letter = letter;
            advance = font.MeasureText([letter]) / Em;
            Outline = font.GetGlyphPath(font.GetGlyph(letter)) ?? new SKPath();
            texels = SKMatrix.CreateScale(TexelsPerEm / Em, TexelsPerEm / Em).MapRect(Outline.TightBounds);
            // Grows to whole texels so that the field is never cut short: with a spread of 4, say,
            // edges at 1.3 and 20.6 become -2.7 and 24.6, then -3 and 25.
            Cell = SKRectI.Ceiling(SKRect.Inflate(texels, SpreadTexels, SpreadTexels), outwards: true);
        }

        public SKPath Outline { get; }

        /// <summary>The texels that its field covers, from the pen, y down.</summary>
        public SKRectI Cell { get; }

        public Glyph ToGlyph(SKRectI place, SKSizeI atlas)
        {
            // A copy, since the box below still needs the bounds relative to the pen. Moving it by
            // the difference between place and cell keeps the fractions of a texel that rounding
            // the cell left over.
            var inAtlas = texels;
            inAtlas.Offset(place.Left - Cell.Left, place.Top - Cell.Top);
            // Turns y upwards, so bottom and top change sign: a top at -39.2 texels becomes 0.7
            // em. Box and Uv both cover the bare letter without the spread, and must go on
            // covering the same area.
            var box = new Vector4(texels.Left, -texels.Bottom, texels.Right, -texels.Top) / TexelsPerEm;
            return new Glyph(letter, advance, box, Pictures.Uv(inAtlas, atlas));
        }
    }
}
