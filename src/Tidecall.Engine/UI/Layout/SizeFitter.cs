namespace Tidecall.Engine;

/// <summary>Gives its rectangle the size that it prefers: that of its text, or of the children of its layout group.</summary>
public sealed class SizeFitter : LayoutController, ISelfLayout
{
    public bool FitsWidth { get; init; }

    public bool FitsHeight { get; init; }

    public void Fit(Axis axis)
    {
        if (axis == Axis.Horizontal ? FitsWidth : FitsHeight)
            UiRect.SetSize(axis, Layout.Measure(UiRect, axis).Preferred);
    }
}
