namespace Tidecall.Game.UI;

/// <summary>Shows a changing number against its maximum.</summary>
public interface IValueAnimator
{
    /// <summary>Comes before any other use, and may come again after <see cref="Reset"/>.</summary>
    void Init();

    void Reset();

    void SetValue(double currentValue, double maxValue);

    bool IsAnimating();
}

public abstract class AbstractValueAnimator : Component, IValueAnimator
{
    /// <summary>There from <see cref="Init"/> to <see cref="Reset"/>, if it makes one.</summary>
    protected ValueGaugeAnimation? Gauge { get; private set; }

    public virtual void Init()
    {
        Gauge?.Dispose();
        Gauge = MakeGauge();
    }

    public virtual void Reset()
    {
        Gauge?.Dispose();
        Gauge = null;
    }

    public abstract void SetValue(double currentValue, double maxValue);

    public virtual bool IsAnimating() => Gauge is { IsAnimating: true };

    /// <summary>For those that follow their value step by step.</summary>
    protected virtual ValueGaugeAnimation? MakeGauge() => null;

    protected override void OnLateUpdate() => Gauge?.Update();

    protected override void OnDestroyed() => Gauge?.Dispose();
}
