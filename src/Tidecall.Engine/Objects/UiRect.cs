namespace Tidecall.Engine;

public enum Axis { Horizontal, Vertical }

/// <summary>
/// A scene object of the interface: a rectangle, y up, held by anchors in its parent's. Its size follows the parent's at once,
/// also while inactive. On a screen canvas world units are pixels.
/// </summary>
public sealed class UiRect : SceneObject
{
    private static readonly Vector2 Middle = new(0.5f);

    private Vector2 origin;

    public UiRect() => FitParent();

    public UiRect(string name) : base(name) => FitParent();

    [Authored]
    public Vector2 AnchorMin { get; set => Refit(ref field, value); } = Middle;

    [Authored]
    public Vector2 AnchorMax { get; set => Refit(ref field, value); } = Middle;

    [Authored]
    public Vector2 Pivot { get; set => Refit(ref field, value); } = Middle;

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    [Authored]
    public Vector2 SizeDelta { get; set => Refit(ref field, value); } = new(100);

    /// <summary>The way from the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => new(Offset.X, Offset.Y);
        set => Offset = new Vector3(value, Offset.Z);
    }

    /// <summary>The way from the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - SizeDelta * Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The way from the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + SizeDelta * (Vector2.One - Pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, where the pivot is (0, 0). Its size may be negative.</summary>
    public Rect Rect { get; private set; }

    /// <summary>The resulting size. Writing it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => Rect.Size;
        set => SizeDelta = value - ParentRect.Size * (AnchorMax - AnchorMin);
    }

    /// <summary>The smallest upright rectangle around it in world space.</summary>
    public Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            GetWorldCorners(corners);
            var min = Vector3.Min(Vector3.Min(corners[0], corners[1]), Vector3.Min(corners[2], corners[3]));
            var max = Vector3.Max(Vector3.Max(corners[0], corners[1]), Vector3.Max(corners[2], corners[3]));
            return Rect.Between(min.AsVector2(), max.AsVector2());
        }
    }

    private protected override Vector3 Origin => new(origin, 0);

    private Rect ParentRect => (Parent as UiRect)?.Rect ?? default;

    public void SetSize(Axis axis, float size)
    {
        var delta = SizeDelta;
        delta[(int)axis] = size - (ParentRect.Size * (AnchorMax - AnchorMin))[(int)axis];
        SizeDelta = delta;
    }

    public void SetOffsets(Vector2 min, Vector2 max) => (SizeDelta, AnchoredPosition) = (max - min, min + (max - min) * Pivot);

    /// <summary>Fills the parent, less a rim on every side.</summary>
    public UiRect Stretch(float inset = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new Vector2(inset), new Vector2(-inset));
        return this;
    }

    /// <summary>Moves the pivot and leaves the rectangle where it is.</summary>
    public void SetPivotInPlace(Vector2 pivot)
    {
        var target = LocalPosition + LocalRotation.Turn(new Vector3((pivot - Pivot) * Size, 0) * LocalScale);
        Pivot = pivot;
        LocalPosition = target;
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (min, max) = (Rect.Min, Rect.Max);
        corners[0] = PointToWorld(new Vector3(min.X, min.Y, 0));
        corners[1] = PointToWorld(new Vector3(min.X, max.Y, 0));
        corners[2] = PointToWorld(new Vector3(max.X, max.Y, 0));
        corners[3] = PointToWorld(new Vector3(max.X, min.Y, 0));
    }

    public Vector2 ScreenToLocal(Vector2 pixel) => PointToLocal(new Vector3(pixel, 0)).AsVector2();

    public bool ContainsScreenPoint(Vector2 pixel) => Rect.Contains(ScreenToLocal(pixel));

    internal override void FitParent()
    {
        var parent = ParentRect;
        var newOrigin = parent.Min + parent.Size * Vector2.Lerp(AnchorMin, AnchorMax, Pivot);
        if (newOrigin != origin)
        {
            origin = newOrigin;
            MarkMoved();
        }

        var size = parent.Size * (AnchorMax - AnchorMin) + SizeDelta;
        var rect = new Rect(-size * Pivot, size);
        if (rect == Rect)
            return;
        Rect = rect;
        for (var i = 0; i < Children.Count; i++)
            Children[i].FitParent();
        Tell(component => component.OnResized());
    }

    private void Refit(ref Vector2 stored, Vector2 value)
    {
        if (stored == value)
            return;
        stored = value;
        FitParent();
    }
}
