namespace Tidecall.Game.UI;

/// <summary>Shows the value as a share of its maximum, through a gauge. Without a maximum it is full.</summary>
public abstract class FillValueAnimator : AbstractValueAnimator
{
    private ValueGaugeAnimation? gauge;

    public ValueGaugeAnimationSettings Settings { get; init; } = new();

    public override void Init()
    {
        Reset();
        gauge = new ValueGaugeAnimation(Settings, share => Show((float)share));
    }

    public override void Reset()
    {
        gauge?.Dispose();
        gauge = null;
    }

    public override void SetValue(double currentValue, double maxValue) => gauge?.SetValue(maxValue == 0 ? 1 : currentValue / maxValue);

    public override bool IsAnimating() => gauge is { IsAnimating: true };

    protected abstract void Show(float share);

    protected override void OnLateUpdate() => gauge?.Update();

    protected override void OnDestroyed() => Reset();
}

public class SliderValueAnimator : FillValueAnimator
{
    public Slider Slider { get; init; } = null!;

    protected override void Show(float share) => Slider.Value = share;
}
