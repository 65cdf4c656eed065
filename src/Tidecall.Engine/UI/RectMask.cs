namespace Tidecall.Engine;

/// <summary>Cuts off, for the eye and the pointer, whatever its children have outside its rectangle. It doesn't turn with it.</summary>
public sealed class RectMask : Component
{
    /// <summary>Left, bottom, right, top.</summary>
    [Authored]
    public Vector4 Insets { get; set; }

    /// <summary>Half the width or more makes a square mask a circle.</summary>
    [Authored]
    public float CornerRadius { get; set; }

    internal Rect LocalArea
    {
        get
        {
            var rect = UiRect.Rect;
            var size = rect.Size - new Vector2(Insets.X + Insets.Z, Insets.Y + Insets.W);
            return new Rect(rect.Min + new Vector2(Insets.X, Insets.Y), Vector2.Max(size, Vector2.Zero));
        }
    }

    internal UiClip Narrow(in UiClip outer, in Matrix3x2 shift)
    {
        var toScreen = UiRect.ToScreen() * shift;
        var area = LocalArea.Transformed(toScreen);
        var bounds = area.Intersect(outer.Bounds);
        if (CornerRadius <= 0)
            return outer with { Bounds = bounds };

        var radius = CornerRadius * new Vector2(toScreen.M11, toScreen.M12).Length();
        return new UiClip(bounds, area, Math.Min(radius, Math.Min(area.Width, area.Height) / 2));
    }
}
