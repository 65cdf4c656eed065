namespace Tidecall.Game;

/// <summary>On a canvas, world units are the screen's pixels.</summary>
public static class UiRectExtensions
{
    /// <summary>A local position in units of the element's size, from its lower left corner or from its pivot.</summary>
    public static Vector2 GetNormalizedPosition(this UiRect element, Vector2 localPosition, bool pivotDependent = false) =>
        localPosition / element.Size + (pivotDependent ? Vector2.Zero : element.Pivot);

    public static bool Contains(this UiRect element, UiRect other) => element.WorldRect.Contains(other.WorldRect);

    public static bool Contains(this UiRect element, Vector2 point) => element.WorldRect.Contains(point);

    public static bool Overlaps(this UiRect element, UiRect other) => element.WorldRect.Overlaps(other.WorldRect);

    /// <summary>The size of one pixel in the element's own units.</summary>
    public static Vector2 GetGlobalScale(this UiRect element) => element.ScreenToLocal(Vector2.One) - element.ScreenToLocal(Vector2.Zero);
}
