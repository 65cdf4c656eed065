/*
 * Keeps a raw number and limits it whenever it is read; pointer input arrives as a share of the
 * track and goes through NormalizedValue to Value, which raises Changed. Show carries the result
 * to the fill and the knob.
 */
namespace Tidecall.Engine;

/// <summary>A value from left to right. With neither knob nor interaction it is a progress bar.</summary>
public sealed class Slider : Control, IDragHandler
{
    /// <summary>
    /// As it was set, not yet limited, so Min and Max can be set in any order and a widened range
    /// brings the number back.
    /// </summary>
    private float current;

    /// <summary>Filled up to the value.</summary>
    public Image? Fill { get; init; }

    /// <summary>Travels from its parent's left edge to the right one.</summary>
    public UiRect? Knob { get; init; }

    /// <summary>
    /// Moving a bound may change Value, but does not raise Changed.
    /// </summary>
    [Authored]
    public float Min { get; set { field = value; Show(); } }

    [Authored]
    public float Max { get; set { field = value; Show(); } } = 1;

    public bool WholeNumbers { get; init; }

    [Authored]
    public float Value
    {
        get => Limit(current);
        set
        {
            var before = Value;
            SetSilently(value);
            // Compares limited values: setting 12 and then 15 with a Max of 10 raises nothing the
            // second time.
            if (Value != before)
                Changed?.Invoke(Value);
        }
    }

    public float NormalizedValue
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = float.Lerp(Min, Max, Math.Clamp(value, 0, 1));
    }

    public event Action<float>? Changed;

    /// <summary>Sets the value without <see cref="Changed"/>.</summary>
    public void SetSilently(float value)
    {
        current = value;
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        var track = Knob?.Parent as UiRect ?? UiRect;
        if (IsUsable && track.Rect.Width > 0)
            NormalizedValue = (track.ScreenToLocal(pointer.Position).X - track.Rect.Min.X) / track.Rect.Width;
    }

    protected override void OnEnabled() => Show();

    /// <summary>
    /// Rounds before limiting, so a fractional bound holds: 2.6 with a Max of 2.5 becomes 3, then
    /// 2.5.
    /// </summary>
    private float Limit(float value) => Math.Max(Min, Math.Min(Max, WholeNumbers ? MathF.Round(value) : value));

    private void Show()
    {
        // Nothing is shown while inactive; OnEnabled catches up.
        if (!IsActiveAndEnabled)
            return;

        Fill?.FillAmount = NormalizedValue;
        if (Knob == null)
            return;

        Knob.AnchorMin = Knob.AnchorMin with { X = NormalizedValue };
        Knob.AnchorMax = Knob.AnchorMax with { X = NormalizedValue };
    }
}
