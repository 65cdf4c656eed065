/*
 * Turns the pieces of an arranged TextLayout into quads on a UiMesh. Write runs WriteLayer over
 * the visible letters up to three times, each time with a Layer of colour, growth, softness and
 * offset, and adds inline pictures last. TextLayout.Arrange has to come first, as positions, Size
 * and FullSize are its results.
 */
namespace Tidecall.Engine;

/// <summary>Makes the quads of a laid-out text: all shadows, then outlines, then letters, so that none covers a neighbour.</summary>
public static class TextMesh
{
    /// <summary>Room around a letter for its smoothed edge, in em: half a pixel of the smallest legible text.</summary>
    private const float EdgeRoom = 0.06f;

    /// <summary>The share of the field's reach that outlines may use; the rest is needed to smooth them.</summary>
    private const float UsableSpread = 0.8f;

    /// <summary>Makes room for so many letters in one step.</summary>
    public static void Reserve(UiMesh mesh, int letters, in TextLook look) =>
        mesh.Reserve(letters * (1 + (look.ShadowColor.A > 0 ? 1 : 0) + (look.Outline > 0 ? 1 : 0)));

    public static void Write(UiMesh mesh, TextLayout layout, Color color, in TextLook look, int visibleCount = int.MaxValue)
    {
        // Counts pieces, so blanks, line breaks and pictures use it up too; a negative count shows
        // nothing.
        var pieces = layout.Pieces[..Math.Clamp(visibleCount, 0, layout.Pieces.Length)];
        if (pieces.IsEmpty)
            return;

        // Reserves for the whole text, not the visible part, so a text being typed asks for the
        // same room at each step.
        Reserve(mesh, layout.Pieces.Length, look);
        mesh.UseGlyphs(layout.Font.Texture);
        if (look.ShadowColor.A > 0)
            WriteLayer(mesh, layout, pieces, color, new Layer(look.ShadowColor, look.Outline, look.ShadowSoftness, look.ShadowOffset));
        if (look.Outline > 0)
            WriteLayer(mesh, layout, pieces, color, new Layer(look.OutlineColor, look.Outline));
        WriteLayer(mesh, layout, pieces, color, new Layer(null, Bottom: look.GradientBottom));

        foreach (ref readonly var piece in pieces)
        {
            if (piece.Sprite is not { } sprite)
                continue;

            var middle = piece.Position + new Vector2(piece.Advance, layout.Font.CapHeight) * (layout.Size / 2);
            // Keeps the picture's proportions: 64 by 32 at size 20 gives a factor of 0.375 and
            // half extents of 24 by 12.
            var half = sprite.Size * (TextLayout.SpriteHeight * layout.Size / 2 / sprite.Size.Y);
            mesh.UsePicture(sprite.Texture);
            mesh.AddQuad(middle - half, middle + half, sprite.Uv, Color.White.WithAlpha(color.A));
        }
    }

    private static void WriteLayer(UiMesh mesh, TextLayout layout, ReadOnlySpan<TextPiece> pieces, Color own, in Layer layer)
    {
        var (font, size) = (layout.Font, layout.Size);
        // Dividing by the full size gives em, which the shrunken size scales later, so effects
        // shrink with the text.
        var growth = MathF.Min(layer.Growth / layout.FullSize, font.Spread * UsableSpread);
        // Softness spreads half to each side of the edge, so it gets twice what growth has left of
        // the usable spread.
        var softness = MathF.Min(layer.Softness / layout.FullSize, 2 * (font.Spread * UsableSpread - growth));
        var room = MathF.Min(growth + softness / 2 + EdgeRoom, font.Spread);
        var uvRoom = new Vector2(room * font.TexelsPerEm) / new Vector2(font.Texture.Width, font.Texture.Height);
        // An edge of 0.5 is the letter's own outline; growth lowers it, to 0.25 when it is half
        // the spread.
        var corner = new UiVertex { Edge = 0.5f - growth / (2 * font.Spread), Softness = softness / (2 * font.Spread) };
        foreach (ref readonly var piece in pieces)
        {
            var (box, uv) = (piece.Glyph.Box + new Vector4(-room, -room, room, room), piece.Glyph.Uv);
            // Tests the glyph's own box, since the one widened by the room has a width even for
            // blanks and pictures.
            if (piece.Glyph.Box.Z <= piece.Glyph.Box.X)
                continue;

            var alpha = own.A * (piece.Color?.A ?? 1);
            var top = layer.Color is { } flat ? flat.WithAlpha(flat.A * alpha) : (piece.Color ?? own).WithAlpha(alpha);
            // The gradient's alpha only switches it on; the letter's own alpha replaces it.
            // Letters coloured by a tag stay plain.
            var bottom = layer.Bottom.A > 0 && piece.Color is null ? layer.Bottom.WithAlpha(alpha) : top;
            var low = Color.Lerp(bottom, top, box.Y / font.CapHeight).Pack();
            var high = Color.Lerp(bottom, top, box.W / font.CapHeight).Pack();
            var pen = piece.Position + layer.Offset * (size / layout.FullSize);
            var (min, max) = (pen + new Vector2(box.X, box.Y) * size, pen + new Vector2(box.Z, box.W) * size);
            uv += new Vector4(-uvRoom.X, -uvRoom.Y, uvRoom.X, uvRoom.Y);
            // The upper corners take the smaller v, as y runs up here but v runs down.
            mesh.AddQuad(
                corner with { Position = min, Uv = new Vector2(uv.X, uv.W), Color = low },
                corner with { Position = new Vector2(min.X, max.Y), Uv = new Vector2(uv.X, uv.Y), Color = high },
                corner with { Position = max, Uv = new Vector2(uv.Z, uv.Y), Color = high },
                corner with { Position = new Vector2(max.X, min.Y), Uv = new Vector2(uv.Z, uv.W), Color = low });
        }
    }

    /// <param name="Color">Null for the letters' own.</param>
    private readonly record struct Layer(
        Color? Color, float Growth = 0, float Softness = 0, Vector2 Offset = default, Color Bottom = default);
}
