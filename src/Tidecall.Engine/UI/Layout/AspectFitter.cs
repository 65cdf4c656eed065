namespace Tidecall.Engine;

public enum AspectMode
{
    /// <summary>As large as fits into the parent.</summary>
    Inside,

    /// <summary>As small as covers the parent: backgrounds.</summary>
    Cover,

    HeightFromWidth,
    WidthFromHeight,
}

/// <summary>Keeps its rectangle's width at a multiple of its height.</summary>
public sealed class AspectFitter : LayoutController, ISelfLayout
{
    public AspectMode Mode { get; init; }

    [Authored]
    public float Ratio { get; set; } = 1;

    private Vector2 ParentSize => (Object.Parent as UiRect ?? UiRect).Size;

    public void Fit(Axis axis)
    {
        if (Ratio <= 0)
            return;

        var width = Mode switch
        {
            AspectMode.Inside => Math.Min(ParentSize.X, ParentSize.Y * Ratio),
            AspectMode.Cover => Math.Max(ParentSize.X, ParentSize.Y * Ratio),
            AspectMode.HeightFromWidth => UiRect.Size.X,
            _ => UiRect.Size.Y * Ratio,
        };
        UiRect.SetSize(Axis.Horizontal, width);
        UiRect.SetSize(Axis.Vertical, width / Ratio);
    }

    protected override int Fingerprint() => HashCode.Combine(UiRect.Size, ParentSize, Ratio);
}
