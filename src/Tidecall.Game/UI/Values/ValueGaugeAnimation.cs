/*
 * Lets a displayed number trail behind its target. SetValue queues a step for each change, shifts
 * everything at once or retargets a waiting step; Update, which the owner calls each frame,
 * reports the displayed value and starts the next due step; a tween then moves that value through
 * Advance. After the first value, only Update reports to onUpdate.
 */
namespace Tidecall.Game.UI;

public sealed class ValueGaugeAnimationSettings : IData
{
    /// <summary>
    /// A rise skips delay and tween, unless GroupChanges gives it to a pending step first.
    /// </summary>
    public bool InstantUp { get; init; }

    public bool InstantDown { get; init; }

    public float Delay { get; init; } = 0.2f;

    public float GaugeDuration { get; init; } = 0.2f;

    public Ease GaugeEase { get; init; } = Ease.Linear;

    /// <summary>A step starts only when the one before has arrived.</summary>
    public bool WaitForCompletion { get; init; } = true;

    /// <summary>A change while a step is pending becomes that step's target.</summary>
    public bool GroupChanges { get; init; } = true;
}

/// <summary>A displayed value that follows its targets after a delay, one step after another. The first target shows at once.</summary>
public sealed class ValueGaugeAnimation(ValueGaugeAnimationSettings settings, Action<double>? onUpdate) : IDisposable
{
    private const double Tolerance = 1e-6;

    private readonly List<Step> steps = [];
    /// <summary>
    /// The last target, not what is shown; null until the first SetValue.
    /// </summary>
    private double? currentValue;
    private double displayed, tweenStart, tweenEnd;
    private Tween<float>? tween;

    public bool IsAnimating => IsTweening || steps.Count > 0;

    private bool IsTweening => tween is { IsActive: true };

    public void SetValue(double fillRate)
    {
        if (double.IsNaN(fillRate))
        {
            PlatformLog.Error("SetValue(NaN)");
            // NaN, as from 0 / 0, would spread into every later delta and step.
            fillRate = 0;
        }

        (var previous, currentValue) = (currentValue, fillRate);
        if (previous == null)
        {
            displayed = fillRate;
            onUpdate?.Invoke(displayed);
            return;
        }

        // Measured from the last target, which the display may not have reached yet.
        var delta = fillRate - previous.Value;
        if (Math.Abs(delta) < Tolerance || (settings.GroupChanges && RetargetPendingStep(fillRate)))
            return;

        if (delta > 0 ? settings.InstantUp : settings.InstantDown)
            Shift(delta);
        else
            steps.Add(new Step(Clock.Time + settings.Delay, Clock.Time + settings.Delay + settings.GaugeDuration, fillRate));
    }

    /// <summary>For the owner's late update.</summary>
    public void Update()
    {
        onUpdate?.Invoke(displayed);
        // With WaitForCompletion, a due step is held until the tween ends; otherwise it takes the
        // tween over midway.
        if (steps.Count > 0 && Clock.Time > steps[0].StartTime && !(settings.WaitForCompletion && IsTweening))
            StartStep();
    }

    /// <summary>
    /// Without onUpdate nothing is reported any more, even if SetValue or Update is still called.
    /// </summary>
    public void Dispose()
    {
        (currentValue, onUpdate, displayed) = (null, null, 0);
        steps.Clear();
        tween?.Kill();
    }

    private bool RetargetPendingStep(double target)
    {
        // Started steps have left the list. With delay and duration at 0.2, a change at 10 makes a
        // step from 10.2 to 10.4, and one at 10.1 only changes its target. A step held up beyond
        // its EndTime keeps its target, and the change gets a step of its own.
        var index = steps.FindIndex(step => step.EndTime >= Clock.Time);
        if (index >= 0)
            steps[index] = steps[index] with { EndValue = target };
        return index >= 0;
    }

    /// <summary>
    /// Moves the running tween and all waiting targets along, so the rest of the animation goes on.
    /// A tween from 0.2 to 0.6 that stands at 0.4 becomes, after +0.1, one from 0.3 to 0.7 at 0.5.
    /// </summary>
    private void Shift(double delta)
    {
        (displayed, tweenStart, tweenEnd) = (displayed + delta, tweenStart + delta, tweenEnd + delta);
        for (var i = 0; i < steps.Count; i++)
            steps[i] = steps[i] with { EndValue = steps[i].EndValue + delta };
    }

    private void StartStep()
    {
        (tweenStart, tweenEnd) = (displayed, steps[0].EndValue);
        Assert.That(!double.IsNaN(tweenStart), "animationData.Value is NaN");
        Assert.That(!double.IsNaN(tweenEnd), "nextStep.EndValue is NaN");
        steps.RemoveAt(0);
        // The tween only runs a share from 0 to 1; Advance maps it onto the range set above, which
        // starts at the displayed value and so avoids a jump.
        tween = tween?.Restart(1, settings.GaugeDuration) ?? Tween.To(null, () => 0, Advance, 1, settings.GaugeDuration);
        tween.SetEase(settings.GaugeEase);
    }

    // A tween's own numbers are too coarse for a great fortune.
    private void Advance(float share) => displayed = share == 1 ? tweenEnd : double.Lerp(tweenStart, tweenEnd, share);

    /// <summary>
    /// EndTime is only a plan, used to find a step to retarget; the tween takes its length from the
    /// settings.
    /// </summary>
    private readonly record struct Step(float StartTime, float EndTime, double EndValue);
}
