namespace Tidecall.Engine;

/// <summary>Overrules what its rectangle wishes of a layout group or fitter. What is null stays as the other components say.</summary>
public sealed class LayoutElement : Component
{
    /// <summary>The group above leaves this rectangle where it is.</summary>
    [Authored]
    public bool IsIgnored { get; set; }

    [Authored]
    public float? MinWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? MinHeight { get; set => Change(ref field, value); }

    [Authored]
    public float? PreferredWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? PreferredHeight { get; set => Change(ref field, value); }

    [Authored]
    public float? MaxWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? MaxHeight { get; set => Change(ref field, value); }

    [Authored]
    public float? FlexibleWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? FlexibleHeight { get; set => Change(ref field, value); }

    internal LayoutSize Apply(LayoutSize? wish, float present, Axis axis)
    {
        var (min, preferred, max, flexible) = axis == Axis.Horizontal
            ? (MinWidth, PreferredWidth, MaxWidth, FlexibleWidth)
            : (MinHeight, PreferredHeight, MaxHeight, FlexibleHeight);

        // A size that the group hands out must not come back as the next wish.
        var own = wish ?? ((preferred ?? flexible) == null ? new LayoutSize(present, present, 0) : default);
        var most = max ?? float.MaxValue;
        var least = Math.Clamp(min ?? Math.Min(own.Min, preferred ?? most), 0, most);
        return new LayoutSize(least, Math.Clamp(preferred ?? own.Preferred, least, most), flexible ?? own.Flexible);
    }

    protected override void OnEnabled() => Layout.Mark(Object);

    protected override void OnDisabled() => Layout.Mark(Object);

    private void Change(ref float? field, float? value)
    {
        if (field == value)
            return;

        field = value;
        Layout.Mark(Object);
    }
}
