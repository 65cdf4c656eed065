namespace Tidecall.Game;

public static class RectExtensions
{
    public const float Tolerance = 0.01f;

    public static Rect ReCenter(this Rect rect, Vector2 center) => rect.RePositionOnPivot(center, new Vector2(0.5f));

    public static Rect RePositionOnPivot(this Rect rect, Vector2 position, Vector2 pivot) => new(position - rect.Size * pivot, rect.Size);

    public static Rect Scale(this Rect rect, float scaleX, float scaleY, Vector2 pivot) =>
        new Rect(0, 0, rect.Width * scaleX, rect.Height * scaleY).RePositionOnPivot(rect.Min + rect.Size * pivot, pivot);

    /// <summary>A point just outside, by less than <paramref name="epsilon"/>, counts as inside.</summary>
    public static bool Contains(this Rect rect, Vector2 point, float epsilon) =>
        Vector2.GreaterThanAll(point, rect.Min - new Vector2(epsilon)) && Vector2.LessThanAll(point, rect.Max + new Vector2(epsilon));

    public static bool Contains(this Rect rect, Rect other, float epsilon = Tolerance) =>
        rect.Contains(other.Min, epsilon) && rect.Contains(other.Max, epsilon);

    /// <summary>Only whether a corner of the other lies inside: rectangles that cross, or an other that encloses, do not count.</summary>
    public static bool Overlaps(this Rect rect, Rect other, float epsilon) =>
        rect.Contains(other.Min, epsilon) || rect.Contains(new Vector2(other.Min.X, other.Max.Y), epsilon)
        || rect.Contains(other.Max, epsilon) || rect.Contains(new Vector2(other.Max.X, other.Min.Y), epsilon);
}
