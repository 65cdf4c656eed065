/*
 * Paints vertical colour gradients into textures one pixel wide and 128 rows high, with row 0 at
 * the top.
 */
namespace Tidecall.Content.Screens;

public static class Gradients
{
    private const int Rows = 128;

    /// <summary>Colours from the top (0) to the bottom (1), for an image of any size.</summary>
    public static Sprite Upright(params (float At, Color Color)[] stops)
    {
        var pixels = new byte[Rows * 4];
        for (var row = 0; row < Rows; row++)
        {
            var at = row / (Rows - 1f);
            // Stops must ascend from 0 to 1. Row 0 matches the first stop, so the minimum of 1
            // keeps a stop before it; without a stop at 1, the last rows would find none.
            var next = Math.Max(Array.FindIndex(stops, stop => stop.At >= at), 1);
            var (from, to) = (stops[next - 1], stops[next]);
            BitConverter.TryWriteBytes(pixels.AsSpan(row * 4), Color.Lerp(from.Color, to.Color, (at - from.At) / (to.At - from.At)).Pack());
        }

        return new Sprite { Texture = new Texture { Width = 1, Height = Rows, Pixels = pixels }, Size = new Vector2(1, Rows) };
    }
}
