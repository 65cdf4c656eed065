namespace Tidecall.Engine;

/// <summary>Makes its rectangle as wide as its parent, but no wider than a limit.</summary>
public sealed class WidthLimit : LayoutController, ISelfLayout
{
    public float MaxWidth { get; init; }

    public void Fit(Axis axis)
    {
        if (axis == Axis.Horizontal && Object.Parent is UiRect parent)
            UiRect.SetSize(axis, Math.Min(parent.Size.X, MaxWidth));
    }

    protected override int Fingerprint() => HashCode.Combine(UiRect.Size, (Object.Parent as UiRect)?.Size);
}
