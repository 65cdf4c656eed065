namespace Tidecall.Game.Attic;

/// <summary>Caps the width that a fitter before it on the same object has given the text.</summary>
public sealed class PowerScorePanelText : Component, ISelfLayout
{
    public float MaxWidth { get; init; }

    public void Fit(Axis axis)
    {
        if (axis == Axis.Horizontal && UiRect.SizeDelta.X > MaxWidth)
            UiRect.SizeDelta = UiRect.SizeDelta with { X = MaxWidth };
    }
}
