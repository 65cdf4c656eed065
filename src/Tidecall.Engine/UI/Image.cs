namespace Tidecall.Engine;

public enum ImageMode
{
    Simple,

    /// <summary>The sprite's border keeps its size and the middle stretches.</summary>
    Sliced,

    /// <summary>Repeats from the upper left.</summary>
    Tiled,
}

/// <summary>Where a partly filled image starts. The round ones start at the top.</summary>
public enum ImageFill
{
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,
    CounterClockwise,

    /// <summary>From the left, but squeezed instead of cut, so that a sliced bar keeps its round end.</summary>
    Bar,
}

/// <summary>A sprite in a rectangle; without one, a plain colour.</summary>
public sealed class Image : Graphic
{
    [Authored]
    public Sprite? Sprite { get; set => Reshape(ref field, value); }

    [Authored]
    public ImageMode Mode { get; set => Reshape(ref field, value); }

    [Authored]
    public ImageFill Fill { get; set => Reshape(ref field, value); }

    /// <summary>How much of it is shown, from 0 to 1, in any mode.</summary>
    [Authored]
    public float FillAmount { get; set => Reshape(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>A simple image keeps its sprite's proportions, as large as fits, in the middle.</summary>
    [Authored]
    public bool KeepsAspect { get; set => Reshape(ref field, value); }

    /// <summary>Scales borders, tiles and the margin of sliced and tiled images.</summary>
    [Authored]
    public float DetailScale { get; set => Reshape(ref field, value); } = 1;

    protected override void BuildMesh(UiMesh mesh, Rect rect)
    {
        if (FillAmount <= 0 || rect.Width <= 0 || rect.Height <= 0)
            return;

        if (Fill == ImageFill.Bar)
        {
            var ends = Mode == ImageMode.Sliced && Sprite != null ? (Sprite.Border.X + Sprite.Border.Z) * SliceScale(rect.Size, Sprite) : 0;
            rect = new Rect(rect.Min, new Vector2(Math.Max(rect.Width * FillAmount, Math.Min(ends, rect.Width)), rect.Height));
        }

        if (KeepsAspect && Sprite != null && Mode == ImageMode.Simple)
        {
            var size = Box(Sprite) * Math.Min(rect.Width / Box(Sprite).X, rect.Height / Box(Sprite).Y);
            rect = new Rect(rect.Center - size / 2, size);
        }

        mesh.UsePicture(Sprite?.Texture);
        var cutter = new FillCutter(mesh, rect, Fill, Fill == ImageFill.Bar ? 1 : FillAmount);
        if (Sprite == null)
            cutter.Add(rect.Min, rect.Max, new Vector4(0, 0, 1, 1));
        else if (Mode == ImageMode.Sliced)
            AddSlices(cutter, rect, Sprite);
        else if (Mode == ImageMode.Tiled)
            AddTiles(cutter, rect, Sprite);
        else
            AddWhole(cutter, rect, Sprite);
    }

    private static void AddWhole(in FillCutter cutter, Rect rect, Sprite sprite)
    {
        var margin = sprite.Margin > 0 ? sprite.Margin * rect.Size / Box(sprite) : Vector2.Zero;
        cutter.Add(rect.Min - margin, rect.Max + margin, sprite.Uv);
    }

    /// <summary>The part of the sprite that stands for the rectangle.</summary>
    private static Vector2 Box(Sprite sprite) => sprite.Size - new Vector2(2 * sprite.Margin);

    private float SliceScale(Vector2 size, Sprite sprite)
    {
        var rim = new Vector2(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W) - new Vector2(2 * sprite.Margin);

        // A sprite that is sliced one way only follows the rectangle on the other axis, so that its ends stay round.
        return DetailScale * (rim.Y <= 0 ? size.Y / Box(sprite).Y : rim.X <= 0 ? size.X / Box(sprite).X : 1);
    }

    private void AddSlices(in FillCutter cutter, Rect rect, Sprite sprite)
    {
        // Corners that don't fit shrink on both axes alike.
        var border = sprite.Border;
        var rim = new Vector2(border.X + border.Z, border.Y + border.W) - new Vector2(2 * sprite.Margin);
        var room = rect.Size / Vector2.Max(rim, new Vector2(1e-3f));
        var scale = Math.Min(SliceScale(rect.Size, sprite), Math.Min(room.X, room.Y));
        var (min, max) = (rect.Min - new Vector2(sprite.Margin * scale), rect.Max + new Vector2(sprite.Margin * scale));
        ReadOnlySpan<float> x = [min.X, min.X + border.X * scale, max.X - border.Z * scale, max.X];
        ReadOnlySpan<float> y = [min.Y, min.Y + border.Y * scale, max.Y - border.W * scale, max.Y];

        var uv = sprite.Uv;
        var perUnit = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / sprite.Size;
        ReadOnlySpan<float> u = [uv.X, uv.X + border.X * perUnit.X, uv.Z - border.Z * perUnit.X, uv.Z];
        ReadOnlySpan<float> v = [uv.W, uv.W - border.Y * perUnit.Y, uv.Y + border.W * perUnit.Y, uv.Y];

        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var part = new Vector4(u[column], v[row + 1], u[column + 1], v[row]);
                cutter.Add(new Vector2(x[column], y[row]), new Vector2(x[column + 1], y[row + 1]), part);
            }
        }
    }

    private void AddTiles(in FillCutter cutter, Rect rect, Sprite sprite)
    {
        var tile = Vector2.Max(sprite.Size * DetailScale, Vector2.One);
        var uv = sprite.Uv;
        for (var top = rect.Max.Y; top > rect.Min.Y; top -= tile.Y)
        {
            for (var left = rect.Min.X; left < rect.Max.X; left += tile.X)
            {
                var size = Vector2.Min(tile, new Vector2(rect.Max.X - left, top - rect.Min.Y));
                var part = uv with { Z = float.Lerp(uv.X, uv.Z, size.X / tile.X), W = float.Lerp(uv.Y, uv.W, size.Y / tile.Y) };
                cutter.Add(new Vector2(left, top - size.Y), new Vector2(left + size.X, top), part);
            }
        }
    }
}
