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
    public abstract void Init();

    public abstract void Reset();

    public abstract void SetValue(double currentValue, double maxValue);

    public abstract bool IsAnimating();
}
