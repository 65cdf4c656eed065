namespace Tidecall.Engine;

/// <summary>Between a rectangle's own units and the window's pixels.</summary>
public static class UiGeometry
{
    public static Matrix3x2 ToScreen(this UiRect rect)
    {
        ref readonly var m = ref rect.LocalToWorld;
        return new Matrix3x2(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);
    }

    /// <summary>The upright box around the transformed corners.</summary>
    public static Rect Transformed(this Rect rect, in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(rect.Center, matrix);
        var size = Vector2.Abs(new Vector2(matrix.M11, matrix.M12) * rect.Width)
            + Vector2.Abs(new Vector2(matrix.M21, matrix.M22) * rect.Height);
        return new Rect(center - size / 2, size);
    }
}
