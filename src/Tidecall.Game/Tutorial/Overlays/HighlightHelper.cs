namespace Tidecall.Game.Tutorial;

/// <summary>Four images that cover their parent but for a hole.</summary>
public sealed class HoleFrame : IData
{
    public Image Left { get; init; } = null!;
    public Image Right { get; init; } = null!;
    public Image Down { get; init; } = null!;
    public Image Up { get; init; } = null!;

    /// <param name="hole">In the units of the parent, from its lower left.</param>
    public void Surround(Rect hole, Vector2 parentSize)
    {
        Down.UiRect.PlaceAt(new Rect(0, 0, parentSize.X, hole.Y));
        Up.UiRect.PlaceAt(Rect.Between(new Vector2(0, hole.Max.Y), parentSize));
        Left.UiRect.PlaceAt(new Rect(0, hole.Y, hole.X, hole.Height));
        Right.UiRect.PlaceAt(new Rect(hole.Max.X, hole.Y, parentSize.X - hole.Max.X, hole.Height));
    }
}

public static class HighlightHelper
{
    /// <summary>Where the target stands, in the overlay's units and from its lower left.</summary>
    /// <param name="offset">In pixels: its position shifts the hole, and its size enlarges it around its centre.</param>
    public static Rect GetHole(UiRect overlay, UiRect target, Rect offset)
    {
        var (outer, inner) = (overlay.WorldRect, target.WorldRect);
        var unitsPerPixel = overlay.Size.X / outer.Width;
        var corner = inner.Min + offset.Min - offset.Size / 2 - outer.Min;
        return new Rect(corner * unitsPerPixel, (inner.Size + offset.Size) * unitsPerPixel);
    }

    /// <summary>Counts from the parent's lower left.</summary>
    internal static void PlaceAt(this UiRect rect, Rect box)
    {
        rect.AnchorMin = rect.AnchorMax = Vector2.Zero;
        rect.SetOffsets(box.Min, box.Max);
    }
}
