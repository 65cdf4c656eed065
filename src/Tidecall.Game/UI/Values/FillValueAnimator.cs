namespace Tidecall.Game.UI;

/// <summary>Shows the value as a share of its maximum, through a gauge. Without a maximum it is full.</summary>
public abstract class FillValueAnimator : AbstractValueAnimator
{
    public ValueGaugeAnimationSettings Settings { get; init; } = new();

    public override void SetValue(double currentValue, double maxValue) => Gauge?.SetValue(maxValue == 0 ? 1 : currentValue / maxValue);

    protected override ValueGaugeAnimation MakeGauge() => new(Settings, share => Show((float)share));

    protected abstract void Show(float share);
}

public class SliderValueAnimator : FillValueAnimator
{
    public Slider Slider { get; init; } = null!;

    protected override void Show(float share) => Slider.Value = share;
}
