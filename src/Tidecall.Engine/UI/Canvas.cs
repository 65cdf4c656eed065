namespace Tidecall.Engine;

/// <summary>
/// The outermost canvas of a tree covers the window and scales its units to pixels. A canvas further in is a switch:
/// off, its subtree stays active but is neither drawn nor hit.
/// </summary>
public sealed class Canvas : Component
{
    public static readonly Vector2 DesignSize = new(1080, 1920);

    /// <summary>Among outermost canvases, higher ones lie above; of equals, the one enabled last.</summary>
    public int Order { get; init; }

    /// <summary>The area that always fits into the window. The canvas is this large or, on one axis, larger.</summary>
    public Vector2 ReferenceSize { get; init; } = DesignSize;

    /// <summary>False lets every tap pass through.</summary>
    [Authored]
    public bool TakesTaps { get; set; } = true;

    public Canvas Root => Outermost(Object)!;

    /// <summary>Pixels to a unit.</summary>
    public float ScaleFactor
    {
        get
        {
            var ratio = Vector2.Max(Device.Current.ScreenSize, Vector2.One) / Root.ReferenceSize;
            return Math.Min(ratio.X, ratio.Y);
        }
    }

    public static Canvas? Outermost(SceneObject item)
    {
        Canvas? found = null;
        for (var above = item; above != null; above = above.Parent)
            found = above.Get<Canvas>() ?? found;
        return found;
    }

    /// <summary>Sizes and places an outermost canvas for the present window.</summary>
    public void Fit()
    {
        var scale = ScaleFactor;
        var size = Device.Current.ScreenSize / scale;
        var position = new Vector3(Device.Current.ScreenSize * UiRect.Pivot, 0);
        if (UiRect.Size == size && UiRect.LocalScale.X == scale && UiRect.LocalPosition == position)
            return;

        UiRect.AnchorMin = UiRect.AnchorMax = Vector2.Zero;
        UiRect.SizeDelta = size;
        UiRect.LocalScale = new Vector3(scale);
        UiRect.LocalPosition = position;
    }

    protected override void OnCreated()
    {
        if (Root == this)
            Fit();
    }

    protected override void OnEnabled()
    {
        if (Root == this)
            UiSystem.Current.Add(this);
    }

    protected override void OnDisabled() => UiSystem.Current.Remove(this);
}
